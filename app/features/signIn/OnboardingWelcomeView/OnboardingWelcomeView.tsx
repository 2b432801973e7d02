/*
 * The first screen of the sign-in flow: logo, slides, and buttons that lead to sign-up, to a
 * customer's start or to login. Two answers read when the component is created steer it. If
 * professional use is forced, it draws nothing and asks for the professional login as soon as it
 * has mounted. Otherwise the presence of customer routes decides where the start button leads and
 * whether the appointment button is there.
 */
import { Text, View } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { onboarding } from '@/foundation/texts/onboardings/onboarding';
import { getRoutes } from '@/shell/features';
import { NavigationState } from '@/shell/navigation/NavigationState';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { getLogo } from '@/ui/parts/logos/getLogo';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import styles from './OnboardingWelcomeView.styles';
import SlidePager from './SlidePager';

const texts = textsOf(onboarding);

/** What a new device shows: what Tandrel is good for, and the ways in. */
class OnboardingWelcomeView extends BaseComponent<ScreenProps> {
  /** Terminals of partners know only businesses. */
  private forced = ApplicationManager.getInstance().isForceProfessionalUsage();
  /**
   * Some sets of routes have no customer part; the screens for customers must not be offered then.
   */
  private hasCustomers = getRoutes().has(NavigationState.CUSTOMER);

  /**
   * The event is sent after mounting and not from render, which must stay free of side effects.
   * Until the navigation state changes, render returns null, so the slides do not flash up.
   */
  override componentDidMount() {
    if (this.forced)
      EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_CHANGED, NavigationState.LOGIN_PROFESSIONAL);
  }

  /**
   * The question which side someone is on makes sense only when both exist. Without customer
   * routes it is skipped, and login opens directly in its sign-up form.
   */
  handleOnPressStart = () =>
    this.hasCustomers
      ? navigate(this.props.navigation, Screens.ONBOARDING_WHICH)
      : navigate(this.props.navigation, Screens.LOGIN, { signup: true });
  handleOnPressAppointment = () => navigate(this.props.navigation, Screens.CUSTOMER_DECISION);
  /**
   * The same screen as for signing up, but with empty parameters, so the signup flag is not set.
   */
  handleOnPressLogin = () => navigate(this.props.navigation, Screens.LOGIN, {});

  /**
   * The keys must differ from each other, as the pager uses them for its dots and slides and the
   * dots have nothing else to tell them apart. The order here is the order shown, and the pager
   * starts with the first.
   */
  getSlides = () => [
    {
      key: 'sell',
      icon: 'cash-register',
      title: texts.onboarding_welcome_sell_title,
      subtitle: texts.onboarding_welcome_sell_text,
    },
    {
      key: 'pay',
      icon: 'contactless-payment',
      title: texts.onboarding_welcome_pay_title,
      subtitle: texts.onboarding_welcome_pay_text,
    },
    {
      key: 'team',
      icon: 'storefront-outline',
      title: texts.onboarding_welcome_team_title,
      subtitle: texts.onboarding_welcome_team_text,
    },
  ];

  /**
   * The second button shares the size of the first and lays its own border and transparent surface
   * over it. The login line comes last and is there with or without customers.
   */
  renderActions() {
    return (
      <View style={this.styles.actions}>
        <ButtonComponent
          title={texts.onboarding_welcome_start}
          onPress={this.handleOnPressStart}
          style={this.styles.action}
          buttonStyle={this.styles.action_surface}
          testID="onboarding-welcome-start"
        />
        {this.hasCustomers && (
          <ButtonComponent
            title={texts.onboarding_welcome_appointment}
            onPress={this.handleOnPressAppointment}
            style={[this.styles.action, this.styles.second_action]}
            buttonStyle={[this.styles.action_surface, this.styles.second_action_surface]}
            textStyle={this.styles.second_action_text}
            testID="onboarding-welcome-appointment"
          />
        )}
        <Touchable style={this.styles.login} onPress={this.handleOnPressLogin} testID="onboarding-welcome-login">
          <Text style={this.styles.login_question_text}>{texts.onboarding_welcome_account}</Text>
          <Text style={this.styles.login_text}>{texts.onboarding_welcome_login}</Text>
        </Touchable>
      </View>
    );
  }

  override render() {
    if (this.forced) return null;
    // There may be no logo for these colours. The box around it has a fixed size of 88 by 88, so
    // the parts below stay in place either way.
    const Logo = getLogo(this.colors);
    return (
      <View style={this.styles.container}>
        <BottomSheetSafeAreaMarginComponent type="top" />
        <View style={this.styles.column}>
          <View style={this.styles.logo}>{Logo && <Logo width={88} height={88} />}</View>
          <SlidePager slides={this.getSlides()} />
          {this.renderActions()}
        </View>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }
}

export default withAppearance(OnboardingWelcomeView, styles);
