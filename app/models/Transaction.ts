/*
 * Describes a payment transaction with its amounts, its parties and its links to orders, tenders
 * and transfers. The constants at the top fix the words allowed for type, status, state and
 * processing strategy, and the fields of the class are typed by them. Related records become
 * instances of their own classes through the nested map, and getSerialized packs the whole as JSON
 * text for the twin class.
 */
import { Business } from './Business';
import type { Currency } from './Currency';
import { Customer } from './Customer';
import { Model, type OneOf, twinOf } from './Model';
import { Order } from './Order';
import { PaymentMethod } from './PaymentMethod';
import { ProcessorActivity } from './ProcessorActivity';
import { TransactionTender } from './TransactionTender';
import { TransactionTransfer } from './TransactionTransfer';
import { User } from './User';

/**
 * The kind of movement, not its outcome: 'partial-refund' is a type, while the similar
 * 'partial-refunded' is a state. Comparisons need the exact word from the right list.
 */
export const TransactionType = {
  SALE: 'sale', // assumed
  AUTHORIZATION: 'authorization', // assumed
  CAPTURE: 'capture', // assumed
  REFUND: 'refund', // assumed
  PARTIAL_REFUND: 'partial-refund', // assumed
  VOID: 'void', // assumed
  TIP_ADJUSTMENT: 'tip-adjustment', // assumed
} as const;
export type TransactionType = OneOf<typeof TransactionType>;

/**
 * Kept in a field of its own beside state; nothing in this class brings the two into line, so code
 * that sets one has to think of the other.
 */
export const TransactionStatus = {
  PENDING: 'pending', // assumed
  COMPLETED: 'completed', // assumed
  FAILED: 'failed', // assumed
} as const;
export type TransactionStatus = OneOf<typeof TransactionStatus>;

/** Where the money stands at the processor. */
export const TransactionState = {
  NONE: 'none', // assumed
  AUTHORIZED: 'authorized', // assumed
  CAPTURED: 'captured', // assumed
  PROCESSED: 'processed', // assumed
  DECLINED: 'declined', // assumed
  VOIDED: 'voided', // assumed
  REFUNDED: 'refunded', // assumed
  PARTIAL_REFUNDED: 'partial-refunded', // assumed
  REVERSED: 'reversed', // assumed
} as const;
export type TransactionState = OneOf<typeof TransactionState>;

/** Where voids, refunds and tip adjustments run: online at the processor, or on the card terminal. */
export const TransactionProcessingStrategy = {
  HOST: 'host', // assumed
  TERMINAL: 'terminal', // assumed
} as const;
export type TransactionProcessingStrategy = OneOf<typeof TransactionProcessingStrategy>;

/** One money movement: a sale, or what was later done to it. */
export class Transaction extends Model {
  /**
   * Each key must match a field name below. The functions delay the lookup of a class until it is
   * called, so the order in which the model modules load does not matter here. Lists such as
   * tenders are written like single records, with the class of one element.
   */
  static override nested = {
    paymentMethod: () => PaymentMethod,
    transfers: () => TransactionTransfer,
    tenders: () => TransactionTender,
    processorActivity: () => ProcessorActivity,
    user: () => User,
    customer: () => Customer,
    order: () => Order,
    principalUser: () => User,
    business: () => Business,
  };
  static override dates = ['createdAt'];

  id: number | null = null;
  paymentCollectorId: number | null = null;
  paymentIntentId: string | null = null;
  chargeId: string | null = null;
  paymentMethodId: number | null = null;
  merchantId: number | null = null;
  currency: Currency | null = null;
  type: TransactionType | null = null;
  cancellationProtection: boolean | null = null;
  status: TransactionStatus | null = null;
  state: TransactionState | null = null;
  processingStrategy: TransactionProcessingStrategy | null = null;
  onlineActions: string[] | null = null;
  principalUserId: number | null = null;
  collectorUserId: number | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  /**
   * The id and the customer object are separate fields, as with user, order and business. Setting
   * one does not change the other, and the object may be null while the id is known.
   */
  customerId: number | null = null;
  orderId: number | null = null;
  invoiceId: number | null = null;
  orderPaymentBillId: number | null = null;
  batchId: number | null = null;
  settled: boolean | null = null;
  /** Everything moved, tips included. */
  amount: number | null = null;
  subtotal: number | null = null;
  tax: number | null = null;
  tips: number | null = null;
  usdAmount: number | null = null;
  collectionFee: number | null = null;
  platformFee: number | null = null;
  surcharge: number | null = null;
  usdFee: number | null = null;
  exchangeRate: number | null = null;
  authorizationCode: string | null = null;
  failureCode: string | null = null;
  authorizedAmount: number | null = null;
  /** Cash given back; the cash tenders are already net of it. */
  change: number | null = null;
  refundedAmount: number | null = null;
  createdAt: Date | null = null;
  paymentMethod: PaymentMethod | null = null;
  /**
   * Transfers and tenders start as empty lists, not null, so a new transaction can be looped over
   * without a check.
   */
  transfers: TransactionTransfer[] = [];
  tenders: TransactionTender[] = [];
  processorActivity: ProcessorActivity | null = null;
  user: User | null = null;
  customer: Customer | null = null;
  order: Order | null = null;
  subscriptionSubscriberId: number | null = null;
  principalUser: User | null = null;
  business: Business | null = null;
  /**
   * Typed as unknown, so the compiler demands a check of its shape before anything is read from
   * it.
   */
  processorResult: unknown = null;
  /** The transaction that this refund, void or adjustment acts on. */
  originalTransactionId: number | null = null;

  /**
   * The text is taken at the moment of the call, so later changes to this transaction do not reach
   * the twin. Dates turn into ISO text on the way.
   */
  getSerialized() {
    return new TransactionSerialized(JSON.stringify(this));
  }
}
export class TransactionSerialized extends twinOf(() => Transaction) {}
