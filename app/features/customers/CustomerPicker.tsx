/*
 * Lets somebody choose among the customers on this device, write down a new one or find one by a
 * scanned card. Searches go through fetch to CustomerManager, while a scan that fits several
 * records puts them into the matches state, which fetch and head read until a search is typed.
 * Adding and scanning need the navigation prop and lead to other screens; what happens there comes
 * back as events that componentDidMount listens to.
 */
import type { ReactNode } from 'react';
import { CustomerManager, type CustomerQuery } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { EventAction, type EventPayload, EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { customer } from '@/foundation/texts/customers/customer';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { sync } from '@/foundation/texts/sync';
import type { Customer } from '@/models/customers/Customer';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { type PickerAbout, type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { customerRow, type ListedCustomer, listed } from './customerRow';
import { customerFrom } from './newCustomer';
import { findScanned, type ScanMatches } from './platformCards';
import SelectedActionComponent from './SelectedActionComponent';
import { SyncManager } from './SyncManager';

const texts = textsOf(customer, customerRecords, sync);

const isReading = () => SyncManager.getInstance().isReading();

export interface CustomerPickerProps extends PickerProps {
  /** With it somebody new can be written down, and a card be scanned. */
  navigation?: Navigation & NonNullable<PickerProps['navigation']>;
  /** The screen around it deals with scanned cards itself. */
  ownScans?: boolean;
  /** A second look begins with the names that were found before. */
  remembers?: boolean;
}

/** Finds a customer on this device, also without a network. */
export class CustomerSheet<P extends CustomerPickerProps = CustomerPickerProps> extends PickerSheet<
  ListedCustomer,
  P,
  { matches: ScanMatches | null }
> {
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
    this.listen(EventType.CODE_VERIFIER_CHANGED, this.handleOnCodeVerifierChanged);
    // Whoever was created or corrected is handed to noteWritten as a listed entry; a deletion is
    // passed over, as there is nobody left to choose.
    this.listen(EventType.CUSTOMER_CHANGED, ({ action, customer }) => {
      if (action !== EventAction.DELETE) this.noteWritten(listed([customer])[0]);
    });
  }

  protected override extra() {
    return { matches: null };
  }

  protected override remembers() {
    return this.props.remembers === true;
  }

  protected override canAdd() {
    return !!this.props.navigation;
  }
  override add(typed: string) {
    this.write(customerFrom(typed));
  }

  /**
   * Needs the navigation prop, which canAdd checks and this method does not. isAwaited is true
   * where one customer is chosen and false where about() has several.
   */
  private write(customer: Customer) {
    navigate(this.props.navigation!, Screens.CUSTOMER_DETAIL, {
      customerSerialized: customer.getSerialized(),
      isAwaited: !this.about().several,
    });
  }

  /** Leads to the form of whom somebody has chosen and who lacks something; once it is saved, she is chosen again. */
  complete(customer: Customer) {
    // The default customer is not opened for editing: the form starts from customerFrom('')
    // instead, as for somebody new.
    this.leaveToWrite(() => (customer.default ? this.add('') : this.write(customer)));
  }

  protected override canScan() {
    return !!this.props.navigation && !this.props.ownScans && canOpen(Screens.CODE_VERIFIER);
  }
  /**
   * Set by scan and cleared once findScanned has an answer. Scans made for another screen raise
   * the same event, and without this flag an idle picker would act on them too.
   */
  private awaitsCard = false;
  override scan() {
    this.awaitsCard = true;
    navigate(this.props.navigation!, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.CUSTOMER_SALE_VERIFIER });
  }

  /** Several records of one person are the list until somebody searches. */
  private handleOnCodeVerifierChanged = async (payload: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    if (!this.awaitsCard) return;
    const matches = await findScanned(payload);
    // The flag stays set here, so after a card that led to nothing the next scan still counts.
    if (!matches) return;
    this.awaitsCard = false;
    // One match is chosen at once, without a list; two or more become the list through limitTo.
    if (matches.customers.length === 1) this.settle(listed(matches.customers));
    else if (matches.customers.length) this.limitTo(matches);
  };

  /** Offers those alone who may have been scanned. */
  limitTo(matches: ScanMatches | null) {
    // The load waits for the callback of setState because fetch reads matches from the state;
    // started earlier, it could still see the old ones.
    this.setState({ matches, search: '' }, () => this.pages.load('search'));
  }

  protected override dismissed() {
    // Closing the sheet lifts the limit, so the next opening is not confined to the last card.
    // Without matches there is nothing to load again.
    if (this.state.matches) this.limitTo(null);
  }

  /** Somebody may have been changed elsewhere since, and asking this device costs nothing. */
  protected override opened(chosen?: ListedCustomer[]) {
    // Has to be read before super.opened, which may alter what it looks at. During a search, or
    // before the first page, no second load is asked for here.
    const isKnown = this.pages.items && !this.state.search;
    super.opened(chosen);
    if (isKnown) this.loadData();
  }

  async fetch(_owner: Owner, search: string, from: number, limit: number) {
    const { matches } = this.state;
    // The matches are one single page, whatever the limit: from 0 gives them all, from 25 gives an
    // empty list instead of the same people again.
    if (matches && !search) return from ? [] : listed(matches.customers);
    const query = { search, from, limit, ...this.limits() };
    return listed(await CustomerManager.getInstance().retrieveCustomers(query));
  }

  protected limits(): CustomerQuery {
    return {};
  }

  /**
   * Shown under the same condition as fetch uses the matches. Typing hides the card and searches
   * everybody; emptying the search brings both back, since matches stay in the state until
   * limitTo(null).
   */
  protected override head(): ReactNode {
    const { matches, search } = this.state;
    return (
      matches &&
      !search && (
        <SelectedActionComponent
          title={matches.name}
          icon="account-outline"
          onPressDelete={() => this.limitTo(null)}
          testID={`${this.about().testID}-card`}
        />
      )
    );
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
