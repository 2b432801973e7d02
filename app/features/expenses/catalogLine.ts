import { type Item, isCounted } from '@/models/catalog/Item';
import type { Warehouse } from '@/models/inventory/Warehouse';

/** What the line of a bill says of an item of the catalog. What is counted goes to this place. */
export function aboutItem(item: Item | null | undefined, place: Warehouse | null) {
  const isKept = isCounted(item);
  return {
    ...{ type: item?.type ?? 'product', addedToCatalog: !!item, allowedStock: isKept },
    ...{ trackInventory: isKept && !!place, warehouseId: isKept ? (place?.id ?? null) : null },
  };
}
