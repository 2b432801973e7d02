/*
 * Draws one gift card as a picture, wholly from its props. The look gives the colours and
 * pictures, the balance gives the amount and its currency, and the card decides how the number
 * reads and whether the face is dimmed. A background layer is painted first, and the texts lie
 * over it in two blocks, one at the top and one at the bottom. The shop's name comes from the
 * balance's own business, then from the session's, and is empty when neither has one.
 */
import { Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import { formatPlatformCardNumber } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { giftCards } from '@/foundation/texts/giftCards';
import { textsOf } from '@/foundation/texts/Localization';
import type { Balance } from '@/models/loyalty/Balance';
import { type PlatformCard, PlatformCardStatus } from '@/models/loyalty/PlatformCard';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { CardFace, type CardLook } from '@/ui/parts/CardFace';
import { FitText } from '@/ui/parts/FitText';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import { endOfNumber } from './giftCards';

const texts = textsOf(giftCards);

interface GiftCardFaceProps {
  balance: Balance;
  card: PlatformCard;
  look: CardLook;
}

/**
 * The width is a cap: on a parent of 340 the card is 340 wide and still 236 high. CardFace is told
 * 378 by 236 all the same, and what reaches past the card is cut off by its hidden overflow.
 */
const [WIDTH, HEIGHT] = [378, 236];

const styles = (colors: Palette) => ({
  card: {
    ...theme(colors).elevation5,
    width: '100%',
    maxWidth: WIDTH,
    height: HEIGHT,
    alignSelf: 'center',
    borderRadius: 16,
    overflow: 'hidden',
  },
  idle: { opacity: 0.6 },
  face: theme(colors).absolute_fill,
  top: { paddingTop: 18, paddingHorizontal: 20 },
  caption: { fontFamily: FontFamily.medium, fontSize: 12, letterSpacing: 1, textTransform: 'uppercase' },
  shop: { fontFamily: FontFamily.special_bold, fontSize: 20 },
  logo: { maxWidth: 200, height: 40 },
  /** Letters are read on any picture. */
  shade: { ...theme(colors).absolute_fill, opacity: 0.5 },
  bottom: { position: 'absolute', right: 20, bottom: 16, left: 20 },
  amount: { fontFamily: FontFamily.bold, fontSize: 36, lineHeight: 44 },
  number: { fontFamily: FontFamily.medium, fontSize: 16, letterSpacing: 1 },
});

/** A gift card as it lies in the hand. Whoever may not know its number reads how it ends. */
class GiftCardFace extends BasePureComponent<GiftCardFaceProps> {
  override render() {
    const { balance, card, look } = this.props;
    // Four characters or fewer count as an ending and not as a number, so a missing number (length
    // 0) and "1234" both go to endOfNumber(), while sixteen digits are formatted in full.
    const isWhole = (card.cardNumber?.length ?? 0) > 4;
    const ink = { color: look.content };
    // Order matters here: the face fills the card absolutely and comes first, so the texts are
    // painted above it. The shade has the background colour at half opacity and is added when
    // there is a strip picture. A status other than ACTIVE dims the whole card to 0.6, texts
    // included.
    return (
      <View
        style={[
          this.styles.card,
          { backgroundColor: look.background },
          card.status !== PlatformCardStatus.ACTIVE && this.styles.idle,
        ]}
      >
        <View style={this.styles.face}>
          <RemoteImage address={look.stripUrl ?? null}>
            <CardFace look={look} width={WIDTH} height={HEIGHT} />
          </RemoteImage>
          {!!look.stripUrl && <View style={[this.styles.shade, { backgroundColor: look.background }]} />}
        </View>
        <View style={this.styles.top}>
          <Text style={[this.styles.caption, { color: look.title }]}>{texts.gift_cards_card}</Text>
          <View style={this.styles.logo}>
            <RemoteImage address={look.logoUrl ?? null} resizeMode="contain">
              <FitText style={[this.styles.shop, ink]}>
                {(balance.business ?? session().getBusiness())?.name ?? ''}
              </FitText>
            </RemoteImage>
          </View>
        </View>
        <View style={this.styles.bottom}>
          <Text style={[this.styles.amount, ink]} testID="balance-movements-balance">
            {formatAmount(balance.currency, balance.amount)}
          </Text>
          <Text style={[this.styles.number, ink]} selectable>
            {isWhole ? formatPlatformCardNumber(card.cardNumber) : endOfNumber(card)}
          </Text>
        </View>
      </View>
    );
  }
}

export default withAppearance(GiftCardFace, styles);
