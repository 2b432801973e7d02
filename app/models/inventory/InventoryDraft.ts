import { getFixedMovementTypeForInventoryType, InventoryType } from './Inventory';
import { InventoryMovementType } from './InventoryMovement';

/** A line of a supplier's paper that is an item of the catalog. */
export interface DraftMovement {
  itemId: number;
  itemName: string | null;
  /** In the unit of the item's stock. */
  quantity: number;
  /** Of one such unit; none where the paper names no price. */
  cost: number | null;
  warehouseId: number;
  type: InventoryMovementType;
}

const REASONS = ['ambiguous', 'not_stock_tracked'] as const;
/** A line that somebody has to look after. */
export interface UnmatchedLine {
  name: string | null;
  sku: string | null;
  barcode: string | null;
  quantity: number;
  /** Of one; none where the paper names no price. */
  cost: number | null;
  reason: (typeof REASONS)[number] | 'no_match';
}

/** What was read in a file. Nothing of it is stored. */
export interface InventoryDraft {
  type: InventoryType;
  /** By which the supplier knows the paper. */
  reference: string | null;
  movements: DraftMovement[];
  unmatched: UnmatchedLine[];
}

type Fields = Record<string, unknown>;

const types: readonly unknown[] = Object.values(InventoryType);
const entriesOf = (list: unknown): Fields[] =>
  Array.isArray(list) ? list.map(one => (one && typeof one === 'object' ? one : {})) : [];
const costOf = (cost: unknown) => (Number(cost) > 0 ? Number(cost) : null);
const textOf = (value: unknown) => (String(value ?? '').trim() ? String(value) : null);

function readMovement({ itemId, itemName, quantity, cost, warehouseId, type }: Fields): DraftMovement[] {
  const [item, amount, warehouse] = [itemId, quantity, warehouseId].map(Number);
  if (![item, amount, warehouse].every(value => Number.isFinite(value) && value > 0)) return [];
  const direction = type === InventoryMovementType.OUT ? InventoryMovementType.OUT : InventoryMovementType.IN;
  const line = {
    itemId: item,
    itemName: textOf(itemName),
    quantity: amount,
    cost: costOf(cost),
  };
  return [{ ...line, warehouseId: warehouse, type: direction }];
}

const readUnmatched = ({ name, sku, barcode, quantity, cost, reason }: Fields): UnmatchedLine => ({
  name: textOf(name),
  sku: textOf(sku),
  barcode: textOf(barcode),
  quantity: Number(quantity ?? 0) || 0,
  cost: costOf(cost),
  reason: REASONS.find(one => one === reason) ?? 'no_match',
});

/** Whatever cannot be used is left out: a line that nobody can read stops no delivery. */
export function parseInventoryFromFileDraft(answer: unknown): InventoryDraft {
  const [{ type, reference, movements, unmatched }] = entriesOf([answer]);
  return {
    type: types.includes(type) ? (type as InventoryType) : InventoryType.PURCHASE,
    reference: textOf(reference),
    movements: entriesOf(movements).flatMap(readMovement),
    unmatched: entriesOf(unmatched).map(readUnmatched),
  };
}

/** All lines of a document go the same way: as its type says, else into the warehouse. */
export const movementsForType = (movements: readonly DraftMovement[], type: InventoryType): DraftMovement[] =>
  movements.map(line => ({
    ...line,
    type: getFixedMovementTypeForInventoryType(type) ?? InventoryMovementType.IN,
  }));
