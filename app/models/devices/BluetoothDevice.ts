/*
 * Describes a printer found over Bluetooth, whose type and paper size stay open until defaults are
 * set.
 */
import { Model, type OneOf, twinOf } from '../Model';
import { PrinterSize } from './Printer';

export const BluetoothDeviceType = {
  /** Bluetooth LE. */
  PRINTER: 'printer',
  PRINTER_CLASSIC: 'printer-classic',
  PRINTER_CLASSIC_BONDED: 'printer-classic-bonded',
} as const;
export type BluetoothDeviceType = OneOf<typeof BluetoothDeviceType>;

/** A printer found by radio. */
export class BluetoothDevice extends Model {
  /** Its address. */
  id: string | null = null;
  /** Unknown until somebody chooses it. */
  type: BluetoothDeviceType | null = null;
  name: string | null = null;
  descriptor: { size: PrinterSize } | null = null;

  getSerialized() {
    return new BluetoothDeviceSerialized(JSON.stringify(this));
  }

  /**
   * A type that is already chosen is kept, but the descriptor is replaced each time, so a size set
   * earlier is lost.
   */
  setPrinterDefaults() {
    this.type ??= BluetoothDeviceType.PRINTER;
    this.descriptor = { size: PrinterSize.SIZE_80MM_EXTENDED };
  }

  getPrinterSize() {
    // Without a descriptor the narrow 58 mm size applies, not the wide one from
    // `setPrinterDefaults`.
    return this.descriptor?.size ?? PrinterSize.SIZE_58MM;
  }
}
export class BluetoothDeviceSerialized extends twinOf(() => BluetoothDevice) {}
