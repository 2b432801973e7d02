import { ItemManager } from '@/features/draft/caches/ItemManager';
import { comesInPieces, measureOf, stockUnitOf, toStock, usualUnitOf } from '@/features/inventory/stockQuantity';
import { getUnitSign } from '@/foundation/captions/units';
import { error } from '@/foundation/logs/errors';
import { toAmount } from '@/models/amounts';
import type { Item } from '@/models/catalog/Item';
import { ItemMeasure } from '@/models/catalog/ItemUnits';
import type { Expense, ExpenseLine } from '@/models/documents/Expense';

// In what the lines of a bill count. Goods that come in pieces of a known size are counted, all others weighed or measured.

/** What a line's item has cost the last time. That is kept for a unit of the stock, as a kilogram, and without taxes. */
export const knownCost = (item: Item | null | undefined) =>
  item ? Number((toAmount(item.cost) * toStock(1, usualUnitOf(item), item)).toFixed(4)) : 0;

/** What stands behind the quantity: "kg". Pieces need no word. */
export function unitOfLine({ itemId }: Pick<ExpenseLine, 'itemId'>): string {
  const item = ItemManager.getInstance().retrieveItem(itemId);
  const isCounted = !item || measureOf(item) === ItemMeasure.GENERAL || comesInPieces(item);
  return isCounted ? '' : getUnitSign(stockUnitOf(item));
}

/** Reads the items of a bill that nobody has looked at on this device. Without them its lines have no units. */
export const loadItemsOf = ({ items }: Expense) =>
  ItemManager.getInstance()
    .ensureItems((items ?? []).flatMap(({ itemId }) => itemId ?? []))
    .catch(failure => error('lineUnits/loadItemsOf', failure));
