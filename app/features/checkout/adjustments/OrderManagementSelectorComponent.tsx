/*
 * Offers the changes that an order can still take during payment as one action sheet, and turns
 * each choice into a call on the props. `present` builds the entries from the order it is given,
 * and the entries keep that order in their closures. Some lead elsewhere at once, others first
 * open a discount, coupon or tax sheet through its ref, and those that change the price end in
 * `onAdjusted`. Nothing of the order is kept in state, so the owner applies the adjustment and
 * presents the changed order next time.
 */
import React from 'react';
import SearchDiscountSelectorComponent from '@/features/discounts/SearchDiscountSelectorComponent';
import { withCoupon, withDiscount, withoutCoupon, withoutDiscount } from '@/features/draft/orderDiscounts';
import { paymentLinkTypes } from '@/features/orders/paymentLink';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { discounts } from '@/foundation/texts/discounts';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { sale } from '@/foundation/texts/sales/sale';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrdersPaymentsLinkType } from '@/models/orders/OrderPaymentLink';
import { CashDiscountState } from '@/models/prices/CashDiscountSetting';
import { DiscountType } from '@/models/prices/Discount';
import type { TaxConfigurationOverride } from '@/models/prices/TaxSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import { offeredWays } from '../charge/offeredWays';
import AddCouponSelectorComponent from '../discounts/AddCouponSelectorComponent';
import OrderTaxOverrideSelectorComponent from './OrderTaxOverrideSelectorComponent';

const texts = textsOf(customerRecords, discounts, loyalty, orderRecords, sale);
/**
 * Functions, so that a text is read when an entry is built and not once when the module loads.
 */
const LINKS: Record<OrdersPaymentsLinkType, () => string> = {
  card: () => texts.order_generate_payment_link_card,
  bank: () => texts.order_generate_payment_link_bank,
};

/** What is changed while somebody pays. The taxes are null where the order is charged as usual. */
export interface Adjustment {
  /**
   * The whole list after the change, not the difference. Each adjustment sent from here carries
   * just one of these three keys.
   */
  relatedDiscounts?: OrderDiscount[];
  taxes?: TaxConfigurationOverride | null;
  /** Whether paying in cash costs less. */
  cashDiscount?: CashDiscountState;
}

interface OrderManagementProps {
  /** Leads back to the lines of the order; left out where they cannot change any more. */
  onPressLines?: () => void;
  onAdjusted: (adjustment: Adjustment) => void;
  /** Shows what the customer can buy with her points. */
  onPressPoints: () => void;
  /** Says whose order it is. */
  onPressCustomer: () => void;
  /** Lets the customer pay from where she is. */
  onPressLink: (type: OrdersPaymentsLinkType) => void;
}

/** Whose order it is, may be said afterwards. */
export const maySpendPoints = ({ requestCustomer }: Order) =>
  offeredWays().hasPoints && (!!requestCustomer?.default || requestCustomer?.disableLoyalty !== true);

/** Changes what a saved order costs, without leaving its payment. */
export class OrderManagementSelectorComponent extends React.PureComponent<
  OrderManagementProps,
  { choosesDiscount: boolean }
