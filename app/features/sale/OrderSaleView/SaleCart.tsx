import React, { type ReactNode } from 'react';
import { Text, View } from 'react-native';
import { offLine } from '@/features/draft/lineTotal';
import { discountsOfLine } from '@/features/draft/orderDiscounts';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { isDue, toAmount } from '@/models/amounts';
import type { Order, OrderStatus } from '@/models/orders/Order';
import type { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import { RowList } from '@/ui/lists/RowList';
import { Icon } from '@/ui/parts/Icon';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import OrderSaleTotalSelectorComponent from '../sheets/OrderSaleTotalSelectorComponent';
import CartLineComponent, { type CartLine, partsOf, referenceOf } from './CartLineComponent';
import { CompleteButtons, wayOf } from './CompleteButtons';
import OfflineNotice from './OfflineNotice';
import styles from './SaleCart.styles';

const texts = textsOf(sale);

/** Somebody known has said who she is, or her car does. */
const mayBeMember = (order: Order) =>
  (order.hasKnownCustomer() || !!order.metadata?.length) &&
  !order.requestSubscriptionSubscriberId &&
  ApplicationManager.getInstance().hasManagementMemberships();

const isPaid = ({ total, paid }: Order) => total !== null && toAmount(paid) > 0 && !isDue(total - toAmount(paid));

/** What people do in the cart. */
export interface CartActions {
  handleOnPressLine(line: CartLine): void;
  handleOnRemoveLine(line: CartLine): void;
  handleOnPressBook(service: Service): void;
  handleOnPressAddProduct(): void;
  handleOnPressComplete(status: OrderStatus, pay: boolean): void;
  loadCalculations(): void;
}

interface SaleCartProps {
  order: Order;
  calculationsLoading: boolean;
  /** Why nobody knows what the order costs as it is now. */
  problem: string | null;
  /** The cloud is out of reach. */
  isCutOff: boolean;
  /** The catalog stands beside it, else it is opened from here. */
  extended: boolean;
  /** What stands above the lines, and what below them. */
  header: ReactNode;
  footer: ReactNode;
  actions: CartActions;
}

type Row = InstanceType<typeof CartLineComponent>;

/** What is being sold, what it comes to and how the sale ends. */
class SaleCart extends BasePureComponent<SaleCartProps> {
  /** A line that has not changed keeps its row, which then is not drawn again. */
  private rows: Row[] = [];
  /** Those that were drawn last. */
  private shown: Row[] = [];
  private list = React.createRef<RowList>();

  /** What was just scanned or changed is in sight, however long the cart is. */
  override componentDidUpdate() {
    const changed = this.rows.filter(row => !this.shown.includes(row));
    this.shown = this.rows;
    if (changed.length === 1) this.list.current?.show(changed[0]);
  }

  private getRows(): Row[] {
    const { order, actions } = this.props;
    const known = new Map(this.rows.map(row => [row.props.line, row]));
    const lines: CartLine[] = [...(order.services ?? []), ...(order.products ?? [])];
    const rows = lines.map(line => {
      const own = discountsOfLine(order.relatedDiscounts, referenceOf(line));
      const discounts = own.map(discount => describeDiscount(discount, order.currency)).join(', ');
      const row = known.get(line);
      if (row && row.props.discounts === discounts && row.props.currency === order.currency) return row;
      return new CartLineComponent({
        line,
        currency: order.currency,
        discounts,
        off: own.length ? offLine(partsOf(line), own) : 0,
        onPress: actions.handleOnPressLine,
        onRemove: actions.handleOnRemoveLine,
        onBook: actions.handleOnPressBook,
      });
    });
    const isSame = rows.length === this.rows.length && rows.every((row, place) => row === this.rows[place]);
    if (!isSame) this.rows = rows;
    return this.rows;
  }

  renderEmpty() {
    return (
      <View style={this.styles.empty} testID="order-sale-empty">
        <Icon name="cart-outline" size={44} color={this.colors.iconMuted} />
        <Text style={this.styles.empty_text}>{this.props.extended ? texts.sale_empty_beside : texts.sale_empty}</Text>
      </View>
    );
  }

  renderProblem() {
    const { problem, actions } = this.props;
    if (!problem) return null;
    return (
      <View style={this.styles.problem} role="alert">
        <Icon name="alert-circle-outline" size={20} color={this.colors.textOnDark} />
        <Text style={this.styles.problem_text}>{problem}</Text>
        <LinkButtonComponent
          title={texts.word_retry}
          titleStyle={this.styles.problem_link}
          onPress={actions.loadCalculations}
          testID="order-sale-totals-retry"
        />
      </View>
    );
  }

  renderTotals(isEmpty: boolean) {
    const { order, calculationsLoading, problem } = this.props;
    const amount = (value: number | null) => (isEmpty ? 0 : toAmount(value));
    return (
      <OrderSaleTotalSelectorComponent
        currency={order.currency}
        subtotal={amount(order.subtotal)}
        discount={amount(order.discount)}
        tax={amount(order.tax)}
        tip={amount(order.tip)}
        tipTitle={order.id ? texts.word_tip : undefined}
        surcharge={amount(order.surcharge)}
        total={amount(order.total)}
        paid={toAmount(order.paid)}
        taxDetails={isEmpty ? null : order.taxDetails}
        loading={calculationsLoading}
        unknown={!isEmpty && (!!problem || order.total === null)}
        testIDPrefix="order-sale-total"
      />
    );
  }

  override render() {
    const { order, problem, isCutOff, extended, header, footer, actions } = this.props;
    const rows = this.getRows();
    const isEmpty = !rows.length;
    return (
      <View style={[this.styles.container, extended ? this.styles.beside : this.theme.tablet_center]}>
        <RowList
          ref={this.list}
          rows={rows}
          header={
            <>
              {header}
              {isEmpty && this.renderEmpty()}
            </>
          }
          footer={footer}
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
        {/* What cannot be sold without a network says so itself. */}
        <OfflineNotice isCutOff={isCutOff && !problem} mayBeMember={mayBeMember(order)} />
        {this.renderProblem()}
        {this.renderTotals(isEmpty)}
        <CompleteButtons
          way={wayOf(order)}
          isEmpty={isEmpty}
          canPay={!problem}
          isPaid={isPaid(order)}
          onPress={actions.handleOnPressComplete}
        />
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }
}

export default withAppearance(SaleCart, styles);
