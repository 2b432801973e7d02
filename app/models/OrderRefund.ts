/*
 * Describes a refund as the server sends it, with its product lines, service lines and payments.
 * `OrderRefund` is the root: when it reads an answer, its `nested` turns the lines into the two
 * smaller classes and passes each its own part to read. Keys listed in a class's `dates` become
 * Dates at that level only. The amounts are taken over as they come, and no total is derived from
 * the lines.
 */
import type { Currency } from './Currency';
import { Customer } from './Customer';
import { Model, type OneOf } from './Model';
import { Transaction } from './Transaction';
import { User } from './User';

export const OrderRefundStatus = {
  COMPLETED: 'completed', // assumed
  PARTIAL: 'partial', // assumed
  FAILED: 'failed', // assumed
} as const;
export type OrderRefundStatus = OneOf<typeof OrderRefundStatus>;

/** Whether refunded goods go back to stock or are written off. */
export const RefundInventoryType = {
  RETURN: 'return',
  DAMAGE_LOSS: 'damage-loss',
} as const;
export type RefundInventoryType = OneOf<typeof RefundInventoryType>;

export class OrderRefundProduct extends Model {
  /**
   * Read by this class for its own keys; the `dates` of the enclosing refund do not reach down to
   * its lines.
   */
  static override dates = ['createdAt'];

  id: number | null = null;
  orderRefundId: number | null = null;
  /**
   * The refunded line is named by its id only, so its other details must be looked up in the
   * products of the order.
   */
  orderProductId: number | null = null;
  itemId: number | null = null;
  name: string | null = null;
  price: number | null = null;
  quantity: number | null = null;
  inventoryType: RefundInventoryType | null = null;
  taxRate: number | null = null;
  taxFixed: number | null = null;
  createdAt: Date | null = null;
}

/**
 * Differs from a product line in pointing to a service and one of its items, and in having no
 * `inventoryType`.
 */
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
}

/** Money given back for an order, possibly line by line, or for goods without a sale when `orderId` is empty. */
export class OrderRefund extends Model {
  /**
   * Without an entry here a list would still be copied, but as plain objects whose `createdAt`
   * stays text.
   */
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
  products: OrderRefundProduct[] | null = null;
  serviceItems: OrderRefundServiceItem[] | null = null;
  /** The payments made to give the money back. */
  transactions: Transaction[] | null = null;
  requestUser: User | null = null;
  requestCustomer: Customer | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
}
