import { accessSync, constants, existsSync, mkdirSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { plain } from './rest/search';
import { inside } from './rest/searchSql';
import { STEPS } from './steps';

export type Store = Database.Database;

const FILE = 'cloud.sqlite';
/** After a busy hour its log gives back the room beyond this. */
const LOG_BYTES = 16 * 1024 * 1024;

/** So long a start waits for the cloud before it, which may be about to end. */
const WAIT_MS = 1000;

/** Every connection needs these functions, since indexes hold what they make of a text. */
const connect = (file: string) =>
  new Database(file, { timeout: WAIT_MS })
    .function('plain', { deterministic: true }, plain)
    .function('inside', { deterministic: true }, inside);

/** The one database of the local cloud, in the form of this release. */
export function openStore(directory: string): Store {
  if (directory === ':memory:') return takeSteps(connect(directory));
  let store: Store | undefined;
  try {
    const file = join(directory, FILE);
    mkdirSync(directory, { recursive: true, mode: 0o700 });
    // SQLite has many names for what it may not write.
    for (const path of [directory, file]) if (existsSync(path)) accessSync(path, constants.W_OK);
    store = connect(file);
    // From the first look at it on: nobody else may open it until this cloud ends.
    store.pragma('locking_mode = EXCLUSIVE');
    store.pragma('journal_mode = WAL');
    store.pragma(`journal_size_limit = ${LOG_BYTES}`);
    if (store.pragma('quick_check', { simple: true }) !== 'ok') throw { code: 'SQLITE_CORRUPT' };
    return takeSteps(store, directory);
  } catch (failure) {
    store?.close();
    throw explained(failure as NodeJS.ErrnoException, directory);
  }
}

/** Takes the steps that are missing, all or none. Where there is a shop already, it is copied before. */
function takeSteps(store: Store, directory?: string): Store {
  const done = store.pragma('user_version', { simple: true }) as number;
  if (directory && done > STEPS.length) throw new Error(tellTheWayBack(directory));
  if (done === STEPS.length) return store;
  if (directory && store.prepare('SELECT 1 FROM sqlite_schema').get())
    copy(store, join(directory, copyBefore(done + 1)));
  store.transaction(() => {
    for (const step of STEPS.slice(done)) typeof step === 'string' ? store.exec(step) : step(store);
    store.pragma(`user_version = ${STEPS.length}`);
  })();
  return store;
}

const copyBefore = (step: number) => `before-${step}.sqlite`;

function copy(store: Store, file: string) {
  const part = `${file}.part`;
  rmSync(part, { force: true });
  store.prepare('VACUUM INTO ?').run(part);
  renameSync(part, file);
}

/** For whoever starts an earlier release again. */
function tellTheWayBack(directory: string) {
  const steps = STEPS.map((_, at) => at + 1).concat(STEPS.length + 1);
  const known = steps.map(copyBefore).findLast(name => existsSync(join(directory, name)));
  const way = known
    ? `or go back to the day of the upgrade: move ${FILE}, ${FILE}-wal and ${FILE}-shm away, all three, and name ${known} ${FILE}`
    : 'or move the folder away to start afresh';
  return `A later release of Tandrel has written the data in ${directory}, and this one cannot read it. Start the later one again, ${way}.`;
}

/** What went wrong, with what can be done about it. */
function explained(failure: NodeJS.ErrnoException, directory: string): Error {
  const { code = '', message } = failure;
  const file = join(directory, FILE);
  const text = /CORRUPT|NOTADB/.test(code)
    ? `The database ${file} is damaged: move it away, and the next start makes a new one.`
    : /BUSY|LOCKED/.test(code)
      ? `Another cloud uses this folder: ${directory}`
      : /FULL|ENOSPC/.test(code)
        ? `The disk with ${directory} is full: make room, and start again.`
        : /EACCES|EPERM|EROFS/.test(code)
          ? `Nothing can be written into ${directory}: let whoever starts Tandrel write there.`
          : message;
  return new Error(text, { cause: failure });
}
