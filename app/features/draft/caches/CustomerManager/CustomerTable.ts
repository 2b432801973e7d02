import type { Searchable } from '@/features/draft/caches/customerQuery';
import {
  COLUMNS,
  type Column,
  CREATE,
  digitsFromPhoneNumber,
  INDEXES,
  quoted,
  READ,
  readRow,
  select,
  valuesOf,
} from '@/features/draft/caches/customerRecords';
import { error } from '@/foundation/logs/errors';
import { SharedDatabase } from '@/foundation/store/SharedDatabase';
import { newUuid } from '@/foundation/uuid';
import type { Customer, CustomerOwnerType } from '@/models/customers/Customer';
import type { Database, Sql, SqlValue } from '@/platform/sqlite/contract';
import { log } from './customerLog';

/** A change that the server does not have yet. */
export interface Pending {
  customer: Customer;
  revision: number;
  isDeleted: boolean;
}

/** Some of the server's customers: all with ids after the first and up to the last, of one kind perhaps. */
export interface Span {
  after: number;
  /** Null: there are no more. */
  until: number | null;
  ownerType: CustomerOwnerType | null;
}

const IN_STEP = 1;
/** More would hold up a frame while they are prepared. */
const ROWS_AT_ONCE = 200;

const NOW = "DATETIME('now')";
const columnList = (columns: string[]) => columns.map(quoted).join(', ');

/** Sales that name nobody go to one customer. */
const processCustomerDefault = async (sql: Sql, isDefault: boolean) => {
  if (isDefault) await sql.run('UPDATE customers SET "default" = 0 WHERE "default" = 1;');
};

/** The customers on this device. No other class touches their table. */
export class CustomerTable implements Searchable {
  /** A database of its own: while thousands of customers are written, preferences are read as ever. */
  private database = new SharedDatabase(
    'tandrel-customers.db',
    database => this.prepare(database),
    failure => error('CustomerManager/invalidHandle', failure),
  );

  open() {
    return this.database.get();
  }

  release() {
    return this.database.release();
  }

  private async prepare(sql: Database) {
    // Names and ids come in no order: with the usual 2 MB a full load reads most of its pages again and again.
    await sql.run('PRAGMA cache_size = -65536;');
    await sql.run(CREATE);
    await this.migrations(sql);
    for (const index of INDEXES) await sql.run(index);
  }

  /** Gives an older table what it lacks. */
  private async migrations(sql: Database) {
    const known = new Set((await sql.all<{ name: string }>('PRAGMA table_info(customers);')).map(({ name }) => name));
    const missing = (Object.keys(COLUMNS) as Column[]).filter(column => !known.has(column));
    for (const column of missing) {
      log(`migration_add_${column.replace(/[A-Z]/g, letter => `_${letter.toLowerCase()}`)}`);
      await sql.run(`ALTER TABLE customers ADD COLUMN ${quoted(column)} ${COLUMNS[column]};`);
    }
    if (!missing.length) return;
    const rows = await sql.all(`SELECT ${READ} FROM customers;`);
    for (const { localId, ...row } of rows) {
      const customer = readRow(row);
      const { sortName, words } = valuesOf(customer);
      const values = [digitsFromPhoneNumber(customer.phoneNumber), sortName, words, localId];
      await sql.run('UPDATE customers SET phoneDigits = ?, sortName = ?, words = ? WHERE localId = ?;', values);
    }
    log('backfill_phone_digits', { count: rows.length });
  }

  // Reading ------------------------------------------------------------------------------------------------------------

  find(condition: string, values: SqlValue[], rest?: string): Promise<Customer[]> {
    return this.database.with(async sql => (await sql.all(select(condition, rest), values)).map(readRow));
  }

  async count(condition: string, values: SqlValue[]) {
    const sql = `SELECT COUNT(*) AS count FROM customers WHERE deletedAt IS NULL AND ${condition};`;
    const [{ count }] = await this.database.with(database => database.all<{ count: number }>(sql, values));
    return count;
  }

  async pendingIds() {
    const rows = await this.database.with(sql =>
      sql.all<{ localId: string }>('SELECT localId FROM customers WHERE sync = 0 ORDER BY createdAt;'),
    );
    return rows.map(({ localId }) => localId);
  }

  async findPending(localId: string): Promise<Pending | null> {
    const [row] = await this.database.with(sql =>
      sql.all(`SELECT ${READ}, revision, deletedAt FROM customers WHERE localId = ? AND sync = 0;`, [localId]),
    );
    if (!row) return null;
    const { revision, deletedAt, ...record } = row;
    return { customer: readRow(record), revision: Number(revision), isDeleted: deletedAt !== null };
  }

  // Changes made here --------------------------------------------------------------------------------------------------

  /** Adds a customer and answers her place in the table. */
  insert(customer: Customer): Promise<string> {
    const localId = newUuid();
    return this.change(async sql => {
      await processCustomerDefault(sql, customer.default === true);
      await this.write(sql, [{ localId, customer }], 0);
      return localId;
    });
  }

  /** A deleted customer stays as she is. */
  update(localId: string, customer: Customer, sync = 0) {
    return this.change(async sql => {
      await processCustomerDefault(sql, customer.default === true);
      await this.set(sql, localId, customer, sync, 'AND deletedAt IS NULL');
    });
  }

  markDeleted(localId: string) {
    return this.change(sql =>
      sql.run(`UPDATE customers SET deletedAt = ${NOW}, sync = 0, revision = revision + 1 WHERE localId = ?;`, [
        localId,
      ]),
    );
  }

