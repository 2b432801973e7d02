import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { toAmount } from '@/models/amounts';
import { Refusal } from '../../http';
import type { OwnerPath, Records, Row } from '../../rest/records';

/** Refuses a coupon that was used as often as it may be, by all or by this customer. */
export function requireUsesLeft(
  { maxUse, maxUserUse }: Record<string, any>,
  uses: readonly Row[],
  isHers: (use: Row) => unknown,
) {
  const isOver = (count: number, limit: unknown) => toAmount(limit) > 0 && count >= toAmount(limit);
  if (isOver(uses.length, maxUse) || isOver(uses.filter(isHers).length, maxUserUse))
    throw new Refusal(409, ErrorReferences.ITEM_DISCOUNT_MAX_REACHED, 'The coupon has been used up');
}

/** Counts each coupon once for its order, and refuses those that were used as often as they may be. */
export function requireCouponUses(
  records: Records,
  owner: OwnerPath,
  order: Row,
  relatedDiscounts: Record<string, any>[],
) {
  const wanted = relatedDiscounts.flatMap(({ coupon }) => (coupon ? [coupon] : []));
  const before = records.list('coupon-uses', null, { orderId: order.id });
  for (const use of before) if (!wanted.some(coupon => coupon.id === use.couponId)) records.remove(use.id);
  for (const coupon of wanted) {
    const couponId = coupon.id;
    if (before.some(use => use.couponId === couponId)) continue;
    // Whoever orders for herself is known by her account alone.
    const { requestCustomerId: customerId = null, requestUserId: userId = null } = order;
    requireUsesLeft(
      coupon,
      records.list('coupon-uses', owner, { couponId }),
      use => (customerId && use.customerId === customerId) || (userId && use.userId === userId),
    );
    records.insert('coupon-uses', owner, { couponId, orderId: order.id, customerId, userId });
  }
}
