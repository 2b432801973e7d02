/*
 * Asks how the order is to be served and offers the languages of the kiosk, then hands the visit
 * to askWhoSheIs. It has two shapes, fixed when the screen is created: where the type of order is
 * asked, two picture cards fill the middle and small language buttons stand below; where it is
 * not, large language rows are the question itself. A language is applied to the session in both,
 * but only in the second does choosing one lead on. Sizes follow the window, so the cards fit side
 * by side.
 */
import { Dimensions, Image, ScrollView, Text, View } from 'react-native';
import {
  isAllowLanguageSelection,
  KIOSK_LANGUAGE_FLAG_IMAGES,
  KIOSK_LANGUAGE_NATIVE_LABELS,
  KIOSK_SUPPORTED_LANGUAGES,
} from '@/features/checkout/kiosk/kioskSettings';
import { OrderManager } from '@/features/draft/OrderManager';
import { WorkstationManager } from '@/features/workstations/WorkstationManager';
import { getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import type { Palette } from '@/foundation/palette';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import type { UserLanguage } from '@/models/accounts/UserDetail';
import { OrderType } from '@/models/orders/values';
import type { Workstation } from '@/models/workstations/Workstation';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import { asksForOrderType, askWhoSheIs } from './visit';

const texts = textsOf(kioskVisit);

/** Drawings of @lobehub/fluent-emoji-3d 1.1.0 (MIT). */
const ways = [
  { type: OrderType.DINE_IN, picture: require('@/assets/kiosk/plate.png') },
  { type: OrderType.TAKE_OUT, picture: require('@/assets/kiosk/bag.png') },
];

/** Two stand side by side on the smallest screen, too. */
const wayWidth = () => {
  // A sixth of the height, at least 210, but no more than half of what the width leaves after the
  // padding of 24 on both sides and the gap. A window of 800 by 1280 gives 213, as 1280 / 6 is
  // above 210 and (800 - 72) / 2 = 364 does not limit it. At 360 by 640 the sixth is 107, raised
  // to 210, and then cut to (360 - 72) / 2 = 144.
  const { width, height } = Dimensions.get('window');
  return Math.min(Math.max(210, height / 6), (width - 48 - GAP) / 2);
};
/** The answers come before the picture of the shop. */
const hasRoomForPicture = () => Dimensions.get('window').height >= 760;
/**
 * Stands below wayWidth, which reads it. That works because wayWidth is not called until the
 * module has passed this line. The 48 in there is twice the side padding of block, so the two have
 * to change together.
 */
const GAP = 24;
/** With less, the words need all of it; the picture above says the same. */
const ROOM_FOR_ICON = 180;

/**
 * The cards take their width from the window as it is when the styles are built, and the coloured
 * field is as high as the card is wide. Rendering measures again for the icon and the shop's
 * picture.
 */
const styles = (colors: Palette) => ({
  block: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 24, paddingVertical: 24 },
  business: { marginBottom: 28 },
  title_text: {
    marginBottom: 40,
    fontFamily: FontFamily.special_bold,
    fontSize: 28,
    color: colors.primaryText,
    textAlign: 'center',
  },
  ways: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: GAP },
  way: {
    width: wayWidth(),
    overflow: 'hidden',
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 12,
  },
  way_top: {
    height: wayWidth(),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderBottomWidth: 1,
    borderColor: colors.borderPrimary,
  },
  way_picture: { width: '70%', height: '70%' },
  pill: {
    height: 44,
    margin: 12,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    backgroundColor: colors.primaryAccent,
    borderRadius: 22,
  },
  pill_text: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 17, color: colors.textOnDark },
  languages: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 12,
    paddingHorizontal: 12,
    marginBottom: 16,
  },
  language: {
    height: 48,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.secondaryContent,
    borderRadius: 8,
  },
  language_selected: { backgroundColor: colors.primaryBackground, borderColor: colors.borderPrimary },
  flag: { width: 22, height: 22 },
  language_text: { fontFamily: FontFamily.special_bold, fontSize: 15, color: colors.primaryText },
  rows: { width: '100%', maxWidth: 500, gap: 16 },
  row: {
    minHeight: 80,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 20,
    paddingHorizontal: 24,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 12,
  },
  row_flag: { width: 44, height: 44, borderRadius: 4 },
  row_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
});

/**
 * Taken from the list itself, so a language added there is allowed here at once, and its flag and
 * label are looked up under the same key.
 */
type Language = (typeof KIOSK_SUPPORTED_LANGUAGES)[number];

/** Two large answers to one question; whoever cannot read it finds the own flag below. */
class CustomerKioskOrderTypeView extends ScreenComponent<
  ScreenProps<{ workstation: Workstation }>,
  { selectedLanguage: string }
