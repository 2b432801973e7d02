/*
 * Lets somebody choose among the customers kept on this device, 25 to a page. A page comes from
 * fetch, which joins the search and the paging with what limits returns, asks CustomerManager and
 * passes the answer through listed. The pages are filled when customers are received, and read
 * anew when the sheet opens over a list it already has.
 */
import { CustomerManager, type CustomerQuery } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { customer } from '@/foundation/texts/customers/customer';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { sync } from '@/foundation/texts/sync';
import { type PickerAbout, type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { customerRow, type ListedCustomer, listed } from './customerRow';
import { SyncManager } from './SyncManager';

const texts = textsOf(customer, customerRecords, sync);

/**
 * Asked whenever about() runs, so the text for an empty list follows the sync as it stands then.
 */
const isReading = () => SyncManager.getInstance().isReading();

/** Finds a customer on this device, also without a network. */
export class CustomerSheet<P extends PickerProps = PickerProps> extends PickerSheet<ListedCustomer, P> {
  about(): PickerAbout {
    return {
      name: 'CustomerPicker',
      title: texts.customer_choose,
      empty: isReading() ? texts.sync_arriving : texts.customer_none,
      icon: 'account-search-outline',
      event: EventType.CUSTOMER_CHANGED,
      testID: 'customer-picker',
      pageSize: 25,
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.CUSTOMERS_RECEIVED, this.pages.fill);
  }

  /** Somebody may have been changed elsewhere since, and asking this device costs nothing. */
  protected override opened(chosen?: ListedCustomer[]) {
    // Taken before super.opened, so it tells how the list stood before the base class did its
    // part.
    const isKnown = this.pages.items && !this.state.search;
    super.opened(chosen);
    if (isKnown) this.loadData();
  }

  async fetch(_owner: Owner, search: string, from: number, limit: number) {
    // The limits are spread last, so a subclass that returns search, from or limit overrides the
    // values given here.
    const query = { search, from, limit, ...this.limits() };
    return listed(await CustomerManager.getInstance().retrieveCustomers(query));
  }

  protected limits(): CustomerQuery {
    return {};
  }

  /**
   * Where about() has no several, as here, the selected key is left out altogether instead of
   * being false.
   */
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
