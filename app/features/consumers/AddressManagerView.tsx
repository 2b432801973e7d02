import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import AddressSheet, { type AddressAnswer } from '@/features/customers/AddressSheet';
import AddressSimpleEditComponent from '@/features/customers/AddressSimpleEditComponent';
import { storeAddress } from '@/features/customers/storeAddress';
import { addressWords } from '@/foundation/texts/addressWords';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import type { Address } from '@/models/places/Address';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(addressWords, belongings);

/** Where shops and professionals come to. */
class AddressManagerView extends RecordList<Address> {
  private form = React.createRef<InstanceType<typeof AddressSheet>>();

  about() {
    return {
      name: 'AddressManagerView',
      title: texts.address_manager_title,
      testID: 'address-manager',
      empty: texts.address_empty,
      emptyText: texts.address_empty_text,
      icon: 'map-marker-distance',
      add: texts.address_add,
      event: 'ADDRESS_CHANGED',
      key: 'address',
      lineFrom: 64,
    } as const;
  }

  fetch() {
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    return ConnectionManager.getInstance(CustomersApi).retrieveCustomerAddresses(me, null);
  }

  row(address: Address) {
    const open = () => this.open(address);
    const testIDPrefix = `address-manager-${address.id}`;
    return new AddressSimpleEditComponent({
      text: address.getSanitizedText(),
      onPress: open,
      onPressEdit: open,
      testIDPrefix,
    });
  }

  open(address: Address | null) {
    this.form.current?.present(address, this.store);
  }

  private store = (answer: AddressAnswer) => this.act('AddressManagerView/store', () => storeAddress({}, answer));

  override render() {
    return (
      <>
        {super.render()}
        <AddressSheet ref={this.form} />
      </>
    );
  }
}

export default withAppearance(AddressManagerView);
