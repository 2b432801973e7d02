/*
 * Keeps one plan for an order, with the progress of its lines by line id and the state of its
 * delivery, and composes from order and plan the rows that staff sees. Plans begin in
 * `planFulfillment` or with the first change, and each write goes through `keep`, which also
 * stores whether all is over, so that searches can leave finished plans out. Status, lateness and
 * capped quantities are worked out on reading, so a row follows the order when its lines change
 * later. The two updates open the order, check the fields sent, store them, refresh the kitchen
 * and answer with a newly composed row.
 */
import { toAmount } from '@/models/amounts';
import { ItemType } from '@/models/catalog/Item';
import { OrderType } from '@/models/orders/values';
import { Address } from '@/models/places/Address';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../../http';
import { fullNameOf } from '../../identity/people';
import { type Call, hasRight, missing } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { Rules } from '../../rest/family';
import { noteOrder } from '../../rest/feed';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import { type Answer, byStaff, inLauncher, type Rule } from '../../rest/who';
import { openOrder } from './access';
import { customerOf, orderIdOfLine } from './lines';
import { refreshKitchen } from './refresh';
import { links } from './view';

type Fields = Record<string, any>;

/** How far the goods of an order are, by its lines, and on their way to the customer. */
const COLLECTION = 'fulfillments';

/**
 * Looks by order id without naming an account. Undefined means that nothing was planned or changed
 * yet, and rows then show each line as pending.
 */
const planOf = (records: Records, orderId: number): Row | undefined => records.list(COLLECTION, null, { orderId })[0];

/**
 * Lines without a type count as goods. The indexes in a setup refer to this filtered list: if the
 * second of three lines is no product, index 1 means the third.
 */
const goodsOf = ({ products }: Row): Fields[] =>
  (products ?? []).filter(({ type = ItemType.PRODUCT }: Fields) => type === ItemType.PRODUCT);

/** What was decided when the order was saved. It counts the lines as they stood there. Gives the order as it is then. */
export function planFulfillment(records: Records, order: Row): Row {
  // The order must have a setup, since taking apart a missing one throws.
  const { items = [], ...setup } = order.fulfillmentSetup;
  const lines = goodsOf(order);
  // From here on progress hangs on line ids, so lines may change places later. An index beyond the
  // lines is dropped, and of two entries for one line the last holds.
  const planned = items.flatMap(({ index, ...item }: Fields) => (lines[index] ? [[lines[index].id, item]] : []));
  // Whoever takes it along has it.
  const completedAt = order.type === OrderType.TAKE_OUT ? (setup.completedAt ?? null) : null;
  // Stored whatever the type of the order; `deliveryOf` hides it for orders that are neither
  // brought nor taken along.
  const delivery = {
    status: completedAt ? 'picked-up' : 'pending',
    completedAt,
    expectedDeliveryAt: setup.expectedDeliveryAt ?? null,
    assignedToId: setup.assignedDeliveryPersonId ?? null,
    notes: setup.deliveryNotes ?? null,
  };
  keep(records, order, { items: Object.fromEntries(planned), delivery, plannedAt: new Date().toISOString() });
  const address = addressOf(records, order, setup.deliveryAddressId);
  // Callers should go on with the order returned here, because it may carry a new address and a
  // new `updatedAt`.
  return address && address.id !== order.address?.id ? sendTo(records, order, address) : order;
}

/** What is planned by now for lines that leave an order for one of their own. */
export function setupOfPart(records: Records, order: Row, products: Fields[]): Fields | null {
  const plan = planOf(records, order.id);
  if (!plan || !order.fulfillmentSetup) return null;
  const items = goodsOf({ ...order, products }).flatMap(({ id }, index) =>
    plan.items?.[id] ? [{ ...plan.items[id], index }] : [],
  );
  const { expectedDeliveryAt, assignedToId: assignedDeliveryPersonId } = plan.delivery ?? {};
  return { ...order.fulfillmentSetup, items, expectedDeliveryAt, assignedDeliveryPersonId };
}

/**
 * Searches only the account that owns the order. Null stands both for no id and for an id not
 * found there, so a caller that must tell them apart checks the id itself.
 */
const addressOf = (records: Records, order: Row, id: number | null | undefined) =>
  (id && records.getOwn(records.ownerOf(order.id)!, 'customer-addresses', id)) || null;

/** The order alone says where it goes: receipts, the driver's map and the lists read it there. */
const sendTo = (records: Records, order: Row, address: Row | null) =>
  records.update(order, { address, addressId: address?.id ?? null, updatedAt: new Date().toISOString() });

