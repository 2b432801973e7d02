/*
 * Keeps a list of goods refunded without a sale in step with a picker that counts only returned
 * units. The lines go to the picker through toProducts, its answer is merged with the earlier
 * lines by readChosen, and stepLine changes a single count. The given lists stay unaltered: a new
 * one comes back each time, without lines that have no units left.
 */
import { toAmount } from '@/models/amounts';
import type { Item } from '@/models/catalog/Item';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { RefundInventoryType } from '@/models/orders/OrderRefund';
import { countUnits, noQuantities, type Quantities, stepQuantity } from './quantities';

/** Goods that come back without their sale. */
export interface LooseLine {
  item: Item;
  quantities: Quantities;
}

/**
 * Ids are compared as numbers, so '7' matches 7, while a missing id becomes NaN and matches
 * nothing.
 */
const isSame = (one: Item, id: unknown) => Number(one.id) === Number(id);

/** The picker counts what goes back to stock, and knows nothing of what is written off. */
export function readChosen(products: readonly OrderProduct[], before: readonly LooseLine[]): LooseLine[] {
  // A product may come without its item; the earlier line with the same id then supplies it, and
  // without either the product is dropped.
  const chosen = products.flatMap(({ item: own, itemId, quantity }) => {
    const known = before.find(({ item }) => isSame(item, own?.id ?? itemId));
    const item = own ?? known?.item;
    const returned = toAmount(quantity);
    if (!item?.id || item.supportUnreferencedRefund !== true || returned <= 0) return [];
    return [{ item, quantities: { ...(known?.quantities ?? noQuantities), [RefundInventoryType.RETURN]: returned } }];
  });
  // Lines the picker no longer names lose their returned units but keep those written off: 2 and 1
  // become 0 and 1, while 2 and 0 disappear.
  const writtenOff = before
    .filter(line => !chosen.some(({ item }) => isSame(item, line.item.id)))
    .map(line => ({ ...line, quantities: { ...line.quantities, [RefundInventoryType.RETURN]: 0 } }))
    .filter(({ quantities }) => countUnits(quantities) > 0);
  return [...writtenOff, ...chosen];
}

/** What the picker shows as chosen. */
export const toProducts = (lines: readonly LooseLine[]) =>
  lines
    .filter(({ quantities }) => quantities[RefundInventoryType.RETURN] > 0)
    .map(({ item, quantities }) =>
      new OrderProduct().loadFromItem(item).copyWith({ quantity: quantities[RefundInventoryType.RETURN] }),
    );

/** A line of which nothing is left disappears. */
export const stepLine = (lines: readonly LooseLine[], item: Item, kind: RefundInventoryType, step: number) =>
  lines
    .map(line => (line.item === item ? { ...line, quantities: stepQuantity(line.quantities, kind, step) } : line))
    .filter(({ quantities }) => countUnits(quantities) > 0);
