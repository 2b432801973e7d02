import { isDeepStrictEqual } from 'node:util';
import { toAmount } from '@/models/amounts';
import { SourceEntity } from '@/models/orders/Order';
import { OrderSequence } from '@/models/orders/OrderSequence';
import { Country } from '@/models/places/Country';
import { Refusal } from '../../http';
import { type Call, forbidden, hasRight } from '../../rest/call';
import { randomCode } from '../../rest/codes';
import { noteOrder } from '../../rest/feed';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { customerOf } from '../customers/ofUser';
import { deviceProfileId } from '../deviceProfile';
import { requireTickets } from '../events/paid';
import { receiptForCaller } from '../fiscal/document';
import { syncStock } from '../inventory/sold';
import { requireChoice } from '../savedCards/cards';
import { ownMembershipId } from '../subscriptions/uses';
import { countOrders, seatOf } from '../tables/seats';
import { accountOfNewOrder, type OrderAccess, ownCustomerId } from './access';
import { assignWithOrder } from './assign';
import { acceptAppointments, requireBookable, requireHandling, requireReachable } from './booking';
import { requireCouponUses } from './coupons';
import { keepCustomItems } from './customItems';
import { planFulfillment } from './fulfillments';
import { isBegun, lineIdsAfter, orderIdOfLine } from './lines';
import { tellOfOrder, tellProfessional } from './notices';
import { requireOffered } from './offered';
import { payWhenAccepted } from './payAsChosen';
import { endLinks } from './paymentLinks';
import { priceOrder } from './price';
import { tellProxies } from './proxyTickets';
import { requireRaffles } from './raffles';
import { change, refreshOrder, servicesOf } from './refresh';
import { nameRequester, personServed } from './requester';
import { passOnShared } from './sharedWork';
import { agreeAsCustomer } from './storeRules';
import { ticketsOf, withTickets } from './tickets';
import { refreshTasks } from './workstationTasks';

type Fields = Record<string, any>;
export interface Agreed {
  products?: Fields[];
  services?: Row[];
  /** Where the taxes and discounts of then are read, if those were agreed. */
  terms?: Records;
}

/** What customers decide about their orders. */
const WISHES = ['type', 'addressId', 'address', 'paymentAcceptType', 'paymentMethodId', 'notes', 'fulfillmentSetup'];
/** What the team decides; everything else is the cloud's. */
const KEPT = [
  ...WISHES,
  'behavior',
  'requestCustomerId',
  'requestSubscriptionSubscriberId',
  'sellerUserId',
  'commissionUserId',
  'revenueCenterId',
  'sourceEntity',
  'isPaidFirst',
  'metadata',
  'catalogMenuId',
  'excludedDiscountIds',
  'taxConfigurationOverride',
];
const pick = (record: Fields, fields: readonly string[]) =>
  Object.fromEntries(fields.filter(field => record[field] !== undefined).map(field => [field, record[field]]));

/** Opens the order's public page, so nobody may guess it. */
export const newReference = () => randomCode(14);

/** A plain number, unless the owner has switched her own kind on. */
function nextSequence(records: Records, owner: OwnerPath): string {
  const row = records.list('order-sequence', owner)[0] ?? records.insert('order-sequence', owner, { sequence: 1 });
  records.update(row, { sequence: toAmount(row.sequence) + 1 });
  const hasOwnKind = records.list('entity-options', owner)[0]?.orderSequence === true;
  return hasOwnKind ? new OrderSequence().deserialize(row).getNextNumber() : String(row.sequence ?? 1);
}

/** Lines keep their ids; new ones get ids that no other order has, nor the goods or services beside them. */
function numberLines(orderId: number, saved: Fields[], lines: Fields[], beside: Fields[] = []) {
  const known = new Set(saved.map(line => line.id));
  // An appointment that has come from another order brings ids from there.
  const own = [...saved, ...beside].filter(({ id }) => orderIdOfLine(id) === orderId);
  let last = Math.max(lineIdsAfter(orderId), ...own.map(line => line.id));
  return lines.map(line => ({ ...line, id: known.has(line.id) ? line.id : ++last }));
}

