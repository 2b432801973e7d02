/*
 * Works out two sets of figures: how the stock stands now, and what has moved in a period.
 * readStats adds up the stock rows by item, sets them against the minimums and ranks what is
 * short. movementsOf goes through the period by day; movedBy turns each document into sums, and
 * sumByType merges those first within a day and then across the days, which works because its
 * result has the same shape as its input.
 */
import { sumOf, toAmount } from '@/models/amounts';
import { InventoryType } from '@/models/inventory/Inventory';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { InventoryStatsItem } from '@/models/inventory/InventoryStats';
import type { Call } from '../../rest/call';
import type { Period } from '../../rest/KeptDays';
import type { OwnerPath, Records } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { changesOf, exact, type Line } from './book';

/** What must be bought today fits on a page or two. */
const MOST = 50;
/**
 * The order here is the order of the list, worst first: out has rank 0. A state missing here would
 * get -1 from indexOf and come before all of them.
 */
const WORST = ['out', 'critical', 'low'];

/** How well the shelves are filled. Without a minimum, only an empty one is too little. */
export const readStats: Answer = ({ records, owner }) => {
  // An item may lie in several places with a row for each, so the rows are summed by item.
  const stock = new Map<number, number>();
  for (const [itemId, quantity] of records.fieldsOf('stocks', owner, ['itemId', 'quantity']))
    stock.set(itemId, exact((stock.get(itemId) ?? 0) + quantity));
  // Items with a stock recipe are left out: a sale takes their ingredients, not the item itself.
  const tracked = records
    .fieldsOf('items', owner, ['id', 'name', 'sku', 'minStock', 'stockRecipe'], { where: { allowedStock: true } })
    .filter(([, , , , stockRecipe]) => !stockRecipe)
    .map(([id, name, sku, minStock]) =>
      new InventoryStatsItem().deserialize({ id, name, sku, minStock, currentStock: stock.get(id) ?? 0 }),
    );
  const isShort = ({ currentStock, minStock }: InventoryStatsItem) => toAmount(currentStock) <= toAmount(minStock);
  const rankOf = (item: InventoryStatsItem) => WORST.indexOf(item.getState());
  // The less of its minimum is left, the sooner an item comes: 2 of 10 gives 0.2, ahead of 3 of 5
  // with 0.6. A minimum of zero divides by 1 instead.
  const shareOf = ({ currentStock, minStock }: InventoryStatsItem) =>
    toAmount(currentStock) / (toAmount(minStock) || 1);
  const short = tracked
    .filter(isShort)
    .sort((one, other) => rankOf(one) - rankOf(other) || shareOf(one) - shareOf(other));
  const count = (state: string) => short.filter(item => item.getState() === state).length;
  const mix = {
    healthy: tracked.length - short.length,
    low: count('low'),
    critical: count('critical'),
    out: count('out'),
  };
  // The counts cover all short items; only the lists are cut to MOST.
  return {
    trackedItemsCount: tracked.length,
    withMinStockCount: tracked.filter(({ minStock }) => minStock !== null).length,
    itemsAtOrBelowMinCount: short.length,
    outOfStockCount: mix.out,
    criticalCount: mix.critical,
    lowStockCount: mix.low,
    healthyCount: mix.healthy,
    totalUnitsOnHand: sumOf(tracked, ({ currentStock }) => currentStock),
    stockStatusMix: mix,
    itemsAtOrBelowMin: short.slice(0, MOST),
    topLowStockItems: short.slice(0, MOST),
  };
};

/** A transfer is one movement, and so is what came back broken; sales lose what was given back. */
function movedBy(type: string, lines: Line[]) {
  const sums = { in: 0, out: 0 };
  for (const { by } of lines.flatMap(changesOf)) sums[by < 0 ? 'out' : 'in'] += Math.abs(by);
  const isOnce = type === InventoryType.TRANSFER || type === InventoryType.DAMAGE_LOSS;
  const counted = isOnce ? lines.filter(line => line.type === InventoryMovementType.OUT) : lines;
  // Changes of -5 and +2 come to 3 in a sale, to 5 in a transfer or a loss, and to 7 in other
  // kinds.
  const amount = isOnce ? sums.out : type === InventoryType.SALE ? sums.out - sums.in : sums.in + sums.out;
  return { ...sums, count: counted.length, amount };
}

type Moved = ReturnType<typeof movedBy> & { type: string };

/** What the documents of a day have moved, by their kind. */
function movedOn(records: Records, owner: OwnerPath, createdAt: Period): Moved[] {
  return records
    .find('inventories', owner, { where: { createdAt } })
    .map(({ type, inventoryMovements }) => ({ type, ...movedBy(type, inventoryMovements) }));
}

function sumByType(moved: readonly Moved[]): Moved[] {
  const types = new Map<string, Moved>();
  for (const { type, ...one } of moved) {
    const known = types.get(type) ?? { type, in: 0, out: 0, count: 0, amount: 0 };
    const sum = (name: keyof typeof one) => exact(known[name] + one[name]);
    types.set(type, { type, in: sum('in'), out: sum('out'), count: sum('count'), amount: sum('amount') });
  }
  return [...types.values()];
}

/** What has come and gone in a period, for the figures of the business. */
export async function movementsOf({ records, owner }: Pick<Call, 'records' | 'owner'>, period: Period) {
  const days = await records.eachDay('inventories', [owner], 'moved', period, (one, day) =>
    sumByType(movedOn(records, one, day)),
  );
  // A kind comes back once for each day it moved on, so 3 sold on one day and 4 on the next are
  // merged into 7.
  const types = sumByType(days.flat());
  // What goes from one warehouse to another is neither more nor less.
  const changed = types.filter(({ type }) => type !== InventoryType.TRANSFER);
  const [unitsIn, unitsOut] = [sumOf(changed, one => one.in), sumOf(changed, one => one.out)];
  return {
    unitsIn,
    unitsOut,
    netUnits: exact(unitsIn - unitsOut),
    typeCounts: types
      .filter(({ count }) => count)
      .sort((one, other) => other.amount - one.amount)
      .map(({ type, count, amount }) => ({ type, count, amount })),
  };
}
