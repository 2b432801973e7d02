/*
 * Lets a customer add, edit or delete one address. The route's JSON decides which: with an address
 * the map component is given it along with a delete entry, without one it gets neither. A picked
 * address and a removed one both end in keep, which hands them to storeAddress and has the way
 * back as its follow-up.
 */
import React from 'react';
import { storeAddress } from '@/features/customers/storeAddress';
import MapAddressComponent from '@/features/onboarding/address/MapAddressComponent';
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Json } from '@/models/Model';
import { Address } from '@/models/places/Address';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import DeleteSelectorComponent from '@/ui/sheets/DeleteSelectorComponent';

const texts = textsOf(addressWords);

interface Params {
  /** None for a new one. */
  address?: Json;
}

/** Where shops come to somebody: found on the map, or typed. */
class CustomerAddressView extends ScreenComponent<ScreenProps<Params>> {
  /**
   * Read once, as the screen is built; route params that change later do not reach it.
   */
  private known = this.props.route.params?.address ? new Address().deserialize(this.props.route.params.address) : null;
  private deletion = React.createRef<DeleteSelectorComponent<Address>>();

  private keep = (answer: Parameters<typeof storeAddress>[1]) =>
    this.act(
      'CustomerAddressView/keep',
      () => storeAddress({}, answer),
      () => this.props.navigation.goBack(),
    );

  /**
   * The picked address takes the id of the one being edited, or null for a new one, whatever id it
   * came with.
   */
  private handleOnAddressSelected = (address: Address) =>
    this.keep({ saved: address.copyWith({ id: this.known?.id ?? null }) });

  override render() {
    const { known } = this;
    return this.frame(
      null,
      <>
        <MapAddressComponent
          address={known ?? undefined}
          title={known ? texts.address_edit : texts.address_add}
          testIDPrefix="customer-address-detail"
          onAddressSelected={this.handleOnAddressSelected}
          onPressBack={() => this.props.navigation.goBack()}
          later={
            known
              ? {
                  title: texts.word_delete,
                  // Deletes nothing by itself: the address goes to the sheet below, whose onPress
                  // leads to keep.
                  onPress: () => this.deletion.current?.present(known),
                  testID: 'customer-address-detail-delete',
                }
              : undefined
          }
        />
        <DeleteSelectorComponent ref={this.deletion} onPress={(removed: Address) => this.keep({ removed })} />
      </>,
    );
  }
}

export default withAppearance(CustomerAddressView);
