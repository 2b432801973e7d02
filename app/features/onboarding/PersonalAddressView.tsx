/*
 * Shows the address picker as one step of onboarding, saves the chosen address to the account and
 * then moves on to the business decision. Choosing runs through act, which is given the server
 * work and the following step separately; the "later" button skips the server and takes the same
 * goOn. This screen keeps no state of its own: the address shown comes from the session's user.
 */
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { textsOf } from '@/foundation/texts/Localization';
import { personal } from '@/foundation/texts/personal';
import type { Address } from '@/models/places/Address';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent } from '@/ui/base/ScreenComponent';
import type { Act } from '@/ui/controls/ActionBar';
import MapAddressComponent from './address/MapAddressComponent';
import { readAgain } from './openingSteps';

const texts = textsOf(personal);

/** Where a professional lives or works by herself. Whoever opens a shop gives the address of that. */
export class PersonalAddress extends ScreenComponent {
  /**
   * Shared by saving and skipping, so a new target here moves both.
   */
  protected goOn() {
    replace(this.props.navigation, Screens.BUSINESS_DECISION);
  }
  /** Who has none yet may say it another day. */
  protected wayOut(): Act | undefined {
    return { title: texts.personal_address_later, onPress: () => this.goOn(), testID: 'personal-address-later' };
  }

  handleOnAddressSelected = (address: Address) =>
    this.act(
      'PersonalAddressView/handleOnAddressSelected',
      async () => {
        // The write is awaited before readAgain, so a failed write rejects the step and nothing is
        // read anew.
        await ConnectionManager.getInstance(AccountsApi).updateUserAddress(null, address);
        await readAgain();
      },
      () => this.goOn(),
    );

  override render() {
    const detail = ApplicationManager.getInstance().getUser()?.userDetail;
    return this.frame(
      null,
      <MapAddressComponent
        address={detail?.address ?? undefined}
        title={texts.personal_address}
        testIDPrefix="personal-address"
        onAddressSelected={this.handleOnAddressSelected}
        onPressBack={() => this.props.navigation.goBack()}
        later={this.wayOut()}
      />,
    );
  }
}

export default withAppearance(PersonalAddress);
