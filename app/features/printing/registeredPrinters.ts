import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { BluetoothDevice } from '@/models/devices/BluetoothDevice';
import { type Printer, PrinterType } from '@/models/devices/Printer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { AnyPrinter } from './printers';

/** Cooks wait for the answer. */
const PATIENCE_MS = 3_000;

/** The account's printers as the server last named them: an address is corrected once, for all devices. */
const known = new Map<number, Printer>();
/** Whether that was all of them. */
let isWhole = false;

export const notePrinter = (printer: Printer) => void (printer.id && known.set(printer.id, printer));

/** Without an answer, those that are known already. */
export async function retrievePrinters(): Promise<Printer[]> {
  const { userId = null, businessId = null } = ApplicationManager.getInstance().getOwner() ?? {};
  const retrieve = () => ConnectionManager.getInstance(TerminalsApi).retrievePrinters(userId, businessId);
  try {
    const printers = await within('PrinterManager/retrievePrinters', PATIENCE_MS, retrieve);
    known.clear();
    printers.forEach(notePrinter);
    isWhole = true;
    return printers;
  } catch (failure) {
    error('PrinterManager/retrievePrinters', failure);
    return [...known.values()];
  }
}

/** Where this printer stands now, whatever the record says that somebody has kept of it. */
export const currentPrinter = (printer: AnyPrinter): AnyPrinter =>
  (printer instanceof BluetoothDevice ? null : known.get(printer.id ?? 0)) ?? printer;

/** These stand in no list of the business; of what prints elsewhere, the server itself says whether it is there. */
const UNLISTED: unknown[] = [PrinterType.INTEGRATED, PrinterType.PROXY_DEVICE];

/** Whether the business has given up this printer. */
export const isGone = (printer: AnyPrinter) =>
  isWhole &&
  !(printer instanceof BluetoothDevice) &&
  !UNLISTED.includes(printer.type) &&
  !!printer.id &&
  !known.has(printer.id);

const addressOf = (printer: AnyPrinter) => {
  const current = currentPrinter(printer);
  return current instanceof BluetoothDevice ? current.id : current.reference;
};

/** Asks when a printer does not answer: perhaps it has been given another address, or up, on another device. */
export async function hasMoved(printer: AnyPrinter) {
  if (printer instanceof BluetoothDevice || !printer.id) return false;
  const before = addressOf(printer);
  await retrievePrinters();
  return addressOf(printer) !== before || isGone(printer);
}
