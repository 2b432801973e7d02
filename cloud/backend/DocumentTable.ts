import type { Fields, HostedDocument } from '@/platform/backend/contract';
import { decode, encode } from '@/platform/backend/values';
import type { Store } from '../store';
import { collectionOf } from './queries';
import { ruleFor } from './rules';

const DAY_MS = 24 * 60 * 60 * 1000;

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

export const asDocument = (path: string, data: Fields | null): HostedDocument => ({
  id: path.slice(path.lastIndexOf('/') + 1),
  path,
  data,
});

/** Null takes the document away. */
type Next = (before: Fields | null) => Fields | null;

/** Where the documents lie, by path. */
export class DocumentTable {
  constructor(private readonly store: Store) {}

  /** The version grows with every write and is 0 while there is no document. */
  get(path: string): { document: HostedDocument; version: number } {
    const row = this.store.prepare<[string], Row>('SELECT * FROM documents WHERE path = ?').get(path);
    return { document: asDocument(path, row ? decode(row.data) : null), version: row?.version ?? 0 };
  }

  /** The documents of a collection behind one of them, by path. */
  behind(collection: string, id: string): HostedDocument[] {
    return this.#find('collection = ? AND path > ? ORDER BY path', collection, `${collection}/${id}`);
  }

  /** Those whose field `version` is greater. */
  since(collection: string, version: number): HostedDocument[] {
    return this.#find("collection = ? AND json_extract(data, '$.version') > ?", collection, version);
  }

  /** Those that have this member, as a table beside them knows. */
  withMember(collection: string, uid: string): HostedDocument[] {
    return this.#find('path IN (SELECT path FROM document_members WHERE uid = ?) AND collection = ?', uid, collection);
  }

  below(path: string): HostedDocument[] {
    return this.#find('path > ? AND path < ?', `${path}/`, `${path}0`); // 0 follows the slash
  }

  /** Those that have been kept for long enough, the oldest first. */
  over(most: number): HostedDocument[] {
    return this.#find('until < ? ORDER BY until, version LIMIT ?', Date.now(), most);
  }

  /** Nothing where this is no change: a device that repeats what is known must not wake the others. */
  write(path: string, next: Next, check: (change: Change) => void = () => {}): Change[] {
    const before = this.get(path).document.data;
    const after = next(before);
    const change = { path, before, after };
    check(change);
    if (!after) {
      this.store.prepare('DELETE FROM documents WHERE path = ?').run(path);
      return before ? [change] : [];
    }
    const text = encode(after);
    if (before && encode(before) === text) return [];
    const { days } = ruleFor(path);
    const kept = typeof days === 'number' ? days : days(after);
    this.store.prepare('UPDATE document_version SET last = last + 1').run();
    this.store
      .prepare('INSERT OR REPLACE INTO documents SELECT ?, ?, ?, last, ? FROM document_version')
      .run(path, collectionOf(path), text, Number.isFinite(kept) ? Date.now() + kept * DAY_MS : null);
    return [change];
  }

  #find(condition: string, ...values: unknown[]): HostedDocument[] {
    return this.store
      .prepare<unknown[], Row>(`SELECT * FROM documents WHERE ${condition}`)
      .all(...values)
      .map(({ path, data }) => asDocument(path, decode(data)));
  }
}
