import { isDeepStrictEqual } from 'node:util';
import type { Fields, HostedDocument, Query } from '@/platform/backend/contract';
import { decode, encode, type Write } from '@/platform/backend/values';
import { Refusal } from '../http';
import type { Store } from '../store';

const MAX_DOCUMENT_LENGTH = 1024 * 1024;

const invalid = (message: string) => new Refusal(400, 'documents/invalid-argument', message);
const isMap = (value: unknown): value is Fields =>
  !!value && typeof value === 'object' && !Array.isArray(value) && !(value instanceof Date);

/** Collections stand at the odd places of a path, documents at the even ones. */
function readPath(path: unknown, kind: 'collection' | 'document') {
  const steps = typeof path === 'string' && path.length < 1000 ? path.split('/') : [];
  if (!steps.length || steps.includes('') || steps.length % 2 !== (kind === 'collection' ? 1 : 0))
    throw invalid(`This is not the path of a ${kind}`);
  return path as string;
}

export const collectionOf = (path: string) => path.slice(0, path.lastIndexOf('/'));

function valueAt(data: unknown, field: string) {
  return field
    .split('.')
    .reduce<unknown>((value, step) => (isMap(value) && Object.hasOwn(value, step) ? value[step] : undefined), data);
}

function withValueAt(data: unknown, [step, ...rest]: string[], value: unknown): Fields {
  const map = isMap(data) ? data : {};
  const inner = Object.hasOwn(map, step) ? map[step] : undefined;
  return { ...map, [step]: rest.length ? withValueAt(inner, rest, value) : value };
}

const tests: Record<string, (value: unknown, wanted: any) => boolean> = {
  '==': isDeepStrictEqual,
  '>': (value, wanted) => typeof value === typeof wanted && (value as number) > wanted,
  in: (value, wanted) => wanted.some((one: unknown) => isDeepStrictEqual(value, one)),
  'array-contains': (value, wanted) => Array.isArray(value) && value.some(one => isDeepStrictEqual(one, wanted)),
};

const isCondition = (one: unknown) =>
  Array.isArray(one) &&
  typeof one[0] === 'string' &&
  Object.hasOwn(tests, one[1]) &&
  (one[1] !== 'in' || Array.isArray(one[2]));

function readQuery({ collection, where = [], orderBy, after = '', limit }: Query) {
  if (!Array.isArray(where) || !where.every(isCondition)) throw invalid('This condition is unknown');
  if (orderBy && !(typeof orderBy[0] === 'string' && ['asc', 'desc'].includes(orderBy[1])))
    throw invalid('This order is unknown');
  if (limit !== undefined && !(Number.isInteger(limit) && limit > 0)) throw invalid('A limit is a positive number');
  if (typeof after !== 'string') throw invalid('Documents are named by texts');
  return { collection: readPath(collection, 'collection'), where, orderBy, after, limit };
}

interface Row {
  path: string;
  data: string;
  version: number;
}

export interface Change {
  path: string;
  before: Fields | null;
  after: Fields | null;
}

/** The documents that devices share. The cloud's own shares write here directly, devices through the rules. */
export class Documents {
  #watchers = new Set<(paths: string[]) => void>();

  constructor(private readonly store: Store) {
    store.exec(`
      CREATE TABLE IF NOT EXISTS documents (
        path TEXT PRIMARY KEY, collection TEXT NOT NULL, data TEXT NOT NULL, version INTEGER NOT NULL) WITHOUT ROWID;
      CREATE INDEX IF NOT EXISTS documents_of_collection ON documents (collection);
      CREATE TABLE IF NOT EXISTS document_version (id INTEGER PRIMARY KEY CHECK (id = 1), last INTEGER NOT NULL);
      INSERT OR IGNORE INTO document_version VALUES (1, 0);
    `);
  }

  /** Whoever has waited for a device may come back when the cloud has ended. */
  get isOpen() {
    return this.store.open;
  }

