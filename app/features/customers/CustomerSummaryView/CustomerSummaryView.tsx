/*
 * Shows one customer with her addresses, cards, vehicles, balances, memberships and orders, and
 * carries out what can be done for her. The record on this device is looked up first; fetch reads
 * the server's record and puts what comes with it into more, and related reads addresses and
 * cards. The sections are drawn from these parts of the state, and a part that is still null is
 * left out. Merging, storing an address and creating a card run through act, whose last callback
 * puts the result back into the state or loads anew.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import CustomerAppointments from '@/features/appointments/CustomerAppointments';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import OrderSimpleComponent from '@/features/orders/OrderSimpleComponent';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { OrderManager } from '@/features/sale/order/OrderManager';
import { CodeVerifierMode } from '@/features/scanning/CodeVerifierMode';
import { describeMembership } from '@/features/subscriptions/benefits';
import { getBalanceTypeAttributes } from '@/foundation/captions/loyaltyAttributes';
import { getSubscriptionActivityTypeAttributes } from '@/foundation/captions/subscriptionAttributes';
import { EventAction, EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatPlatformCardNumber } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { customer as customerTexts } from '@/foundation/texts/customer';
import { customerRecords } from '@/foundation/texts/customerRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Customer } from '@/models/customers/Customer';
import { UserVehicle } from '@/models/customers/UserVehicle';
import { type Balance, BalanceType } from '@/models/loyalty/Balance';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import type { Address } from '@/models/places/Address';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { hasProfessionalLauncherPermission } from '@/shell/launcher/launcherPolicy';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type RecordAction, RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import { DressedRow } from '@/ui/lists/DressedRow';
import FactRow from '@/ui/lists/FactRow';
import FigureTiles from '@/ui/lists/FigureTiles';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import AddressSheet, { type AddressAnswer } from '../AddressSheet';
import AddressSimpleEditComponent from '../AddressSimpleEditComponent';
import { CustomerManager } from '../CustomerManager/CustomerManager';
import { startOrderFor } from '../chooseCustomer';
import { phoneOf, portraitOf } from '../customerRow';
import { isCustomerInformationLimited } from '../limitedInformation';
import MergePicker from '../MergePicker';
import { storeAddress } from '../storeAddress';
import LoyaltyCardTile from './LoyaltyCardTile';
import { activityOf, purchasesOf } from './purchaseFigures';
import SubCardSheet from './SubCardSheet';

const texts = textsOf(customerTexts, customerRecords);

/**
 * Derived from what the API call resolves to, so the state and the render methods below follow
 * when its answer changes.
 */
type Extended = Awaited<ReturnType<CustomersApi['retrieveCustomerExtended']>>;

/**
 * The parts arrive at different moments, more from fetch and the other two from related. Null
 * means not read yet, while an empty list means that there is nothing, and the sections draw the
 * two differently.
 */
interface Extra {
  /** What the server knows besides the customer herself. */
  more: Omit<Extended, 'customer'> | null;
  /** None until they were read, as the cards. */
  addresses: Address[] | null;
  /** None until they were read: only then it is known that there is no card. */
  cards: { main: PlatformCard | null; others: PlatformCard[] } | null;
}

const api = () => ConnectionManager.getInstance(CustomersApi, BalancesApi);
const app = () => ApplicationManager.getInstance();
/**
 * Null without a signed-in user; the calls for addresses and merging pass that null on.
 */
const currentUserId = () => app().getUser()?.id ?? null;

/** An empty gift card is of no use to anybody; a debt or a credit of nothing still says something. */
const isShown = ({ type, amount, platformCard }: Balance) =>
  (type !== BalanceType.CUSTOMER_GIFT_CARD_BALANCE && platformCard?.type !== PlatformCardType.GIFT) ||
  toAmount(amount) > 0;

const styles = (colors: Palette) => ({
  person: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  name: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  cards: { marginTop: 12 },
});

