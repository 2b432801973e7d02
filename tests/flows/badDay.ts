import { type AddressInfo, connect, createServer } from 'node:net';
import { Transform } from 'node:stream';
import type { BrowserContext } from 'playwright-core';

const LONGEST_PAUSE_MS = 600;
const LONGEST_WAY_MS = 400;

/** Flows on such a day (`BAD_DAY=1`) find what the product does wrong when it is busy, and no other way. */
export const isBadDay = Boolean(process.env.BAD_DAY);

/** Every page stands still now and then, as on a device that has other things to do. */
export const makeBusy = (context: BrowserContext) =>
  context.addInitScript(longest => {
    setInterval(() => {
      const end = performance.now() + Math.random() * longest;
      while (performance.now() < end);
    }, longest * 4);
  }, LONGEST_PAUSE_MS);

/** A way to the cloud on which every answer is late, now more, now less. */
export async function openSlowWay(port: number) {
  const way = createServer(device => {
    let isAnswer = false;
    const late = new Transform({
      transform(data, _, pass) {
        setTimeout(pass, isAnswer ? Math.random() * LONGEST_WAY_MS : 0, null, data);
        isAnswer = false;
      },
    });
    const cloud = connect(port, '127.0.0.1');
    device.on('data', () => {
      isAnswer = true;
    });
    device.on('error', () => cloud.destroy()).pipe(cloud);
    cloud
      .on('error', () => device.destroy())
      .pipe(late)
      .pipe(device);
  });
  await new Promise<void>(resolve => way.listen(0, '127.0.0.1', resolve));
  return { port: (way.address() as AddressInfo).port, close: () => way.close() };
}
