/*
 * Draws one movement of a balance as a row: a plus or minus mark, a line that says where it came
 * from, its time and its amount. The movement alone does not tell enough, so the balance comes
 * along for the currency and for the card behind it. The sign of the amount decides mark, colour
 * and wording alike.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { getBalanceOperationAttributes } from '@/foundation/captions/loyaltyAttributes';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { balances } from '@/foundation/texts/balances';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Balance, BalanceDetail } from '@/models/loyalty/Balance';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { RowComponent } from '@/ui/lists/RowComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(balances);

interface MovementRowProps {
  movement: BalanceDetail;
  balance: Balance;
  style?: StyleProp<ViewStyle>;
}

/**
 * Used by the style and by getSize(), which tells the height without measuring. Both must stay
 * equal, or the space reckoned for a row would differ from the one it takes.
 */
const HEIGHT = 72;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  mark: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 20,
  },
  texts: { flex: 1 },
  name_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount_text: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
});

/** "Order 1048", "Refund of order 1019", or what else has moved the balance. */
function describe({ orderId, operationType, amount }: BalanceDetail, { platformCard }: Balance) {
  // A balance without a card is worded by its operation type alone. The order and the sign play no
  // part there.
  if (!platformCard) return getBalanceOperationAttributes(operationType).text;
  // Zero counts as spent, here as well as in render().
  const isGiven = toAmount(amount) > 0;
  if (!orderId) return isGiven ? texts.balances_issued : texts.balances_spent;
  const id = String(orderId);
  if (!isGiven) return fillText(texts.balances_order, { id });
  // Money that comes on with an order is a sale if that order is the one the card came from, and a
  // refund otherwise. For a card from order 1048, +50 with 1048 reads as sold, -20 with 1050 as an
  // order, and +20 with 1050 as given back.
  return fillText(orderId === platformCard.sourceOrderId ? texts.balances_sold : texts.balances_order_back, { id });
}

/** What came onto a balance, or off it. */
class MovementRow extends RowComponent<MovementRowProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { movement, balance, style } = this.props;
    // The same test as in describe(), so the mark never contradicts the words. The plus sign
    // before the amount is added below, for positive amounts.
    const isGiven = toAmount(movement.amount) > 0;
    return (
      <View style={[this.styles.container, style]}>
        <View style={this.styles.mark}>
          <Icon
            name={isGiven ? 'plus' : 'minus'}
            size={22}
            color={isGiven ? this.colors.positive : this.colors.iconSecondary}
          />
        </View>
        <View style={this.styles.texts}>
          <FitText style={this.styles.name_text}>{describe(movement, balance)}</FitText>
          <FitText style={this.styles.text}>{formatOrderDateWithHour(movement.createdAt)}</FitText>
        </View>
        <Text style={this.styles.amount_text} testID="balance-movements-amount">
          {isGiven && '+'}
          {movement.getBalanceOperationPrettyAmount(balance.currency)}
        </Text>
      </View>
    );
  }
}

export default withAppearance(MovementRow, styles);
