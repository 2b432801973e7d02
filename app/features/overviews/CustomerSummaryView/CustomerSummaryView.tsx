/*
 * Shows one customer with everything known about her, and starts what can be done for her:
 * editing, linking, merging, selling, billing, and work on addresses, vehicles and loyalty cards.
 * The record kept on the device is shown first; the server's extended answer then replaces it, and
 * addresses and loyalty cards follow by requests of their own. Customer and extras live in the
 * state, and sections draws each part once its data is there. Other screens report back through
 * events, while the sheets mounted beside the page answer through callbacks. Permissions and
 * available screens decide which actions are offered.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import CustomerAppointments from '@/features/appointments/CustomerAppointments';
import { movementsOf } from '@/features/balances/giftCards';
import AddressSheet from '@/features/customers/AddressSheet';
import { startOrderFor } from '@/features/customers/chooseCustomer';
import { phoneOf, portraitOf } from '@/features/customers/customerRow';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import MergePicker from '@/features/customers/MergePicker';
import { taxIdLabel } from '@/features/customers/taxIdLabel';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { saleScreen } from '@/features/draft/saleScreen';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { hasSaleAtStake } from '@/features/sale/saleLines';
import CustomerCards from '@/features/savedCards/CustomerCards';
import { EventAction, EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { invoice } from '@/foundation/texts/invoice';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import { UserVehicle } from '@/models/customers/UserVehicle';
import type { Balance } from '@/models/loyalty/Balance';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import type { Address } from '@/models/places/Address';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { hasProfessionalLauncherPermission } from '@/shell/launcher/launcherPolicy';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type RecordAction, RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import FactRow from '@/ui/lists/FactRow';
import FigureTiles from '@/ui/lists/FigureTiles';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import Section from '@/ui/parts/Section';
import * as parts from './customerSections';
import { activityOf, purchasesOf } from './purchaseFigures';
import SubCardSheet from './SubCardSheet';

const texts = textsOf(customerTexts, customerRecords, invoice);

/**
 * The three fields are filled by separate requests, so each has its own null, and a section can
 * appear while another still waits.
 */
interface Extra {
  /** What the server knows besides the customer herself. */
  more: Omit<parts.Extended, 'customer'> | null;
  /** None until they were read, as the cards. */
  addresses: Address[] | null;
  /** None until they were read: only then it is known that there is no card. */
  cards: parts.LoyaltyCards | null;
}

const api = () => ConnectionManager.getInstance(CustomersApi, BalancesApi);
const app = () => ApplicationManager.getInstance();
/**
 * Null where nobody is signed in; the requests below pass it on like that.
 */
const currentUserId = () => app().getUser()?.id ?? null;

/**
 * Two conditions: the screen must be one that can be opened now, and the person must hold the
 * permission for it.
 */
const maySell = () => canOpen(Screens.ORDER_SALE) && hasProfessionalLauncherPermission(Permission.LAUNCHER_PLACE_ORDER);
const mayBill = () => canOpen(Screens.INVOICE_SALE) && hasProfessionalLauncherPermission(Permission.LAUNCHER_INVOICES);
/** What has moved a balance, and what has become of memberships. */
const mayFollow = () => hasProfessionalLauncherPermission(Permission.LAUNCHER_CUSTOMERS);

const styles = (colors: Palette) => ({
  person: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  name: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
});

/** All about one customer, and what can be done for her. */
class CustomerSummaryView extends RecordSummary<Customer, ScreenProps<{ customerId: number }>, Extra> {
  /**
   * These four point at the sheets that render mounts beside the page. They are called with an
   * optional chain, so a press does nothing while a sheet is not mounted.
   */
  private share = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();
  private addressSheet = React.createRef<InstanceType<typeof AddressSheet>>();
  private subCardSheet = React.createRef<InstanceType<typeof SubCardSheet>>();
  private mergePicker = React.createRef<InstanceType<typeof MergePicker>>();
  /** Resolves once her record on this device is shown. */
  private known?: Promise<void>;

  /**
   * The event and the key belong together: CUSTOMER_CHANGED carries the record under "customer",
   * which is also how the merge below dispatches it.
   */
  about() {
    return {
      name: 'CustomerSummaryView',
      title: texts.word_customer,
      testID: 'customer-summary',
      event: 'CUSTOMER_CHANGED',
      key: 'customer',
    } as const;
  }

