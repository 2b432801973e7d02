import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { closing } from './documents/blocks';
import { buildPrintTest } from './documents/footer';
import { PrinterCommand } from './escpos/commands';
import { buildReceiptImageHeader } from './escpos/receiptImage';
import { printPreferences } from './preferences';
import { print } from './print';
import { type AnyPrinter, getBluetoothDevice } from './printers';

export const printTest = async (printer: AnyPrinter) => print(printer, await buildPrintTest(printer.getPrinterSize()));

/** Shows how the picture at the top of receipts comes out. */
export async function printTestReceiptImage(): Promise<void> {
  const printer = await getBluetoothDevice();
  if (!printer) return;
  const { userId = null, businessId = null } = ApplicationManager.getInstance().getOwner() ?? {};
  const emulate = await printPreferences.emulateCenter();
  const header = await buildReceiptImageHeader(userId, businessId, printer.getPrinterSize(), emulate);
  if (header.length) await print(printer, [PrinterCommand.INIT, ...header, ...closing(3)]);
}
