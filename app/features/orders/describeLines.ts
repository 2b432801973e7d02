import { lineTotal } from '@/features/draft/lineTotal';
import { linesWithDiscount } from '@/features/draft/orderDiscounts';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { sumOf } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';

/** A line of an order as somebody reads it who pays for it. */
export interface DescribedLine {
  key: string;
  quantity: number;
  picture: string | null | undefined;
  name: string;
  /** What was chosen, and what was taken off, as by a membership. */
  choices: string[];
  amount: number | null;
}

/** The bill of one guest may hold several shares of a line: the second one is told from the first. */
const tellApart = (lines: DescribedLine[]) => {
  const counts = new Map<string, number>();
  return lines.map(line => {
    const count = counts.get(line.key) ?? 0;
    counts.set(line.key, count + 1);
    return count ? { ...line, key: `${line.key}/${count}` } : line;
  });
};

/** Discounts that were given for this line, or that are limited to what it sells. */
export const discountsOf = ({ relatedDiscounts }: Order, line: OrderProduct) =>
  (relatedDiscounts ?? []).flatMap(({ discount }) => {
    if (!discount) return [];
    if (discount.lineKey) return [line.orderReference, line.reference].includes(discount.lineKey) ? [discount] : [];
    const isLimited = discount.general !== true && !!discount.details?.length;
    return isLimited && linesWithDiscount(discount, [line]).length ? [discount] : [];
  });

/** Those of an order in progress do not say yet what they cost with their choices. */
export const describeLines = (order: Order, isInProgress = false): DescribedLine[] =>
  tellApart([
    ...(order.services ?? []).map(one => ({
      key: `s${one.reference ?? one.id}`,
      quantity: 1,
      picture: one.serviceItems?.[0]?.resourceUrl,
      name: one.getDisplayName(),
      choices: (one.serviceItems ?? []).map(item => item.getModifiersText()).filter(Boolean),
      amount: isInProgress ? sumOf(one.serviceItems, lineTotal) : one.total,
    })),
    ...(order.products ?? []).map(one => ({
      key: `p${one.orderReference ?? one.id}`,
      quantity: one.quantity ?? 1,
      picture: one.resourceUrl,
      name: one.getName(),
      choices: [
        one.getModifiersText(),
        ...discountsOf(order, one).map(discount => describeDiscount(discount, order.currency)),
      ].filter(Boolean),
      amount: isInProgress ? lineTotal(one) : one.getTotalPrice(),
    })),
  ]);
