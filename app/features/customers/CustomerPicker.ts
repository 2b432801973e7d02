import { EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { customer } from '@/foundation/texts/customer';
import { customerRecords } from '@/foundation/texts/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type PickerAbout, type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { CustomerManager, type CustomerQuery } from './CustomerManager/CustomerManager';
import { customerRow, type ListedCustomer, listed } from './customerRow';

const texts = textsOf(customer, customerRecords);

/** Finds a customer on this device, also without a network. */
export class CustomerSheet<P extends PickerProps = PickerProps> extends PickerSheet<ListedCustomer, P> {
  about(): PickerAbout {
    return {
      name: 'CustomerPicker',
      title: texts.customer_choose,
      empty: texts.customer_none,
      icon: 'account-search-outline',
      event: EventType.CUSTOMER_CHANGED,
      testID: 'customer-picker',
      pageSize: 25,
    };
  }

  async fetch(_owner: Owner, search: string, from: number, limit: number) {
    const query = { search, from, limit, ...this.limits() };
    return listed(await CustomerManager.getInstance().retrieveCustomers(query));
  }

  protected limits(): CustomerQuery {
    return {};
  }

  row(entry: ListedCustomer, choice: { selected: boolean; onPress: () => void }) {
    const { selected, onPress } = choice;
    return customerRow(entry, {
      onPress,
      testID: `${this.about().testID}-customer`,
      ...(this.about().several && { selected }),
    });
  }

  words = ({ customer }: ListedCustomer) => customer.getFullName();
}

export default withAppearance(CustomerSheet);
