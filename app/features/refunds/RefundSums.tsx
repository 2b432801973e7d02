/*
 * Shows a bar with the total of a refund on the right and, on the left, how it is made up. All
 * figures come in as props and are formatted, not added up.
 */
import { Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { refund } from '@/foundation/texts/refund';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';

const texts = textsOf(refund);

interface RefundSumsProps {
  subtotal: number;
  /** Null while only the server knows it. */
  tax: number | null;
  /**
   * Zero is treated like a missing value: the part is left out.
   */
  surcharge?: number;
  /**
   * Shown as given. The caller has to make it fit the other figures.
   */
  total: number;
  currency: string | null;
  testID: string;
}

const styles = (colors: Palette) => ({
  ground: {
    paddingVertical: 10,
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  column: { ...theme(colors).tablet_center, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 24 },
  text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  total: { fontFamily: FontFamily.bold, fontSize: 22, color: colors.primaryText },
});

/** What the chosen goods come to, above the way on. */
class RefundSums extends BasePureComponent<RefundSumsProps> {
  override render() {
    const { subtotal, tax, surcharge, total, currency, testID } = this.props;
    // With a subtotal of 10, a tax of 0.80 and no surcharge this gives two parts joined by a dot.
    // While the tax is null the parts are not shown at all, so the zero used for it here does not
    // reach the screen. A tax of 0 is a known tax and is shown.
    const parts = [
      `${texts.word_subtotal} ${formatAmount(currency, subtotal)}`,
      `${texts.word_tax} ${formatAmount(currency, tax ?? 0)}`,
      ...(surcharge ? [`${texts.word_surcharge} ${formatAmount(currency, surcharge)}`] : []),
    ];
    return (
      <View style={this.styles.ground}>
        <View style={this.styles.column}>
          <Text style={this.styles.text}>{tax === null ? texts.refund_before_tax : parts.join(' · ')}</Text>
          <Text style={this.styles.total} testID={`${testID}-total`}>
            {formatAmount(currency, total)}
          </Text>
        </View>
      </View>
    );
  }
}

export default withAppearance(RefundSums, styles);
