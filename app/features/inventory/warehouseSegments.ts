/*
 * Adds up stock lines per warehouse into one labelled sum each, largest first.
 */
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import type { Stock } from '@/models/inventory/Stock';

const texts = textsOf(inventoryRecords);

type Source = Pick<Stock, 'warehouseId' | 'quantity'> & { warehouse: { name: string | null } | null };

/** How an item is spread over the warehouses, the fullest first. */
export function buildWarehouseSegments(lines: readonly Source[]): { label: string; quantity: number }[] {
  const groups = new Map<number, Source[]>();
  // A line without a warehouse counts nowhere. Lines of 5 and 2 in warehouse 7 and one of 4 in
  // warehouse 9 end as sums of 7 and 4.
  for (const line of lines)
    if (line.warehouseId !== null) groups.set(line.warehouseId, [...(groups.get(line.warehouseId) ?? []), line]);
  // A group is made together with its first line, so group[0] exists.
  return [...groups.values()]
    .map(group => ({
      label: group[0].warehouse?.name || texts.inventory_select_warehouse,
      quantity: sumOf(group, ({ quantity }) => quantity),
    }))
    .sort((one, other) => other.quantity - one.quantity);
}
