import type { Sql, SqlValue } from '@/platform/sqlite/contract';

/** One record of the operations log that waits for its upload. */
export interface PendingLogRow {
  id: number;
  /** ISO 8601 in UTC. */
  date: string;
  deviceId: string;
  appVersion: string;
  buildNumber: string;
  businessId: string;
  terminalId: string;
  userId: string;
  mode: string;
  focus: string;
  serialNumber: string;
  action: string;
  /** Masked and clipped, normally JSON. */
  data: string;
}

/** The longest `data` that is stored, in UTF-16 units. */
export const MAX_PENDING_LOG_DATA_CHARS = 32_768;

const TEXTS = [
  'date',
  'deviceId',
  'appVersion',
  'buildNumber',
  'businessId',
  'terminalId',
  'userId',
  'mode',
  'focus',
  'serialNumber',
  'action',
  'data',
] as const;
const COLUMNS = TEXTS.join(', ');
const PLACES = `(${TEXTS.map(() => '?').join(', ')})`;
const MIGRATION_BATCH = 20;

export const createPendingLogs = (sql: Sql) =>
  sql.run(
    `CREATE TABLE IF NOT EXISTS PendingLogs (id INTEGER PRIMARY KEY AUTOINCREMENT, ${TEXTS.map(name => `${name} TEXT`).join(', ')});`,
  );

export const mapPendingLogRows = (rows: Record<string, SqlValue>[]): PendingLogRow[] =>
  rows.map(row => ({
    ...(Object.fromEntries(TEXTS.map(name => [name, row[name] ?? ''])) as Omit<PendingLogRow, 'id'>),
    id: Number(row.id),
  }));

/** All in one statement, since each is a commit of its own. */
export const insertPendingLogs = (sql: Sql, rows: Partial<PendingLogRow>[]) =>
  sql.run(
    `INSERT INTO PendingLogs (${COLUMNS}) VALUES ${rows.map(() => PLACES).join(', ')};`,
    rows.flatMap(row => TEXTS.map(name => row[name] ?? '')),
  );

export const deletePendingLogs = (sql: Sql, ids: number[]) =>
  sql.run(`DELETE FROM PendingLogs WHERE id IN (${ids.map(() => '?').join(', ')});`, ids);

export const readPendingLogs = async (sql: Sql, limit: number, columns = COLUMNS) =>
  mapPendingLogRows(await sql.all(`SELECT id, ${columns} FROM PendingLogs ORDER BY id ASC LIMIT ?;`, [limit]));

export const pendingLogsHasUserIdColumn = async (sql: Sql) => {
  try {
    return (await sql.all('PRAGMA table_info(PendingLogs);')).some(column => column.name === 'userId');
  } catch {
    return false;
  }
};

/** Older installations kept the records among the preferences: moves them over and drops the old table. */
export const movePendingLogs = async (from: Sql, to: Sql) => {
  const old = await from.all("SELECT name FROM sqlite_master WHERE type = 'table' AND name = 'PendingLogs';");
  if (!old.length) return;
  // A single huge row could make the reads below fail for ever.
  await from.run('DELETE FROM PendingLogs WHERE length(data) > ?;', [MAX_PENDING_LOG_DATA_CHARS]);
  const columns = (await pendingLogsHasUserIdColumn(from)) ? COLUMNS : COLUMNS.replace(' userId,', '');
  for (;;) {
    const rows = await readPendingLogs(from, MIGRATION_BATCH, columns);
    if (!rows.length) break;
    await insertPendingLogs(to, rows);
    await deletePendingLogs(
      from,
      rows.map(row => row.id),
    );
  }
  await from.run('DROP TABLE IF EXISTS PendingLogs;');
};
