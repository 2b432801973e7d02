/*
 * Lays out the money lines of an order, from the subtotal to the total and, once a paid amount is
 * known, on to what was paid and what remains. render puts the lines in reading order and leaves
 * the payment part to renderPaid, while renderLine draws each single line. Nothing is kept in
 * state: the remainder is worked out from the props on each render. Amounts that may be null go
 * through toAmount or a null check before anything is calculated with them.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { isDue, toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { getTaxDetailLines } from '@/models/orders/orderReceipt';
import type { Currency } from '@/models/places/Currency';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { LitePalette } from '@/ui/base/LitePalette';

const texts = textsOf(orderRecords);

type Amount = number | null;

interface TotalsProps {
  currency: Currency | null;
  subtotal: Amount;
  discount: Amount;
  tax: Amount;
  tip?: Amount;
  surcharge?: Amount;
  total: Amount;
  taxDetails?: Order['taxDetails'];
  /** What has been paid of it, if that is known: then also what is left. */
  paid?: Amount;
  /**
   * Drawn as a negative line by renderPaid, so it shows just where paid is known. It does not
   * change the remainder.
   */
  refunded?: Amount;
  /** What has still to go back. */
  overpaid?: Amount;
  /** What came back before it was paid, and needs no money any more. */
  returned?: Amount;
  /** Nobody owes the rest any more. */
  isOver?: boolean;
  /** The total stands elsewhere. */
  hidesTotal?: boolean;
  lite?: boolean;
  style?: StyleProp<ViewStyle>;
}

const styles = (colors: Palette) => ({
  container: { gap: 8, paddingHorizontal: 24, paddingVertical: 16 },
  line: { flexDirection: 'row', gap: 16 },
  label: { flex: 1 },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  strong: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text_lite: { fontFamily: LitePalette.fontRegular, fontSize: 15, color: LitePalette.muted },
  strong_lite: { fontFamily: LitePalette.fontBlack, fontSize: 17, color: LitePalette.title },
});

/** How an amount comes about, down to its total. What is zero is left out, but for the tax. */
class OrderTotalsComponent extends BasePureComponent<TotalsProps> {
  /**
   * The label doubles as the React key, so the labels within one mapped list, such as the tax
   * lines, have to differ.
   */
  renderLine = (label: string, amount: number, role: 'text' | 'strong' = 'text') => {
    const { currency, lite } = this.props;
    // Later styles win, so the lite look lies over the normal one of the same role: strong with
    // lite ends in strong_lite.
    const look = [this.styles[role], lite && this.styles[`${role}_lite`]];
    return (
      <View key={label} style={this.styles.line}>
        <Text style={[look, this.styles.label]}>{label}</Text>
        <Text style={look} selectable>
          {formatAmount(currency, amount)}
        </Text>
      </View>
    );
  };

  override render() {
    const { currency, subtotal, discount, tax, tip, surcharge, total, taxDetails = null, paid, style } = this.props;
    // Label and amount in display order. A pair whose amount is not above zero draws nothing.
    const extras: [string, number][] = [
      [texts.word_tip, toAmount(tip)],
      [texts.word_surcharge, toAmount(surcharge)],
    ];
    // A paid of 0 still counts as known, hence the comparison with null. What is left is the total
    // minus paid minus returned: 50, 20 and 10 leave 20.
    return (
      <View style={[this.styles.container, style]}>
        {this.renderLine(texts.word_subtotal, toAmount(subtotal))}
        {toAmount(discount) > 0 && this.renderLine(texts.word_discount, -toAmount(discount))}
        {getTaxDetailLines({ taxDetails, tax, currency }).map(({ name, amount }) => this.renderLine(name, amount))}
        {extras.map(([label, amount]) => amount > 0 && this.renderLine(label, amount))}
        {!this.props.hidesTotal && this.renderLine(texts.word_total, toAmount(total), 'strong')}
        {paid != null && this.renderPaid(paid, toAmount(total) - paid - toAmount(this.props.returned))}
      </View>
    );
  }

  /**
   * The remainder needs a due rest, an order that is not over, a visible total and some money paid
   * or returned. Without that last condition it would repeat the total: 50 with 0 paid leaves 50.
   * The overpaid line does not depend on any of this.
   */
  renderPaid(paid: number, rest: number) {
    const refunded = toAmount(this.props.refunded);
    const returned = toAmount(this.props.returned);
    const overpaid = toAmount(this.props.overpaid);
    return (
      <>
        {paid > 0 && this.renderLine(texts.order_total_paid, paid)}
        {returned > 0 && this.renderLine(texts.order_total_returned, returned)}
        {refunded > 0 && this.renderLine(texts.order_total_refunded, -refunded)}
        {isDue(rest) &&
          !this.props.isOver &&
          (paid > 0 || returned > 0) &&
          !this.props.hidesTotal &&
          this.renderLine(texts.order_total_remaining, rest, 'strong')}
        {overpaid > 0 && this.renderLine(texts.order_total_overpaid, overpaid, 'strong')}
      </>
    );
  }
}

export default withAppearance(OrderTotalsComponent, styles);
