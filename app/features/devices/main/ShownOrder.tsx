import { ScrollView, Text, View } from 'react-native';
import { describeLines } from '@/features/orders/describeLines';
import OrderTypeBadgeComponent from '@/features/orders/OrderTypeBadgeComponent';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel, getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { cashDiscount } from '@/foundation/texts/cash/cashDiscount';
import { textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { CustomerDisplayRecord } from '@/models/devices/CustomerDisplay';
import { Order } from '@/models/orders/Order';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import { getTaxDetailLines } from '@/models/orders/orderReceipt';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { FitText } from '@/ui/parts/FitText';
import PriceCard from './PriceCard';
import ShownLines from './ShownLines';

const texts = textsOf(cashDiscount);

interface ShownOrderProps {
  display: Partial<CustomerDisplayRecord>;
  /** The customer is still there. */
  onTouch: () => void;
}

const styles = (colors: Palette) => ({
  container: { flex: 1, flexDirection: 'row', backgroundColor: colors.primaryBackground },
  side: { flex: 1, borderRightWidth: 1, borderColor: colors.borderContent },
  side_content: { padding: 24, gap: 12 },
  business: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  business_text: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText },
  title_text: { marginTop: 20, fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.secondaryAccent },
  name_text: { flex: 1, fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  order: { flex: 2, backgroundColor: colors.secondaryContent },
  totals: { gap: 4, paddingHorizontal: 24, paddingVertical: 16, borderTopWidth: 1, borderColor: colors.borderContent },
  row: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 16 },
  text: { fontFamily: FontFamily.regular, fontSize: 17, color: colors.secondaryText },
  total_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  sum_text: { flexShrink: 1, fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
});

/** While the cashier types, the customer reads along. */
class ShownOrder extends BasePureComponent<ShownOrderProps> {
  private hasPrices = () => ApplicationManager.getInstance().isCashDiscountEnable();

  /** Cash may cost less; what has been paid of the order is not asked for again. */
  private getPrices(order: Order) {
    const totals = this.props.display.orderTotals as OrderTotals | undefined;
    const left = (amount: unknown) =>
      formatAmount(order.currency, Math.max(0, toAmount(amount) - toAmount(order.paid)));
    const total = totals?.total ?? order.total;
    return { card: left(total), cash: left(totals?.cashTotal ?? order.cashTotal ?? total) };
  }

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
    const { requestCustomer, requestUser } = order;
    // The walk-in customer stands for many, and is nobody's name.
    const name = requestCustomer?.default ? '' : (requestCustomer ?? requestUser)?.getFullName();
    const prices = this.renderPrices(order);
    return (
      <ScrollView style={this.styles.side} contentContainerStyle={this.styles.side_content}>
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
      </ScrollView>
    );
  }

  private renderTotals(order: Order) {
    const { currency, subtotal, discount, tip, surcharge, total } = order;
    const parts: [label: string, amount: number][] = [
      [texts.word_subtotal, toAmount(subtotal)],
      [texts.word_discount, -toAmount(discount)],
      ...getTaxDetailLines(order).map(({ name, amount }): [string, number] => [name, amount]),
      [texts.word_tip, toAmount(tip)],
      [texts.word_surcharge, toAmount(surcharge)],
    ];
    // Without a column for it, the other price stands right below the total.
    const showsCash = !this.wide && this.hasPrices() && this.props.display.allowPayAtCounter !== false;
    return (
      <View style={this.styles.totals}>
        {parts
          .filter(([, amount]) => amount !== 0)
          .map(([label, amount]) => (
            <View key={label} style={this.styles.row}>
              <Text style={this.styles.text}>{label}</Text>
              <Text style={this.styles.text}>{formatAmount(currency, amount)}</Text>
            </View>
          ))}
        <View style={this.styles.row}>
          <Text style={this.styles.total_text}>{texts.word_total}</Text>
          <FitText style={this.styles.sum_text} testID="customer-display-total">
            {formatAmount(currency, total)}
          </FitText>
        </View>
        {showsCash && (
          <View style={this.styles.row}>
            <Text style={this.styles.text}>{texts.cash_discount_cash_total}</Text>
            <Text style={this.styles.text}>{this.getPrices(order).cash}</Text>
          </View>
        )}
      </View>
    );
  }

  override render() {
    const { display, onTouch } = this.props;
    const order = new Order().deserialize(display.order as object);
    const title = [texts.word_order, (order.sequence || order.id) && formatOrderDisplayLabel(order)];
    return (
      <View style={this.styles.container} onTouchStart={onTouch} onPointerDown={onTouch}>
        {this.wide && this.renderSide(order)}
        <View style={this.styles.order}>
          <HeaderComponent title={title.filter(Boolean).join(' ')} />
          <ShownLines lines={describeLines(order, !!display.orderTotals)} currency={order.currency} />
          {this.renderTotals(order)}
        </View>
      </View>
    );
  }
}

export default withAppearance(ShownOrder, styles);
