import { isDeepStrictEqual } from 'node:util';
import type { Fields, HostedDocument, Query } from '@/platform/backend/contract';
import { inOrder } from '@/platform/backend/order';
import { decode, encode, SERVER_TIME, type Write } from '@/platform/backend/values';
import { Refusal } from '../http';
import type { Store } from '../store';
import { type Change, DocumentTable } from './DocumentTable';
import { collectionOf, fits, invalid, memberIn, readPath, readQuery } from './queries';
import { kindOf, ruleFor } from './rules';

const MAX_DOCUMENT_LENGTH = 1024 * 1024;
const HOUR_MS = 60 * 60 * 1000;
/** Tills wait while this works, so it does no more at a time. */
const PART = 200;

const isMap = (value: unknown): value is Fields =>
  !!value && typeof value === 'object' && !Array.isArray(value) && !(value instanceof Date);

/** A list holds no other list, and no time that is not known yet. */
const isList = (value: unknown): boolean =>
  Array.isArray(value) && value.some(one => Array.isArray(one) || isDeepStrictEqual(one, SERVER_TIME));
const hasOddList = (value: unknown): boolean =>
  isList(value) || (!!value && typeof value === 'object' && Object.values(value).some(hasOddList));

function withValueAt(data: unknown, [step, ...rest]: string[], value: unknown): Fields {
  const map = isMap(data) ? data : {};
  const inner = Object.hasOwn(map, step) ? map[step] : undefined;
  return { ...map, [step]: rest.length ? withValueAt(inner, rest, value) : value };
}

/** What a device's write makes of a document. */
function written(write: Write, before: Fields | null, now: Date): Fields | null {
  if (write.kind === 'delete') return null;
  if (!isMap(write.data)) throw invalid('A document is a map of fields');
  if (hasOddList(write.data)) throw invalid('A list holds no other list, and no time of the server');
  if (write.kind === 'update' && !before) throw new Refusal(404, 'documents/not-found', 'There is no such document');
  const data =
    write.kind === 'set'
      ? write.data
      : Object.entries(write.data).reduce((all, [field, value]) => withValueAt(all, field.split('.'), value), before!);
  // Quotes inside a text are escaped, so this finds only the mark itself.
  const text = encode(data).replaceAll('{"$serverTime":true}', encode(now));
  if (text.length > MAX_DOCUMENT_LENGTH) throw invalid('The document is too large');
  return decode(text);
}

/** What has changed, by document and by collection. */
export type News = Map<string, Change[]>;

/**
 * The documents that devices share. Devices read and write them here. The rules of the cloud only `share` what they have
 * changed: that waits in a table, which their own transaction writes, and is carried here in its order a moment later.
 */
export class Documents {
  #table: DocumentTable;
  #watchers = new Set<(news: News) => void>();
  #listeners = new Map<string, (data: Fields) => void>();
  #isWoken = false;
  #clearAt = 0;

  constructor(private readonly store: Store) {
    this.#table = new DocumentTable(store);
    this.#wake();
  }

  // From the rules -----------------------------------------------------------------------------------------------------

  /** See `Records.share`. */
  share(path: string, data: object | null) {
    // Whoever has waited for a device may come back when the cloud has ended.
    if (!this.store.open) return;
    ruleFor(data ? readPath(path, 'document') : path);
    this.store.prepare('INSERT INTO shared (path, data) VALUES (?, ?)').run(path, data && encode(data));
    this.#wake();
  }

  /** The chats that somebody takes part in. */
  chatsOf = (uid: string) => this.#table.withMember('chats', uid);

