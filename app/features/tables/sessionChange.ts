import { getDateFromFirestoreTimesTamp } from '@/foundation/format/readDate';
import type { Order } from '@/models/orders/Order';
import { RestaurantTable, type RestaurantTableStatus } from '@/models/tables/RestaurantTable';
import { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';

/** What devices are told of a table: a field that is left out has not changed. */
export interface SessionChange {
  /** Of the party that it is about. */
  id?: number | null;
  restaurantTableId?: number;
  restaurantTableStatus?: RestaurantTableStatus;
  /** Null once nobody sits there. */
  currentSessionId?: number | null;
  /** The party that it has joined at another table. */
  joinedSessionId?: number | null;
  openedAt?: unknown;
  closedAt?: unknown;
  updatedAt?: unknown;
  ordersCount?: number | null;
  customersCount?: number | null;
  customerId?: number | null;
  customerLabel?: string | null;
  serverUserId?: number | null;
}

const COUNTED = [
  'ordersCount',
  'customersCount',
  'customerId',
  'customerLabel',
  'serverUserId',
  'restaurantTableId',
] as const;
const readTime = (value: unknown) => (value ? (getDateFromFirestoreTimesTamp(value)?.toISOString() ?? null) : null);

/** The party as it is after a change that is about it. */
export function withSessionChange(session: RestaurantTableSession | null, change: SessionChange) {
  const fields = Object.fromEntries(
    COUNTED.flatMap(name => (change[name] === undefined ? [] : [[name, change[name]]])),
  );
  return new RestaurantTableSession().copyWith({
    ...session,
    ...fields,
    id: Number(change.id),
    ...('closedAt' in change && { closedAt: readTime(change.closedAt) }),
    ...(!!change.openedAt && { openedAt: readTime(change.openedAt) }),
    ...(!!change.updatedAt && { updatedAt: readTime(change.updatedAt) }),
  });
}

/** The party with an order as it is now: one that is new there, has changed, or has gone to other guests. */
export function withOrder(session: RestaurantTableSession, order: Order): RestaurantTableSession {
  const orders = session.orders ?? [];
  const isHere = Number(order.restaurantTableSessionId) === Number(session.id);
  // What was paid without a network has no id until the cloud has heard of it.
  const isIt = ({ id, sequence }: Order) => (id ? id === order.id : sequence === order.sequence);
  const isKnown = orders.some(isIt);
  if (!isHere && !isKnown) return session;
  const next = !isHere
    ? orders.filter(one => !isIt(one))
    : isKnown
      ? orders.map(one => (isIt(one) ? order : one))
      : [...orders, order];
  return session.copyWith({ orders: next });
}

/** The table as it is after the change. */
export function withTableChange(table: RestaurantTable, change: SessionChange): RestaurantTable {
  const { restaurantTableStatus, currentSessionId, id } = change;
  const party =
    currentSessionId === undefined
      ? {}
      : {
          currentSessionId,
          ...(currentSessionId === null && { currentSession: null }),
          ...(currentSessionId !== null &&
            Number(currentSessionId) === Number(id) && {
              currentSession: withSessionChange(table.currentSession, change),
            }),
        };
  return new RestaurantTable().copyWith({
    ...table,
    ...(restaurantTableStatus && { status: restaurantTableStatus }),
    ...party,
  });
}

/** The same list where the change is about none of them. */
export const withChange = (tables: readonly RestaurantTable[], change: SessionChange): RestaurantTable[] =>
  tables.map(table =>
    change.restaurantTableId && Number(table.id) === Number(change.restaurantTableId)
      ? withTableChange(table, change)
      : table,
  );
