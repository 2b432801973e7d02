import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { Printer, type PrinterSize } from '@/models/devices/Printer';
import type { Bytes } from './escpos/bytes';
import { PrinterCommand } from './escpos/commands';
import { printDryRun } from './escpos/dryRun';
import { buildLegibly } from './escpos/paperText';
import { printPreferences } from './preferences';
import { type AnyPrinter, getBluetoothDevice } from './printers';
import { outbox } from './queue/Outbox';
import { fromPayload } from './queue/payload';
import { isOtherDevice } from './queue/transmit';
import { getIntegratedPrinterDevice } from './transports/integrated';

/**
 * Brings a document to paper. A printer that fails keeps it waiting, and the person at the device decides. Only a device
 * that prints for others (`remote`) answers with the failure: there it is their document.
 */
export async function print(
  printer: AnyPrinter,
  buffers: readonly Bytes[],
  origin: 'normal' | 'remote' = 'normal',
  dryRun = false,
  begin?: () => unknown,
): Promise<void> {
  if (dryRun) return printDryRun(buffers);
  if (origin === 'remote') {
    if (isOtherDevice(printer)) throw new Error('Incoming remote print requires a local physical printer');
    return outbox.sendNow(printer, buffers, begin);
  }
  passOn(printer, await outbox.send(await outbox.keep(printer, buffers)));
}

/** The person at this device cannot mend what went wrong on another one: whoever printed there has to hear of it. */
export function passOn(printer: AnyPrinter, failure: unknown) {
  if (failure && isOtherDevice(printer)) throw failure;
}

/** Builds a document for the paper of the selected printer and prints it there; false without a printer. */
export async function printOnSelected(build: (size: PrinterSize) => Bytes[] | Promise<Bytes[]>): Promise<boolean> {
  const printer = await getBluetoothDevice();
  if (!printer) return false;
  await print(printer, await buildLegibly(async () => build(printer.getPrinterSize())));
  return true;
}

const describe = (printer: AnyPrinter) =>
  printer instanceof Printer
    ? {
        printerId: printer.id,
        printerType: printer.type,
        printerName: printer.name,
        printerReference: printer.reference,
      }
    : { printerId: printer.id, printerType: 'bluetooth', printerName: printer.name, printerReference: null };

/**
 * Prints what another device has sent. It hears of a failure, since the paper was meant for its customer. `begin` runs
 * before the first byte leaves for the printer.
 */
export async function printFromPayload(payload: string, begin?: () => unknown): Promise<void> {
  try {
    opsLog(LogAction.PRINTER, 'remote_print_payload_received', { payloadLength: payload.length });
    const buffers = fromPayload(payload);
    const bufferCount = buffers.length;
    opsLog(LogAction.PRINTER, 'remote_print_payload_decoded', { bufferCount });
    const printer = await getBluetoothDevice();
    if (!printer) {
      opsLog(LogAction.PRINTER, 'remote_print_local_printer_missing');
      throw new Error('No local printer is configured');
    }
    const description = describe(printer);
    opsLog(LogAction.PRINTER, 'remote_print_local_printer_resolved', { ...description, bufferCount });
    await print(printer, buffers, 'remote', false, begin);
    const { printerId, printerType } = description;
    opsLog(LogAction.PRINTER, 'remote_print_local_dispatch_complete', { printerId, printerType });
  } catch (failure) {
    error('printFromPayload', failure);
    throw failure;
  }
}

// The cash drawer ----------------------------------------------------------------------------------------------------

/** It hangs on the printer inside this device, or on the selected one. */
export async function getDrawerDevice(): Promise<AnyPrinter | null> {
  const own = (await printPreferences.drawerLocal()) ? await getIntegratedPrinterDevice() : null;
  return own ?? getBluetoothDevice();
}

/** Where receipts come out on request only, the change cannot wait for one. */
const opensAfterReceipt = async () => (await printPreferences.drawerAfter()) && (await printPreferences.automatic());

/**
 * A sale says when it takes the cash and when its receipt is printed, and the drawer opens at one of the two. One that
 * stays shut says so over any screen.
 */
export async function openDrawer(moment: 'now' | 'cash taken' | 'receipt printed' = 'now'): Promise<void> {
  if (!(await printPreferences.capabilities()) || !(await printPreferences.drawer())) return;
  if (moment !== 'now' && (moment === 'receipt printed') !== (await opensAfterReceipt())) return;
  const printer = await getDrawerDevice();
  if (printer) await outbox.pulse(printer, [PrinterCommand.INIT, PrinterCommand.OPEN_DRAWER]);
}
