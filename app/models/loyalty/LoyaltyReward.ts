/*
 * Describes something that points can be exchanged for, with the discount it grants and the
 * programme it belongs to, and copies itself by way of JSON into a twin.
 */
import { Model, type OneOf, twinOf } from '../Model';
import { Discount } from '../prices/Discount';
import { Loyalty } from './Loyalty';

export const LoyaltyRewardType = { DISCOUNT: 'discount' } as const;
export type LoyaltyRewardType = OneOf<typeof LoyaltyRewardType>;

export class LoyaltyReward extends Model {
  /**
   * `Loyalty` nests rewards in turn, so both modules import each other; the functions put off
   * reading the classes until both are loaded.
   */
  static override nested = { loyalty: () => Loyalty, discount: () => Discount };
  static override dates = ['createdAt'];
  id: number | null = null;
  loyaltyId: number | null = null;
  name: string | null = null;
  description: string | null = null;
  pointsRequired: number | null = null;
  type: LoyaltyRewardType | null = null;
  discountId: number | null = null;
  createdAt: Date | null = null;
  loyalty: Loyalty | null = null;
  discount: Discount | null = null;

  getSerialized() {
    return new LoyaltyRewardSerialized(JSON.stringify(this));
  }
}
export class LoyaltyRewardSerialized extends twinOf(() => LoyaltyReward) {}
