/*
 * Lets somebody pick a postal address of a business, of a customer or of their own, and add or
 * edit one on the way. Each way of presenting it records the owner and the callback first, and the
 * fetching, the rows and the form all read that owner. The form lies beside the picker and hands a
 * newly saved address to the same callback.
 */
import React from 'react';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { EventType } from '@/foundation/EventManager';
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Address } from '@/models/places/Address';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import AddressSheet from './AddressSheet';
import AddressSimpleEditComponent from './AddressSimpleEditComponent';
import type { AddressOwner } from './storeAddress';

const texts = textsOf(addressWords);

const api = () => ConnectionManager.getInstance(BusinessApi, CustomersApi);
const user = () => ApplicationManager.getInstance().getUser();

/** Chooses a postal address, among those that are known or a new one. */
class AddressListSelectorComponent extends PickerSheet<Address> {
  /**
   * Empty means the user's own addresses. It decides which request is made and whether rows can be
   * edited.
   */
  private owner: AddressOwner = {};
  private onChosen: (address: Address) => void = () => {};
  private form = React.createRef<InstanceType<typeof AddressSheet>>();

  about() {
    return {
      name: 'AddressListSelectorComponent',
      title: texts.address_select,
      empty: texts.address_empty,
      icon: 'map-marker-distance',
      event: EventType.ADDRESS_CHANGED,
      testID: 'address-picker',
    };
  }

  presentBusiness = (businessId: number, onChosen: (address: Address) => void) => this.ask({ businessId }, onChosen);
  presentCustomer = (customerId: number, onChosen: (address: Address) => void) => this.ask({ customerId }, onChosen);
  presentOwn = (onChosen: (address: Address) => void) => this.ask({}, onChosen);

  private ask(owner: AddressOwner, onChosen: (address: Address) => void) {
    // Compared by content, as each call brings a new object: business 3 after business 3 is no
    // change, customer 3 after business 3 is one.
    const isOther = JSON.stringify(owner) !== JSON.stringify(this.owner);
    this.owner = owner;
    this.onChosen = onChosen;
    this.present([], ([address]) => onChosen(address));
    // Must come after the owner is set, because fetch reads it; otherwise the former owner's
    // addresses would be loaded.
    if (isOther) this.loadData();
  }

  fetch() {
    // Without a business the customer request serves both other cases; for one's own addresses
    // customerId is undefined.
    const { businessId, customerId } = this.owner;
    return businessId
      ? api().retrieveBusinessAddresses(businessId)
      : api().retrieveCustomerAddresses(user()?.id, customerId);
  }

  words = (address: Address) => address.getSanitizedText();

  row(address: Address, { onPress }: { onPress: () => void }) {
    // A business changes its addresses where it describes itself.
    const onPressEdit = this.owner.businessId ? undefined : () => this.write(address);
    const text = address.getSanitizedText();
    return new AddressSimpleEditComponent({ text, onPress, onPressEdit, testIDPrefix: 'address-picker' });
  }

  override add = () => this.write(null);

  /** A new address is the one that was looked for. */
  private write(address: Address | null) {
    // Taken when the form opens, so its answer goes to whoever asked then, even if the picker has
    // since been presented for another.
    const { owner, onChosen } = this;
    this.form.current?.present({ address, owner }, answer => {
      // Editing or removing a known address chooses nothing; only a saved new one does.
      if (!address && 'saved' in answer) onChosen(answer.saved);
    });
  }

  override render() {
    return (
      <>
        {super.render()}
        <AddressSheet ref={this.form} />
      </>
    );
  }
}

export default withAppearance(AddressListSelectorComponent);
