import { assignedDiscounts, linesWithin } from '@/models/orders/saleTerms';
import type { SaleLine } from '@/models/orders/saleTotals';
import type { Call } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { OrderDraft } from './sale';
import { couponOf } from './soldCoupons';

type Fields = Record<string, any>;

interface AppliedDiscount {
  /** As the order lists it. */
  entry: Fields;
  /** What it takes off. */
  terms: Fields;
  /** From which lines alone. */
  keys?: string[];
}

const TOLD = 'told-codes';

/** Customers may use the coupons whose codes they have told, in this order or before. */
export function noteToldCode({ records, owner, caller }: Call, coupon: Row) {
  const told = { userId: caller.user.id, couponId: coupon.id };
  if (!records.list(TOLD, owner, told).length) records.insert(TOLD, owner, told);
}

/** Whether she has told the code of this coupon. */
export const hasToldCode = (records: Records, owner: OwnerPath, userId: number, couponId: number) =>
  records.list(TOLD, owner, { userId, couponId }).length > 0;

/**
 * The discounts of an order: those that come by themselves, and of the ones chosen at the sale those that exist. Their
 * terms are the catalog's; only staff chooses discounts, or makes one up on the spot.
 */
export function discountsOf(
  records: Records,
  owner: OwnerPath,
  { record, saved, customerId }: OrderDraft,
  lines: readonly SaleLine[],
): AppliedDiscount[] {
  const now = clockOf(records, owner).shown();
  const byStaff = customerId === null;
  const catalog = records.list('discounts', owner);
  const discountOf = (id: unknown): Row | null => catalog.find(one => one.id === id) ?? null;
  const excluded: number[] = (byStaff && record.excludedDiscountIds) || [];
  const known: Fields[] = saved?.order.relatedDiscounts ?? [];

  const assigned = assignedDiscounts(catalog, excluded, now, lines).map(discount => {
    const within = linesWithin(discount, lines, now);
    const keys = within.length < lines.length ? within.map(({ key }) => key) : undefined;
    return { entry: { discountId: discount.id, discount }, terms: discount, keys };
  });

  /** What staff has given stays when the customer changes her order. */
  const mayUse = ({ couponId, discountId, loyaltyRewardId, id }: Fields) => {
    if (byStaff) return true;
    if (couponId) return hasToldCode(records, owner, customerId, couponId);
    const isSame = (one: Fields) =>
      one.id === id && one.discountId === discountId && one.loyaltyRewardId === loyaltyRewardId;
    return !!id && known.some(isSame);
  };

  /** Nobody gets half the price off twice with one coupon, nor a customer with what staff gave her once. */
  const isFirst = (sent: Fields, at: number, all: Fields[]) => {
    const isSame = (one: Fields) =>
      sent.couponId ? one.couponId === sent.couponId : one === sent || (!byStaff && one.id === sent.id);
    return all.findIndex(isSame) === at;
  };

  const wanted: Fields[] = (record.relatedDiscounts ?? []).filter(mayUse).filter(isFirst);
  const chosen = wanted.flatMap((sent): AppliedDiscount[] => {
    const { couponId, discountId, loyaltyRewardId } = sent;
    // The terms that were agreed hold, whatever a customer sends along.
    const discount = byStaff ? sent.discount : known.find(one => one.id === sent.id)?.discount;
    const kept = { id: sent.id, platformCardId: sent.platformCardId ?? null };
    if (couponId) {
      const coupon = couponOf(records, owner, couponId);
      const terms = coupon?.type === 'order' ? (coupon.discount ?? discountOf(coupon.discountId)) : null;
      return terms ? [{ entry: { ...kept, couponId, coupon: { ...coupon, discount: terms } }, terms }] : [];
    }
    if (loyaltyRewardId) {
      const loyaltyReward = records.getOwn(owner, 'loyalty-rewards', loyaltyRewardId);
      const terms = discountOf(loyaltyReward?.discountId);
      return terms ? [{ entry: { ...kept, loyaltyRewardId, loyaltyReward, discount: terms }, terms }] : [];
    }
    if (discountId) {
      const listed = discountOf(discountId);
      if (!listed || listed.type === 'assign') return [];
      const terms = { ...listed, lineKey: discount?.lineKey ?? null };
      return [{ entry: { ...kept, discountId, discount: terms }, terms }];
    }
    return discount ? [{ entry: { ...kept, discount }, terms: discount }] : [];
  });
  return [...assigned, ...chosen];
}
