import type { BleClient, ClassicBluetooth } from '@/platform/bluetooth/contract';
import { device } from '@/platform/device';
import type { HostDevice, SerialPort, UsbModule } from '@/platform/usb/contract';
import type { PrinterModule } from '../contract';
import { cloudPrinters } from './cloudPrinters';

const BUILT_IN = 'Built-in';
/** The one at the counter also has a cable and a radio. */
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
const toBase64 = (data: Uint8Array) => btoa(Array.from(data, byte => String.fromCharCode(byte)).join(''));
const fromHex = (hex: string) => Uint8Array.from(hex.match(/../g) ?? [], byte => Number.parseInt(byte, 16));

/** Payment terminals carry a printer; phones and tablets do not. */
export const printerModule = (): PrinterModule | null =>
  isAndroid() && device.profile().serialNumber
    ? {
        initializeService: async () => {},
        print: text => cloudPrinters.print(BUILT_IN, text.startsWith('{') ? btoa(text) : text),
        releaseService: async () => {},
      }
    : null;

const openPort = (): SerialPort => {
  const received: string[] = [];
  return {
    send: async hex => void received.push(hex),
    onReceived: () => ({ remove: () => {} }),
    close: async () => {
      if (received.length) await cloudPrinters.print(AT_COUNTER, toBase64(fromHex(received.join(''))));
    },
  };
};

export const usbModule = (): UsbModule | null =>
  isAndroid()
    ? {
        listDevices: async () => [{ deviceId: 1001, vendorId: 1208, productId: 3624 }],
        listHostDevicesWithEndpoints: async () => [HOST],
        hasPermission: async () => true,
        hasHostPermission: async () => true,
        tryRequestPermission: async () => true,
        tryRequestHostPermission: async () => true,
        openSerialSession: async () => openPort(),
        hostBulkTransferOut: (_device, _interface, _endpoint, data) => cloudPrinters.print(AT_COUNTER, toBase64(data)),
      }
    : null;

export const bluetooth = (): (BleClient & ClassicBluetooth) | null =>
  device.profile().platform === 'web'
    ? null
    : {
        write: (_id, data) => cloudPrinters.print(AT_COUNTER, toBase64(data)),
        stopDeviceScan: () => {},
        destroy: async () => {},
        cancelDiscovery: async () => {},
      };
