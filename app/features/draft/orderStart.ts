/*
 * Starts each kind of order on the draft that is passed in, and settles who sells, who buys, where
 * the order comes from and how it is paid. The starts run through begin, which clears the draft
 * before it writes the new fields, so whatever is set earlier is lost. Bookings then add a
 * service, and sales bring the catalog menu in line with the buyer. A buyer who changes later goes
 * through setRequestCustomer, which first takes away what belonged to the one before. Seller,
 * buyer and saved card are read from the draft, so the payment type is settled after them.
 */
import { hasManagerRights } from '@/foundation/permissions';
import { newUuid } from '@/foundation/uuid';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { User } from '@/models/accounts/User';
import { type Business, BusinessType } from '@/models/business/Business';
import type { Customer } from '@/models/customers/Customer';
import { OrderBahavior, PaymentAcceptType, SourceEntity } from '@/models/orders/Order';
import { Service, ServiceStatus } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { syncCatalogMenuSelection } from './customerMenu';
import { setMembership } from './membership';
import { clearOrder, type OrderInProgress } from './OrderInProgress';
import { log } from './orderLog';
import { getServiceType, passAppointmentsOn } from './orderServices';
import { setLoyaltyCreditApply, setRelatedDiscounts } from './orderTotals';

const app = () => ApplicationManager.getInstance();

export function release(draft: OrderInProgress) {
  log('release');
  clearOrder(draft, app().getDefaultRevenueCenterId());
}

/** Every new order begins here; the server adds the taxes that go with its type. */
function begin(draft: OrderInProgress, fields: Partial<OrderInProgress>) {
  // Clearing has to come first: it would wipe the fields assigned below.
  release(draft);
  // Customers may buy in another country than their own.
  const currency = fields.business?.businessDetail?.currency ?? app().getCurrency();
  const usual = { isOpen: true, currency, paymentAcceptType: PaymentAcceptType.PRESENT };
  // The caller's fields come last and win over the usual ones, as the currency of a subscription
  // does over that of the business.
  Object.assign(draft, usual, fields);
  loadSourceEntity(draft);
}

/**
 * Object and id are written together, so that they cannot name two different people; null clears
 * both.
 */
const requestedBy = (requestUser: User | null) => ({ requestUser, requestUserId: requestUser?.id ?? null });
const boughtBy = (requestCustomer: Customer | null) => ({
  requestCustomer,
  requestCustomerId: requestCustomer?.id ?? null,
});
/** A business sells when there is one, else the person. */
const soldBy = (user: User | null, business: Business | null) =>
  business ? { business, businessId: business.id } : { user, userId: user?.id ?? null };
const bySignedInUser = () => ({ sellerUserId: app().getUser()?.id ?? null });

// Appointments -----------------------------------------------------------------------------------------------------------

export function initialize(draft: OrderInProgress, orderType: OrderType, requestUser: User | null) {
  begin(draft, { orderType, ...requestedBy(requestUser) });
  loadPaymentAcceptType(draft);
}

export function initializeWithProfessionalUser(
  draft: OrderInProgress,
  orderType: OrderType,
  requestUser: User | null,
  professionalUser: User,
) {
  initialize(draft, orderType, requestUser);
  log('initialize_with_professional_user');
  Object.assign(draft, { behavior: OrderBahavior.APPOINTMENT, ...soldBy(professionalUser, null) });
  // Copies the consumer from the draft into the service, so it has to follow initialize, which
  // puts her there.
  initializeService(draft, professionalUser);
  // Asked a second time on purpose: when initialize asked, the professional was not yet the
  // seller.
  loadPaymentAcceptType(draft);
}

export function initializeWithBusiness(draft: OrderInProgress, requestUser: User | null, business: Business) {
  log('initialize_with_business');
  // No service is begun yet, because nobody has been chosen to serve; setProfessionalUser does
  // that once the consumer has decided.
  begin(draft, { behavior: OrderBahavior.APPOINTMENT, ...requestedBy(requestUser), ...soldBy(null, business) });
  loadPaymentAcceptType(draft);
}

export function initializeWithSelfProfessional(
  draft: OrderInProgress,
  orderType: OrderType,
  professionalUser: User,
  business: Business | null,
) {
  log('initialize_with_self_professional');
  const owner = soldBy(professionalUser, business);
  // The professional books for herself, so no consumer is named and the payment type stays at
  // present. The service starts as scheduled and not as requested.
  begin(draft, { behavior: OrderBahavior.APPOINTMENT, orderType, ...bySignedInUser(), ...owner });
  initializeService(draft, professionalUser, ServiceStatus.SCHEDULED);
}