  /** The server would not delete her. What it did not have of her before is still to be sent. */
  restore(localId: string, sync: number) {
    return this.change(sql =>
      sql.run('UPDATE customers SET deletedAt = NULL, sync = ? WHERE localId = ?;', [sync, localId]),
    );
  }

  /** As if she had never been there. */
  remove(localId: string) {
    return this.change(sql => sql.run('DELETE FROM customers WHERE localId = ?;', [localId]));
  }

  // What the server says -----------------------------------------------------------------------------------------------

  /**
   * What became of a change that was sent. Somebody may have gone on typing meanwhile: then only the server's id is
   * taken, and the row goes on waiting. The change feed may have brought a new customer before the answer came, which
   * makes two rows one.
   */
  settle(localId: string, sent: Pending, answer: Customer | null, isWhole = true) {
    return this.change(async sql => {
      if (answer?.id) await sql.run('DELETE FROM customers WHERE id = ? AND localId <> ?;', [answer.id, localId]);
      const unchanged = [localId, sent.revision];
      if (!answer) await sql.run('UPDATE customers SET sync = 1 WHERE localId = ? AND revision = ?;', unchanged);
      else {
        await sql.run('UPDATE customers SET id = ? WHERE localId = ?;', [answer.id, localId]);
        if (isWhole) await this.set(sql, localId, answer, IN_STEP, 'AND revision = ?', [sent.revision]);
      }
    });
  }

  /** A change that was made elsewhere. What was changed here meanwhile is still to be sent, and stays. */
  receive(customer: Customer) {
    return this.change(async sql => {
      const [row] = await sql.all('SELECT localId, sync FROM customers WHERE id = ?;', [customer.id]);
      if (row?.sync === 0) return;
      await processCustomerDefault(sql, customer.default === true);
      if (row) await this.set(sql, String(row.localId), customer, IN_STEP, 'AND deletedAt IS NULL');
      else await this.write(sql, [{ localId: newUuid(), customer }], IN_STEP);
    });
  }

  /** The server does not have her any more. */
  forget(id: number) {
    return this.change(sql => sql.run(`UPDATE customers SET deletedAt = ${NOW}, sync = 1 WHERE id = ?;`, [id]));
  }

  /** What the server knows of everybody is for the next one who signs in to read anew. */
  forgetKnown() {
    return this.change(sql => sql.run('DELETE FROM customers WHERE sync <> 0;'));
  }

  /**
   * What the server has takes the place of what was here of the same span, except for changes that it does not have yet.
   * Whoever searches meanwhile waits for one span, not for all of them.
   */
  replace(customers: readonly Customer[], { after, until, ownerType }: Span) {
    const sent = customers.filter(({ creationKey }) => creationKey).map(({ id, creationKey }) => [creationKey, id]);
    return this.change(async sql => {
      // Whom this device has added without hearing of it is here already.
      await sql.run(
        `UPDATE OR REPLACE customers SET id = json_extract(value, '$[1]') FROM json_each(?)
         WHERE localId = json_extract(value, '$[0]') AND customers.id IS NULL;`,
        [JSON.stringify(sent)],
      );
      await sql.run(
        `DELETE FROM customers WHERE sync <> 0 AND id > ? AND id <= ? AND (? IS NULL OR ownerType = ?)
         AND id NOT IN (SELECT value FROM json_each(?));`,
        [after, until ?? Number.MAX_SAFE_INTEGER, ownerType, ownerType, JSON.stringify(customers.map(({ id }) => id))],
      );
      for (let at = 0; at < customers.length; at += ROWS_AT_ONCE) {
        const rows = customers.slice(at, at + ROWS_AT_ONCE).map(customer => ({ localId: newUuid(), customer }));
        await this.write(sql, rows, IN_STEP);
      }
    });
  }

  // Statements ---------------------------------------------------------------------------------------------------------

  private change<Result>(work: (sql: Sql) => Promise<Result>) {
    return this.database.with(database => database.transaction(work));
  }

  private set(sql: Sql, localId: string, customer: Customer, sync: number, condition: string, more: SqlValue[] = []) {
    const values = valuesOf(customer);
    const changes = Object.keys(values).map(column => `${quoted(column)} = ?`);
    return sql.run(
      `UPDATE customers SET ${changes.join(', ')}, sync = ?, revision = revision + 1, updatedAt = ${NOW}
       WHERE localId = ? ${condition};`,
      [...Object.values(values), sync, localId, ...more],
    );
  }

  /**
   * Adds rows. Of those whose id is here already it renews the ones that are in step, and each keeps its place. They travel
   * as one text: a browser takes three times as long over thousands of single values.
   */
  private async write(sql: Sql, rows: { localId: string; customer: Customer }[], sync: number) {
    const records = rows.map(({ localId, customer }) => ({
      localId,
      ...valuesOf(customer),
      createdAt: (customer.createdAt ?? new Date()).toISOString(),
      sync,
    }));
    const columns = Object.keys(records[0]);
    const values = columns.map(column => `json_extract(value, '$.${column}')`).join(', ');
    const renewed = [...columns.slice(1), 'updatedAt', 'deletedAt'].map(
      column => `${quoted(column)} = excluded.${quoted(column)}`,
    );
    await sql.run(
      `INSERT INTO customers (${columnList(columns)}, revision, updatedAt, deletedAt)
       SELECT ${values}, 0, ${NOW}, NULL FROM json_each(?) WHERE true
       ON CONFLICT (id) DO UPDATE SET ${renewed.join(', ')} WHERE customers.sync <> 0;`,
      [JSON.stringify(records)],
    );
  }
}
