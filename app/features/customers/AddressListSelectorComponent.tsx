import React from 'react';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Address } from '@/models/places/Address';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import AddressSheet, { type AddressAnswer } from './AddressSheet';
import AddressSimpleEditComponent from './AddressSimpleEditComponent';

const texts = textsOf(addressWords);

/** Whose addresses: a business's, a customer's, or without either those of whoever is signed in. */
interface AddressOwner {
  businessId?: number;
  customerId?: number;
}

const api = () => ConnectionManager.getInstance(BusinessApi, CustomersApi);
const user = () => ApplicationManager.getInstance().getUser();

/** Chooses a postal address, among those that are known or a new one. */
class AddressListSelectorComponent extends PickerSheet<Address> {
  private owner: AddressOwner = {};
  private onChosen: (address: Address) => void = () => {};
  private form = React.createRef<InstanceType<typeof AddressSheet>>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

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
    const isOther = JSON.stringify(owner) !== JSON.stringify(this.owner);
    this.owner = owner;
    this.onChosen = onChosen;
    this.present([], ([address]) => onChosen(address));
    if (isOther) this.loadData();
  }

  fetch() {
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

  private write(address: Address | null) {
    this.form.current?.present(address, answer =>
      this.store(answer).catch(failure => {
        error('AddressListSelectorComponent/store', failure);
        this.dialog.current?.present({ title: connectionErrorTitle(failure) });
      }),
    );
  }

  /** A new address is the one that was looked for. */
  private async store(answer: AddressAnswer) {
    const { businessId, customerId } = this.owner;
    const userId = user()?.id;
    const tell = (action: EventAction, address: Address) =>
      EventManager.getInstance().dispatchEvent(EventType.ADDRESS_CHANGED, { action, address });
    if ('removed' in answer) {
      await api().deleteCustomerAddress(userId, customerId, answer.removed.id);
      return tell(EventAction.DELETE, answer.removed);
    }
    const { saved } = answer;
    if (saved.id)
      return tell(EventAction.UPDATE, await api().updateCustomerAddress(userId, customerId, saved.id, saved));
    const created = businessId
      ? await api().createBusinessAddress(businessId, saved)
      : await api().createCustomerAddress(userId, customerId, saved);
    tell(EventAction.CREATE, created);
    this.onChosen(created);
  }

  override render() {
    return (
      <>
        {super.render()}
        <AddressSheet ref={this.form} />
        <DialogComponent ref={this.dialog} />
      </>
    );
  }
}

export default withAppearance(AddressListSelectorComponent);
