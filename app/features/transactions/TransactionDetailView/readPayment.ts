/*
 * Loads a payment with the transfers to show for it, in up to three requests made one after
 * another. If the payment itself fails to load, the call rejects; the other two are extras whose
 * failure is logged and answered with null.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TransactionsApi } from '@/api/transactions';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import type { Transaction } from '@/models/payments/Transaction';

const optional = <Answer>(step: string, work: () => Promise<Answer>): Promise<Answer | null> =>
  work().catch(failure => {
    error(`transactions/${step}`, failure);
    return null;
  });

/** A payment with the shares of everybody who got some of it; a refund also shows those of its sale. */
export async function readPayment({ userId, businessId }: Owner, id: number | null): Promise<Transaction> {
  const server = ConnectionManager.getInstance(TransactionsApi);
  const payment = await server.retrieveTransaction(userId, businessId, id);
  const { originalTransactionId } = payment;
  const original =
    originalTransactionId !== null &&
    (await optional('readOriginal', () => server.retrieveTransaction(userId, businessId, originalTransactionId)));
  const own = new Set(payment.transfers.map(transfer => transfer.id));
  // With own ids 1 and 2, a sale's 2 and 3 add only 3. Transfers without an id cannot be compared
  // and are kept.
  const added = (original ? original.transfers : []).filter(({ id: other }) => other === null || !own.has(other));
  const transfers = [...payment.transfers, ...added];
  // One receiver without a user is enough to ask again, and that answer replaces the merged list
  // entirely.
  const isNamed = transfers.every(({ userId: receiver, user }) => receiver === null || user !== null);
  const named =
    !isNamed && (await optional('readTransfers', () => server.retrieveTransactionTransfers(userId, businessId, id)));
  return payment.copyWith({ transfers: named || transfers });
}
