import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { Printer, PrinterType } from '@/models/devices/Printer';
import { cloudPrinters } from '@/platform/printer/simulated/cloudPrinters';
import type { SimulatedPrinterState } from '@/platform/printer/simulated/paper';
import { hasPrinterCapabilities } from '../printers';
import { retrievePrinters } from '../registeredPrinters';
import { selectFirst } from '../selectedPrinter';
import { INTEGRATED_PRINTER_ID } from '../transports/integrated';

const { PRINTER_INFORMATION, PRINTER_CAPABILITIES, PRINTER_DRAWER } = ApplicationPreference;

/** As the café has registered it, if it has: a corrected address then holds here, too. */
async function findRecord({ name, reference, size }: SimulatedPrinterState) {
  const registered = (await retrievePrinters()).find(one => one.reference && one.reference === reference);
  return (
    registered ??
    new Printer().deserialize(
      reference
        ? { type: PrinterType.NETWORK, name, reference, size }
        : { id: INTEGRATED_PRINTER_ID, type: PrinterType.INTEGRATED, name, size },
    )
  );
}

export async function selectSimulatedPrinter(printer: SimulatedPrinterState) {
  const store = DatabaseManager.getInstance();
  await store.setPreference(PRINTER_INFORMATION, JSON.stringify(await findRecord(printer)));
  await store.setPreference(PRINTER_CAPABILITIES, 'true');
  await hasPrinterCapabilities();
}

/** A device out of the box finds the printer of the counter, as somebody would have set it up. */
export async function selectFirstPrinter() {
  const isFirst = await selectFirst(async () => {
    const [counter] = await cloudPrinters.state();
    return findRecord(counter);
  });
  if (isFirst) await DatabaseManager.getInstance().setPreference(PRINTER_DRAWER, 'true');
}
