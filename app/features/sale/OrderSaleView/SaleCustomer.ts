import React from 'react';
import type CustomerQuickAddComponent from '@/features/customers/CustomerQuickAddComponent';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import { askToAddFromCard, resolveCustomersFromPlatformCard } from '@/features/customers/platformCards';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { syncCatalogMenuSelection } from '@/features/draft/customerMenu';
import { OrderFlow, OrderManager } from '@/features/draft/OrderManager';
import { EventAction, type EventPayload } from '@/foundation/EventManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { ServerError } from '@/foundation/logs/ServerError';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import { UserVehicle } from '@/models/customers/UserVehicle';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type ActionSheet from '@/ui/archetypes/ActionSheet';
import { SaleMembership } from './SaleMembership';
import type { SaleScreen } from './SaleScreen';

const texts = textsOf(customerTexts);

/** Whose menu the sale is priced by: the one of everybody, or the customer's own. */
export type MenuMode = 'general' | 'customer';

const menuOf = (customer: Customer | null) => customer?.catalogMenuId ?? null;

export const menuModeOf = ({ catalogMenuId, requestCustomer }: Order): MenuMode =>
  catalogMenuId !== null && catalogMenuId === menuOf(requestCustomer) ? 'customer' : 'general';

const isSame = (one: Customer, other: Customer) =>
  one.id && other.id ? one.id === other.id : !!one.localId && one.localId === other.localId;

/** For whom the order is, and whose menu it is sold from. */
export class SaleCustomer {
  readonly quickAdd = React.createRef<InstanceType<typeof CustomerQuickAddComponent>>();
  readonly matches = React.createRef<InstanceType<typeof ActionSheet>>();
  /** Scanned with the card of somebody who is only now being written down. */
  private awaited: { userId: number; membership: SubscriptionSubscriber } | null = null;

  /** Who was chosen by her car. */
  private driver: { licensePlate: string; customer: Customer } | null = null;

  private readonly membership: SaleMembership;

  constructor(private readonly screen: SaleScreen) {
    this.membership = new SaleMembership(screen);
  }

  /** A new sale belongs to the general customer until somebody says who she is. */
  async begin() {
    const order = OrderManager.getInstance();
    const generation = order.getOrderGeneration();
    if (order.id || order.requestCustomer || order.requestSubscriptionSubscriber) return;
    try {
      const [general] = await CustomerManager.getInstance().retrieveCustomers({ default: true, limit: 1 });
      if (!general || order.requestCustomer || order.getOrderGeneration() !== generation) return;
      this.choose(general);
    } catch (failure) {
      error('OrderSaleView/retrieveDefaultCustomer', failure);
    }
  }

  /** `isSure`: whether she comes with a membership is known already. */
  private choose(customer: Customer | null, membership: SubscriptionSubscriber | null = null, isSure = false) {
    this.screen.change(order => {
      order.setRequestCustomer(customer);
      order.setRequestSubscriptionSubscriber(membership);
      syncCatalogMenuSelection(order);
    });
    if (!membership && !isSure && customer?.id && !customer.default) this.membership.find(customer);
  }

  /** Another till has just taken the payment that this sale wants to take. */
  handleOnTotalsFailed(failure: unknown) {
    const isPaid = failure instanceof ServerError && failure.reference === ErrorReferences.SUBSCRIPTION_SUBSCRIBER_PAID;
    if (isPaid) this.membership.refresh();
  }

  /** Nobody could say before whether she comes with a membership. */
  handleOnNetworkBack() {
    const { id, requestCustomer, requestSubscriptionSubscriberId } = OrderManager.getInstance();
    if (id || !requestCustomer?.id || requestCustomer.default || requestSubscriptionSubscriberId) return;
    this.membership.find(requestCustomer);
  }

  // By hand --------------------------------------------------------------------------------------------------------------

