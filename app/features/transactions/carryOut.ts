/*
 * Brings a void, a refund or a new tip to the place that can do it: the terminal of this device,
 * customer displays, or the server. carryOut looks up the target of the payment, hands the
 * operation to one of these, and turns whatever is thrown on the way into a failed end. The server
 * path first settles what is still open for the payment, then sends under a name built from the
 * payment id. findLostChange uses the same name to find a change whose answer never arrived.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { findLost, once } from '@/api/core/once';
import { DisplaysApi } from '@/api/displays';
import { TransactionsApi } from '@/api/transactions';
import { askDisplays, isMiss, type Progress } from '@/features/payments/displays/askDisplays';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { isRefused } from '@/foundation/attempts';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasReference } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import type { CustomerDisplayRecord } from '@/models/devices/CustomerDisplay';
import { TerminalType } from '@/models/payments/ProcessorTerminal';
import { type Transaction, TransactionType } from '@/models/payments/Transaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isProcessedOnline } from './operationRules';
import { findTarget, type OperationTarget } from './operationTarget';
import { type OperationEnd, settleOperations, type TerminalOperation, terminalOperation } from './terminalOperation';
import { terminalRequired } from './terminalRequest';

/** Something that is done with a payment, wherever that can be. */
export type Operation = TerminalOperation & { transaction: Transaction };

/**
 * Terminal types that can change a tip themselves. The element type admits null so that a terminal
 * without a type can be looked up too.
 */
const TIP_TERMINALS: readonly (string | null)[] = [TerminalType.SUNMI_P3_MIX, TerminalType.SUNMI_SUNBAY];

/** Never fails. Where it ends as failed or declined, `carryOutAtServer` may still do without the terminal. */
export async function carryOut(operation: Operation, tell: Progress): Promise<OperationEnd> {
  try {
    const target = await findTarget(operation.transaction);
    // Checked before anything is sent, so a tip that nobody can take ends as failed without an
    // attempt.
    if (operation.type === TransactionType.TIP_ADJUSTMENT) requireTipsAt(target, operation.transaction);
    if (target.at === 'displays') return await carryOutAtDisplays(operation, target.displays, tell);
    const isHere = target.at === 'terminal' && canDo(operation, target);
    // The await matters here: returned bare, a rejection would slip past the catch below. A tip
    // for a terminal of another type goes on to the server, while a void for that same terminal
    // stays here.
    return isHere ? await terminalOperation(operation) : await carryOutAtServer(operation);
  } catch (failure) {
    error('transactions/carryOut', failure);
    return { name: 'failed', failure };
  }
}

const canDo = ({ type }: Operation, target: OperationTarget) =>
  type !== TransactionType.TIP_ADJUSTMENT || (target.at === 'terminal' && TIP_TERMINALS.includes(target.terminal.type));

/** Most terminals cannot change a tip: then the processor does it, if it can be reached without them. */
function requireTipsAt(target: OperationTarget, transaction: Transaction) {
  // Displays count as reached without a look at their terminal type. A payment whose target is the
  // server does not, so its tip depends on isProcessedOnline.
  const isReached =
    target.at === 'displays' || (target.at === 'terminal' && TIP_TERMINALS.includes(target.terminal.type));
  if (!isReached && !isProcessedOnline(transaction, ApplicationManager.getInstance().getMerchants()))
    throw terminalRequired();
}

// At the server ------------------------------------------------------------------------------------------------------

interface Attempt {
  /**
   * What `once` hands back as `about` when an earlier attempt turns up; the type and amount of a
   * found end come from here.
   */
  type: TerminalOperation['type'];
  amount: number;
}

/**
 * A void carries no amount, and only a refund names the order refund. Without an owner in the
 * session both ids go out as null.
 */
