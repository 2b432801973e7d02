/*
 * Finds a Chromium program and returns its path. `CHROMIUM_PATH` decides alone when it is set;
 * otherwise the known names are looked up folder by folder, those of `PATH` first. Where nothing
 * turns up, root on a system with `apt-get` gets the package installed, and everyone else gets an
 * error.
 */
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './processes.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const PLACES = [
  ...(process.env.PATH ?? '').split(delimiter),
  '/usr/bin',
  '/snap/bin',
  '/opt/google/chrome',
  '/Applications/Chromium.app/Contents/MacOS',
  '/Applications/Google Chrome.app/Contents/MacOS',
];
const PROGRAMS = PLACES.flatMap(place => [...NAMES, 'Chromium', 'Google Chrome'].map(name => join(place, name)));

const MISSING = 'No Chromium was found: install one, or set CHROMIUM_PATH to its program.';

/** The browser that flows, pictures and measurements run in; on Debian and its kin it is installed when missing. */
export async function findChromium() {
  const { CHROMIUM_PATH } = process.env;
  if (CHROMIUM_PATH) {
    if (existsSync(CHROMIUM_PATH)) return CHROMIUM_PATH;
    throw new Error(`There is no browser at ${CHROMIUM_PATH}: correct or drop CHROMIUM_PATH.`);
  }
  const found = PROGRAMS.find(existsSync);
  if (found) return found;
  // `getuid` does not exist on Windows; the result is then `undefined`, not 0, and the search ends
  // with the error.
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) throw new Error(MISSING);
  console.log('Installing Chromium …');
  const env = { DEBIAN_FRONTEND: 'noninteractive' };
  await run('apt-get', ['update', '-q'], { env });
  const { output } = await run('apt-get', ['install', '-qy', '--no-install-recommends', 'chromium'], { env });
  if (existsSync('/usr/bin/chromium')) return '/usr/bin/chromium';
  throw new Error(`${output}\n\n${MISSING}`);
}