  /**
   * Null means not read yet and differs from an empty list, which means that there is nothing. The
   * sections rely on that difference.
   */
  protected override extra() {
    return { more: null, addresses: null, cards: null };
  }

  protected override wantedId() {
    // The screen has to be opened with a customerId; without route parameters this throws.
    return this.props.route.params!.customerId;
  }

  override componentDidMount() {
    // Where customer information is limited the page closes before it has read or subscribed to
    // anything.
    if (isCustomerInformationLimited()) {
      this.props.navigation.goBack();
      return;
    }
    // fetch waits for this promise, so it has to be set before the base class starts its work.
    this.known = this.showKnown();
    super.componentDidMount();
    this.listen(EventType.VEHICLE_CHANGED, this.handleOnVehicleChanged);
    // Debts and purchase figures come with the extended answer, so a changed invoice makes them
    // out of date.
    this.listen(EventType.INVOICE_CHANGED, () => this.loadData(true));
    this.listenInFront(EventType.CODE_VERIFIER_CHANGED, this.handleCodeVerifierChanged);
  }

  /** Her record on this device is here at once. Without a connection it is all there is, and can be corrected. */
  private async showKnown() {
    try {
      const known = await CustomerManager.getInstance().getById(this.wantedId());
      // The check comes after the wait: if the server's record has arrived in the meantime, the
      // older one from the device must not replace it.
      if (known && !this.state.data) await this.keep({ data: known });
    } catch (failure) {
      // The failure ends in the log. The promise still resolves, so fetch is not held up and the
      // server's answer can fill the page.
      error('CustomerSummaryView/showKnown', failure);
    }
  }

  /** The server does not know the customer's place on this device, by which she is changed. */
  async fetch({ userId, businessId }: Owner) {
    // Not awaited here, so that request and device work at the same time.
    const answer = api().retrieveCustomerExtended(userId, businessId, this.wantedId());
    // A network that is gone says so sooner than the device finds her.
    await Promise.allSettled([answer, this.known]);
    // allSettled swallows a failure of the request; waiting for the same promise once more throws
    // it, now that the device's record has had its turn to be shown. The device is asked again
    // because its place for her is needed below.
    const [{ customer, ...more }, known] = await Promise.all([
      answer,
      CustomerManager.getInstance().getById(this.wantedId()),
    ]);
    // Everything but the customer goes into the state here; she herself is returned to the base
    // class.
    this.setState({ more });
    // Null when the device does not hold her. The actions to link and unlink are then left out, as
    // they change her through that place.
    return customer.copyWith({ localId: known?.localId ?? null });
  }

  protected override async related({ businessId }: Owner) {
    const customerId = this.wantedId();
    const addresses = await api().retrieveCustomerAddresses(currentUserId(), customerId);
    // Set at once, so that the addresses are seen even if the loyalty cards fail or take longer.
    this.setState({ addresses });
    // Loyalty cards belong to a business. Without one, cards stays null and the section is not
    // drawn.
    if (!businessId) return;
    // The first request names no parent and its first card becomes the main one; the second asks
    // for the cards below it. An empty first answer leaves main null and others empty, which is
    // the state in which a press creates the first card.
    const [main = null] = await api().retrieveBusinessLoyaltyCards(businessId, customerId);
    const others = main ? await api().retrieveBusinessLoyaltyCards(businessId, customerId, main.id) : [];
    this.setState({ cards: { main, others } });
  }

  // Her record -----------------------------------------------------------------------------------------------------------

  protected override actions(customer: Customer): RecordAction<Customer>[] {
    const merge = { title: texts.customer_merge, icon: 'call-merge', onPress: this.handleOnPressMerge };
    const link = { title: texts.customer_link, icon: 'card-account-details-outline', onPress: this.handleOnPressLink };
    const unlink = {
      title: texts.customer_unlink,
      icon: 'link-variant-off',
      // Unlinking is linking with nobody: the same update, with null as the user.
      run: () => this.linkWith(customer, null),
    };
    // The invoice stands here only for those who may both sell and bill, because the floating
    // button is then taken by the new order. With billing alone it is the floating button itself,
    // so it never appears twice. A customer has either link or unlink, depending on
    // referenceUserId, and the default customer cannot be merged.
    return [
      ...(maySell() && mayBill() ? [this.invoiceFor(customer)] : []),
      ...(customer.localId ? [customer.referenceUserId ? unlink : link] : []),
      ...(app().hasProfessionalPermission() && !customer.default ? [merge] : []),
    ];
  }

