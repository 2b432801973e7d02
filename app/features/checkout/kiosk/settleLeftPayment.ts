import { OrderManager } from '@/features/draft/OrderManager';
import { tellKitchen } from '@/features/orders/cancelOrder';
import { awaitHostPayment } from '@/features/payments/displays/hostPayment';
import type { SettleLeft } from '@/features/payments/displays/leftPayments';
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { payingOrder } from '../charge/cardPurpose';
import { findEnd } from '../charge/cardSale';

/** If the display beside the kiosk, which does not answer any more, has been paid after all, the kitchen begins. */
export function followLeftPayment(order: Order) {
  if (!order.collector) return;
  awaitHostPayment(order.collector, isPaid => {
    if (isPaid) void tellKitchen(order);
  });
}

/** For a customer who has left the kiosk to ask at the counter: what was paid is recorded, and the kitchen begins. */
export const settleLeftPayment: SettleLeft = async (orderId, isCharged) => {
  const payments = PaymentManager.getInstance();
  const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
  const order = await OrderManager.getInstance().retrieveOrder(userId, orderId, { hydrateExtras: 'transactions' });
  const purpose = payingOrder({ order, skippedTotal: 0 });
  if (isCharged === true) await payments.confirmPendingSales(purpose);
  if (isCharged === false) await payments.setAsidePendingSales(purpose);
  const end = await findEnd(purpose);
  const known = end.name === 'found' ? (end.order as Order) : order;
  if (known.isPaid()) await tellKitchen(known);
  else await payments.requireNoOpenSale(orderId);
  return known.isPaid();
};