  handleOnPressCustomer = () =>
    navigate(this.screen.props.navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.SALE });

  /** Some roles may choose customers and not read about them. */
  handleOnPressEditCustomer = ({ id }: Customer) => {
    if (isCustomerInformationLimited() || !id) this.handleOnPressCustomer();
    else push(this.screen.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: id });
  };

  handleOnPressQuickAddCustomer = () => this.quickAdd.current?.present(undefined, customer => this.choose(customer));

  /** The sale is nobody's in particular again. */
  handleOnRemoveCustomer = () => {
    this.choose(null);
    this.begin();
  };

  handleOnPressMembership = (membership: SubscriptionSubscriber) =>
    push(this.screen.props.navigation, Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, {
      subscriptionSubscriberSerialized: membership.getSerialized(),
    });
  /** She becomes a member with the car that stands here, and the sale goes on with her first payment. */
  handleOnPressSellMembership = () => {
    const { requestCustomer, metadata } = OrderManager.getInstance();
    navigate(this.screen.props.navigation, Screens.SUBSCRIPTION_OPERATOR_CREATE, {
      flow: OrderFlow.SALE,
      ...(requestCustomer?.id && !requestCustomer.default && { customerSerialized: requestCustomer.getSerialized() }),
      ...(metadata.length && { userVehicleSerialized: UserVehicle.from(metadata.at(-1))!.getSerialized() }),
    });
  };
  handleOnRemoveMembership = () => this.screen.change(order => order.setRequestSubscriptionSubscriber(null));

  /** The order has its new customer already. A membership stays with whom it was scanned for. */
  handleOnCustomerChange = ({ customer }: { customer: Customer }) => {
    const { awaited } = this;
    this.awaited = null;
    this.choose(customer, awaited?.userId === customer.referenceUserId ? awaited?.membership : null);
  };

  /** Somebody has corrected or deleted her. */
  handleOnCustomerEdited = ({ action, customer }: EventPayload<'CUSTOMER_CHANGED'>) => {
    const { requestCustomer } = OrderManager.getInstance();
    if (!requestCustomer || !isSame(requestCustomer, customer)) return;
    if (action === EventAction.DELETE) this.handleOnRemoveCustomer();
    else
      this.screen.change(order => {
        order.setRequestCustomer(customer);
        syncCatalogMenuSelection(order);
      });
  };

  // By card --------------------------------------------------------------------------------------------------------------

  handleOnPressScanCustomer = () =>
    navigate(this.screen.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.CUSTOMER_SALE_VERIFIER });

  handleOnCodeVerifierChanged = (payload: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    const { mode, subscriptionSubscriber: membership = null, customerPlatformCard: card, customers } = payload;
    if (mode !== CodeVerifierMode.CUSTOMER_SALE_VERIFIER || !(membership || card || customers)) return;
    const owner = membership?.requestCustomer;
    if (owner) return this.choose(owner, membership);
    if (customers) return this.chooseAmong(customers, null, true);
    this.screen.act(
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
    if (found.length) return this.chooseAmong(found, membership);
    const question = card && askToAddFromCard(card, customer => this.add(customer, membership));
    if (question) this.screen.ask(question);
    else if (membership) this.screen.change(order => order.setRequestSubscriptionSubscriber(membership));
    else this.screen.ask({ title: texts.customer_card_unknown });
  }

  private chooseAmong(found: Customer[], membership: SubscriptionSubscriber | null, isSure = false) {
    if (found.length === 1) return this.choose(found[0], membership, isSure);
    const actions = found.map(customer => ({
      title: customer.getFullName(),
      icon: 'account-outline',
      onPress: () => this.choose(customer, membership, isSure),
    }));
    return this.matches.current?.present({ title: texts.customer_several, actions });
  }

  /** The car that has driven up tells who comes, where nobody has said so and only one can be meant. */
  handleOnVehicleSeen = async (licensePlate: string) => {
    const order = OrderManager.getInstance();
    const generation = order.getOrderGeneration();
    const isOpen = () =>
      (!order.requestCustomer || order.requestCustomer.default) && !order.requestSubscriptionSubscriber;
    if (!isOpen()) return;
    const { memberships, customers } = await this.membership.findByCar(licensePlate);
    // It may have been read wrongly, and corrected by now.
    if (!order.metadata.some(seen => seen.licensePlate === licensePlate)) return;
    if (!isOpen() || order.getOrderGeneration() !== generation || customers.length !== 1) return;
    if (memberships.length > 1) return;
    this.driver = { licensePlate, customer: customers[0] };
    this.choose(customers[0], memberships[0], true);
  };

  /** Whoever was known by a plate goes with it: it was read wrongly, or is another's. */
  handleOnVehicleRemoved(licensePlate: string) {
    const { driver } = this;
    const { requestCustomer } = OrderManager.getInstance();
    if (!driver || driver.licensePlate !== licensePlate || !requestCustomer) return;
    if (isSame(driver.customer, requestCustomer)) this.handleOnRemoveCustomer();
  }

  private add(customer: Customer, membership: SubscriptionSubscriber | null) {
    const userId = customer.referenceUserId;
    this.awaited = membership && userId ? { userId, membership } : null;
    const customerSerialized = customer.getSerialized();
    push(this.screen.props.navigation, Screens.CUSTOMER_DETAIL, { flow: OrderFlow.SALE, customerSerialized });
  }

  // Her menu -------------------------------------------------------------------------------------------------------------

  /** Another screen may have given the customer of a new sale a menu. A saved order keeps the one that it was sold from. */
  refresh(shown: Order) {
    this.screen.change(order => {
      if (!order.id && menuOf(order.requestCustomer) !== menuOf(shown.requestCustomer)) syncCatalogMenuSelection(order);
    });
    this.membership.refresh();
  }

  handleToggleMenuMode = () =>
    this.screen.change(order => {
      const isOwn = menuModeOf(order.getOrder()!) === 'customer';
      const general = ApplicationManager.getInstance().getDefaultCatalogMenuId();
      order.setCatalogMenuId(isOwn ? general : menuOf(order.requestCustomer));
    });
}