/**
 * Creates the plan if there is none. `items` and `delivery` are replaced whole, so callers merge
 * the old entries in first.
 */
function keep(records: Records, order: Row, change: object) {
  noteOrder(records, order.id);
  const createdAt = new Date().toISOString();
  const known =
    planOf(records, order.id) ??
    records.insert(COLLECTION, records.ownerOf(order.id)!, { orderId: order.id, createdAt });
  // Two writes, because whether all is over depends on the plan with the change already in it.
  const plan = records.update(known, change);
  return records.update(plan, { isOver: isOver(rowComposer(records)(order, plan)) });
}

// As lists show it -----------------------------------------------------------------------------------------------------

const DONE = ['fulfilled', 'completed', 'delivered', 'picked-up'];
/**
 * Works for a line, a delivery or an empty plan alike; without a status nothing is done.
 */
const isDone = ({ status }: Fields) => DONE.includes(status);

/** That of the whole order. What nobody wants any more holds nothing up. */
function statusOf(order: Row, items: Fields[]): string {
  // The order of the checks matters: finished lines also have a quantity above zero, so the test
  // for all done must come before the one for a part. One line fulfilled and one pending gives
  // partially-fulfilled.
  const wanted = items.filter(({ status }) => status !== 'canceled');
  if (order.orderStatus === 'canceled' || !wanted.length) return 'canceled';
  if (wanted.every(isDone)) return 'fulfilled';
  if (wanted.some(({ fulfilledQuantity }) => fulfilledQuantity > 0)) return 'partially-fulfilled';
  // With nothing counted yet, one line in progress outweighs those on hold, and otherwise the
  // first wanted line speaks for all.
  return ['in-progress', 'on-hold'].find(one => wanted.some(({ status }) => status === one)) ?? wanted[0].status;
}

/**
 * Sorts as text, which is the order in time for ISO dates of one form. Missing dates are left out,
 * and null remains if there are no others.
 */
const latest = (dates: (string | null)[]) => dates.filter(Boolean).sort().at(-1) ?? null;

/**
 * The lookups are set up once, and the function returned composes as many rows as needed with
 * them.
 */
function rowComposer(records: Records) {
  const link = links(records);
  const nameOf = (userId: number | null) => {
    const user = link('users', userId);
    return user && fullNameOf(user);
  };

  // The parameter `isOver` hides the function of that name further down. Something finished
  // without a known time counts as on time.
  function scheduling(order: Row, expectedAt: string | null, isOver: boolean, completedAt: string | null) {
    if (!expectedAt) return null;
    if (isOver) return completedAt && completedAt > expectedAt ? 'completed-late' : 'completed-on-time';
    if (new Date(expectedAt) < new Date()) return 'overdue';
    const clock = clockOf(records, records.ownerOf(order.id)!);
    // What is past was caught above, so this means later today, by the days of the account's own
    // clock.
    return clock.dayOf(expectedAt) === clock.dayOf() ? 'due-today' : 'on-schedule';
  }

  function itemOf({ id, name, quantity: ordered }: Fields, plan: Fields = {}) {
    const quantity = toAmount(ordered);
    // If five were done and the line is cut to three, three are shown; the stored five stays.
    const fulfilledQuantity = Math.min(plan.fulfilledQuantity ?? 0, quantity);
    // Somebody has ordered more since it was done.
    const hasMore = isDone(plan) && fulfilledQuantity < quantity;
    // A finished status holds only together with its full quantity: five done of now six reads as
    // partly fulfilled and loses its completion time. Code that stores such a status must
    // therefore store the quantity too.
    return {
      id,
      name,
      quantity,
      fulfilledQuantity,
      status: hasMore ? 'partially-fulfilled' : (plan.status ?? 'pending'),
      startedAt: plan.startedAt ?? null,
      expectedCompletionAt: plan.expectedCompletionAt ?? null,
      completedAt: hasMore ? null : (plan.completedAt ?? null),
      assignedToId: plan.assignedToId ?? null,
      assignedName: nameOf(plan.assignedToId),
    };
  }

  // Null for other types of order, which `isOver`, the delivery list and `updateDelivery` rely on.
  // The id is that of the order, as a delivery has no record of its own.
  function deliveryOf(order: Row, plan: Fields = {}) {
    if (order.type !== OrderType.DELIVERY && order.type !== OrderType.TAKE_OUT) return null;
    const { expectedDeliveryAt = null, assignedToId = null, completedAt = null } = plan;
    const { address } = order;
    return {
      id: order.id,
      method: order.type === OrderType.DELIVERY ? 'delivery' : 'pickup',
      status: order.orderStatus === 'canceled' ? 'canceled' : (plan.status ?? 'pending'),
      scheduling: scheduling(order, expectedDeliveryAt, isDone(plan), completedAt),
      expectedDeliveryAt,
      assignedToId,
      assignedName: nameOf(assignedToId),
      addressId: address?.id ?? null,
      address: address ? new Address().deserialize(address).getSanitizedText() : null,
      latitude: address?.latitude ?? null,
      longitude: address?.longitude ?? null,
      notes: plan.notes ?? null,
    };
  }

  /** Walk-ins share one record, which has no addresses. */
  const namedCustomer = ({ requestCustomerId }: Row): number | null => {
    const customer = link('customers', requestCustomerId);
    return customer && !customer.default ? customer.id : null;
  };

  return (order: Row, plan?: Row) => {
    const items = goodsOf(order).map(line => itemOf(line, plan?.items?.[line.id]));
    const status = statusOf(order, items);
    const expectedCompletionAt = latest(items.map(item => item.expectedCompletionAt));
    // This is set as soon as one line is done; it decides about lateness only once the whole order
    // is fulfilled.
    const completedAt = latest(items.map(item => item.completedAt));
    return {
      orderId: order.id,
      orderSequence: order.sequence,
      customerId: namedCustomer(order),
      customerName: customerOf(records, order),
      createdAt: order.createdAt,
      status,
      scheduling: scheduling(order, expectedCompletionAt, status === 'fulfilled', completedAt),
      expectedCompletionAt,
      items,
      delivery: deliveryOf(order, plan?.delivery),
    };
  };
}
type FulfillmentRow = ReturnType<ReturnType<typeof rowComposer>>;

