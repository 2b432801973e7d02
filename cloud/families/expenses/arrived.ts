import { sumOf } from '@/models/amounts';
import { InventoryType } from '@/models/inventory/Inventory';
import type { Call } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { previewDocument } from '../documents/document';
import { exact } from '../inventory/book';
import { toStockUnit } from '../inventory/needs';
import { expense } from './expense';

/** Many suppliers bill a whole month at its end. */
const NOTE_DAYS = 45;

interface Arrived {
  itemId: number;
  name: string;
  /** In the unit of its stock. */
  quantity: number;
  /** By which the supplier knows the deliveries, else their days. */
  references: string[];
}

const linesOf = (notes: readonly Row[]) => notes.flatMap(({ inventoryMovements }) => inventoryMovements as Row[]);

/**
 * What has come before its bill and lies in the stock already, so that the bill must not add it again. A bill that has
 * added nothing was about such goods.
 */
export function arrivedAhead({ records, owner }: Call, itemIds: readonly unknown[]): Arrived[] {
  const from = new Date(Date.now() - NOTE_DAYS * 86_400_000).toISOString();
  const findNotes = (where: object) =>
    records
      .find('inventories', owner, { where: { type: InventoryType.PURCHASE, ...where }, order: 'createdAt' })
      .filter(({ expenseId }) => !expenseId);
  const recent = findNotes({ createdAt: { from } });
  const found = [...new Set(linesOf(recent).map(({ itemId }) => itemId))];
  const items = found.flatMap(id => (itemIds.includes(id) ? (records.getOwn(owner, 'items', id) ?? []) : []));
  if (!items.length) return [];
  const clock = clockOf(records, owner);
  const ofItems = { 'items[].itemId': items.map(({ id }) => id), expenseStatus: { not: ['canceled'] } };
  const billed = records
    .find('expenses', owner, { where: ofItems })
    .flatMap(({ items: lines }) => ((lines ?? []) as Row[]).filter(({ trackInventory }) => !trackInventory));
  return items.flatMap(item => {
    const { id: itemId, name } = item;
    const isMeant = (line: Row) => line.itemId === itemId;
    const quantityIn = (lines: readonly Row[]) => sumOf(lines.filter(isMeant), ({ quantity }) => quantity);
    const notes = recent.filter(note => linesOf([note]).some(isMeant));
    const all = findNotes({ 'inventoryMovements[].itemId': itemId });
    const open = quantityIn(linesOf(all)) - toStockUnit(item, quantityIn(billed));
    const quantity = exact(Math.min(open, quantityIn(linesOf(notes))));
    const references = notes.map(({ reference, createdAt }) => reference ?? clock.dayOf(createdAt));
    return quantity > 0 ? [{ itemId, name, quantity, references }] : [];
  });
}

/** What it comes to, and which of its goods need not be added to the stock. */
export const previewExpense: Answer = async call => ({
  ...((await previewDocument(expense)(call)) as object),
  arrived: arrivedAhead(
    call,
    ((call.body.items ?? []) as Row[]).map(({ itemId }) => itemId),
  ),
});
