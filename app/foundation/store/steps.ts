import type { Sql } from '@/platform/sqlite/contract';
import { ApplicationPreference } from './ApplicationPreference';

/** What features keep on the device besides preferences; earlier builds made each table when it was first needed. */
async function createTables(sql: Sql) {
  await sql.run('CREATE TABLE IF NOT EXISTS KeptAnswers (name TEXT PRIMARY KEY, version TEXT, body TEXT);');
  await sql.run('CREATE TABLE IF NOT EXISTS OpenActs (name TEXT PRIMARY KEY, key TEXT, about TEXT);');
  await sql.run(
    'CREATE TABLE IF NOT EXISTS BatchCloses (terminalId INTEGER PRIMARY KEY, batchId INTEGER, settled TEXT);',
  );
  await sql.run('CREATE TABLE IF NOT EXISTS StartedWashes (taskId TEXT PRIMARY KEY, wash TEXT);');
}

/** Their first number holds them or, from an earlier build, what the kitchen had been told: a list of another form. */
async function carryKitchenMessages(sql: Sql) {
  const { KITCHEN_TICKETS, KITCHEN_MESSAGES } = ApplicationPreference;
  const [kept] = await sql.all<{ value: string }>('SELECT value FROM Preferences WHERE id = ?;', [KITCHEN_TICKETS]);
  const messages = (parsed(kept?.value) ?? []).filter(one => one?.orderId);
  if (!messages.length) return;
  const row = [KITCHEN_MESSAGES, JSON.stringify(messages)];
  await sql.run('INSERT OR REPLACE INTO Preferences (id, value) VALUES (?, ?);', row);
}

function parsed(text = ''): Record<string, unknown>[] | null {
  try {
    const list = JSON.parse(text);
    return Array.isArray(list) ? list : null;
  } catch {
    return null;
  }
}

/** None of them changed anything. */
const EARLIER_VERSIONS = 5;

/**
 * What brings a device's database to the form of this build, in this order, a version each. Devices out there have taken
 * those that stand here, so only add further ones at the end. A step only adds: with an earlier build, a device goes on.
 */
const STEPS: readonly ((sql: Sql) => Promise<void>)[] = [createTables, carryKitchenMessages];

export const CURRENT_VERSION = EARLIER_VERSIONS + STEPS.length;
export const stepTo = (version: number) => STEPS[version - EARLIER_VERSIONS - 1] ?? (async () => {});
