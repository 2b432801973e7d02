/*
 * Lists the customers of type CUSTOMER that belong to the signed-in user, and opens
 * PersonDetailView for one of them or for a new one. The class fills in RecordList: fetch asks for
 * the records, row turns one into a line, and a press on that line leads to open. The event and
 * key named in about are the same as those of the form, which ties the two screens together.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { getInitialsFromName } from '@/foundation/format/names';
import { belongings } from '@/foundation/texts/consumers/belongings';
import { textsOf } from '@/foundation/texts/Localization';
import { type Customer, CustomerOwnerType } from '@/models/customers/Customer';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(belongings);

/** Those whom somebody books for besides herself. */
class PersonManagerView extends RecordList<Customer> {
  about() {
    return {
      name: 'PersonManagerView',
      title: texts.person_manager_title,
      testID: 'person-manager',
      empty: texts.person_empty,
      emptyText: texts.person_empty_text,
      icon: 'account-multiple-outline',
      add: texts.person_add,
      event: 'CUSTOMER_CHANGED',
      key: 'customer',
      lineFrom: 84,
    } as const;
  }

  fetch() {
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    return ConnectionManager.getInstance(CustomerListsApi).retrieveCustomers(me, CustomerOwnerType.CUSTOMER);
  }

  /**
   * The initials are made from the raw fullName, whereas the name shown comes from getFullName.
   */
  row(customer: Customer) {
    return new PersonRow({
      id: customer.id,
      name: customer.getFullName(),
      initials: getInitialsFromName(customer.fullName),
      onPress: () => this.open(customer),
      testID: `person-manager-${customer.id}`,
    });
  }

  /**
   * Null stands for a new person: the params stay empty, and the detail screen, finding no
   * customerSerialized, begins a blank record. A known customer travels serialized, because that
   * screen calls deserialize on what it gets.
   */
  open(customer: Customer | null) {
    const params = customer ? { customerSerialized: customer.getSerialized() } : {};
    navigate(this.props.navigation, Screens.PERSON_DETAIL, params);
  }
}

export default withAppearance(PersonManagerView);