> {
  /**
   * Goes to true with the first wish for a discount and never back, so the search stays mounted
   * from then on.
   */
  override state = { choosesDiscount: false };
  private actions = React.createRef<InstanceType<typeof ActionSheet>>();
  /**
   * Empty until `choosesDiscount` has been rendered. That is why `chooseDiscount` presents it in
   * the callback of `setState`: called right after `setState`, the ref could still be null and the
   * optional call would silently do nothing.
   */
  private discounts = React.createRef<InstanceType<typeof SearchDiscountSelectorComponent>>();
  private coupon = React.createRef<InstanceType<typeof AddCouponSelectorComponent>>();
  private taxes = React.createRef<InstanceType<typeof OrderTaxOverrideSelectorComponent>>();

  /**
   * The order must be the current one: new discount lists are worked out from the one passed here,
   * so with an older order a choice would overwrite what was changed in between.
   */
  present(order: Order) {
    const { onPressLines, onPressPoints, onPressCustomer } = this.props;
    const application = ApplicationManager.getInstance();
    // Entries that do not apply are `false` and dropped at the end. The filter compares with
    // `false` alone, hence the `!!` before `onPressLines`: a plain `undefined` would pass and
    // reach the sheet as an entry.
    const actions: (Action | false)[] = [
      !!onPressLines && { title: texts.sale_change_lines, icon: 'pencil-outline', onPress: onPressLines },
      { title: texts.discounts_add, icon: 'sale-outline', onPress: () => this.chooseDiscount(order) },
      { title: texts.sale_coupon_add, icon: 'ticket-percent-outline', onPress: () => this.typeCoupon(order) },
      { title: texts.customer_choose, icon: 'account-outline', onPress: onPressCustomer },
      maySpendPoints(order) && { title: texts.loyalty_spend, icon: 'star-outline', onPress: onPressPoints },
      // Whoever works alone or manages the business.
      application.hasProfessionalPermission() && {
        title: texts.sale_taxes,
        icon: 'percent-outline',
        onPress: () => this.chooseTaxes(order),
      },
      application.hasProfessionalPermission() && application.isCashDiscountEnable() && this.cashPrice(order),
      ...this.links(order),
      ...this.removals(order),
    ];
    this.actions.current?.present({ actions: actions.filter(action => action !== false) });
  }

  private links(order: Order): Action[] {
    // Only a completed order offers links; for any other status the empty list leaves no entry.
    const types = order.orderStatus === OrderStatus.COMPLETED ? paymentLinkTypes() : [];
    // The kind is named only where there is a choice: with card and bank both titles get a second
    // part after the dot, with one kind the `false` is filtered out and the plain title remains.
    return types.map(type => ({
      title: [texts.order_payment_link, types.length > 1 && LINKS[type]()].filter(Boolean).join(' · '),
      icon: 'link-variant',
      onPress: () => this.props.onPressLink(type),
    }));
  }

  /** The shop gives less for cash; one customer may be an exception. */
  private cashPrice({ allowCashDiscount }: Order): Action {
    // Title and new state both hang on `allowCashDiscount` and have to flip together. True offers
    // to switch off and sends DISABLED; false, null or undefined offers to switch on and sends
    // ENABLED.
    const { ENABLED, DISABLED } = CashDiscountState;
    return {
      title: allowCashDiscount ? texts.sale_cash_discount_off : texts.sale_cash_discount_on,
      icon: 'cash',
      onPress: () => this.props.onAdjusted({ cashDiscount: allowCashDiscount ? DISABLED : ENABLED }),
    };
  }

  /**
   * Additions and removals, of coupons as well as discounts, all leave through here.
   */
  private change = (relatedDiscounts: OrderDiscount[]) => this.props.onAdjusted({ relatedDiscounts });

  /** What comes by itself cannot be taken off. */
  private removals({ relatedDiscounts, currency }: Order): Action[] {
    const entries = relatedDiscounts ?? [];
    // An entry yields one action or none. The coupon is looked at first, so an entry with both a
    // coupon and a discount is removed by its coupon; one with neither gets no action.
    return entries.flatMap(({ coupon, discount }) => {
      // `left` is worked out while the sheet is built, not on the press: each action already holds
      // the list that remains without its own entry.
      const remove = (name: string, left: OrderDiscount[]) => ({
        title: fillText(texts.sale_remove_line, { name }),
        icon: 'close',
        onPress: () => this.change(left),
      });
      if (coupon) return remove(coupon.name ?? coupon.code ?? texts.sale_coupon, withoutCoupon(entries, coupon));
      if (!discount || discount.type === DiscountType.ASSIGN) return [];
      return remove(describeDiscount(discount, currency), withoutDiscount(entries, discount));
    });
  }

  /** The list of discounts is fetched when somebody first wants one. */
  private chooseDiscount = ({ relatedDiscounts }: Order) =>
    this.setState({ choosesDiscount: true }, () =>
      this.discounts.current?.present(undefined, ([discount]) =>
        this.change(withDiscount(relatedDiscounts ?? [], discount)),
      ),
    );

  /**
   * This sheet is mounted from the start, so unlike the discount search it can be presented
   * directly.
   */
  private typeCoupon = ({ relatedDiscounts }: Order) =>
    this.coupon.current?.present(undefined, coupon => this.change(withCoupon(relatedDiscounts ?? [], coupon)));

  /**
   * A null answer is passed on as `taxes: null`, which differs from an adjustment without the key.
   */
  private chooseTaxes = (order: Order) => this.taxes.current?.present(order, taxes => this.props.onAdjusted({ taxes }));

  override render() {
    return (
      <>
        <ActionSheet ref={this.actions} testID="order-management" />
        <AddCouponSelectorComponent ref={this.coupon} />
        <OrderTaxOverrideSelectorComponent ref={this.taxes} />
        {this.state.choosesDiscount && (
          <SearchDiscountSelectorComponent
            ref={this.discounts}
            currency={ApplicationManager.getInstance().getCurrency()}
            quickDiscount
          />
        )}
      </>
    );
  }
}
