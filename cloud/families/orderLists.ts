import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { Order, OrderState, SOURCE_ENTITY_POS_FILTER, SourceEntity } from '@/models/orders/Order';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { sendMessage } from '../identity/outbox';
import { accountsOf, type Call, missing, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { noteOrder } from '../rest/feed';
import { inLanguageOf } from '../rest/language';
import type { OwnerPath, Row } from '../rest/records';
import { listOf, type Resource } from '../rest/resources';
import { searchOf, type Where } from '../rest/search';
import { type Answer, byCustomerToo, byManager, byStaff } from '../rest/who';
import { addCustomer } from './customers';
import { contactOf } from './customers/contact';
import { CHAIN } from './fiscal/spain';
import { openOrder } from './orders/access';
import { assignWithOrder } from './orders/assign';
import { orderFields } from './orders/customers';
import { fulfillmentRules } from './orders/fulfillments';
import { itemSummaryRules } from './orders/itemSummaries';
import { refreshOrder } from './orders/refresh';
import { requester } from './orders/requester';
import { type Composer, orderComposer, orderView } from './orders/view';

const texts = textsOf(orderRecords);

/** The orders of several accounts may stand in one list. */
function composeOrders({ records }: Call) {
  const composers = new Map<OwnerPath, Composer>();
  return (row: Row) => {
    const owner = records.ownerOf(row.id)!;
    const compose = composers.get(owner) ?? orderComposer(records, owner);
    composers.set(owner, compose);
    return compose(row);
  };
}

const orders: Resource = {
  model: Order,
  list: 'orders',
  readOnly: true,
  secret: true,
  theirs: { by: 'sellerUserId|workedOnBy[].userId', unless: Permission.VIEW_ALL_ORDERS },
  search: [
    'sequence',
    'reference',
    'taxReceiptSequence',
    'requestCustomerId>customers.fullName',
    'metadata[].licensePlate',
  ],
  filters: [
    'id|sequence|reference as id',
    'reference',
    'createdAt',
    'orderStatus',
    'paymentStatus',
    'type',
    'sourceEntity',
    'total',
    'paid',
    'revenueCenterId',
    'requestCustomerId',
    'sellerUserId',
    'deviceProfileId',
  ],
  parts: {
    customerName: 'requestCustomerId>customers.fullName',
    customerPhone: 'requestCustomerId>customers.phoneNumber.digits',
  },
  asked: ['userId', 'workedOnBy[].userId'],
  order: ['-createdAt'],
  page: 25,
  guarded: requester,
  links: [
    'requestUserId',
    'keeperUserId',
    'requestCustomerId',
    'requestSubscriptionSubscriberId',
    'orderState',
    'restaurantTableSessionId',
  ],
  compose: composeOrders,
};

const STAFF = [SourceEntity.MANAGER, SourceEntity.CASHIER, SourceEntity.PROFESSIONAL].join(',');

/** As people type and choose: blanks around a number, and the counter in place of those who stand there. */
function readQuery({ query }: Call) {
  const read = new URLSearchParams([...query].map(([name, value]) => [name, value.trim()]));
  const digits = read.get('customerPhone')?.replace(/\D/g, '');
  if (digits) read.set('customerPhone', digits);
  if (read.get('sourceEntity') === SOURCE_ENTITY_POS_FILTER) read.set('sourceEntity', STAFF);
  return read;
}

const payments = { filters: ['id as transactionId', 'tenders[].processorTerminalTransaction.last4 as last4'] };

/** What is known of the payment finds its order. */
function paidSo({ records }: Call, query: URLSearchParams, owners: OwnerPath[]): Where {
  const { where = {} } = searchOf(query, payments);
  if (!Object.keys(where).length) return {};
  return { id: records.find('transactions', owners, { where }).map(({ orderId }) => orderId) };
}

/** Where tickets are invoices, people come back with the number of theirs. */
function ticketedSo({ records }: Call, query: URLSearchParams, owners: OwnerPath[]): Where {
  const part = query.get('search') ?? '';
  if (!/^\S+-\d+$/.test(part)) return {};
  const found = records.find(CHAIN, owners, { where: { invoiceNumber: { part } } });
  if (!found.length) return {};
  query.delete('search');
  return { id: found.flatMap(({ orderId }) => orderId ?? []) };
}

/** Whoever comes back without a ticket still knows what she has paid: 33,00. */
function amountingTo(query: URLSearchParams): Where {
  const [, euros, cents] = /^(\d+)[.,](\d\d)(?:\s?€)?$/.exec(query.get('search') ?? '') ?? [];
  if (!cents) return {};
  query.delete('search');
  return { total: Number(`${euros}.${cents}`) };
}

const DAY_MS = 24 * 60 * 60 * 1000;
const MOST_UNCLAIMED = 50;

/** What customers have ordered by themselves and still have to pay: they may go to anybody at the counter. */
function unclaimed({ records }: Call, owners: OwnerPath[]): number[] {
  const createdAt = { from: new Date(Date.now() - DAY_MS).toISOString() };
  const found = records.find('orders', owners, {
    where: { ...UNPAID, createdAt },
    order: '-createdAt',
    limit: MOST_UNCLAIMED,
  });
  // Visits are those of whom they were booked with.
  return found.flatMap(({ id, sellerUserId, products }) => (sellerUserId || !products?.length ? [] : id));
}

/**
 * A business lists all its orders to those who may see them, a person what she has sold for whichever account, and what
 * waits for whoever is asked.
 */
export function findOrders(call: Call, more: Where = {}, changes: Partial<Resource> = {}): Row[] {
  const { owner, caller } = call;
  const isPerson = owner.startsWith('users/');
  const owners = isPerson ? accountsOf(caller) : [owner];
  const query = readQuery(call);
  // No order has the number of a person.
  const own: Where = isPerson
    ? { 'sellerUserId|userId|workedOnBy[].userId|id': [caller.user.id, ...unclaimed(call, owners)] }
    : {};
  const where = {
    ...amountingTo(query),
    ...ticketedSo(call, query, owners),
    ...paidSo(call, query, owners),
    ...own,
    ...more,
  };
  const limits = { where, owners: isPerson ? owners : undefined, query };
  return listOf(call, 'orders', { ...orders, ...changes, list: null }, limits) as Row[];
}

const ordersWhere =
  (where?: Where, order = orders.order): Answer =>
  call => ({ orders: findOrders(call, where, { order }) });

const WAITING: Where = {
  orderState: [OrderState.PENDING_REQUEST_APPROVAL, OrderState.PENDING_ATTACHMENT_APPROVAL],
  orderStatus: { not: ['canceled'] },
};
const UNPAID: Where = { paymentStatus: { not: ['completed'] }, orderStatus: { not: ['canceled'] } };

/** What the caller has ordered for herself or keeps, wherever that was. */
const requested: Answer = call => {
  const { records, caller, access } = call;
  const fields = ['requestUserId', 'keeperUserId'];
  const own = fields.flatMap(field => records.list('orders', null, { [field]: caller.user.id }));
  const owners = [...new Set(own.map(({ id }) => records.ownerOf(id)!))];
  const where = { [fields.join('|')]: caller.user.id };
  for (const owner of [`users/${caller.user.id}` as const, ...owners]) access.enter(owner);
  const asked: Resource = { ...orders, search: [], parts: {}, filters: ['createdAt', 'orderStatus', 'paymentStatus'] };
  return listOf(call, 'orders', asked, { where, owners });
};

/**
 * Whoever shows the reference of a receipt has it in her hands, and may read it from now on. What somebody has ordered
 * stays hers.
 */
function keepAsOwn({ records, params, body, caller }: Call): Row {
  const order = records.get('orders', Number(params.orderId));
  if (!order?.reference || order.reference !== body.reference) throw missing();
  const known = order.requestUserId ?? order.keeperUserId;
  if (known && known !== caller.user.id)
    throw new Refusal(409, 'order/assigned', 'This order belongs to somebody else');
  noteOrder(records, order.id);
  const kept = records.update(order, { keeperUserId: caller.user.id, updatedAt: new Date().toISOString() });
  return orderView(records, records.ownerOf(order.id)!, kept);
}

/** The customer gets the address at which anybody with the link sees the order. */
function sendReceipt(call: Call) {
  const { records, body, params } = call;
  const { order: row, owner } = openOrder(call, params.orderId);
  const customer = ownRecord({ ...call, owner }, 'customers', body.requestCustomerId);
  const to = contactOf(customer, body.channel);
  const order = new Order().deserialize(row);
  const title = inLanguageOf(call, () => texts.order_your_receipt);
  sendMessage(records, { to, title, text: new URL(order.generateQuickLookLink(), call.exchange.home).href });
  return orderComposer(records, owner)(row);
}

/** Somebody says whose order it was, also after it was paid: its points are hers, too. */
function assignCustomer(call: Call) {
  const { records, body, params } = call;
  const { order: row, owner } = openOrder(call, params.orderId);
  const { customerId, customer } = body;
  const at = { ...call, owner };
  const { id: requestCustomerId } =
    customer && !customerId ? addCustomer(at, customer) : ownRecord(at, 'customers', customerId);
  assignWithOrder(records, row, records.update(row, { requestCustomerId }));
  return orderView(records, owner, refreshOrder(records, row.id, call.caller.user.id));
}

/** What customers have sent to show that they have paid. */
const attachments: Answer = call => {
  const { order, owner } = openOrder(call, call.params.orderId);
  return { attachments: call.records.list('order-attachments', owner, { orderId: order.id }) };
};

/** Orders by the day and by what is asked for. */
export const orderLists: Family = {
  rules: {
    'GET ORDER_BUSINESS_LIST_RETRIEVE': byStaff(ordersWhere()),
    'GET ORDER_BUSINESS_ADVANCED_SEARCH': byStaff(ordersWhere()),
    'GET ORDER_BUSINESS_PENDING_ACTION': byStaff(ordersWhere(WAITING, ['-updatedAt'])),
    'GET ORDER_LIST_REQUESTED_RETRIEVE': byCustomerToo({ orders: orderFields }, requested),
    'GET ORDER_BUSINESS_UNPAID_REMAINING': byStaff(ordersWhere(UNPAID)),

    ...itemSummaryRules,
    ...fulfillmentRules,

    'GET ORDER_BUSINESS_ATTACHMENTS': byStaff(attachments),
    'POST ORDER_BUSINESS_ASSIGN_CUSTOMER': byStaff(assignCustomer),
    'POST ORDER_BUSINESS_SEND_RECEIPT': byStaff(sendReceipt),

    'PUT ORDER_USER_LINK_TO_USER': byCustomerToo(orderFields, keepAsOwn),
    'PUT ORDER_USER_LINK_TO_USER_PUBLIC': byCustomerToo(orderFields, keepAsOwn),
  },
  resources: { orders: byManager(Permission.VIEW_ALL_ORDERS, orders) },
};
