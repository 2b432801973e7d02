import { sumOf, toAmount } from '@/models/amounts';
import { InventoryType } from '@/models/inventory/Inventory';
import { InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { InventoryStatsItem } from '@/models/inventory/InventoryStats';
import type { Call } from '../../rest/call';
import type { Period } from '../../rest/KeptDays';
import type { Answer } from '../../rest/who';
import { changesOf, exact, type Line } from './book';

/** What must be bought today fits on a page or two. */
const MOST = 50;
const WORST = ['out', 'critical', 'low'];

/** How well the shelves are filled. Without a minimum, only an empty one is too little. */
export const readStats: Answer = ({ records, owner }) => {
  const stock = new Map<number, number>();
  for (const [itemId, quantity] of records.fieldsOf('stocks', owner, ['itemId', 'quantity']))
    stock.set(itemId, exact((stock.get(itemId) ?? 0) + quantity));
  const tracked = records
    .fieldsOf('items', owner, ['id', 'name', 'sku', 'minStock', 'stockRecipe'], { where: { allowedStock: true } })
    .filter(([, , , , stockRecipe]) => !stockRecipe)
    .map(([id, name, sku, minStock]) =>
      new InventoryStatsItem().deserialize({ id, name, sku, minStock, currentStock: stock.get(id) ?? 0 }),
    );
  const isShort = ({ currentStock, minStock }: InventoryStatsItem) => toAmount(currentStock) <= toAmount(minStock);
  const rankOf = (item: InventoryStatsItem) => WORST.indexOf(item.getState());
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
  const amount = isOnce ? sums.out : type === InventoryType.SALE ? sums.out - sums.in : sums.in + sums.out;
  return { ...sums, count: counted.length, amount };
}

/** What has come and gone in a period, for the figures of the business. */
export function movementsOf({ records, owner }: Pick<Call, 'records' | 'owner'>, { from, to }: Period) {
  const types = new Map<string, { type: string; count: number; amount: number }>();
  const units = { in: 0, out: 0 };
  for (const { type, inventoryMovements } of records.find('inventories', owner, {
    where: { createdAt: { from, to } },
  })) {
    const moved = movedBy(type, inventoryMovements);
    const known = types.get(type) ?? { type, count: 0, amount: 0 };
    types.set(type, { type, count: known.count + moved.count, amount: exact(known.amount + moved.amount) });
    if (type === InventoryType.TRANSFER) continue;
    units.in += moved.in;
    units.out += moved.out;
  }
  return {
    unitsIn: exact(units.in),
    unitsOut: exact(units.out),
    netUnits: exact(units.in - units.out),
    typeCounts: [...types.values()].filter(({ count }) => count).sort((one, other) => other.amount - one.amount),
  };
}
