import type { Statement } from 'better-sqlite3';
import type { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Documents } from '../backend/documents';
import { Refusal } from '../http';
import type { Store } from '../store';
import { clockOf } from './clocks';
import { requireTypes, type Shape } from './fields';
import { KeptDays, type Period } from './KeptDays';
import { isNameable, namedIn, renamedIn } from './naming';
import type { Listing, Search } from './search';
import { indexesOf, indexFor, isExact, isSortedBy, toSql } from './searchSql';

export type Row = Record<string, any> & { id: number };

/** Whose a record is: `users/12`, `businesses/3`, or `system` for what everybody shares. */
export type OwnerPath = `users/${number}` | `businesses/${number}` | 'system';

/** The account as its records name it. */
export function ownerFields(owner: OwnerPath): { businessId?: number; userId?: number } {
  const [kind, id] = owner.split('/');
  if (kind === 'businesses') return { businessId: Number(id) };
  return kind === 'users' ? { userId: Number(id) } : {};
}

/** The name of a collection within SQL; names come from the code alone. */
function quoted(collection: string) {
  if (!WORD.test(collection)) throw new Error(`${collection} is no collection`);
  return `'${collection}'`;
}
const indexName = (collection: string, order: string) => `${collection} by ${order}`;

const WORD = /^[\w-]+$/;

/** How a collection is searched, and what its records are: nothing else is kept in their fields. */
type Described = Listing & { model?: Shape; guarded?: Record<string, symbol>; theirs?: Theirs };

/** Whose a record is among the team: the fields that say so, and the right to see all the same. */
export interface Theirs {
  by: string;
  unless?: BusinessRolePermissionsEnum;
}

/** All records of the REST API: JSON texts by collection and owner, with ids that no two records share. */
export class Records {
  private readonly statements = new Map<string, Statement>();
  private readonly listings = new Map<string, Described>();
  private readonly days: KeptDays;

  constructor(
    private readonly store: Store,
    private readonly documents: Documents,
  ) {
    this.days = new KeptDays(store, sql => this.prepared(sql));
  }

  /** Whoever has waited for a device may come back when the cloud has ended. */
  isOpen = () => this.store.open;

  /** Tells one state of these collections from another. No two databases count from the same number. */
  versionOf(collections: readonly string[], owner: OwnerPath): number {
    const sql = `
      SELECT coalesce(sum(count), 0) FROM changes
      WHERE collection IN (SELECT value FROM json_each(?)) AND owner IN (?, 'system')`;
    return this.column<number>(sql, [JSON.stringify(['', ...collections]), owner])[0];
  }

  /** Says how a collection may be searched, and keeps the indexes that its pages need. */
  describe(collection: string, listing: Described) {
    this.listings.set(collection, listing);
    const wanted = new Map(
      [...indexesOf(listing)].map(([name, columns]) => [
        indexName(collection, name),
        `CREATE INDEX "${indexName(collection, name)}" ON records (${columns}) WHERE collection = ${quoted(collection)}`,
      ]),
    );
    const known = this.store
      .prepare<[string], { name: string; sql: string }>(
        "SELECT name, sql FROM sqlite_schema WHERE type = 'index' AND name GLOB ?",
      )
      .all(indexName(collection, '*'));
    for (const { name, sql } of known) if (wanted.get(name) !== sql) this.store.exec(`DROP INDEX "${name}"`);
    const kept = new Set(known.filter(({ name, sql }) => wanted.get(name) === sql).map(({ name }) => name));
    for (const [name, sql] of wanted) if (!kept.has(name)) this.store.exec(sql);
  }

  described(collection: string): Described {
    return this.listings.get(collection) ?? {};
  }

  /** Everything inside happens, or nothing does. */
  atomically<T>(work: () => T): T {
    return this.store.transaction(work).immediate();
  }

