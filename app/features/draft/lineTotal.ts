import { sumOf, toAmount } from '@/models/amounts';
import { ItemType } from '@/models/catalog/Item';
import { costOfLine } from '@/models/orders/OrderLine';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import { readDiscount } from '@/models/orders/saleTerms';
import { discountLines } from '@/models/orders/saleTotals';
import type { Discount } from '@/models/prices/Discount';

const unitsOf = (line: OrderProduct | ServiceItem) => ('quantity' in line ? Number(line.quantity ?? 1) : 1);

/**
 * What a line of the order in progress costs before taxes and discounts, as the server will reckon it. `getTotalPrice` is
 * for lines as the server gives them, whose price includes their modifiers.
 */
export const lineTotal = (line: OrderProduct | ServiceItem) =>
  costOfLine(toAmount(line.price), unitsOf(line), line.getModifierDetailsTotal());

/** What discounts for this line alone take off it. An appointment may consist of several parts. */
export function offLine(parts: readonly (OrderProduct | ServiceItem)[], discounts: readonly Discount[]): number {
  const lines = parts.map(part => ({
    key: discounts[0]?.lineKey ?? '',
    itemId: part.itemId,
    itemCategoryId: part.item?.itemCategoryId ?? null,
    price: toAmount(part.price),
    quantity: unitsOf(part),
    // Whoever buys credit pays what it is worth.
    isCredit: 'type' in part && (part.type === ItemType.GIFT_CARD || part.type === ItemType.RENEWAL),
  }));
  const off = discountLines({ lines, discounts: discounts.map(readDiscount) }, parts.map(lineTotal), price => price);
  return sumOf(off, amount => amount);
}
