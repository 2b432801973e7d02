import React from 'react';
import AddCouponSelectorComponent from '@/features/checkout/discounts/AddCouponSelectorComponent';
import SearchDiscountSelectorComponent from '@/features/checkout/discounts/SearchDiscountSelectorComponent';
import { commission } from '@/foundation/texts/commission';
import { discounts } from '@/foundation/texts/discounts';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/order';
import { sale } from '@/foundation/texts/sale';
import type { Coupon } from '@/models/prices/Coupon';
import type { Discount } from '@/models/prices/Discount';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import { OrderManager } from '../order/OrderManager';
import NoteSelectorComponent from '../sheets/NoteSelectorComponent';
import { countLines } from './saleLines';

const texts = textsOf(commission, discounts, order, sale);

interface SaleOptionsProps {
  /** With the line that it is for, or null for the whole order. */
  onDiscount: (discount: Discount, lineKey: string | null) => void;
  onCoupon: (coupon: Coupon) => void;
  onNote: (note: string | null) => void;
  onCommission: (userId: number) => void;
  onClearCart: () => void;
  onDelete: () => void;
  /** Where there is a drawer to open. */
  onOpenDrawer?: () => void;
}

/** What is done now and then with a sale, behind one button, and the sheets that it leads to. */
export class SaleOptions extends React.PureComponent<SaleOptionsProps, { choosesDiscount: boolean }> {
  override state = { choosesDiscount: false };
  private actions = React.createRef<InstanceType<typeof ActionSheet>>();
  private discounts = React.createRef<InstanceType<typeof SearchDiscountSelectorComponent>>();
  private coupon = React.createRef<InstanceType<typeof AddCouponSelectorComponent>>();
  private note = React.createRef<InstanceType<typeof NoteSelectorComponent>>();

  present = () => {
    const { onClearCart, onDelete, onOpenDrawer } = this.props;
    const order = OrderManager.getInstance().getOrder();
    const application = ApplicationManager.getInstance();
    const offersCommission = application.isCommissionAssignation() && application.getCommissionUsers().length > 0;
    const actions: (Action | false)[] = [
      { title: texts.discounts_add, icon: 'sale-outline', onPress: () => this.chooseDiscount() },
      { title: texts.sale_coupon_add, icon: 'ticket-percent-outline', onPress: this.typeCoupon },
      { title: texts.order_add_note, icon: 'note-text-outline', onPress: this.writeNote },
      offersCommission && { title: texts.commission_title, icon: 'account-cash-outline', onPress: this.chooseSeller },
      !!onOpenDrawer && { title: texts.sale_open_drawer, icon: 'cash-register', onPress: onOpenDrawer },
      countLines(order) > 0 && { title: texts.order_clear_cart, icon: 'cart-remove', onPress: onClearCart },
      // What is saved already is called off by those who may.
      (!order?.id || application.hasProfessionalPermission(BusinessRolePermissionsEnum.ORDER_CANCEL)) && {
        title: order?.id ? texts.order_cancel : texts.sale_discard,
        icon: 'trash-can-outline',
        destructive: true,
        onPress: onDelete,
      },
    ];
    this.actions.current?.present({ actions: actions.filter(action => action !== false) });
  };

  /** The list of discounts is fetched when somebody first wants one. */
  chooseDiscount = (lineKey: string | null = null) =>
    this.setState({ choosesDiscount: true }, () =>
      this.discounts.current?.present(undefined, ([discount]) => this.props.onDiscount(discount, lineKey)),
    );

  typeCoupon = () => this.coupon.current?.present(undefined, this.props.onCoupon);

  writeNote = () => this.note.current?.present(OrderManager.getInstance().notes, this.props.onNote);

  private chooseSeller = () =>
    this.actions.current?.present({
      title: texts.commission_title,
      actions: ApplicationManager.getInstance()
        .getCommissionUsers()
        .map(user => ({
          title: user.getFullName(),
          selected: user.id === OrderManager.getInstance().commissionUserId,
          onPress: () => this.props.onCommission(user.id!),
        })),
    });

  override render() {
    return (
      <>
        <ActionSheet ref={this.actions} testID="order-sale-options" />
        <AddCouponSelectorComponent ref={this.coupon} />
        <NoteSelectorComponent ref={this.note} />
        {this.state.choosesDiscount && (
          <SearchDiscountSelectorComponent
            ref={this.discounts}
            currency={OrderManager.getInstance().currency}
            quickDiscount
          />
        )}
      </>
    );
  }
}
