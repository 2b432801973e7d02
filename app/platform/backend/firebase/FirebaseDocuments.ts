import type { DocumentTransaction, Fields, HostedDocument, HostedDocuments, HostedFailure, Query } from '../contract';
import { failure } from '../failure';
import { newDocumentId } from '../newDocumentId';
import { inOrder } from '../order';
import { encode, SERVER_TIME } from '../values';
import { whileContended } from '../whileContended';
import { asFailure, withFailures } from './failures';
import type { DocumentSnapshot, Firestore, QueryConstraint } from './laterPackages';

const EVERYTHING = { includeMetadataChanges: true };
/** Everybody may read it. */
const PULSE = 'general/version';

/** The documents, with the package that reads and writes them. */
export interface Store {
  firestore: Firestore;
  kit: typeof import('./laterPackages');
}

type Snapshot = Pick<DocumentSnapshot, 'id' | 'ref' | 'data' | 'metadata'>;
type OnError = (failure: HostedFailure) => void;

/** Times come as objects of the package. */
function plain(value: any): any {
  if (!value || typeof value !== 'object') return value;
  if (typeof value.toDate === 'function') return value.toDate();
  if (Array.isArray(value)) return value.map(plain);
  return Object.fromEntries(Object.entries(value).map(([field, inner]) => [field, plain(inner)]));
}

