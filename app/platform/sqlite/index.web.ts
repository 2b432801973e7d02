import { openDatabaseAsync } from 'expo-sqlite';
import { Connection, isInvalidHandle } from './Connection';
import { claimDatabases } from './claim';
import { completeFiles } from './completeFiles';
import { NothingKeptError, type Sqlite } from './contract';
import { explain } from './explain';

/**
 * Several times faster to write than the default; what is deleted is gone. The engine owns six files in all: two for each
 * of three databases. A page is closed without a word, so the next one reads the whole log: it must stay short.
 */
const SETTINGS =
  'PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA wal_autocheckpoint = 250; ' +
  'PRAGMA temp_store = MEMORY; PRAGMA secure_delete = ON;';

const keepsFiles = () =>
  navigator.storage.getDirectory().then(
    () => true,
    () => false,
  );

let opening: Promise<unknown> = Promise.resolve();

export const sqlite: Sqlite = {
  claim: claimDatabases,
  // One at a time: the engine cannot start twice at once.
  open: name => {
    const opened = opening.then(async () => {
      await Promise.all([claimDatabases(), completeFiles()]);
      const engine = await openDatabaseAsync(name).catch(async failure => {
        throw (await keepsFiles()) ? failure : new NothingKeptError('This page has no files');
      });
      await engine.execAsync(SETTINGS);
      return new Connection(engine);
    });
    opening = opened.catch(() => {});
    return opened;
  },
  protect: async () => (await navigator.storage?.persisted?.()) || navigator.storage?.persist?.(),
  explain,
  isInvalidHandle,
};
