import type { OneOf } from '../Model';
import type { TerminalTransactionStatus } from '../payments/TransactionTender';

export const CustomerDisplayStatus = {
  ACTIVE: 'active', // assumed
  INACTIVE: 'inactive', // assumed
} as const;
export type CustomerDisplayStatus = OneOf<typeof CustomerDisplayStatus>;

export const CustomerDisplayMode = {
  NORMAL: 'normal', // assumed
  INSTANT_CARD: 'instant-card', // assumed
} as const;
export type CustomerDisplayMode = OneOf<typeof CustomerDisplayMode>;

/** How the point of sale reaches the display: through the shared documents, or over the local network. */
export const CustomerDisplayConnectionType = {
  INTERNET: 'internet', // assumed
  LOCAL_WIFI: 'local-wifi', // assumed
} as const;
export type CustomerDisplayConnectionType = OneOf<typeof CustomerDisplayConnectionType>;

/** What a customer display shows, and how far the payment on it has come. */
export const CustomerDisplayState = {
  AVAILABLE: 'available', // assumed
  ORDERING: 'ordering',
  SELECTING_TOTAL: 'selecting-total', // assumed
  SELECTING_TOTAL_SPLIT: 'selecting-total-split', // assumed
  SELECTING_TOTAL_KIOSK: 'selecting-total-kiosk', // assumed
  ADDING_TIP: 'adding-tip', // assumed
  PROCESSING_PAYMENT: 'processing-payment', // assumed
  PAYMENT_SUCCESS: 'payment-success', // assumed
  PAYMENT_FAILED: 'payment-failed', // assumed
} as const;
export type CustomerDisplayState = OneOf<typeof CustomerDisplayState>;

/** Where displays listen on the network of the shop. */
export const CUSTOMER_DISPLAY_LOCAL_PORT = 47_832;

export const PaymentDeviceRequestType = {
  PAYMENT: 'payment', // assumed
  PRINT: 'print', // assumed
  BATCH_CLOSE: 'batch-close', // assumed
} as const;
export type PaymentDeviceRequestType = OneOf<typeof PaymentDeviceRequestType>;

/** What a till says to the customer before a display: no part of the device, and gone with the customer. */
export const DISPLAY_SHOWN = [
  'state',
  'order',
  'orderPaymentBill',
  'orderTotals',
  'orderTips',
  'tenders',
  'noInteractiveOptions',
  'allowPayAtCounter',
  'saleTipBindLoggedUser',
  'saleTipLoggedUser',
  'language',
  'shownBy',
] as const;

/** The screen that a customer sees, as the server keeps it. Devices store it whole. */
export interface CustomerDisplayRecord {
  id: number;
  name?: string | null;
  status?: CustomerDisplayStatus | null;
  mode?: CustomerDisplayMode | null;
  connectionType?: CustomerDisplayConnectionType | null;
  mirrorOrderInfo?: boolean | null;
  localIp?: string | null;
  localPort?: number | null;
  orderingIdleMinutes?: number | null;
  /** With it the till and its display seal what they tell each other on the network. */
  linkKey?: string | null;
  terminalId?: number | null;
  businessId?: number | null;
  [field: string]: unknown;
}

/** Something that one device asks a payment device or customer display to do. */
export interface RemoteRequest {
  id: string;
  displayId: number | null;
  deviceId: number | null;
  /** The device that is to print it for others. */
  proxyId?: number | null;
  /** The kiosk that charges the card of its own customer. */
  workstationId?: number | null;
  orderId: number | null;
  /** The sign-in ids of the people whose devices may run it. */
  memberIds: string[];
  members: Record<string, unknown>;
  transactionType: string | null;
  transactionId: number | null;
  status: TerminalTransactionStatus;
  /** The one share of a split order that is to be paid. */
  paymentBillId?: number | null;
  /** What is not to be paid there, but in another way: whatever is paid, the rest follows from the order. */
  leaves?: number | null;
  /**
   * What the customer does at the device meanwhile; null while she chooses. With `cash` it ends there: she pays so at the
   * till. With `unclear` and `reader` the terminal cannot say whether it has charged a card.
   */
  step?: 'tip' | 'card' | 'declined' | 'cash' | 'unclear' | 'reader' | null;
  /** What the cashier then has seen there. */
  isCharged?: boolean | null;
  /** The till wants it back. The device answers with the status, once its terminal has stopped. */
  isCalledOff?: boolean | null;
  /** What is known of the paper after a print that has failed. */
  paper?: 'none' | 'unsure' | 'held' | null;
  requestPayload: string | null;
  requestType: PaymentDeviceRequestType;
  tips?: object[] | null;
  refundAmount?: number | null;
  /** The refund by item that the money pays out: without it, it would still be owed. */
  orderRefundId?: number | null;
}

/** The device asks something that only somebody who looks at its terminal can answer. */
export const isForCashier = (step: RemoteRequest['step']) => step === 'unclear' || step === 'reader';

type DisplayId = number | string | null | undefined;

/** True when a record received for one display belongs to another; a missing id is no proof. */
export const hasCustomerDisplayIdentityMismatch = (expected: DisplayId, received: DisplayId) =>
  expected != null && received != null && String(expected) !== String(received);

/** The record under the identity that was asked for. */
export const pinCustomerDisplayIdentity = <Display extends object>(display: Display, id: number) => ({
  ...display,
  id,
});
