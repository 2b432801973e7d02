/*
 * Draws the pressable tile for a customer's loyalty card, in one of two looks chosen by whether
 * `card` is null. With a card it shows the holder's name and the formatted number; without one,
 * the same two lines become an invitation to make it. The tile keeps no state, and either look
 * reports its press through the same `onPress`, so the owner has to tell the two cases apart.
 */
import { Text, View } from 'react-native';
import { formatPlatformCardNumber } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(customerTexts, customerRecords);

interface LoyaltyCardProps {
  /** None yet: a press makes one. */
  card: PlatformCard | null;
  /**
   * May be empty, in which case the general card text stands in for it. It isn't shown at all
   * while there is no card.
   */
  name: string;
  onPress: () => void;
}

/**
 * `space-between` pushes the icon to the top and the texts to the bottom; `minHeight` rather than
 * a fixed height lets the tile grow with larger text.
 */
const styles = (colors: Palette) => ({
  container: {
    minHeight: 156,
    justifyContent: 'space-between',
    marginHorizontal: 24,
    padding: 16,
    backgroundColor: colors.thirdAccent,
    borderRadius: 8,
  },
  icon: { alignSelf: 'flex-end' },
  caption: { fontFamily: FontFamily.medium, fontSize: 12, letterSpacing: 0.6, color: colors.textOnDark },
  name: { marginTop: 4, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.textOnDark },
  number: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 16, color: colors.textOnDark },
});

/** The card by which a customer is known, as it looks in her hand. */
class LoyaltyCardTile extends BasePureComponent<LoyaltyCardProps> {
  override render() {
    // `card` is tested first and the name only after it: a card with the name '' shows the general
    // card text, while no card with the name 'Ana' shows the invitation and leaves 'Ana' out.
    const { card, name, onPress } = this.props;
    return (
      <Touchable style={this.styles.container} onPress={onPress} testID="customer-summary-loyalty-card">
        <View style={this.styles.icon}>
          <Icon name={card ? 'star-circle' : 'star-plus-outline'} size={32} color={this.colors.textOnDark} />
        </View>
        <View>
          <Text style={this.styles.caption}>{texts.customer_loyalty_card.toUpperCase()}</Text>
          <FitText style={this.styles.name}>
            {card ? name || texts.customer_loyalty_card : texts.customer_loyalty_generate}
          </FitText>
          <FitText style={this.styles.number}>
            {card ? formatPlatformCardNumber(card.cardNumber) : texts.customer_loyalty_tap}
          </FitText>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(LoyaltyCardTile, styles);