  insert(collection: string, owner: OwnerPath, data: object | ((id: number) => object), right?: symbol): Row {
    const [last = 0] = this.column<number>("SELECT seq FROM sqlite_sequence WHERE name = 'records'", []);
    const row = { ...(typeof data === 'function' ? data(last + 1) : data), id: last + 1 };
    this.place(collection, owner, row.id, row, right);
    return row;
  }

  /** Under an id that other records name already. */
  place(collection: string, owner: OwnerPath, id: number, data: object, right?: symbol) {
    this.check(collection, owner, { ...data }, {}, right);
    const sql = 'INSERT INTO records (id, collection, owner, json) VALUES (?, ?, ?, ?)';
    this.prepared(sql).run(id, collection, owner, JSON.stringify(data));
    this.days.forget(collection, owner, data);
  }

  get(collection: string, id: number): Row | null {
    return this.rows('SELECT json FROM records WHERE id = ? AND collection = ?', [id, collection])[0] ?? null;
  }

  /** A record that this account names; those of others do not exist for it. */
  getOwn(owner: OwnerPath, collection: string, id: unknown): Row | null {
    const sql = 'SELECT json FROM records WHERE id = ? AND collection = ? AND owner = ?';
    return this.rows(sql, [Number(id), collection, owner])[0] ?? null;
  }

  ownerOf(id: number): OwnerPath | null {
    return this.column<OwnerPath>('SELECT owner FROM records WHERE id = ?', [id])[0] ?? null;
  }

  /** `right` opens a guarded field. */
  update(row: Row, change: object = {}, right?: symbol): Row {
    const changed = { ...row, ...change, id: row.id };
    this.write(changed, row, right);
    return changed;
  }

  /** Puts these fields in place of all the old ones. */
  replace(id: number, data: object): Row {
    const row = { ...data, id };
    this.write(row, {});
    return row;
  }

  /**
   * Whatever names one of the others names this one from now on, and what belongs to them belongs to it. It reads all
   * records, once for however many, so it is for what happens rarely.
   */
  takePlace(id: number, ...others: number[]) {
    const isNamed = others.map(() => 'instr(json, ?)').join(' OR ');
    for (const row of this.prepared(`SELECT * FROM records WHERE ${isNamed}`).all(...others.map(String)) as Row[]) {
      const before = JSON.parse(row.json);
      const json = JSON.stringify(others.reduce((fields, other) => renamedIn(fields, other, id), before));
      if (json === row.json) continue;
      this.prepared('UPDATE records SET json = ? WHERE id = ?').run(json, row.id);
      this.days.forget(row.collection, row.owner, before);
    }
    for (const other of others)
      this.prepared('UPDATE records SET owner = ? WHERE owner = ?').run(`users/${id}`, `users/${other}`);
  }

  remove(id: number) {
    const place = this.placeOf(id);
    if (place) this.days.forget(place.collection, place.owner, this.get(place.collection, id)!);
    this.prepared('DELETE FROM records WHERE id = ?').run(id);
  }

  /** An account with all that it has, as if it had never been opened. */
  removeAccount(owner: OwnerPath) {
    const codes = "SELECT json ->> 'code' FROM records WHERE collection = 'resources' AND owner = ?";
    // Long files lie in parts, which are called after the first one.
    this.prepared(`DELETE FROM files WHERE substr(code, 1, instr(code || '.', '.') - 1) IN (${codes})`).run(owner);
    this.prepared('DELETE FROM records WHERE owner = ?').run(owner);
    this.prepared('DELETE FROM kept_days WHERE owner = ?').run(owner);
    this.remove(Number(owner.split('/')[1]));
  }

  /**
   * What devices follow live at this path is `data` from now on: a moment after the answer, and only if this transaction
   * succeeds. Null takes a document away with all below it, or a whole collection. Nobody reads it here: what a rule has to
   * know is a record.
   */
  share(path: string, data: object | null) {
    this.documents.share(path, data);
  }

