/*
 * Draws one full-size page for each card processor, side by side in a horizontal pager, with its
 * benefits, position dots and, for GoDaddy, a button to apply. Layout comes first: the container
 * reports its size into the state, and only then are the pages drawn to exactly that size.
 * Pressing the button loads the owner, checks owner and business against the requirements, and
 * leads either into the prepared signup or to the screen that shows what is missing.
 */
import { type LayoutChangeEvent, ScrollView, Text, View } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { cardProviders } from '@/foundation/texts/payments/cardProviders';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import {
  meetsGoDaddyRequirements,
  openGoDaddySignup,
  prepareGoDaddySignup,
  resolveGoDaddyOwner,
} from './godaddySignup';
import { canConfigureCardMerchant } from './merchantRights';

const texts = textsOf(cardProviders);

type Kind = 'wow' | 'godaddy';
/**
 * The icon also serves as the React key of its row, so it must not occur twice within one list of
 * benefits.
 */
type Benefit = readonly [icon: string, title: string, text: string];

/**
 * The type demands a colour for every Kind, so adding a kind fails to compile until it has one
 * here. A page passes the colour through underWhite before using it as the background of its
 * texts.
 */
const COLORS: Record<Kind, string> = { wow: '#E36A28', godaddy: '#0F9C9C' };

/** Read when they are drawn, in the language of that moment. */
const wowBenefits = (): Benefit[] => [
  ['sale', texts.card_provider_wow_cost_title, texts.card_provider_wow_cost_text],
  ['cash-multiple', texts.card_provider_wow_program_title, texts.card_provider_wow_program_text],
  ['chart-line', texts.card_provider_wow_margin_title, texts.card_provider_wow_margin_text],
  ['credit-card-outline', texts.card_provider_wow_cards_title, texts.card_provider_wow_cards_text],
  ['tag-outline', texts.card_provider_wow_pricing_title, texts.card_provider_wow_pricing_text],
  ['shield-check', texts.card_provider_wow_secure_title, texts.card_provider_wow_secure_text],
  ['eye-outline', texts.card_provider_wow_checkout_title, texts.card_provider_wow_checkout_text],
  ['file-chart-outline', texts.card_provider_wow_report_title, texts.card_provider_wow_report_text],
  ['cash-refund', texts.card_provider_wow_refund_title, texts.card_provider_wow_refund_text],
];
const goDaddyBenefits = (): Benefit[] => [
  ['percent-outline', texts.card_provider_godaddy_rates_title, texts.card_provider_godaddy_rates_text],
  ['clock-fast', texts.card_provider_godaddy_deposits_title, texts.card_provider_godaddy_deposits_text],
  ['credit-card-multiple-outline', texts.card_provider_godaddy_cards_title, texts.card_provider_godaddy_cards_text],
  ['contactless-payment', texts.card_provider_godaddy_contactless_title, texts.card_provider_godaddy_contactless_text],
  ['cash-remove', texts.card_provider_godaddy_setup_title, texts.card_provider_godaddy_setup_text],
  ['shield-lock-outline', texts.card_provider_godaddy_secure_title, texts.card_provider_godaddy_secure_text],
  ['bank-outline', texts.card_provider_godaddy_ach_title, texts.card_provider_godaddy_ach_text],
  ['headset', texts.card_provider_godaddy_support_title, texts.card_provider_godaddy_support_text],
  ['storefront-outline', texts.card_provider_godaddy_channels_title, texts.card_provider_godaddy_channels_text],
  ['chart-box-outline', texts.card_provider_godaddy_reporting_title, texts.card_provider_godaddy_reporting_text],
];

/**
 * dot_active holds only what differs from dot, so it has to follow it in a style array: the later
 * width of 24 and opacity of 1 then replace 8 and 0.5, while height, radius and colour stay.
 */
const styles = (colors: Palette) => ({
  page: { paddingBottom: 16 },
  body: { padding: 24, gap: 24 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 36, color: colors.textOnDark },
  benefits: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 20 },
  benefit: { flexDirection: 'row', gap: 16, paddingRight: 16 },
  words: { flex: 1, gap: 4 },
  title: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.textOnDark },
  text: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 21, color: colors.textOnDark },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 8, padding: 12 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.textOnDark, opacity: 0.5 },
  dot_active: { width: 24, opacity: 1 },
  button: {
    width: '88%',
    maxWidth: 592,
    height: 48,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    borderWidth: 1,
    borderColor: colors.textOnDark,
  },
});

/** Card processors that a business can apply to, a page for each. */
class CardPaymentProviderView extends ScreenComponent<ScreenProps, { pageWidth: number; pageHeight: number }> {
  /**
   * Zero means not measured yet, and render holds the pages back until both numbers are positive.
   */
  override state = { pageWidth: 0, pageHeight: 0 };

