import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { TransactionsApi } from '@/api/transactions';
import { OrderManager } from '@/features/draft/OrderManager';
import { session } from '@/foundation/session';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import type { Transaction } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';

const isByPointsAlone = ({ tenders }: Transaction) =>
  tenders.length > 0 && tenders.every(({ type }) => type === TransactionTenderType.LOYALTY);

/**
 * What a customer has paid with her points goes back to her before she changes the order, or when she does not want it any
 * more. Money that she has paid otherwise stays.
 */
export async function returnPoints(order: Order): Promise<void> {
  if (toAmount(order.paid) <= 0) return;
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  const extras = { hydrateExtras: 'transactions' } as const;
  const isKnown = order.transactions?.some(({ tenders }) => tenders.length);
  const { transactions } = isKnown
    ? order
    : await OrderManager.getInstance().retrieveOrder(session().getUser()?.id ?? null, order.id, extras);
  const client = ConnectionManager.getInstance(TransactionsApi);
  for (const { id } of (transactions ?? []).filter(one => one.canVoid() && isByPointsAlone(one)))
    await once(client, `change of payment ${id}`, null, keyed => keyed.voidTransaction(userId, businessId, id, null));
}