> {
  /**
   * Has to stay above the state, which is filled from it; fields are set in the order they are
   * written.
   */
  private station = WorkstationManager.getInstance();
  /**
   * Starts from the language of the session, so coming here again does not lose an earlier choice.
   */
  override state = { selectedLanguage: this.station.getKioskSessionLanguage() };
  /** Shops that serve in one way do not ask. */
  private asksForType = asksForOrderType();

  override componentDidMount() {
    // Spoken from the start, so the session's language is in force even if nobody presses a flag.
    this.applyLanguage(this.state.selectedLanguage);
  }

  private applyLanguage(selectedLanguage: string) {
    // The language changes first and the state second, because the state is what draws the screen
    // again and marks the chosen flag.
    this.station.speakKioskLanguage(selectedLanguage as UserLanguage);
    this.setState({ selectedLanguage });
  }

  handleOnPressType = (type: OrderType) => {
    // Stored on the order before leaving, so the next screens find it there.
    OrderManager.getInstance().setOrderType(type);
    this.goOn();
  };

  private handleOnPressLanguage = (language: Language) => {
    this.applyLanguage(language);
    // Where the type is asked, a language only changes the words and the visitor still has to
    // choose a card. Where it is not, the language was the whole question.
    if (!this.asksForType) this.goOn();
  };

  /**
   * Needs the workstation in the route and fails without it, although render gets by without one.
   */
  private goOn = () => askWhoSheIs(this.props.navigation, this.props.route.params!.workstation);

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderWay = ({ type, picture }: (typeof ways)[number]) => {
    // Words and icon come from the type, the picture from the list above. The arrow form keeps
    // this when the method is handed to map.
    const { text, icon } = getOrderTypeAttributes(type);
    return (
      <Touchable
        key={type}
        style={this.styles.way}
        accessibilityLabel={text}
        onPress={() => this.handleOnPressType(type)}
        testID={`customer-kiosk-order-type-${type}`}
      >
        <View style={this.styles.way_top}>
          <Image source={picture} style={this.styles.way_picture} resizeMode="contain" aria-hidden />
        </View>
        <View style={this.styles.pill}>
          {wayWidth() >= ROOM_FOR_ICON && <Icon name={icon} color={this.colors.textOnDark} />}
          <FitText style={this.styles.pill_text}>{text}</FitText>
        </View>
      </Touchable>
    );
  };

  /**
   * Used for both shapes: a small button below the cards, or a wide row in the middle.
   */
  private renderLanguage = (language: Language) => {
    const isSelected = language === this.state.selectedLanguage;
    // Only the small buttons show the chosen language by colour. The rows look alike, since
    // pressing one leaves the screen, but aria-checked tells the choice in both.
    const [own, flag, text] = this.asksForType
      ? [
          [this.styles.language, isSelected && this.styles.language_selected],
          this.styles.flag,
          this.styles.language_text,
        ]
      : [this.styles.row, this.styles.row_flag, this.styles.row_text];
    return (
      <Touchable
        key={language}
        style={own}
        role="radio"
        aria-checked={isSelected}
        onPress={() => this.handleOnPressLanguage(language)}
        testID={`customer-kiosk-order-type-language-${language}`}
      >
        <Image source={KIOSK_LANGUAGE_FLAG_IMAGES[language]} style={flag} resizeMode="contain" aria-hidden />
        <Text style={text}>{KIOSK_LANGUAGE_NATIVE_LABELS[language]}</Text>
      </Touchable>
    );
  };

  override render() {
    const business = ApplicationManager.getInstance().getBusiness();
    const hasLanguages = isAllowLanguageSelection(this.props.route.params?.workstation.kiosk);
    // Built once and placed in one of two spots below. It is false when the shop offers no choice
    // of language, and React draws nothing for that.
    const languages = hasLanguages && KIOSK_SUPPORTED_LANGUAGES.map(this.renderLanguage);
    // In the first shape the languages stand outside the ScrollView, so they remain in sight while
    // the cards scroll. In the second they scroll along with the heading.
    return this.frame(
      { title: business?.name ?? '', back: true, testIDPrefix: 'customer-kiosk-order-type' },
      <>
        <ScrollView contentContainerStyle={this.styles.block}>
          {hasRoomForPicture() && (
            <AvatarComponent
              size={180}
              source={business?.resourceUrl}
              placeholderIcon="storefront-outline"
              style={this.styles.business}
            />
          )}
          <Text style={this.styles.title_text} role="heading">
            {this.asksForType ? texts.kiosk_where : texts.kiosk_language}
          </Text>
          {this.asksForType ? (
            <View style={this.styles.ways}>{ways.map(this.renderWay)}</View>
          ) : (
            <View style={this.styles.rows} role="radiogroup">
              {languages}
            </View>
          )}
        </ScrollView>
        {this.asksForType && hasLanguages && (
          <View style={this.styles.languages} role="radiogroup">
            {languages}
          </View>
        )}
      </>,
    );
  }
}

/**
 * The styles go along as a function, because they need the palette and the size of the window.
 */
export default withAppearance(CustomerKioskOrderTypeView, styles);