/** Begins the appointment that is being booked. */
export function initializeService(
  draft: OrderInProgress,
  professionalUser: User | null,
  status: ServiceStatus = ServiceStatus.REQUESTED,
) {
  log('initialize_service');
  // Replaces whatever service was being booked, under a fresh reference. Type and consumer are
  // taken from the draft, which must therefore be settled before this is called.
  draft.currentService = Object.assign(new Service(), {
    reference: newUuid(),
    type: getServiceType(draft),
    status,
    professionalUserId: professionalUser?.id ?? null,
    professionalUser,
    tip: 0,
    requestUser: draft.requestUser,
    requestUserId: draft.requestUserId,
  });
}

// Sales ------------------------------------------------------------------------------------------------------------------

const sale = () => ({ behavior: OrderBahavior.SALE, orderType: app().getInitialSaleOrderType() });

export function initializeForSale(
  draft: OrderInProgress,
  user: User | null,
  business: Business | null,
  customer: Customer | null = null,
) {
  log('initialize_for_sale');
  begin(draft, { ...sale(), ...bySignedInUser(), ...soldBy(user, business) });
  // No membership is passed, which is not the same as null: it leaves open whether the customer
  // has one.
  sellTo(draft, customer);
}

export function initializeForTableSession(
  draft: OrderInProgress,
  user: User | null,
  business: Business | null,
  restaurantTableSessionId: number,
) {
  log('initialize_for_table_session', { restaurantTableSessionId });
  const atTable = { orderType: OrderType.DINE_IN, restaurantTableSessionId };
  // The table's fields are spread after those of the sale, so dine-in wins over the initial order
  // type of the application.
  begin(draft, { ...sale(), ...atTable, ...bySignedInUser(), ...soldBy(user, business) });
  syncCatalogMenuSelection(draft);
}

export function initializeForCustomerSale(
  draft: OrderInProgress,
  requestCustomer: Customer | null,
  user: User | null,
  business: Business | null,
) {
  log('initialize_for_customer_sale');
  // The buyer is written directly and not through sellTo, so membership is not touched here. No
  // signed-in seller is recorded either, unlike in initializeForSale.
  begin(draft, { ...sale(), ...boughtBy(requestCustomer), ...soldBy(user, business) });
  syncCatalogMenuSelection(draft);
}

export function initializeForCustomerUserSale(
  draft: OrderInProgress,
  requestUser: User | null,
  professionalUser: User | null,
  business: Business | null,
) {
  log('initialize_for_customer_user_sale');
  // Whoever orders from afar fetches it, until she says otherwise.
  const fetched = { behavior: OrderBahavior.SALE, orderType: OrderType.TAKE_OUT };
  begin(draft, { ...fetched, ...requestedBy(requestUser), ...soldBy(professionalUser, business) });
  // Needs both the consumer and the seller that begin has just written. If the business does not
  // take cards, the order stays at present even where the professional does.
  loadPaymentAcceptType(draft);
  syncCatalogMenuSelection(draft);
}

export function initializeForSubscription(
  draft: OrderInProgress,
  user: User | null,
  business: Business | null,
  membership: SubscriptionSubscriber,
) {
  log('initialize_for_subscription');
  const { requestCustomer, subscription } = membership;
  // The buyer comes from the membership, both as user and as customer; the user and business
  // passed in are the sellers.
  begin(draft, {
    behavior: OrderBahavior.SUBSCRIPTION,
    orderType: OrderType.LOCAL,
    ...bySignedInUser(),
    ...requestedBy(membership.user),
    ...boughtBy(requestCustomer),
    ...soldBy(user, business),
    currency: subscription?.currency ?? null,
  });
  // Has to wait until begin has cleared the draft, and the menu is matched after it.
  setMembership(draft, membership);
  syncCatalogMenuSelection(draft);
}

/** Attaches a membership to the sale that is being built, and says who buys where the sale does not. */
export function attachMembership(draft: OrderInProgress, membership: SubscriptionSubscriber) {
  draft.ignoreRenewalPayment = false;
  // The default customer stands for nobody in particular, so a membership may replace it. A
  // customer who was really chosen stays, and only the membership is added.
  const isNamed = !!draft.requestCustomer && !draft.requestCustomer.default;
  // Passing the membership on matters: without it sellTo would set none and mark the question as
  // open.
  if (!isNamed && membership.requestCustomer) sellTo(draft, membership.requestCustomer, membership);
  else setMembership(draft, membership);
  // A user who is already on the sale is kept. Otherwise the member is filled in, so a membership
  // of user 1 makes user 1 the one who requests the order.
  if (draft.requestUserId || !membership.userId) return;
  draft.requestUserId = membership.userId;
  draft.requestUser = membership.user;
}

