/*
 * Reuses the address screen of onboarding, but goes back to the screen before it when done.
 */
import { BusinessAddress } from '@/features/onboarding/BusinessAddressView';
import { withAppearance } from '@/ui/base/BaseComponent';

/** Where the business has moved. */
class BusinessAddressEditView extends BusinessAddress {
  protected override goOn() {
    this.props.navigation.goBack();
  }
}

export default withAppearance(BusinessAddressEditView);
