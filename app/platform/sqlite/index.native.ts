/*
 * Opens each database with a write-ahead log and with deleted content overwritten, then hands it
 * to a `Connection`; the browser's precautions are empty here.
 */
import { openDatabaseAsync } from 'expo-sqlite';
import { Connection, isInvalidHandle } from './Connection';
import type { Sqlite } from './contract';

export const sqlite: Sqlite = {
  open: async name => {
    const engine = await openDatabaseAsync(name);
    await engine.execAsync('PRAGMA journal_mode = WAL; PRAGMA secure_delete = ON;');
    return new Connection(engine);
  },
  // A device runs the application once.
  claim: async () => {},
  protect: async () => {},
  explain: () => {},
  isInvalidHandle,
};