// Whose ----------------------------------------------------------------------------------------------------------------

/** What she has sold, and what she is to prepare or bring. */
const isHers = ({ caller }: Call, { sellerUserId, userId }: Row, { items, delivery }: FulfillmentRow) =>
  [sellerUserId, userId, delivery?.assignedToId, ...items.map(item => item.assignedToId)].includes(caller.user.id);

const DAY_MS = 24 * 60 * 60 * 1000;
/** Nobody looks for goods that were planned longer ago. */
const LISTED_MS = 90 * DAY_MS;
/** What is over stands among the rest for so long, and then only for those who ask for it. */
const SHOWN_MS = 2 * DAY_MS;

/**
 * Canceled and failed work is at an end too, though it does not count as done.
 */
const ENDS = [...DONE, 'canceled', 'failed'];
const isEnd = ({ status }: Fields) => ENDS.includes(status);
/** Prepared and handed over, or not wanted any more. */
const isOver = ({ delivery, ...row }: FulfillmentRow) => isEnd(row) && (!delivery || isEnd(delivery));

/** The plans among which the answer to this question lies. */
function findPlans({ records, query }: Call, account: OwnerPath): Row[] {
  const since = (age: number) => ({ createdAt: { from: new Date(Date.now() - age).toISOString() } });
  const find = (where: Where) => records.find(COLLECTION, account, { where });
  const filter = query.get('filter') ?? '';
  // Questions about what has ended look through all 90 days. A filter such as `completed-late` is
  // no status, hence the test for its beginning.
  if (ENDS.includes(filter) || filter.startsWith('completed-')) return find(since(LISTED_MS));
  // A plan from yesterday that is still open is found by both searches; `findRows` keeps one for
  // each order.
  return [...find(since(SHOWN_MS)), ...find({ ...since(LISTED_MS), isOver: { not: [true] } })];
}

/** Orders that are open, and those with a plan, the newest first. What was handed over at once needs no row. */
function findRows(call: Call): FulfillmentRow[] {
  const { records, owner, caller, access } = call;
  const isPerson = owner.startsWith('users/');
  const compose = rowComposer(records);
  const rowsOf = (account: OwnerPath) => {
    const plans = findPlans(call, account);
    const byOrder = new Map(plans.map(plan => [plan.orderId, plan]));
    // One list serves both fields: an order matches by its status or by its id, and that brings in
    // planned orders that are no longer in progress.
    const where = { 'orderStatus|id': ['in-progress', ...byOrder.keys()] };
    // In a list for a person this stays false even where she may see all orders, so that it shows
    // her own work.
    const seesAll = !isPerson && hasRight(records, caller, account, Permission.VIEW_ALL_ORDERS);
    return records
      .find('orders', account, { where, order: '-createdAt' })
      .filter(order => goodsOf(order).length)
      .map(order => ({ order, row: compose(order, byOrder.get(order.id)) }))
      .filter(({ order, row }) => seesAll || isHers(call, order, row))
      .map(({ row }) => row);
  };
  const rows = (isPerson ? access.accounts() : [owner]).flatMap(rowsOf);
  // Each account's rows come sorted, but one account after the other, so they are sorted once more
  // together.
  return rows.sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}

