import { openDatabaseAsync } from 'expo-sqlite';
import { Connection, isInvalidHandle } from './Connection';
import { DatabasesTakenError, type Sqlite } from './contract';

const LOCK = 'tandrel.databases';
/** After a reload the old page may hold the files a little longer. */
const PATIENCE = 3000;

let claimed: Promise<void> | null = null;
let opening: Promise<unknown> = Promise.resolve();

/** The files open for one page only, and a second one would get an unclear failure or wait: ask for a lock first. */
const claim = () =>
  (claimed ??= new Promise<void>((resolve, reject) => {
    if (!navigator.locks) return resolve();
    const untilThePageCloses = new Promise(() => {});
    navigator.locks
      .request(LOCK, { signal: AbortSignal.timeout(PATIENCE) }, () => {
        resolve();
        return untilThePageCloses;
      })
      .catch(() => {
        claimed = null;
        reject(new DatabasesTakenError('The data of this address is in use in another tab'));
      });
  }));

export const sqlite: Sqlite = {
  // One at a time: the engine cannot start twice at once.
  open: name => {
    const opened = opening.then(async () => {
      await claim();
      const engine = await openDatabaseAsync(name);
      await engine.execAsync('PRAGMA temp_store = MEMORY'); // the browser lends six files in all
      return new Connection(engine);
    });
    opening = opened.catch(() => {});
    return opened;
  },
  isInvalidHandle,
};
