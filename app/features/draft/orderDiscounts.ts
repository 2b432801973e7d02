import { nowInShop, shownInShop } from '@/foundation/format/shopDays';
import { toAmount } from '@/models/amounts';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderLine } from '@/models/orders/OrderLine';
import { concerns, linesWithin } from '@/models/orders/saleTerms';
import type { Coupon } from '@/models/prices/Coupon';
import { type Discount, DiscountType } from '@/models/prices/Discount';
import type { OrderInProgress } from './OrderInProgress';
import { setRelatedDiscounts } from './orderTotals';

type Entries = readonly OrderDiscount[];
type SoldLine = OrderLine & { itemCategoryId?: number | null; createdAt?: Date | null };

// What the cashier gives and takes back --------------------------------------------------------------------------------

const isSame = (one: Discount, other: Discount | null) =>
  one.id !== null && other?.id === one.id && (other.lineKey ?? null) === (one.lineKey ?? null);

export const withCoupon = (entries: Entries, coupon: Coupon): OrderDiscount[] =>
  entries.some(entry => entry.coupon?.id === coupon.id)
    ? [...entries]
    : [...entries, new OrderDiscount().loadFromCoupon(coupon)];

export const withoutCoupon = (entries: Entries, coupon: Coupon): OrderDiscount[] =>
  entries.filter(entry => entry.coupon?.id !== coupon.id);

/** Once for each line, or once for the order; one typed at the counter has no id and is added every time. */
export const withDiscount = (entries: Entries, discount: Discount): OrderDiscount[] =>
  entries.some(entry => isSame(discount, entry.discount))
    ? [...entries]
    : [...entries, new OrderDiscount().loadFromDiscount(discount)];

export const withoutDiscount = (entries: Entries, discount: Discount): OrderDiscount[] =>
  entries.filter(entry => !!entry.coupon || (entry.discount !== discount && !isSame(discount, entry.discount)));

/** The lines of an order off which a discount takes something; one for a happy hour is for what was ordered then. */
export function linesWithDiscount(discount: Discount, lines: readonly SoldLine[]): SoldLine[] {
  const isAutomatic = discount.type === DiscountType.ASSIGN;
  const now = nowInShop();
  return lines.filter(({ itemId, item, itemCategoryId, createdAt }) => {
    const addedAt = createdAt ? shownInShop(createdAt) : undefined;
    const sold = [{ itemId, itemCategoryId: item?.itemCategoryId ?? itemCategoryId ?? null, addedAt }];
    return concerns(discount, isAutomatic ? linesWithin(discount, sold, now) : sold);
  });
}

// For one line of the order alone, which the discount names by its reference ---------------------------------------------

const lineOf = ({ discount }: OrderDiscount) => discount?.lineKey || null;
export const isLineDiscount = (entry: OrderDiscount) => lineOf(entry) !== null;

export const discountsOfLine = (entries: Entries | null | undefined, reference: string | null): Discount[] =>
  (entries ?? []).flatMap(entry => (reference && lineOf(entry) === reference ? entry.discount! : []));

/** It goes with its line. */
export function dropDiscountsOfLostLines(draft: OrderInProgress) {
  const { relatedDiscounts, services, products } = draft;
  const names = [...services.map(({ reference }) => reference), ...products.map(line => line.orderReference)];
  const kept = relatedDiscounts.filter(entry => !isLineDiscount(entry) || names.includes(lineOf(entry)));
  if (kept.length < relatedDiscounts.length) setRelatedDiscounts(draft, kept);
}

/** Units that get lines of their own keep the percentage of the line they came from. An amount is taken off once. */
export function passDiscountsOn(draft: OrderInProgress, from: string | null, to: readonly (string | null)[]) {
  const hasRate = (discount: Discount) =>
    [discount, ...(discount.details ?? [])].some(({ rate }) => toAmount(rate) > 0);
  const shared = discountsOfLine(draft.relatedDiscounts, from).filter(hasRate);
  const passed = to.flatMap(lineKey =>
    shared.map(discount => new OrderDiscount().loadFromDiscount(discount.copyWith({ lineKey, value: 0 }))),
  );
  if (passed.length) setRelatedDiscounts(draft, [...draft.relatedDiscounts, ...passed]);
}
