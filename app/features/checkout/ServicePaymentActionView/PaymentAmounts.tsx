/*
 * Shows either one large figure, for what is due, handed back or settled, or the card and cash
 * prices as boxes that work like radio buttons. Whether prices is set decides between the two. The
 * choice is not kept here: a press reports its kind to the parent, and the highlight moves once
 * selected comes back changed.
 */
import { Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import { cashDiscount } from '@/foundation/texts/cash/cashDiscount';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import type { Currency } from '@/models/places/Currency';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import type { PriceKind } from '../charge/totals';
import styles from './PaymentAmounts.styles';

const texts = textsOf(cashDiscount, payment);

interface PaymentAmountsProps {
  currency: Currency | null;
  /** Below zero, it is the change. */
  pending: number | null;
  /**
   * Read only for the line about a part payment, beside the single figure.
   */
  total: number | null;
  /** What the server has received of it. */
  paid: number;
  /** What stands above it once nothing is left to pay. */
  settled: string;
  /** Both prices, where those who pay in cash pay less. */
  prices: Partial<Record<PriceKind, number | null>> | null;
  selected: PriceKind;
  onPressTotal: (kind: PriceKind) => void;
}

const UNKNOWN = '- - -';

/** What is left to pay, in letters that both sides of the counter can read. */
class PaymentAmounts extends BaseComponent<PaymentAmountsProps> {
  /**
   * The loose comparison catches undefined as well, which a missing price gives; 0 is a known
   * amount and gets formatted.
   */
  private format = (amount: number | null | undefined) =>
    amount == null ? UNKNOWN : formatAmount(this.props.currency, amount);

  renderSingleTotal() {
    const { pending, total, paid, settled } = this.props;
    // Nothing pending is not enough: where nothing has been paid either, the title stays
    // payment_due above a zero.
    const isPaid = pending === 0 && paid > 0;
    const isChange = pending !== null && pending < 0;
    // Null and 0 pass through `pending &&` unchanged, so an unknown amount ends as UNKNOWN, while
    // -5 shows as 5 under the title for change. With pending 15, paid 5 and total 20, the small
    // line tells 5 of 20.
    return (
      <View style={this.styles.single}>
        <Text style={this.styles.title_text}>
          {isPaid ? settled : isChange ? texts.payment_change : texts.payment_due}
        </Text>
        <FitText style={this.styles.pending_text} testID="service-payment-action-pending">
          {this.format(isPaid ? paid : pending && Math.abs(pending))}
        </FitText>
        {paid > 0 && !isPaid && (
          <Text style={this.styles.part_text}>
            {fillText(texts.payment_part_paid, { paid: this.format(paid), total: this.format(total) })}
          </Text>
        )}
      </View>
    );
  }

  /**
   * An arrow function, since map gets it bare and a plain method would lose `this`.
   */
  private renderTotal = (kind: PriceKind) => {
    const { prices, selected, onPressTotal } = this.props;
    const isSelected = kind === selected;
    const title = kind === 'card' ? texts.cash_discount_card_total : texts.cash_discount_cash_total;
    const amount = this.format(prices?.[kind]);
    return (
      <Touchable
        key={kind}
        style={[this.styles.total, isSelected && this.styles.total_selected]}
        activeOpacity={0.8}
        role="radio"
        aria-checked={isSelected}
        accessibilityLabel={`${title} ${amount}`}
        onPress={() => onPressTotal(kind)}
        testID={`service-payment-action-total-${kind}`}
      >
        <View style={this.styles.total_head}>
          <FitText style={this.styles.title_text}>{title}</FitText>
          <Icon
            name={kind === 'card' ? 'credit-card' : 'cash'}
            color={isSelected ? this.colors.positive : this.colors.iconMuted}
          />
        </View>
        <FitText style={this.styles.total_text}>{amount}</FitText>
      </Touchable>
    );
  };

  override render() {
    const { prices } = this.props;
    if (!prices) return this.renderSingleTotal();
    // `in` asks for the key, not the value: { card: 20, cash: null } gives two boxes, the second
    // with UNKNOWN, and { card: 20 } only one. Card comes first, whatever the order of the keys.
    return (
      <View style={this.styles.double} role="radiogroup">
        {(['card', 'cash'] as const).filter(kind => kind in prices).map(this.renderTotal)}
      </View>
    );
  }
}

export default withAppearance(PaymentAmounts, styles);