  /**
   * React Native calls this again when the container changes size, for example on rotation, and
   * the new state redraws the pages to fit.
   */
  private measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    this.setState({ pageWidth: layout.width, pageHeight: layout.height });

  /** Whoever has not told all that is asked there does that first. */
  handleOnPressGoDaddy = () =>
    this.act(
      'CardPaymentProviderView/handleOnPressGoDaddy',
      async () => {
        // Taken before the await, so the requirements are checked against the same business object
        // that is then passed to the signup, even if the session moves to another one meanwhile.
        const business = ApplicationManager.getInstance().getBusiness();
        const owner = await resolveGoDaddyOwner();
        // Null is a regular answer here, not a failure: it tells the next callback that something
        // is still missing. An error thrown while loading or preparing does not take that way.
        return meetsGoDaddyRequirements(owner, business) ? prepareGoDaddySignup(owner, business) : null;
      },
      signup => {
        const { navigation } = this.props;
        // The dialog is read from its ref only now, after the loading, so it is the one mounted at
        // this moment.
        if (signup) openGoDaddySignup(navigation, signup, this.dialogComponent.current);
        else navigate(navigation, Screens.GODADDY_MERCHANT);
      },
    );

  /**
   * An arrow field keeps this when map calls it. A page wider than high puts two benefits in a
   * row: 1024 by 700 gives each 50%, while 400 by 800 gives each the full width. A square page
   * counts as narrow.
   */
  private renderBenefit = ([icon, title, text]: Benefit) => {
    const inColumns = this.state.pageWidth > this.state.pageHeight;
    return (
      <View key={icon} style={[this.styles.benefit, { width: inColumns ? '50%' : '100%' }]}>
        <Icon name={icon} size={22} color={this.colors.textOnDark} />
        <View style={this.styles.words}>
          <Text style={this.styles.title}>{title}</Text>
          <Text style={this.styles.text}>{text}</Text>
        </View>
      </View>
    );
  };

  /**
   * The position and the whole array come from map and are used for the dots. Each page draws its
   * own row of dots with its own place marked, so no scroll position has to be tracked.
   */
  private renderPage = (kind: Kind, at: number, kinds: Kind[]) => {
    // The fixed width makes paging work, since pagingEnabled stops at multiples of the scroll
    // view's own width. The height bounds the page, so that the benefits scroll inside it.
    const { pageWidth: width, pageHeight: height } = this.state;
    const isGoDaddy = kind === 'godaddy';
    return (
      <View key={kind} style={[this.styles.page, { width, height, backgroundColor: underWhite(COLORS[kind]) }]}>
        <ScrollView contentContainerStyle={this.styles.body} showsVerticalScrollIndicator={false}>
          <Text style={this.styles.name} accessibilityRole="header">
            {isGoDaddy ? texts.card_provider_godaddy : texts.card_provider_wow}
          </Text>
          <View style={this.styles.benefits}>
            {(isGoDaddy ? goDaddyBenefits() : wowBenefits()).map(this.renderBenefit)}
          </View>
        </ScrollView>
        <View style={this.styles.dots} aria-hidden>
          {kinds.map((one, place) => (
            <View key={one} style={[this.styles.dot, place === at && this.styles.dot_active]} />
          ))}
        </View>
        {isGoDaddy && canConfigureCardMerchant() && (
          <Touchable
            style={this.styles.button}
            onPress={this.handleOnPressGoDaddy}
            testID="card-payment-provider-godaddy"
          >
            <Text style={this.styles.title}>{texts.card_provider_godaddy_start}</Text>
          </Touchable>
        )}
      </View>
    );
  };

  override render() {
    // The order here is the order of the pages, and the first one is what the pager opens on. With
    // cash discount enabled that is wow, otherwise godaddy; both are shown either way.
    const kinds: Kind[] = ApplicationManager.getInstance().isCashDiscountEnable()
      ? ['wow', 'godaddy']
      : ['godaddy', 'wow'];
    // The outer view is drawn even while it is empty, because its onLayout supplies the size that
    // the pager waits for. Putting the condition around the view itself would leave the screen
    // blank for good.
    return this.frame(
      { title: texts.card_provider_title, back: true, backTestID: 'card-payment-provider-back' },
      <View style={this.theme.flex_1} onLayout={this.measure}>
        {this.state.pageWidth > 0 && this.state.pageHeight > 0 && (
          <ScrollView horizontal pagingEnabled showsHorizontalScrollIndicator={false}>
            {kinds.map(this.renderPage)}
          </ScrollView>
        )}
      </View>,
    );
  }
}

export default withAppearance(CardPaymentProviderView, styles);
