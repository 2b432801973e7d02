/*
 * Shows one card for customers and one for businesses, and stores the choice before going on.
 * Pressing a card runs choose with that card's mode: the mode is set first, then the matching
 * screen opens. The cards are plain data from getCards, and renderCard draws both alike, side by
 * side on a tablet and stacked elsewhere.
 */
import { ScrollView, Text, View } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { onboarding } from '@/foundation/texts/onboardings/onboarding';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { device } from '@/platform/device';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import CloseButtonComponent, { CloseType } from '@/ui/controls/CloseButtonComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import styles from './OnboardingWhichView.styles';

const texts = textsOf(onboarding);

/**
 * A function, so the texts are read at each render and not once on loading. Modes must differ
 * between cards, and points within a card, because they serve as React keys.
 */
const getCards = () => [
  {
    mode: ApplicationMode.CUSTOMER,
    icon: 'account-heart-outline',
    title: texts.onboarding_which_customer_title,
    points: [
      texts.onboarding_which_customer_point_1,
      texts.onboarding_which_customer_point_2,
      texts.onboarding_which_customer_point_3,
      texts.onboarding_which_customer_point_4,
    ],
  },
  {
    mode: ApplicationMode.PROFESSIONAL,
    icon: 'storefront-outline',
    title: texts.onboarding_which_professional_title,
    points: [
      texts.onboarding_which_professional_point_1,
      texts.onboarding_which_professional_point_2,
      texts.onboarding_which_professional_point_3,
      texts.onboarding_which_professional_point_4,
    ],
  },
];
/**
 * Derived from the data, so a field added to the cards reaches renderCard without a second
 * declaration.
 */
type Card = ReturnType<typeof getCards>[number];

/** Asks newcomers which side of the counter they stand on. */
class OnboardingWhichView extends BaseComponent<ScreenProps> {
  private choose = async (mode: ApplicationMode) => {
    // The wait matters: the next screen opens only once the mode is set. If setting it fails, the
    // promise rejects here and the newcomer stays on this screen.
    await ApplicationManager.getInstance().setApplicationMode(mode);
    const { navigation } = this.props;
    // Customers go on without logging in first, while businesses get the login screen in its
    // sign-up form, the same place the welcome screen leads to when there are no customer routes.
    if (mode === ApplicationMode.CUSTOMER) navigate(navigation, Screens.CUSTOMER_DECISION);
    else navigate(navigation, Screens.LOGIN, { signup: true });
  };

  /**
   * An arrow field, because render passes it to map without its object, and it needs this for
   * styles and choose. The whole card is one button whose label is the title, so a screen reader
   * names the choice instead of reading out icon and points. The tablet test must match the one
   * around the cards in render: card_wide shares out width only inside a row.
   */
  renderCard = ({ mode, icon, title, points }: Card) => {
    return (
      <Touchable
        key={mode}
        style={[this.styles.card, device.profile().tablet && this.styles.card_wide]}
        onPress={() => this.choose(mode)}
        accessibilityLabel={title}
        testID={`onboarding-which-${mode}`}
      >
        <View style={this.styles.card_header}>
          <View style={this.styles.plate}>
            <Icon name={icon} size={28} color={this.colors.primaryAccent} />
          </View>
          <Text style={this.styles.card_title_text}>{title}</Text>
          <Icon name="chevron-right" size={22} color={this.colors.iconMuted} />
        </View>
        {points.map(point => (
          <View key={point} style={this.styles.point}>
            <View style={this.styles.bullet} />
            <Text style={this.styles.point_text}>{point}</Text>
          </View>
        ))}
      </Touchable>
    );
  };

  override render() {
    // The back button stands outside the scroll view, so it stays within reach when the cards are
    // longer than the window. On a phone the two cards with four points each may well be.
    return (
      <View style={this.styles.container}>
        <BottomSheetSafeAreaMarginComponent type="top" />
        <View style={this.styles.bar}>
          <CloseButtonComponent
            type={CloseType.CHEVRON_LEFT}
            onPress={this.props.navigation.goBack}
            testID="onboarding-which-back"
          />
        </View>
        <ScrollView contentContainerStyle={this.styles.scroll_content}>
          <View style={this.styles.column}>
            <Text style={this.styles.title_text} accessibilityRole="header">
              {texts.onboarding_which_title}
            </Text>
            <View style={[this.styles.cards, device.profile().tablet && this.styles.cards_wide]}>
              {getCards().map(this.renderCard)}
            </View>
          </View>
        </ScrollView>
      </View>
    );
  }
}

export default withAppearance(OnboardingWhichView, styles);