  /** The version grows with every write and is 0 while there is no document. */
  get(path: string): { document: HostedDocument; version: number } {
    const row = this.store
      .prepare<[string], Row>('SELECT * FROM documents WHERE path = ?')
      .get(readPath(path, 'document'));
    return { document: this.#read(row ?? { path, data: 'null' }), version: row?.version ?? 0 };
  }

  find(query: Query): HostedDocument[] {
    const { collection, where, orderBy, after, limit } = readQuery(query);
    const found = this.store
      .prepare<[string, string], Row>('SELECT * FROM documents WHERE collection = ? AND path > ? ORDER BY path')
      .all(collection, `${collection}/${after}`)
      .map(row => this.#read(row))
      .filter(({ data }) => where.every(([field, test, value]) => tests[test](valueAt(data, field), value)));
    if (!orderBy) return found.slice(0, limit);
    const [field, direction] = orderBy;
    const sign = direction === 'asc' ? 1 : -1;
    return found
      .map(document => ({ document, key: valueAt(document.data, field) as number }))
      .filter(({ key }) => key !== undefined)
      .sort((a, b) => (a.key < b.key ? -sign : a.key > b.key ? sign : 0))
      .map(({ document }) => document)
      .slice(0, limit);
  }

  /**
   * Writes everything or nothing. `read` holds the versions on which the writes rely; `check` may refuse a change.
   */
  commit(writes: Write[], read: Record<string, number> = {}, check: (change: Change) => void = () => {}) {
    if (!Array.isArray(writes) || writes.some(one => !['set', 'update', 'delete'].includes(one?.kind)))
      throw invalid('These are not writes');
    // One moment for all: who comes back to a chat through a message must not be a millisecond late for it.
    const now = new Date();
    const paths = this.store.transaction(() => {
      for (const [path, version] of Object.entries(read))
        if (this.get(path).version !== version) throw new Refusal(409, 'documents/aborted', 'A document has changed');
      return writes.filter(write => this.#write(write, now, check)).map(({ path }) => path);
    })();
    const tellAll = () => {
      for (const tell of this.#watchers) tell(paths);
    };
    // Part of something larger, it may still be taken back.
    if (!paths.length) return;
    if (this.store.inTransaction) queueMicrotask(tellAll);
    else tellAll();
  }

  set(path: string, data: Fields) {
    this.commit([{ kind: 'set', path, data }]);
  }

  update(path: string, data: Fields) {
    this.commit([{ kind: 'update', path, data }]);
  }

  /** Calls with the paths of every commit, until the returned function is called. */
  watch(tell: (paths: string[]) => void) {
    this.#watchers.add(tell);
    return () => this.#watchers.delete(tell);
  }

  #read({ path, data }: Pick<Row, 'path' | 'data'>): HostedDocument {
    return { id: path.slice(path.lastIndexOf('/') + 1), path, data: decode(data) };
  }

  /** Answers whether anything is new: a device that repeats what is known must not wake the others. */
  #write(write: Write, now: Date, check: (change: Change) => void): boolean {
    const { path } = write;
    const before = this.get(path).document.data;
    if (write.kind === 'delete') {
      check({ path, before, after: null });
      this.store.prepare('DELETE FROM documents WHERE path = ?').run(path);
      return !!before;
    }
    if (!isMap(write.data)) throw invalid('A document is a map of fields');
    if (write.kind === 'update' && !before) throw new Refusal(404, 'documents/not-found', 'There is no such document');
    const data =
      write.kind === 'set'
        ? write.data
        : Object.entries(write.data).reduce(
            (all, [field, value]) => withValueAt(all, field.split('.'), value),
            before!,
          );
    // Quotes inside a text are escaped, so this finds only the mark itself.
    const text = encode(data).replaceAll('{"$serverTime":true}', encode(now));
    if (text.length > MAX_DOCUMENT_LENGTH) throw invalid('The document is too large');
    check({ path, before, after: decode(text) });
    if (before && encode(before) === text) return false;
    this.store.prepare('UPDATE document_version SET last = last + 1').run();
    this.store
      .prepare('INSERT OR REPLACE INTO documents SELECT ?, ?, ?, last FROM document_version')
      .run(path, collectionOf(path), text);
    return true;
  }
}
