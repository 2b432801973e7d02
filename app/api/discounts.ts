import { writeDay } from '@/foundation/format/readDate';
import { buildQueryString } from '@/foundation/requests';
import { Coupon, type CouponType } from '@/models/prices/Coupon';
import { Discount } from '@/models/prices/Discount';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { list, one } from './core/answers';

const discountRecord = (discount: Discount) => ({
  name: discount.name,
  type: discount.type,
  value: discount.value,
  rate: discount.rate,
  startedAt: writeDay(discount.startedAt),
  endedAt: writeDay(discount.endedAt),
  days: discount.days,
  dayStartHour: discount.dayStartHour,
  dayEndHour: discount.dayEndHour,
  scheduled: discount.scheduled,
  general: discount.general,
  details: (discount.details ?? []).map(({ itemId, itemCategoryId, type, value, rate, quantity, applyAll }) => ({
    itemId,
    itemCategoryId,
    type,
    value,
    rate,
    quantity,
    applyAll,
  })),
});

const couponRecord = (coupon: Coupon) => ({
  name: coupon.name,
  discountId: coupon.discountId,
  subscriptionId: coupon.subscriptionId,
  type: coupon.type,
  behavior: coupon.behavior,
  code: coupon.code,
  maxUse: coupon.maxUse,
  maxUserUse: coupon.maxUserUse,
  trialDays: coupon.trialDays,
});

const readDiscounts = list(Discount, 'discounts');
const readCoupons = list(Coupon, 'coupons');

/** What a user or business takes off its prices, and the codes that grant it. */
export class DiscountsApi extends ApiCore {
  retrieveDiscounts(userId: Id, businessId: Id) {
    const key = userId ? 'ITEM_USER_DISCOUNT_RETRIEVE' : 'ITEM_BUSINESS_DISCOUNT_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, readDiscounts);
  }

  retrieveDiscountsPublic(userCode: Code, businessCode: Code) {
    const key = userCode ? 'ITEM_USER_DISCOUNT_RETRIEVE_PUBLIC' : 'ITEM_BUSINESS_DISCOUNT_RETRIEVE_PUBLIC';
    return this.call(key, { userCode, businessCode }, {}, readDiscounts);
  }

  retrieveDiscount(userId: Id, businessId: Id, discountId: Id) {
    const key = userId ? 'ITEM_USER_DISCOUNT_GET' : 'ITEM_BUSINESS_DISCOUNT_GET';
    return this.call(key, { userId, businessId, discountId }, {}, one(Discount));
  }

  createDiscount(userId: Id, businessId: Id, discount: Discount) {
    const key = userId ? 'ITEM_USER_DISCOUNT_CREATE' : 'ITEM_BUSINESS_DISCOUNT_CREATE';
    const call = { method: 'POST', body: discountRecord(discount) } as const;
    return this.call(key, { userId, businessId }, call, one(Discount));
  }

  updateDiscount(userId: Id, businessId: Id, discountId: Id, discount: Discount) {
    const key = userId ? 'ITEM_USER_DISCOUNT_UPDATE' : 'ITEM_BUSINESS_DISCOUNT_UPDATE';
    const call = { method: 'PUT', body: discountRecord(discount) } as const;
    return this.call(key, { userId, businessId, discountId }, call, one(Discount));
  }

  deleteDiscount(userId: Id, businessId: Id, discountId: Id) {
    const key = userId ? 'ITEM_USER_DISCOUNT_DELETE' : 'ITEM_BUSINESS_DISCOUNT_DELETE';
    return this.call(key, { userId, businessId, discountId }, { method: 'DELETE' }, one(Discount));
  }

  // Coupons ------------------------------------------------------------------------------------------------------------

  retrieveCoupons(userId: Id, businessId: Id) {
    const key = userId ? 'ITEM_USER_COUPON_RETRIEVE' : 'ITEM_BUSINESS_COUPON_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, readCoupons);
  }

  retrieveCouponsPublic(userCode: Code, businessCode: Code) {
    const key = userCode ? 'ITEM_USER_COUPON_RETRIEVE_PUBLIC' : 'ITEM_BUSINESS_COUPON_RETRIEVE_PUBLIC';
    return this.call(key, { userCode, businessCode }, {}, readCoupons);
  }

  retrieveOrderCoupons(userId: Id, orderId: Id) {
    return this.call('ITEM_USER_ORDER_COUPON_RETRIEVE', { userId, orderId }, {}, readCoupons);
  }

  retrieveCoupon(userId: Id, businessId: Id, couponId: Id) {
    const key = userId ? 'ITEM_USER_COUPON_GET' : 'ITEM_BUSINESS_COUPON_GET';
    return this.call(key, { userId, businessId, couponId }, {}, one(Coupon));
  }

  retrieveCouponFromCode(userId: Id, businessId: Id, code: string, type: CouponType, subscriptionId: Id = null) {
    const key = userId ? 'ITEM_USER_COUPON_CODE_GET' : 'ITEM_BUSINESS_COUPON_CODE_GET';
    return this.call(key, { userId, businessId, code, type, subscriptionId }, {}, one(Coupon));
  }

  retrieveCouponFromCodePublic(
    userCode: Code,
    businessCode: Code,
    code: string,
    type: CouponType,
    subscriptionId: Id = null,
  ) {
    const key = userCode ? 'ITEM_USER_COUPON_CODE_GET_PUBLIC' : 'ITEM_BUSINESS_COUPON_CODE_GET_PUBLIC';
    const query = buildQueryString({ code, type, subscriptionId });
    return this.call(key, { userCode, businessCode }, { query }, one(Coupon));
  }

  createCoupon(userId: Id, businessId: Id, coupon: Coupon) {
    const key = userId ? 'ITEM_USER_COUPON_CREATE' : 'ITEM_BUSINESS_COUPON_CREATE';
    const call = { method: 'POST', body: couponRecord(coupon) } as const;
    return this.call(key, { userId, businessId }, call, one(Coupon));
  }

  updateCoupon(userId: Id, businessId: Id, couponId: Id, coupon: Coupon) {
    const key = userId ? 'ITEM_USER_COUPON_UPDATE' : 'ITEM_BUSINESS_COUPON_UPDATE';
    const call = { method: 'PUT', body: couponRecord(coupon) } as const;
    return this.call(key, { userId, businessId, couponId }, call, one(Coupon));
  }

  deleteCoupon(userId: Id, businessId: Id, couponId: Id) {
    const key = userId ? 'ITEM_USER_COUPON_DELETE' : 'ITEM_BUSINESS_COUPON_DELETE';
    return this.call(key, { userId, businessId, couponId }, { method: 'DELETE' }, one(Coupon));
  }
}
