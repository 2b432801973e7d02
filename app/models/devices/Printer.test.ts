/*
 * Checks the paper size of a printer before and after its defaults are set.
 */
import { Printer, PrinterSize } from './Printer';

test('a new printer prints narrow, a selected one on wide paper over the network', () => {
  const printer = new Printer().deserialize({ name: 'Bar' });
  expect(printer.getPrinterSize()).toBe(PrinterSize.SIZE_58MM);
  printer.setPrinterDefaults();
  expect(printer).toMatchObject({ type: 'network', size: 48 });

  const small = new Printer().deserialize({ type: 'usb-printer', size: 24 });
  // Defaults fill only what is missing: the USB type and size 24 survive, also through
  // serializing.
  small.setPrinterDefaults();
  expect(small.getSerialized().deserialize()).toMatchObject({ type: 'usb-printer', size: PrinterSize.SIZE_40MM });
});
