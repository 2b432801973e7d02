/*
 * Draws one document line as a row: title and cost on top, then a "counted × price" line with an
 * optional badge, the description and the line's own discounts. It keeps no state, and everything
 * shown comes from its props. A tap hands the same line object back through `onPress`, which
 * `DocumentEditor` uses to open the line sheet. `withAppearance` binds the `styles` function to
 * the exported component.
 */
import { Text, View } from 'react-native';
import DiscountComponent from '@/features/discounts/DiscountComponent';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import type { DocumentLine } from '@/models/documents/BusinessDocument';
import type { Currency } from '@/models/places/Currency';
import type { Discount } from '@/models/prices/Discount';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { costOf } from './documentLines';

interface DocumentLineRowProps {
  line: DocumentLine;
  currency: Currency | null;
  /** In what it counts: "kg". */
  unit?: string;
  /** The order that it bills, or what else people should know of it. */
  badge?: string | null;
  discounts: readonly Discount[];
  /**
   * The parameter is `any` so that an editor of a narrower line type can pass its own handler,
   * which a `DocumentLine` parameter would reject under strict function types.
   */
  onPress?: (line: any) => void;
  onRemoveDiscount?: (discount: Discount) => void;
  testID: string;
}

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 24, paddingVertical: 12, minHeight: 60, justifyContent: 'center' },
  line: { flexDirection: 'row', gap: 16, alignItems: 'baseline' },
  title: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
  text: { flex: 1, marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  badge: { color: colors.secondaryText },
});

/** What is billed, how much of it, and what that costs before taxes. */
class DocumentLineRow extends BasePureComponent<DocumentLineRowProps> {
  private renderContent() {
    const { line, currency, unit, badge, discounts, onRemoveDiscount, testID } = this.props;
    const { title, description, quantity, amount } = line;
    // A missing quantity counts as 1, and an absent unit is filtered out together with its space.
    // Quantity 2.5 with unit "kg" gives "2.5 kg", and null without a unit gives "1". The next step
    // puts "×" and the price of one after it, with a missing price shown as 0.
    const counted = [formatNumber(quantity ?? 1, currency), unit].filter(Boolean).join(' ');
    const units = `${counted} × ${formatAmount(currency, amount ?? 0)}`;
    return (
      <>
        <View style={this.styles.line}>
          <Text style={this.styles.title} numberOfLines={2}>
            {title || '-'}
          </Text>
          <Text style={this.styles.amount}>{formatAmount(currency, costOf(line))}</Text>
        </View>
        <Text style={this.styles.text}>{[units, badge].filter(Boolean).join(' · ')}</Text>
        {!!description && (
          <Text style={this.styles.text} numberOfLines={2}>
            {description}
          </Text>
        )}
        {discounts.map((discount, place) => (
          <DiscountComponent
            key={discount.id ?? `typed ${place}`}
            discount={discount}
            currency={currency}
            compact
            onRemove={onRemoveDiscount}
            testIDPrefix={`${testID}-discount`}
          />
        ))}
      </>
    );
  }

  /**
   * Without `onPress` the same content sits in a plain `View`, so a read-only row neither reacts
   * to touch nor carries an edit label.
   */
  override render() {
    const { line, onPress, testID } = this.props;
    if (!onPress)
      return (
        <View style={this.styles.container} testID={testID}>
          {this.renderContent()}
        </View>
      );
    return (
      <Touchable
        style={this.styles.container}
        onPress={() => onPress(line)}
        accessibilityLabel={`${texts.word_edit}: ${line.title}`}
        testID={testID}
      >
        {this.renderContent()}
      </Touchable>
    );
  }
}

export default withAppearance(DocumentLineRow, styles);
