import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { TerminalsApi } from '@/api/terminals';
import { type RefundHold, TransactionsApi } from '@/api/transactions';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { TransactionType } from '@/models/payments/Transaction';
import type { PendingPayment } from './pending/pendingPayment';

export type Charge = Pick<PendingPayment, 'reference' | 'orderId' | 'invoiceId' | 'payload'>;

/** Processors call the same thing by different names. */
const identityOf = (payload: Record<string, unknown> | null | undefined) => {
  const { transactionId, paymentIntentId, id, retrievalReferenceNum } = payload ?? {};
  const identity = transactionId ?? paymentIntentId ?? id ?? retrievalReferenceNum;
  return identity == null ? null : String(identity);
};

/** Whether the order has this charge among its payments: the answer to an earlier report may have been lost. */
export async function isKnownToServer({ orderId, payload }: Charge) {
  const identity = identityOf(payload);
  if (orderId === null || identity === null) return false;
  const userId = session().getUser()?.id;
  const transactions = await ConnectionManager.getInstance(OrderStatesApi).retrieveOrderTransactions(userId, orderId);
  const charges = transactions.flatMap(({ tenders }) => tenders.map(tender => tender.processorTerminalTransaction));
  return charges.some(
    charge => charge && (charge.providerReference === identity || identityOf(charge.result) === identity),
  );
}

/** Whether the server has a payment, void or refund under the number that this terminal gave it. */
export async function isProviderReferenceKnown(terminalId: number | null, reference: string | undefined) {
  const terminal = terminalId ?? session().getTerminal()?.id;
  const owner = session().getOwner();
  if (!reference || !terminal || !owner) throw new Error('the payment cannot be looked for at the server');
  const { userId, businessId } = owner;
  const server = ConnectionManager.getInstance(TerminalsApi);
  return (await server.retrieveTransactionsFromProvider(userId, businessId, terminal, [reference])).length > 0;
}

type Undoing = Pick<PendingPayment, 'reference' | 'transactionType' | 'userId' | 'businessId'>;

const ownerOf = ({ userId, businessId }: Pick<Undoing, 'userId' | 'businessId'>) =>
  [businessId === null ? userId : null, businessId] as const;

/** Lets nobody else give the same money back while the terminal is at it. Fails when somebody already does. */
export function holdMoney(reference: string, hold: RefundHold, open: readonly string[]) {
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  return ConnectionManager.getInstance(TransactionsApi).holdRefund(userId, businessId, reference, hold, open);
}

/** Nothing went back. Never fails: the next operation of this device frees what could not be freed now. */
export const releaseMoney = ({ transactionType, reference, ...owner }: Undoing) =>
  transactionType === TransactionType.SALE
    ? Promise.resolve()
    : ConnectionManager.getInstance(TransactionsApi)
        .releaseRefund(...ownerOf(owner), reference)
        .catch(failure => error('PaymentManager/releaseMoney', failure));

/** Tells of a void, refund or new tip that a terminal has carried out; told again, it counts once. */
export function reportOperation(entry: PendingPayment): Promise<void> {
  const { reference, transactionType, transactionId, orderRefundId, payload, terminalId, tipsSnapshot } = entry;
  const [userId, businessId] = ownerOf(entry);
  const amount = entry.approvedAmount ?? 0;
  const server = ConnectionManager.getInstance(TransactionsApi).withKey(reference);
  if (transactionId === null)
    return server.refundOrderRefundCard(userId, businessId, orderRefundId, payload, terminalId).then(() => {});
  if (transactionType === TransactionType.VOID)
    return server.voidTransaction(userId, businessId, transactionId, payload);
  return transactionType === TransactionType.TIP_ADJUSTMENT
    ? server.tipAdjustmentTransaction(userId, businessId, transactionId, tipsSnapshot ?? [], amount, payload)
    : server.refundTransaction(userId, businessId, transactionId, payload, amount, orderRefundId);
}
