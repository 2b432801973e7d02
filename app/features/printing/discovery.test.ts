/*
 * Checks the search for printers and the wait for Bluetooth against mocked hardware. Each test
 * hands install the client and the classic radio it needs, and scan collects every report in the
 * shared found list, which is emptied before each test. Fake timers let the waits of many seconds
 * pass at once.
 */
import { bluetoothHardware } from '@/platform/bluetooth';
import { device } from '@/platform/device';
import { startDeviceScan, waitUntilStatePoweredOn } from './discovery';

jest.mock('@/platform/bluetooth', () => ({ bluetoothHardware: { bleClient: jest.fn(), classicBluetooth: jest.fn() } }));
jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

const [counter, kitchen] = [
  { id: 'A', name: 'Counter' },
  { id: 'B', name: 'Kitchen' },
];
/**
 * The given members are spread over the defaults, so a test names just what differs.
 */
const install = (client: object, classic: object = {}) => {
  jest.mocked(bluetoothHardware.bleClient).mockReturnValue({
    state: async () => 'PoweredOn',
    stopDeviceScan: () => {},
    ...client,
  } as never);
  jest.mocked(bluetoothHardware.classicBluetooth).mockReturnValue({
    cancelDiscovery: async () => {},
    onDeviceDiscovered: () => ({ remove: () => {} }),
    ...classic,
  } as never);
};
const found: string[][] = [];
const scan = () =>
  startDeviceScan(devices => void found.push(devices.map(({ name, type }) => [name, type].filter(Boolean).join(' '))));

beforeEach(() => {
  jest.useFakeTimers();
  // The classic scan returns at once on any platform but Android.
  jest.spyOn(device, 'profile').mockReturnValue({ ...device.profile(), platform: 'android' });
  found.length = 0;
});
afterEach(() => jest.useRealTimers());

it('names every printer near by once, and none without a name', async () => {
  install({
    startDeviceScan: (tell: (one: object) => void) =>
      [{ id: 'C', name: null }, counter, counter, kitchen].forEach(tell),
  });
  // Four sightings give two reports: the nameless one and the second Counter are dropped before
  // the callback is called.
  await scan();
  expect(found).toEqual([['Counter'], ['Counter', 'Kitchen']]);
});

it('looks with the older Bluetooth where the newer one cannot, and knows the printers it is bonded with', async () => {
  const bonded = { ...counter, bonded: true };
  install(
    { startDeviceScan: (_: unknown, fail: (failure: Error) => void) => fail(new Error('busy')) },
    { getBondedDevices: async () => [bonded], startDiscovery: async () => [{ ...counter, bonded: false }, kitchen] },
  );
  await scan();
  // scan does not wait for the classic search, so its ten seconds are run here. Counter stays
  // bonded although discovery returns it unbonded, because the first entry for an id wins.
  await jest.advanceTimersByTimeAsync(10_000);
  expect(found.at(-1)).toEqual(['Counter printer-classic-bonded', 'Kitchen printer-classic']);
});

it('gives people twenty seconds to switch Bluetooth on', async () => {
  let state = 'PoweredOff';
  install({ state: async () => state });
  const on = waitUntilStatePoweredOn();
  await jest.advanceTimersByTimeAsync(5_000);
  // The looks at 0, 2 and 4 seconds saw it off; the one at 6 sees it on.
  state = 'PoweredOn';
  await jest.advanceTimersByTimeAsync(2_000);
  await expect(on).resolves.toBeUndefined();
  state = 'PoweredOff';
  // The expectation is attached before time moves on, so the rejection finds a handler when it
  // comes.
  const never = expect(waitUntilStatePoweredOn()).rejects.toThrow('bluetooth is not enabled');
  await jest.advanceTimersByTimeAsync(22_000);
  await never;
});
