import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { ItemMeasure, ItemUnits } from '@/models/catalog/ItemUnits';
import { convertBetweenUnits } from '@/models/catalog/units';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { getDefaultPlace } from '@/models/inventory/Warehouse';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { exact, type Line, type Place, placeOf, stocksOf } from './book';

type Fields = Record<string, any>;

/** So much of an item, in the unit of its stock. */
interface Need {
  itemId: number;
  quantity: number;
}

/** Recipes may name items with recipes; the catalog refuses circles, and nobody cooks in more steps. */
const DEEPEST = 10;

/** What somebody sells is a piece, where the stock is weighed or measured in pieces of a known size. */
export function toStockUnit({ units, measure, baseEquivalent }: Row, pieces: number) {
  const isPiece = measure && measure !== ItemMeasure.GENERAL && toAmount(baseEquivalent) > 0;
  const own: ItemUnits = units ?? ItemUnits.EACH;
  return isPiece ? convertBetweenUnits(pieces, ItemUnits.EACH, own, measure, baseEquivalent) : pieces;
}

function needsOfRecipe(records: Records, owner: OwnerPath, recipe: Fields[] | null, times: number, depth: number) {
  return (recipe ?? []).flatMap(({ referenceItemId, quantity, unit }): Need[] => {
    const item = records.getOwn(owner, 'items', referenceItemId);
    if (!item) return [];
    const own: ItemUnits = item.units ?? ItemUnits.EACH;
    const amount = toAmount(quantity) * times;
    const measure = item.measure ?? ItemMeasure.GENERAL;
    return needsOfItem(
      records,
      owner,
      item,
      convertBetweenUnits(amount, unit ?? own, own, measure, item.baseEquivalent),
      depth + 1,
    );
  });
}

/** The item itself, what it is made of, or nothing where nobody counts it. */
function needsOfItem(records: Records, owner: OwnerPath, item: Row, quantity: number, depth = 0): Need[] {
  if (item.stockRecipe === true)
    return depth < DEEPEST ? needsOfRecipe(records, owner, item.itemBundles, quantity, depth) : [];
  return item.allowedStock === true ? [{ itemId: item.id, quantity }] : [];
}

/** What a line takes from the stock. Its modifiers belong to the line, not to each unit. */
export function needsOfLine(records: Records, owner: OwnerPath, line: Fields, units: number): Need[] {
  const item = records.getOwn(owner, 'items', line.itemId);
  const ofModifiers = (line.modifiersDetails ?? []).flatMap(({ itemModifierId, quantity }: Fields) => {
    const modifier = records.getOwn(owner, 'modifiers', itemModifierId);
    const times = toAmount(quantity ?? 1);
    return modifier?.stockRecipe === true ? needsOfRecipe(records, owner, modifier.itemBundles, times, 0) : [];
  });
  return [...(item ? needsOfItem(records, owner, item, toStockUnit(item, units)) : []), ...ofModifiers];
}

/** The warehouse that somebody has chosen, else the first one. */
export function warehouseOf(records: Records, owner: OwnerPath, chosen?: unknown): number | null {
  const warehouses = records.list('warehouses', owner) as (Row & { priority: number | null })[];
  const known = warehouses.find(({ id }) => id === Number(chosen));
  return (known ?? getDefaultPlace(warehouses))?.id ?? null;
}

/** What goes first: the highest priority, then what expires soonest; what has expired only when nothing else is left. */
function byTurn(records: Records, owner: OwnerPath) {
  const day = clockOf(records, owner).dayOf();
  const turnOf = (row: Row) => {
    const lot = row.inventoryLotId && records.getOwn(owner, 'lots', row.inventoryLotId);
    const bin = row.inventoryBinId && records.getOwn(owner, 'bins', row.inventoryBinId);
    const until: string = lot?.expirationDate?.slice(0, 10) ?? '9999';
    return { isExpired: until < day, priority: lot?.priority ?? 0, until, shelf: bin?.priority ?? -1 };
  };
  return (one: Row, other: Row) => {
    const [a, b] = [turnOf(one), turnOf(other)];
    return (
      Number(a.isExpired) - Number(b.isExpired) ||
      b.priority - a.priority ||
      a.until.localeCompare(b.until) ||
      b.shelf - a.shelf ||
      one.id - other.id
    );
  };
}

/**
 * The lines that take something out of a warehouse, one for each place that gives some of it. What was sold is gone even
 * where the book has none left: the last place then goes below nothing.
 */
export function takeFrom(
  records: Records,
  owner: OwnerPath,
  warehouseId: number,
  { itemId, quantity }: Need,
  about: object,
): Line[] {
  const places = stocksOf(records, owner, itemId)
    .filter(row => row.warehouseId === warehouseId && row.quantity > 0)
    .sort(byTurn(records, owner));
  const lines: Line[] = [];
  let left = exact(quantity);
  const take = (place: Partial<Place>, amount: number) => {
    const out = { reference: newUuid(), type: InventoryMovementType.OUT, quantity: exact(amount), cost: 0 };
    lines.push({
      ...about,
      ...placeOf({ inventoryBinId: null, inventoryLotId: null, ...place, itemId, warehouseId }),
      ...out,
    });
    left = exact(left - amount);
  };
  for (const [at, place] of places.entries())
    if (left > 0) take(placeOf(place), at === places.length - 1 ? left : Math.min(left, place.quantity));
  if (left > 0) take({}, left);
  return lines;
}
