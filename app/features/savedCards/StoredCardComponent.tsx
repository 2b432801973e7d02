import { Image, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { brandOf, expiryOf, isExpired, spellCard } from '@/features/payments/describeCard';
import { getBrandIcon } from '@/foundation/captions/cardMarks';
import { generateSymbolMask } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import { CardBrand, type PaymentMethod } from '@/models/payments/PaymentMethod';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(savedCards);

interface StoredCardProps {
  card: PaymentMethod;
  /** What a press would charge, in place of the expiry. */
  amount?: string;
  onPress?: (card: PaymentMethod) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** As the cards of these brands mostly are. All carry white letters. */
const GROUNDS: Partial<Record<CardBrand, string>> = {
  [CardBrand.VISA]: '#1d3a70',
  [CardBrand.MASTERCARD]: '#2b2d33',
  [CardBrand.AMERICAN_EXPRESS]: '#17617f',
  [CardBrand.DISCOVER]: '#5b3a29',
  [CardBrand.UNION_PAY]: '#0f5257',
};
const OTHER = '#3d4a5c';
const EXPIRED = '#626973';
/** Of every bank card in the world. */
const SHAPE = 85.6 / 53.98;

const styles = (colors: Palette) => ({
  card: { aspectRatio: SHAPE, justifyContent: 'space-between', padding: 16, borderRadius: 12, overflow: 'hidden' },
  light: { position: 'absolute', borderRadius: 400, backgroundColor: colors.textOnDark },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  mark: { width: 45, height: 28, borderRadius: 4 },
  name: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: 14, color: colors.textOnDark },
  number: { flexShrink: 1, fontFamily: FontFamily.bold, fontSize: 20, letterSpacing: 1, color: colors.textOnDark },
  small: { fontFamily: FontFamily.medium, fontSize: 14, color: colors.textOnDark },
  badge: { paddingHorizontal: 8, paddingVertical: 2, borderRadius: 4, backgroundColor: colors.textOnDark },
  badge_text: { fontFamily: FontFamily.medium, fontSize: 12, color: colors.textOnLight },
});

/** A stored card as it lies in a wallet: its brand, last digits and expiry, which is all that is kept of it. */
class StoredCardComponent extends BasePureComponent<StoredCardProps> {
  private renderBadge() {
    const { card } = this.props;
    const text = isExpired(card) ? texts.payment_method_expired : card.default && texts.payment_method_default;
    if (!text) return null;
    return (
      <View style={this.styles.badge}>
        <Text style={this.styles.badge_text}>{text}</Text>
      </View>
    );
  }

  override render() {
    const { card, amount, onPress, style, testID } = this.props;
    const mark = getBrandIcon(card.brand);
    return (
      <Touchable
        style={[
          this.styles.card,
          { backgroundColor: isExpired(card) ? EXPIRED : (GROUNDS[card.brand ?? CardBrand.UNKNOWN] ?? OTHER) },
          style,
        ]}
        disabled={!onPress}
        accessibilityLabel={[spellCard(card), amount].filter(Boolean).join(', ')}
        onPress={() => onPress?.(card)}
        testID={testID}
      >
        <View style={[this.styles.light, { width: 260, height: 260, top: -150, right: -90, opacity: 0.07 }]} />
        <View style={[this.styles.light, { width: 200, height: 200, bottom: -130, left: -60, opacity: 0.05 }]} />
        <View style={this.styles.line}>
          {mark ? (
            <Image source={mark} style={this.styles.mark} resizeMode="contain" />
          ) : (
            <Icon name="credit-card-outline" size={28} color={this.colors.textOnDark} />
          )}
          {this.renderBadge()}
        </View>
        <View>
          <FitText style={this.styles.number}>{generateSymbolMask(card.last4)}</FitText>
          <View style={[this.styles.line, { marginTop: 4 }]}>
            <Text style={this.styles.name} numberOfLines={1}>
              {brandOf(card)}
            </Text>
            <Text style={this.styles.small}>{amount ?? expiryOf(card)}</Text>
          </View>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(StoredCardComponent, styles);
