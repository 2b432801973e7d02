import { ConnectionManager } from '@/api/ConnectionManager';
import { findLost, once } from '@/api/core/once';
import { OrdersApi } from '@/api/orders';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Json } from '@/models/Model';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { noteCutOff } from './cutOff';
import { OrderManager } from './OrderManager';

const currentUserId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

const orders = () => ConnectionManager.getInstance(OrdersApi);
const nameOf = (id: number | null) => `order ${id}`;
/** Under which the first save of an order can be found again. */
export const nameOfNewOrder = ({ key }: OrderManager) => `new order ${key}`;

/** Saves the order in progress, which from then on is the saved one: the next save changes it. */
export async function saveOrder(status: OrderStatus, fulfillmentSetup: Json | null = null): Promise<Order> {
  const manager = OrderManager.getInstance();
  const { requestCustomer } = manager;
  // Whom only this device knows cannot be named to the server.
  if (requestCustomer && !requestCustomer.id)
    manager.setRequestCustomer(await CustomerManager.getInstance().trySyncUnsyncedCustomer(requestCustomer));
  const generation = manager.getOrderGeneration();
  const order = manager.getOrder();
  if (!order) throw new Error('There is no order to save');
  if (fulfillmentSetup) order.fulfillmentSetup = fulfillmentSetup;
  const { id } = order;
  const { answer: saved, isEarlier } = await once(orders(), id ? nameOf(id) : nameOfNewOrder(manager), null, keyed =>
    id ? keyed.editOrder(currentUserId(), id, order, status) : keyed.createOrder(currentUserId(), order, status),
  );
  manager.setSavedOrder(saved, generation);
  EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, saved);
  if (!isEarlier || manager.getOrderGeneration() !== generation) return saved;
  // An earlier try has counted, whose answer was lost: the order is saved as it was then.
  if (saved.orderStatus === OrderStatus.COMPLETED) manager.setSavedOrder(await reopen(saved.id), generation);
  return saveOrder(status, fulfillmentSetup);
}

const reopen = async (id: number | null) => {
  await orders().updateOrderInProgress(currentUserId(), id);
  return OrderManager.getInstance().retrieveOrder(currentUserId(), id);
};

/**
 * A saved order as it is now, for whoever still wants to change it when it is here: until then the one in progress stays.
 * A completed one that nobody has paid is opened again; null: it can no longer change.
 */
export async function reopenOrder(orderId: number): Promise<Order | null> {
  // A save of this device may still be on its way: by now it has counted, or it never will.
  await findLost(orders(), nameOf(orderId));
  const order = await OrderManager.getInstance().retrieveOrder(currentUserId(), orderId);
  noteCutOff(null);
  if (order.orderStatus === OrderStatus.COMPLETED && order.needPayment()) return reopen(orderId);
  return order.isEditable() ? order : null;
}
