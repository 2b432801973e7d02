import { DatabasesTakenError } from './contract';

const LOCK = 'tandrel.databases';
/** After a reload the old page may hold the files a little longer. */
const PATIENCE = 3000;

const untilThePageCloses = () => new Promise<never>(() => {});

const ask = async () => {
  if (!navigator.locks) return;
  await new Promise<void>((resolve, reject) => {
    const granted = () => {
      resolve();
      return untilThePageCloses();
    };
    navigator.locks.request(LOCK, { signal: AbortSignal.timeout(PATIENCE) }, granted).catch(reject);
  }).catch(() => {
    // Once the other tab has closed, this one can start afresh.
    navigator.locks.request(LOCK, () => location.reload());
    throw new DatabasesTakenError('Another tab of this address uses the databases');
  });
};

let answer: Promise<void> | null = null;

/** The engine's files open for one page only, and it would tell a second one nothing clear: a lock decides first. */
export const claimDatabases = () => (answer ??= ask());
