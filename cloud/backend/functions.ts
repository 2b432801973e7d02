/*
 * Holds the functions that devices call by name, at present one that stores batches of log events
 * in the `log_entries` table. `hostedFunctions` prepares the statements once for a store, and
 * `readLogEntries` returns the kept events in the order of their ids.
 */
import { Refusal } from '../http';
import type { Person } from '../identity/Identities';
import type { Store } from '../store';

/** A function that devices call by its region and name. */
type HostedFunction = (data: any, caller: Person | null) => unknown;

const MAX_LOG_ENTRIES = 50_000;

export function readLogEntries(store: Store): Record<string, unknown>[] {
  return store
    .prepare<[], string>('SELECT entry FROM log_entries ORDER BY id')
    .pluck()
    .all()
    .map(entry => JSON.parse(entry));
}

/** Keeps the operations log of the devices, the newest entries only. */
function logBatch(store: Store): HostedFunction {
  const insert = store.prepare('INSERT INTO log_entries (uid, entry) VALUES (?, ?)');
  // Counts by id, not by rows: with 50,003 as the highest id, everything up to 3 goes. An empty
  // table has no highest id, so nothing is deleted.
  const trim = store.prepare('DELETE FROM log_entries WHERE id <= (SELECT max(id) FROM log_entries) - ?');
  return (data, caller) => {
    if (!caller) throw new Refusal(401, 'functions/unauthenticated', 'Sign in first');
    const events: unknown = data?.events;
    if (!Array.isArray(events) || events.some(event => !event || typeof event !== 'object'))
      throw new Refusal(400, 'functions/invalid-argument', 'A batch is a list of events');
    store.transaction(() => {
      for (const event of events) insert.run(caller.uid, JSON.stringify(event));
      trim.run(MAX_LOG_ENTRIES);
    })();
    return { stored: events.length };
  };
}

export const hostedFunctions = (store: Store): Record<string, HostedFunction> => ({
  'us-east1/tandrelFunctionMobileAppLogBatch': logBatch(store),
});
