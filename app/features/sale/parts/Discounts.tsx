/*
 * Adds discounts and coupons to the order and takes them off again. Both kinds are kept in one
 * list on the order, and each change passes through commitRelatedDiscounts, which hands that list
 * to a helper and stores what it returns. A discount comes from the search sheet, for the whole
 * order or for one line, and a coupon from its own sheet, which the search sheet can also open
 * when it chooses for the order. Rendering walks the same list and leaves out the discounts of
 * single lines.
 */
import React from 'react';
import AddCouponSelectorComponent from '@/features/checkout/discounts/AddCouponSelectorComponent';
import SearchDiscountSelectorComponent from '@/features/discounts/SearchDiscountSelectorComponent';
import {
  isLineDiscount,
  linesWithDiscount,
  withCoupon,
  withDiscount,
  withoutCoupon,
  withoutDiscount,
} from '@/features/draft/orderDiscounts';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { discount as discountTexts } from '@/foundation/texts/discount';
import { discounts } from '@/foundation/texts/discounts';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Coupon } from '@/models/prices/Coupon';
import { type Discount, DiscountType } from '@/models/prices/Discount';
import SaleEntryComponent from './SaleEntryComponent';
import { type SaleAction, SalePart } from './SalePart';

const texts = textsOf(discountTexts, discounts, sale);

/** What the cashier takes off the order, or off one of its lines; those of single lines stand with their lines. */
export class Discounts extends SalePart<{ choosesFor: 'order' | 'line' | null }> {
  /**
   * Null keeps the search sheet out of the tree. After the first choice it stays mounted, and the
   * value only tells whether coupons are offered in it. Presenting waits for the callback of
   * setState, since the ref is empty until the sheet has rendered.
   */
  override state = { choosesFor: null };
  private sheet = React.createRef<InstanceType<typeof SearchDiscountSelectorComponent>>();
  private coupon = React.createRef<InstanceType<typeof AddCouponSelectorComponent>>();

  /** For that line, or for the whole order. The list is fetched when somebody first wants one. */
  choose = (line: OrderProduct | null = null) =>
    this.setState({ choosesFor: line ? 'line' : 'order' }, () =>
      this.sheet.current?.present(undefined, ([discount]) => this.handleOnAddDiscountComplete(discount, line)),
    );
  private typeCoupon = () => this.coupon.current?.present(undefined, this.handleOnAddCouponComplete);

  private handleOnAddCouponComplete = (coupon: Coupon) =>
    this.commitRelatedDiscounts(entries => withCoupon(entries, coupon));
  private handleRemoveCoupon = (coupon: Coupon) =>
    this.commitRelatedDiscounts(entries => withoutCoupon(entries, coupon));

  private handleOnAddDiscountComplete(discount: Discount, line: OrderProduct | null) {
    // The discount is tried against this line alone. If it does not reach it, the cashier is told
    // so by name and the order stays unchanged.
    if (line && !linesWithDiscount(discount, [line]).length)
      return this.props.till.ask({ title: fillText(texts.sale_discount_elsewhere, { name: line.getName() }) });
    // For a line, the discount is tied to it by its orderReference and stops being general; for
    // the whole order it goes in as it was chosen.
    const added = line ? discount.copyWith({ lineKey: line.orderReference, general: false }) : discount;
    this.commitRelatedDiscounts(entries => withDiscount(entries, added));
  }
  handleRemoveDiscount = (discount: Discount) =>
    this.commitRelatedDiscounts(entries => withoutDiscount(entries, discount));

  /**
   * The entries are read from the order that the till passes in, not from the props, so the change
   * builds on the order being changed.
   */
  private commitRelatedDiscounts(change: (entries: OrderDiscount[]) => OrderDiscount[]) {
    this.props.till.change(order => order.setRelatedDiscounts(change(order.relatedDiscounts)));
  }

  override actions(): SaleAction[] {
    return [
      { title: texts.discounts_add, icon: 'sale-outline', color: 'launcherOrange', onPress: () => this.choose() },
      { title: texts.sale_coupon_add, icon: 'ticket-percent-outline', color: 'launcherRose', onPress: this.typeCoupon },
    ];
  }

  /** What it is for, unless that is the whole sale. */
  private describeLines(discount: Discount) {
    const { products, services } = this.props.order;
    // Products and the items inside services count alike, and a missing list counts as empty.
    const lines = [...(products ?? []), ...(services ?? []).flatMap(({ serviceItems }) => serviceItems ?? [])];
    const reduced = linesWithDiscount(discount, lines);
    // One coffee of any kind is free. Of several limits each counts for its own lines.
    const [limit, ...others] = (!discount.general && discount.details) || [];
    // A count is given only for a single limit that does not apply to all. A quantity of 2 gives
    // 2, and a missing quantity or 0 gives 1. General discounts, and those with two or more
    // limits, give null.
    const count = limit && !limit.applyAll && !others.length ? Math.max(1, limit.quantity ?? 1) : null;
    // With a count the text is needed even if every line is reduced, because the discount then
    // stops at that number.
    if (!count && reduced.length === lines.length) return undefined;
    if (!reduced.length) return texts.sale_discount_for_others;
    // Lines of the same name are named once. With a count of 2 and the lines Latte, Latte and
    // Mocha, the text for up to 2 is followed by "Latte, Mocha"; without a count the names stand
    // alone.
    const names = [...new Set(reduced.map(line => line.getName()))].join(', ');
    return [count && fillText(texts.discount_up_to, { count }), names].filter(Boolean).join(' · ');
  }

  /**
   * The place in the list serves as key only for a discount without an id.
   */
  private renderEntry = (entry: OrderDiscount, place: number) => {
    const { coupon, discount } = entry;
    if (coupon)
      return (
        <SaleEntryComponent
          key={`coupon ${coupon.id}`}
          icon="ticket-percent-outline"
          title={coupon.name ?? coupon.code ?? ''}
          text={texts.sale_coupon}
          onRemove={() => this.handleRemoveCoupon(coupon)}
          removeLabel={texts.word_remove}
          testID="order-sale-coupon"
        />
      );
    if (!discount || isLineDiscount(entry)) return null;
    // What comes by itself cannot be taken off.
    const isManual = discount.type !== DiscountType.ASSIGN;
    return (
      <SaleEntryComponent
        key={`discount ${discount.id ?? place}`}
        icon="sale-outline"
        title={describeDiscount(discount, this.props.order.currency)}
        text={this.describeLines(discount)}
        onRemove={isManual ? () => this.handleRemoveDiscount(discount) : undefined}
        removeLabel={texts.word_remove}
        testID="order-sale-discount"
      />
    );
  };

  override render() {
    const { currency, relatedDiscounts } = this.props.order;
    const { choosesFor } = this.state;
    return (
      <>
        {relatedDiscounts?.map(this.renderEntry)}
        {choosesFor && (
          <SearchDiscountSelectorComponent
            ref={this.sheet}
            currency={currency}
            quickDiscount
            onCoupon={choosesFor === 'order' ? this.typeCoupon : undefined}
          />
        )}
        <AddCouponSelectorComponent ref={this.coupon} />
      </>
    );
  }
}
