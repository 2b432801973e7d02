/*
 * Shows an order's number on a large disc, with thanks, a text, up to four dish pictures and
 * whatever answers the caller passes as children. Each render measures the window and derives one
 * scale from it, by which disc, figures, pictures and words are sized. The same three pieces,
 * words, disc and answers, are then stacked or set side by side. The component keeps no state of
 * its own.
 */
import type { ReactNode } from 'react';
import { Dimensions, ScrollView, Text, View } from 'react-native';
import ItemPicture from '@/features/catalog/ItemPicture';
import type { Palette } from '@/foundation/palette';
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Order } from '@/models/orders/Order';
import type { Workstation } from '@/models/workstations/Workstation';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { FitText } from '@/ui/parts/FitText';
import { nameOfKioskCustomer } from './kioskSettings';
import { picturedItems } from './picturedItems';

const texts = textsOf(kioskOrder);

interface KioskNumberProps {
  order: Order;
  workstation: Workstation | null;
  /** What happens to the order, or what its customer does next. */
  text: string;
  /** What she may still choose. */
  children?: ReactNode;
}

/**
 * Diameter at scale 1, and also the corner radius in the styles. At scale 2 the disc is 720 wide
 * and needs just this 360 to be round, so a higher LARGEST needs a larger radius.
 */
const DISC = 360;
const WIDTH = 480;
/** What is told and asked above and below the disc. It gives way, so that nobody has to scroll. */
const OTHERS = 370;
/**
 * Height of disc and pictures at scale 1: 360 + 88, less the 40 by which the pictures overlap the
 * disc. It has to follow when one of these sizes changes.
 */
const WITH_DISHES = 408;
/**
 * At scale 1, four pictures take 4 × 88 + 3 × 12 = 388 of the 432 that a width of 480 leaves
 * inside the padding; five would need 488.
 */
const DISHES = 4;
const LETTERS = 240;
/** What a figure of this face takes of its height. */
const FIGURE = 0.6;
const LABEL = 26;

/** Of a standing panel. */
const LARGEST = 2;
/**
 * At 900, half the width less 96 leaves 354, so the disc starts near its size at scale 1.
 */
const SIDEWAYS_FROM = 900;

/** On a screen that lies on its side, the number fills one half, and what is still asked the other. */
function measure() {
  const { width, height } = Dimensions.get('window');
  const isSideways = width >= SIDEWAYS_FROM && width > height;
  // An upright 768 × 1024 gives the smaller of 768 / 480 = 1.6 and 654 / 408 ≈ 1.603, so 1.6. On a
  // low window the inner maximum stops the height from pushing the scale below 180 / 408 ≈ 0.44;
  // the content then scrolls.
  const room = isSideways
    ? Math.min(width / 2 - 96, height - 144) / DISC
    : Math.min(width / WIDTH, Math.max(DISC / 2, height - OTHERS) / WITH_DISHES);
  return { isSideways, scale: Math.min(LARGEST, room) };
}

const styles = (colors: Palette) => ({
  container: { flex: 1, backgroundColor: colors.primaryBackground },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24, overflow: 'hidden' },
  sideways: { flexDirection: 'row', gap: 72 },
  beside: { flexShrink: 1, width: 440 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 28, color: colors.primaryText, textAlign: 'center' },
  text: {
    marginTop: 8,
    marginBottom: 32,
    fontFamily: FontFamily.medium,
    fontSize: 20,
    color: colors.primaryText,
    textAlign: 'center',
  },
  number: { alignItems: 'center', justifyContent: 'center' },
  disc: { ...theme(colors).absolute_fill, borderRadius: DISC },
  halo: { position: 'absolute', inset: -20, borderRadius: DISC, opacity: 0.14 },
  label_text: { fontFamily: FontFamily.special_bold, color: colors.textOnDark },
  number_text: { fontFamily: FontFamily.black, color: colors.textOnDark },
  dishes: { flexDirection: 'row', justifyContent: 'center', gap: 12 },
  dish: {
    overflow: 'hidden',
    backgroundColor: colors.secondaryContent,
    borderRadius: DISC,
    boxShadow: '0 4px 16px rgba(15, 23, 42, 0.16)',
  },
  picture: { width: '100%', height: '100%', borderRadius: 0 },
  answers: { width: '100%', maxWidth: 440, gap: 12, marginTop: 32 },
});

