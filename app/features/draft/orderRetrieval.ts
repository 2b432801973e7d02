/*
 * Loads an order from the server and, on request, what it came without. Each `ensure` function
 * returns the given order if the part is there, otherwise a copy holding the fetched part, so
 * callers must go on with the result.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import type { Order } from '@/models/orders/Order';

type Id = number | null;
const client = () => ConnectionManager.getInstance(OrderStatesApi);

/** What an order must come with besides its lines. */
interface OrderExtras {
  hydrateExtras?: 'transactions';
}

export async function retrieveOrder(userId: Id, orderId: Id, extras?: OrderExtras | null): Promise<Order> {
  const order = await client().retrieveOrder(userId, orderId);
  return extras?.hydrateExtras === 'transactions' ? ensureOrderTransactions(userId, order) : order;
}

// Each gives the order with what it came without ---------------------------------------------------------------------------

export async function ensureOrderTransactions(userId: Id, order: Order): Promise<Order> {
  // An empty list counts as present. Only an exact `false` rules the request out: with
  // `hasTransactions` null or undefined it is still made.
  if (order.transactions || order.hasTransactions === false) return order;
  return order.copyWith({ transactions: await client().retrieveOrderTransactions(userId, order.id) });
}

export async function ensureOrderRelatedDiscounts(userId: Id, order: Order): Promise<Order> {
  if (order.relatedDiscounts) return order;
  return order.copyWith({ relatedDiscounts: await client().retrieveOrderRelatedDiscounts(userId, order.id) });
}

export async function ensureOrderOwnership(userId: Id, order: Order): Promise<Order> {
  // Either one is enough: an order with a user but no business comes back as it is.
  if (order.business || order.user) return order;
  return order.copyWith(await client().retrieveOrderOwnership(userId, order.id));
}
