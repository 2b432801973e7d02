/*
 * Draws one balance as a row: a tile, a name with a line below it, and the amount. A balance with
 * a platform card gets the card's face, the end of its number and its state, while one without
 * takes icon, colour and text from its type. The wide flag decides where the state goes: into a
 * badge of its own, or into the second line.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import {
  getBalanceTypeAttributes,
  getPrettyPlatformCardStatusAttributes,
} from '@/foundation/captions/loyaltyAttributes';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { giftCards } from '@/foundation/texts/giftCards';
import { textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Balance } from '@/models/loyalty/Balance';
import { PlatformCardStatus } from '@/models/loyalty/PlatformCard';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { CardFace, type CardLook } from '@/ui/parts/CardFace';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import StatusBadge from '@/ui/parts/StatusBadge';
import { endOfNumber } from './giftCards';

const texts = textsOf(giftCards);

interface BalanceCellProps {
  balance: Balance;
  /**
   * Used for balances with a platform card; the tile of the others comes from their type.
   */
  look: CardLook;
  /** The state stands in a column of its own, where there is room. */
  wide?: boolean;
  onPress: (balance: Balance) => void;
  /**
   * Laid after the container style, so it can override the row's own height and padding.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Shared by the container style and getSize(), so that the size told to the list and the height
 * drawn stay equal.
 */
const HEIGHT = 78;
const TILE = 54;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  tile: { width: TILE, height: TILE, borderRadius: 12, overflow: 'hidden' },
  tile_idle: { opacity: 0.45 },
  tile_icon: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.primaryContent },
  texts: { flex: 1 },
  name_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  status: { width: 96 },
  amount_wide: { width: 132 },
  amount_text: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText, textAlign: 'right' },
});

/** What somebody has to her credit: a gift card in the colours of the shop, or points. */
class BalanceCellComponent extends RowComponent<BalanceCellProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * The face is drawn at the size of the tile, and any status but ACTIVE fades it to 0.45.
   */
  renderTile() {
    const { balance, look } = this.props;
    const { platformCard } = balance;
    if (platformCard)
      return (
        <View style={[this.styles.tile, platformCard.status !== PlatformCardStatus.ACTIVE && this.styles.tile_idle]}>
          <CardFace look={look} width={TILE} height={TILE} close />
        </View>
      );
    const { icon, color } = getBalanceTypeAttributes(balance.type);
    return (
      <View style={[this.styles.tile, this.styles.tile_icon]}>
        <Icon name={icon} size={28} color={color} />
      </View>
    );
  }

  override render() {
    const { balance, wide, onPress, style, testID } = this.props;
    // Whether there is a currency decides how the amount reads: with one it is formatted as money,
    // without one it is a bare number followed by word_points.
    const { platformCard, businessCustomer, currency, amount, type } = balance;
    // The customer on the card comes first, the one on the balance stands in. With neither, or
    // with an empty name, the row shows gift_cards_nobody.
    const customer = platformCard?.customer ?? businessCustomer;
    // Stays undefined without a card, which also keeps the badge away from a wide row of points.
    const state = platformCard && getPrettyPlatformCardStatusAttributes(platformCard.status);
    // A narrow row names the state just when the card is not active: a frozen card reads as the
    // end of its number, a dot and the state, an active one as the number alone. A wide row has
    // the badge for both, so the line does not repeat it.
    const isIdle = platformCard && platformCard.status !== PlatformCardStatus.ACTIVE;
    const about = platformCard ? endOfNumber(platformCard) : getBalanceTypeAttributes(type).text;
    return (
      <Touchable style={[this.styles.container, style]} onPress={() => onPress(balance)} testID={testID}>
        {this.renderTile()}
        <View style={this.styles.texts}>
          <FitText style={this.styles.name_text}>{customer?.getFullName() || texts.gift_cards_nobody}</FitText>
          <FitText style={this.styles.text}>{isIdle && !wide ? `${about} · ${state?.text}` : about}</FitText>
        </View>
        {state && wide && <StatusBadge text={state.text} color={state.color} style={this.styles.status} />}
        <Text style={[this.styles.amount_text, wide && this.styles.amount_wide]}>
          {currency ? formatAmount(currency, amount) : `${toAmount(amount)} ${texts.word_points}`}
        </Text>
      </Touchable>
    );
  }
}

export default withAppearance(BalanceCellComponent, styles);
