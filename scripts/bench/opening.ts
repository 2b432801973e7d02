import type { Device } from '../../tests/flows/Device';
import { House, type Visit } from '../../tests/flows/House';

const RUNS = 5;
const SLOW = 4;
const USABLE_MS = 2000;

const KINDS = { script: /\.js$/, 'SQLite engine': /\.wasm$/, fonts: /\.ttf$/, others: /./ };

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** What a device fetches before anything is in its cache, packed as the server sends it. */
async function measureDownload(house: House) {
  const sizes = new Map(Object.keys(KINDS).map(kind => [kind, 0]));
  const device = await house.unpack();
  device.context.on('requestfinished', async request => {
    const [kind] = Object.entries(KINDS).find(([, ending]) => ending.test(new URL(request.url()).pathname))!;
    const { responseBodySize } = await request.sizes();
    sizes.set(kind, sizes.get(kind)! + responseBodySize);
  });
  await device.start();
  await device.page.waitForLoadState('networkidle');
  await device.close();
  return [...sizes].map(([kind, size]) => ({ name: `First download: ${kind}`, value: size / 1024, unit: 'kB' }));
}

/** From the start of the page to the moment the first screen can be used. */
async function measureOpening(house: House, visit: Visit, isReady: (device: Device) => Promise<unknown>) {
  const device = await house.open({ ...visit, slow: SLOW });
  await isReady(device);
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    await device.start();
    await isReady(device);
    times.push(await device.page.evaluate(() => performance.now()));
  }
  await device.close();
  return median(times);
}

export async function bench() {
  const house = await House.build();
  try {
    return [
      {
        name: 'Opening, signed out (processor 4 times slower)',
        value: await measureOpening(house, {}, device => device.at('onboarding-welcome-login').waitFor()),
        unit: 'ms',
        limit: USABLE_MS,
      },
      {
        name: 'Opening, signed in (processor 4 times slower)',
        value: await measureOpening(house, { as: 'Elena' }, device => device.at('home').waitFor()),
        unit: 'ms',
        limit: USABLE_MS,
      },
      ...(await measureDownload(house)),
    ];
  } finally {
    await house.close();
  }
}
