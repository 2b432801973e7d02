/*
 * Lets somebody pick on a map where customers find the current business, or take that address away
 * again. Choosing and removing run through one method, which writes to the server, reads the
 * business again and then leaves the screen. The render step supplies the address known so far and
 * offers removal only when there is one.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { textsOf } from '@/foundation/texts/Localization';
import type { Address } from '@/models/places/Address';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent } from '@/ui/base/ScreenComponent';
import MapAddressComponent from './address/MapAddressComponent';
import { readAgain } from './openingSteps';

const texts = textsOf(businessOpening);

/** Where customers find the business, if it is registered somewhere else. */
class BusinessCommercialAddressView extends ScreenComponent {
  /**
   * Taken once when the screen is built, so shown address and written id belong to the same
   * business.
   */
  private business = ApplicationManager.getInstance().getBusiness();

  /**
   * `null` means that the address is taken away. Without a current business nothing is sent and
   * the screen stays open.
   */
  private keep(address: Address | null) {
    const { business } = this;
    if (!business) return;
    this.act(
      'BusinessCommercialAddressView/keep',
      async () => {
        // The write is awaited first, so a refused one skips the reading.
        await ConnectionManager.getInstance(BusinessApi).updateBusinessCommercialAddress(business.id, address);
        await readAgain(business.id);
      },
      () => this.props.navigation.goBack(),
    );
  }

  override render() {
    const { commercialAddress } = this.business?.businessDetail ?? {};
    return this.frame(
      null,
      <MapAddressComponent
        address={commercialAddress ?? undefined}
        title={texts.business_dba_address}
        testIDPrefix="business-dba-address-detail-control-1"
        onAddressSelected={address => this.keep(address)}
        onPressBack={() => this.props.navigation.goBack()}
        later={
          commercialAddress
            ? { title: texts.business_dba_none, onPress: () => this.keep(null), testID: 'business-dba-address-none' }
            : undefined
        }
      />,
    );
  }
}

export default withAppearance(BusinessCommercialAddressView);
