import type { Store } from '../store';

export type Row = Record<string, any> & { id: number };

/** Whose a record is: `users/12`, `businesses/3`, or `system` for what everybody shares. */
export type OwnerPath = `users/${number}` | `businesses/${number}` | 'system';

/** The account as its records name it. */
export function ownerFields(owner: OwnerPath): { businessId?: number; userId?: number } {
  const [kind, id] = owner.split('/');
  if (kind === 'businesses') return { businessId: Number(id) };
  return kind === 'users' ? { userId: Number(id) } : {};
}

const COLUMN = /^\w+$/;

/** All records of the REST API: JSON texts by collection and owner, with ids that no two records share. */
export class Records {
  constructor(private readonly store: Store) {
    store.exec(`
      CREATE TABLE IF NOT EXISTS records (
        id INTEGER PRIMARY KEY AUTOINCREMENT, collection TEXT NOT NULL, owner TEXT NOT NULL, json TEXT NOT NULL);
      CREATE INDEX IF NOT EXISTS records_by_owner ON records (collection, owner);
      CREATE INDEX IF NOT EXISTS records_by_order ON records (collection, json_extract(json, '$.orderId'));
      CREATE INDEX IF NOT EXISTS records_by_once_key ON records (collection, json_extract(json, '$.onceKey'));`);
  }

  /** Everything inside happens, or nothing does. */
  atomically<T>(work: () => T): T {
    return this.store.transaction(work).immediate();
  }

  insert(collection: string, owner: OwnerPath, data: object): Row {
    const { lastInsertRowid } = this.run('INSERT INTO records (collection, owner, json) VALUES (?, ?, ?)', [
      collection,
      owner,
      '{}',
    ]);
    const row = { ...data, id: Number(lastInsertRowid) };
    this.write(row);
    return row;
  }

  get(collection: string, id: number): Row | null {
    const found = this.all('SELECT json FROM records WHERE id = ? AND collection = ?', [id, collection]);
    return found[0] ?? null;
  }

  /** A record that this account names; those of others do not exist for it. */
  getOwn(owner: OwnerPath, collection: string, id: unknown): Row | null {
    const sql = 'SELECT json FROM records WHERE id = ? AND collection = ? AND owner = ?';
    return this.all(sql, [Number(id), collection, owner])[0] ?? null;
  }

  ownerOf(id: number): OwnerPath | null {
    const row = this.store.prepare('SELECT owner FROM records WHERE id = ?').get(id) as
      | { owner: OwnerPath }
      | undefined;
    return row?.owner ?? null;
  }

  update(row: Row, change: object = {}): Row {
    const changed = { ...row, ...change, id: row.id };
    this.write(changed);
    return changed;
  }

  /** Puts these fields in place of all the old ones. */
  replace(id: number, data: object): Row {
    const row = { ...data, id };
    this.write(row);
    return row;
  }

  remove(id: number) {
    this.run('DELETE FROM records WHERE id = ?', [id]);
  }

  /** The records whose fields equal `where`, oldest first. */
  list(collection: string, owner: OwnerPath | null = null, where: Record<string, string | number> = {}): Row[] {
    const fields = Object.keys(where).filter(field => COLUMN.test(field));
    const conditions = ['collection = ?', ...(owner ? ['owner = ?'] : [])];
    conditions.push(...fields.map(field => `json_extract(json, '$.${field}') = ?`));
    const values = [collection, ...(owner ? [owner] : []), ...fields.map(field => where[field])];
    return this.all(`SELECT json FROM records WHERE ${conditions.join(' AND ')} ORDER BY id`, values);
  }

  /** The records of a span of time, by a field that holds ISO dates. */
  between(collection: string, owner: OwnerPath | null, field: string, start: string, end: string): Row[] {
    if (!COLUMN.test(field)) return [];
    const date = `json_extract(json, '$.${field}')`;
    const conditions = ['collection = ?', ...(owner ? ['owner = ?'] : []), `${date} BETWEEN ? AND ?`];
    const values = [collection, ...(owner ? [owner] : []), start, end];
    return this.all(`SELECT json FROM records WHERE ${conditions.join(' AND ')} ORDER BY id`, values);
  }

  /** A whole collection as the text of a JSON list, for catalogs of many thousands. */
  listText(collection: string, owner: OwnerPath): string {
    const rows = this.store
      .prepare('SELECT json FROM records WHERE collection = ? AND owner = ? ORDER BY id')
      .pluck()
      .all(collection, owner);
    return `[${rows.join(',')}]`;
  }

  private write(row: Row) {
    this.run('UPDATE records SET json = ? WHERE id = ?', [JSON.stringify(row), row.id]);
  }

  private run(sql: string, values: unknown[]) {
    return this.store.prepare(sql).run(...values);
  }

  private all(sql: string, values: unknown[]): Row[] {
    const texts = this.store
      .prepare(sql)
      .pluck()
      .all(...values) as string[];
    return texts.map(text => JSON.parse(text));
  }
}