/** The appointments of an order are records of their own, for calendars and professionals. */
function saveServices(call: Call, { order, owner, byStaff }: OrderAccess, saved: Row[], services: Fields[]) {
  const { records, caller } = call;
  const who = { owner, byStaff };
  const savedItems = saved.flatMap(service => service.serviceItems);
  const kept = services.map(service => {
    const known = saved.find(
      one => one.id === service.id || (service.reference && one.reference === service.reference),
    );
    const data = {
      ...service,
      ...ownerFields(owner),
      orderId: order.id,
      currency: service.currency ?? order.currency,
      status: known?.status ?? service.status ?? 'requested',
      startAt: known?.startAt ?? null,
      endAt: known?.endAt ?? null,
      serviceStatusChanges: known?.serviceStatusChanges,
      serviceItems: numberLines(order.id, savedItems, service.serviceItems, order.products).map(item => ({
        ...item,
        createdAt: (item as Fields).createdAt ?? new Date().toISOString(),
      })),
    };
    savedItems.push(...data.serviceItems);
    requireBookable(call, who, data, known ?? null);
    const reason = who.byStaff ? 'professional-action' : 'customer-action';
    const statusChange = change(caller.user.id, { status: data.status, reason });
    const createdAt = new Date().toISOString();
    const written = known
      ? records.update(known, data)
      : records.insert('services', owner, { ...data, serviceStatusChanges: [statusChange], createdAt });
    tellProfessional(call, owner, known ?? null, written);
    return written.id;
  });
  for (const service of saved) {
    if (kept.includes(service.id)) continue;
    requireHandling(call, who, service);
    records.remove(service.id);
    tellProfessional(call, owner, service, null);
  }
}

const TO_HER = ['delivery', 'on-site'];

/** The shop gets a copy of the address to which it has to come: the customer's own may change, and is hers. */
function placeOf({ records, caller }: Call, { type, address, addressId }: Fields, isNew: boolean) {
  if (!TO_HER.includes(type)) return { address: null, addressId: null };
  const own = addressId ? records.getOwn(`users/${caller.user.id}`, 'addresses', addressId) : null;
  const { id: _, ...place } = own ?? address ?? {};
  if (isNew && !place.firstLine && !place.formatted)
    throw new Refusal(409, 'order/address_missing', 'Say where the shop has to come');
  return { address: place, addressId: null };
}

/** Devices tell lines apart by their references: a second one of the same name gets another. */
function withReferences(lines: Fields[]) {
  const references = new Set<string>();
  return lines.map(line => {
    const isOwn = line.orderReference && !references.has(line.orderReference);
    const orderReference: string = isOwn ? line.orderReference : newReference();
    references.add(orderReference);
    return { ...line, orderReference };
  });
}

/** What a customer asks for, for herself or one of hers: it has yet to be agreed. */
function asRequests(call: Call, owner: OwnerPath, order: Row, saved: Row[], services: Fields[]): Fields[] {
  const requested = { status: 'requested', requestUserId: call.caller.user.id, customerId: order.requestCustomerId };
  return services.map(service => {
    const known = saved.find(({ reference }) => reference === service.reference);
    const relatedPersonCustomerId = personServed(call, owner, service.relatedPersonCustomerId, known);
    return { ...service, ...requested, relatedPersonCustomerId };
  });
}

/**
 * Totals and writes an order as a device has it. Whoever calls holds the transaction. Lines that come from another order,
 * or were sold already, keep the prices that were agreed there.
 */
