import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { CustomerDisplayState } from '@/models/CustomerDisplay';
import { CancellationReasonType, type Order, OrderStatus } from '@/models/Order';
import { ApplicationManager } from '@/shell/ApplicationManager';
import type { CancellationReason } from '../../orders/CancellationReasonComponent';
import { PaymentManager } from '../../payments/PaymentManager';
import { OrderManager } from '../OrderManager';
import { log } from '../orderLog';

const currentUserId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** Saves the order in progress, which from then on is the saved one: the next save changes it. */
export async function saveOrder(status: OrderStatus): Promise<Order> {
  const manager = OrderManager.getInstance();
  const generation = manager.getOrderGeneration();
  const order = manager.getOrder();
  if (!order) throw new Error('There is no order to save');
  const client = ConnectionManager.getInstance();
  const saved = order.id
    ? await client.editOrder(currentUserId(), order.id, order, status)
    : await client.createOrder(currentUserId(), order, status);
  manager.setSavedOrder(saved, generation);
  return saved;
}

/** Takes a saved order for editing. A completed one that nobody has paid is opened again; null: it can no longer change. */
export async function reopenOrder(orderId: number): Promise<Order | null> {
  const manager = OrderManager.getInstance();
  const order = await manager.retrieveOrder(currentUserId(), orderId);
  const isUnpaid = order.orderStatus === OrderStatus.COMPLETED && order.needPayment();
  if (!isUnpaid && !order.isEditable()) return null;
  if (isUnpaid) await ConnectionManager.getInstance().updateOrderInProgress(currentUserId(), orderId);
  manager.setOrderForUpdate(order);
  return manager.getOrder();
}

export async function cancelOrder(order: Order, { comment, uberEatsDenyReasonType }: CancellationReason) {
  await ConnectionManager.getInstance().updateOrderCanceled(
    currentUserId(),
    order.id,
    CancellationReasonType.BUSINESS_DECISION,
    comment,
    uberEatsDenyReasonType,
  );
  EventManager.getInstance().dispatchEvent(
    EventType.ORDER_CHANGED,
    order.copyWith({ orderStatus: OrderStatus.CANCELED }),
  );
  discardOrder('OrderSaleView.handleOnPressDeleteOrder (edition, order canceled)');
}

/** Forgets the order in progress, and frees the display that shows it to the customer. */
export function discardOrder(message: string) {
  OrderManager.getInstance().release();
  log('sendcustomerdisplayorderupdate_caller', { message });
  PaymentManager.getInstance().sendCustomerDisplayOrderUpdate({ order: null, state: CustomerDisplayState.AVAILABLE });
  EventManager.getInstance().dispatchEvent(EventType.ORDER_INTERACTION_CHANGED, { order: null });
}
