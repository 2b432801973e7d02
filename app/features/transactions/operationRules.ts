import { roundToTwoDecimals as round } from '@/foundation/format/money';
import type { Order } from '@/models/orders/Order';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import { type ProcessorMerchant, ProcessorProvider } from '@/models/payments/ProcessorMerchant';
import { type Transaction, TransactionProcessingStrategy, TransactionType } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';

/** Who asks, and under which rules of the business. */
export interface Standing {
  /** Another device sent the request, and has asked its own person. */
  isRequested: boolean;
  mayCancel: boolean;
  /** The payment is not too old to be refunded. */
  isWithinPolicy: boolean;
}

const mayAct = ({ isRequested, mayCancel }: Standing) => isRequested || mayCancel;
/** The provider keeps the money of these orders, and gives it back itself. */
const isOfProvider = ({ order }: Transaction) => order?.isExternalProviderOrder() === true;

export const canVoid = (transaction: Transaction, standing: Standing) =>
  !isOfProvider(transaction) && transaction.canVoid() && mayAct(standing);

export const canRefund = (transaction: Transaction, standing: Standing) =>
  !isOfProvider(transaction) && transaction.canRefund() && standing.isWithinPolicy && mayAct(standing);

/** Nothing but its open batch keeps a part of it from going back. */
export const waitsForBatch = (transaction: Transaction, standing: Standing) =>
  !isOfProvider(transaction) &&
  transaction.canRefund(true) &&
  !transaction.canRefund() &&
  standing.isWithinPolicy &&
  mayAct(standing);

/** A stored card was charged with what was agreed: nobody adds to that when the customer has gone. */
export const canAdjustTip = (transaction: Transaction, standing: Standing, isOnline: boolean) =>
  !transaction.paymentMethod &&
  (isOnline || transaction.getTerminalPaymentTender() !== null) &&
  canVoid(transaction, standing);

/** Whether the server reaches the processor by itself, without a terminal. */
export function isProcessedOnline(transaction: Transaction, merchants: readonly ProcessorMerchant[], action?: string) {
  const { processingStrategy, tenders, paymentIntentId, merchantId } = transaction;
  if (action && transaction.hasOnlineAction(action)) return true;
  if (processingStrategy === TransactionProcessingStrategy.HOST) return true;
  if (processingStrategy === TransactionProcessingStrategy.TERMINAL || !tenders.length) return false;
  const processor = merchants.find(({ id }) => id === merchantId)?.processor;
  const has = (type: TransactionTenderType) => tenders.some(tender => tender.type === type);
  return (
    has(TransactionTenderType.ONLINE) ||
    processor === ProcessorProvider.MAGENSA ||
    (processor === ProcessorProvider.TSYS && !!paymentIntentId?.trim() && has(TransactionTenderType.PRESENT))
  );
}

/** What can still go back of a payment. A refund by item leaves a tip with whoever got it. */
export function getRefundable(transaction: Transaction, refund: { cap?: number | null } | null = null) {
  const whole = refund ? transaction.getPartOfOrder() : transaction.amount;
  const rest = Math.max(0, round(round(whole) - round(transaction.refundedAmount)));
  const cap = refund?.cap ?? -1;
  return cap < 0 ? rest : Math.min(rest, round(cap));
}

/** How an order has begun to be given back, which is how it goes on. */
export function getPartialRefundMethod(order: Order | null, refunds: readonly OrderRefund[]): 'item' | 'custom' | null {
  if (refunds.some(refund => refund.isActive())) return 'item';
  const isPartial = order?.transactions?.some(({ type }) => type === TransactionType.PARTIAL_REFUND);
  return isPartial ? 'custom' : null;
}

/** Without it, the order would be unpaid. */
export const isOnlyPayment = (order: Order | null, { id }: Transaction) => {
  const payments = order?.getPurchaseTransactions() ?? [];
  return payments.length === 1 && payments[0].id === id;
};
