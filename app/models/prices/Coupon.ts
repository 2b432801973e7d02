import { Model, type OneOf, twinOf } from '../Model';
import { Subscription } from '../subscriptions/Subscription';
import { Discount } from './Discount';

export const CouponType = { ORDER: 'order', SUBSCRIPTION: 'subscription' } as const;
export type CouponType = OneOf<typeof CouponType>;

export const CouponBehavior = {
  /** The business chooses the code. */
  MANUAL: 'manual',
  /** The server issues the codes. */
  GENERATED: 'generated',
} as const;
export type CouponBehavior = OneOf<typeof CouponBehavior>;

export class Coupon extends Model {
  static override nested = { discount: () => Discount, subscription: () => Subscription };
  static override dates = ['createdAt'];
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  subscriptionId: number | null = null;
  /** The order that has sold it, and with which item: it is one customer's own. */
  sourceOrderId: number | null = null;
  sourceItemId: number | null = null; // assumed
  discountId: number | null = null;
  name: string | null = null;
  type: CouponType | null = null;
  behavior: CouponBehavior | null = null;
  code: string | null = null;
  maxUse: number | null = null;
  maxUserUse: number | null = null;
  /** When above 0 they replace the trial days of the membership plan. */
  trialDays: number | null = null;
  createdAt: Date | null = null;
  discount: Discount | null = null;
  subscription: Subscription | null = null;

  getSerialized() {
    return new CouponSerialized(JSON.stringify(this));
  }
}
export class CouponSerialized extends twinOf(() => Coupon) {}
