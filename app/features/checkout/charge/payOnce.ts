import { ConnectionManager } from '@/api/ConnectionManager';
import { findLost, once } from '@/api/core/once';
import { PaymentsApi } from '@/api/payments';
import type { Order } from '@/models/orders/Order';

/** What the customer gave, and gets back. */
export interface Received {
  amount: number;
  change: number;
}

/** What to know of a payment should its answer be lost. */
export interface PaymentAttempt {
  billId: number | null;
  received: Received;
}

export type Paid = PaymentAttempt & { order: Order };

const client = () => ConnectionManager.getInstance(PaymentsApi);
/** Under which a payment can be found again whose answer was lost. */
export const nameOfPayment = ({ id }: Order) => `payment of order ${id}`;

/** Tells the server of a payment. What comes back may be an earlier one, whose answer was lost: then this one is still due. */
export async function payOnce(
  order: Order,
  attempt: PaymentAttempt,
  send: (client: PaymentsApi) => Promise<Order>,
): Promise<Paid> {
  const { answer, about } = await once(client(), nameOfPayment(order), attempt, send);
  return { ...about, order: answer };
}

/** The payment whose answer was lost, if it has counted. */
export const findLostPayment = (order: Order) => findLost<PaymentAttempt>(client(), nameOfPayment(order));
