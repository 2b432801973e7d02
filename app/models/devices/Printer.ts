import { Model, type OneOf, twinOf } from '../Model';

export const PrinterType = {
  SERIAL_PRINTER: 'serial-printer',
  USB_PRINTER: 'usb-printer',
  NETWORK: 'network',
  /** Built into this device. */
  INTEGRATED: 'integrated',
  PAYMENT_DEVICE: 'payment-device',
  PROXY_DEVICE: 'proxy-device',
  SUNMI_CLOUD_PRINT: 'sunmi-cloud-print',
} as const;
export type PrinterType = OneOf<typeof PrinterType>;

/** Characters that one line of the paper holds. */
export enum PrinterSize {
  SIZE_40MM = 24,
  SIZE_40MM_EXTENDED = 28,
  SIZE_58MM = 32,
  SIZE_58MM_EXTENDED = 36,
  SIZE_80MM = 42,
  SIZE_80MM_EXTENDED = 48,
  SIZE_104MM = 54,
  SIZE_104MM_EXTENDED = 60,
  SIZE_112MM = 64,
  SIZE_112MM_EXTENDED = 68,
  SIZE_114MM = 72,
  SIZE_114MM_EXTENDED = 76,
}

export class Printer extends Model {
  id: number | null = null;
  type: PrinterType | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  /** Where the printer is reached; each type has its own form. */
  reference: string | null = null;
  name: string | null = null;
  size: PrinterSize | null = null;
  createdAt: string | null = null;

  getSerialized() {
    return new PrinterSerialized(JSON.stringify(this));
  }

  /** The selected printer is stored with these filled in. */
  setPrinterDefaults() {
    this.type ??= PrinterType.NETWORK;
    this.size ??= PrinterSize.SIZE_80MM_EXTENDED;
  }

  getPrinterSize() {
    return this.size ?? PrinterSize.SIZE_58MM;
  }
}
export class PrinterSerialized extends twinOf(() => Printer) {
  getPayload() {
    return this.payload;
  }
}
