/*
 * Describes a business's points program and the rewards that points buy. A loyalty lists its
 * rewards, and a reward can refer back to its loyalty and to a discount. Both classes can turn
 * themselves into a serialized twin by way of JSON text.
 */
import { Discount } from './Discount';
import type { ValueOf } from './Enumeration';
import { Model, twinOf } from './Model';

export const LoyaltyRewardType = { DISCOUNT: 'discount' } as const;
/**
 * `ValueOf` also lets unknown texts through, so a switch over the type needs a default case.
 */
export type LoyaltyRewardType = ValueOf<typeof LoyaltyRewardType>;

export class Loyalty extends Model {
  /**
   * `LoyaltyReward` is declared further down: naming it without the function would throw while
   * this class is being set up.
   */
  static override nested = { loyaltyRewards: () => LoyaltyReward };
  static override dates = ['createdAt'];
  id: number | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  /** Points for a visit, once a day. */
  pointsVisit: number | null = null;
  /** Points for a paid order. */
  pointsOrder: number | null = null;
  /** Points for each unit of money spent. */
  pointsTotal: number | null = null;
  /** 0: points never expire. */
  pointsExpirationDays = 365;
  /** `pointsCreditPoints` points can be changed into `pointsCreditAmount` of store credit. */
  pointsCreditEnabled = false;
  pointsCreditPoints: number | null = null;
  pointsCreditAmount: number | null = null;
  createdAt: Date | null = null;
  loyaltyRewards: LoyaltyReward[] | null = null;

  getSerialized() {
    // The twin is built from text, so it shares no objects with this instance, and later changes
    // here don't reach it.
    return new LoyaltySerialized(JSON.stringify(this));
  }
}
export class LoyaltySerialized extends twinOf(() => Loyalty) {}

export class LoyaltyReward extends Model {
  static override nested = { loyalty: () => Loyalty, discount: () => Discount };
  static override dates = ['createdAt'];
  id: number | null = null;
  loyaltyId: number | null = null;
  name: string | null = null;
  description: string | null = null;
  pointsRequired: number | null = null;
  type: LoyaltyRewardType | null = null;
  /**
   * Nothing here keeps the id and `discount` in step: whoever changes one has to change the other.
   */
  discountId: number | null = null;
  createdAt: Date | null = null;
  loyalty: Loyalty | null = null;
  discount: Discount | null = null;

  getSerialized() {
    return new LoyaltyRewardSerialized(JSON.stringify(this));
  }
}
export class LoyaltyRewardSerialized extends twinOf(() => LoyaltyReward) {}