  handleOnPressEdit = () =>
    navigate(this.props.navigation, Screens.CUSTOMER_DETAIL, { customerSerialized: this.state.data!.getSerialized() });

  /**
   * Nothing comes back from this call. The scanned card arrives later as CODE_VERIFIER_CHANGED and
   * is dealt with in handleCodeVerifierChanged.
   */
  handleOnPressLink = () =>
    navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.MEMBER_CARD_VERIFIER });

  private linkWith = (customer: Customer, referenceUserId: number | null) =>
    CustomerManager.getInstance().updateCustomer(customer.copyWith({ referenceUserId }), null, true);

  handleCodeVerifierChanged = ({ platformCard, customerPlatformCard }: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    const { data } = this.state;
    // The event may bring either kind of card; only the user behind it matters here.
    const userId = (platformCard ?? customerPlatformCard)?.userId;
    // A card without a user gives nothing to link with, and without a localId there is no record
    // on the device to change.
    if (!data?.localId || !userId) return;
    this.carryOut({ title: '', run: () => this.linkWith(data, userId), done: texts.customer_linked });
  };

  // Several records of one person ----------------------------------------------------------------------------------------

  handleOnPressMerge = () =>
    this.mergePicker.current?.present([], chosen =>
      this.handleMergeContinue(chosen.flatMap(({ customer }) => customer.id ?? [])),
    );

  /**
   * The ids are those of the records that will be given up; the customer on this page is the one
   * that is kept. Picked records without an id have already dropped out: 5, null and 8 arrive as 5
   * and 8.
   */
  private handleMergeContinue(sourceIds: number[]) {
    const { data } = this.state;
    if (!data || !sourceIds.length) return;
    this.dialogComponent.current?.present({
      title: fillText(texts.customer_merge_confirm, { name: data.getFullName() }),
      buttonPositiveTitle: texts.customer_merge_action,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      // The request starts only with this button. What follows a success stands in the last
      // callback, so a failed merge neither dispatches the event nor shows the message.
      buttonPositiveOnPress: () =>
        this.act(
          'CustomerSummaryView/executeMerge',
          () => this.executeMerge(data, sourceIds),
          merged => {
            // The event carries the customer alone. Orders, balances and the other extras may have
            // grown by those of the merged records, so loadData reads them again afterwards.
            EventManager.getInstance().dispatchEvent(EventType.CUSTOMER_CHANGED, { customer: merged });
            this.toastComponent.current?.present(texts.customer_merge_success, 'positive');
            this.loadData(true);
          },
        ),
    });
  }

  private async executeMerge({ id, localId }: Customer, sourceIds: number[]) {
    const businessId = app().getOwner()?.businessId ?? null;
    // The server goes first. If it refuses, this throws and the device still has all the records.
    const merged = await api().mergeCustomers(currentUserId(), businessId, id, sourceIds);
    const customers = CustomerManager.getInstance();
    // One after the other, and before the kept record is stored, so the device has let go of the
    // old records by the time the merged one comes in.
    for (const sourceId of sourceIds) await customers.forgetCustomer(sourceId);
    await customers.receiveCustomer(merged);
    // A sale that was begun for one of the others is hers.
    const sale = OrderManager.getInstance();
    // A sale keeps its own reference to a customer. Left alone, it would go on pointing at a
    // record that has been merged away.
    if (sale.isOpen && sourceIds.includes(sale.requestCustomer?.id ?? 0)) sale.setRequestCustomer(merged);
    // The server's record does not know her place on this device, so the one from before the merge
    // is put back; later changes need it.
    return merged.copyWith({ localId });
  }

  // Addresses, vehicles --------------------------------------------------------------------------------------------------

  private editAddress = (address: Address | null) => {
    const customerId = this.wantedId();
    // When the sheet reports back, the whole list is read again instead of being patched, so the
    // page shows what the server has stored.
    this.addressSheet.current?.present({ address, owner: { customerId } }, () =>
      this.act(
        'CustomerSummaryView/editAddress',
        () => api().retrieveCustomerAddresses(currentUserId(), customerId),
        addresses => this.setState({ addresses }),
      ),
    );
  };

  /**
   * Without a vehicle only the customer is passed on, and the other screen has no record to start
   * from.
   */
  private openVehicle = (vehicle: UserVehicle | null) =>
    navigate(this.props.navigation, Screens.VEHICLE_DETAIL, {
      userVehicleSerialized: vehicle?.getSerialized(),
      customerId: this.wantedId(),
    });

  handleOnVehicleChanged = ({ action, userVehicle }: EventPayload<'VEHICLE_CHANGED'>) => {
    const { more } = this.state;
    // Until the extras are there, no list exists to change; fetch will bring the vehicles with
    // them.
    if (!more) return;
    const changed = new UserVehicle().deserialize(userVehicle);
    const { vehicles } = more;
    // Gives -1 for a vehicle that is not in the list, as when the event is about somebody else's.
    const at = vehicles.findIndex(({ id }) => id === changed.id);
    // The entries are functions so that only the chosen one runs. An action that is not listed
    // gives undefined and changes nothing. Each returns a new array, and the one in the state
    // stays as it was.
    const next = {
      [EventAction.CREATE]: () => [...vehicles, changed],
      [EventAction.UPDATE]: () => vehicles.with(at, changed),
      [EventAction.DELETE]: () => vehicles.toSpliced(at, 1),
    }[action as 'create'];
    // An update or deletion needs a found place. With -1, both with and toSpliced would count from
    // the end and hit the last vehicle: of three, the third would be replaced or removed.
    if (next && (at >= 0 || action === EventAction.CREATE)) this.setState({ more: { ...more, vehicles: next() } });
  };

  // Loyalty cards --------------------------------------------------------------------------------------------------------

  /** To scan or to send, and on paper where there is a printer. */
  private async presentLoyaltyCard(card: PlatformCard) {
    // The link to be shown stands for the card's code, so a card without one is not presented.
    if (!card.code) return;
    // The card's own label comes first, then the customer's name, then the general word.
    const title = card.label || this.state.data?.getFullName() || texts.customer_loyalty_card;
    const link = card.generateQuickLookLink();
    const printers = PrinterManager.getInstance();
    // Asked before the sheet opens, because the list of documents is handed over with it; without
    // a printer that list is empty.
    const canPrint = await printers.hasPrinterCapabilities();
    const print = () => printers.printLoyaltyCardSlip(title, link, card.cardNumber);
    const slip = {
      title: texts.word_print,
      icon: 'printer-outline',
      onPress: () => this.act('CustomerSummaryView/printLoyaltyCard', print),
      testID: 'print',
    };
    this.share.current?.present({ title, link, documents: canPrint ? [slip] : [] });
  }

  handleOnPressLoyaltyCard = () => {
    const { cards } = this.state;
    // A main card is shown, and if there is none the first is created. While the cards are still
    // being read a press does nothing, or a second main card could come into being.
    if (cards?.main) this.presentLoyaltyCard(cards.main);
    else if (cards) this.createCard(card => ({ main: card, others: [] }));
  };

  handleOnPressAddSubLoyalty = () =>
    this.subCardSheet.current?.present(undefined, label => {
      // Read when the label has been given and not when the sheet opens, so a card added in
      // between is kept. The new one goes to the end of the others, with the main card as its
      // parent.
      const { main, others } = this.state.cards!;
      this.createCard(card => ({ main, others: [...others, card] }), { label, parentId: main?.id });
    });

  /**
   * Serves both the main card and those below it. The function keep tells how the new card fits in
   * with those already shown, and more adds label and parent to the request.
   */
  private createCard(
    keep: (card: PlatformCard) => Extra['cards'],
    more: { label?: string; parentId?: number | null } = {},
  ) {
    const customerId = this.wantedId();
    const businessId = app().getOwner()?.businessId;
    // If she is linked to a user, the card is created for that user too; otherwise null is sent.
    const userId = this.state.data?.referenceUserId ?? null;
    this.act(
      'CustomerSummaryView/createLoyaltyCard',
      () => api().createBusinessLoyaltyCard(businessId, { customerId, userId, ...more }),
      card => {
        // The section gets the card first, so it is already in place behind the sheet that then
        // presents it.
        this.setState({ cards: keep(card) });
        this.presentLoyaltyCard(card);
      },
    );
  }

  // Orders ---------------------------------------------------------------------------------------------------------------

  protected override floating(customer: Customer) {
    // There is room for one button: a new order for those who may sell, otherwise the invoice, and
    // nothing for those who may do neither.
    if (!maySell()) return mayBill() ? this.invoiceFor(customer) : null;
    return {
      title: texts.customer_new_order,
      icon: 'cart-plus',
      onPress: () => this.startOrder(customer),
    };
  }

  /** Nobody else's sale becomes hers, and none is lost, unless the cashier says so. */
  private startOrder(customer: Customer) {
    const order = OrderManager.getInstance();
    // The default customer stands for nobody in particular, so a sale in that name counts as one
    // without a customer.
    const other = order.requestCustomer?.default ? null : order.requestCustomer;
    const start = () => startOrderFor(customer, this.props.navigation);
    // No question is needed when nothing would be lost or when the sale is already hers.
    if (!hasSaleAtStake(order) || other?.id === customer.id) return start();
    // If the sale is another's, the negative button goes back to it, and the positive one discards
    // it and starts afresh. If it is nobody's, the negative button starts her order without
    // releasing the sale, so that its lines become hers, and the positive one releases it first.
    const question = other ? texts.customer_sale_of_other : texts.customer_sale_of_nobody;
    return this.dialogComponent.current?.present({
      title: fillText(question, { name: customer.getFullName(), other: other?.getFullName() ?? '' }),
      buttonNegativeTitle: other ? texts.customer_sale_keep : texts.customer_sale_take,
      buttonNegativeOnPress: other ? () => navigate(this.props.navigation, saleScreen()) : start,
      buttonPositiveTitle: texts.customer_sale_discard,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonPositiveOnPress: () => {
        // Has to come before start, which by itself would carry on with the sale that is open.
        order.release();
        start();
      },
    });
  }

  /**
   * Gives title, icon and action in one object, so the same entry fits both the list of actions
   * and the floating button.
   */
  private invoiceFor = (customer: Customer) => ({
    title: texts.invoice_new,
    icon: 'file-document-plus-outline',
    onPress: () =>
      navigate(this.props.navigation, Screens.INVOICE_SALE, { customerSerialized: customer.getSerialized() }),
  });

  /**
   * The list receives its search as text: the orders of this customer, newest first. The customer
   * is the one filter that is counted; the order of the rows is not.
   */
  handleOnPressViewAllOrders = () =>
    navigate(this.props.navigation, Screens.ORDER_LIST, {
      advancedSearchQuerySerialized: JSON.stringify({
        requestCustomerId: this.wantedId(),
        orderField: 'created_at',
        orderDirection: 'desc',
      }),
      advancedFilterCount: 1,
    });

  private openBalance = (balance: Balance) =>
    navigate(this.props.navigation, Screens.BALANCE_MOVEMENTS, movementsOf(balance));

  private handleOnPressViewAllActivities = () =>
    navigate(this.props.navigation, Screens.SUBSCRIPTION_ACTIVITY_LIST, { requestCustomerId: this.wantedId() });

  private openOrder = ({ id }: Order) =>
    navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderId: id ?? undefined });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderPerson(customer: Customer) {
    const { picture, initials } = portraitOf(customer);
    // Facts without a value are left out below, so a customer with nothing but a phone number gets
    // one row. The label serves as the key of the row and has to be different for each.
    const facts = [
      ['phone-outline', texts.customer_phone, phoneOf(customer)],
      ['email-outline', texts.customer_email, customer.email],
      ['card-text-outline', taxIdLabel(), customer.taxId],
      ['account-tie-outline', texts.customer_contact, customer.contact],
      ['note-text-outline', texts.word_notes, customer.notes],
    ] as const;
    return (
      <Section>
        <View style={this.styles.person}>
          <AvatarComponent size={64} source={picture} initials={initials} />
          <Text style={this.styles.name} accessibilityRole="header">
            {customer.getFullName()}
          </Text>
          <IconButton
            icon="pencil-outline"
            label={texts.word_edit}
            accent
            onPress={this.handleOnPressEdit}
            testID="customer-summary-edit"
          />
        </View>
        {facts
          .filter(([, , value]) => value)
          .map(([icon, label, value]) => (
            <FactRow key={label} icon={icon} label={label} value={value!} />
          ))}
      </Section>
    );
  }

  private renderDebts(summary: parts.Extended['summary'], customer: Customer) {
    const { navigation } = this.props;
    const customerId = this.wantedId();
    const fullName = customer.getFullName();
    const showOrders = () => navigate(navigation, Screens.UNINVOICED_ORDERS, { customerId, fullName });
    // Opens the list of invoices narrowed in two ways: unpaid ones only, and only hers.
    const showInvoices = () =>
      navigate(navigation, Screens.INVOICE_LIST, { unpaidOnly: true, requestCustomerId: customerId });
    // The section gets the summary in any case. Those who may not bill only lack the two handlers,
    // which are undefined for them.
    return (
      <parts.DebtsSection
        summary={summary}
        currency={app().getCurrency()}
        onPressOrders={mayBill() ? showOrders : undefined}
        onPressInvoices={mayBill() ? showInvoices : undefined}
      />
    );
  }

  private renderMemberships(memberships: parts.Extended['subscriptions']) {
    // To enrol her, the business has to manage memberships and the screen for it has to be within
    // reach; with only one of the two, no handler is given.
    const isSold = app().hasManagementMemberships() && canOpen(Screens.SUBSCRIPTION_OPERATOR_CREATE);
    const { navigation } = this.props;
    const open = (membership: SubscriptionSubscriber) =>
      push(navigation, Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, {
        subscriptionSubscriberSerialized: membership.getSerialized(),
      });
    const enrol = () =>
      navigate(navigation, Screens.SUBSCRIPTION_OPERATOR_CREATE, {
        customerSerialized: this.state.data!.getSerialized(),
      });
    return (
      <parts.MembershipsSection
        memberships={memberships}
        onPress={canOpen(Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY) ? open : undefined}
        onAdd={isSold ? enrol : undefined}
      />
    );
  }

  /**
   * Lists the parts of the page in their order. A body that is null or false has nothing to show
   * yet. With only the device's record at hand, her person, the saved cards and the appointments
   * have a body already; the others wait for more, addresses or cards. Vehicles also appear with
   * an empty list if the business category requires one, so that the first can be added.
   */
  sections(customer: Customer) {
    const { more, addresses, cards } = this.state;
    return [
      { side: true, body: this.renderPerson(customer) },
      { side: true, body: more && this.renderDebts(more.summary, customer) },
      {
        side: true,
        body: more && (more.vehicles.length > 0 || app().getBusinessCategory()?.vehicleRequired) && (
          <parts.VehiclesSection vehicles={more.vehicles} onPress={this.openVehicle} />
        ),
      },
      { side: true, body: addresses && <parts.AddressesSection addresses={addresses} onPress={this.editAddress} /> },
      { side: true, body: <CustomerCards customerId={this.wantedId()} navigation={this.props.navigation} /> },
      {
        side: true,
        body: cards && (
          <parts.LoyaltySection
            cards={cards}
            name={customer.getFullName()}
            onPressMain={this.handleOnPressLoyaltyCard}
            onPress={card => this.presentLoyaltyCard(card)}
            onAdd={this.handleOnPressAddSubLoyalty}
          />
        ),
      },
      {
        side: true,
        body: more && (
          <parts.BalancesSection balances={more.balances} onPress={mayFollow() ? this.openBalance : undefined} />
        ),
      },
      { side: true, body: more && this.renderMemberships(more.subscriptions) },
      {
        body: more && (
          <>
            <Section title={texts.customer_summary} bare>
              <FigureTiles
                figures={purchasesOf(more.summary, app().getCurrency())}
                testID="customer-summary-purchase"
              />
            </Section>
            <Section title={texts.customer_activity} bare>
              <FigureTiles figures={activityOf(more.summary)} />
            </Section>
          </>
        ),
      },
      { body: <CustomerAppointments customer={customer} navigation={this.props.navigation} /> },
      {
        body: more && (
          <parts.OrdersSection
            orders={more.orders}
            wide={this.wide}
            onPress={canOpen(Screens.ORDER_DETAIL) ? this.openOrder : undefined}
            onPressAll={canOpen(Screens.ORDER_LIST) ? this.handleOnPressViewAllOrders : undefined}
          />
        ),
      },
      {
        body: more && (
          <parts.ActivitiesSection
            activities={more.subscriptionActivities}
            onPressAll={mayFollow() ? this.handleOnPressViewAllActivities : undefined}
          />
        ),
      },
    ];
  }

  /**
   * The sheets stand beside what the base class draws and not inside a section, so they stay
   * mounted and their references stay valid while sections come and go. MergePicker is told which
   * record is kept.
   */
  override render() {
    return (
      <>
        {super.render()}
        <ShareLinkQRComponent ref={this.share} testIDPrefix="customer-summary-card" />
        <AddressSheet ref={this.addressSheet} />
        <SubCardSheet ref={this.subCardSheet} />
        <MergePicker ref={this.mergePicker} keptId={this.wantedId()} />
      </>
    );
  }
}

export default withAppearance(CustomerSummaryView, styles);
