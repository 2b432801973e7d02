/*
 * Reduces an order with refunds to what is still wanted, in a copy made from the refunds it asks
 * the server for. An order without refunds comes back as the same object, and no request is made.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** The order as the kitchen has to make it: what a guest has given back is wanted no longer. */
export async function keepWantedLines(order: Order): Promise<Order> {
  if (!order.hasRefunds()) return order;
  const { userId = null, businessId = null } = ApplicationManager.getInstance().getOwner() ?? {};
  const client = ConnectionManager.getInstance(OrderListsApi);
  const refunds = await client.retrieveOrderRefunds(userId, businessId, order.id);
  const givenBack = order.getRefundedServiceItemIds(refunds);
  // A product line is dropped once its remaining quantity is 0, or is no number, since NaN > 0 is
  // false.
  return order.copyWith({
    products: order.products
      ?.map(line => line.copyWith({ quantity: order.getRemainingRefundQuantity(line, refunds) }))
      .filter(({ quantity }) => Number(quantity) > 0),
    services: order.services?.map(service =>
      service.copyWith({ serviceItems: service.serviceItems?.filter(({ id }) => !givenBack.has(Number(id))) }),
    ),
  });
}
