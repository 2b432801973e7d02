/*
 * Draws a pressable card with a logo, a code icon, the holder's name and the formatted card
 * number. The card, the name and the number come from the caller, as does the handler that a press
 * runs; nothing is loaded or kept here. The ground has fixed light colours in either appearance,
 * which is why the name and the badge take theirs from lightColors, while the icon and the number
 * use the color prop.
 */
import { Text, View } from 'react-native';
import { formatPlatformCardNumber } from '@/foundation/format/names';
import { lightColors, type Palette } from '@/foundation/palette';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import { getLogo } from '@/ui/parts/logos/getLogo';

const texts = textsOf(belongings);

interface MemberCardProps {
  platformCard: PlatformCard;
  /** Of its letters. */
  color: string;
  /** In whose name. */
  name: string;
  onPress: () => void;
}

/**
 * The two rings are circles pushed past the top right corner, and the card's hidden overflow cuts
 * them to arcs: the outer one, 320 high at top -170, shows its lower 150, the inner one, 190 high
 * at -95, its lower half. Their radius of 200 exceeds half of either size, so both stay round.
 * They take the current palette's accent, unlike the letters.
 */
const styles = (colors: Palette) => ({
  // It stays light in the dark, and so do its letters.
  card: {
    ...theme(colors).elevation4,
    height: 196,
    justifyContent: 'flex-end',
    marginTop: 24,
    marginHorizontal: 24,
    padding: 16,
    backgroundColor: '#e3f0fb',
    borderWidth: 1,
    borderColor: '#c3dcf2',
    borderRadius: 8,
    overflow: 'hidden',
  },
  ring: { position: 'absolute', borderRadius: 200, backgroundColor: colors.primaryAccent },
  outer: { width: 320, height: 320, top: -170, right: -90, opacity: 0.1 },
  inner: { width: 190, height: 190, top: -95, right: -40, opacity: 0.12 },
  logo: { position: 'absolute', top: 16, left: 16 },
  icon: { position: 'absolute', top: 16, right: 16 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, color: lightColors.secondaryText },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 4 },
  number: { fontFamily: FontFamily.medium, fontSize: 16, letterSpacing: 0.5 },
  badge: {
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderWidth: 1,
    borderColor: lightColors.secondaryAccent,
    borderRadius: 4,
  },
  badge_text: { fontFamily: FontFamily.medium, fontSize: 16, color: lightColors.secondaryAccent },
});

/** The card by which shops know her; pressed, it shows its code. */
class MemberPlatformCardComponent extends BasePureComponent<MemberCardProps> {
  override render() {
    const { platformCard, color, name, onPress } = this.props;
    // The light logo is asked for whatever the appearance, to suit the fixed ground. There may be
    // none, and then its corner stays empty while the rest keeps its place, as the logo is
    // positioned absolutely.
    const Logo = getLogo({ logoType: 'light' });
    return (
      <Touchable style={this.styles.card} activeOpacity={0.9} onPress={onPress} testID="wallet-manager-member">
        <View style={[this.styles.ring, this.styles.outer]} />
        <View style={[this.styles.ring, this.styles.inner]} />
        <View style={this.styles.logo}>{Logo && <Logo width={60} height={30} />}</View>
        <View style={this.styles.icon}>
          <Icon name="qrcode" size={40} color={color} />
        </View>
        <Text style={this.styles.name} numberOfLines={1}>
          {name}
        </Text>
        <View style={this.styles.line}>
          <Text style={[this.styles.number, { color }]}>{formatPlatformCardNumber(platformCard.cardNumber)}</Text>
          <View style={this.styles.badge}>
            <Text style={this.styles.badge_text}>{texts.wallet_member}</Text>
          </View>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(MemberPlatformCardComponent, styles);
