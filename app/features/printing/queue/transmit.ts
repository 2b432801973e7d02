import { BluetoothDevice } from '@/models/devices/BluetoothDevice';
import { PrinterType } from '@/models/devices/Printer';
import { device } from '@/platform/device';
import type { Bytes } from '../escpos/bytes';
import type { AnyPrinter } from '../printers';
import { printBluetooth } from '../transports/bluetooth';
import { printIntegrated } from '../transports/integrated';
import { printNetwork } from '../transports/network';
import { printRemote, printWithRemoteDevice } from '../transports/remote';
import { printHostUsb, printSerialUsb } from '../transports/usb';
import { PrintFailure } from './PrintFailure';

export const isOtherDevice = (printer: AnyPrinter) =>
  printer.type === PrinterType.PAYMENT_DEVICE || printer.type === PrinterType.PROXY_DEVICE;

const isAndroid = () => device.profile().platform === 'android';

/** The ways to a printer do nothing where they lead nowhere; the document must wait all the same. */
const isReachable = ({ type, reference }: AnyPrinter & { reference?: string | null }) => {
  if (type === PrinterType.SERIAL_PRINTER || type === PrinterType.USB_PRINTER) return isAndroid();
  return type !== PrinterType.NETWORK || /^[^:]+:\d+$/.test(reference?.trim() ?? '');
};

/** Sends a document the way that this printer is reached. Fails when it does not arrive. */
export async function transmit(printer: AnyPrinter, buffers: readonly Bytes[]): Promise<void> {
  if (!isReachable(printer)) throw new PrintFailure('This device cannot reach the printer', 'none', 'unable');
  if (printer instanceof BluetoothDevice) return printBluetooth(printer, buffers);
  switch (printer.type) {
    case PrinterType.SUNMI_CLOUD_PRINT:
      return printRemote(printer, buffers);
    case PrinterType.SERIAL_PRINTER:
      return printSerialUsb(printer, buffers);
    case PrinterType.USB_PRINTER:
      return printHostUsb(printer, buffers);
    case PrinterType.NETWORK:
      return printNetwork(printer, buffers);
    case PrinterType.INTEGRATED:
      return printIntegrated(printer, buffers);
    case PrinterType.PAYMENT_DEVICE:
    case PrinterType.PROXY_DEVICE:
      return printWithRemoteDevice(printer, buffers);
  }
}

/** The same for two records of one printer. A registered one is known by its number: its address may be corrected. */
export const lineOf = (printer: AnyPrinter) => {
  if (printer instanceof BluetoothDevice) return `bluetooth/${printer.id}`;
  return printer.id ? `printer/${printer.id}` : `${printer.type}/${printer.reference?.trim()}`;
};
