import type { Database, Sql } from '@/platform/sqlite/contract';
import { error, reportCrash } from '../logs/errors';
import {
  createPendingLogs,
  deletePendingLogs,
  insertPendingLogs,
  mapPendingLogRows,
  movePendingLogs,
  type PendingLogRow,
  pendingLogsHasUserIdColumn,
  readPendingLogs,
} from '../logs/pendingLogs';
import { ApplicationPreference } from './ApplicationPreference';
import { SharedDatabase } from './SharedDatabase';
import { CURRENT_VERSION, stepTo } from './steps';

export { MAX_PENDING_LOG_DATA_CHARS, type PendingLogRow } from '../logs/pendingLogs';

/**
 * What a sign-out leaves in place: settings of the device, shared lists, money that is not reported yet, and tickets
 * that a kitchen still waits for.
 */
const KEPT_AFTER_LOGOUT = [
  ApplicationPreference.VERSION,
  ApplicationPreference.MODE_TYPE,
  ApplicationPreference.APPLICATION_THEME,
  ApplicationPreference.LANGUAGE,
  ApplicationPreference.CATEGORY_CACHED,
  ApplicationPreference.CATEGORY_TIMESTAMP,
  ApplicationPreference.COUNTRY_CACHED,
  ApplicationPreference.COUNTRY_TIMESTAMP,
  ApplicationPreference.BANK_CACHED,
  ApplicationPreference.BANK_TIMESTAMP,
  ApplicationPreference.TIMEZONE_CACHED,
  ApplicationPreference.TIMEZONE_TIMESTAMP,
  ApplicationPreference.DENOMINATIONS_CACHED,
  ApplicationPreference.DENOMINATIONS_TIMESTAMP,
  ApplicationPreference.LOCATION,
  ApplicationPreference.NOTIFICATION_PERMISSION,
  ApplicationPreference.NOTIFICATION_DO_NOT_DISTURB,
  ApplicationPreference.PERSISTED_OVER_SESSIONS,
  ApplicationPreference.LAST_LOGGED_EMAIL,
  ApplicationPreference.PAYMENT_TRANSACTIONS_PENDING,
  ApplicationPreference.PAYMENT_TRANSACTIONS_UNREADABLE,
  ApplicationPreference.LITE_PENDING_CHECKOUTS,
  ApplicationPreference.LITE_FAILED_CHECKOUTS,
  ApplicationPreference.LITE_CHECKOUTS_UNREADABLE,
  ApplicationPreference.PRINTS_WAITING,
  ApplicationPreference.KITCHEN_MESSAGES,
];

type NewPendingLog = Omit<PendingLogRow, 'id' | 'userId'> & { userId?: string };

const readPreferences = async (sql: Sql, ids: ApplicationPreference[]) => {
  const places = ids.map(() => '?').join(', ');
  const rows = await sql.all<{ id: number; value: string | null }>(
    `SELECT id, value FROM Preferences WHERE id IN (${places});`,
    ids,
  );
  return new Map(rows.map(({ id, value }) => [id, value]));
};

const isDuplicateColumn = (failure: unknown) => /duplicate column/i.test(String(failure));

/**
 * The device's two databases: the preferences, a text for each `ApplicationPreference`, and the records of the
 * operations log that wait for their upload. Whatever fails on the second goes to the crash reporter alone, or a broken
 * log would feed itself.
 */
export class DatabaseManager {
  static readonly CURRENT_VERSION = CURRENT_VERSION;
  /** Hears of every preference that was written or removed. */
  static onPreferenceChanged: ((id: ApplicationPreference) => void) | null = null;

  static #instance: DatabaseManager | null = null;
  static getInstance() {
    return (DatabaseManager.#instance ??= new DatabaseManager());
  }

  #app = new SharedDatabase(
    'tandrel.db',
    database => this.initialize(database),
    failure => error('DatabaseManager/invalidHandle/app', failure),
  );
  #logs = new SharedDatabase('tandrel-logs.db', database => this.#initializeLogs(database), reportCrash);
  /** What is asked for in one go, as at every start, takes one trip to the database. */
  #reading: { ids: ApplicationPreference[]; values: Promise<Map<number, string | null>> } | null = null;
  #migration: Promise<void> | null = null;

  getDatabase() {
    return this.#app.get();
  }

  getLogsDatabase() {
    return this.#logs.get();
  }

  withAppDatabase<Result>(work: (database: Database) => Promise<Result>) {
    return this.#app.with(work);
  }

  withLogsDatabase<Result>(work: (database: Database) => Promise<Result>) {
    return this.#logs.with(work);
  }

  /** Brings the preferences to this version. Runs while the database opens, so everything in it uses that handle. */
  async initialize(database: Database) {
    await database.run('CREATE TABLE IF NOT EXISTS Preferences (id INTEGER PRIMARY KEY, value TEXT);');
    const { VERSION } = ApplicationPreference;
    const recorded = Number(await this.getPreference(VERSION, database));
    if (recorded >= CURRENT_VERSION) return;
    await database.transaction(async sql => {
      for (let version = recorded + 1; version <= CURRENT_VERSION; version++) await stepTo(version)(sql);
      await this.setPreference(VERSION, String(CURRENT_VERSION), sql);
    });
  }

