import { openDatabaseAsync } from 'expo-sqlite';
import { Connection, isInvalidHandle } from './Connection';
import type { Sqlite } from './contract';

export const sqlite: Sqlite = {
  open: async name => new Connection(await openDatabaseAsync(name)),
  explainTaken: () => {}, // a device runs the application once
  isInvalidHandle,
};