// Who orders, and how they pay -------------------------------------------------------------------------------------------

/** Nobody's order goes to the door of whoever was chosen before, or is paid with what she has collected. */
function leaveHers(draft: OrderInProgress) {
  // An address with an id is a saved one and goes with its owner. One without an id was typed for
  // this order and stays.
  if (draft.addressId) Object.assign(draft, { address: null, addressId: null });
  setLoyaltyCreditApply(draft, null, null);
  const others = draft.relatedDiscounts.filter(({ loyaltyRewardId }) => !loyaltyRewardId);
  // Each call raises the version of the discounts, so it is made only when a reward was really
  // taken out. From a reward and a discount of the sale, the latter remains.
  if (others.length < draft.relatedDiscounts.length) setRelatedDiscounts(draft, others);
}

export function setRequestCustomer(draft: OrderInProgress, customer: Customer | null) {
  // Nothing is dropped when the first customer is named or the same one is named again. From 3 to
  // 4 counts as a change, and so does from 3 to null.
  if (draft.requestCustomerId && draft.requestCustomerId !== customer?.id) leaveHers(draft);
  // Runs while the draft still names the previous customer; the line below overwrites her.
  passAppointmentsOn(draft, customer);
  Object.assign(draft, boughtBy(customer));
}

/**
 * From now on the sale is hers: at her prices, and with the membership that she comes with. Where nobody has looked for one
 * the till does; null stands for none.
 */
export function sellTo(draft: OrderInProgress, customer: Customer | null, membership?: SubscriptionSubscriber | null) {
  // Customer first, then membership, then the menu, which has to match the finished pair.
  setRequestCustomer(draft, customer);
  setMembership(draft, membership ?? null);
  // Left out, the membership is still to be looked for; null says that the search is over and
  // found none. Both leave the draft without one, and only this flag tells them apart.
  draft.isMembershipOpen = membership === undefined;
  syncCatalogMenuSelection(draft);
}

export function loadSourceEntity(draft: OrderInProgress) {
  const focus = app().getApplicationFocus();
  log('load_source_entity', { focus });
  // The focus outranks the mode: a kiosk that runs in professional mode still counts as a kiosk.
  // Where no branch applies, the source stays as it was.
  if (focus === ApplicationFocus.CUSTOMER_KIOSK) draft.sourceEntity = SourceEntity.KIOSK;
  else if (focus === ApplicationFocus.POS) draft.sourceEntity = SourceEntity.CASHIER;
  else if (app().isApplicationModeProfessional()) {
    const isManager = hasManagerRights(app().resolveEntity()?.role);
    draft.sourceEntity = isManager ? SourceEntity.MANAGER : SourceEntity.PROFESSIONAL;
  } else if (app().isApplicationModeCustomer()) draft.sourceEntity = SourceEntity.CUSTOMER;
}

function payOnline(draft: OrderInProgress) {
  // Without a default payment method nothing is written, so type and method change together or not
  // at all.
  const paymentMethod = draft.requestUser?.getDefaultPaymentMethod();
  if (!paymentMethod) return;
  const paymentAcceptType = PaymentAcceptType.ONLINE;
  Object.assign(draft, { paymentAcceptType, paymentMethod, paymentMethodId: paymentMethod.id });
}

/** Consumers pay online where the seller takes cards and they have saved one. */
export function loadPaymentAcceptType(draft: OrderInProgress) {
  // The person is asked only where no business sells. A setting that is missing counts as no,
  // since only true lets the order go online.
  const seller = draft.business ?? draft.user;
  if (seller?.entityMeta?.allowedCardPayment !== true) return;
  log('allowed_card_payment');
  payOnline(draft);
}

/** The consumer chose who will serve her. In a team each professional takes payment herself. */
export function setProfessionalUser(draft: OrderInProgress, orderType: OrderType, professionalUser: User) {
  draft.orderType = orderType;
  initializeService(draft, professionalUser);
  const { business } = draft;
  // In a team the professional's own card setting decides, in a registered business that of the
  // business. With another type, or no business, the payment is left alone.
  const isTeam = business?.type === BusinessType.TEAM;
  if (!isTeam && business?.type !== BusinessType.REGISTERED) return;
  const seller = isTeam ? professionalUser : business;
  if (seller.entityMeta?.allowedCardPayment === true) payOnline(draft);
}