/** The filter is a status, or how the time stands. */
const isMeant = ({ query }: Call, { status, scheduling: time }: Fields) => {
  const filter = query.get('filter');
  return !filter || filter === status || filter === time;
};

const listFulfillments: Answer = call => findRows(call).filter(row => isMeant(call, row));
/**
 * The filter is held against the delivery here: `pending` means not yet brought, even if all is
 * prepared.
 */
const listDeliveries: Answer = call => findRows(call).filter(({ delivery }) => delivery && isMeant(call, delivery));

// Changes --------------------------------------------------------------------------------------------------------------

const STATUSES = ['pending', 'in-progress', 'partially-fulfilled', 'on-hold', 'canceled', 'failed'];
/**
 * Reaching one of these sets the start time if there is none yet.
 */
const BEGUN = ['in-progress', 'partially-fulfilled'];
const ON_THE_WAY = ['ready', 'out-for-delivery'];

const wrong = (reason: string, message: string) => new Refusal(400, `fulfillment/${reason}`, message);

/**
 * The right to see the order is checked before its state, so somebody without it gets the same
 * answer for a canceled order as for an open one.
 */
function openRow(call: Call, orderId: number) {
  const { records, caller } = call;
  const { order, owner } = openOrder(call, orderId);
  const row = rowComposer(records)(order, planOf(records, order.id));
  if (!hasRight(records, caller, owner, Permission.VIEW_ALL_ORDERS) && !isHers(call, order, row)) throw missing();
  if (order.orderStatus === 'canceled') throw new Refusal(409, 'order/canceled', 'The order was canceled');
  return { order, owner, row };
}

/** The fields that may be set, each as it is kept. */
function readChange({ records, body }: Call, owner: OwnerPath, dateField: string, statuses: string[]): Fields {
  // A field that was not sent stays out of the result, and the stored value survives the merge;
  // null is kept and clears it.
  const change: Fields = {};
  if (body.assignedToId !== undefined) {
    const userId = body.assignedToId;
    // In a personal account the owner is the team, without a record that says so.
    const isOfTeam = owner === `users/${userId}` || records.list('business-users', owner, { userId }).length > 0;
    if (userId !== null && !isOfTeam) throw wrong('colleague', 'Only the team can be asked to do it');
    change.assignedToId = userId;
  }
  if (body[dateField] !== undefined) {
    const date = body[dateField] && new Date(body[dateField]);
    if (date && !date.getTime()) throw wrong('date', 'This date cannot be read');
    change[dateField] = date ? date.toISOString() : null;
  }
  if (body.status !== undefined) {
    if (!statuses.includes(body.status)) throw wrong('status', 'There is no such status');
    change.status = body.status;
  }
  return change;
}

/** The status follows the quantity, and the quantity a status that says all or nothing. */
function progressOf({ body }: Call, { quantity, fulfilledQuantity, startedAt, status }: Fields): Fields {
  // A missing or unreadable quantity becomes NaN and counts as not given. Of five, 3 gives
  // partially-fulfilled, 7 is cut to 5 and gives fulfilled, and -2 becomes 0 and gives pending. A
  // quantity wins over a status sent with it.
  const asked = Number(body.fulfilledQuantity ?? Number.NaN);
  const isCounted = Number.isFinite(asked);
  // Whoever changes just the person or the date leaves progress and times alone.
  if (!isCounted && body.status === undefined) return {};
  const counted = Math.min(Math.max(asked, 0), quantity);
  const next = isCounted ? (counted === quantity ? 'fulfilled' : counted ? 'partially-fulfilled' : 'pending') : status;
  const isOver = isDone({ status: next });
  const now = new Date().toISOString();
  // Without a count, a finished status fills up the quantity, pending empties it and others leave
  // it. The first start time is kept until the line is pending again.
  return {
    status: next,
    fulfilledQuantity: isCounted ? counted : isOver ? quantity : next === 'pending' ? 0 : fulfilledQuantity,
    startedAt: next === 'pending' ? null : (startedAt ?? (isOver || BEGUN.includes(next) ? now : null)),
    completedAt: isOver ? now : null,
  };
}