  /** Whoever has asked for a change gets her answer before it is carried on. */
  #wake() {
    if (this.#isWoken) return;
    this.#isWoken = true;
    setImmediate(() => {
      this.#isWoken = false;
      if (this.store.open && (this.#carry() || this.#clear())) this.#wake();
    });
  }

  /** Should the cloud end before this is noted as done, the next one repeats it, and nothing changes. */
  #carry(): boolean {
    const shared = this.store
      .prepare<[number], { id: number; path: string; data: string | null }>('SELECT * FROM shared ORDER BY id LIMIT ?')
      .all(PART);
    if (!shared.length) return false;
    this.#change(() =>
      shared.flatMap(({ path, data }) => {
        if (data) return this.#table.write(path, before => ({ ...ownOf(path, before), ...decode(data) }));
        return [{ path }, ...this.#table.below(path)].flatMap(gone => this.#table.write(gone.path, () => null));
      }),
    );
    this.store.prepare('DELETE FROM shared WHERE id <= ?').run(shared.at(-1)!.id);
    return true;
  }

  /** Takes away some of what is over, and answers whether there may be more. */
  #clear(): boolean {
    if (Date.now() < this.#clearAt) return false;
    const over = this.#table.over(PART);
    this.#change(() => {
      const left = new Map(
        over.flatMap(({ path, data }) => {
          const left = ruleFor(path).leaves?.(collectionOf(path), data!);
          return left ? [left] : [];
        }),
      );
      return [
        ...over.flatMap(({ path }) => this.#table.write(path, () => null)),
        ...[...left].flatMap(([path, data]) => this.#table.write(path, () => data)),
      ];
    });
    if (over.length < PART) this.#clearAt = Date.now() + HOUR_MS;
    return over.length === PART;
  }

  // From devices -------------------------------------------------------------------------------------------------------

  /** Whoever has been answered finds here what that was about. */
  #settle() {
    while (this.#carry());
  }

  get(path: string) {
    this.#settle();
    return this.#table.get(readPath(path, 'document'));
  }

  find(query: Query): HostedDocument[] {
    this.#settle();
    const { collection, where, orderBy, after, limit } = readQuery(query);
    const since = where.find(([field, test]) => field === 'version' && test === '>')?.[2];
    const member = collection === 'chats' && memberIn(where);
    const documents = after
      ? this.#table.behind(collection, after)
      : member
        ? this.#table.withMember(collection, member)
        : typeof since === 'number'
          ? this.#table.since(collection, since)
          : this.#table.behind(collection, '');
    const found = documents.filter(({ data }) => fits(data, where));
    return inOrder(found, orderBy).slice(0, limit);
  }

  /**
   * Writes everything or nothing. `read` holds the versions on which the writes rely; `check` may refuse a change.
   */
  commit(writes: Write[], read: Record<string, number> = {}, check?: (change: Change) => void) {
    if (!Array.isArray(writes) || writes.some(one => !['set', 'update', 'delete'].includes(one?.kind)))
      throw invalid('These are not writes');
    this.#settle();
    // One moment for all: who comes back to a chat through a message must not be a millisecond late for it.
    const now = new Date();
    this.#change(() => {
      for (const [path, version] of Object.entries(read))
        if (this.#table.get(path).version !== version)
          throw new Refusal(409, 'documents/aborted', 'A document has changed');
      return writes.flatMap(write => {
        const path = readPath(write.path, 'document');
        const changes = this.#table.write(path, before => written(write, before, now), check);
        for (const { after } of changes) if (after) this.#listeners.get(kindOf(path))?.(after);
        return changes;
      });
    });
  }

  set(path: string, data: Fields) {
    this.commit([{ kind: 'set', path, data }]);
  }

  update(path: string, data: Fields) {
    this.commit([{ kind: 'update', path, data }]);
  }

  /** Tells what devices write into documents of a kind, in the same transaction. */
  hear(kind: string, listener: (data: Fields) => void) {
    this.#listeners.set(kind, listener);
  }

  // To devices ---------------------------------------------------------------------------------------------------------

  /** Tells every change, until the returned function is called. */
  watch(tell: (news: News) => void) {
    this.#watchers.add(tell);
    return () => this.#watchers.delete(tell);
  }

  #change(work: () => Change[]) {
    const changes = this.store.transaction(work)();
    if (!changes.length) return;
    const whole = new Map<string, Change>();
    for (const change of changes)
      whole.set(change.path, { ...change, before: (whole.get(change.path) ?? change).before });
    const news: News = new Map();
    for (const change of whole.values())
      for (const key of [change.path, collectionOf(change.path)]) news.set(key, (news.get(key) ?? []).concat(change));
    for (const tell of this.#watchers) tell(news);
  }
}

/** What devices keep there themselves. */
function ownOf(path: string, data: Fields | null): Fields {
  const { own = [] } = ruleFor(path);
  return Object.fromEntries(own.flatMap(field => (data && field in data ? [[field, data[field]]] : [])));
}
