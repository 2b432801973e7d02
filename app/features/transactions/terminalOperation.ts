import { ConnectionManager } from '@/api/ConnectionManager';
import type { TipInput } from '@/api/tips';
import { TransactionsApi } from '@/api/transactions';
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { OperationSubject, PendingPayment } from '@/features/payments/pending/pendingPayment';
import { TerminalFailure } from '@/features/payments/terminal/TerminalFailure';
import type { TerminalRequest } from '@/features/payments/terminal/terminalOperations';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { type Transaction, TransactionType } from '@/models/payments/Transaction';
import { getRefundable } from './operationRules';
import { requestFor } from './terminalRequest';

// Money that goes back to a card moves once at the terminal and counts once at the server, whatever stops the application
// between the two. For that, each operation
//   runs      only when nothing is open for the same payment or refund, and is written down before the terminal is asked,
//   is held   at the server meanwhile, which lets no other till give the same money back,
//   is reported under its own reference, and struck off when the server has it,
//   repeats   its report alone: at the next press, when the application comes back, and at the next start.
//
// `terminalOperation` does all of it and never fails. Give it
//   type          VOID, REFUND or TIP_ADJUSTMENT;
//   transaction   the card payment that it changes. Null: `amount` goes to whichever card is presented;
//   orderRefundId the refund by item, or without a sale, that it pays out, if there is one;
//   amount        what goes back, or the whole new tip;
//   currency      of the amount;
//   tips          for a new tip: who gets how much of it.
// Its answer says what to tell people: see `OperationEnd`. Until `hasOpenOperation` says no, offer no other way to pay the
// same refund out, neither another card nor cash. When it ends as "missing", somebody has to look at the terminal; if
// nothing was given back, `setAsideOperations` clears the way for another try.

export interface TerminalOperation {
  type: typeof TransactionType.VOID | typeof TransactionType.REFUND | typeof TransactionType.TIP_ADJUSTMENT;
  transaction: Transaction | null;
  orderRefundId?: number | null;
  amount: number;
  currency: string | null;
  tips?: readonly TipInput[];
}

/** How it ended. Where no name says otherwise, no money has moved. */
export type OperationEnd =
  /** The money has moved, and the server knows. A card may take less than it was offered. */
  | { name: 'done'; amount: number }
  /** An earlier operation was open and is recorded now; what was asked for was not begun. */
  | { name: 'found'; type: TransactionType; amount: number }
  /** The payment has changed since it was shown, and no longer allows it. */
  | { name: 'outdated' }
  | { name: 'declined'; reason: string | null }
  | { name: 'failed'; failure: unknown }
  /** The terminal cannot say yet whether the money has moved. */
  | { name: 'unknown' }
  /** Its history has no such operation: somebody looks at it and decides. */
  | { name: 'missing' }
  /** The money has moved, and the server does not know it yet. */
  | { name: 'unsaved'; failure: unknown };

const payments = () => PaymentManager.getInstance();

const subjectOf = ({
  transaction,
  orderRefundId = null,
}: Pick<TerminalOperation, 'transaction' | 'orderRefundId'>) => ({
  transactionId: transaction?.id ?? null,
  orderRefundId,
});

/** Whether the terminal was asked for something there that the server does not know yet. */
export const hasOpenOperation = (subject: OperationSubject) => payments().hasOpenOperation(subject);
/** Somebody has seen on the terminal that nothing was given back. */
export const setAsideOperations = (subject: OperationSubject) => payments().setAsideOperations(subject);

/** Reports what is open there and begins nothing; null when nothing was. It may be called at any time. */
export async function settleOperations(subject: OperationSubject): Promise<OperationEnd | null> {
  try {
    const { recorded, open } = await payments().settleOperations(subject);
    if (open) return { name: open };
    const last = recorded.at(-1);
    return last ? { name: 'found', type: last.transactionType, amount: last.approvedAmount ?? 0 } : null;
  } catch (failure) {
    error('terminalOperation/settle', failure);
    return { name: 'unsaved', failure };
  }
}

const running = new Map<string, Promise<OperationEnd>>();

/** Of two presses, the second joins the first. */
export function terminalOperation(operation: TerminalOperation): Promise<OperationEnd> {
  const key = JSON.stringify(subjectOf(operation));
  const run = running.get(key) ?? perform(operation).finally(() => running.delete(key));
  running.set(key, run);
  return run;
}

async function perform(operation: TerminalOperation): Promise<OperationEnd> {
  const earlier = await settleOperations(subjectOf(operation));
  // A tip is set and not added to: the one that is wanted now follows the one that was found.
  const isFollowed = earlier?.name === 'found' && operation.type === TransactionType.TIP_ADJUSTMENT;
  if (earlier && !isFollowed) return earlier;
  try {
    if (!(await isStillPossible(operation))) return { name: 'outdated' };
    return await run(operation);
  } catch (failure) {
    error('terminalOperation', failure);
    return { name: 'failed', failure };
  }
}

/** What the server would refuse afterwards must not happen at the terminal. */
async function isStillPossible({ type, transaction, amount }: TerminalOperation) {
  if (!transaction) return true;
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  const server = ConnectionManager.getInstance(TransactionsApi);
  const current = await server.retrieveTransaction(userId, businessId, transaction.id);
  return type === TransactionType.REFUND ? current.canRefund() && amount <= getRefundable(current) : current.canVoid();
}

async function run(operation: TerminalOperation): Promise<OperationEnd> {
  const { type, transaction, amount, tips } = operation;
  const reference = payments().generateTransactionReference();
  const context = {
    ...subjectOf(operation),
    tandrelOrderId: transaction?.orderId ?? null,
    tandrelInvoiceId: transaction?.invoiceId ?? null,
    expectedAmount: amount,
    tipsSnapshot: tips ? [...tips] : null,
  };
  try {
    await ask(type, { ...requestFor(operation), reference }, context, !!transaction);
  } catch (failure) {
    return explain(operation, failure);
  }
  const entry = await payments().findPendingTransaction(reference);
  // Another run has reported it meanwhile.
  return entry ? record(entry) : { name: 'done', amount };
}

function ask(
  type: TerminalOperation['type'],
  request: TerminalRequest,
  context: Parameters<PaymentManager['void']>[1],
  referenced: boolean,
) {
  if (type === TransactionType.VOID) return payments().void(request, context);
  if (type === TransactionType.TIP_ADJUSTMENT) return payments().tipAdjustment(request, context);
  return payments().refund(request, context, { referenced });
}

async function record(entry: PendingPayment): Promise<OperationEnd> {
  try {
    await payments().reportTerminalOperation(entry);
    return { name: 'done', amount: entry.approvedAmount ?? 0 };
  } catch (failure) {
    error('terminalOperation/record', failure);
    return { name: 'unsaved', failure };
  }
}

/** Why there is no approval. Where the terminal has not said so, its history is asked. */
async function explain(operation: TerminalOperation, failure: unknown): Promise<OperationEnd> {
  if (!(failure instanceof TerminalFailure)) throw failure;
  if (failure.mayHaveCharged) {
    const settled = await settleOperations(subjectOf(operation));
    return settled?.name === 'found' ? { name: 'done', amount: settled.amount } : (settled ?? { name: 'unknown' });
  }
  if (!failure.resultCode) return { name: 'failed', failure };
  return { name: 'declined', reason: failure.resultMessage };
}
