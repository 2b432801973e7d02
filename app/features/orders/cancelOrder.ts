import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { CancellationReasonType, type Order, OrderStatus } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isKiosk } from '@/shell/session/station';
import type { CancellationReason } from './CancellationReasonComponent';

/** Neither a kitchen nor a printer that fails undoes what has been decided. */
export const tellKitchen = (order: Order) =>
  PrinterManager.getInstance()
    .printOrderItemsFromTags(order)
    .catch(failure => error('orders/tellKitchen', failure));

/** Calls an order off, and tells everybody who shows or prepares it. */
export async function cancelOrder(order: Order, { comment, uberEatsDenyReasonType }: CancellationReason) {
  const application = ApplicationManager.getInstance();
  const userId = application.getUser()?.id ?? null;
  const isCustomer = application.isApplicationModeCustomer();
  const isHers = isCustomer || isKiosk();
  const type = CancellationReasonType[isHers ? 'CUSTOMER_DECISION' : 'BUSINESS_DECISION'];
  const api = ConnectionManager.getInstance(OrderStatesApi);
  // What she has paid ahead stays with the shop.
  if (isCustomer && order.canCloseWithCancellationProtection())
    await api.updateOrderCanceledProtected(userId, order.id);
  else await api.updateOrderCanceled(userId, order.id, type, comment, uberEatsDenyReasonType);
  const canceled = order.copyWith({
    orderStatus: OrderStatus.CANCELED,
    cancellationReasonType: type,
    cancellationReasonComment: comment,
  });
  EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, canceled);
  // The shop hears of its customers by itself.
  if (!isCustomer) tellKitchen(canceled);
  return canceled;
}
