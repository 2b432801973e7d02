import { sumOf, toAmount } from '@/models/amounts';
import { CostMethod } from '@/models/catalog/Item';
import { InventoryType } from '@/models/inventory/Inventory';
import type { OwnerPath, Records } from '../../rest/records';
import type { Line } from './book';

/**
 * What a unit of an item's stock has cost when it was bought: all purchases together, or the last one. Those without a
 * price say nothing; null where there is none.
 */
export function purchaseCost(records: Records, owner: OwnerPath, itemId: number, method: unknown): number | null {
  const lines = records
    .find('inventories', owner, {
      where: { type: InventoryType.PURCHASE, 'inventoryMovements[].itemId': itemId },
      order: 'createdAt',
    })
    .flatMap(({ inventoryMovements }) => inventoryMovements as Line[])
    .filter(line => line.itemId === itemId && toAmount(line.cost) > 0);
  if (!lines.length) return null;
  if (method === CostMethod.LAST) return toAmount(lines.at(-1)!.cost);
  const bought = sumOf(lines, line => line.quantity);
  return Number((sumOf(lines, line => toAmount(line.cost) * toAmount(line.quantity)) / bought).toPrecision(12));
}
