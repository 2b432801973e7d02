/*
 * Lets the address of the current business be picked on a map and saves it. A picked address is
 * sent to the server, the business is read again so that the session knows it, and then the next
 * step opens. The address already known, if there is one, is where the map component starts from.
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
import { openNextStep, readAgain } from './openingSteps';

const texts = textsOf(businessOpening);

/** Where the business stands: in this country it pays its taxes, and this address heads its receipts. */
export class BusinessAddress extends ScreenComponent {
  /**
   * Read once when the screen is built. Without a business a picked address is ignored.
   */
  private business = ApplicationManager.getInstance().getBusiness();

  /**
   * Kept apart from the saving, so that a subclass can lead elsewhere afterwards.
   */
  protected goOn() {
    openNextStep(this.props.navigation);
  }

  handleOnAddressSelected = (address: Address) => {
    const { business } = this;
    if (!business) return;
    this.act(
      'BusinessAddressView/handleOnAddressSelected',
      async () => {
        await ConnectionManager.getInstance(BusinessApi).updateBusinessAddress(business.id, address);
        // Has to come before goOn, so that the next step is chosen from the business as it stands
        // after this answer.
        await readAgain(business.id);
      },
      () => this.goOn(),
    );
  };

  override render() {
    return this.frame(
      null,
      <MapAddressComponent
        address={this.business?.businessDetail?.address ?? undefined}
        title={texts.business_address}
        testIDPrefix="business-address"
        onAddressSelected={this.handleOnAddressSelected}
        onPressBack={() => this.props.navigation.goBack()}
      />,
    );
  }
}

export default withAppearance(BusinessAddress);
