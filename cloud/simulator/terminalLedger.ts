import type { LedgerEntry } from '@/platform/terminal/simulated/script';
import type { Store } from '../store';

/** What simulated terminals have done. Like that of real ones, it knows nothing of the application's fate. */
export class TerminalLedger {
  constructor(private readonly store: Store) {}

  add(serial: string, entry: LedgerEntry) {
    this.store.prepare('INSERT INTO terminal_entries (serial, entry) VALUES (?, ?)').run(serial, JSON.stringify(entry));
  }

  /** Newest first. */
  list(serial: string): LedgerEntry[] {
    const rows = this.store.prepare('SELECT entry FROM terminal_entries WHERE serial = ? ORDER BY id DESC').all(serial);
    return (rows as { entry: string }[]).map(({ entry }) => JSON.parse(entry));
  }

  settle(serial: string) {
    this.store
      .prepare("UPDATE terminal_entries SET entry = json_set(entry, '$.isSettlemented', json('true')) WHERE serial = ?")
      .run(serial);
  }

  clear(serial: string) {
    this.store.prepare('DELETE FROM terminal_entries WHERE serial = ?').run(serial);
  }
}
