/*
 * Lists each thing GoDaddy asks for with its present value or a note that it is missing, and opens
 * the signup once nothing is missing. The owner is fetched, whereas the business is read from the
 * session at every draw, so the two are kept fresh in different ways. A row leads to the screen
 * where its value is edited, and the events sent after a change bring the list up to date.
 */
import { EventType } from '@/foundation/EventManager';
import { getFormattedDate } from '@/foundation/format/dateFields';
import { textsOf } from '@/foundation/texts/Localization';
import { cardProviders } from '@/foundation/texts/payments/cardProviders';
import { merchants } from '@/foundation/texts/payments/merchants';
import type { User } from '@/models/accounts/User';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import {
  meetsGoDaddyRequirements,
  openGoDaddySignup,
  prepareGoDaddySignup,
  type Requirement,
  requirementsOf,
  resolveGoDaddyOwner,
} from './godaddySignup';

const texts = textsOf(cardProviders, merchants);

/** Where each is written down. */
const editors: Record<Requirement, Screens> = {
  name: Screens.PERSONAL_INFORMATION_EDIT,
  birth: Screens.PERSONAL_INFORMATION_EDIT,
  address: Screens.USER_ADDRESS_EDIT,
  businessTaxId: Screens.BUSINESS_PROFILE_EDIT,
  businessPhone: Screens.BUSINESS_PROFILE_EDIT,
  businessAddress: Screens.BUSINESS_ADDRESS_EDIT,
};

/** What is still missing for an account at GoDaddy Payments, and the way to it. */
class GodaddyMerchantView extends Overview<User> {
  /**
   * A getter rather than a field, so that a redraw picks up the business the session holds by
   * then.
   */
  private get business() {
    return ApplicationManager.getInstance().getBusiness();
  }

  about() {
    return {
      name: 'GodaddyMerchantView',
      title: texts.card_provider_godaddy,
      testID: 'godaddy-merchant',
      event: EventType.USER_CHANGED,
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    // The business is not part of what fetch returns, so drawing again is enough and nothing has
    // to be loaded. The change of the user is named in about instead.
    this.listen(EventType.BUSINESS_CHANGED, () => this.forceUpdate());
  }

  fetch() {
    return resolveGoDaddyOwner();
  }

  /**
   * The button is disabled until the requirements are met, so the owner that arrives here has
   * passed that check in the same draw.
   */
  handleOnPressContinue = (owner: User) =>
    this.act(
      'GodaddyMerchantView/handleOnPressContinue',
      () => prepareGoDaddySignup(owner, this.business),
      signup => openGoDaddySignup(this.props.navigation, signup, this.dialogComponent.current),
    );

  /**
   * The value decides the row: a Date is formatted, a text is shown as it is, and null or an empty
   * text turns into the note and the alert icon.
   */
  private renderRequirement = ([name, value]: ReturnType<typeof requirementsOf>[number]) => (
    <OptionRowComponent
      key={name}
      icon={value ? 'check-circle-outline' : 'alert-circle-outline'}
      title={texts[`godaddy_${name}`]}
      subtitle={value instanceof Date ? getFormattedDate(value) : value || texts.godaddy_missing}
      onPress={() => navigate(this.props.navigation, editors[name], {})}
      testID={`godaddy-merchant-${name}`}
    />
  );

  sections(owner: User) {
    const isComplete = meetsGoDaddyRequirements(owner, this.business);
    return [
      {
        body: (
          <Section title={texts.godaddy_asks}>
            {requirementsOf(owner, this.business).map(this.renderRequirement)}
          </Section>
        ),
      },
      {
        body: (
          <ButtonComponent
            title={texts.card_provider_godaddy_start}
            disabled={!isComplete}
            onPress={() => this.handleOnPressContinue(owner)}
            style={[this.theme.mh24, this.theme.mt24]}
            testID="godaddy-merchant-continue"
          />
        ),
      },
    ];
  }
}

export default withAppearance(GodaddyMerchantView);
