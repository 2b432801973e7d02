/*
 * Plays a Bluetooth radio with a few devices near it, for low-energy and classic connections
 * alike. Which client a caller gets depends on the simulated device's platform, and how it behaves
 * on the stored connections, read at each call. Documents from both clients take the same way to
 * the café's printers in the local cloud. Pairings, the permission and the running scan live in
 * this module and are gone when the script is loaded anew.
 */
import {
  type BleClient,
  type ClassicBluetooth,
  type ClassicDevice,
  type FoundDevice,
  NOT_CONNECTED,
} from '@/platform/bluetooth/contract';
import { device } from '@/platform/device';
import type { PermissionAnswer } from '@/platform/permissions/contract';
import { cloudPrinters } from './cloudPrinters';
import { readConnections } from './connections';
import { toBase64 } from './encoding';

/** The radio is on only after a while, and an answer takes its time. */
const SLOW_MS = 3_000;

const COUNTER = '02:00:5E:00:53:01';
const KITCHEN = '02:00:5E:00:53:02';
const BAR = '02:00:5E:00:53:03';
/** Which printer of the café answers under an address. */
const PRINTERS: Record<string, string> = { [COUNTER]: 'Counter', [KITCHEN]: 'Kitchen', [BAR]: 'Bar' };

const NEAR: FoundDevice[] = [
  { id: BAR, name: 'Bar BLE' },
  { id: '02:00:5E:00:53:09', name: null },
  { id: '02:00:5E:00:53:08', name: 'Headphones' },
];
const CLASSIC: ClassicDevice[] = [
  { id: COUNTER, name: 'Counter BT', bonded: true },
  { id: KITCHEN, name: 'Kitchen BT', bonded: false },
];

const isSlow = () => readConnections().radio === 'slow';
const pause = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

/**
 * An address without a printer matches no name, so it counts as away only while the radio is off.
 */
const isAway = async (id: string) =>
  readConnections().radio === 'off' ||
  (await cloudPrinters.state()).some(({ name, mood }) => name === PRINTERS[id] && mood === 'off');

async function print(id: string, data: Uint8Array) {
  // This comes first and carries a code, so callers can tell a missing connection from a device
  // that is there but cannot print, like the headphones.
  if (await isAway(id)) throw Object.assign(new Error('The printer does not answer'), { code: NOT_CONNECTED });
  if (!PRINTERS[id]) throw new Error('This device takes no documents');
  if (isSlow()) await pause(SLOW_MS);
  await cloudPrinters.print(PRINTERS[id], toBase64(data));
}

let scan: ReturnType<typeof setInterval> | undefined;
/**
 * When a slow radio comes on, in milliseconds; 0 while no wait has begun.
 */
let onSince = 0;
const bonded = new Set(CLASSIC.filter(one => one.bonded).map(({ id }) => id));
/**
 * Lays the present pairings over the initial ones: Kitchen starts unpaired and is listed as bonded
 * after pairDevice.
 */
const known = () => CLASSIC.map(one => ({ ...one, bonded: bonded.has(one.id) }));

const client: BleClient = {
  async state() {
    // The wait begins with the first question, not with the setting: asked at 10,000, the radio is
    // off until 13,000. Later questions keep that moment, and one asked under another setting
    // clears it.
    if (!isSlow()) onSince = 0;
    else onSince ||= Date.now() + SLOW_MS;
    const { radio } = readConnections();
    return radio === 'off' || Date.now() < onSince ? 'PoweredOff' : 'PoweredOn';
  },
  startDeviceScan(onDevice, onError) {
    if (readConnections().radio === 'no-scan') return onError(new Error('Scanning is not possible now'));
    let at = 0;
    // Goes round the list without end, as real scans report a device repeatedly: at 300 ms a step,
    // Bar comes again with the fourth report.
    scan = setInterval(() => onDevice(NEAR[at++ % NEAR.length]), isSlow() ? SLOW_MS : 300);
  },
  stopDeviceScan: () => clearInterval(scan),
  write: print,
  destroy: async () => clearInterval(scan),
};

const classic: ClassicBluetooth = {
  getBondedDevices: async () => known().filter(one => one.bonded),
  startDiscovery: async () => known(),
  // Nothing is ever reported here, since startDiscovery already returns the whole list.
  onDeviceDiscovered: () => ({ remove: () => {} }),
  cancelDiscovery: async () => {},
  async pairDevice(id) {
    if (isSlow()) await pause(SLOW_MS);
    if (readConnections().pairing === 'refused') return false;
    bonded.add(id);
    return true;
  },
  write: print,
};

/** Granted once, it stays so until the device starts anew. */
let isGranted = false;
export const bluetoothPermission = {
  needed: () => (hasRadio() ? ['bluetooth'] : []),
  // Under "granted-when-asked" this says denied until a request has been made, and granted from
  // then on.
  check: (): PermissionAnswer => (isGranted || readConnections().permission === 'granted' ? 'granted' : 'denied'),
  request(): PermissionAnswer {
    isGranted = readConnections().permission !== 'refused';
    return isGranted ? 'granted' : 'blocked';
  },
};

const hasRadio = () => device.profile().platform !== 'web';
export const bleClient = () => (hasRadio() ? client : null);
export const classicBluetooth = () => (device.profile().platform === 'android' ? classic : null);
