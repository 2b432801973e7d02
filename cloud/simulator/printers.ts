import { PrinterSize, PrinterType } from '@/models/devices/Printer';
import type { OwnerPath, Records } from '../rest/records';
import { SimulatedPrinter } from './SimulatedPrinter';

/** Clouds that run side by side on one machine have printers of their own, at the same addresses after each start. */
const firstPort = (cloudPort: number) => (cloudPort ? 10_000 + (cloudPort % 5_000) * 4 : 0);

export type SimulatedPrinters = readonly SimulatedPrinter[];

/** The printers that stand in the demo shops, and the one inside their payment terminals. */
export async function openPrinters(cloudPort: number): Promise<SimulatedPrinter[]> {
  const networked = [
    new SimulatedPrinter('Counter', PrinterSize.SIZE_80MM_EXTENDED),
    new SimulatedPrinter('Kitchen', PrinterSize.SIZE_80MM),
    new SimulatedPrinter('Bar', PrinterSize.SIZE_58MM),
  ];
  const first = firstPort(cloudPort);
  await Promise.all(networked.map((printer, at) => printer.listen(first && first + at)));
  return [...networked, new SimulatedPrinter('Built-in', PrinterSize.SIZE_80MM_EXTENDED)];
}

/** Registers those named with a new shop, whose tags send their tickets to the printer of the same name. */
export function installPrinters(records: Records, owner: OwnerPath, printers: SimulatedPrinters, names: string[]) {
  for (const { name, size, reference } of printers.filter(one => names.includes(one.name))) {
    const details = { name, type: PrinterType.NETWORK, reference, size, createdAt: new Date().toISOString() };
    const printer = records.insert('printers', owner, details);
    for (const tag of records.list('tags', owner, { name }))
      records.update(tag, { printerId: printer.id, printerDetails: printer });
  }
}

/** A port may have been taken by another program since the last start. */
export function findPrinters(records: Records, printers: SimulatedPrinters) {
  for (const { name, reference } of printers)
    for (const printer of records.list('printers', null, { name }))
      if (reference && /^127\.0\.0\.1:/.test(printer.reference)) records.update(printer, { reference });
}
