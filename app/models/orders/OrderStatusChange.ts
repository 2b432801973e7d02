/*
 * Holds two separate histories of an order, one for its status and one for its payment status,
 * where each entry ties a value to an order, a user and a moment.
 */
import { Model } from '../Model';
import type { OrderPaymentStatus, OrderStatus } from './Order';

export class OrderStatusChange extends Model {
  static override dates = ['createdAt'];

  id: number | null = null;
  orderId: number | null = null;
  userId: number | null = null;
  orderStatus: OrderStatus | null = null;
  createdAt: Date | null = null;
}

export class OrderPaymentChange extends Model {
  static override dates = ['createdAt'];

  id: number | null = null;
  orderId: number | null = null;
  userId: number | null = null;
  paymentStatus: OrderPaymentStatus | null = null;
  createdAt: Date | null = null;
}