  /** Closes both; the next call opens them again. */
  async release() {
    await Promise.all([this.#app.release(), this.#logs.release()]);
  }

  /**
   * Never fails: a write that failed is reported and the old value stays. Who depends on the value reads it back.
   * Inside a transaction, or while the database opens, pass its `Sql`.
   */
  async setPreference(id: ApplicationPreference, value: string, on?: Sql): Promise<void> {
    try {
      const write = (sql: Sql) => sql.run('INSERT OR REPLACE INTO Preferences (id, value) VALUES (?, ?);', [id, value]);
      await (on ? write(on) : this.withAppDatabase(write));
      DatabaseManager.onPreferenceChanged?.(id);
    } catch (failure) {
      error('setPreference', failure);
    }
  }

  /** For what nobody could make up for: fails unless the value lies on the disk afterwards. */
  async keepPreference(id: ApplicationPreference, value: string): Promise<void> {
    await this.setPreference(id, value);
    if ((await this.getPreference(id)) !== value) throw new Error(`preference ${id} could not be stored`);
  }

  async getPreference(id: ApplicationPreference, on?: Sql): Promise<string | null> {
    if (on) return (await readPreferences(on, [id])).get(id) ?? null;
    this.#reading ??= this.#readTogether();
    this.#reading.ids.push(id);
    return (await this.#reading.values).get(id) ?? null;
  }

  async getAllPreferences(on?: Sql): Promise<{ id: ApplicationPreference; value: string }[]> {
    try {
      const read = (sql: Sql) => sql.all<{ id: number; value: string | null }>('SELECT id, value FROM Preferences');
      const rows = await (on ? read(on) : this.withAppDatabase(read));
      return rows.map(({ id, value }) => ({ id: Number(id), value: value ?? '' }));
    } catch (failure) {
      error('getAllPreferences', failure);
      return [];
    }
  }

  async removePreference(id: ApplicationPreference, on?: Sql): Promise<void> {
    try {
      const remove = (sql: Sql) => sql.run('DELETE FROM Preferences WHERE id = ?;', [id]);
      await (on ? remove(on) : this.withAppDatabase(remove));
      DatabaseManager.onPreferenceChanged?.(id);
    } catch (failure) {
      error('removePreference', failure);
    }
  }

  async logoutRemovePreferences(): Promise<void> {
    const places = KEPT_AFTER_LOGOUT.map(() => '?').join(', ');
    try {
      await this.withAppDatabase(sql =>
        sql.run(`DELETE FROM Preferences WHERE id NOT IN (${places});`, KEPT_AFTER_LOGOUT),
      );
    } catch (failure) {
      error('logoutRemovePreferences', failure);
    }
  }

  async insertPendingLog(...rows: NewPendingLog[]): Promise<void> {
    await this.#onLogs(sql => insertPendingLogs(sql, rows));
  }

  getPendingLogs(limit: number): Promise<PendingLogRow[]> {
    return this.#onLogs(sql => readPendingLogs(sql, limit));
  }

  async countPendingLogs(): Promise<number> {
    try {
      const [row] = await this.#onLogs(sql => sql.all<{ count: number }>('SELECT COUNT(*) as count FROM PendingLogs;'));
      return row?.count ?? 0;
    } catch {
      return 0;
    }
  }

  async getOldestPendingLog(): Promise<PendingLogRow | undefined> {
    return (await this.getPendingLogs(1))[0];
  }

  async deletePendingLog(...ids: number[]): Promise<void> {
    await this.#onLogs(sql => deletePendingLogs(sql, ids));
  }

  /** Drops the oldest records while there are too many or the oldest is too old. */
  async enforcePendingLogCaps(maxRows: number, maxAge: number): Promise<void> {
    const cutoff = Date.now() - maxAge;
    try {
      for (let pass = 0; pass < maxRows + 100; pass++) {
        const count = await this.countPendingLogs();
        const oldest = await this.getOldestPendingLog();
        // A date that cannot be read compares as false, so such a record leaves only when there are too many.
        if (!oldest || !(count > maxRows || Date.parse(oldest.date) < cutoff)) return;
        await this.deletePendingLog(oldest.id);
      }
    } catch {
      // Reported already; the next record trims again.
    }
  }

  mapPendingLogRows = mapPendingLogRows;
  pendingLogsHasUserIdColumn = pendingLogsHasUserIdColumn;

  async ensurePendingLogsUserIdColumn(sql: Sql): Promise<void> {
    try {
      await sql.run('ALTER TABLE PendingLogs ADD COLUMN userId TEXT;');
    } catch (failure) {
      if (!isDuplicateColumn(failure)) reportCrash(failure);
    }
  }

  /** What could not be moved stays for the next opening. */
  migratePendingLogsFromAppDatabase(logs: Sql): Promise<void> {
    this.#migration ??= this.withAppDatabase(app => movePendingLogs(app, logs))
      .catch(reportCrash)
      .finally(() => {
        this.#migration = null;
      });
    return this.#migration;
  }

  #readTogether() {
    const ids: ApplicationPreference[] = [];
    const values = Promise.resolve().then(() => {
      this.#reading = null;
      return this.withAppDatabase(sql => readPreferences(sql, ids));
    });
    return { ids, values };
  }

  async #initializeLogs(database: Database) {
    await createPendingLogs(database);
    await this.ensurePendingLogsUserIdColumn(database);
    await this.migratePendingLogsFromAppDatabase(database);
  }

  async #onLogs<Result>(work: (sql: Sql) => Promise<Result>): Promise<Result> {
    try {
      return await this.withLogsDatabase(work);
    } catch (failure) {
      reportCrash(failure);
      throw failure;
    }
  }
}
