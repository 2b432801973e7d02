import type { TipInput } from '@/api/tips';
import { REMOTE_TERMINAL_TYPES } from '@/models/payments/ProcessorTerminal';
import { TransactionType } from '@/models/payments/Transaction';
import type { EbtAccountType } from '@/models/payments/TransactionTender';
import type { TerminalAnswer } from '@/platform/terminal/contract';

export const PendingPaymentTransactionState = {
  /** The terminal was asked; nobody knows its answer yet. */
  PENDING: 'pending',
  /** The terminal's answer is known and stands in `payload`. */
  RESOLVED: 'resolved',
} as const;
export type PendingPaymentTransactionState =
  (typeof PendingPaymentTransactionState)[keyof typeof PendingPaymentTransactionState];

/** A card operation between the moment the terminal is asked and the moment the server knows of it. */
export interface PendingPayment {
  orderId: number | null;
  invoiceId: number | null;
  /** A sale that has no order yet. Its reference is the checkout's own id, and the checkout settles it. */
  isCheckout: boolean;
  /** Under which the terminal knows the operation. No two entries share one. */
  reference: string;
  transactionType: TransactionType;
  state: PendingPaymentTransactionState;
  payload: Partial<TerminalAnswer> | null;
  terminalId: number | null;
  /** What is expected while nobody knows the answer, then what was approved; of a sale without its surcharge. */
  approvedAmount: number | null;
  signatureBase64: string | null;
  providerType: string | null;
  /** Which payment screen settles it. */
  recoveryRoute: 'order' | 'invoice' | null;
  tipFlowResolved: boolean;
  tipsSnapshot: TipInput[] | null;
  ebtAccountType: EbtAccountType | null;
  /** The share of a split order that was paid. */
  paymentBillId: number | null;
  /** On top of the amount. Null while only the terminal knows it, which adds it by itself and tells it with its answer. */
  surcharge: number | null;
  /** The payment that a void, refund or new tip changes; null when the money goes to whichever card is presented. */
  transactionId: number | null;
  /** The refund by item that the money pays out. */
  orderRefundId: number | null;
  createdAtMs: number;
  guardStartedAtMs: number | null;
  /** Set before the first report, so that a later one asks first whether the server has the payment. */
  isReportBegun: boolean;
  /**
   * A cashier has seen that no card was charged, which may have been too early to say. It holds up no other payment, and
   * is looked up until the terminal is certain.
   */
  isSetAside: boolean;
  /** Under whom the card was charged; nobody else is led back to it. */
  userId: number | null;
  businessId: number | null;
}

export type NewPendingPayment = Pick<PendingPayment, 'reference' | 'transactionType'> & Partial<PendingPayment>;

/** What a card operation belongs to. One that names none of its four records, and no checkout, leaves no entry. */
export interface PaymentPersistenceContext {
  isCheckout?: boolean;
  tandrelOrderId?: number | null;
  tandrelInvoiceId?: number | null;
  terminalId?: number | null;
  expectedAmount?: number | null;
  providerType?: string | null;
  tipFlowResolved?: boolean;
  tipsSnapshot?: TipInput[] | null;
  ebtAccountType?: EbtAccountType | null;
  paymentBillId?: number | null;
  surcharge?: number | null;
  transactionId?: number | null;
  orderRefundId?: number | null;
}

/** Charged by a reader beside the device, which keeps no history: only people can say what it has shown. */
export const isFromReader = ({ providerType }: PendingPayment) =>
  REMOTE_TERMINAL_TYPES.some(type => type === providerType);

export interface Entity {
  orderId?: number | null;
  /** Decides when both are given. */
  invoiceId?: number | null;
}

export const belongsTo = (entry: PendingPayment, { orderId, invoiceId }: Entity) =>
  invoiceId == null ? orderId != null && entry.orderId === orderId : entry.invoiceId === invoiceId;

/** What a void, refund or new tip acts on. Either is enough: one refund may go to the cards of several payments. */
export interface OperationSubject {
  transactionId?: number | null;
  orderRefundId?: number | null;
}

export const actsOn = (entry: PendingPayment, { transactionId, orderRefundId }: OperationSubject) =>
  entry.transactionType !== TransactionType.SALE &&
  ((transactionId != null && entry.transactionId === transactionId) ||
    (orderRefundId != null && entry.orderRefundId === orderRefundId));