/** All about one customer, and what can be done for her. */
class CustomerSummaryView extends RecordSummary<Customer, ScreenProps<{ customerId: number }>, Extra> {
  private share = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();
  private addressSheet = React.createRef<InstanceType<typeof AddressSheet>>();
  private subCardSheet = React.createRef<InstanceType<typeof SubCardSheet>>();
  private mergePicker = React.createRef<InstanceType<typeof MergePicker>>();

  about() {
    return {
      name: 'CustomerSummaryView',
      title: texts.word_customer,
      testID: 'customer-summary',
      event: 'CUSTOMER_CHANGED',
      key: 'customer',
    } as const;
  }

  protected override extra() {
    return { more: null, addresses: null, cards: null };
  }

  /**
   * Taken from the route and not from the loaded record, so it is there before anything has been
   * read. The screen must be opened with its params.
   */
  private get customerId() {
    return this.props.route.params!.customerId;
  }

  override componentDidMount() {
    // Checked before super.componentDidMount, so for a role that may not read about customers
    // neither the lookup on this device nor the listeners below are started.
    if (isCustomerInformationLimited()) {
      this.props.navigation.goBack();
      return;
    }
    super.componentDidMount();
    // Not awaited: the listeners are set up at once, and a failure in it is caught and logged
    // there.
    this.showKnown();
    this.listen(EventType.VEHICLE_CHANGED, this.handleOnVehicleChanged);
    this.listenInFront(EventType.CODE_VERIFIER_CHANGED, this.handleCodeVerifierChanged);
  }

  /** Her record on this device is here at once. Without a connection it is all there is, and can be corrected. */
  private async showKnown() {
    try {
      const known = await CustomerManager.getInstance().getById(this.customerId);
      // The server may have answered while this device was being read. Its record is then already
      // in data and must not be replaced by the older one.
      if (known && !this.state.data) this.keep({ data: known });
    } catch (failure) {
      error('CustomerSummaryView/showKnown', failure);
    }
  }

  /** The server does not know the customer's place on this device, by which she is changed. */
  async fetch({ userId, businessId }: Owner) {
    // Both are asked at the same time, so the lookup on this device adds no wait of its own after
    // the server. The rest pattern puts everything but the customer into more.
    const [{ customer, ...more }, known] = await Promise.all([
      api().retrieveCustomerExtended(userId, businessId, this.customerId),
      CustomerManager.getInstance().getById(this.customerId),
    ]);
    // Only the customer is returned to the base class, so the rest has to be stored here.
    this.setState({ more });
    // If this device does not know her, localId becomes null; actions then offers no linking, and
    // a scanned card is ignored.
    return customer.copyWith({ localId: known?.localId ?? null });
  }

