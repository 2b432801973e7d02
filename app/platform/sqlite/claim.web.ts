import { DatabasesTakenError } from './contract';

const LOCK = 'tandrel.databases';
/** After a reload the old page may hold the files a little longer. */
const PATIENCE = 3000;

const untilThePageCloses = () => new Promise<never>(() => {});

const ask = async () => {
  const { locks } = navigator;
  if (!locks) return;
  const granted = new Promise<true>(resolve => {
    const keep = () => {
      resolve(true);
      return untilThePageCloses();
    };
    // A browser that lets this page keep nothing refuses at once: nobody may be left before an empty page then either.
    locks.request(LOCK, keep).catch(() => {});
  });
  const refused = new Promise<false>(resolve => {
    // A page that has stood still hears of the time first. A lock granted meanwhile is known before this answer comes.
    const end = () => resolve(false);
    setTimeout(() => locks.query().then(end, end), PATIENCE);
  });
  if (await Promise.race([granted, refused])) return;
  // Once the other tab has closed, this one can start afresh.
  granted.then(() => location.reload());
  throw new DatabasesTakenError('Another tab of this address uses the databases');
};

let answer: Promise<void> | null = null;

/** The engine's files open for one page only, and it would tell a second one nothing clear: a lock decides first. */
export const claimDatabases = () => (answer ??= ask());
