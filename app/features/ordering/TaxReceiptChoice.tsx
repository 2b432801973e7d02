/*
 * Offers a switch for a tax receipt, and a row with the name and tax id it will be made out to.
 * Nothing is rendered until the server has said that the business supports it and the customer's
 * profile has been read. The switch's value belongs to the parent and changes through onChange.
 * Without a tax id, switching on leads to the profile screen first, and the reload after a change
 * of the user completes the switch.
 */
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import type { User } from '@/models/accounts/User';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(orderRequest);

interface TaxReceiptChoiceProps {
  /** Of the business that sells; whoever works alone gives no tax receipts. */
  businessCode: string | null | undefined;
  active: boolean;
  navigation: Navigation;
  onChange: (active: boolean) => void;
  testID: string;
}

interface State {
  /**
   * Stays false until support and profile have both been answered, so the switch never shows with
   * the profile still unread.
   */
  isOffered: boolean;
  /** In whose name, once she has said so. */
  profile: User['userTaxReceipt'];
}

/** Whether a customer wants a tax receipt, and in whose name. Only where the business gives them. */
class TaxReceiptChoice extends ManagedComponent<TaxReceiptChoiceProps, State> {
  override state: State = { isOffered: false, profile: null };
  /** She has gone to say in whose name. */
  private isAsked = false;

  override componentDidMount() {
    // Renews the profile after a change of the user, but only where receipts are offered;
    // elsewhere the event costs no request.
    this.listen(EventType.USER_CHANGED, () => this.state.isOffered && this.loadTaxSupported());
    this.loadTaxSupported();
  }

  private async loadTaxSupported() {
    const { businessCode } = this.props;
    if (!businessCode) return;
    // Taken before the first await and checked after the last one, so that an answer which is no
    // longer current changes neither the state nor the parent's value.
    const isCurrent = this.turn('support');
    try {
      const api = ConnectionManager.getInstance(TaxesApi, AccountsApi);
      if (!(await api.retrieveTaxSupportPublic(businessCode))) return;
      const { userTaxReceipt } = await api.retrieveUserExtended();
      if (!isCurrent()) return;
      this.setState({ isOffered: true, profile: userTaxReceipt });
      // Switches on for her only if she was sent to the profile and now has a tax id. Another
      // change of the user leaves the switch alone.
      if (this.isAsked && userTaxReceipt?.taxId) this.props.onChange(true);
      // Cleared even if no tax id came back, so a later change of the user does not switch it on
      // unexpectedly.
      this.isAsked = false;
    } catch (failure) {
      // The failure is logged and goes no further: a switch not yet offered stays hidden, and one
      // already shown keeps its profile.
      error('TaxReceiptChoice/loadTaxSupported', failure);
    }
  }

  private openProfile = () => {
    // Set before leaving, because the change of the user can be announced while the profile screen
    // is still open.
    this.isAsked = true;
    navigate(this.props.navigation, Screens.CUSTOMER_TAX_RECEIPT);
  };

  private handleOnChange = (active: boolean) => {
    // Without a tax id onChange is not called, so active stays false until the profile is filled
    // in. Switching off needs no profile and goes straight through.
    if (active && !this.state.profile?.taxId) this.openProfile();
    else this.props.onChange(active);
  };

  override render() {
    const { active, testID } = this.props;
    const { isOffered, profile } = this.state;
    if (!isOffered) return null;
    return (
      <Section>
        <SwitchRowComponent
          title={texts.tax_receipt_do_title}
          subtitle={texts.tax_receipt_allow}
          active={active}
          onChange={this.handleOnChange}
          testID={testID}
        />
        {active && (
          <OptionRowComponent
            icon="file-document-outline"
            title={texts.tax_receipt_do_profile}
            subtitle={[profile?.fullName, profile?.taxId].filter(Boolean).join(' · ')}
            onPress={this.openProfile}
            testID={`${testID}-profile`}
          />
        )}
      </Section>
    );
  }
}

export default withAppearance(TaxReceiptChoice);
