/*
 * Draws one thing being refunded: a head with name and optional amount, a line of text and, when
 * onStep is given, a row with a minus button, a count and a plus button for each kind. It holds no
 * count itself. A press goes up through onStep as a kind with +1 or -1, and the new number shows
 * once the parent hands down changed quantities.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { refund } from '@/foundation/texts/refund';
import { RefundInventoryType } from '@/models/orders/OrderRefund';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import StepButton from '@/ui/controls/StepButton';
import { KINDS, noQuantities, type Quantities } from './quantities';

const texts = textsOf(refund);

interface RefundLineProps {
  name: string;
  /** What is left of it, or what one costs. */
  text: string;
  /** What all of it comes to, once that is known. */
  amount?: string;
  /**
   * When left out, noQuantities stands in, so the counters still have a number to show.
   */
  quantities?: Quantities;
  /** Work that was done, or a typed amount: no stock takes it back. */
  isUncounted?: boolean;
  /** Without it there is nothing to count. */
  onStep?: (kind: RefundInventoryType, step: number) => void;
  /**
   * Also the prefix for the test ids of the buttons, which add the kind and "more" or "less" to
   * it.
   */
  testID: string;
}

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 24, paddingVertical: 12 },
  head: { flexDirection: 'row', gap: 16 },
  amount: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 52 },
  kind: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  quantity: {
    minWidth: 48,
    textAlign: 'center',
    fontFamily: FontFamily.bold,
    fontSize: 18,
    color: colors.primaryText,
  },
});

/** Something that comes back, with how many units can be sold again and how many cannot. */
class RefundLine extends BasePureComponent<RefundLineProps> {
  /**
   * Used for the visible caption and for the spoken label of both buttons, so the two stay the
   * same. An uncounted line gets the neutral wording whatever the kind is.
   */
  private captionOf(kind: RefundInventoryType) {
    if (this.props.isUncounted) return texts.refund_quantity;
    return kind === RefundInventoryType.RETURN ? texts.refund_to_stock : texts.refund_damaged;
  }

  /**
   * Passes the step on without looking at the count, so any lower or upper limit has to be kept by
   * whoever handles onStep.
   */
  renderStep(kind: RefundInventoryType, step: 1 | -1) {
    const { name, onStep, testID } = this.props;
    // The label names the thing and the kind as well, because a page can show many of these
    // buttons and a bare "more" would not tell them apart.
    const label = step > 0 ? texts.word_more : texts.word_less;
    return (
      <StepButton
        step={step}
        label={`${label}: ${name}, ${this.captionOf(kind)}`}
        onPress={() => onStep?.(kind, step)}
        testID={`${testID}-${kind}-${step > 0 ? 'more' : 'less'}`}
      />
    );
  }

  override render() {
    // An uncounted line has one row, and its count is kept under RETURN. The amount is tested with
    // !! because an empty string would otherwise be rendered as bare text inside a View, which
    // React Native does not allow.
    const { name, text, amount, quantities = noQuantities, isUncounted, onStep, testID } = this.props;
    return (
      <View style={this.styles.container} testID={testID}>
        <View style={this.styles.head}>
          <Text style={this.styles.name} numberOfLines={2}>
            {name}
          </Text>
          {!!amount && <Text style={this.styles.amount}>{amount}</Text>}
        </View>
        <Text style={this.styles.text}>{text}</Text>
        {onStep &&
          (isUncounted ? [RefundInventoryType.RETURN] : KINDS).map(kind => (
            <View key={kind} style={this.styles.row}>
              <Text style={this.styles.kind}>{this.captionOf(kind)}</Text>
              {this.renderStep(kind, -1)}
              <Text style={this.styles.quantity}>{quantities[kind]}</Text>
              {this.renderStep(kind, 1)}
            </View>
          ))}
      </View>
    );
  }
}

export default withAppearance(RefundLine, styles);
