import '../support/daytime.js';
import { after, before, test } from 'node:test';
import { House } from './House';

const LONGEST_MS = 300_000;

let house: House;
before(async () => {
  house = await House.build();
});
after(() => house?.close());

/** Adds to a failure what the devices showed and threw at that moment. */
async function describe(thrown: unknown, flowName: string) {
  const failure = thrown instanceof Error ? thrown : new Error(String(thrown));
  const details = house.devices.map(async (device, at) => {
    const path = await device.picture(`${flowName.replace(/\W+/g, '-')}-${at + 1}`, 'shots/failed').catch(String);
    return [...device.errors, `The screen then: ${path}`].join('\n');
  });
  failure.message = [failure.message, ...(await Promise.all(details))].join('\n');
  return failure;
}

/** One thing that people do with the product, step by step. The flows of a file share a café. */
export const flow = (name: string, steps: (house: House) => Promise<void>) =>
  test(name, { timeout: LONGEST_MS }, async () => {
    try {
      await steps(house);
      if (house.devices.some(device => device.errors.length))
        throw new Error('The application left an error uncaught.');
    } catch (thrown) {
      throw await describe(thrown, name);
    } finally {
      await house.clear();
    }
  });
