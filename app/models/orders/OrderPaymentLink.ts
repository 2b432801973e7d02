/*
 * Gives the web address where a customer pays an order or an invoice, and tells whether the link
 * still works. The abstract base holds the state and the validity check, while each subclass adds
 * the id of what is paid and its own path on the shop site.
 */
import { shopSite } from '@/foundation/shopSite';
import { Model, type OneOf } from '../Model';

export const OrdersPaymentsLinkType = { CARD: 'card', BANK: 'bank' } as const;
export type OrdersPaymentsLinkType = OneOf<typeof OrdersPaymentsLinkType>;
export const InvoicePaymentsLinkType = OrdersPaymentsLinkType;
export type InvoicePaymentsLinkType = OrdersPaymentsLinkType;

export const OrdersPaymentsLinkStatus = {
  REQUESTED: 'requested',
  IN_PROGRESS: 'in-progress',
  COMPLETED: 'completed',
  CANCELED: 'canceled',
  EXPIRED: 'expired',
} as const;
export type OrdersPaymentsLinkStatus = OneOf<typeof OrdersPaymentsLinkStatus>;
export const InvoicePaymentsLinkStatus = OrdersPaymentsLinkStatus;
export type InvoicePaymentsLinkStatus = OrdersPaymentsLinkStatus;

/** A page of the shop site where a customer pays. */
abstract class PaymentLink extends Model {
  id: number | null = null;
  expiredAt: string | null = null;
  allowAlertOpen: boolean | null = null;
  allowAlertChange: boolean | null = null;
  type: OrdersPaymentsLinkType | null = null;
  status: OrdersPaymentsLinkStatus | null = null;
  code: string | null = null;

  /** The customer can still open it. */
  isValid() {
    // These statuses win over the date: a link canceled today is invalid even when it would expire
    // next week.
    if (this.status === OrdersPaymentsLinkStatus.CANCELED || this.status === OrdersPaymentsLinkStatus.EXPIRED)
      return false;
    // A missing date makes the link invalid, and so does an unreadable one, because its NaN time
    // is never greater than now.
    return this.expiredAt !== null && new Date(this.expiredAt).getTime() > Date.now();
  }
}
export class OrderPaymentLink extends PaymentLink {
  orderId: number | null = null;

  generatePaymentLink() {
    return `${shopSite()}/order/payment?code=${this.code}`;
  }
}
export class InvoicePaymentLink extends PaymentLink {
  invoiceId: number | null = null;

  generatePaymentLink() {
    return `${shopSite()}/invoice/payment?code=${this.code}`;
  }
}
