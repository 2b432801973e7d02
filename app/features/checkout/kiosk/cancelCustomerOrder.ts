import { cancelOrder } from '@/features/orders/cancelOrder';
import { cancelHostPaymentSession, followHostPayment } from '@/features/payments/displays/hostPayment';
import { error } from '@/foundation/logs/errors';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import type { Order } from '@/models/orders/Order';
import { isElsewhere } from '../charge/handOver';
import { returnPoints } from './returnPoints';

const AGAIN_MS = 15_000;

/**
 * Calls off what somebody has ordered at a kiosk and does not want any more. She does not wait for it, and neither does the
 * next customer: it is tried until the cloud has answered.
 */
export async function cancelCustomerOrder(order: Order): Promise<void> {
  if (!order.id) return;
  try {
    await returnPoints(order);
    await cancelOrder(order, { comment: null, uberEatsDenyReasonType: null });
  } catch (failure) {
    error('CustomerOrderSaleView/handleOnPressDeleteOrder', failure);
    if (hasNoAnswer(failure)) setTimeout(() => cancelCustomerOrder(order), AGAIN_MS);
  }
}

/** The same for whoever has left while she was to pay: a display that takes her money is asked to stop before. */
export function abandonCustomerOrder(order: Order) {
  if (!order.collector || !isElsewhere(order)) return void cancelCustomerOrder(order);
  const stop = followHostPayment(order.collector, {
    onProgress: () => {},
    onCompleted: isPaid => {
      setTimeout(() => stop());
      if (!isPaid) void cancelCustomerOrder(order);
    },
  });
  return void cancelHostPaymentSession(order.collector);
}
