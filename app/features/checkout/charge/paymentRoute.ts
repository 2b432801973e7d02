import type { OrderSerialized } from '@/models/orders/Order';
import type { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import type { Workstation } from '@/models/workstations/Workstation';
import type { TenderEntry, TipLine } from './tenders';

/** With what `Screens.SERVICE_PAYMENT_ACTION` is opened. */
export interface PaymentRouteParams {
  /** The saved order to pay; it is read again when the screen opens. */
  orderSerialized: OrderSerialized;
  /** The one share of a split order to pay. */
  orderPaymentBill?: OrderPaymentBill | null;
  /** The kiosk at which the customer pays by herself. */
  workstation?: Workstation;
  /** What she was told at that kiosk that she would pay. */
  toldTotal?: number;
  /** The kiosk was switched off while somebody paid: it is not known whether she is still there. */
  isInterrupted?: boolean;
  /** Entered before the screen opened. */
  tenders?: TenderEntry[];
  /** Settles a card charge that the server does not know yet, instead of asking for a payment. */
  autoRecoverPendingPayment?: boolean;
  recoveryReference?: string | null;
  skipTipOnRecovery?: boolean;
  /** The customer has transferred the whole amount: it is recorded as soon as the order is here. */
  autoTriggerBankTransfer?: boolean;
  /** The customer has come to pay by card, and need not say so. */
  autoTriggerCard?: boolean;
  /** What is not paid here, but in another way at the till. */
  leaves?: number;
  /** Tips that the customer chose before. */
  tips?: TipLine[];
}
