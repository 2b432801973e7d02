import { sumOf } from '@/models/amounts';
import { RestaurantTableStatus as Status } from '@/models/tables/RestaurantTable';
import { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { Refusal } from '../../http';
import { type Call, missing, ownRecord } from '../../rest/call';
import { noteOrder } from '../../rest/feed';
import { readAs } from '../../rest/fields';
import { ownerFields, type Row } from '../../rest/records';
import { isSeen } from '../orders/access';
import { refreshKitchen, refreshOrder } from '../orders/refresh';
import { setOrderStatus } from '../orders/save';
import { orderComposer } from '../orders/view';
import { endReserved } from './reservable';
import { countOrders, findParty, sessionClosed } from './seats';
import { changeTable, SESSIONS, TABLES } from './tableRecords';

const MOST_GUESTS = 999;

const ordersOf = ({ records, owner }: Call, session: Row) =>
  records.list('orders', owner, { restaurantTableSessionId: session.id });
const tableOf = ({ records }: Call, session: Row) => records.get(TABLES, session.restaurantTableId);

/** The party that the address names, wherever it sits by now. */
function partyOf(call: Call): Row {
  const session = findParty(call.records, call.owner, call.params.sessionId);
  if (!session) throw missing();
  return session;
}

function openParty(call: Call): Row {
  const session = partyOf(call);
  if (session.closedAt) throw sessionClosed();
  return session;
}

/** With its table and its orders, as far as the caller may see them. */
function sessionView(call: Call, session: Row): Row {
  const { records, owner } = call;
  const table = tableOf(call, session);
  const plan = table && records.get('floor-plans', table.restaurantFloorplanId);
  const orders = ordersOf(call, session).filter(order => isSeen(call, { order, owner, byStaff: true }));
  return {
    ...session,
    orders: orders.map(orderComposer(records, owner)),
    restaurantTable: table && { ...table, floorPlan: plan && { id: plan.id, name: plan.name } },
  };
}

/** What people say of a party: how many they are, and a name for it. */
function describedIn({ body }: Call) {
  const { customersCount = null, customerLabel } = readAs(RestaurantTableSession, body);
  if (
    customersCount !== null &&
    !(Number.isInteger(customersCount) && customersCount > 0 && customersCount <= MOST_GUESTS)
  )
    throw new Refusal(400, 'request/invalid_field', 'This cannot be the number of guests');
  return { customersCount, customerLabel: customerLabel?.trim() || null };
}

/** New guests at a free table. */
function seat({ records, owner, caller }: Call, table: Row, described: object): Row {
  const now = new Date().toISOString();
  const session = records.insert(SESSIONS, owner, {
    ...{ ...ownerFields(owner), restaurantTableId: table.id, ...described },
    ...{ serverUserId: caller.user.id, openedAt: now, closedAt: null, ordersCount: 0, createdAt: now },
  });
  changeTable(records, table, { status: Status.IN_PROGRESS, currentSessionId: session.id }, session);
  return session;
}

/** Two may open one table at the same moment, or one of them twice: all end with the same party. */
export function openSession(call: Call): Row {
  const table = ownRecord(call, TABLES, call.body.restaurantTableId);
  const known = table.currentSessionId && call.records.get(SESSIONS, table.currentSessionId);
  return sessionView(call, known || seat(call, table, describedIn(call)));
}

export const readSession = (call: Call): Row => sessionView(call, partyOf(call));

export function updateSession(call: Call): Row {
  const session = call.records.update(openParty(call), describedIn(call));
  const table = tableOf(call, session);
  if (table) changeTable(call.records, table, {}, session);
  return sessionView(call, session);
}

/** A table that somebody has marked stays to be cleared. */
const freed = ({ status }: Row) => ({
  status: status === Status.DIRTY ? Status.DIRTY : Status.AVAILABLE,
  currentSessionId: null,
});

const isUnpaid = ({ orderStatus, paymentStatus }: Row) => orderStatus !== 'canceled' && paymentStatus !== 'completed';

/** Something was added while the guests paid, or they had paid before. They have left: nobody works on it any more. */
function completeOrder({ records, caller }: Call, order: Row) {
  if (order.orderStatus === 'canceled' || order.orderStatus === 'completed') return;
  setOrderStatus(records, order, 'completed', caller.user.id);
  refreshOrder(records, order.id, caller.user.id);
}

export function closeSession(call: Call): Row {
  const { records } = call;
  const session = openParty(call);
  const orders = ordersOf(call, session);
  if (orders.some(isUnpaid)) throw new Refusal(409, 'table/unpaid', 'Some orders are still to be paid');
  for (const order of orders) completeOrder(call, order);
  const closed = records.update(session, { closedAt: new Date().toISOString() });
  const table = tableOf(call, session);
  if (table) {
    changeTable(records, table, freed(table), closed);
    endReserved(records, table);
  }
  return sessionView(call, closed);
}

// Moving -------------------------------------------------------------------------------------------------------------

/** Whatever the kitchen has of it stays as it is, and says where it goes now. Whoever is typing lines for it may go on. */
function follow({ records }: Call, order: Row, restaurantTableSessionId: number) {
  const moved = records.update(order, { restaurantTableSessionId });
  refreshKitchen(records, moved.id);
  noteOrder(records, moved.id);
}

/** Where guests or their orders can go: to a free table, or to a party that sits there. */
function targetOf(call: Call, session: Row): Row {
  const table = ownRecord(call, TABLES, call.body.tableId);
  if (table.id === session.restaurantTableId) throw new Refusal(409, 'table/same', 'They sit at this table already');
  if (!table.currentSessionId && table.status !== Status.AVAILABLE)
    throw new Refusal(409, 'table/not_free', 'This table is not free');
  return table;
}

/** The whole party changes its table. At one with other guests both become one party. */
export function moveSession(call: Call) {
  const { records } = call;
  const session = openParty(call);
  const left = tableOf(call, session);
  const target = targetOf(call, session);
  const host = target.currentSessionId ? records.get(SESSIONS, target.currentSessionId) : null;
  if (!host) {
    const moved = records.update(session, { restaurantTableId: target.id });
    if (left) changeTable(records, left, freed(left));
    changeTable(records, target, { status: Status.IN_PROGRESS, currentSessionId: moved.id }, moved);
    for (const order of ordersOf(call, moved)) follow(call, order, moved.id);
    return { sessionId: moved.id };
  }
  for (const order of ordersOf(call, session)) follow(call, order, host.id);
  const closed = records.update(session, { closedAt: new Date().toISOString(), joinedSessionId: host.id });
  const customersCount = sumOf([host, session], one => one.customersCount ?? 0) || null;
  const joined = records.update(host, { customersCount });
  if (left) changeTable(records, left, freed(left), closed);
  changeTable(records, target, {}, joined);
  countOrders(records, joined.id);
  return { sessionId: joined.id };
}

/** One order goes to another table, perhaps with a guest who has changed her company. */
export function moveOrder(call: Call) {
  const { records, owner, query } = call;
  const session = openParty(call);
  const order = records.getOwn(owner, 'orders', query.get('orderId'));
  if (!order || order.restaurantTableSessionId !== session.id) throw missing();
  if (order.orderStatus === 'canceled') throw new Refusal(409, 'order/canceled', 'The order was canceled');
  const target = targetOf(call, session);
  const host = target.currentSessionId
    ? records.get(SESSIONS, target.currentSessionId)!
    : seat(call, target, { customersCount: null, customerLabel: null });
  follow(call, order, host.id);
  for (const { id } of [session, host]) countOrders(records, id);
  return { sessionId: host.id };
}