const updateItem: Answer = call => {
  const { records, params } = call;
  const id = Number(params.itemId);
  const { order, owner, row } = openRow(call, orderIdOfLine(id));
  // Searched in the composed row, so a line that has left the order or is no product is not found,
  // even if the plan still has an entry for it.
  const item = row.items.find(one => one.id === id);
  if (!item) throw missing();
  const change = readChange(call, owner, 'expectedCompletionAt', [...STATUSES, 'fulfilled', 'completed']);
  const items = planOf(records, order.id)?.items ?? {};
  // What is derived comes last, so that a status from the quantity replaces the one sent. It
  // starts from the line as shown, with its capped quantity and the fields just changed.
  const changed = { ...items[id], ...change, ...progressOf(call, { ...item, ...change }) };
  const plan = keep(records, order, { items: { ...items, [id]: changed } });
  refreshKitchen(records, order.id);
  return rowComposer(records)(order, plan).items.find(one => one.id === id);
};

/** Others take over what a colleague who leaves was still to do. What she is on the way with stays hers. */
export function handWorkBack(records: Records, owner: OwnerPath, userId: number) {
  // Work in progress is given up as well; its status and quantity stay for whoever takes over.
  const isOpen = (work: Fields = {}) =>
    work.assignedToId === userId && !isEnd(work) && work.status !== 'out-for-delivery';
  const release = (work: Fields) => (isOpen(work) ? { ...work, assignedToId: null } : work);
  for (const plan of records.find(COLLECTION, owner, { where: { isOver: { not: [true] } } })) {
    const items = Object.entries<Fields>(plan.items ?? {});
    // Plans without open work of hers are not written.
    if (!isOpen(plan.delivery) && !items.some(([, item]) => isOpen(item))) continue;
    const released = Object.fromEntries(items.map(([id, item]) => [id, release(item)]));
    keep(records, records.get('orders', plan.orderId)!, { items: released, delivery: release(plan.delivery) });
  }
}

/** What the customer holds in her hands was prepared, whether anybody has said so or not. */
function handedOver(items: Fields[], plan: Fields = {}): Fields {
  const now = new Date().toISOString();
  // Takes the lines as shown, so one with five done of now six is still left and is filled up to
  // six. Finished lines keep their times, and canceled ones stay canceled.
  const left = items.filter(item => !isDone(item) && item.status !== 'canceled');
  const done = left.map(({ id, quantity, startedAt }) => [
    id,
    { ...plan[id], status: 'fulfilled', fulfilledQuantity: quantity, startedAt: startedAt ?? now, completedAt: now },
  ]);
  return { ...plan, ...Object.fromEntries(done) };
}

const updateDelivery: Answer = call => {
  const { records, params, body } = call;
  const { order, owner, row } = openRow(call, Number(params.deliveryId));
  if (!row.delivery) throw missing();
  const statuses = [...STATUSES, ...ON_THE_WAY, 'delivered', 'picked-up'];
  const change = readChange(call, owner, 'expectedDeliveryAt', statuses);
  // The completion time goes with the status: a delivery set from delivered back to ready loses
  // it, while a change without a status leaves it.
  if (change.status) change.completedAt = isDone(change) ? new Date().toISOString() : null;
  const address = addressOf(records, order, body.addressId);
  // Comes before the first write, so an unknown address changes nothing. A null address passes and
  // clears the one on the order.
  if (body.addressId && !address) throw missing();
  const sent = body.addressId === undefined ? order : sendTo(records, order, address);
  const known = planOf(records, order.id);
  const delivery = { ...known?.delivery, ...change };
  // This goes one way: setting a delivery back later does not undo its lines.
  const items = isDone(change) ? handedOver(row.items, known?.items) : known?.items;
  const plan = keep(records, order, { delivery, items });
  refreshKitchen(records, order.id);
  // Composed from the order as `sendTo` returned it, so the answer already shows the new address.
  return rowComposer(records)(sent, plan).delivery;
};

/**
 * Asks for the launcher permission on top of the rule passed in, the same for all four routes.
 */
const ofFulfillment = (rule: Rule) => inLauncher([Permission.LAUNCHER_FULFILLMENT], rule);

/** What is still to be prepared, picked up and brought, an order in each row. */
export const fulfillmentRules: Rules = {
  'GET FULFILLMENT_BUSINESS_LIST': ofFulfillment(byStaff(listFulfillments)),
  'PUT FULFILLMENT_BUSINESS_ITEM': ofFulfillment(byStaff(updateItem)),
  'GET DELIVERY_BUSINESS_LIST': ofFulfillment(byStaff(listDeliveries)),
  'PUT DELIVERY_BUSINESS_UPDATE': ofFulfillment(byStaff(updateDelivery)),
};
