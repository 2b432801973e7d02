/*
 * Turns a customer display record into what the customer sees while the order is typed and once it
 * is paid. Render rebuilds an Order from the record and hands ShownFrame the parts: business,
 * customer and prices in the side column on a wide screen, or the cash price under the total on a
 * narrow one. After a successful payment ShownThanks takes the side instead. The card and cash
 * prices come from getPrices in both layouts, so the two cannot disagree.
 */
import { Text, View } from 'react-native';
import OrderTypeBadgeComponent from '@/features/orders/OrderTypeBadgeComponent';
import { formatAmount } from '@/foundation/format/money';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { cashDiscount } from '@/foundation/texts/cash/cashDiscount';
import { displayPayment } from '@/foundation/texts/customers/displayPayment';
import { textsOf } from '@/foundation/texts/Localization';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { toAmount } from '@/models/amounts';
import { type CustomerDisplayRecord, CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import { Order } from '@/models/orders/Order';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import PriceCard from './PriceCard';
import ShownFrame from './ShownFrame';
import ShownThanks from './ShownThanks';

const texts = textsOf(cashDiscount, displayPayment, transaction);

interface ShownOrderProps {
  display: Partial<CustomerDisplayRecord>;
}

const styles = (colors: Palette) => ({
  business: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  business_text: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText },
  title_text: { marginTop: 20, fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.secondaryAccent },
  name_text: { flex: 1, fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  row: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 16 },
  text: { fontFamily: FontFamily.regular, fontSize: 17, color: colors.secondaryText },
});

/** While the cashier types, the customer reads along. */
class ShownOrder extends BasePureComponent<ShownOrderProps> {
  /**
   * When this is false, renderPrices and renderCash both return null, and the total in ShownFrame
   * is the one price on the display.
   */
  private hasPrices = () => ApplicationManager.getInstance().isCashDiscountEnable();

  /** Cash may cost less; what has been paid of the order is not asked for again. */
  private getPrices(order: Order) {
    const totals = this.props.display.orderTotals as OrderTotals | undefined;
    // With a total of 50, a cash total of 48 and 20 already paid, card shows 30 and cash 28. Had
    // 60 been paid, Math.max would hold both at 0 instead of a negative price.
    const left = (amount: unknown) =>
      formatAmount(order.currency, Math.max(0, toAmount(amount) - toAmount(order.paid)));
    // The totals sent along with the record go before those in the order. Cash looks in the same
    // sequence and ends at the plain total, so without a cash total both prices are equal.
    const total = totals?.total ?? order.total;
    return { card: left(total), cash: left(totals?.cashTotal ?? order.cashTotal ?? total) };
  }

  /**
   * Just an explicit false takes the cash card away; a record without allowPayAtCounter, which the
   * Partial type permits, still shows it.
   */
  private renderPrices(order: Order) {
    if (!this.hasPrices()) return null;
    const { card, cash } = this.getPrices(order);
    return (
      <>
        <PriceCard title={texts.cash_discount_card_total} icon="credit-card" amount={card} />
        {this.props.display.allowPayAtCounter !== false && (
          <PriceCard title={texts.cash_discount_cash_total} icon="cash" amount={cash} />
        )}
      </>
    );
  }

  private renderSide(order: Order) {
    const business = ApplicationManager.getInstance().getBusiness();
    // A default customer blanks the name even if requestUser is set; the user's name serves when
    // there is no requestCustomer at all. An empty or missing name drops the whole customer block.
    const { requestCustomer, requestUser } = order;
    // The walk-in customer stands for many, and is nobody's name.
    const name = requestCustomer?.default ? '' : (requestCustomer ?? requestUser)?.getFullName();
    // Kept in a variable because it decides on the heading as well: without prices there is no
    // title for them either.
    const prices = this.renderPrices(order);
    return (
      <>
        <View style={this.styles.business}>
          <AvatarComponent size={56} source={business?.resourceUrl} placeholderIcon="storefront-outline" />
          <Text style={this.styles.business_text}>{business?.name}</Text>
        </View>
        <OrderTypeBadgeComponent type={order.type} />
        {!!name && (
          <>
            <Text style={this.styles.title_text}>{texts.word_customer}</Text>
            <View style={this.styles.business}>
              <AvatarComponent size={56} initials={getInitialsFromName(name)} />
              <Text style={this.styles.name_text}>{name}</Text>
            </View>
          </>
        )}
        {prices && <Text style={this.styles.title_text}>{texts.word_total}</Text>}
        {prices}
      </>
    );
  }

  /** Without a column for it, the other price stands right below the total. */
  private renderCash(order: Order) {
    // On a wide screen the side column has the cash card already, so a row here would show the
    // price twice. The other two conditions match those of renderPrices.
    if (this.wide || !this.hasPrices() || this.props.display.allowPayAtCounter === false) return null;
    return (
      <View style={this.styles.row}>
        <Text style={this.styles.text}>{texts.cash_discount_cash_total}</Text>
        <Text style={this.styles.text}>{this.getPrices(order).cash}</Text>
      </View>
    );
  }

  /** What she gets back of the cash that she has just given. */
  private renderThanks(order: Order) {
    // The last purchase in the list counts as the one just made. With change of 3 the figure is 3
    // under the change label; without change it is the amount of that payment, or what the order
    // has as paid when there is no purchase.
    const payment = order.getPurchaseTransactions().at(-1);
    const change = toAmount(payment?.change);
    return (
      <ShownThanks
        label={change ? texts.transaction_change : texts.customer_display_paid}
        figure={formatAmount(order.currency, change || toAmount(payment?.amount ?? order.paid))}
      />
    );
  }

  override render() {
    const { display } = this.props;
    // The record carries the order in serialized form, while the frame needs the methods of Order,
    // such as getPrettyRest. The cast takes the order as present, though the type leaves it
    // optional.
    const order = new Order().deserialize(display.order as object);
    // With asks set, a narrow screen gives the thanks all its room and hides the order; a wide one
    // shows both.
    if (display.state === CustomerDisplayState.PAYMENT_SUCCESS)
      return <ShownFrame order={order} side={this.renderThanks(order)} asks />;
    // Totals in the record are the sign that the cashier is still typing. On a narrow screen side
    // is false, so the frame leaves its column out and renderCash steps in below the total.
    return (
      <ShownFrame
        order={order}
        isInProgress={!!display.orderTotals}
        side={this.wide && this.renderSide(order)}
        below={this.renderCash(order)}
      />
    );
  }
}

export default withAppearance(ShownOrder, styles);
