/*
 * Decides who a sale is for and keeps its menu in step with that person. Somebody picked by hand,
 * by a scan or on another screen goes through `choose`, which changes the order by way of the
 * till; render then draws from the props. Mounting subscribes to the events first and then begins
 * the sale, either with the question who buys or with the catalog. Two fields carry state across
 * screens: `asksFirst` until the first answer comes, and `awaited` while a scanned member is being
 * written down.
 */
import React from 'react';
import CustomerQuickAddComponent from '@/features/customers/CustomerQuickAddComponent';
import { describeCustomer } from '@/features/customers/customerRow';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import MissingAddress from '@/features/customers/MissingAddress';
import { askToAddFromCard, resolveCustomersFromPlatformCard } from '@/features/customers/platformCards';
import { applyMenuMode, menuModeOf, syncCatalogMenuSelection } from '@/features/draft/customerMenu';
import { OrderFlow, OrderManager } from '@/features/draft/OrderManager';
import CatalogMenuModeInlineButtonComponent, {
  OrderTypeInlineButtonMode,
} from '@/features/picker/cells/CatalogMenuModeInlineButtonComponent';
import { EventAction, type EventPayload, EventType } from '@/foundation/EventManager';
import { addressWords } from '@/foundation/texts/addressWords';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import IconButton from '@/ui/controls/IconButton';
import { sellToAnybody } from '../sellTo';
import SaleEntryComponent from './SaleEntryComponent';
import { SalePart } from './SalePart';

const texts = textsOf(addressWords, customerTexts);

/**
 * No customer and a customer without a menu both give null, so going from one to the other does
 * not count as a change of menu.
 */
const menuOf = (customer: Customer | null) => customer?.catalogMenuId ?? null;

/** Another screen may have given the customer of a new sale a menu. A saved order keeps the one that it was sold from. */
function followHerMenu(order: OrderManager, before: Customer | null) {
  // The comparison protects the cashier's choice: with 12 before and 12 now nothing happens, while
  // null before and 12 now syncs, which also ends a general mode that was chosen by hand.
  if (!order.id && menuOf(order.requestCustomer) !== menuOf(before)) syncCatalogMenuSelection(order);
}

/**
 * Ids decide when both have one. Otherwise the local ids are compared, and the `!!` check keeps
 * two customers without any local id from passing as the same person.
 */
const isSame = (one: Customer, other: Customer) =>
  one.id && other.id ? one.id === other.id : !!one.localId && one.localId === other.localId;

/** For whom the order is, and whose menu it is sold from. */
export class SaleCustomer extends SalePart {
  static override readonly isAboveLines = true;
  private quickAdd = React.createRef<InstanceType<typeof CustomerQuickAddComponent>>();
  private matches = React.createRef<InstanceType<typeof ActionSheet>>();
  /**
   * True from an unanswered first question until the first customer arrives, so that this answer
   * opens the catalog and later changes of customer do not.
   */
  private asksFirst = false;
  /** Scanned with the card of somebody who is only now being written down. */
  private awaited: { userId: number; membership: SubscriptionSubscriber } | null = null;

  override componentDidMount() {
    const { till } = this.props;
    const { navigation } = till.props;
    this.listen(EventType.ORDER_CUSTOMER, this.handleOnCustomerChange);
    this.listen(EventType.CUSTOMER_CHANGED, this.handleOnCustomerEdited);
    // On a new device a sale may begin before there are any.
    this.listen(EventType.CUSTOMERS_RECEIVED, () => sellToAnybody(till));
    // Focus is passed as a function, so it can be asked when a scan arrives and not just once at
    // mounting.
    this.listen(EventType.CODE_VERIFIER_CHANGED, this.handleOnCodeVerifierChanged, () => navigation.isFocused());
    // `addListener` returns the function that ends the subscription, and it is kept with the other
    // releases. Focus comes back after a visit to another screen, which is when her menu may
    // differ.
    this.releases.add(navigation.addListener('focus', this.refresh));
    // Started after the listeners are in place, so the answer to the first question cannot arrive
    // unheard.
    void this.begin();
  }

  /** Where nobody stands for all others, the first question is who buys; then comes the catalog. */
  private async begin() {
    const { till } = this.props;
    // The flag is set before the customer screen opens, because handleOnCustomerChange reads it
    // when the answer comes.
    this.asksFirst = !(await sellToAnybody(till));
    if (this.asksFirst) this.handleOnPressCustomer();
    else till.openCatalog();
  }

