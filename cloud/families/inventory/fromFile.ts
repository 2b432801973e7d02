import { sanitizeTerm } from '@/foundation/format/names';
import { isCounted } from '@/models/catalog/Item';
import { ItemMeasure, ItemUnits } from '@/models/catalog/ItemUnits';
import { convertBetweenUnits, getUnitsForMeasure } from '@/models/catalog/units';
import { InventoryType } from '@/models/inventory/Inventory';
import type { DraftMovement, InventoryDraft, UnmatchedLine } from '@/models/inventory/InventoryDraft';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { aside } from '../../aside/aside';
import type { Cell } from '../../aside/readPaper';
import { Refusal } from '../../http';
import { readNoteNumber } from '../../papers/supplierBill';
import { readSupplierLines, type SupplierLine } from '../../papers/supplierLines';
import { type Call, ownRecord } from '../../rest/call';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Answer } from '../../rest/who';

const MOST_BYTES = 20 * 1024 * 1024;

const UNITS: Record<string, ItemUnits> = {
  ...{ kg: ItemUnits.KILOGRAM, g: ItemUnits.GRAM, mg: ItemUnits.MILLIGRAM, lb: ItemUnits.POUND, oz: ItemUnits.OUNCE },
  ...{
    l: ItemUnits.LITER,
    ml: ItemUnits.MILLILITER,
    gal: ItemUnits.GALLON,
    m: ItemUnits.METER,
    cm: ItemUnits.CENTIMETER,
  },
  ...{ lbs: ItemUnits.POUND, doz: ItemUnits.DOZEN, dozen: ItemUnits.DOZEN },
  ...{ docena: ItemUnits.DOZEN, docenas: ItemUnits.DOZEN },
};

/** 500 g of what is kept in kilograms are half of one. */
export function inStockUnit({ quantity, unit }: SupplierLine, { measure, units, baseEquivalent }: Row) {
  const written = UNITS[unit ?? ''];
  const kept: ItemUnits = units ?? ItemUnits.EACH;
  const kind: ItemMeasure = measure ?? ItemMeasure.GENERAL;
  if (!written || !getUnitsForMeasure(kind).includes(written)) return quantity;
  return Number(convertBetweenUnits(quantity, written, kept, kind, baseEquivalent).toPrecision(12));
}

/** What the paper says that a unit of the stock costs. */
function costIn({ price, total, quantity }: SupplierLine, inStock: number): number | null {
  const paid = price === null ? total : price * quantity;
  return paid && inStock ? Number((paid / inStock).toPrecision(12)) : null;
}

/** What is hard to tell apart on a photo: lb is read as Ib, and oz as 07. */
const ALIKE: Record<string, string> = { 0: 'o', 1: 'l', 7: 'z', i: 'l', '|': 'l' };
/** Nobody writes it twice in the same way: 2L and 2 L, AB-9 and AB9. */
const codeKeyOf = (text: unknown) =>
  sanitizeTerm(String(text ?? ''))
    .replace(/[\s-]+/g, '')
    .replace(/[017i|]/g, letter => ALIKE[letter]);

/** Suppliers leave small words out: "Detergente polvo". */
const nameKeyOf = (text: unknown) => codeKeyOf(String(text ?? '').replace(/(?<=\s)(de|del|en|con|para|of)\s/gi, ''));

function indexBy(items: readonly Row[], read: (item: Row) => unknown, keyOf = codeKeyOf) {
  const found = new Map<string, Row[]>();
  for (const item of items) {
    const key = keyOf(read(item));
    if (key) found.set(key, [...(found.get(key) ?? []), item]);
  }
  return (text: string) => found.get(keyOf(text)) ?? [];
}

/** Finds items of the catalog as a supplier names them: by a code, wherever the shop keeps it, then by the whole name. */
export function itemFinder(records: Records, owner: OwnerPath) {
  const items = records.list('items', owner).filter(({ type }) => type !== 'service');
  const [byBarcode, bySku, byName] = [
    indexBy(items, ({ barcode }) => barcode),
    indexBy(items, ({ sku }) => sku),
    indexBy(items, ({ name }) => name, nameKeyOf),
  ];
  const first = (texts: readonly string[], find: (text: string) => Row[]) =>
    texts.map(find).find(({ length }) => length) ?? [];
  return ({ barcode, codes, names }: SupplierLine): Row[] => {
    const all = barcode ? [barcode, ...codes] : codes;
    const found = [first(all, byBarcode), first(all, bySku), first(names, byName)];
    return found.find(({ length }) => length) ?? [];
  };
}

function draftOf(records: Records, owner: OwnerPath, lines: readonly SupplierLine[], warehouseId: number) {
  const find = itemFinder(records, owner);
  const movements: DraftMovement[] = [];
  const unmatched: UnmatchedLine[] = [];
  for (const line of lines) {
    const { barcode, codes, names, quantity } = line;
    const found = find(line);
    const [item] = found;
    if (found.length === 1 && isCounted(item)) {
      const type = InventoryMovementType.IN;
      const inStock = inStockUnit(line, item);
      const cost = costIn(line, inStock);
      movements.push({ itemId: item.id, itemName: item.name, quantity: inStock, cost, warehouseId, type });
      continue;
    }
    // What stands in no table may be an address or a date.
    if (!line.isListed && !found.length && !barcode) continue;
    const reason = found.length > 1 ? 'ambiguous' : item ? 'not_stock_tracked' : 'no_match';
    // The second one has the code with it, which stands by itself here.
    const [name = null, , ...longer] = names;
    unmatched.push({
      name: longer.at(-1) ?? name,
      sku: codes[0] ?? null,
      barcode,
      quantity,
      cost: costIn(line, quantity),
      reason,
    });
  }
  return { type: InventoryType.PURCHASE, movements, unmatched } satisfies Omit<InventoryDraft, 'reference'>;
}

const isReadable = (start: Buffer) =>
  start.includes('%PDF-') ||
  start.subarray(0, 4).equals(Buffer.from([0x89, 0x50, 0x4e, 0x47])) ||
  start.subarray(0, 2).equals(Buffer.from([0xff, 0xd8]));

/** What stands on the paper that was sent. */
export async function readCells({ file }: Call): Promise<Cell[]> {
  if (!file) throw new Refusal(400, 'request/file_missing', 'A photo or a PDF is needed');
  if (file.size > MOST_BYTES) throw new Refusal(413, 'inventory/file_too_large', 'The file is too large');
  const content = Buffer.from(await file.arrayBuffer());
  if (!isReadable(content.subarray(0, 1024)))
    throw new Refusal(400, 'inventory/file_type', 'Only a PDF, a PNG or a JPEG can be read');
  return aside('readPaper', new Uint8Array(content)).catch(() => {
    throw new Refusal(400, 'inventory/file_unreadable', 'This file cannot be read');
  });
}

/** Reads a delivery note. Nothing is stored: somebody looks at the draft first. */
export const readFile: Answer = async call => {
  const { id: warehouseId } = ownRecord(call, 'warehouses', call.body.warehouseId);
  const cells = await readCells(call);
  return {
    ...draftOf(call.records, call.owner, readSupplierLines(cells), warehouseId),
    reference: readNoteNumber(cells),
  };
};
