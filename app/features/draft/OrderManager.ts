import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import type { Item } from '@/models/catalog/Item';
import type { Customer } from '@/models/customers/Customer';
import type { Json } from '@/models/Model';
import { type Order, OrderBahavior, type PaymentAcceptType } from '@/models/orders/Order';
import type { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { OrderTotals } from '@/models/orders/OrderTotals';
import type { Service, ServiceStatus } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import { OrderType } from '@/models/orders/values';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { Address } from '@/models/places/Address';
import type { TaxConfigurationOverride } from '@/models/prices/TaxSetting';
import type { Interval } from '@/models/schedules/bookingSlots';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import * as membership from './membership';
import { keepOrder, OrderInProgress } from './OrderInProgress';
import * as booking from './orderBooking';
import * as lines from './orderLines';
import { dump, log, outlineOf } from './orderLog';
import * as mapping from './orderMapping';
import * as retrieval from './orderRetrieval';
import * as services from './orderServices';
import * as start from './orderStart';
import * as totals from './orderTotals';

type Id = number | null;

/** What a screen was opened for. */
export const OrderFlow = {
  SALE: 'sale',
  INVOICE: 'invoice',
  APPOINTMENT: 'appointment',
  SUBSCRIPTION: 'subscription',
} as const;
export type OrderFlow = (typeof OrderFlow)[keyof typeof OrderFlow];

const COMES_TO_CUSTOMER: readonly OrderType[] = [OrderType.DELIVERY, OrderType.ON_SITE];

const revenueCenter = () => ApplicationManager.getInstance().getDefaultRevenueCenterId();

/**
 * Holds the one order that this device builds or edits. Screens change it here and then take `getOrder` again; they save
 * it themselves. A table of contents: each operation stands in the module named before it.
 */
export class OrderManager extends OrderInProgress {
  private static instance: OrderManager | null = null;
  private goOnWithSale: (() => void) | null = null;
  static getInstance() {
    return (OrderManager.instance ??= new OrderManager());
  }

  // Starting and ending ------------------------------------------------------------------------------------------------

  initialize(orderType: OrderType, requestUser: User | null) {
    start.initialize(this, orderType, requestUser);
  }
  initializeWithProfessionalUser(orderType: OrderType, requestUser: User | null, professionalUser: User) {
    start.initializeWithProfessionalUser(this, orderType, requestUser, professionalUser);
  }
  initializeWithBusiness(requestUser: User | null, business: Business) {
    start.initializeWithBusiness(this, requestUser, business);
  }
  /** A sale in progress waits until `endBooking`. */
  initializeWithSelfProfessional(orderType: OrderType, professionalUser: User, business: Business | null) {
    if (this.hasSale()) this.goOnWithSale = keepOrder(this);
    else if (!this.isBooking()) this.goOnWithSale = null;
    start.initializeWithSelfProfessional(this, orderType, professionalUser, business);
  }
  initializeForSale(user: User | null, business: Business | null, customer?: Customer | null) {
    start.initializeForSale(this, user, business, customer);
  }
  initializeForCustomerSale(customer: Customer | null, user: User | null, business: Business | null) {
    start.initializeForCustomerSale(this, customer, user, business);
  }
  initializeForCustomerUserSale(requestUser: User | null, professionalUser: User | null, business: Business | null) {
    start.initializeForCustomerUserSale(this, requestUser, professionalUser, business);
  }
  initializeForSubscription(user: User | null, business: Business | null, subscriber: SubscriptionSubscriber) {
    start.initializeForSubscription(this, user, business, subscriber);
  }
  initializeForTableSession(user: User | null, business: Business | null, tableSessionId: number) {
    start.initializeForTableSession(this, user, business, tableSessionId);
  }
  /** Without a professional, whoever books chooses one with the time. */
  initializeService(professionalUser: User | null, status?: ServiceStatus) {
    start.initializeService(this, professionalUser, status);
  }
  loadSourceEntity() {
    start.loadSourceEntity(this);
  }
  loadPaymentAcceptType() {
    start.loadPaymentAcceptType(this);
  }
  setProfessionalUser(orderType: OrderType, professionalUser: User) {
    start.setProfessionalUser(this, orderType, professionalUser);
  }
  release() {
    start.release(this);
  }
  /** Customers book their next visit while they pay: the sale goes on where it was. */
  endBooking() {
    if (this.isBooking()) this.goOnWithSale?.();
    this.goOnWithSale = null;
  }

  // The order as a whole -----------------------------------------------------------------------------------------------

  /** Null while there is no order. The lines in it are those held here: copy one (`copyWith`) to change it. */
  getOrder(): Order | null {
    return mapping.getOrder(this);
  }
  setOrder(order: Order | object) {
    log('release');
    mapping.setOrder(this, order, revenueCenter());
  }
  setOrderForUpdate(order: Order) {
    log('set_order_for_update', { order: outlineOf(order) });
    mapping.setOrderForUpdate(this, order, revenueCenter());
  }
  /** Call it with the answer to each save, so that the next one changes that order instead of making a second. */
  setSavedOrder(order: Order, generation: number) {
    mapping.setSavedOrder(this, order, generation);
  }
  /** Compare it around each request: an answer that was asked for an earlier order must not reach this one. */
  getOrderGeneration() {
    return this.generation;
  }
  private isBooking() {
    return this.isOpen && this.behavior === OrderBahavior.APPOINTMENT;
  }
  /** Whoever sells something goes on with this order. A booking that nobody has finished is no sale. */
  hasSale() {
    return this.isOpen && !this.isSaved && (this.id !== null || !this.isBooking());
  }
  /** A sale that a membership can still join. One that was begun for a membership is for that one alone. */
  hasOpenSale(membership?: SubscriptionSubscriber) {
    const isHers = !!membership && membership.id === this.requestSubscriptionSubscriberId;
    return this.hasSale() && (isHers || this.behavior !== OrderBahavior.SUBSCRIPTION);
  }

  // The cart -----------------------------------------------------------------------------------------------------------

  /** Applies the whole cart; a text says why it cannot be sold, and then nothing has changed. */
  setProducts(mode: lines.CartMode, customer: Customer | null, products: readonly OrderProduct[]): string | null {
    return lines.setProducts(this, mode, customer, products);
  }
  /** Products only: appointments stay as they are. */
  setProductsUnassigned(products: readonly OrderProduct[]) {
    lines.setProductsUnassigned(this, products);
  }
  setServicesUnassigned(customer: Customer | null, products: readonly OrderProduct[]) {
    services.setServicesUnassigned(this, customer, products);
  }
  /** Call it before `setProducts('assigned', …)`. */
  defragmentServiceProducts(products: readonly OrderProduct[]): OrderProduct[] {
    return services.defragmentServiceProducts(this, products);
  }
  getLastAddedItem(): Service | OrderProduct | null {
    return this.lastAddedItem;
  }
  refreshItemsInEntities(items: readonly Item[]) {
    lines.refreshItemsInEntities(this, items);
  }

  // Single lines -------------------------------------------------------------------------------------------------------

  getProductByReference(orderReference: string | null): OrderProduct | null {
    return lines.getProductByReference(this, orderReference);
  }
  addProduct(product: OrderProduct) {
    lines.addProduct(this, product);
  }
  updateProduct(product: OrderProduct) {
    lines.updateProduct(this, product);
  }
  deleteProduct(orderReference: string | null) {
    lines.deleteProduct(this, orderReference);
  }
  getServiceByReference(reference: string | null): Service | null {
    return services.getServiceByReference(this, reference);
  }
  /** The quantity is the number of such appointments that the order then has. */
  updateService(service: Service, quantity?: number) {
    services.updateService(this, service, quantity);
  }
  deleteService(reference: string | null) {
    services.deleteService(this, reference);
  }
  setServiceRelatedPersonCustomer(reference: string | null, customer: Customer | null) {
    services.setServiceRelatedPersonCustomer(this, reference, customer);
  }
  applyProfessionalCustomization(service: Service, professionalUserId: Id) {
    services.applyProfessionalCustomization(service, professionalUserId);
  }
  setItems(items: readonly Item[]) {
    services.setItems(this, items);
  }

  addServiceItem(item: Item) {
    services.addServiceItem(this, item);
  }
  removeServiceItem(item: ServiceItem) {
    services.removeServiceItem(this, item);
  }

  // Totals and discounts -----------------------------------------------------------------------------------------------

  /** Only for an answer whose generation and discounts version are still the ones that were asked with. */
  setOrderTotals(orderTotals: OrderTotals) {
    totals.setOrderTotals(this, orderTotals);
  }
  /** The whole new list, as the cashier has changed it. */
  setRelatedDiscounts(discounts: readonly OrderDiscount[]) {
    totals.setRelatedDiscounts(this, discounts);
  }
  getRelatedDiscountsVersion() {
    return this.relatedDiscountsVersion;
  }
  setLoyaltyCreditApply(amount: number, points: number) {
    totals.setLoyaltyCreditApply(this, amount, points);
  }
  clearLoyaltyCreditApply() {
    totals.setLoyaltyCreditApply(this, null, null);
  }

  // Who it is for, and what goes with it -------------------------------------------------------------------------------

  getBusiness = () => this.business;
  getOrderType = () => this.orderType;
  /** Its appointments take place where it is served. */
  setOrderType(orderType: OrderType) {
    this.orderType = orderType;
    const type = this.getServiceType();
    this.services = this.services.map(service => (service.type === type ? service : service.copyWith({ type })));
    if (!COMES_TO_CUSTOMER.includes(orderType)) this.setAddress(null);
    ApplicationManager.getInstance().setLastOrderType(orderType);
  }
  setRequestCustomer(customer: Customer | null) {
    start.setRequestCustomer(this, customer);
  }
  sellTo(customer: Customer | null, membership?: SubscriptionSubscriber | null) {
    start.sellTo(this, customer, membership);
  }
  setRequestSubscriptionSubscriber(subscriber: SubscriptionSubscriber | null) {
    membership.setMembership(this, subscriber);
  }
  attachMembershipToOpenSale(subscriber: SubscriptionSubscriber) {
    start.attachMembership(this, subscriber);
  }
  setIgnoreRenewalPayment(ignore: boolean) {
    this.ignoreRenewalPayment = ignore;
  }
  getCatalogMenuId = () => this.catalogMenuId;
  setCatalogMenuId(catalogMenuId: Id) {
    this.catalogMenuId = catalogMenuId;
  }
  setCommissionUserId(commissionUserId: Id) {
    this.commissionUserId = commissionUserId;
  }
  setAddress(address: Address | null) {
    this.address = address;
    this.addressId = address?.id ?? null;
  }
  setRevenueCenterId(revenueCenterId: Id) {
    this.revenueCenterId = revenueCenterId;
  }
  /** Null: charged as usual. */
  setTaxConfigurationOverride(override: TaxConfigurationOverride | null) {
    this.taxConfigurationOverride = override;
  }
  /** How the customer wants to pay: in person, or with this card. */
  setPayment(paymentAcceptType: PaymentAcceptType, paymentMethod: PaymentMethod | null) {
    const paymentMethodId = paymentMethod?.id ?? null;
    Object.assign(this, { paymentAcceptType, paymentMethod, paymentMethodId, isPaymentChosen: true });
  }
  setNotes(notes: string | null) {
    this.notes = notes;
  }
  appendMetadata(entry: Json) {
    this.metadata = [...this.metadata, entry];
  }
  removeMetadata(index: number) {
    this.metadata = this.metadata.filter((_, at) => at !== index);
  }

  // Its appointments ---------------------------------------------------------------------------------------------------

  getServices = () => this.services;
  getServiceCount = () => this.services.length;
  getServiceType = () => services.getServiceType(this);
  getCurrentService = () => this.currentService;
  getProfessionalUser = () => this.currentService?.professionalUser ?? null;
  /** Somebody still waits for one of them, or receives it. */
  hasPendingServices = () => this.services.some(service => service.isPending());
  hasMissingProfessional = () => this.services.some(service => service.isPending() && !service.professionalUserId);

  // Booking the current one ----------------------------------------------------------------------------------------------

  /** One day of a professional, as quarter hours to choose from. */
  buildAvailabilitiesHoursDescriptors(
    day: Date,
    availabilities: readonly Interval[],
    reservations: readonly Interval[],
    needed?: number | null,
    lastMinuteBuffer?: number | null,
    siblings?: readonly Service[] | null,
  ) {
    return booking.buildHours(this, day, availabilities, reservations, needed, lastMinuteBuffer, siblings);
  }
  setServiceForEdition(service: Service) {
    this.currentService = service;
  }
  /** Books a service of another order: this one waits until `restorePinnedServices`. */
  pinServicesForEdition(orderServices: readonly Service[], service: Service) {
    booking.pinServicesForEdition(this, orderServices, service);
  }
  restorePinnedServices() {
    booking.restorePinnedServices(this);
  }
  setReservationDate(date: Date, timezone: string | null = null) {
    booking.setReservationDate(this, date, timezone);
  }
  setCurrentServiceProfessionalUser(professionalUser: User) {
    booking.setProfessionalUser(this, professionalUser);
  }
  setCurrentServiceStatus(status: ServiceStatus) {
    booking.setStatus(this, status);
  }
  setCurrentServiceCustomer(customer: Customer | null) {
    booking.setCustomer(this, customer);
  }
  /** Call it last: the order then has the current service as it is. */
  addToOrder() {
    booking.addToOrder(this);
  }

  // Orders of other screens: the one in progress stays as it is --------------------------------------------------------

  retrieveOrder = retrieval.retrieveOrder;
  ensureOrderTransactions = retrieval.ensureOrderTransactions;
  ensureOrderRelatedDiscounts = retrieval.ensureOrderRelatedDiscounts;
  ensureOrderOwnership = retrieval.ensureOrderOwnership;

  /** Writes to the log what the order stands at. */
  dump() {
    dump(this);
  }
}
