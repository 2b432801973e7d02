/*
 * Opens the shared address page with the address of the current user. Nothing is saved here: the
 * chosen address goes out as USER_BRAND_ADDRESS_CHANGED, and the brand form puts it into its
 * draft. Without a user the page begins without an address.
 */
import React from 'react';
import { independent } from '@/foundation/texts/independent';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AddressPage from '../address/AddressPage';

const texts = textsOf(independent);

/** Where customers find somebody who works alone. */
export default class BrandAddressView extends React.Component<ScreenProps> {
  override render() {
    return (
      <AddressPage
        navigation={this.props.navigation}
        address={ApplicationManager.getInstance().getUser()?.getAddress()}
        title={texts.independent_address}
        testIDPrefix="brand-address"
        event="USER_BRAND_ADDRESS_CHANGED"
      />
    );
  }
}
