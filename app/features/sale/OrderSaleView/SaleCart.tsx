import { Text, View } from 'react-native';
import { describeDiscount } from '@/features/checkout/discounts/describeDiscount';
import { commission } from '@/foundation/texts/commission';
import { customer } from '@/foundation/texts/customer';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/order';
import { sale } from '@/foundation/texts/sale';
import { toAmount } from '@/models/amounts';
import type { Customer } from '@/models/customers/Customer';
import type { Order, OrderStatus } from '@/models/orders/Order';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { Coupon } from '@/models/prices/Coupon';
import { type Discount, DiscountType } from '@/models/prices/Discount';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import { RowList } from '@/ui/lists/RowList';
import { Icon } from '@/ui/parts/Icon';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import CatalogMenuModeInlineButtonComponent, {
  OrderTypeInlineButtonMode,
} from '../cells/CatalogMenuModeInlineButtonComponent';
import OrderSaleTotalSelectorComponent from '../sheets/OrderSaleTotalSelectorComponent';
import CartLineComponent, { type CartLine, referenceOf } from './CartLineComponent';
import { CompleteButtons, wayOf } from './CompleteButtons';
import styles from './SaleCart.styles';
import SaleEntryComponent from './SaleEntryComponent';
import { isLineDiscount } from './saleDiscounts';
import type { MenuMode } from './saleMenus';

const texts = textsOf(commission, customer, order, sale);

export interface SaleActions {
  handleOnPressLine(line: CartLine): void;
  handleOnRemoveLine(line: CartLine): void;
  handleOnPressAddProduct(): void;
  handleOnPressCustomer(): void;
  handleOnPressEditCustomer(customer: Customer): void;
  handleToggleMenuMode(): void;
  handleRemoveCoupon(coupon: Coupon): void;
  handleRemoveDiscount(discount: Discount): void;
  handleOnPressClearCommission(): void;
  handleOnPressNote(): void;
  handleOnPressComplete(status: OrderStatus, pay: boolean): void;
  loadCalculations(): void;
}

interface SaleCartProps {
  order: Order;
  calculationsLoading: boolean;
  menuMode: MenuMode;
  /** The server could not be reached: the total is that of an earlier cart. */
  outdated: boolean;
  /** The catalog stands beside it, else it is opened from here. */
  extended: boolean;
  actions: SaleActions;
}

type Row = InstanceType<typeof CartLineComponent>;

/** What is being sold, what it comes to and how the sale ends. */
class SaleCart extends BasePureComponent<SaleCartProps> {
  /** A line that has not changed keeps its row, which then is not drawn again. */
  private rows: Row[] = [];

  private getRows(): Row[] {
    const { order, actions } = this.props;
    const known = new Map(this.rows.map(row => [row.props.line, row]));
    const lines: CartLine[] = [...(order.services ?? []), ...(order.products ?? [])];
    const ofLines = (order.relatedDiscounts ?? []).filter(isLineDiscount);
    const rows = lines.map(line => {
      const key = referenceOf(line);
      const discounts = ofLines
        .filter(({ discount }) => discount?.lineKey === key)
        .map(({ discount }) => describeDiscount(discount!, order.currency))
        .join(', ');
      const row = known.get(line);
      if (row && row.props.discounts === discounts && row.props.currency === order.currency) return row;
      return new CartLineComponent({
        line,
        currency: order.currency,
        discounts,
        onPress: actions.handleOnPressLine,
        onRemove: actions.handleOnRemoveLine,
      });
    });
    const isSame = rows.length === this.rows.length && rows.every((row, place) => row === this.rows[place]);
    if (!isSame) this.rows = rows;
    return this.rows;
  }

  renderCustomer() {
    const { order, actions } = this.props;
    const customer = order.requestCustomer;
    if (!customer && !canOpen(Screens.ORDER_CUSTOMER)) return null;
    const opensCustomer =
      customer && canOpen(Screens.CUSTOMER_SUMMARY) ? () => actions.handleOnPressEditCustomer(customer) : undefined;
    return (
      <SaleEntryComponent
        icon="account-outline"
        title={customer?.getFullName() || texts.customer_add}
        onPress={customer ? opensCustomer : actions.handleOnPressCustomer}
        testID="order-sale-customer"
      >
        {this.renderMenuModeToggle()}
      </SaleEntryComponent>
    );
  }

  private renderMenuModeToggle() {
    const { order, menuMode, extended, actions } = this.props;
    if (!order.requestCustomer?.catalogMenuId) return null;
    return (
      <CatalogMenuModeInlineButtonComponent
        menuMode={menuMode}
        mode={extended ? OrderTypeInlineButtonMode.LARGE : OrderTypeInlineButtonMode.SMALL}
        onPress={actions.handleToggleMenuMode}
        style={this.theme.mr12}
        testID="order-sale-toggle-menu-mode"
      />
    );
  }

