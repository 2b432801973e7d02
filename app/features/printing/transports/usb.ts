/*
 * Prints over USB on Android, through a serial session or through a bulk transfer to an attached
 * host device. Each path reads the reference, gets permission, and then sends, in that order,
 * because the device id from the reference is needed for both later steps. Failures before sending
 * say that no paper has come out ('none'), while a failure during sending goes through leaveOpen,
 * since part of the document may be printed. Both log the failure and throw it on.
 */
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { Printer } from '@/models/devices/Printer';
import { device } from '@/platform/device';
import type { SerialPort } from '@/platform/usb/contract';
import { UsbManager } from '@/platform/usb/UsbManager';
import { type Bytes, join, toHex } from '../escpos/bytes';
import { leaveOpen, PrintFailure } from '../queue/PrintFailure';

const ACCESS_MS = 60_000;
const LOOK_EVERY_MS = 500;
/** Two signs for each byte. */
const PIECE = 8_192;

const isAndroid = () => device.profile().platform === 'android';

export async function printSerialUsb({ reference }: Printer, buffers: readonly Bytes[]) {
  opsLog(LogAction.PRINTER, 'printserialusb', buffers.length);
  // On other platforms the call ends here without an error and without printing.
  if (!isAndroid()) return;
  const usb = UsbManager.getInstance();
  // Declared outside the try so that the finally can close it; it stays null when opening was
  // never reached or failed.
  let port: SerialPort | null = null;
  try {
    // " USB:7 " gives "7". A host reference such as "USB_HOST:41:1:2" does not match and is
    // refused.
    const [, id] = /^USB:(\d+)$/.exec((reference ?? '').trim()) ?? [];
    if (!id) throw new PrintFailure('Invalid reference; expected USB:<deviceId>', 'none', 'unable');
    const deviceId = Number(id);
    // The wait starts only if the request itself has not brought the permission.
    if (
      !(await usb.tryRequestPermission(deviceId)) &&
      !(await usb.waitForPermission(deviceId, ACCESS_MS, LOOK_EVERY_MS))
    )
      throw new PrintFailure('USB permission not granted', 'none', 'access');
    port = await usb.openSerialSession(deviceId, { baudRate: 9600, parity: 'none', dataBits: 8, stopBits: 1 });
    const text = toHex(join(buffers));
    // PIECE is even, so no byte is split between two pieces: each full one carries 4,096 bytes.
    // Each send is awaited before the next, which keeps the order, and the first failure ends the
    // loop.
    for (let at = 0; at < text.length; at += PIECE) await port.send(text.slice(at, at + PIECE)).catch(leaveOpen);
    opsLog(LogAction.PRINTER, 'printserialusb_job_complete');
  } catch (failure) {
    error('printSerialUsb', failure);
    throw failure;
  } finally {
    // A failure to close is only logged; thrown from here it would replace the outcome of the
    // printing.
    await port?.close().catch(failure => error('printSerialUsb/close', failure));
  }
}

export async function printHostUsb({ reference }: Printer, buffers: readonly Bytes[]) {
  opsLog(LogAction.PRINTER, 'printhostusb', buffers.length);
  if (!isAndroid()) return;
  const usb = UsbManager.getInstance();
  try {
    const endpoint = await usb.resolveHostBulkOutReference((reference ?? '').trim());
    if (!endpoint)
      throw new PrintFailure(
        'Invalid or missing USB host reference; expected USB_HOST_VPID:<vid>:<pid>:<if>:<ep> or legacy USB_HOST:<deviceId>:<if>:<ep>, and device must be attached.',
        'none',
        'unplugged',
      );
    const { deviceId, interfaceIndex, endpointAddress } = endpoint;
    if (
      !(await usb.tryRequestHostPermission(deviceId)) &&
      !(await usb.waitForHostPermission(deviceId, ACCESS_MS, LOOK_EVERY_MS))
    )
      throw new PrintFailure('USB host permission not granted', 'none', 'access');
    // The whole document goes in one call and as bytes, unlike the hex pieces of the serial path.
    await usb.hostBulkTransferOut(deviceId, interfaceIndex, endpointAddress, join(buffers)).catch(leaveOpen);
    opsLog(LogAction.PRINTER, 'printhostusb_job_complete');
  } catch (failure) {
    error('printHostUsb', failure);
    throw failure;
  }
}
