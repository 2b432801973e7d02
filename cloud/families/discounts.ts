/*
 * Keeps discounts and coupons as managed resources, and answers lookups of a coupon by its code or
 * by the order that sold it. Both composers only add to a copy of the stored row when it is read:
 * a coupon pulls in its discount, which in turn pulls in the items and categories of its details.
 * Every coupon answer passes through the same composer, whether from the lists or the lookups. On
 * saving, codes go through one check that also makes up missing ones.
 */
import { Coupon, CouponBehavior } from '@/models/prices/Coupon';
import { Discount } from '@/models/prices/Discount';
import { Refusal } from '../http';
import type { Call } from '../rest/call';
import { findByCode } from '../rest/codes';
import type { Family } from '../rest/family';
import type { OwnerPath, Records, Row } from '../rest/records';
import { shown } from '../rest/shown';
import { type Answer, byCustomerToo, byManager, byStaff } from '../rest/who';
import { discountFields } from './catalog/customers';
import { everSold } from './catalog/items';
import { noteToldCode } from './orders/discounts';
import { keepTerms } from './orders/earlierTerms';
import { couponsSoldWith, findCoupon, newCode, soldCoupons } from './orders/soldCoupons';

/** The details name their item or category, so that lists can show it. */
function discountComposer(records: Records, owner: OwnerPath) {
  // Returns a new row and leaves the stored one as it is. A discount without details gets an empty
  // list, so readers can loop over it without a check.
  return (row: Row): Row => ({
    ...row,
    details: (row.details ?? []).map((detail: Row) => ({
      ...detail,
      item: everSold(records, owner, 'items', detail.itemId),
      itemCategory: everSold(records, owner, 'item-categories', detail.itemCategoryId),
    })),
  });
}

/**
 * A discount that the row already carries wins over the one its discountId points to. Where
 * neither is found the field stays empty, and the discount composer is not called.
 */
const couponComposer = (records: Records, owner: OwnerPath) => (row: Row) => {
  const discount = row.discount ?? records.getOwn(owner, 'discounts', row.discountId);
  const subscription = records.getOwn(owner, 'subscriptions', row.subscriptionId);
  return { ...row, discount: discount && discountComposer(records, owner)(discount), subscription };
};

/** Two coupons of one account cannot share a code, or nobody could tell which was meant. */
function withCode({ records, owner }: Call, coupon: Record<string, any>) {
  // Blanks around a code do not count, and a code of blanks alone becomes null, which skips the
  // search for a namesake.
  const code = coupon.code?.trim() || null;
  const known = code && findCoupon(records, owner, code);
  // Saving a coupon again under its own code finds that same coupon, so only a different id is a
  // clash.
  if (known && known.id !== coupon.id) throw new Refusal(409, 'coupon/code_taken', 'Another coupon has this code');
  // Only a generated coupon without a code gets a new one. A code that was sent is kept even
  // there, and other coupons may stay without any.
  return { ...coupon, code: !code && coupon.behavior === CouponBehavior.GENERATED ? newCode(records, owner) : code };
}

const couponByCode: Answer = call => {
  const { records, owner, query } = call;
  const wanted = query.get('subscriptionId');
  const coupon = findByCode(call, 'coupon', owner, () => {
    const found = findCoupon(records, owner, query.get('code') ?? '');
    // A coupon tied to a subscription is found only when the query names that one: with
    // subscriptionId 7 the query must say "7", and a missing parameter fails as well. The id is
    // turned into text because query values are text. A coupon without a subscription ignores the
    // parameter.
    const isForOther = found?.subscriptionId && wanted !== String(found.subscriptionId);
    return found?.type === query.get('type') && !isForOther ? found : null;
  });
  noteToldCode(call, coupon);
  return couponComposer(records, owner)(coupon);
};

/** Those that an order brought its customer. */
const couponsOfOrder: Answer = ({ records, query, access }) => {
  const coupons = couponsSoldWith(records, Number(query.get('orderId')));
  return {
    coupons: coupons.map(coupon => {
      // The owner comes from each coupon itself, since the query names only an order. Its discount
      // and subscription are looked up under that owner.
      const owner = records.ownerOf(coupon.id)!;
      access.enter(owner);
      return couponComposer(records, owner)(coupon);
    }),
  };
};

/** A code is for whom it was given to: customers learn what there is, not how to get it. */
const couponFields = shown('id name type discountId subscriptionId trialDays', {
  discount: discountFields,
  subscription: shown('id name description price currency'),
});

/** What a business takes off its prices, and the codes that grant it. */
export const discounts: Family = {
  models: { 'coupon-uses': { couponId: 'number', orderId: 'number', customerId: 'number', userId: 'number' } },
  links: { 'coupon-uses': ['couponId'] },
  rules: {
    'GET ITEM_BUSINESS_COUPON_CODE_GET': byStaff(couponByCode),
    'GET ITEM_BUSINESS_COUPON_CODE_GET_PUBLIC': byCustomerToo(couponFields, couponByCode),
    'GET ITEM_USER_ORDER_COUPON_RETRIEVE': byStaff(couponsOfOrder),
  },
  resources: {
    discounts: byManager({
      model: Discount,
      list: 'discounts',
      neededBy: { coupons: 'discountId', 'loyalty-rewards': 'discountId' },
      fields: 'name type value rate days dayStartHour dayEndHour startedAt endedAt scheduled general details',
      public: discountFields,
      compose: ({ records, owner }) => discountComposer(records, owner),
      changed: keepTerms('discounts'),
    }),
    coupons: byManager({
      model: Coupon,
      list: 'coupons',
      fields: 'name type behavior code discountId subscriptionId maxUse maxUserUse trialDays',
      refs: { discountId: 'discounts', subscriptionId: 'subscriptions' },
      neededBy: { items: 'couponId' },
      public: couponFields,
      prepare: withCode,
      compose: ({ records, owner }) => couponComposer(records, owner),
    }),
    'sold-coupons': byManager(soldCoupons),
  },
};