/** The end of a visit: a number that is found again from the far end of the room. */
class KioskNumber extends BaseComponent<KioskNumberProps> {
  private get title() {
    const { order, workstation } = this.props;
    // Takes the first word only. A missing or empty name becomes an empty text, fails the letter
    // test and gets the plain thanks.
    const [name = ''] = nameOfKioskCustomer(order, workstation)?.trim().split(/\s+/) ?? [];
    // Whoever gave a number or an address only is not called so.
    return /^\p{L}/u.test(name) && !name.includes('@')
      ? fillText(texts.kiosk_thanks_name, { name })
      : texts.kiosk_thanks;
  }

  private renderDishes(size: number) {
    return (
      <View style={[this.styles.dishes, { marginTop: -size / 2.2 }]} aria-hidden>
        {picturedItems(this.props.order)
          .slice(0, DISHES)
          .map(item => (
            <View key={item.id} style={[this.styles.dish, { width: size, height: size }]}>
              <ItemPicture item={item} style={this.styles.picture} />
            </View>
          ))}
      </View>
    );
  }

  override render() {
    const { order, text, children } = this.props;
    const { isSideways, scale } = measure();
    // Words keep their size when the disc shrinks and grow by half at most: a scale of 0.8 leaves
    // the title at 28, a scale of 2 makes it 42.
    const words = Math.min(1.5, Math.max(1, scale));
    const size = DISC * scale;
    const number = String(order.sequence ?? order.id ?? '');
    const side = size / 11;
    // At scale 1 about 295 is left between the paddings: two figures are held to 240, three shrink
    // to about 164. With an empty number the division gives Infinity, and the cap decides.
    const letters = Math.min(LETTERS * scale, (size - 2 * side) / (number.length * FIGURE));
    const told = (
      <>
        <Text style={[this.styles.title_text, { fontSize: 28 * words }]} accessibilityRole="header">
          {this.title}
        </Text>
        <Text style={[this.styles.text, { fontSize: 20 * words }]}>{text}</Text>
      </>
    );
    const disc = (
      <View>
        <View
          style={[this.styles.number, { width: size, height: size, paddingHorizontal: side }]}
          role="status"
          aria-label={`${texts.kiosk_number} ${number}`}
          testID="kiosk-number"
        >
          <View style={[this.styles.halo, this.theme.background_positive]} />
          <View style={[this.styles.disc, this.theme.background_positive]} />
          <Text style={[this.styles.label_text, { fontSize: LABEL * scale, marginBottom: -letters / 8 }]}>
            {texts.kiosk_number}
          </Text>
          <FitText style={[this.styles.number_text, { fontSize: letters, lineHeight: letters * 1.13 }]}>
            {number}
          </FitText>
        </View>
        {this.renderDishes(88 * scale)}
      </View>
    );
    // Without children there is no box, so its top margin of 32 takes no room.
    const answers = children && <View style={this.styles.answers}>{children}</View>;
    return (
      <View style={this.styles.container}>
        <ScrollView
          contentContainerStyle={[this.styles.content, isSideways && this.styles.sideways]}
          showsVerticalScrollIndicator={false}
        >
          {isSideways ? (
            <>
              {disc}
              <View style={this.styles.beside}>
                {told}
                {answers}
              </View>
            </>
          ) : (
            <>
              {told}
              {disc}
              {answers}
            </>
          )}
        </ScrollView>
      </View>
    );
  }
}

export default withAppearance(KioskNumber, styles);
