import { ConnectionManager } from '@/api/ConnectionManager';
import { takeOver } from '@/api/core/once';
import { OrdersApi } from '@/api/orders';
import { OrderManager } from '@/features/draft/OrderManager';
import { nameOfNewOrder } from '@/features/draft/saveOrder';
import { cancelOrder } from '@/features/orders/cancelOrder';
import { awaitHostPayment, cancelHostPaymentSession } from '@/features/payments/displays/hostPayment';
import { error } from '@/foundation/logs/errors';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { StoredList } from '@/foundation/store/StoredList';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isElsewhere } from '../charge/handOver';
import { returnPoints } from './returnPoints';

const left = new StoredList<number>(ApplicationPreference.KIOSK_ORDERS_LEFT);
const AGAIN_MS = 15_000;
const WITH_PAYMENTS = { hydrateExtras: 'transactions' } as const;

/**
 * Calls off what somebody has ordered at a kiosk and does not want any more. She does not wait for it, and neither does the
 * next customer: it is tried until the cloud has answered, also after the kiosk was switched off.
 */
export async function cancelCustomerOrder(order: Order): Promise<void> {
  const { id } = order;
  if (!id) return callOffUnheard(order, nameOfNewOrder(OrderManager.getInstance()));
  await left.change(ids => [...ids.filter(one => one !== id), id]);
  await callOff(id, order);
}

/** What was sent without an answer may have arrived all the same. */
async function callOffUnheard(order: Order, name: string): Promise<void> {
  const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
  const read = (client: OrdersApi) => client.createOrder(userId, order, OrderStatus.REQUESTED);
  try {
    await takeOver(ConnectionManager.getInstance(OrdersApi), name, read, cancelCustomerOrder);
  } catch (failure) {
    error('cancelCustomerOrder/callOffUnheard', failure);
    if (hasNoAnswer(failure)) setTimeout(() => callOffUnheard(order, name), AGAIN_MS);
  }
}

/** Those that could not be called off before the kiosk was switched off. */
export async function callOffLeftOrders() {
  for (const id of await left.read()) await callOff(id);
}

/** Later on, somebody may have paid for it after all. */
async function callOff(id: number, known?: Order): Promise<void> {
  const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
  try {
    const order = known ?? (await OrderManager.getInstance().retrieveOrder(userId, id, WITH_PAYMENTS));
    if (known || order.needPayment()) {
      await returnPoints(order);
      await cancelOrder(order, { comment: null, uberEatsDenyReasonType: null });
    }
  } catch (failure) {
    error('CustomerOrderSaleView/handleOnPressDeleteOrder', failure);
    if (hasNoAnswer(failure)) return void setTimeout(() => callOff(id), AGAIN_MS);
  }
  await left.change(ids => ids.filter(one => one !== id));
}

/** The same for whoever has left while she was to pay: a display that takes her money is asked to stop before. */
export function abandonCustomerOrder(order: Order) {
  if (!order.collector || !isElsewhere(order)) return void cancelCustomerOrder(order);
  awaitHostPayment(order.collector, isPaid => {
    if (!isPaid) void cancelCustomerOrder(order);
  });
  return void cancelHostPaymentSession(order.collector);
}
