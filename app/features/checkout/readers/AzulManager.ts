import { toAmount } from '@/models/amounts';
import { device } from '@/platform/device';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import type { SerialDevice } from '@/platform/usb/contract';
import { UsbManager } from '@/platform/usb/UsbManager';
import { buildSaleRequest, readResponse } from './azulFrames';
import type { AzulFields } from './azulTags';
import { log } from './log';

/** Not told by the maker: what most serial terminals use. */
const LINE = { baudRate: 115_200, parity: 'none', dataBits: 8, stopBits: 1 } as const;
const PERMISSION_MS = 30_000;
const POLL_MS = 500;
/** As long as a customer looks for her card, and the bank for its answer. */
const ANSWER_MS = 120_000;

/** A reply in the words of every terminal; null when it does not say whether the card was charged. */
export function toTerminalTransactionAzulResponse(fields: AzulFields): TerminalAnswer | null {
  if (!fields.HostResponse) return null;
  return {
    resultCode: fields.HostResponse,
    resultMessage: fields.TerminalResponse,
    ...(fields.Amount && { approvedAmount: toAmount(fields.Amount) / 100 }),
    transactionId: fields.TransactionReference,
    approvalCode: fields.HostAuthorizationCode,
    maskedPan: fields.MaskedPan,
    rangeName: fields.RangeName,
    aid: fields.Aid,
    tvr: fields.Tvr,
    tsi: fields.Tsi,
    cvm: fields.Cvm,
    entryMode: fields.EntryMode,
    date: fields.Date,
    time: fields.Time,
    batchNumber: fields.BatchNumber,
    terminalId: fields.TerminalId,
    merchantId: fields.MerchantId,
  };
}

/** An Azul terminal on a USB cable. It keeps nothing between two sales. */
export class AzulManager {
  private static instance: AzulManager | null = null;
  static getInstance() {
    return (AzulManager.instance ??= new AzulManager());
  }

  private get isSupported() {
    return device.profile().platform === 'android';
  }

  async listDevices(): Promise<SerialDevice[]> {
    if (!this.isSupported) return [];
    const devices = await UsbManager.getInstance().listDevices();
    log('AzulManager/listDevices: found', { count: devices.length });
    return devices;
  }

  /** "USB:1027:24577" names a kind of device, "USB:1002" or "1002" the one that has this number until it is unplugged. */
  async resolveDeviceIdFromReference(reference: string | null | undefined): Promise<number | null> {
    const [, vendorId, productId, usbId, id] =
      /^(?:USB:(\d+):(\d+)|USB:(\d+)|(\d+))$/i.exec(reference?.trim() ?? '') ?? [];
    if (!vendorId) return usbId || id ? Number(usbId ?? id) : null;
    const isMeant = (one: SerialDevice) => one.vendorId === Number(vendorId) && one.productId === Number(productId);
    return (await this.listDevices()).find(isMeant)?.deviceId ?? null;
  }

  async sale(amount: number, deviceId?: number | null): Promise<TerminalAnswer | null> {
    if (!this.isSupported) throw new Error('USB serial is only supported on Android');
    const id = deviceId ?? (await this.listDevices())[0]?.deviceId;
    if (id === undefined) throw new Error('No USB devices found');
    log('AzulManager/sale: amount', { amount, deviceId: id });
    return this.process(id, buildSaleRequest(amount));
  }

  /** Fails only while the terminal has not been asked yet. */
  async process(deviceId: number, frame: Uint8Array): Promise<TerminalAnswer | null> {
    const usb = UsbManager.getInstance();
    const isGranted =
      (await usb.tryRequestPermission(deviceId)) || (await usb.waitForPermission(deviceId, PERMISSION_MS, POLL_MS));
    if (!isGranted) throw new Error('The terminal may not be used');
    const port = await usb.openSerialSession(deviceId, LINE);
    // The answer may begin before the last byte of the question has left.
    const answer = readResponse(port, ANSWER_MS);
    const isSent = await port.send(Array.from(frame, byte => byte.toString(16).padStart(2, '0')).join('')).then(
      () => true,
      () => false,
    );
    if (!isSent) log('AzulManager/process: not known whether it was sent', { deviceId });
    const fields = await answer;
    await port.close().catch(() => {});
    return fields && toTerminalTransactionAzulResponse(fields);
  }
}
