/*
 * Adapts the shared address page to an owner: unpacks the owner from the route, passes the address
 * on and names the event through which OwnershipDetailView receives the result.
 */
import React from 'react';
import { textsOf } from '@/foundation/texts/Localization';
import { ownership } from '@/foundation/texts/ownership';
import type { BusinessOwnerSerialized } from '@/models/business/BusinessOwner';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AddressPage from './address/AddressPage';

const texts = textsOf(ownership);

/** Where an owner lives. */
export default class OwnerAddressView extends React.Component<
  ScreenProps<{ ownerSerialized: BusinessOwnerSerialized }>
> {
  /**
   * Absent parameters leave the address undefined; parameters that are present must include
   * ownerSerialized.
   */
  override render() {
    const { navigation, route } = this.props;
    return (
      <AddressPage
        navigation={navigation}
        address={route.params?.ownerSerialized.deserialize().address}
        title={texts.ownership_address}
        testIDPrefix="owner-address-detail-control-1"
        event="OWNER_ADDRESS_CHANGED"
      />
    );
  }
}
