/*
 * Draws one cash count as a pressable row: the span it covers in shop time, a badge for the
 * difference, who counted and the reviewed total. Everything comes from the count given in the
 * props, and a press hands that same count back to the parent.
 */
import { Text, View } from 'react-native';
import { getPrettyTimeSpan } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { toAmount } from '@/models/amounts';
import type { CashReconciliation } from '@/models/payments/CashReconciliation';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import StatusBadge from '@/ui/parts/StatusBadge';
import { describeDifference } from './cashCount';

interface CashCountRowProps {
  count: CashReconciliation;
  onPress: (count: CashReconciliation) => void;
  testID: string;
}

/**
 * Fixes the drawn height and is what getSize reports, so the two can't drift apart. The texts are
 * held to one line to fit in it.
 */
const HEIGHT = 76;

/**
 * Only the user's name may shrink, so a long one is cut short and the badge beside it stays whole.
 */
const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  texts: { flex: 1, gap: 4 },
  state: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  who: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/** A count in a list: of which hours, whether the drawer agreed, and what was in it. */
class CashCountRow extends RowComponent<CashCountRowProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { count, onPress, testID } = this.props;
    const { reconciliationStartDate, reconciliationEndDate, currency } = count;
    // Any difference other than 0 takes the same colour, whether the drawer held too much or too
    // little; which of them it was is left to the text of the badge.
    const color = toAmount(count.cashierDifference) ? this.colors.aux03 : this.colors.positive;
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(count)} testID={testID}>
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {getPrettyTimeSpan(inShop(reconciliationStartDate), inShop(reconciliationEndDate))}
          </Text>
          <View style={this.styles.state}>
            <StatusBadge text={describeDifference(count)} color={color} />
            <Text style={this.styles.who} numberOfLines={1}>
              {count.userName}
            </Text>
          </View>
        </View>
        <Text style={this.styles.name}>{formatAmount(currency, toAmount(count.cashierReviewedTotal))}</Text>
      </Touchable>
    );
  }
}

export default withAppearance(CashCountRow, styles);
