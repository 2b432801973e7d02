import { OrderManager } from '@/features/draft/OrderManager';
import { carryOutAtServer } from '@/features/transactions/carryOut';
import { session } from '@/foundation/session';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { type Transaction, TransactionType } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';

const isByPointsAlone = ({ tenders }: Transaction) =>
  tenders.length > 0 && tenders.every(({ type }) => type === TransactionTenderType.LOYALTY);

/**
 * What a customer has paid with her points goes back to her before she changes the order, or when she does not want it any
 * more. Money that she has paid otherwise stays.
 */
export async function returnPoints(order: Order): Promise<void> {
  if (toAmount(order.paid) <= 0) return;
  const extras = { hydrateExtras: 'transactions' } as const;
  const isKnown = order.transactions?.some(({ tenders }) => tenders.length);
  const { transactions } = isKnown
    ? order
    : await OrderManager.getInstance().retrieveOrder(session().getUser()?.id ?? null, order.id, extras);
  for (const transaction of (transactions ?? []).filter(one => one.canVoid() && isByPointsAlone(one))) {
    const { currency } = transaction;
    const amount = toAmount(transaction.amount);
    const end = await carryOutAtServer({ type: TransactionType.VOID, transaction, amount, currency });
    if ('failure' in end) throw end.failure;
  }
}
