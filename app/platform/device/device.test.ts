/*
 * Checks the browser's device: its profile, the simulated fields laid over it, and its network
 * reports. Simulated fields go through local storage, which the profile reads anew at each call,
 * so a test can change the device midway.
 */
import { device } from '.';

/**
 * A string is stored as it stands, which lets a test write broken JSON.
 */
const simulate = (fields: object | string) =>
  localStorage.setItem('tandrel.device', typeof fields === 'string' ? fields : JSON.stringify(fields));

beforeEach(() => {
  localStorage.clear();
  // Set anew before each test, because one of them deletes it.
  process.env.EXPO_PUBLIC_SIMULATOR = '1';
});

it('is the browser, with an id that stays, until a device is simulated', () => {
  const { uniqueId } = device.profile();
  expect(device.profile()).toMatchObject({ uniqueId, platform: 'web', version: '1.0.0', serialNumber: null });
  simulate({ platform: 'android', manufacturer: 'SUNMI', serialNumber: 'SN1' });
  expect(device.profile()).toMatchObject({ uniqueId, platform: 'android', manufacturer: 'SUNMI', serialNumber: 'SN1' });
  // Unreadable text must count as no simulation, not make the profile throw.
  simulate('{broken');
  expect(device.profile().platform).toBe('web');
});

it('knows no simulated device in a release', () => {
  delete process.env.EXPO_PUBLIC_SIMULATOR;
  simulate({ platform: 'android' });
  expect(device.profile().platform).toBe('web');
});

it('tells the network state at once and when it changes', () => {
  const heard: boolean[] = [];
  const stop = device.watchNetwork(({ isConnected }) => heard.push(isConnected));
  // Storing the field tells nobody; the event after it makes the watcher read the profile again.
  simulate({ online: false });
  window.dispatchEvent(new Event('offline'));
  stop();
  window.dispatchEvent(new Event('offline'));
  expect(heard).toEqual([true, false]);
});
