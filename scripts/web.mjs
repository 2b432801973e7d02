import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs';
import { copyFile, readFile, rename, writeFile } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import { run } from './processes.mjs';

const BUILDS = 'dist';
const SETTINGS = ['app.json', 'package-lock.json', 'scripts/bundle-web.mjs', 'scripts/usedGlyphs.mjs', 'tsconfig.json'];
const UNUSED = /\.(test|native)\.tsx?$/;
const PACKED = /\.(css|html|m?js|svg|ttf|wasm)$/;
const NAMED_BY_CONTENT = /-[0-9a-f]{8}\.\w+$/;
const HOUR_MS = 60 * 60 * 1000;

/** Expo asks nobody and sends nothing; the simulated devices are part of what runs on this machine. */
export const buildSettings = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_PUBLIC_SIMULATOR: '1', NO_COLOR: '1' };

function fingerprint(settings, entry) {
  const hash = createHash('sha256');
  const known = Object.entries({ ...process.env, ...settings }).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
  hash.update(JSON.stringify([entry, ...known.sort()]));
  const sources = ['app', 'public']
    .flatMap(folder => readdirSync(folder, { recursive: true, withFileTypes: true }))
    .filter(entry => entry.isFile() && !UNUSED.test(entry.name))
    .map(entry => join(entry.parentPath ?? entry.path, entry.name));
  for (const file of [...SETTINGS, entry, ...sources.sort()]) hash.update(`\0${file}\0`).update(readFileSync(file));
  return hash.digest('hex').slice(0, 16);
}

const touch = build => utimesSync(build, new Date(), new Date());

/** Spares the build that this process serves, for as long as it runs. */
export const holdBuild = build => setInterval(() => touch(build), HOUR_MS).unref();

function dropOldBuilds() {
  for (const name of readdirSync(BUILDS)) {
    const build = join(BUILDS, name);
    if (Date.now() - statSync(build).mtimeMs > 3 * HOUR_MS) rmSync(build, { recursive: true, force: true });
  }
}

/** Puts a packed copy beside each file that gets smaller so, in the form in which the local cloud sends it. */
async function packFiles(build) {
  const others = readdirSync(BUILDS).map(name => join(BUILDS, name));
  const smallest = { params: { [constants.BROTLI_PARAM_QUALITY]: constants.BROTLI_MAX_QUALITY } };
  const files = readdirSync(build, { recursive: true }).filter(name => PACKED.test(name));
  await Promise.all(
    files.map(async file => {
      const packed = join(build, `${file}.br`);
      // A build beside this one may copy it at any moment, so it gets its name once it is whole.
      const part = `${packed}.part`;
      // A file keeps its name only while it stays the same, so an earlier build may have done the work.
      const known = NAMED_BY_CONTENT.test(file) && others.map(other => join(other, `${file}.br`)).find(existsSync);
      const isCopied =
        known &&
        (await copyFile(known, part).then(
          () => true,
          () => false,
        ));
      if (!isCopied)
        await writeFile(part, await promisify(brotliCompress)(await readFile(join(build, file)), smallest));
      await rename(part, packed);
    }),
  );
}

/**
 * The folder of the web application as the sources stand now. Each state of the sources has a folder of its own,
 * so an unchanged one needs no build and a running server keeps its files. A release is built without the simulator.
 */
export async function buildWeb({ release = false, entry = 'app/index.ts' } = {}) {
  const settings = { ...buildSettings, ...(release && { EXPO_PUBLIC_SIMULATOR: '' }) };
  const state = fingerprint(settings, entry);
  const ready = resolve(BUILDS, state);
  if (existsSync(ready)) {
    touch(ready);
    return ready;
  }
  console.log('Building the web application …');
  const fresh = resolve(BUILDS, `${state}-${process.pid}`);
  const { code, output } = await run(process.execPath, ['scripts/bundle-web.mjs', fresh, '--entry', `./${entry}`], {
    env: settings,
  });
  if (code) throw new Error(`${output}\n\nThe web application could not be built.`);
  await packFiles(fresh);
  dropOldBuilds();
  // What was edited during the build may be half in it: this run's own result, but no later one's.
  if (existsSync(ready) || fingerprint(settings, entry) !== state) return fresh;
  try {
    renameSync(fresh, ready);
    return ready;
  } catch {
    // Another run was quicker by a moment.
    return fresh;
  }
}
