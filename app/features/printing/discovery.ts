/*
 * Finds Bluetooth printers near by and reports them to a callback, which gets the whole list again
 * whenever it grows. startDeviceScan waits until the radio is on and listens to the low energy
 * client; if that reports a failure, startDeviceScanClassic takes over on Android. Each scan keeps
 * its own map by id, which decides what counts as new.
 */
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { BluetoothDevice, BluetoothDeviceType } from '@/models/devices/BluetoothDevice';
import { bluetoothHardware } from '@/platform/bluetooth';
import type { ClassicDevice } from '@/platform/bluetooth/contract';
import { device } from '@/platform/device';

const LOOK_EVERY_MS = 2_000;
const LOOKS = 10;
const DISCOVERY_MS = 10_000;

type OnFound = (devices: BluetoothDevice[]) => void;

const isAndroid = () => device.profile().platform === 'android';

/** People switch Bluetooth on when they are asked to: it is given time. */
export function waitUntilStatePoweredOn(): Promise<void> {
  return new Promise((resolve, reject) => {
    let looks = 0;
    const look = async () => {
      const state = await bluetoothHardware.bleClient()?.state();
      if (state === 'PoweredOn') return resolve();
      // Logged at each look that sees it, and the looking goes on as for any other state.
      if (state === 'Unsupported') opsLog(LogAction.PRINTER, 'bluetooth_is_not_supported');
      // The count is compared before it is raised, so there are eleven looks, at 0, 2 and so on up
      // to 20 seconds, and the last one rejects.
      if (looks++ < LOOKS) return void setTimeout(look, LOOK_EVERY_MS);
      const failure = new Error('bluetooth is not enabled');
      error('waitUntilStatePoweredOn', failure);
      reject(failure);
    };
    look().catch(reject);
  });
}

export const stopDeviceScan = () => bluetoothHardware.bleClient()?.stopDeviceScan();

/** Reports all that were found, at each new one, until it is stopped. */
export async function startDeviceScan(onFound: OnFound): Promise<void> {
  const client = bluetoothHardware.bleClient();
  if (!client) return;
  await waitUntilStatePoweredOn();
  // Ends a scan left running by an earlier call before the next one begins.
  stopDeviceScan();
  const found = new Map<string, BluetoothDevice>();
  client.startDeviceScan(
    ({ id, name }) => {
      // A device without a name is not remembered, so it is still taken when a later sighting
      // brings the name.
      if (!id || !name || found.has(id)) return;
      found.set(id, new BluetoothDevice().deserialize({ id, name }));
      onFound([...found.values()]);
    },
    failure => {
      opsLog(LogAction.PRINTER, 'startdevicescan_error', String(failure));
      // Starts over with an empty map of its own; startDeviceScan does not wait for it.
      startDeviceScanClassic(onFound);
    },
  );
}

const toPrinter = ({ id, name, bonded }: ClassicDevice) =>
  new BluetoothDevice().deserialize({
    id,
    name,
    type: bonded ? BluetoothDeviceType.PRINTER_CLASSIC_BONDED : BluetoothDeviceType.PRINTER_CLASSIC,
  });

/** Reports what the older Bluetooth knows, and for ten seconds what it finds, at each new one. */
export async function startDeviceScanClassic(onFound: OnFound): Promise<void> {
  const radio = bluetoothHardware.classicBluetooth();
  if (!radio || !isAndroid()) return;
  opsLog(LogAction.PRINTER, 'startdevicescanclassic');
  // A failed cancel is ignored, since the search should go ahead regardless.
  await radio.cancelDiscovery().catch(() => {});
  const found = new Map<string, BluetoothDevice>();
  const add = (devices: ClassicDevice[]) => {
    // The map is asked before the batch goes in: two entries with one id in the same batch both
    // pass, and the later one stays.
    const fresh = devices.filter(({ id }) => id && !found.has(id));
    for (const one of fresh) found.set(one.id, toPrinter(one));
    if (fresh.length) onFound([...found.values()]);
  };
  // Failures are logged and swallowed here, so a failing list of bonded devices does not prevent
  // the discovery after it.
  const look = async (ask: () => Promise<ClassicDevice[]>) => {
    try {
      const devices = await ask();
      add(devices);
      opsLog(LogAction.PRINTER, 'devices_length', devices.length);
    } catch (failure) {
      opsLog(LogAction.PRINTER, 'blueetooth_scan_error', String(failure));
    }
  };
  // Bonded devices go first: add skips ids it knows, so a later sighting cannot replace the bonded
  // type.
  await look(radio.getBondedDevices);
  const more = radio.onDeviceDiscovered(one => {
    opsLog(LogAction.PRINTER, 'device_detected', one.id);
    add([one]);
  });
  // Not awaited: the listener goes after ten seconds whether or not this has answered, and a later
  // answer still reaches add.
  look(radio.startDiscovery);
  await new Promise(resolve => setTimeout(resolve, DISCOVERY_MS));
  more.remove();
}

/** Makes a printer of the older Bluetooth known to this device; whether it agreed. */
export const pairDevice = async ({ id }: BluetoothDevice) =>
  !!(await bluetoothHardware.classicBluetooth()?.pairDevice(id ?? ''));
