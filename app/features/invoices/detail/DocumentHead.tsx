/*
 * Draws the top of a document screen: title, date with hour, one large amount, the label that says
 * what that amount means, and a row of status badges. It holds no state of its own. The caller
 * picks the amount and the label together and passes both in, and the palette reaches the styles
 * as an argument, so colours are not fixed at import.
 */
import { Text, View } from 'react-native';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import type { Currency } from '@/models/places/Currency';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import StatusBadge from '@/ui/parts/StatusBadge';

/**
 * Both fields are spread into StatusBadge as props. The text is also the React key in the row, so
 * two states in one list need different texts.
 */
export interface State {
  text: string;
  color: string;
}

interface DocumentHeadProps {
  title: string;
  amount: number;
  /** What the amount is: all of it, or what is left to pay. */
  label: string;
  currency: Currency | null;
  createdAt: Date | null;
  /**
   * An empty list is fine: the row is still drawn, with no badges in it.
   */
  states: readonly State[];
  testID: string;
}

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 24, paddingVertical: 20, gap: 4, backgroundColor: colors.secondaryContent },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { marginTop: 8, fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
  states: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 4, marginTop: 8 },
});

/** What a document is, where it stands, and the one figure that it is about. */
class DocumentHead extends BasePureComponent<DocumentHeadProps> {
  override render() {
    // The testID is a prefix here: "invoice-detail" gives "invoice-detail-amount" and
    // "invoice-detail-states".
    const { title, amount, label, currency, createdAt, states, testID } = this.props;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title} accessibilityRole="header">
          {title}
        </Text>
        <Text style={this.styles.text}>{formatOrderDateWithHour(inShop(createdAt))}</Text>
        <Text style={this.styles.amount} numberOfLines={1} adjustsFontSizeToFit testID={`${testID}-amount`}>
          {formatAmount(currency, amount)}
        </Text>
        <Text style={this.styles.text}>{label}</Text>
        <View style={this.styles.states} testID={`${testID}-states`}>
          {states.map(state => (
            <StatusBadge key={state.text} {...state} />
          ))}
        </View>
      </View>
    );
  }
}

export default withAppearance(DocumentHead, styles);
