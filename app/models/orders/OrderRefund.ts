import { roundToTwoDecimals } from '@/foundation/format/money';
import { User } from '../accounts/User';
import { sumOf, toAmount } from '../amounts';
import { Customer } from '../customers/Customer';
import { Model, type OneOf } from '../Model';
import { Transaction, TransactionStatus, TransactionType } from '../payments/Transaction';
import type { Currency } from '../places/Currency';

export const OrderRefundStatus = {
  COMPLETED: 'completed', // assumed
  PARTIAL: 'partial', // assumed
  FAILED: 'failed', // assumed
  CANCELED: 'canceled', // assumed
} as const;
export type OrderRefundStatus = OneOf<typeof OrderRefundStatus>;

/** Whether refunded goods go back to stock or are written off. */
export const RefundInventoryType = {
  RETURN: 'return',
  DAMAGE_LOSS: 'damage-loss',
} as const;
export type RefundInventoryType = OneOf<typeof RefundInventoryType>;

export class OrderRefundProduct extends Model {
  static override dates = ['createdAt'];

  id: number | null = null;
  orderRefundId: number | null = null;
  orderProductId: number | null = null;
  itemId: number | null = null;
  name: string | null = null;
  price: number | null = null;
  quantity: number | null = null;
  inventoryType: RefundInventoryType | null = null;
  taxRate: number | null = null;
  taxFixed: number | null = null;
  createdAt: Date | null = null;

  getQuantity() {
    return toAmount(this.quantity);
  }
}

export class OrderRefundServiceItem extends Model {
  static override dates = ['createdAt'];

  id: number | null = null;
  orderRefundId: number | null = null;
  serviceId: number | null = null;
  serviceItemId: number | null = null;
  itemId: number | null = null;
  name: string | null = null;
  price: number | null = null;
  quantity: number | null = null;
  taxRate: number | null = null;
  taxFixed: number | null = null;
  createdAt: Date | null = null;

  getQuantity() {
    return toAmount(this.quantity);
  }
}

/** Money given back for an order, possibly line by line, or for goods without a sale when `orderId` is empty. */
export class OrderRefund extends Model {
  static override nested = {
    products: () => OrderRefundProduct,
    serviceItems: () => OrderRefundServiceItem,
    transactions: () => Transaction,
    requestUser: () => User,
    requestCustomer: () => Customer,
  };
  static override dates = ['createdAt', 'updatedAt'];

  id: number | null = null;
  reference: string | null = null;
  status: OrderRefundStatus | null = null;
  orderId: number | null = null;
  businessId: number | null = null;
  revenueCenterId: number | null = null;
  currency: Currency | null = null;
  subtotal: number | null = null;
  tax: number | null = null;
  tips: number | null = null;
  /** What the card has cost more, for the part that goes back. */
  surcharge: number | null = null; // assumed
  /** What food benefits have paid of it: only their card may get that back. */
  benefitsDue: number | null = null; // assumed
  /** What was bought on credit and not paid yet: it comes off that. */
  creditDue: number | null = null; // assumed
  products: OrderRefundProduct[] | null = null;
  serviceItems: OrderRefundServiceItem[] | null = null;
  /** The payments made to give the money back. */
  transactions: Transaction[] | null = null;
  requestUser: User | null = null;
  requestCustomer: Customer | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;

  /** A canceled refund gives its lines free to be refunded again. */
  isActive() {
    return this.status !== OrderRefundStatus.CANCELED;
  }

  getTotal() {
    return sumOf([this.subtotal, this.tax, this.tips, this.surcharge], amount => amount);
  }

  /** What the customer has got back; a list of refunds comes without its payments. */
  getRefunded() {
    if (this.status === OrderRefundStatus.COMPLETED) return this.getTotal();
    return sumOf((this.transactions ?? []).filter(isPaidBack), payment => payment.amount);
  }

  getOutstanding() {
    return this.isActive() ? Math.max(0, roundToTwoDecimals(this.getTotal() - this.getRefunded())) : 0;
  }

  /** What that payment can take back; without one, what can go out of the drawer. */
  getOutstandingFor(payment: Transaction | null) {
    const benefits = Math.min(toAmount(this.benefitsDue), this.getOutstanding());
    if (payment?.hasFoodBenefits()) return benefits;
    const credit = payment?.isOnCredit() ? 0 : toAmount(this.creditDue);
    return Math.max(0, roundToTwoDecimals(this.getOutstanding() - benefits - credit));
  }

  hasOutstanding() {
    return this.getOutstanding() > 0;
  }

  /** Once money has gone back, it can only be completed. */
  isCancellable() {
    return this.isActive() && this.status !== OrderRefundStatus.COMPLETED && this.getRefunded() === 0;
  }
}

const isPaidBack = (payment: Transaction) =>
  (payment.type === TransactionType.REFUND || payment.type === TransactionType.PARTIAL_REFUND) &&
  payment.status === TransactionStatus.COMPLETED &&
  !payment.isUndone();
