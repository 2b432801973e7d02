import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { serve } from '../../cloud/server';
import { webPart } from '../../cloud/web';
import { Device, SIZES } from '../../tests/flows/Device';
import { House } from '../../tests/flows/House';
import { findChromium } from '../chromium.mjs';
import { buildWeb } from '../web.mjs';

const SLOW = 4;
/** Browsers keep compiled scripts from the third visit on. */
const VISITS_BEFORE = 4;
const ROUNDS = 8;
/** What a distant server takes to answer. */
const DISTANCE_MS = 1_000;
/** How many times longer than a page of one text the first screen may take. */
const FACTOR = 2;

const KINDS = { script: /\.js$/, 'SQLite engine': /\.wasm$/, fonts: /\.ttf$/, others: /./ };
const BEHIND = 'for later, behind the first screen';

/** Runs in the page: says when the element has been painted. */
function watch(id: string) {
  new MutationObserver((_, observer) => {
    if (!document.querySelector(`[data-testid="${id}"]`)) return;
    observer.disconnect();
    requestAnimationFrame(() => setTimeout(() => console.info(`${id} after`, performance.now())));
  }).observe(document, { subtree: true, childList: true });
}

/** A browser like that of a shop: what it has fetched and compiled it keeps for the next visit. */
async function openBrowser(origin: string, id: string) {
  const folder = await mkdtemp(join(tmpdir(), 'tandrel-bench-'));
  const context = await chromium.launchPersistentContext(folder, {
    executablePath: await findChromium(),
    viewport: SIZES.phone,
    locale: 'en-US',
  });
  const device = new Device(context, origin, SLOW);
  await device.start();
  return {
    device,
    watch: () => context.addInitScript(watch, id),
    /** From the start of the page to the moment the element is painted. */
    async visit() {
      const seen = context.waitForEvent('console', message => message.text().startsWith(`${id} after`));
      await device.start();
      const value = Number((await seen).text().split(' ').at(-1));
      // What the application does behind its first screen belongs to this visit.
      await device.page.waitForLoadState('networkidle');
      return value;
    },
    async close() {
      await context.close();
      await rm(folder, { recursive: true, force: true });
    },
  };
}

/** What a device fetches on its very first visit, packed as the server sends it. */
async function measureDownload(house: House) {
  const sizes = new Map([...Object.keys(KINDS), BEHIND].map(kind => [kind, 0]));
  const device = await house.unpack();
  let isOpen = false;
  device.context.on('requestfinished', async request => {
    const { pathname } = new URL(request.url());
    const kind = isOpen ? BEHIND : Object.entries(KINDS).find(([, ending]) => ending.test(pathname))![0];
    const { responseBodySize } = await request.sizes();
    sizes.set(kind, sizes.get(kind)! + responseBodySize);
  });
  await device.start();
  await device.at('onboarding-welcome-login').waitFor();
  isOpen = true;
  await device.page.waitForLoadState('networkidle');
  await device.close();
  return [...sizes].map(([kind, size]) => ({ name: `First visit: ${kind}`, value: size / 1024, unit: 'kB' }));
}

export async function bench() {
  const house = await House.build({ release: true });
  const page = webPart(await buildWeb({ release: true, entry: 'app/ui/gallery/oneText.tsx' }));
  const server = await serve([page], { host: '127.0.0.1', port: 0 });
  const browsers = {
    text: await openBrowser(`http://localhost:${server.port}`, 'text'),
    signedOut: await openBrowser(house.origin, 'onboarding-welcome-login'),
    signedIn: await openBrowser(house.origin, 'home'),
    farAway: await openBrowser(house.origin, 'home'),
  };
  try {
    for (const { device } of [browsers.signedIn, browsers.farAway]) await device.signIn(house.keysOf('Elena'));
    await browsers.farAway.device.context.route('**/v1/**', async route => {
      await new Promise(resolve => setTimeout(resolve, DISTANCE_MS));
      await route.continue();
    });
    const all = Object.entries(browsers);
    for (const [, browser] of all) await browser.watch();
    const times: Record<string, number> = {};
    // In turns, so that other work on the machine slows all of them alike; the quietest visit counts.
    for (let round = -VISITS_BEFORE; round < ROUNDS; round++)
      for (const [name, browser] of all) {
        const time = await browser.visit();
        if (round >= 0) times[name] = Math.min(times[name] ?? time, time);
      }
    const slow = `(processor ${SLOW} times slower)`;
    return [
      { name: `A page of one text ${slow}`, value: times.text, unit: 'ms' },
      { name: `Opening, signed out ${slow}`, value: times.signedOut, unit: 'ms' },
      { name: `Opening, signed in ${slow}`, value: times.signedIn, unit: 'ms' },
      { name: `Opening, signed in, the server ${DISTANCE_MS} ms away ${slow}`, value: times.farAway, unit: 'ms' },
      { name: 'Signed out, times that page', value: times.signedOut / times.text, unit: '', limit: FACTOR },
      { name: 'Signed in, times that page', value: times.signedIn / times.text, unit: '', limit: FACTOR },
      ...(await measureDownload(house)),
    ];
  } finally {
    for (const browser of Object.values(browsers)) await browser.close();
    await server.close();
    await house.close();
  }
}
