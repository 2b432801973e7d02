import { OrderManager } from '@/features/draft/OrderManager';
import { log } from '@/features/draft/orderLog';
import type { CancellationReason } from '@/features/orders/CancellationReasonComponent';
import { cancelOrder } from '@/features/orders/cancelOrder';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { CustomerDisplayState } from '@/models/devices/CustomerDisplay';
import { type Order, OrderStatus } from '@/models/orders/Order';

/** Neither a printer nor a display that fails may hold up the sale. */
const inBackground = (operation: string, work: Promise<unknown>) =>
  work.catch(failure => error(`OrderSaleView/${operation}`, failure));

/**
 * Prints an order that is finished with nothing left to pay, where receipts come out unasked. Answers what is to be offered
 * to the customer: the receipt, or a copy of it.
 */
export async function printFinished(order: Order): Promise<'receipt' | 'copy' | null> {
  const printer = PrinterManager.getInstance();
  try {
    if (order.orderStatus !== OrderStatus.COMPLETED || !(await printer.canPrintAutomatic())) return null;
    if (await printer.needPrintDialog()) return 'receipt';
    inBackground('printOrder', printer.printOrder(order));
    return 'copy';
  } catch (failure) {
    error('OrderSaleView/printFinished', failure);
    return null;
  }
}

export const printOffered = (order: Order, offered: 'receipt' | 'copy') =>
  inBackground(
    'printOffered',
    PrinterManager.getInstance().printOrder(order, offered === 'copy' ? 'standby' : 'payment'),
  );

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