  /**
   * Null and undefined are handed on as they are, and the callers differ: customers that came with
   * the scan pass null, a lookup by card without a membership passes undefined. Keep the two apart
   * when adding a caller.
   */
  private choose(customer: Customer | null, membership?: SubscriptionSubscriber | null) {
    this.props.till.change(order => order.sellTo(customer, membership));
  }

  // By hand --------------------------------------------------------------------------------------------------------------

  handleOnPressCustomer = () =>
    navigate(this.props.till.props.navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.SALE });

  /** Some roles may choose customers and not read about them. */
  handleOnPressEditCustomer = ({ id }: Customer) => {
    // A customer without an id has no summary to open, so a press leads to choosing instead.
    if (isCustomerInformationLimited() || !id) this.handleOnPressCustomer();
    else push(this.props.till.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: id });
  };

  handleOnPressQuickAddCustomer = () => this.quickAdd.current?.present(undefined, customer => this.choose(customer));

  /** The sale is nobody's in particular again. */
  handleOnRemoveCustomer = () => {
    // The order is emptied before anybody else is put in. Unlike in `begin`, the answer of
    // sellToAnybody is not waited for, and no screen opens because of it.
    this.choose(null);
    void sellToAnybody(this.props.till);
  };

  /** The order has its new customer already. A membership stays with whom it was scanned for. */
  handleOnCustomerChange = ({ customer }: { customer: Customer }) => {
    // Taken out and cleared before anything else, so a remembered membership is used for one
    // customer at most.
    const { awaited } = this;
    this.awaited = null;
    // With a membership awaited for user 5, a customer whose referenceUserId is 5 gets it; one
    // with 6 is chosen without it, and it is forgotten all the same.
    this.choose(customer, awaited?.userId === customer.referenceUserId ? awaited?.membership : undefined);
    if (this.asksFirst) this.props.till.openCatalog();
    this.asksFirst = false;
  };

  /** Somebody has corrected or deleted her. */
  handleOnCustomerEdited = ({ action, customer }: EventPayload<'CUSTOMER_CHANGED'>) => {
    // Read from the manager, because the props show the order as it was last drawn. This reference
    // also serves as the customer before the edit once the new one has been set.
    const { requestCustomer } = OrderManager.getInstance();
    if (!requestCustomer || !isSame(requestCustomer, customer)) return;
    if (action === EventAction.DELETE) this.handleOnRemoveCustomer();
    else
      this.props.till.change(order => {
        // Has to come before followHerMenu, which compares the customer now on the order with the
        // earlier one.
        order.setRequestCustomer(customer);
        followHerMenu(order, requestCustomer);
      });
  };

  // By card --------------------------------------------------------------------------------------------------------------

  handleOnPressScanCustomer = () =>
    navigate(this.props.till.props.navigation, Screens.CODE_VERIFIER, {
      mode: CodeVerifierMode.CUSTOMER_SALE_VERIFIER,
    });

  /**
   * Takes the surest answer first: a membership that names its owner, then customers that came
   * with the scan, and last a lookup by card. A membership with neither owner nor card goes
   * through the lookup with an empty list, so that selectCustomerFromCard can still sell by it.
   */
  handleOnCodeVerifierChanged = (payload: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    const { mode, subscriptionSubscriber: membership = null, customerPlatformCard: card, customers } = payload;
    // Scans made for another purpose share this event, and one that found nothing leaves the sale
    // as it is.
    if (mode !== CodeVerifierMode.CUSTOMER_SALE_VERIFIER || !(membership || card || customers)) return;
    const owner = membership?.requestCustomer;
    if (owner) return this.choose(owner, membership);
    if (customers) return this.chooseAmong(customers, null);
    this.props.till.act(
      'OrderSaleView/handleOnCodeVerifierChanged',
      async () => (card ? resolveCustomersFromPlatformCard(card) : []),
      found => this.selectCustomerFromCard(found, card, membership),
    );
  };

  private selectCustomerFromCard(
    found: Customer[],
    card: PlatformCard | undefined,
    membership: SubscriptionSubscriber | null,
  ) {
    const { till } = this.props;
    // Known customers come before any offer to add one, so that nobody is written down twice.
    if (found.length) return this.chooseAmong(found, membership ?? undefined);
    // Without a user on the card there is nothing to tie a new customer to, so the sale goes by
    // the membership alone. The other branch does have a card: a scan with neither membership nor
    // customers was let through because of it.
    if (membership && !card?.userId) till.change(order => order.setRequestSubscriptionSubscriber(membership));
    else till.ask(askToAddFromCard(card, customer => this.add(customer, membership)));
  }

  private chooseAmong(found: Customer[], membership?: SubscriptionSubscriber | null) {
    // A single match is taken without a question; with several, the sheet shows one entry for each
    // and the press decides.
    if (found.length === 1) return this.choose(found[0], membership);
    const actions = found.map(customer => ({
      title: [customer.getFullName(), describeCustomer(customer)].filter(Boolean).join(' · '),
      icon: 'account-outline',
      onPress: () => this.choose(customer, membership),
    }));
    return this.matches.current?.present({ title: texts.customer_several, actions });
  }

  private add(customer: Customer, membership: SubscriptionSubscriber | null) {
    const userId = customer.referenceUserId;
    // Set before the screen opens, for handleOnCustomerChange to compare with whoever comes back.
    // Without a membership or a user id it becomes null, which also drops what an earlier scan
    // left behind.
    this.awaited = membership && userId ? { userId, membership } : null;
    const customerSerialized = customer.getSerialized();
    push(this.props.till.props.navigation, Screens.CUSTOMER_DETAIL, { flow: OrderFlow.SALE, customerSerialized });
  }

  // Her menu -------------------------------------------------------------------------------------------------------------

  refresh = () => {
    // The props hold the customer as last drawn, while the callback gets the order as it is now.
    // The difference between the two shows whether her menu changed elsewhere.
    const { order: shown, till } = this.props;
    till.change(order => followHerMenu(order, shown.requestCustomer));
  };

  /**
   * The mode is read from the order inside the change and not from the props, so a second quick
   * press turns the first one back instead of repeating it.
   */
  handleToggleMenuMode = () =>
    this.props.till.change(order => applyMenuMode(order, menuModeOf(order) === 'customer' ? 'general' : 'customer'));

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderMenuModeToggle() {
    return (
      <CatalogMenuModeInlineButtonComponent
        menuMode={menuModeOf(this.props.order)}
        mode={this.wide ? OrderTypeInlineButtonMode.LARGE : OrderTypeInlineButtonMode.SMALL}
        onPress={this.handleToggleMenuMode}
        style={{ marginRight: 12 }}
        testID="order-sale-toggle-menu-mode"
      />
    );
  }

  private renderQuickAdd() {
    return (
      <IconButton
        icon="pencil"
        label={texts.customer_quick_add}
        accent
        onPress={this.handleOnPressQuickAddCustomer}
        testID="order-sale-quick-customer"
      />
    );
  }

  /** Whoever has said her name may have a member's card as well. */
  private renderScanCustomer() {
    return (
      <IconButton
        icon="card-account-details-outline"
        label={texts.customer_scan}
        accent
        onPress={this.handleOnPressScanCustomer}
        testID="order-sale-scan-customer"
      />
    );
  }

  override render() {
    const { requestCustomer } = this.props.order;
    // Without the right to open the customer screen a sale for nobody shows nothing here, and the
    // sheets are not mounted either. Their refs are then null, which is why they are called with
    // `?.`.
    if (!requestCustomer && !canOpen(Screens.ORDER_CUSTOMER)) return null;
    // The general customer stands for nobody: a press says who it is.
    const named = requestCustomer?.default ? null : requestCustomer;
    // A named customer can be opened and removed, and gets the menu switch if she has a menu of
    // her own; otherwise quick adding is offered. Scanning stays in both cases. An empty name
    // falls back to the invitation to add somebody, and blank notes become undefined, so no empty
    // second line is drawn.
    return (
      <>
        <SaleEntryComponent
          icon="account-outline"
          title={named?.getFullName() || texts.customer_add}
          // What she cannot eat, for instance, is read before she is served.
          text={(!isCustomerInformationLimited() && named?.notes?.trim()) || undefined}
          onPress={named ? () => this.handleOnPressEditCustomer(named) : this.handleOnPressCustomer}
          onRemove={named ? this.handleOnRemoveCustomer : undefined}
          removeLabel={texts.word_remove}
          testID="order-sale-customer"
        >
          {!!named?.catalogMenuId && this.renderMenuModeToggle()}
          {!named && this.renderQuickAdd()}
          {this.renderScanCustomer()}
        </SaleEntryComponent>
        <MissingAddress customer={named}>
          {add => (
            <SaleEntryComponent
              icon="map-marker-outline"
              title={texts.address_add}
              text={texts.address_missing}
              onPress={add}
              testID="order-sale-address"
            />
          )}
        </MissingAddress>
        <CustomerQuickAddComponent ref={this.quickAdd} />
        <ActionSheet ref={this.matches} testID="order-sale-matches" />
      </>
    );
  }
}
