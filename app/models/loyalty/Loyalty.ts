import { Model, twinOf } from '../Model';
import { LoyaltyReward } from './LoyaltyReward';

export class Loyalty extends Model {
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

  protected override normalize() {
    this.pointsExpirationDays = Number(this.pointsExpirationDays ?? 365);
    this.pointsCreditEnabled = ([true, 1] as unknown[]).includes(this.pointsCreditEnabled);
    if (this.pointsCreditPoints !== null) this.pointsCreditPoints = Number(this.pointsCreditPoints);
    if (this.pointsCreditAmount !== null) this.pointsCreditAmount = Number(this.pointsCreditAmount);
  }

  getSerialized() {
    return new LoyaltySerialized(JSON.stringify(this));
  }
}
export class LoyaltySerialized extends twinOf(() => Loyalty) {}
