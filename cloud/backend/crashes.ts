/*
 * Stores each crash report as one row and then trims the table, with two statements that
 * `keepCrash` prepares once for the function it returns.
 */
import type { Person } from '../identity/Identities';
import type { Store } from '../store';

const MAX_REPORTS = 1000;
const MAX_LENGTH = 20_000;
const KEPT = ['name', 'message', 'stack', 'code'] as const;

/** Keeps the newest crash reports of all devices, signed in or not. */
export function keepCrash(store: Store) {
  const insert = store.prepare('INSERT INTO crash_reports (at, uid, report) VALUES (?, ?, ?)');
  // Counts back from the highest id: at 1500, everything up to 500 goes.
  const trim = store.prepare('DELETE FROM crash_reports WHERE id <= (SELECT max(id) FROM crash_reports) - ?');
  return (body: Record<string, unknown>, person: Person | null) => {
    const report = Object.fromEntries(
      KEPT.filter(key => body[key] != null).map(key => [key, String(body[key]).slice(0, MAX_LENGTH)]),
    );
    insert.run(new Date().toISOString(), person?.uid ?? null, JSON.stringify(report));
    trim.run(MAX_REPORTS);
  };
}