  /** What she has written to others stays theirs, and no longer tells who it was. */
  forgetInChats(firebaseId: string, fullName: string) {
    for (const { path, data } of this.documents.chatsOf(firebaseId)) {
      const members = data!.members as Record<string, object>;
      const unknown = { ...members[firebaseId], fullName, image: null };
      this.documents.share(path, { ...data, members: { ...members, [firebaseId]: unknown } });
    }
  }

  /** What devices write there themselves comes back through this, by the names along the path; see `Family.heard`. */
  hear(kind: string, listener: (records: Records, data: Record<string, any>) => void) {
    this.documents.hear(kind, data => listener(this, data));
  }

  /** The records whose fields equal `where`, oldest first. */
  list(collection: string, owner: OwnerPath | null = null, where: Record<string, string | number> = {}): Row[] {
    const fields = Object.keys(where);
    if (!fields.every(field => WORD.test(field))) throw new Error(`${fields} are no fields`);
    const conditions = [`collection = ${quoted(collection)}`, ...(owner ? ['owner = ?'] : [])];
    conditions.push(...fields.map(field => `json_extract(json, '$.${field}') = ?`));
    const values = [...(owner ? [owner] : []), ...fields.map(field => where[field])];
    const link = this.listings.get(collection)?.links?.find(field => field in where);
    const how = link ? `INDEXED BY "${indexName(collection, `link ${link}`)}"` : '';
    return this.rows(`SELECT json FROM records ${how} WHERE ${conditions.join(' AND ')} ORDER BY id`, values);
  }

  /** A page of a collection, filtered and sorted by the database. Several owners are searched as one. */
  find(collection: string, owners: OwnerPath | readonly OwnerPath[], search: Search = {}): Row[] {
    const { from = 0, limit = -1 } = search;
    const plans = [owners].flat().map(owner => this.planOf(collection, owner, search));
    if (!plans.length) return [];
    // Each account is asked by itself, from its own index.
    const [{ keys }] = plans;
    const columns = keys.map(({ value }, at) => `${value} AS key${at}`).join(', ');
    const order = keys.map(({ direction }, at) => `key${at} ${direction}`).join(', ');
    const parts = plans.map(({ source }) => `SELECT * FROM (SELECT ${columns} ${source} ORDER BY ${order} LIMIT ?)`);
    const sql = `SELECT key${keys.length - 1} FROM (${parts.join(' UNION ALL ')}) ORDER BY ${order} LIMIT ? OFFSET ?`;
    const most = limit < 0 ? -1 : from + limit;
    const ids = this.column<number>(sql, [...plans.flatMap(({ bound }) => [...bound, most]), limit, from]);
    return ids.flatMap(id => this.rows('SELECT json FROM records WHERE id = ?', [id]));
  }

  /** Some fields of each record that a search finds; where an index holds them, no record is read. */
  fieldsOf(collection: string, owner: OwnerPath, fields: string[], search: Search = {}): any[][] {
    if (!fields.every(field => WORD.test(field))) throw new Error(`${fields} are no fields`);
    const { source, bound, keys } = this.planOf(collection, owner, search);
    const columns = fields.map(field => (field === 'id' ? field : `json_extract(json, '$.${field}')`)).join(', ');
    const order = keys.map(({ value, direction }) => `${value} ${direction}`).join(', ');
    const statement = this.prepared(`SELECT ${columns} ${source} ORDER BY ${order}`);
    return statement.raw().all(...bound) as any[][];
  }

  /** How many records a search finds on all its pages. */
  count(collection: string, owners: OwnerPath | readonly OwnerPath[], search: Search = {}): number {
    const plans = [owners].flat().map(owner => this.planOf(collection, owner, search));
    return plans.reduce(
      (sum, { source, bound }) => sum + this.column<number>(`SELECT count(*) ${source}`, bound)[0],
      0,
    );
  }

