/*
 * Reads and writes discounts and coupons of a user or business through the calls inherited from
 * ApiCore. A method builds an address from ids or codes, sends a record cut down to named fields
 * when it creates or updates, and hands over a reader that turns the answer into Discount or
 * Coupon models. The owner's discount list is read with a label as `keep`, and creating, updating
 * or deleting a discount names the same label as `changes`. The two sides match only while both
 * build that label through discountsOf; coupon calls carry none.
 */
import { writeDay } from '@/foundation/format/readDate';
import { buildQueryString } from '@/foundation/requests';
import { Coupon, type CouponType } from '@/models/prices/Coupon';
import { Discount } from '@/models/prices/Discount';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, one } from './core/answers';
import { pick } from './core/wire';
import { url } from './urls/discounts';

/**
 * Nothing but the fields named here travels, so a new field of a discount or its details is not
 * saved until it is listed. The two days go through writeDay instead of being picked, and missing
 * details are sent as an empty list.
 */
const discountRecord = (discount: Discount) => ({
  ...pick(discount, 'name', 'type', 'value', 'rate', 'days', 'dayStartHour', 'dayEndHour', 'scheduled', 'general'),
  startedAt: writeDay(discount.startedAt),
  endedAt: writeDay(discount.endedAt),
  details: (discount.details ?? []).map(detail =>
    pick(detail, 'itemId', 'itemCategoryId', 'type', 'value', 'rate', 'quantity', 'applyAll'),
  ),
});

/**
 * The id is not among these fields, so an update names its coupon through the address alone.
 */
const couponRecord = (coupon: Coupon) =>
  pick(coupon, 'name', 'discountId', 'subscriptionId', 'type', 'behavior', 'code', 'maxUse', 'maxUserUse', 'trialDays');

const readDiscounts = list(Discount, 'discounts');
const readCoupons = list(Coupon, 'coupons');

/**
 * Business 12 gives `discounts 12`; a null or zero id gives `discounts own`.
 */
const discountsOf = (businessId: Id) => `discounts ${businessId || 'own'}`;

/** What a user or business takes off its prices, and the codes that grant it. */
export class DiscountsApi extends ApiCore {
  retrieveDiscounts(userId: Id, businessId: Id) {
    const keep = discountsOf(businessId);
    return this.get(atOwner(url.ITEM_USER_DISCOUNT_RETRIEVE, { userId, businessId }), readDiscounts, { keep });
  }

  retrieveDiscountsPublic(userCode: Code, businessCode: Code) {
    // Found by codes instead of ids and read without a label, so the writes below do not refer to
    // this list.
    return this.get(atOwner(url.ITEM_USER_DISCOUNT_RETRIEVE_PUBLIC, { userCode, businessCode }), readDiscounts);
  }

  retrieveDiscount(userId: Id, businessId: Id, discountId: Id) {
    return this.get(atOwner(url.ITEM_USER_DISCOUNT_GET, { userId, businessId, discountId }), one(Discount));
  }

  createDiscount(userId: Id, businessId: Id, discount: Discount) {
    const address = atOwner(url.ITEM_USER_DISCOUNT_CREATE, { userId, businessId });
    return this.post(address, discountRecord(discount), one(Discount), { changes: discountsOf(businessId) });
  }

  updateDiscount(userId: Id, businessId: Id, discountId: Id, discount: Discount) {
    const address = atOwner(url.ITEM_USER_DISCOUNT_UPDATE, { userId, businessId, discountId });
    return this.put(address, discountRecord(discount), one(Discount), { changes: discountsOf(businessId) });
  }

  deleteDiscount(userId: Id, businessId: Id, discountId: Id) {
    const address = atOwner(url.ITEM_USER_DISCOUNT_DELETE, { userId, businessId, discountId });
    return this.delete(address, one(Discount), { changes: discountsOf(businessId) });
  }

  // Coupons ------------------------------------------------------------------------------------------------------------

  retrieveCoupons(userId: Id, businessId: Id) {
    return this.get(atOwner(url.ITEM_USER_COUPON_RETRIEVE, { userId, businessId }), readCoupons);
  }

  retrieveCouponsPublic(userCode: Code, businessCode: Code) {
    return this.get(atOwner(url.ITEM_USER_COUPON_RETRIEVE_PUBLIC, { userCode, businessCode }), readCoupons);
  }

  retrieveOrderCoupons(userId: Id, orderId: Id) {
    // The order stands in for the business here, hence `at` with just the user and the order.
    return this.get(at(url.ITEM_USER_ORDER_COUPON_RETRIEVE, { userId, orderId }), readCoupons);
  }

  retrieveCoupon(userId: Id, businessId: Id, couponId: Id) {
    return this.get(atOwner(url.ITEM_USER_COUPON_GET, { userId, businessId, couponId }), one(Coupon));
  }

  retrieveCouponFromCode(userId: Id, businessId: Id, code: string, type: CouponType, subscriptionId: Id = null) {
    // A subscription left out is still passed on, as null.
    const address = atOwner(url.ITEM_USER_COUPON_CODE_GET, { userId, businessId, code, type, subscriptionId });
    return this.get(address, one(Coupon));
  }

  retrieveCouponFromCodePublic(
    userCode: Code,
    businessCode: Code,
    code: string,
    type: CouponType,
    subscriptionId: Id = null,
  ) {
    // Unlike the call above, the coupon's code, type and subscription go into the query, and the
    // address holds nothing but the two owner codes.
    const query = buildQueryString({ code, type, subscriptionId });
    return this.get(atOwner(url.ITEM_USER_COUPON_CODE_GET_PUBLIC, { userCode, businessCode }), one(Coupon), { query });
  }

  createCoupon(userId: Id, businessId: Id, coupon: Coupon) {
    return this.post(atOwner(url.ITEM_USER_COUPON_CREATE, { userId, businessId }), couponRecord(coupon), one(Coupon));
  }

  updateCoupon(userId: Id, businessId: Id, couponId: Id, coupon: Coupon) {
    const address = atOwner(url.ITEM_USER_COUPON_UPDATE, { userId, businessId, couponId });
    return this.put(address, couponRecord(coupon), one(Coupon));
  }

  deleteCoupon(userId: Id, businessId: Id, couponId: Id) {
    return this.delete(atOwner(url.ITEM_USER_COUPON_DELETE, { userId, businessId, couponId }), one(Coupon));
  }
}
