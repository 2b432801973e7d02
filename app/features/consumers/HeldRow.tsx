/*
 * Draws one balance as a row: a small picture, a name with a second line, and the amount. Whether
 * there is a platformCard decides most of it, as a gift card gets a card face and its last digits,
 * and other balances an icon and a date.
 */
import { Text, View } from 'react-native';
import { USUAL_LOOK } from '@/features/balances/cardLook';
import { getBalanceTypeAttributes } from '@/foundation/captions/loyaltyAttributes';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Balance } from '@/models/loyalty/Balance';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { CardFace } from '@/ui/parts/CardFace';
import { Icon } from '@/ui/parts/Icon';
import TwoLines from './TwoLines';

interface HeldRowProps {
  balance: Balance;
  onPress: (balance: Balance) => void;
}

const texts = textsOf(belongings);

/**
 * Shared by the style of the frame and by the CardFace inside it, so both keep the same size and
 * the rounded corners cut the face at its edge.
 */
const [WIDTH, HEIGHT] = [76, 48];

/** As those call it who hold it. */
function nameOf({ type, platformCard }: Balance) {
  // Asked first, so the type does not matter for the name of a balance with a card.
  if (platformCard) return texts.wallet_gift_card;
  // Each type that contains "loyalty" is called points. Others, and a missing type, take their
  // caption from getBalanceTypeAttributes.
  return type?.includes('loyalty') ? texts.wallet_points : getBalanceTypeAttributes(type).text;
}

const styles = (colors: Palette) => ({
  row: { height: 76, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  card: { width: WIDTH, height: HEIGHT, borderRadius: 4, overflow: 'hidden' },
  mark: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.primaryContent },
  amount: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
});

/** Money or points that she holds with a shop. Gift cards are drawn as what they are. */
class HeldRow extends BasePureComponent<HeldRowProps> {
  override render() {
    const { balance, onPress } = this.props;
    const { platformCard, currency, amount, createdAt } = balance;
    // Needed for the icon only, so it plays no part once there is a card.
    const kind = getBalanceTypeAttributes(balance.type);
    // A number ending in 004821 gives 4821, and one shorter than four digits is taken whole.
    // Without a card or a number the value is empty or undefined, and the second line falls back
    // to the date of creation.
    const end = platformCard?.cardNumber?.slice(-4);
    // An amount with a currency is written as money; one without is shown as a bare number.
    return (
      <Touchable
        style={this.styles.row}
        onPress={() => onPress(balance)}
        testID={`wallet-manager-balance-${balance.id}`}
      >
        <View style={[this.styles.card, !platformCard && this.styles.mark]}>
          {platformCard ? (
            <CardFace look={USUAL_LOOK} width={WIDTH} height={HEIGHT} />
          ) : (
            <Icon name={kind.icon} color={this.colors.secondaryAccent} />
          )}
        </View>
        <TwoLines name={nameOf(balance)} text={end ? `•••• ${end}` : formatDateYear(createdAt)} />
        <Text style={this.styles.amount}>{currency ? formatAmount(currency, amount) : toAmount(amount)}</Text>
      </Touchable>
    );
  }
}

export default withAppearance(HeldRow, styles);