  renderCommissionAssign() {
    const application = ApplicationManager.getInstance();
    const { commissionUserId } = this.props.order;
    if (!commissionUserId || !application.isCommissionAssignation()) return null;
    const user = application.getCommissionUsers().find(({ id }) => id === commissionUserId);
    return (
      user && (
        <SaleEntryComponent
          icon="account-cash-outline"
          title={user.getFullName()}
          text={texts.commission_title}
          onRemove={this.props.actions.handleOnPressClearCommission}
          removeLabel={texts.word_remove}
          testID="order-sale-control-3"
        />
      )
    );
  }

  private renderDiscount = ({ coupon, discount }: OrderDiscount, place: number) => {
    const { order, actions } = this.props;
    if (coupon)
      return (
        <SaleEntryComponent
          key={`coupon ${coupon.id}`}
          icon="ticket-percent-outline"
          title={coupon.name ?? coupon.code ?? ''}
          text={texts.sale_coupon}
          onRemove={() => actions.handleRemoveCoupon(coupon)}
          removeLabel={texts.word_remove}
          testID="order-sale-coupon"
        />
      );
    return (
      discount && (
        <SaleEntryComponent
          key={`discount ${discount.id ?? place}`}
          icon="sale-outline"
          title={describeDiscount(discount, order.currency)}
          onRemove={discount.type === DiscountType.ASSIGN ? undefined : () => actions.handleRemoveDiscount(discount)}
          removeLabel={texts.word_remove}
          testID="order-sale-discount"
        />
      )
    );
  };

  renderNotes() {
    const { notes } = this.props.order;
    if (!notes?.trim()) return null;
    return (
      <SaleEntryComponent
        icon="note-text-outline"
        title={notes}
        onPress={this.props.actions.handleOnPressNote}
        testID="order-sale-note"
      />
    );
  }

  renderEmpty() {
    return (
      <View style={this.styles.empty} testID="order-sale-empty">
        <Icon name="cart-outline" size={44} color={this.colors.iconMuted} />
        <Text style={this.styles.empty_text}>{this.props.extended ? texts.sale_empty_beside : texts.sale_empty}</Text>
      </View>
    );
  }

  renderTotals(isEmpty: boolean) {
    const { order, calculationsLoading, outdated, actions } = this.props;
    const amount = (value: number | null) => (isEmpty ? 0 : toAmount(value));
    return (
      <>
        {outdated && (
          <View style={this.styles.outdated} role="alert">
            <Icon name="cloud-off-outline" size={20} color={this.colors.textOnDark} />
            <Text style={this.styles.outdated_text}>{texts.order_retrieving_error}</Text>
            <LinkButtonComponent
              title={texts.word_retry}
              titleStyle={this.styles.outdated_link}
              onPress={actions.loadCalculations}
              testID="order-sale-totals-retry"
            />
          </View>
        )}
        <OrderSaleTotalSelectorComponent
          currency={order.currency}
          subtotal={amount(order.subtotal)}
          discount={amount(order.discount)}
          tax={amount(order.tax)}
          tip={amount(order.tip)}
          total={amount(order.total)}
          taxDetails={isEmpty ? null : order.taxDetails}
          loading={calculationsLoading}
          outdated={outdated}
          testIDPrefix="order-sale-total"
        />
      </>
    );
  }

  override render() {
    const { order, extended, actions } = this.props;
    const rows = this.getRows();
    const isEmpty = !rows.length;
    const discounts = (order.relatedDiscounts ?? []).filter(entry => entry.coupon || !isLineDiscount(entry));
    return (
      <View style={[this.styles.container, extended ? this.styles.beside : this.theme.tablet_center]}>
        <RowList
          rows={rows}
          header={
            <>
              {this.renderCustomer()}
              {this.renderCommissionAssign()}
              {isEmpty && this.renderEmpty()}
            </>
          }
          footer={
            <>
              {discounts.map(this.renderDiscount)}
              {this.renderNotes()}
            </>
          }
          style={this.styles.lines}
          testID="order-sale-lines"
        />
        {!extended && (
          <View style={this.styles.add}>
            <ButtonComponent
              title={texts.sale_add_items}
              inverse={!isEmpty}
              onPress={actions.handleOnPressAddProduct}
              buttonStyle={this.styles.button}
              testID="order-sale-add"
            />
          </View>
        )}
        {this.renderTotals(isEmpty)}
        <CompleteButtons way={wayOf(order)} isEmpty={isEmpty} onPress={actions.handleOnPressComplete} />
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }
}

export default withAppearance(SaleCart, styles);
