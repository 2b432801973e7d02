import { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { Coupon } from '@/models/prices/Coupon';
import type { Discount } from '@/models/prices/Discount';
import type { OrderManager } from '../order/OrderManager';

type Entries = readonly OrderDiscount[];

/** For one line of the order, where it is shown too. */
export const isLineDiscount = ({ discount }: OrderDiscount) => !!discount?.lineKey;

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

/** A discount for one line goes with it. */
export function dropDiscountsOfLostLines(manager: OrderManager) {
  const { relatedDiscounts, services, products } = manager;
  const names = [...services.map(({ reference }) => reference), ...products.map(line => line.orderReference)];
  const kept = relatedDiscounts.filter(({ discount }) => !discount?.lineKey || names.includes(discount.lineKey));
  if (kept.length < relatedDiscounts.length) manager.setRelatedDiscounts(kept);
}
