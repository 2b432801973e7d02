/*
 * Draws one payout as a row: who was paid, when, and how much. A void payout stays in the list,
 * but is struck through, marked as void and closed to presses, which matches the history view's
 * refusal to open it. The name comes from the same helper as in that view's question, so both call
 * the recipient alike.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { formatDateDayHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { financial } from '@/foundation/texts/financial';
import { textsOf } from '@/foundation/texts/Localization';
import type { Payout } from '@/models/finance/Payout';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { warningColor } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { nameOf } from './settlement';

const texts = textsOf(financial);

interface PayoutHistoryRowProps {
  item: Payout;
  onPress: (item: Payout) => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * A function of the palette, so the colors follow the appearance in use.
 */
const styles = (colors: Palette) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
  void: { textDecorationLine: 'line-through', color: colors.secondaryText },
});

/** Money that somebody was paid. */
class PayoutHistoryRow extends RowComponent<PayoutHistoryRowProps> {
  /**
   * The one place for the row's own height: render asks heightOfRow for it and does not repeat the
   * number.
   */
  getSize() {
    return 60;
  }
  /**
   * Taken from the payout's id, so a row keeps its identity when other payouts are loaded around
   * it.
   */
  override getKey() {
    return String(this.props.item.id);
  }

  override render() {
    const { item, onPress, style } = this.props;
    // Both paidAt and amount may be missing. Without a time, a void payout shows its mark with no
    // dot after it; an amount of null is left out, while 0 is still printed.
    const { kind, status, paidAt, amount, currency } = item;
    const isVoid = status === 'void';
    // False for a payout that stands, which React Native skips in a style array. Placed last in
    // the array, so that its gray wins over the normal text color.
    const struck = isVoid && this.styles.void;
    return (
      <Touchable
        style={[this.styles.row, { height: heightOfRow(this) }, style]}
        onPress={() => onPress(item)}
        disabled={isVoid}
        testID="financial-payout-history-payout"
      >
        <View style={this.styles.texts}>
          <Text style={[this.styles.name, struck]} numberOfLines={1}>
            {nameOf(kind === 'business', item)}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {isVoid && <Text style={{ color: warningColor(this.colors) }}>{texts.financial_payout_void}</Text>}
            {isVoid && paidAt && ' • '}
            {paidAt && formatDateDayHour(inShop(paidAt))}
          </Text>
        </View>
        {amount !== null && <Text style={[this.styles.amount, struck]}>{formatAmount(currency, amount)}</Text>}
      </Touchable>
    );
  }
}

export default withAppearance(PayoutHistoryRow, styles);
