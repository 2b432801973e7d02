import { existsSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { run } from './processes.mjs';

/** npm's own note of what it has installed; it is written last. */
const INSTALLED = 'node_modules/.package-lock.json';
const packagesOf = file => JSON.parse(readFileSync(file, 'utf8')).packages;

function isComplete() {
  if (!existsSync(INSTALLED)) return false;
  const present = packagesOf(INSTALLED);
  return Object.entries(packagesOf('package-lock.json')).every(
    // Optional packages belong to other processors and systems.
    ([path, { version, optional }]) => !path || (present[path]?.version ?? (optional && version)) === version,
  );
}

/** Compiled for one version of Node, the database engine does not load in the next. */
function engineLoads() {
  try {
    new (createRequire(import.meta.url)('better-sqlite3'))(':memory:').close();
    return true;
  } catch {
    return false;
  }
}

async function npm(task, ...args) {
  console.log(task);
  const { code, output } = await run('npm', [...args, '--loglevel=error']);
  if (code) throw new Error(`${output}\n\nThe packages could not be installed: see npm's message above.`);
}

/** Installs the packages that are missing or out of date. */
export async function installPackages() {
  if (!isComplete())
    await npm('Installing packages (a minute or two at the first start) …', existsSync(INSTALLED) ? 'install' : 'ci');
  if (!engineLoads()) await npm('Fitting the database engine to this version of Node …', 'rebuild', 'better-sqlite3');
}