/** The package has an object of its own for the server's clock. All that it refuses stays as it is. */
function withTime(value: any, time: unknown): any {
  if (value === SERVER_TIME) return time;
  if (Array.isArray(value)) return value.map(one => withTime(one, time));
  if (!value || Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(Object.entries(value).map(([field, inner]) => [field, withTime(inner, time)]));
}

const read = (snapshot: Snapshot): HostedDocument => ({
  id: snapshot.id,
  path: snapshot.ref.path,
  data: plain(snapshot.data() ?? null),
});

/**
 * Without a network Firebase answers from what it remembers, and calls deleted what it does not. It also shows a device
 * its own writes before anybody has accepted them. Only what the server has confirmed is told.
 */
const isConfirmed = ({ metadata }: Pick<Snapshot, 'metadata'>) => !metadata.fromCache && !metadata.hasPendingWrites;

/** Another device has changed, made or deleted what was read. */
function orContended(thrown: HostedFailure): never {
  const isContended = /(failed-precondition|already-exists)$/.test(thrown.code);
  throw isContended ? failure('documents/aborted', thrown.message) : thrown;
}

function ask({ firestore, kit }: Store, { collection, where = [], orderBy: order, after, limit: most }: Query) {
  const { documentId, limit, orderBy, query, startAfter } = kit;
  const constraints: QueryConstraint[] = where.map(([field, test, value]) => kit.where(field, test, value));
  if (order) constraints.push(orderBy(...order));
  // Pages follow each other by id. A list that comes whole is ordered here, which needs no index.
  else if (most || after) constraints.push(orderBy(documentId()));
  if (after) constraints.push(startAfter(after));
  if (most) constraints.push(limit(most));
  return query(kit.collection(firestore, collection), ...constraints);
}

export class FirebaseDocuments implements HostedDocuments {
  #watchers = new Set<(isConnected: boolean) => void>();
  #isConnected: boolean | null = null;
  #stopWatching: (() => void) | null = null;

  /** `open` answers once it is known who asks. */
  constructor(private readonly open: () => Promise<Store>) {}

  newId = newDocumentId;
  serverTime = () => SERVER_TIME;

  get(path: string): Promise<HostedDocument> {
    return this.#ask(async ({ firestore, kit }) => read(await kit.getDocFromServer(kit.doc(firestore, path))));
  }

  find(query: Query): Promise<HostedDocument[]> {
    return this.#ask(async store => {
      const { docs } = await store.kit.getDocsFromServer(ask(store, query));
      return inOrder(docs.map(read), query.orderBy);
    });
  }

  set(path: string, data: Fields) {
    return this.transaction(async transaction => transaction.set(path, data));
  }

  update(path: string, fields: Fields) {
    return this.transaction(async transaction => transaction.update(path, fields));
  }

  delete(path: string) {
    return this.transaction(async transaction => transaction.delete(path));
  }

  /**
   * Every write goes this way. A plain one would wait for the network, and arrive long after whoever has asked for it has
   * given it up. Firebase would also try one again whose answer was lost, and count it twice.
   */
  transaction<T>(run: (transaction: DocumentTransaction) => Promise<T>): Promise<T> {
    const once = ({ firestore, kit }: Store) => {
      const at = (path: string) => kit.doc(firestore, path);
      const ready = (data: Fields) => withTime(data, kit.serverTimestamp());
      return kit
        .runTransaction(
          firestore,
          transaction =>
            run({
              get: async path => read(await transaction.get(at(path))),
              set: (path, data) => void transaction.set(at(path), ready(data)),
              update: (path, fields) => void transaction.update(at(path), ready(fields)),
              delete: path => void transaction.delete(at(path)),
            }),
          { maxAttempts: 1 },
        )
        .catch(orContended);
    };
    return whileContended(() => this.#ask(once));
  }

  listen(path: string, onChange: (document: HostedDocument) => void, onError: OnError) {
    let last: string | undefined;
    return this.#follow(onError, ({ firestore, kit }, lost) =>
      kit.onSnapshot(
        kit.doc(firestore, path),
        EVERYTHING,
        snapshot => {
          if (!isConfirmed(snapshot)) return;
          const document = read(snapshot);
          const text = encode(document);
          if (text === last) return;
          last = text;
          onChange(document);
        },
        lost,
      ),
    );
  }

  listenToQuery(query: Query, onChange: (documents: HostedDocument[]) => void, onError: OnError) {
    const known = new Map<string, HostedDocument>();
    let isNew = true;
    return this.#follow(onError, (store, lost) =>
      store.kit.onSnapshot(
        ask(store, query),
        EVERYTHING,
        snapshot => {
          // A list may hold thousands, so only what has changed is read again.
          for (const { type, doc: changed } of snapshot.docChanges()) {
            isNew = true;
            if (type === 'removed') known.delete(changed.ref.path);
            else known.set(changed.ref.path, read(changed));
          }
          if (!isNew || !isConfirmed(snapshot)) return;
          isNew = false;
          const documents = snapshot.docs.map(({ ref }) => known.get(ref.path)!);
          onChange(inOrder(documents, query.orderBy));
        },
        lost,
      ),
    );
  }

  /** A listener tells whether the server is behind what it says. */
  watchConnection(tell: (isConnected: boolean) => void) {
    this.#watchers.add(tell);
    if (this.#isConnected !== null) tell(this.#isConnected);
    this.#stopWatching ??= this.#follow(
      () => {
        this.#stopWatching = null;
        this.#connected(false);
      },
      ({ firestore, kit }, lost) =>
        kit.onSnapshot(
          kit.doc(firestore, PULSE),
          EVERYTHING,
          ({ metadata }) => this.#connected(!metadata.fromCache),
          lost,
        ),
    );
    return () => {
      if (!this.#watchers.delete(tell) || this.#watchers.size) return;
      this.#stopWatching?.();
      this.#stopWatching = null;
      this.#isConnected = null;
    };
  }

  #connected(isConnected: boolean) {
    if (this.#isConnected === isConnected) return;
    this.#isConnected = isConnected;
    for (const tell of this.#watchers) tell(isConnected);
  }

  #ask<T>(work: (store: Store) => Promise<T>): Promise<T> {
    return withFailures('documents', async () => work(await this.open()));
  }

  #follow(onError: OnError, begin: (store: Store, lost: (thrown: unknown) => void) => () => void) {
    let isOver = false;
    let stop = () => {};
    const lost = (thrown: unknown) => {
      if (!isOver) onError(asFailure('documents', thrown));
      isOver = true;
    };
    this.open()
      .then(store => {
        if (!isOver) stop = begin(store, lost);
      })
      .catch(lost);
    return () => {
      isOver = true;
      stop();
    };
  }
}
