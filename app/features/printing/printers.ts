import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { BluetoothDevice, BluetoothDeviceType } from '@/models/devices/BluetoothDevice';
import { Printer, PrinterType } from '@/models/devices/Printer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { printPreferences } from './preferences';
import { currentPrinter } from './registeredPrinters';

export type AnyPrinter = BluetoothDevice | Printer;

const isAmong = (table: object, type: unknown) => Object.values(table).includes(type);

/** A stored printer as the record that its type says it is. */
export function readPrinter(record: { type?: unknown } | null): AnyPrinter | null {
  if (isAmong(BluetoothDeviceType, record?.type)) return new BluetoothDevice().deserialize(record);
  return isAmong(PrinterType, record?.type) ? new Printer().deserialize(record) : null;
}

/** The printer that this device prints its receipts and reports on; read afresh for each document. */
export async function getBluetoothDevice(): Promise<AnyPrinter | null> {
  const stored = await DatabaseManager.getInstance().getPreference(ApplicationPreference.PRINTER_INFORMATION);
  const record = stored ? readPrinter(JSON.parse(stored)) : null;
  const printer = record && currentPrinter(record);
  if (printer) opsLog(LogAction.PRINTER, 'printer_device', printer);
  return printer;
}

export const hasBluetoothDevice = async () => (await getBluetoothDevice()) !== null;

/** Whether screens offer to print; the session keeps the answer for those that cannot wait for it. Never fails. */
export async function hasPrinterCapabilities(): Promise<boolean> {
  const application = ApplicationManager.getInstance();
  try {
    application.setPrinterCapabilities(application.isApplicationModeProfessional() && (await canPrintAutomatic()));
  } catch (failure) {
    error('PrinterManager/hasPrinterCapabilities', failure);
  }
  return application.hasPrinterCapabilities();
}

/** Whether something is printed after a sale, a refund or a count, at once or after a question. */
export const canPrintAutomatic = async () => (await printPreferences.capabilities()) && (await hasBluetoothDevice());

/** Whether to ask before such a print. */
export const needPrintDialog = async () => (await canPrintAutomatic()) && !(await printPreferences.automatic());

/** Whether to offer a copy of a receipt that came out unasked; who was asked has had the choice. */
export const needPrintCopy = async () => (await canPrintAutomatic()) && (await printPreferences.automatic());

/** Whether card receipts are offered, one for each card, after the payment. */
export const needPrintCardReceipts = async () =>
  (await canPrintAutomatic()) && (await printPreferences.transactionReceipt());
