/*
 * Checks that a printer chosen by hand survives selectFirst running at the same time, whichever of
 * the two writes first.
 */
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { Printer, PrinterType } from '@/models/devices/Printer';
import { getBluetoothDevice } from './printers';
import { selectFirst, selectPrinter } from './selectedPrinter';

/**
 * The id is the length of the name, so 'Inside' gets 6 and 'Counter' 7: two different printers.
 */
const printer = (name: string) => new Printer().deserialize({ id: name.length, type: PrinterType.NETWORK, name });

// She may press at any moment of it.
test.each([0, 3, 8, 14, 18])(
  'whoever chooses a printer while the device finds its first one keeps hers (%i)',
  async steps => {
    await DatabaseManager.getInstance().removePreference(ApplicationPreference.PRINTER_INFORMATION);
    const found = selectFirst(async () => printer('Inside'));
    // Each await lets one round of microtasks pass, so the step count shifts how far selectFirst
    // has come when selectPrinter starts.
    for (let step = 0; step < steps; step++) await null;
    await Promise.all([found, selectPrinter(printer('Counter'))]);
    expect((await getBluetoothDevice())?.name).toBe('Counter');
  },
);
