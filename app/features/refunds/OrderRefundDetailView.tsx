/*
 * Shows one refund as a record page and offers what can still be done with it. The refund arrives
 * as text in the route params, begin parses it, and fetch reads it anew from the copy in state.
 * Beside it, related adds the name of the revenue center and may raise a dialog. The body comes
 * from sections, under which renderData puts the button for paying out. Payment itself happens on
 * other screens, so the page loads again when the order of this refund changes, and also after a
 * failure.
 */
import { Text, View } from 'react-native';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import OrderTransactionCellComponent from '@/features/payments/OrderTransactionCellComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { getOrderRefundStatusAttributes } from '@/foundation/captions/refundAttributes';
import { EventType } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { printer } from '@/foundation/texts/printers/printer';
import { refund as refundTexts } from '@/foundation/texts/refund';
import { toAmount } from '@/models/amounts';
import type { Order, OrderSerialized } from '@/models/orders/Order';
import {
  type OrderRefund,
  type OrderRefundProduct,
  type OrderRefundServiceItem,
  RefundInventoryType,
} from '@/models/orders/OrderRefund';
import type { Transaction } from '@/models/payments/Transaction';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { type RecordAction, RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';
import { getRefundNumber } from './OrderRefundCellComponent';
import RefundLine from './RefundLine';
import {
  cancelRefund,
  findLostCash,
  mayRefund,
  readRefund,
  readRefundText,
  refundFailureDialog,
  writeRefund,
} from './refundActs';

const texts = textsOf(orderRecords, printer, refundTexts);

interface Params {
  orderRefundJson?: string;
  /** Its order, where the one who opens it has that at hand. */
  orderSerialized?: OrderSerialized;
}

/** One refund: what came back, what it was worth, and what has been paid out of it. */
class OrderRefundDetailView extends RecordSummary<OrderRefund, ScreenProps<Params>, { center: string | null }> {
  about() {
    return {
      name: 'OrderRefundDetailView',
      title: texts.refund_title,
      testID: 'order-refund-detail',
      event: 'ORDER_REFUND_CHANGED',
      key: 'orderRefund',
    } as const;
  }

  protected override begin() {
    return readRefundText(this.props.route.params?.orderRefundJson);
  }
  protected override extra() {
    return { center: null };
  }

  override componentDidMount() {
    // Without a refund there is nothing to show or load, so the page leaves before the base class
    // starts its own work. The methods that assert the data with an exclamation mark rely on this
    // check.
    if (!this.state.data) return this.props.navigation.goBack();
    super.componentDidMount();
    // Its payments are voided and refunded on pages of their own.
    this.listen(EventType.ORDER_CHANGED, ({ id }: Order) => {
      // Changes of other orders are ignored. A refund without a sale has no order id, so an order
      // that has one does not match it.
      if (id === this.state.data?.orderId) this.loadData(true);
    });
  }

  fetch() {
    // Passes the refund in state, not the one from the params, so that a repeated load starts from
    // what the last one left.
    return readRefund(this.state.data!);
  }

  protected override async related({ businessId }: Owner, refund: OrderRefund) {
    const centers = RevenueCenterManager.getInstance();
    // The business of the refund itself comes first; that of the owner steps in only when the
    // refund names none. A refund made under another business thus has its center looked up there.
    const center = await centers.resolveName(refund.businessId ?? businessId, refund.revenueCenterId, null);
    // Stored before the next await, so that the name does not wait for the cash lookup.
    this.setState({ center });
    const cash = await findLostCash(refund);
    // Nothing is presented when findLostCash comes back empty, and the optional call covers a
    // dialog that is not mounted.
    if (cash) this.dialogComponent.current?.present({ title: cash });
  }

  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present(refundFailureDialog(failure));
    // After a failed action the refund at hand may no longer match the server, so it is loaded
    // again while the dialog tells what went wrong.
    this.loadData(true);
  }

  // What can be done ---------------------------------------------------------------------------------------------------

  private payOut = () => {
    // Read at the moment of the press, so that a refund loaded in the meantime is the one paid
    // out. The method is an arrow field because renderData hands it to the button without its
    // object.
    const refund = this.state.data!;
    const { navigation, route } = this.props;
    const params = { orderRefundJson: writeRefund(refund), currency: refund.currency };
    // A refund without an order has a payment screen of its own and no order to pass on. For the
    // others the order goes along if the opener supplied it; otherwise orderSerialized is
    // undefined.
    if (!refund.orderId) return navigate(navigation, Screens.UNREFERENCED_REFUND, params);
    const { orderSerialized } = route.params ?? {};
    return navigate(navigation, Screens.REFUND_METHOD, { ...params, orderSerialized });
  };

  protected override actions(refund: OrderRefund): RecordAction<OrderRefund>[] {
    const { orderId } = refund;
    // Gives a list of one or of none, so that spreading it leaves no gap or false value among the
    // actions when one is not offered.
    const offer = (isOffered: boolean, action: RecordAction<OrderRefund>) => (isOffered ? [action] : []);
    return [
      {
        title: texts.refund_print,
        icon: 'printer',
        run: async () => {
          // A falsy answer is turned into an error, so that the run ends as a failure and does not
          // pass for a finished print.
          if (!(await PrinterManager.getInstance().printOrderRefund(refund)))
            throw new Error(texts.printer_not_available);
        },
      },
      ...offer(!!orderId, {
        title: texts.refund_open_order,
        icon: 'receipt-text-outline',
        onPress: () => leaveFor(this.props.navigation, Screens.ORDER_DETAIL, { orderId: Number(orderId) }),
      }),
      ...offer(mayRefund() && refund.isCancellable(), {
        title: texts.refund_cancel,
        icon: 'close-circle-outline',
        destructive: true,
        ask: texts.refund_cancel_question,
        remove: () => cancelRefund(refund),
      }),
    ];
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private money = (amount: unknown) => formatAmount(this.state.data!.currency, toAmount(amount));

  private renderLine = (line: OrderRefundProduct | OrderRefundServiceItem, place: number) => {
    // The presence of the key tells a product line from a service item, which gets no note about
    // stock. Among products only DAMAGE_LOSS reads as damaged; any other kind reads as put back to
    // stock.
    const isWrittenOff = 'inventoryType' in line && line.inventoryType === RefundInventoryType.DAMAGE_LOSS;
    const kind = isWrittenOff ? texts.refund_damaged : texts.refund_to_stock;
    // With a quantity of 2 and a price of 3.50, the text pairs the 2 with the formatted 3.50 and
    // the amount below is worked out as 7.00. The price passes through toAmount before it is
    // multiplied, because it need not be a plain number.
    const count = `${formatNumber(line.getQuantity(), this.state.data!.currency)} × ${this.money(line.price)}`;
    return (
      <RefundLine
        key={line.id ?? place}
        name={line.name ?? ''}
        text={'inventoryType' in line ? `${count} · ${kind}` : count}
        amount={this.money(toAmount(line.price) * line.getQuantity())}
        testID="order-refund-detail-line"
      />
    );
  };

  private renderHead(refund: OrderRefund) {
    const { text, color } = getOrderRefundStatusAttributes(refund.status);
    // Null until related has resolved the name, and for as long as it is null the row is left out.
    const { center } = this.state;
    return (
      <Section>
        <View style={this.styles.head}>
          <View style={this.theme.flex_1}>
            <Text style={this.styles.number}>{fillText(texts.refund_number, { number: getRefundNumber(refund) })}</Text>
            {refund.createdAt && (
              <Text style={this.styles.date}>{formatOrderDateWithHour(inShop(refund.createdAt))}</Text>
            )}
            <StatusBadge text={text} color={color} />
          </View>
          <Text style={this.styles.total}>{this.money(refund.getTotal())}</Text>
        </View>
        {!!center && <FactRow label={texts.order_revenue_center} value={center} />}
      </Section>
    );
  }

  private renderSums(refund: OrderRefund) {
    // The emphasis follows the debt: while 15 of 20 is owed, the outstanding row is the strong
    // one; at 0 that row disappears and the refunded row becomes strong. Tips and surcharge appear
    // only above zero, whereas subtotal and tax are listed even when they are nothing.
    const outstanding = refund.getOutstanding();
    return (
      <Section title={texts.word_total}>
        <FactRow label={texts.word_subtotal} value={this.money(refund.subtotal)} />
        <FactRow label={texts.word_tax} value={this.money(refund.tax)} />
        {toAmount(refund.tips) > 0 && <FactRow label={texts.word_tips} value={this.money(refund.tips)} />}
        {toAmount(refund.surcharge) > 0 && (
          <FactRow label={texts.word_surcharge} value={this.money(refund.surcharge)} />
        )}
        <FactRow label={texts.word_total} value={this.money(refund.getTotal())} />
        <FactRow label={texts.refund_refunded} value={this.money(refund.getRefunded())} strong={!outstanding} />
        {outstanding > 0 && <FactRow label={texts.refund_outstanding} value={this.money(outstanding)} strong />}
      </Section>
    );
  }

  private renderPayments({ transactions }: OrderRefund) {
    // The list is copied first because sort works in place and would reorder the refund's own
    // payments. Ids are compared as numbers, which puts 9 before 10 where text would not; a
    // missing id counts as 0 and goes to the front.
    const payments = [...(transactions ?? [])].sort((one, other) => Number(one.id ?? 0) - Number(other.id ?? 0));
    // Where the screen cannot be opened the cells get no press at all, instead of one that leads
    // nowhere.
    const open = canOpen(Screens.TRANSACTION_DETAIL)
      ? (payment: Transaction) =>
          navigate(this.props.navigation, Screens.TRANSACTION_DETAIL, {
            transactionSerialized: payment.getSerialized(),
          })
      : undefined;
    // Null here keeps a title from standing over an empty section.
    if (!payments.length) return null;
    return (
      <Section title={texts.order_payments}>
        {payments.map(payment => (
          <OrderTransactionCellComponent
            key={payment.id}
            transaction={payment}
            onPress={open}
            testID="order-refund-detail-transaction"
          />
        ))}
      </Section>
    );
  }

  sections(refund: OrderRefund) {
    const { products, serviceItems, requestUser, requestCustomer } = refund;
    // An empty or missing list gives false instead of a section with only a title. Because
    // renderLine goes straight to map, its second argument is the position in the list, which
    // serves as the key of a line without an id.
    const lines = (title: string, list: readonly (OrderRefundProduct | OrderRefundServiceItem)[] | null) =>
      !!list?.length && <Section title={title}>{list.map(this.renderLine)}</Section>;
    // The six entries are there for any refund; what varies is the body, which is false, null or
    // undefined when there are no such lines, no payments, or neither a user nor a customer with
    // an id behind the request.
    return [
      { side: true, body: this.renderHead(refund) },
      { body: lines(texts.refund_products, products) },
      { body: lines(texts.refund_services, serviceItems) },
      { side: true, body: this.renderSums(refund) },
      { side: true, body: this.renderPayments(refund) },
      {
        side: true,
        body: (requestUser?.id || requestCustomer?.id) && (
          <Section>
            {!!requestUser?.id && <FactRow label={texts.refund_requested_by} value={requestUser.getFullName()} />}
            {!!requestCustomer?.id && <FactRow label={texts.word_customer} value={requestCustomer.getFullName()} />}
          </Section>
        ),
      },
    ];
  }

  override renderData(refund: OrderRefund) {
    // The bar stands below the page, outside the part that flex_1 stretches. It takes both the
    // right to refund and something outstanding to show it, so it goes away once a reload finds
    // the refund paid.
    const main = { title: texts.refund_pay_out, onPress: this.payOut, testID: 'order-refund-detail-pay' };
    return (
      <>
        <View style={this.theme.flex_1}>{super.renderData(refund)}</View>
        {mayRefund() && refund.hasOutstanding() && <ActionBar main={main} />}
      </>
    );
  }
}

const styles = (colors: Palette) => ({
  head: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  number: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  date: { marginTop: 2, marginBottom: 8, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  total: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
});

export default withAppearance(OrderRefundDetailView, styles);
