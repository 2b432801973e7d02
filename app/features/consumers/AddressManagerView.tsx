/*
 * Lists the addresses of the signed-in user and opens one for editing or an empty form for a new
 * one. Unlike the lists of payment details, it ignores the owner and asks ApplicationManager for
 * the user, so the addresses belong to the person and not to a business. Rows and the add action
 * meet in open.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import AddressSimpleEditComponent from '@/features/customers/AddressSimpleEditComponent';
import { addressWords } from '@/foundation/texts/addressWords';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import type { Address } from '@/models/places/Address';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(addressWords, belongings);

/** Where shops and professionals come to. */
class AddressManagerView extends RecordList<Address> {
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
    // Becomes null when there is no user, and the request is made even then.
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    return ConnectionManager.getInstance(CustomersApi).retrieveCustomerAddresses(me, null);
  }

  row(address: Address) {
    // One handler serves both the row and its edit button, so the two lead to the same place.
    const open = () => this.open(address);
    // The id keeps the rows apart in tests: address 7 gives "address-manager-7".
    const testIDPrefix = `address-manager-${address.id}`;
    return new AddressSimpleEditComponent({
      text: address.getSanitizedText(),
      onPress: open,
      onPressEdit: open,
      testIDPrefix,
    });
  }

  open(address: Address | null) {
    // The address travels as the result of toJSON, not as the model itself; null leaves the params
    // empty, for a new address.
    const params = address ? { address: address.toJSON() } : {};
    navigate(this.props.navigation, Screens.CUSTOMER_ADDRESS_DETAIL, params);
  }
}

export default withAppearance(AddressManagerView);
