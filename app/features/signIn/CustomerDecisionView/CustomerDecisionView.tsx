/*
 * Shows one card with a single button for somebody who has no account yet. Pressing it first puts
 * the whole application into customer mode and then opens the login screen in its sign-up form, so
 * the account is made with that mode already set.
 */
import { customer } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent } from '@/ui/base/ScreenComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';

const texts = textsOf(customer);

/** Tells somebody who wants to book why an account comes first. */
class CustomerDecisionView extends ScreenComponent {
  handleOnPressSignUp = async () => {
    // Awaited, so that the login screen opens only after the switch has finished. If the switch
    // rejects, the next line is not reached and she stays here.
    await ApplicationManager.getInstance().setApplicationMode(ApplicationMode.CUSTOMER);
    // LoginView reads `signup` from its route parameters and compares it with `true`; without it
    // she would get the form for people who have an account.
    navigate(this.props.navigation, Screens.LOGIN, { signup: true });
  };

  override render() {
    return this.frame(
      {
        back: true,
        title: texts.customer_decision_page,
        testIDPrefix: 'customer-decision-control-1',
        backTestID: 'customer-decision-back',
      },
      <InfoCardComponent
        icon="account-circle-outline"
        title={texts.customer_decision_title}
        subtitle={texts.customer_decision_text}
        buttonTitle={texts.customer_signup_action}
        onPress={this.handleOnPressSignUp}
        resourceStyle={{ width: 200, height: 200 }}
        style={{ justifyContent: 'flex-start', paddingTop: 80 }}
        testID="customer-decision-control-2"
        buttonTestID="customer-decision-action"
      />,
    );
  }
}

export default withAppearance(CustomerDecisionView);
