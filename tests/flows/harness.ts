import { after, before, test } from 'node:test';
import type { Device } from './Device';
import { House, type Visit } from './House';

const LONGEST_MS = 90_000;

let house: House;
before(async () => {
  house = await House.build();
});
after(() => house?.close());

export interface Scene {
  house: House;
  /** Another device with Tandrel open, signed in if the visit names somebody. */
  open(visit?: Visit): Promise<Device>;
}

/** One thing that people do with the product, step by step. The flows of a file share a cloud. */
export const flow = (name: string, steps: (scene: Scene) => Promise<void>) =>
  test(name, { timeout: LONGEST_MS }, async () => {
    const devices: Device[] = [];
    const open = async (visit?: Visit) => {
      const device = await house.open(visit);
      devices.push(device);
      return device;
    };
    try {
      await steps({ house, open });
      const errors = devices.flatMap(device => device.errors);
      if (errors.length) throw new Error(`The application threw:\n${errors.join('\n')}`);
    } catch (error) {
      const fileName = name.replace(/\W+/g, '-');
      const pictures = await Promise.all(
        devices.map((device, at) => device.picture(`${fileName}-${at + 1}`, 'shots/failed').catch(String)),
      );
      const thrown = devices.flatMap(device => device.errors);
      throw new Error([(error as Error).message, ...thrown, `The screen then: ${pictures.join(', ')}`].join('\n'), {
        cause: error,
      });
    } finally {
      await Promise.all(devices.map(device => device.close()));
    }
  });