function send(server: TransactionsApi, { type, transaction, amount, orderRefundId, tips }: Operation) {
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  if (type === TransactionType.VOID) return server.voidTransaction(userId, businessId, transaction.id, null);
  return type === TransactionType.REFUND
    ? server.refundTransaction(userId, businessId, transaction.id, null, amount, orderRefundId)
    : server.tipAdjustmentTransaction(userId, businessId, transaction.id, tips ?? [], amount, null);
}

/**
 * Holds neither type nor amount, so a new change meets any lost one of the same payment. Sender
 * and finder must build the same name.
 */
const nameOf = ({ id }: Transaction) => `change of payment ${id}`;

/** What the server has done of which nobody here has heard; null also while it cannot be asked. */
export const findLostChange = (transaction: Transaction): Promise<Extract<OperationEnd, { name: 'found' }> | null> =>
  findLost<Attempt>(ConnectionManager.getInstance(TransactionsApi), nameOf(transaction)).then(
    lost => lost && { name: 'found', ...lost },
    failure => {
      error('transactions/findLostChange', failure);
      return null;
    },
  );

/** For cash and whatever else needs no terminal. The answer may be lost, and the money still goes back once. */
export async function carryOutAtServer(operation: Operation): Promise<OperationEnd> {
  const { type, amount, transaction, orderRefundId = null } = operation;
  // Has to come before sending: an operation that is still open ends this call with its own
  // result, and the new one is not sent.
  const open = await settleOperations({ transactionId: transaction.id, orderRefundId });
  if (open) return open;
  const server = ConnectionManager.getInstance(TransactionsApi);
  try {
    const { about, isEarlier } = await once<TransactionsApi, void, Attempt>(
      server,
      nameOf(transaction),
      { type, amount },
      keyed => send(keyed, operation),
    );
    // This press itself has not been done. After a lost refund of 2, a press for 3 ends as found
    // with 2, and only the next press gives the 3.
    if (isEarlier) return { name: 'found', ...about };
    const key = PaymentManager.getInstance().buildPaymentEntityKey(transaction.orderId, transaction.invoiceId);
    // A tip leaves the sale approved; a void or a refund must not leave it remembered as the last
    // one.
    if (key && type !== TransactionType.TIP_ADJUSTMENT)
      PaymentManager.getInstance().invalidateLastApprovedSale(key, type);
    return { name: 'done', amount };
  } catch (failure) {
    error('transactions/carryOutAtServer', failure);
    return { name: 'failed', failure };
  }
}

// At customer displays -----------------------------------------------------------------------------------------------

/** The display has begun, and cannot say or has not said how it went. */
const isUnfinished = (failure: unknown) =>
  !isRefused(failure) || hasReference(failure, 'payment/remote_unfinished', 'payment/remote_failed');

async function carryOutAtDisplays(
  { type, transaction, amount, tips = [], orderRefundId = null }: Operation,
  displays: readonly Pick<CustomerDisplayRecord, 'id'>[],
  tell: Progress,
): Promise<OperationEnd> {
  if (!displays.length) return { name: 'failed', failure: terminalRequired() };
  const businessId = ApplicationManager.getInstance().getBusiness()?.id ?? null;
  const server = ConnectionManager.getInstance(DisplaysApi);
  // Becomes two trailing arguments for a refund and none otherwise.
  const refund = type === TransactionType.REFUND ? ([amount, orderRefundId] as const) : [];
  try {
    await askDisplays(
      displays,
      id => server.processCustomerDisplayRemote(businessId, id, transaction.id, type, tips, ...refund),
      tell,
    );
    return { name: 'done', amount };
  } catch (failure) {
    error('transactions/carryOutAtDisplays', failure);
    if (hasReference(failure, ErrorReferences.PAYMENT_REMOTE_CANCELED)) return { name: 'declined', reason: null };
    // A miss is failed whatever isUnfinished says of it. A timeout is no refusal, so it ends as
    // unknown, which keeps the caller from paying out a second time elsewhere.
    return !isMiss(failure) && isUnfinished(failure) ? { name: 'unknown' } : { name: 'failed', failure };
  }
}