export function writeOrder(call: Call, access: OrderAccess, sent: Fields, agreedBefore: Agreed = {}): Row {
  const { records, caller } = call;
  const { order, owner, byStaff } = access;
  const userId = caller.user.id;
  const services = servicesOf(records, order.id);
  const products = [...(order.products ?? []), ...(agreedBefore.products ?? [])];
  const visits = [...services, ...(agreedBefore.services ?? [])];
  const isKnown = order.priced || products.length || visits.length;
  const saved = isKnown ? { order: { ...order, products }, services: visits } : null;
  const { requestCustomerId } = sent;
  const record: Fields = {
    ...sent,
    requestCustomerId: requestCustomerId && ownCustomerId(records, owner, requestCustomerId),
    products: keepCustomItems(call, access, sent.products ?? [], products),
    ...(!byStaff && {
      ...placeOf(call, sent, !order.priced),
      requestSubscriptionSubscriberId: ownMembershipId(records, owner, userId, order),
    }),
  };
  const payer = byStaff ? { ...order, ...record } : { ...order, requestUserId: userId };
  if (record.paymentMethodId !== order.paymentMethodId) requireChoice(call, owner, payer, record.paymentMethodId);
  const customerId = byStaff ? null : userId;
  const priced = priceOrder(agreedBefore.terms ?? records, owner, { record, saved, customerId });
  const currency = order.currency ?? currencyOfLines(records, owner, priced.products);
  const changed = records.update(withTickets(records, order, services), {
    ...pick(record, byStaff ? KEPT : [...WISHES, 'requestSubscriptionSubscriberId']),
    currency,
    products: numberLines(
      order.id,
      order.products ?? [],
      withReferences(priced.products),
      services.flatMap(({ serviceItems }) => serviceItems),
    ),
    relatedDiscounts: numberLines(order.id, order.relatedDiscounts ?? [], priced.relatedDiscounts),
    // Whoever has begun it elsewhere does not know where the guests have gone since.
    restaurantTableSessionId:
      order.restaurantTableSessionId ?? (byStaff ? seatOf(records, owner, record.restaurantTableSessionId) : null),
    membershipUses: priced.membershipUses,
    priced: priced.priced,
    snapTotal: priced.totals.snapTotal,
    snapTax: priced.totals.snapTax,
  });
  const isNamed = !byStaff || record.requestUserId !== undefined;
  const named = isNamed ? nameRequester(call, changed, byStaff ? record.requestUserId : userId) : changed;
  const { fulfillmentSetup: plan } = named;
  const isPlanned = byStaff && plan && !isDeepStrictEqual(plan, order.fulfillmentSetup);
  const written = isPlanned ? planFulfillment(records, named) : named;
  requireCouponUses(records, owner, written, priced.relatedDiscounts);
  requireRaffles(records, owner, order, products, written);
  requireOffered(records, owner, products, written);
  requireTickets(records, written);
  const asked = byStaff ? priced.services : asRequests(call, owner, written, services, priced.services);
  saveServices(call, { ...access, order: written }, services, asked);
  assignWithOrder(records, order, written);
  countOrders(records, written.restaurantTableSessionId);
  return refreshOrder(records, written.id, userId);
}

/** An order is in the currency in which the catalog has what it sells, and else in that of the house. */
const currencyOfLines = (records: Records, owner: OwnerPath, lines: Fields[]) =>
  lines.find(({ itemId, currency }) => itemId && currency)?.currency ?? currencyOf(records, owner);

/** Whoever works alone takes the money of her country. */
function currencyOfPerson({ userBrand, userDetail }: Row) {
  const place = [userBrand?.address, userDetail?.address, userDetail?.phoneNumber].find(one => one?.country);
  return place ? new Country().deserialize(place.country).getCurrency() : null;
}

export const currencyOf = (records: Records, owner: OwnerPath) => {
  const [kind, id] = owner.split('/');
  const account = records.get(kind, Number(id));
  return account?.businessDetail?.currency ?? (account && currencyOfPerson(account)) ?? 'usd';
};

export function setOrderStatus(records: Records, before: Row, orderStatus: string, userId: number, more = {}): Row {
  const order = orderStatus === 'canceled' ? passOnShared(records, before, userId) : before;
  const changes = order.orderStatusChanges ?? [];
  const changed = records.update(order, {
    // Nobody has heard of what begins only now.
    ...(!order.kitchenTickets && !isBegun(order) && { kitchenTickets: [] }),
    ...more,
    orderStatus,
    orderStatusChanges: order.orderStatus === orderStatus ? changes : [...changes, change(userId, { orderStatus })],
    updatedAt: new Date().toISOString(),
  });
  noteOrder(records, order.id);
  // An accepted order takes its goods, one that is called off gives them back.
  if (order.priced) syncStock(records, records.ownerOf(order.id)!, changed);
  if (orderStatus !== 'canceled') return changed;
  countOrders(records, order.restaurantTableSessionId);
  refreshTasks(records, changed, []);
  endLinks(records, changed, 'canceled');
  return tellProxies(records, records.update(changed, { kitchenTickets: ticketsOf(records, changed, []) }));
}

