import { openDatabaseAsync } from 'expo-sqlite';
import { Connection, isInvalidHandle } from './Connection';
import { claimDatabases } from './claim';
import type { Sqlite } from './contract';
import { explainTaken } from './explainTaken';

let opening: Promise<unknown> = Promise.resolve();

export const sqlite: Sqlite = {
  // One at a time: the engine cannot start twice at once.
  open: name => {
    const opened = opening.then(async () => {
      await claimDatabases();
      const engine = await openDatabaseAsync(name);
      await engine.execAsync('PRAGMA temp_store = MEMORY'); // the engine owns six files in all
      return new Connection(engine);
    });
    opening = opened.catch(() => {});
    return opened;
  },
  explainTaken,
  isInvalidHandle,
};
