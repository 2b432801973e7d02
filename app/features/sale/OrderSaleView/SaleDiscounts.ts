import { withCoupon, withDiscount, withoutCoupon, withoutDiscount } from '@/features/draft/orderDiscounts';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { Coupon } from '@/models/prices/Coupon';
import type { Discount } from '@/models/prices/Discount';
import type { SaleScreen } from './SaleScreen';

/** What the cashier takes off the order, or off one of its lines. */
export class SaleDiscounts {
  constructor(private readonly screen: SaleScreen) {}

  handleOnAddCouponComplete = (coupon: Coupon) => this.commitRelatedDiscounts(entries => withCoupon(entries, coupon));
  handleRemoveCoupon = (coupon: Coupon) => this.commitRelatedDiscounts(entries => withoutCoupon(entries, coupon));

  /** With the reference of the line that it is for, or null for the whole order. */
  handleOnAddDiscountComplete = (discount: Discount, lineKey: string | null) => {
    // One that is limited to some items finds them by itself.
    const isForLine = lineKey && !discount.getDetailsCount();
    const added = isForLine ? discount.copyWith({ lineKey, general: false }) : discount;
    this.commitRelatedDiscounts(entries => withDiscount(entries, added));
  };
  handleRemoveDiscount = (discount: Discount) =>
    this.commitRelatedDiscounts(entries => withoutDiscount(entries, discount));

  private commitRelatedDiscounts(change: (entries: OrderDiscount[]) => OrderDiscount[]) {
    this.screen.change(order => order.setRelatedDiscounts(change(order.relatedDiscounts)));
  }
}
