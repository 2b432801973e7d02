import { randomInt } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { CouponBehavior } from '@/models/prices/Coupon';
import { Refusal } from '../http';
import { actsFor, type Call, type Rule, type Rules } from '../rest/call';
import type { OwnerPath, Records, Row } from '../rest/records';
import type { Resource } from '../rest/resources';

/** Without the letters and digits that people mistake for others. */
const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
const CODE_LENGTH = 8;

const sameCode = (one: unknown, other: unknown) => String(one).toLowerCase() === String(other).toLowerCase();

/** The details name their item or category, so that lists can show it. */
function discountComposer(records: Records, owner: OwnerPath) {
  return (row: Row): Row => ({
    ...row,
    details: (row.details ?? []).map((detail: Row) => ({
      ...detail,
      item: records.getOwn(owner, 'items', detail.itemId),
      itemCategory: records.getOwn(owner, 'item-categories', detail.itemCategoryId),
    })),
  });
}

const couponComposer = (records: Records, owner: OwnerPath) => (row: Row) => {
  const discount = records.getOwn(owner, 'discounts', row.discountId);
  const subscription = records.getOwn(owner, 'subscriptions', row.subscriptionId);
  return { ...row, discount: discount && discountComposer(records, owner)(discount), subscription };
};

function generateCode(isTaken: (code: string) => boolean): string {
  const code = Array.from({ length: CODE_LENGTH }, () => LETTERS[randomInt(LETTERS.length)]).join('');
  return isTaken(code) ? generateCode(isTaken) : code;
}

/** Two coupons of one account cannot share a code, or nobody could tell which was meant. */
function withCode({ records, owner }: Call, coupon: Record<string, any>) {
  const others = records.list('coupons', owner).filter(one => one.id !== coupon.id && one.code);
  const isTaken = (code: string) => others.some(one => sameCode(one.code, code));
  const code = coupon.code?.trim() || null;
  if (code && isTaken(code)) throw new Refusal(409, 'coupon/code_taken', 'Another coupon has this code');
  return { ...coupon, code: !code && coupon.behavior === CouponBehavior.GENERATED ? generateCode(isTaken) : code };
}

const findCoupon = (records: Records, owner: OwnerPath, code: string) =>
  records.list('coupons', owner).find(one => one.code && sameCode(one.code, code.trim()));

const couponByCode: Rule = ({ records, owner, query }) => {
  const coupon = findCoupon(records, owner, query.get('code') ?? '');
  const wanted = query.get('subscriptionId');
  const isForOther = coupon?.subscriptionId && wanted !== String(coupon.subscriptionId);
  if (!coupon || coupon.type !== query.get('type') || isForOther)
    throw new Refusal(404, ErrorReferences.GENERAL_RECORD_NOT_FOUND, 'No coupon has this code');
  return couponComposer(records, owner)(coupon);
};

export const discountRules: Rules = {
  'GET ITEM_BUSINESS_COUPON_CODE_GET': couponByCode,
  'GET ITEM_BUSINESS_COUPON_CODE_GET_PUBLIC': couponByCode,
  /** A code is for whom it was given to: the public list tells what there is, not how to get it. */
  'GET ITEM_BUSINESS_COUPON_RETRIEVE_PUBLIC': ({ records, owner }) => ({
    coupons: records.list('coupons', owner).map(({ code, ...coupon }) => couponComposer(records, owner)(coupon as Row)),
  }),
  /** Those that an order brought its customer. */
  'GET ITEM_USER_ORDER_COUPON_RETRIEVE': ({ records, query, caller }) => {
    const orderId = Number(query.get('orderId'));
    const coupons = records.list('coupons', null, { sourceOrderId: orderId });
    const compose = (coupon: Row) => {
      const owner = records.ownerOf(coupon.id)!;
      return actsFor(caller, owner) ? couponComposer(records, owner)(coupon) : [];
    };
    return { coupons: coupons.flatMap(compose) };
  },
};

export const discountResources: Record<string, Resource> = {
  discounts: { list: 'discounts', open: true, compose: ({ records, owner }) => discountComposer(records, owner) },
  coupons: { list: 'coupons', compose: ({ records, owner }) => couponComposer(records, owner), prepare: withCode },
};
