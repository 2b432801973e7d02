import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { BluetoothDevice } from '@/models/devices/BluetoothDevice';
import { type AnyPrinter, getBluetoothDevice, hasPrinterCapabilities } from './printers';

const { PRINTER_CAPABILITIES, PRINTER_INFORMATION } = ApplicationPreference;

const keep = (printer: AnyPrinter) =>
  DatabaseManager.getInstance().setPreference(PRINTER_INFORMATION, JSON.stringify(printer));

/** From now on this device prints there. Whoever chooses a printer wants to print, unless she has said otherwise. */
export async function selectPrinter(printer: AnyPrinter) {
  const store = DatabaseManager.getInstance();
  await keep(printer);
  if ((await store.getPreference(PRINTER_CAPABILITIES)) === null)
    await store.setPreference(PRINTER_CAPABILITIES, DeveloperConstants.BOOLEAN_TRUE);
  await hasPrinterCapabilities();
}

/** What a device without a printer begins with. Whoever chooses one meanwhile keeps hers; answers whether nobody has. */
export async function selectFirst(find: () => Promise<AnyPrinter | null>): Promise<boolean> {
  const store = DatabaseManager.getInstance();
  const printer = (await store.getPreference(PRINTER_INFORMATION)) ? null : await find();
  if (!printer) return false;
  const isFirst = await store.withAppDatabase(database =>
    database.transaction(async sql => {
      if (await store.getPreference(PRINTER_INFORMATION, sql)) return false;
      await store.setPreference(PRINTER_INFORMATION, JSON.stringify(printer), sql);
      return true;
    }),
  );
  if (!isFirst) return false;
  await store.setPreference(PRINTER_CAPABILITIES, DeveloperConstants.BOOLEAN_TRUE);
  await hasPrinterCapabilities();
  return true;
}

/** The same printer, whatever else has been changed of it. */
export const isSamePrinter = (one: AnyPrinter | null, other: AnyPrinter | null) =>
  !!one && !!other && one.id === other.id && one instanceof BluetoothDevice === other instanceof BluetoothDevice;

/** Keeps the record of this device's printer in step when somebody edits it. */
export async function persistSelectedPrinterIfSame(printer: AnyPrinter) {
  if (isSamePrinter(await getBluetoothDevice(), printer)) await keep(printer);
}