  /**
   * What `work` makes of each day of a period on the clocks of an account, as far as a collection has records. Each is worked
   * out once until something about it changes: the name under which it is kept says all that it depends on, and null keeps
   * none. Long work holds up nobody.
   */
  async eachDay<Sum>(
    collection: string,
    owners: readonly OwnerPath[],
    name: string | null,
    { from, to }: Period,
    work: (owner: OwnerPath, day: Period, date: string) => Sum,
  ): Promise<Sum[]> {
    const sums: Sum[] = [];
    for (const owner of owners) {
      const [first, last] = ['createdAt', '-createdAt'].map(
        order => this.find(collection, owner, { order, limit: 1 })[0],
      );
      if (!first) continue;
      const clock = clockOf(this, owner);
      const opens = clock.days(0, 0, first.createdAt).from;
      // Visits are served long after somebody has booked them.
      const ends = clock.days(0, 0, Math.max(Date.now(), Date.parse(last.createdAt))).to;
      const period = { from: from > opens ? from : opens, to: to < ends ? to : ends };
      sums.push(...(await this.days.each(owner, name, period, clock.timeZone, (day, date) => work(owner, day, date))));
    }
    return sums;
  }

  private planOf(collection: string, owner: OwnerPath, search: Search) {
    const listing = this.listings.get(collection) ?? {};
    const indexBy = (other: string, field: string) =>
      isSortedBy(this.listings.get(other) ?? {}, field) ? indexName(other, field) : null;
    const { where, bound, keys } = toSql(search, listing, { owner, indexBy });
    const index = indexFor(search, listing);
    const how = isExact(search.where?.id) ? 'NOT INDEXED' : index ? `INDEXED BY "${indexName(collection, index)}"` : '';
    // Indexes of one collection serve only those who name it outright.
    const source = `FROM records ${how} WHERE collection = ${quoted(collection)} AND owner = ?${where}`;
    return { source, bound: [owner, ...bound], keys };
  }

  /** A whole collection as the text of a JSON list, for catalogs of many thousands. */
  listText(collection: string, owner: OwnerPath): string {
    const texts = this.column('SELECT json FROM records WHERE collection = ? AND owner = ? ORDER BY id', [
      collection,
      owner,
    ]);
    return `[${texts.join(',')}]`;
  }

  /** Refuses what is new of a record where it cannot be so, or names one of another account: that does not exist here. */
  private check(
    collection: string,
    owner: OwnerPath,
    data: Record<string, unknown>,
    before: Record<string, unknown>,
    right?: symbol,
  ) {
    const { model, guarded = {} } = this.listings.get(collection) ?? {};
    const changes = Object.entries(data).filter(([name, value]) => value !== before[name]);
    if (model) requireTypes(model, Object.fromEntries(changes));
    const closed = changes.find(([name]) => name in guarded && guarded[name] !== right);
    if (closed) throw new Error(`${collection} has a function that writes the ${closed[0]}`);
    if (owner === 'system') return;
    const named = namedIn(collection, data);
    const known = named.size ? namedIn(collection, before) : named;
    for (const id of named) {
      const one = known.has(id) ? null : this.placeOf(id);
      if (one && !isNameable(owner, one)) throw new Refusal(404, 'request/not_found', 'There is no such record');
    }
  }

  private placeOf = (id: number) =>
    this.prepared('SELECT id, collection, owner FROM records WHERE id = ?').get(id) as
      | { id: number; collection: string; owner: OwnerPath }
      | undefined;

  private write(row: Row, before: Record<string, unknown>, right?: symbol) {
    const place = this.placeOf(row.id);
    if (place) this.check(place.collection, place.owner, row, before, right);
    this.prepared('UPDATE records SET json = ? WHERE id = ?').run(JSON.stringify(row), row.id);
    if (place) this.days.forget(place.collection, place.owner, row, before);
  }

  private rows(sql: string, values: unknown[]): Row[] {
    return this.column<string>(sql, values).map(text => JSON.parse(text));
  }

  private column<T>(sql: string, values: unknown[]): T[] {
    return this.prepared(sql)
      .pluck()
      .all(...values) as T[];
  }

  private prepared(sql: string): Statement {
    const known = this.statements.get(sql) ?? this.store.prepare(sql);
    this.statements.set(sql, known);
    return known;
  }
}
