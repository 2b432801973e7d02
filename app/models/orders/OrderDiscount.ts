import { LoyaltyReward } from '../loyalty/LoyaltyReward';
import { Model } from '../Model';
import { Coupon } from '../prices/Coupon';
import { Discount } from '../prices/Discount';

/** One discount, coupon, platform card or loyalty reward applied to an order. */
export class OrderDiscount extends Model {
  static override nested = { coupon: () => Coupon, discount: () => Discount, loyaltyReward: () => LoyaltyReward };
  static override dates = ['createdAt'];

  id: number | null = null;
  orderId: number | null = null;
  couponId: number | null = null;
  discountId: number | null = null;
  platformCardId: number | null = null;
  createdAt: Date | null = null;
  coupon: Coupon | null = null;
  /** Without an id, a discount made by hand at the sale. */
  discount: Discount | null = null;
  loyaltyRewardId: number | null = null;
  loyaltyReward: LoyaltyReward | null = null;
  loyaltyCreditAmount: number | null = null;
  loyaltyCreditPoints: number | null = null;

  protected override normalize() {
    if (this.loyaltyCreditAmount !== null) this.loyaltyCreditAmount = Number(this.loyaltyCreditAmount);
    if (this.loyaltyCreditPoints !== null) this.loyaltyCreditPoints = Number(this.loyaltyCreditPoints);
  }

  getName() {
    return this.coupon?.name ?? this.loyaltyReward?.name ?? this.discount?.name ?? null;
  }

  loadFromCoupon(coupon: Coupon) {
    this.clearBenefit();
    this.couponId = coupon.id;
    this.coupon = coupon;
    return this;
  }

  loadFromDiscount(discount: Discount) {
    this.clearBenefit();
    this.discountId = discount.id;
    this.discount = discount;
    return this;
  }

  /** The platform card stays: it says whose benefit is used, not which. */
  private clearBenefit() {
    this.coupon = this.discount = this.loyaltyReward = null;
    this.couponId = this.discountId = this.loyaltyRewardId = null;
    this.loyaltyCreditAmount = this.loyaltyCreditPoints = null;
  }
}
