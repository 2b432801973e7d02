/*
 * Prints on request to try out a printer: a test page, or the header picture of receipts. Both go
 * through outbox.sendNow, and errors are left to the caller.
 */
import { Printer, PrinterType } from '@/models/devices/Printer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { closing } from './documents/blocks';
import { PrinterCommand } from './escpos/commands';
import { buildReceiptImageHeader } from './escpos/receiptImage';
import { handedOver } from './others/HandedOver';
import { printPreferences } from './preferences';
import { type AnyPrinter, getBluetoothDevice } from './printers';
import { outbox } from './queue/Outbox';

/** Nobody wants it later: a failure is told at once, to whoever tries the printer. */
export async function printTest(printer: AnyPrinter): Promise<void> {
  // Loaded only when a test is printed.
  const { buildPrintTest } = await import('./documents/footer');
  await outbox.sendNow(printer, await buildPrintTest(printer.getPrinterSize()));
  // Comes after the send, so a page that fails ends the test before the other device is tried.
  if (printer instanceof Printer && printer.type === PrinterType.PROXY_DEVICE) await handedOver.tryOut(printer);
}

/** Shows how the picture at the top of receipts comes out. */
export async function printTestReceiptImage(): Promise<void> {
  const printer = await getBluetoothDevice();
  if (!printer) return;
  // Without an owner both ids are null, and the header is still asked for.
  const { userId = null, businessId = null } = ApplicationManager.getInstance().getOwner() ?? {};
  const emulate = await printPreferences.emulateCenter();
  const header = await buildReceiptImageHeader(userId, businessId, printer.getPrinterSize(), emulate);
  // An empty header means there is no picture to show, so no blank paper is fed.
  if (header.length) await outbox.sendNow(printer, [PrinterCommand.INIT, ...header, ...closing(3)]);
}
