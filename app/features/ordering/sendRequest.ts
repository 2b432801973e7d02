import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { buildOrderPayload } from '@/api/orderRecord';
import { OrdersApi } from '@/api/orders';
import { OrderManager } from '@/features/draft/OrderManager';
import { nameOfNewOrder } from '@/features/draft/saveOrder';
import { EventManager, EventType } from '@/foundation/EventManager';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/**
 * Sends what a customer has chosen. However often she has to press after a lost answer, the shop has one order, and that is
 * as she wants it now.
 */
export async function sendRequest(requestTaxReceipt = false): Promise<Order> {
  const manager = OrderManager.getInstance();
  const order = manager.getOrder();
  if (!order) throw new Error('There is no order to send');
  const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
  const wish = JSON.stringify(buildOrderPayload(order));
  const { REQUESTED } = OrderStatus;
  const client = ConnectionManager.getInstance(OrdersApi);
  const { answer, about, isEarlier } = await once(client, nameOfNewOrder(manager), wish, keyed =>
    keyed.createOrder(userId, order, REQUESTED, requestTaxReceipt),
  );
  const sent = isEarlier && about !== wish ? await client.editOrder(userId, answer.id, order, REQUESTED) : answer;
  EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, sent);
  return sent;
}