export const OPEN = ['requested', 'in-progress'];
export const askedStatus = ({ orderStatus }: Fields): string | null =>
  [...OPEN, 'completed'].includes(orderStatus) ? orderStatus : null;

/** A new order without lines; `writeOrder` follows. */
export function insertOrder(
  { records, caller }: Call,
  { owner, byStaff }: Omit<OrderAccess, 'order'>,
  status: string,
  fields: Fields = {},
): Row {
  const order = records.insert('orders', owner, {
    ...ownerFields(owner),
    reference: newReference(),
    sequence: fields.sequence ?? nextSequence(records, owner),
    orderState: byStaff ? null : 'pending-request-approval',
    orderRefunds: false,
    paymentLinks: false,
    attachments: false,
    createdAt: new Date().toISOString(),
    ...fields,
  });
  return setOrderStatus(records, order, status, caller.user.id);
}

const sortedIds = (override: Fields | null | undefined) => [...(override?.taxIds ?? [-1])].sort().join();

/** Which taxes an order is charged is for those to change who answer for them. */
export function requireTaxRight(
  { records, caller }: Call,
  { owner, byStaff }: Omit<OrderAccess, 'order'>,
  before: Fields | null | undefined,
  after: Fields | null | undefined,
) {
  if (byStaff && sortedIds(before) !== sortedIds(after) && !hasRight(records, caller, owner)) throw forbidden();
}

/** A card that is refused leaves the order as it was: nobody prepares what nobody pays. */
export function acceptOrder(call: Call, order: Row, more: Fields = {}) {
  const { records, caller } = call;
  const status = order.orderStatus === 'requested' ? 'in-progress' : order.orderStatus;
  setOrderStatus(records, order, status, caller.user.id, { orderState: null, ...more });
  // Kitchen and tunnel hear of it.
  refreshOrder(records, order.id, caller.user.id);
  payWhenAccepted(call, records.ownerOf(order.id)!, order.id);
}

/** Where nobody wants to be asked, what a customer sends holds at once, and is paid as if somebody had accepted it. */
function acceptUnseen(call: Call, access: OrderAccess): Row {
  const { records } = call;
  const { order, owner } = access;
  const services = servicesOf(records, order.id);
  const takesGoods = records.list('entity-options', owner)[0]?.orderOnlineAutoApprove === true;
  if (order.products?.length && !takesGoods) return order;
  if (services.length && !acceptAppointments(call, access, services)) return order;
  acceptOrder(call, order);
  return records.get('orders', order.id)!;
}

export function createOrder(call: Call, record: Fields): Row {
  const access = accountOfNewOrder(call, record);
  requireTaxRight(call, access, null, record.taxConfigurationOverride);
  const status = access.byStaff ? (askedStatus(record) ?? 'in-progress') : 'requested';
  if (!access.byStaff) requireReachable(call, access.owner, record);
  const wantsReceipt = !access.byStaff && call.body.requestTaxReceipt === true;
  const order = insertOrder(call, access, status, {
    deviceProfileId: deviceProfileId(call, access.owner),
    // So the shop can reach her, and finds what she has had there before.
    ...(!access.byStaff && { requestCustomerId: customerOf(call, access.owner, call.caller.user).id }),
    ...(wantsReceipt && { receiptFor: receiptForCaller(call, access.owner) }),
  });
  const written = writeOrder(call, { ...access, order }, record);
  // Who orders for herself where she works may not always call it off, and still sees what becomes of it.
  if (access.byStaff && record.sourceEntity === SourceEntity.CUSTOMER && !written.requestUserId)
    return call.records.update(written, { keeperUserId: call.caller.user.id });
  if (access.byStaff) return written;
  const agreed = agreeAsCustomer(call, access.owner, written);
  tellOfOrder(call, access.owner, agreed, servicesOf(call.records, order.id));
  return acceptUnseen(call, { ...access, order: agreed });
}
