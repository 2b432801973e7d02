import { ConnectionManager } from '@/api/ConnectionManager';
import { findLost, once } from '@/api/core/once';
import { OrdersApi } from '@/api/orders';
import { CustomerManager } from '@/features/customers/CustomerManager/CustomerManager';
import type { CancellationReason } from '@/features/orders/CancellationReasonComponent';
import { cancelOrder } from '@/features/orders/cancelOrder';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import type { Json } from '@/models/Model';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { OrderManager } from '../order/OrderManager';
import { log } from '../order/orderLog';

const currentUserId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

const orders = () => ConnectionManager.getInstance(OrdersApi);
const nameOf = (id: number | null) => `order ${id}`;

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
  const { answer: saved, isEarlier } = await once(
    orders(),
    id ? nameOf(id) : `new order ${manager.key}`,
    null,
    keyed =>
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

/** Takes a saved order for editing. A completed one that nobody has paid is opened again; null: it can no longer change. */
export async function reopenOrder(orderId: number): Promise<Order | null> {
  const manager = OrderManager.getInstance();
  // A save of this device may still be on its way: by now it has counted, or it never will.
  await findLost(orders(), nameOf(orderId));
  const order = await manager.retrieveOrder(currentUserId(), orderId);
  const isUnpaid = order.orderStatus === OrderStatus.COMPLETED && order.needPayment();
  if (!isUnpaid && !order.isEditable()) return null;
  manager.setOrderForUpdate(isUnpaid ? await reopen(orderId) : order);
  return manager.getOrder();
}

/** Neither a printer nor a display that fails may hold up the sale. */
const inBackground = (operation: string, work: Promise<unknown>) =>
  work.catch(failure => error(`OrderSaleView/${operation}`, failure));

/** Prints an order that is finished with nothing left to pay. Answers whether the customer may want a copy. */
export async function printFinished(order: Order): Promise<boolean> {
  const printer = PrinterManager.getInstance();
  try {
    if (order.orderStatus !== OrderStatus.COMPLETED || !(await printer.canPrintAutomatic())) return false;
    inBackground('printOrder', printer.printOrder(order));
    return await printer.needPrintCopy();
  } catch (failure) {
    error('OrderSaleView/printFinished', failure);
    return false;
  }
}

export const printCopy = (order: Order) =>
  inBackground('printCopy', PrinterManager.getInstance().printOrder(order, 'standby'));

export async function cancelAndLeave(order: Order, reason: CancellationReason) {
  await cancelOrder(order, reason);
  discardOrder('OrderSaleView.handleOnPressDeleteOrder (edition, order canceled)');
}

/** Forgets the order in progress, and frees the display that shows it to the customer. */
export function discardOrder(message: string) {
  OrderManager.getInstance().release();
  log('sendcustomerdisplayorderupdate_caller', { message });
  const update = { order: null, state: CustomerDisplayState.AVAILABLE };
  inBackground('discardOrder', PaymentManager.getInstance().sendCustomerDisplayOrderUpdate(update));
  EventManager.getInstance().dispatchEvent(EventType.ORDER_INTERACTION_CHANGED, { order: null });
}

/** Whether there is a cash drawer that this person may open without a sale. */
export async function canOpenDrawer(): Promise<boolean> {
  const { ALLOW_MANUAL_DRAWER_OPEN } = BusinessRolePermissionsEnum;
  if (!ApplicationManager.getInstance().hasProfessionalPermission(ALLOW_MANUAL_DRAWER_OPEN)) return false;
  const { PRINTER_CAPABILITIES, PRINTER_DRAWER } = ApplicationPreference;
  const read = (id: ApplicationPreference) => DatabaseManager.getInstance().getPreference(id);
  const stored = await Promise.all([read(PRINTER_CAPABILITIES), read(PRINTER_DRAWER)]);
  return stored.every(value => value === DeveloperConstants.BOOLEAN_TRUE);
}