  protected override async related({ businessId }: Owner) {
    const { customerId } = this;
    const addresses = await api().retrieveCustomerAddresses(currentUserId(), customerId);
    // Stored before the cards are asked for, so the addresses can be seen without waiting for two
    // more calls.
    this.setState({ addresses });
    // Without a business cards stays null, and the loyalty section is not drawn at all.
    if (!businessId) return;
    // An empty answer gives null instead of undefined, which stands for a customer who has no
    // card.
    const [main = null] = await api().retrieveBusinessLoyaltyCards(businessId, customerId);
    // The id of the main card asks for the cards below it, so this call has to come second.
    // Without a main card it is skipped, and the state becomes main null with no others, from
    // which the tile can create the first card.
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
      run: () => this.linkWith(customer, null),
    };
    // Linking changes the record on this device and so needs its localId; which of the two is
    // offered depends on referenceUserId. With localId 4, referenceUserId 9 and no professional
    // permission, unlink is the only action. Merging asks for the permission alone.
    return [
      ...(customer.localId ? [customer.referenceUserId ? unlink : link] : []),
      ...(app().hasProfessionalPermission() ? [merge] : []),
    ];
  }

  /**
   * The button for this is drawn by renderPerson, which is given a customer, so data is set by the
   * time it can be pressed.
   */
  handleOnPressEdit = () =>
    navigate(this.props.navigation, Screens.CUSTOMER_DETAIL, { customerSerialized: this.state.data!.getSerialized() });

  /**
   * Only opens the scanner. The card comes back as an event, and handleCodeVerifierChanged does
   * the linking.
   */
  handleOnPressLink = () =>
    navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.MEMBER_CARD_VERIFIER });

  /**
   * Links with a user's id and unlinks with null. The copy leaves the record in the state
   * untouched until the change has been stored.
   */
  private linkWith = (customer: Customer, referenceUserId: number | null) =>
    CustomerManager.getInstance().updateCustomer(customer.copyWith({ referenceUserId }), null, true);

  handleCodeVerifierChanged = ({ platformCard, customerPlatformCard }: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    const { data } = this.state;
    // The platform card goes before the customer's: if it is there but has no user, the other one
    // is not looked at.
    const userId = (platformCard ?? customerPlatformCard)?.userId;
    // A card that belongs to no user cannot be linked, and without a localId there is no record
    // here to change.
    if (!data?.localId || !userId) return;
    this.carryOut({ title: '', run: () => this.linkWith(data, userId), done: texts.customer_linked });
  };

  // Several records of one person ----------------------------------------------------------------------------------------

  handleOnPressMerge = () =>
    this.mergePicker.current?.present([], chosen =>
      this.handleMergeContinue(chosen.flatMap(({ customer }) => customer.id ?? [])),
    );

  /**
   * The chosen customers without an id were dropped before: from ids 12, none and 15 come 12 and
   * 15. If nobody is left, no question is asked.
   */
  private handleMergeContinue(sourceIds: number[]) {
    const { data } = this.state;
    if (!data || !sourceIds.length) return;
    this.dialogComponent.current?.present({
      title: fillText(texts.customer_merge_confirm, { name: data.getFullName() }),
      buttonPositiveTitle: texts.customer_merge_action,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      // Nothing is merged before this press. The callback after executeMerge runs with the merged
      // customer: it first tells the other listeners, then shows the success, and loads this page
      // anew, as orders and balances may have grown by those of the others.
      buttonPositiveOnPress: () =>
        this.act(
          'CustomerSummaryView/executeMerge',
          () => this.executeMerge(data, sourceIds),
          merged => {
            EventManager.getInstance().dispatchEvent(EventType.CUSTOMER_CHANGED, { customer: merged });
            this.toastComponent.current?.present(texts.customer_merge_success, 'positive');
            this.loadData(true);
          },
        ),
    });
  }

  private async executeMerge({ id, localId }: Customer, sourceIds: number[]) {
    const businessId = app().getOwner()?.businessId ?? null;
    // Comes before any change on this device: if the server refuses, the call throws and the local
    // records stay as they were.
    const merged = await api().mergeCustomers(currentUserId(), businessId, id, sourceIds);
    const customers = CustomerManager.getInstance();
    // The merged-away records go one after the other, each awaited, before the merged one is
    // received. Left in place, they would still be found by the customer picker.
    for (const sourceId of sourceIds) await customers.forgetCustomer(sourceId);
    await customers.receiveCustomer(merged);
    // A sale that was begun for one of the others is hers.
    const sale = OrderManager.getInstance();
    // With sources 12 and 15, an open sale for 15 moves to the merged customer and one for 20
    // stays. A sale without a customer is compared as 0.
    if (sale.isOpen && sourceIds.includes(sale.requestCustomer?.id ?? 0)) sale.setRequestCustomer(merged);
    // The record of the server gets back the place on this device that the kept customer had, so
    // listeners can still recognise her by it.
    return merged.copyWith({ localId });
  }

  // Addresses, vehicles --------------------------------------------------------------------------------------------------

  private editAddress = (address: Address | null) =>
    this.addressSheet.current?.present(address, answer =>
      this.act(
        'CustomerSummaryView/editAddress',
        () => this.keepAddress(answer),
        addresses => this.setState({ addresses }),
      ),
    );

  /**
   * The list is read again after storing instead of being patched, so a new address has the id the
   * server gave it, which its row uses as key. The answer goes to editAddress, which puts it into
   * the state.
   */
  private async keepAddress(answer: AddressAnswer) {
    const { customerId } = this;
    await storeAddress({ customerId }, answer);
    return api().retrieveCustomerAddresses(currentUserId(), customerId);
  }

  /**
   * Null opens the form for a new vehicle, with userVehicleSerialized undefined; the customer's id
   * goes along in both cases. The result comes back as VEHICLE_CHANGED.
   */
  private openVehicle = (vehicle: UserVehicle | null) =>
    navigate(this.props.navigation, Screens.VEHICLE_DETAIL, {
      userVehicleSerialized: vehicle?.getSerialized(),
      customerId: this.customerId,
    });

  handleOnVehicleChanged = ({ action, userVehicle }: EventPayload<'VEHICLE_CHANGED'>) => {
    const { more } = this.state;
    // Before fetch has answered there is no list to change.
    if (!more) return;
    const changed = new UserVehicle().deserialize(userVehicle);
    const { vehicles } = more;
    const at = vehicles.findIndex(({ id }) => id === changed.id);
    // A table of functions, so only the one for the action at hand is run. Each gives a new array,
    // as with and toSpliced copy, and the list in the state is not altered in place.
    const next = {
      [EventAction.CREATE]: () => [...vehicles, changed],
      [EventAction.UPDATE]: () => vehicles.with(at, changed),
      [EventAction.DELETE]: () => vehicles.toSpliced(at, 1),
    }[action as 'create'];
    // A vehicle that is not in the list gives at -1, and both with and toSpliced count negative
    // places from the end: for the vehicles A and B, an update of C would replace B. So only a
    // creation may pass without a place. An action outside the table gives no next and changes
    // nothing.
    if (next && (at >= 0 || action === EventAction.CREATE)) this.setState({ more: { ...more, vehicles: next() } });
  };

  // Loyalty cards --------------------------------------------------------------------------------------------------------

  /** To scan or to send, and on paper where there is a printer. */
  private async presentLoyaltyCard(card: PlatformCard) {
    // Without a code there is nothing to scan, so the sheet does not open.
    if (!card.code) return;
    // The label of the card comes first, then her name, then the general word. An empty label
    // counts as none.
    const title = card.label || this.state.data?.getFullName() || texts.customer_loyalty_card;
    const link = card.generateQuickLookLink();
    const printers = PrinterManager.getInstance();
    // Asked before the sheet opens, since the slip is offered only where it can be printed. A
    // failed question is logged and does not keep the card from being shown.
    const canPrint = await printers
      .hasPrinterCapabilities()
      .catch(failure => error('CustomerSummaryView/hasPrinterCapabilities', failure));
    const print = () => printers.printLoyaltyCardSlip(title, link, card.cardNumber);
    const slip = {
      title: texts.word_print,
      icon: 'printer-outline',
      // Printing goes through act, apart from the sheet that shows the card, and starts only with
      // this press.
      onPress: () => this.act('CustomerSummaryView/printLoyaltyCard', print),
      testID: 'print',
    };
    this.share.current?.present({ title, link, documents: canPrint ? [slip] : [] });
  }

  /**
   * What a press does depends on the cards: an existing main card is shown, and where they were
   * read and there is none, the first is created. While they are still null nothing happens, so a
   * second main card is not made by a press that came too early.
   */
  handleOnPressLoyaltyCard = () => {
    const { cards } = this.state;
    if (cards?.main) this.presentLoyaltyCard(cards.main);
    else if (cards) this.createCard(card => ({ main: card, others: [] }));
  };

  handleOnPressAddSubLoyalty = () =>
    this.subCardSheet.current?.present(undefined, label => {
      // Read when the label is given and not when the sheet opened, so cards added in between are
      // kept. The section offers this only with a main card, so cards is set here.
      const { main, others } = this.state.cards!;
      this.createCard(card => ({ main, others: [...others, card] }), { label, parentId: main?.id });
    });

  /**
   * The caller says through keep where the new card belongs: as the main card with no others, or
   * at the end of the others. A label and a parentId are sent only for a card below the main one.
   */
  private createCard(
    keep: (card: PlatformCard) => Extra['cards'],
    more: { label?: string; parentId?: number | null } = {},
  ) {
    const { customerId } = this;
    const businessId = app().getOwner()?.businessId;
    // The card is tied to her account if she is linked to one, otherwise to the customer alone.
    const userId = this.state.data?.referenceUserId ?? null;
    this.act(
      'CustomerSummaryView/createLoyaltyCard',
      () => api().createBusinessLoyaltyCard(businessId, { customerId, userId, ...more }),
      card => {
        // The card is put into the state before it is presented, so it is already on the page when
        // the sheet is closed.
        this.setState({ cards: keep(card) });
        this.presentLoyaltyCard(card);
      },
    );
  }

  // Orders ---------------------------------------------------------------------------------------------------------------

  protected override floating(customer: Customer) {
    // The screen has to exist in this app and the role has to allow placing orders; if either
    // fails, no button floats over the page.
    const maySell = canOpen(Screens.ORDER_SALE) && hasProfessionalLauncherPermission(Permission.LAUNCHER_PLACE_ORDER);
    if (!maySell) return null;
    return {
      title: texts.customer_new_order,
      icon: 'cart-plus',
      onPress: () => startOrderFor(customer, this.props.navigation),
    };
  }

  /**
   * The filter travels as JSON. Only requestCustomerId narrows the list, the other two keys sort
   * it with the newest first, which fits the filter count of 1.
   */
  handleOnPressViewAllOrders = () =>
    navigate(this.props.navigation, Screens.ORDER_LIST, {
      advancedSearchQuerySerialized: JSON.stringify({
        requestCustomerId: this.customerId,
        orderField: 'created_at',
        orderDirection: 'desc',
      }),
      advancedFilterCount: 1,
    });

  private openOrder = ({ id }: Order) =>
    navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderId: id ?? undefined });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderPerson(customer: Customer) {
    const { picture, initials } = portraitOf(customer);
    // Each fact is an icon, a label and a value. Those with an empty value are filtered out before
    // the rows are made, which is why value can be taken as present there. The label is the key of
    // its row, so no two may be alike.
    const facts = [
      ['phone-outline', texts.customer_phone, phoneOf(customer)],
      ['email-outline', texts.customer_email, customer.email],
      ['card-text-outline', texts.customer_tax_id, customer.taxId],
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

  private renderAddresses() {
    const { addresses } = this.state;
    // Not read yet, so nothing is claimed. Once read, an empty list draws the section with a hint,
    // and an address can be added from its header.
    if (!addresses) return null;
    return (
      <Section
        title={texts.customer_addresses}
        onPress={() => this.editAddress(null)}
        bare={!addresses.length}
        testID="customer-summary-add-address"
      >
        {addresses.map(address => (
          <AddressSimpleEditComponent
            key={address.id}
            text={address.getSanitizedText()}
            onPress={() => this.editAddress(address)}
            onPressEdit={() => this.editAddress(address)}
            testIDPrefix="customer-summary-control-14"
          />
        ))}
        {!addresses.length && (
          <EmptySectionComponent
            icon="map-marker-distance"
            title={texts.customer_addresses_empty}
            style={this.theme.mh24}
          />
        )}
      </Section>
    );
  }

  private renderVehicles(vehicles: UserVehicle[]) {
    // The section stays away for a customer without vehicles, unless the category of the business
    // requires them; then it is drawn empty, so that one can be added.
    if (!vehicles.length && !app().getBusinessCategory()?.vehicleRequired) return null;
    return (
      <Section
        title={texts.customer_vehicles}
        onPress={() => this.openVehicle(null)}
        bare={!vehicles.length}
        testID="customer-summary-add-vehicle"
      >
        {vehicles.map(vehicle => (
          <OptionRowComponent
            key={vehicle.id}
            icon="car-outline"
            title={vehicle.getDisplayTitle()}
            subtitle={[vehicle.licensePlate, vehicle.color, vehicle.getDisplayYear()].filter(Boolean).join(' · ')}
            onPress={() => this.openVehicle(vehicle)}
            testID="customer-summary-vehicle"
          />
        ))}
        {!vehicles.length && (
          <EmptySectionComponent icon="car-outline" title={texts.customer_vehicles_empty} style={this.theme.mh24} />
        )}
      </Section>
    );
  }

  private renderLoyalty(customer: Customer) {
    const { cards } = this.state;
    // Until the cards are read the tile is held back, as an empty one would offer to create a card
    // she may already have.
    if (!cards) return null;
    return (
      <>
        <Section
          title={texts.customer_loyalty_section}
          onPress={cards.main ? this.handleOnPressAddSubLoyalty : undefined}
          link={texts.customer_loyalty_sub_add}
          bare
          testID="customer-summary-add-sub-loyalty"
        >
          <LoyaltyCardTile card={cards.main} name={customer.getFullName()} onPress={this.handleOnPressLoyaltyCard} />
        </Section>
        {cards.others.length > 0 && (
          <View style={this.styles.cards}>
            <Section>
              {cards.others.map(card => (
                <OptionRowComponent
                  key={card.id}
                  icon="card-account-details-outline"
                  title={card.label || texts.customer_loyalty_card}
                  subtitle={formatPlatformCardNumber(card.cardNumber)}
                  onPress={() => this.presentLoyaltyCard(card)}
                  testID="customer-summary-control-3"
                />
              ))}
            </Section>
          </View>
        )}
      </>
    );
  }

  private renderBalances(all: Balance[]) {
    // Filtered first, so the hint for no balances also appears when an empty gift card is all she
    // has. A gift card of 0 is hidden, one of 5 is shown, and a balance of another type is shown
    // even at 0. A balance without a currency is written as points.
    const balances = all.filter(isShown);
    return (
      <Section title={texts.customer_balances} bare={!balances.length}>
        {balances.map(({ id, type, amount, currency }) => (
          <FactRow
            key={id}
            label={getBalanceTypeAttributes(type).text}
            value={currency ? formatAmount(currency, amount) : `${toAmount(amount)} ${texts.word_points}`}
            testID="customer-summary-balance"
          />
        ))}
        {!balances.length && (
          <EmptySectionComponent icon="wallet-outline" title={texts.customer_balances_empty} style={this.theme.mh24} />
        )}
      </Section>
    );
  }

  private renderMemberships(memberships: Extended['subscriptions']) {
    // New memberships are offered only where the business manages them and the screen for it
    // exists. Those she already has are listed regardless, and can be pressed if their own screen
    // can be opened.
    const isSold = app().hasManagementMemberships() && canOpen(Screens.SUBSCRIPTION_OPERATOR_CREATE);
    if (!memberships.length && !isSold) return null;
    const open = (membership: SubscriptionSubscriber) =>
      push(this.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, {
        subscriptionSubscriberSerialized: membership.getSerialized(),
      });
    // Reads the customer from the state at the press. The section is drawn only for a loaded
    // customer, so data is set.
    const enrol = () =>
      navigate(this.props.navigation, Screens.SUBSCRIPTION_OPERATOR_CREATE, {
        customerSerialized: this.state.data!.getSerialized(),
      });
    return (
      <Section
        title={texts.customer_memberships}
        onPress={isSold ? enrol : undefined}
        bare={!memberships.length}
        testID="customer-summary-add-subscription"
      >
        {memberships.map(membership => (
          <OptionRowComponent
            key={membership.id}
            icon="star-outline"
            title={membership.subscription?.name ?? ''}
            subtitle={[membership.getAmount(), describeMembership(membership)].filter(Boolean).join(' · ')}
            onPress={canOpen(Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY) ? () => open(membership) : undefined}
            testID="customer-summary-subscription"
          />
        ))}
      </Section>
    );
  }

  private renderActivities(activities: Extended['subscriptionActivities']) {
    // Unlike the orders, the activities get no hint when there are none: the whole section is left
    // out.
    if (!activities.length) return null;
    return (
      <Section title={texts.customer_last_activities}>
        {activities.map(({ id, type, createdAt, subscriptionSubscriber }) => (
          <FactRow
            key={id}
            label={[getSubscriptionActivityTypeAttributes(type).text, subscriptionSubscriber?.subscription?.name]
              .filter(Boolean)
              .join(' · ')}
            value={formatOrderDateWithHour(createdAt)}
            testID="customer-summary-subscription-activity"
          />
        ))}
      </Section>
    );
  }

  private renderOrders(orders: Order[]) {
    // The rows are made as plain objects and not as elements, because getSize is needed for the
    // height of the View around each one. One row is made per order, so the same place finds the
    // order and its row below.
    const rows = orders.map((order, place) => {
      const onPress = canOpen(Screens.ORDER_DETAIL) ? this.openOrder : undefined;
      const row = new OrderSimpleComponent({ order, onPress, testIDPrefix: 'customer-summary-order' });
      const ground = this.wide ? 'stripes' : 'edges';
      // The place and whether it is the last are passed in, as a row cannot know its neighbours:
      // of three orders, place 2 is the last.
      return new DressedRow(row, { ground, place, last: place === orders.length - 1, lineFrom: 24 });
    });
    return (
      <Section
        title={texts.customer_last_orders}
        link={texts.word_view_all}
        onPress={orders.length && canOpen(Screens.ORDER_LIST) ? this.handleOnPressViewAllOrders : undefined}
        bare
        testID="customer-summary-view-all-orders"
      >
        {rows.map((row, place) => (
          <View key={orders[place].id} style={{ height: row.getSize() }}>
            {row.renderComponent()}
          </View>
        ))}
        {!orders.length && (
          <EmptySectionComponent
            icon="clipboard-list-outline"
            title={texts.customer_last_orders_empty}
            style={this.theme.mh24}
          />
        )}
      </Section>
    );
  }

  /**
   * Called with whatever record is in data, perhaps only the one from this device. The bodies that
   * need more are null until fetch has answered, so without a connection her person is still shown
   * while balances and orders are absent. The entries marked side are the facts about her; the
   * figures, appointments, orders and activities are not.
   */
  sections(customer: Customer) {
    const { more } = this.state;
    return [
      { side: true, body: this.renderPerson(customer) },
      { side: true, body: more && this.renderVehicles(more.vehicles) },
      { side: true, body: this.renderAddresses() },
      { side: true, body: this.renderLoyalty(customer) },
      { side: true, body: more && this.renderBalances(more.balances) },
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
      { body: more && this.renderOrders(more.orders) },
      { body: more && this.renderActivities(more.subscriptionActivities) },
    ];
  }

  /**
   * The sheets are rendered beside the page from the start, whatever has been loaded, so that
   * their refs are set before a button calls present. The merge picker is told the id of the
   * customer who is kept.
   */
  override render() {
    return (
      <>
        {super.render()}
        <ShareLinkQRComponent ref={this.share} testIDPrefix="customer-summary-card" />
        <AddressSheet ref={this.addressSheet} />
        <SubCardSheet ref={this.subCardSheet} />
        <MergePicker ref={this.mergePicker} keptId={this.customerId} />
      </>
    );
  }
}

export default withAppearance(CustomerSummaryView, styles);
