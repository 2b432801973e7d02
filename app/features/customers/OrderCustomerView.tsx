/*
 * Lists customers so that one can be chosen for an order, an appointment or a subscription, by
 * paging, searching or scanning a card. page() serves three sources in order of precedence: the
 * matches of a scanned card, the search results, and the plain list with a walk-in customer on
 * top. Each way of choosing ends in take(), which leaves the screen and hands the customer on with
 * the flow; add() opens the detail screen for somebody new instead.
 */
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { OrderFlow } from '@/features/draft/OrderManager';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { customer } from '@/foundation/texts/customers/customer';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { sync } from '@/foundation/texts/sync';
import type { Customer } from '@/models/customers/Customer';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate, push, replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import { isLiteFocus } from '@/ui/base/LitePalette';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { chooseCustomer } from './chooseCustomer';
import { customerRow, type ListedCustomer, listed } from './customerRow';
import { customerFrom } from './newCustomer';
import { askToAddFromCard, findScanned, type ScanMatches } from './platformCards';
import SelectedActionComponent from './SelectedActionComponent';
import { SyncManager } from './SyncManager';

const texts = textsOf(customer, customerRecords, page, sync);

/**
 * A function and not a constant, so that each render asks anew: an empty list means something else
 * while customers are still arriving.
 */
const isReading = () => SyncManager.getInstance().isReading();

interface Params {
  /** For what a customer is chosen; an order unless given. */
  flow?: OrderFlow;
}

/** Chooses for whom an order is: found while she is still saying her name, also without a network. */
class OrderCustomerView extends PagedList<ListedCustomer, {}, ScreenProps<Params>, { matches: ScanMatches | null }> {
  /** Whoever walks in without a name comes before all others: nobody looks for her among them. */
  private first: Customer[] = [];

  about() {
    return {
      name: 'OrderCustomerView',
      title: texts.word_customer,
      testID: 'order-customer',
      empty: isReading() ? texts.sync_arriving : texts.customer_none,
      emptyText: texts.customer_none_text,
      icon: 'account-multiple-outline',
      add: texts.customer_new,
      event: 'CUSTOMER_CHANGED',
      key: 'customer',
      lineFrom: 82,
    } as const;
  }

  protected override extra() {
    return { matches: null };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listenInFront(EventType.CODE_VERIFIER_CHANGED, this.handleOnCodeVerifierChanged);
    this.listen(EventType.CUSTOMERS_RECEIVED, this.pages.fill);
  }

  /** A card may belong to several customers: then those are the list, until somebody searches. */
  async page(_owner: Owner, from: number, limit: number) {
    const { matches, search } = this.state;
    // All matches are on the first page; the empty answer for a later one keeps them from being
    // listed twice.
    if (matches) return from ? [] : listed(matches.customers);
    const manager = CustomerManager.getInstance();
    // Walk-in customers, of whom there are many, cannot hold one membership.
    const isNamed = this.props.route.params?.flow === OrderFlow.SUBSCRIPTION;
    // Outside subscriptions the default filter is left out altogether, so a search covers walk-in
    // customers too.
    if (search)
      return listed(await manager.retrieveCustomers({ search, from, limit, ...(isNamed && { default: false }) }));
    // Fetched with the first page and kept, because later pages need to know whether a row was put
    // on top. For subscriptions it is empty.
    if (!from) this.first = isNamed ? [] : await manager.retrieveCustomers({ default: true, limit: 1 });
    const first = from ? [] : this.first;
    // The row on top takes one place, so the others are shifted by it. With a limit of 20 the
    // first page asks for 19 others from 0, and the page from 20 asks for 20 others from 19: none
    // is skipped or repeated. Without a walk-in customer both numbers stay as they came.
    const others = { default: false, from: Math.max(0, from - this.first.length), limit: limit - first.length };
    return listed([...first, ...(await manager.retrieveCustomers(others))]);
  }

  row(entry: ListedCustomer) {
    return customerRow(entry, { onPress: () => this.press(entry), testID: 'order-customer-customer' });
  }

  open(entry: ListedCustomer | null) {
    // No entry stands for adding somebody new, who starts from the text searched for.
    if (!entry) return this.add();
    this.take(entry.customer);
  }

  protected override canAdd() {
    return canOpen(Screens.CUSTOMER_DETAIL);
  }

  protected override search(text: string) {
    // While matches are set page() looks at nothing else, so a search has to drop them. The delete
    // button of the card relies on this too, by searching for an empty text.
    this.setState({ matches: null });
    super.search(text);
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private take(chosen: Customer) {
    const { navigation, route } = this.props;
    const flow = route.params?.flow;
    // An appointment goes on with its day and hour.
    if (flow === OrderFlow.APPOINTMENT) replace(navigation, Screens.SERVICE_WHEN);
    else navigation.goBack();
    chooseCustomer(chosen, flow);
  }

  /**
   * The default argument is evaluated at each call, so it uses the current search text. Press
   * handlers call this through an arrow function: passed directly, it would take the press event
   * for the customer. Without a flow the detail screen gets SALE.
   */
  private add = (added = customerFrom(this.state.search)) =>
    push(this.props.navigation, Screens.CUSTOMER_DETAIL, {
      customerSerialized: added.getSerialized(),
      flow: this.props.route.params?.flow ?? OrderFlow.SALE,
    });

  handleOnPressScan = () =>
    navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.CUSTOMER_SALE_VERIFIER });

  handleOnCodeVerifierChanged = async (payload: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    // Null means that the scan is not for this screen to handle. One match is taken without
    // asking, several become the list, and none leads to an offer to add the person from the card.
    const matches = await findScanned(payload);
    if (!matches) return;
    const { customers, card } = matches;
    if (customers.length === 1) return this.take(customers[0]);
    // Loading waits for the setState callback since page() reads the matches from the state. The
    // search text is emptied because the list no longer answers it.
    if (customers.length) return this.setState({ matches, search: '' }, () => this.pages.load('search'));
    this.dialogComponent.current?.present(askToAddFromCard(card, this.add));
  };

  // What is seen -------------------------------------------------------------------------------------------------------

  protected override filters() {
    const { matches } = this.state;
    return (
      matches && (
        <SelectedActionComponent
          title={matches.name}
          icon="account-outline"
          onPressDelete={() => this.search('')}
          testID="order-customer-card"
        />
      )
    );
  }

  protected override buttons() {
    return (
      <IconButton
        icon="card-account-details-outline"
        label={texts.word_scan}
        onPress={this.handleOnPressScan}
        testID="order-customer-scan"
      />
    );
  }

  override renderNothing() {
    const { search } = this.state;
    // The offer to create a customer needs a text to start from and the right to open the detail
    // screen; otherwise the usual empty view is shown.
    if (!search || !this.canAdd()) return super.renderNothing();
    return (
      <InfoCardComponent
        icon="magnify"
        title={isReading() ? texts.sync_arriving : texts.word_no_results}
        subtitle={fillText(texts.page_nothing_found, { text: search })}
        buttonTitle={texts.customer_new}
        onPress={() => this.add()}
        secondaryButtonTitle={texts.page_clear_search}
        onSecondaryPress={() => this.clear()}
        lite={isLiteFocus()}
        buttonTestID="order-customer-add"
      />
    );
  }
}

export default withAppearance(OrderCustomerView);
