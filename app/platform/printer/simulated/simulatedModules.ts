/*
 * Stands in for the native modules of a printer inside the device and of printers and readers on a
 * USB cable. Both exist only while the simulated device is an Android one, and the built-in
 * printer also needs a serial number. Whatever is printed ends as Base64 at a named printer in the
 * local cloud. The state of the cable is read at each call, so it can change between listing,
 * opening and printing.
 */
import { device } from '@/platform/device';
import { AZUL_CABLE, openAzulPort } from '@/platform/simulator/readers/azul';
import { readNearReaders } from '@/platform/simulator/readers/kept';
import type { HostDevice, SerialPort, UsbModule } from '@/platform/usb/contract';
import type { PrinterModule } from '../contract';
import { cloudPrinters } from './cloudPrinters';
import { readConnections } from './connections';
import { fromHex, toBase64 } from './encoding';

const BUILT_IN = 'Built-in';
/** The one at the counter also has a cable. */
const AT_COUNTER = 'Counter';

const HOST: HostDevice = {
  deviceId: 1002,
  vendorId: 1208,
  productId: 514,
  manufacturerName: 'Simulated',
  productName: 'Receipt printer',
  deviceName: '/dev/bus/usb/001/002',
  interfaces: [{ interfaceIndex: 0, interfaceClass: 7, endpoints: [{ address: 1, bulkOut: true }] }],
};

const isAndroid = () => device.profile().platform === 'android';
const isPluggedIn = () => readConnections().cable !== 'unplugged';
const readers = () => (readNearReaders().azul === 'plugged-in' ? [AZUL_CABLE] : []);
/**
 * With "refused" the printer is still listed, but permission is denied, even when asked for.
 */
const isGranted = async () => readConnections().cable === 'plugged-in';

/** Payment terminals carry a printer; phones and tablets do not. */
export const printerModule = (): PrinterModule | null =>
  isAndroid() && device.profile().serialNumber
    ? {
        initializeService: async () => {},
        // Rows come as JSON and are encoded here; bytes are Base64 already, which never contains a
        // brace.
        print: text => cloudPrinters.print(BUILT_IN, text.startsWith('{') ? btoa(text) : text),
        releaseService: async () => {},
      }
    : null;

async function printByCable(data: Uint8Array) {
  // Asked only when data is due, so a cable pulled out during a serial session makes its close
  // fail.
  if (!isPluggedIn()) throw new Error('The cable was pulled out');
  await cloudPrinters.print(AT_COUNTER, toBase64(data));
}

/**
 * Each session gathers its own pieces and prints them on closing as one document: "1b40" and "0a"
 * become three bytes. A session that sent nothing prints nothing.
 */
const openPort = (): SerialPort => {
  const received: string[] = [];
  return {
    send: async hex => void received.push(hex),
    onReceived: () => ({ remove: () => {} }),
    close: async () => {
      if (received.length) await printByCable(fromHex(received.join('')));
    },
  };
};

export const usbModule = (): UsbModule | null =>
  isAndroid()
    ? {
        listDevices: async () => [
          ...(isPluggedIn() ? [{ deviceId: 1001, vendorId: 1208, productId: 3624 }] : []),
          ...readers().map(({ deviceId, vendorId, productId }) => ({ deviceId, vendorId, productId })),
        ],
        // The printer has another id here than in the list above, 1002 instead of 1001, while a
        // reader keeps its own in both.
        listHostDevicesWithEndpoints: async () => [...(isPluggedIn() ? [HOST] : []), ...readers()],
        hasPermission: isGranted,
        hasHostPermission: isGranted,
        tryRequestPermission: isGranted,
        tryRequestHostPermission: isGranted,
        // An id other than the reader's opens the printer's port, whether or not it was listed.
        openSerialSession: async id => (id === AZUL_CABLE.deviceId ? openAzulPort() : openPort()),
        // There is no session to close on this way: each transfer becomes a document of its own.
        hostBulkTransferOut: (_device, _interface, _endpoint, data) => printByCable(data),
      }
    : null;
