import { sumOf, toAmount } from '@/models/amounts';
import { Coupon, CouponBehavior } from '@/models/prices/Coupon';
import { Refusal } from '../../http';
import { randomCode } from '../../rest/codes';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import type { Resource } from '../../rest/resources';
import { hasUsedGiftCards, MOST, unitsKept, used } from './giftCards';
import { isBegun } from './lines';

// An item may sell a coupon. Whoever buys it gets one of her own, with a code that nobody else has.

const SOLD = 'sold-coupons';

export const soldCoupons: Resource = {
  model: Coupon,
  list: 'coupons',
  unnamed: true,
  readOnly: true,
  secret: true,
  links: ['sourceOrderId', 'code'],
};

// Codes ----------------------------------------------------------------------------------------------------------------

const CODE_LENGTH = 8;

/** People write it in small letters, or in groups as it is printed. */
const asPrinted = (code: unknown) => String(code).toUpperCase().replace(/\s/g, '');

/** She has it for as long as her order stands and is paid. */
function isGood(records: Records, { sourceOrderId }: Row) {
  const order = records.get('orders', sourceOrderId);
  return !!order && order.paymentStatus === 'completed' && !order.isGivenBack && isBegun(order);
}

/** The coupon of a code: one that the shop gives out, or that somebody has bought. */
export function findCoupon(records: Records, owner: OwnerPath, told: unknown): Row | undefined {
  const code = asPrinted(told);
  return (
    records.list('coupons', owner).find(one => one.code && asPrinted(one.code) === code) ??
    records.list(SOLD, owner, { code }).find(one => isGood(records, one))
  );
}

/** By its number, for what it is put on. */
export function couponOf(records: Records, owner: OwnerPath, id: unknown): Row | null {
  const sold = records.getOwn(owner, SOLD, id);
  return sold ? (isGood(records, sold) ? sold : null) : records.getOwn(owner, 'coupons', id);
}

export function newCode(records: Records, owner: OwnerPath): string {
  const code = randomCode(CODE_LENGTH);
  return findCoupon(records, owner, code) ? newCode(records, owner) : code;
}

// Selling --------------------------------------------------------------------------------------------------------------

export const couponsSoldWith = (records: Records, orderId: number) =>
  records.list(SOLD, null, { sourceOrderId: orderId });

const usesOf = (records: Records, { id: couponId }: Row) => records.list('coupon-uses', null, { couponId }).length;

/** Money goes back for gift cards and coupons only while nobody has used them. */
export function requireUnused(records: Records, orderId: number) {
  const hasUsedCoupons = couponsSoldWith(records, orderId).some(coupon => usesOf(records, coupon) > 0);
  if (hasUsedCoupons || hasUsedGiftCards(records, orderId)) throw used();
}

/** It keeps the terms with which it was bought, and is good as often as one customer may use what was for sale. */
function insertSold(records: Records, owner: OwnerPath, order: Row, itemId: number) {
  const listed = records.getOwn(owner, 'coupons', records.getOwn(owner, 'items', itemId)?.couponId);
  if (!listed) return;
  const { name, type, discountId, subscriptionId, trialDays, maxUserUse } = listed;
  records.insert(SOLD, owner, {
    ...ownerFields(owner),
    ...{ name, type, discountId, subscriptionId, trialDays },
    behavior: CouponBehavior.GENERATED,
    code: newCode(records, owner),
    maxUse: toAmount(maxUserUse) || 1,
    maxUserUse: 0,
    discount: records.getOwn(owner, 'discounts', discountId),
    sourceOrderId: order.id,
    sourceItemId: itemId,
    createdAt: new Date().toISOString(),
  });
}

/** A paid order has as many coupons as it has sold. One that was used does not come back. */
export function syncSoldCoupons(records: Records, owner: OwnerPath, order: Row, isKept: boolean) {
  if (!isKept) return;
  const issued = couponsSoldWith(records, order.id);
  const lines = ((order.products ?? []) as Row[]).filter(({ type, itemId }) => type === 'coupon' && itemId);
  if (!issued.length && !lines.length) return;
  const unitsOf = unitsKept(records, order);
  const wanted = new Map<number, number>();
  for (const line of lines) wanted.set(line.itemId, (wanted.get(line.itemId) ?? 0) + unitsOf(line));
  if (sumOf([...wanted.values()], units => units) > MOST)
    throw new Refusal(400, 'order/too_many', 'That is too many coupons for one order', { most: MOST });
  const counted = issued.map(coupon => ({ coupon, uses: usesOf(records, coupon) }));
  for (const { coupon, uses } of counted.sort((one, other) => other.uses - one.uses)) {
    const left = wanted.get(coupon.sourceItemId) ?? 0;
    if (left) wanted.set(coupon.sourceItemId, left - 1);
    else if (uses) throw used();
    else records.remove(coupon.id);
  }
  for (const [itemId, units] of wanted)
    for (let unit = 0; unit < units; unit++) insertSold(records, owner, order, itemId);
}

/** As the order's page and its paper show them, beside gift cards. */
export const cardsOfCoupons = (records: Records, order: Row): Row[] =>
  couponsSoldWith(records, order.id).map(coupon => {
    const { id, businessId = null, code, name: label, maxUse, sourceOrderId, createdAt } = coupon;
    const isLeft = isGood(records, coupon) && usesOf(records, coupon) < maxUse;
    const status = isLeft ? 'active' : 'inactive';
    return { id, type: 'coupon', status, businessId, code, cardNumber: code, label, sourceOrderId, createdAt } as Row;
  });
