import { User } from '../accounts/User';
import { Customer } from '../customers/Customer';
import { Model, type OneOf, twinOf } from '../Model';
import { PaymentMethod } from '../payments/PaymentMethod';
import type { Currency } from '../places/Currency';
import { Subscription } from './Subscription';

export const SubscriptionSubscriberStatus = {
  PROCESSING: 'processing', // assumed
  ACTIVE: 'active', // assumed
  CANCELED: 'canceled', // assumed
  MARKED_CANCELLATION: 'marked-cancellation', // assumed
  PAYMENT_FAILED: 'payment-failed', // assumed
  PENDING_PAYMENT: 'pending-payment', // assumed
} as const;
export type SubscriptionSubscriberStatus = OneOf<typeof SubscriptionSubscriberStatus>;

/** A customer's membership of a plan. */
export class SubscriptionSubscriber extends Model {
  static override nested = {
    subscription: () => Subscription,
    user: () => User,
    requestCustomer: () => Customer,
    paymentMethod: () => PaymentMethod,
  };
  static override dates = ['startAt', 'endAt', 'nextPaymentAt'];

  id: number | null = null;
  code: string | null = null;
  status: SubscriptionSubscriberStatus | null = null;
  subscription: Subscription | null = null;
  userId: number | null = null;
  user: User | null = null;
  requestCustomerId: number | null = null;
  requestCustomer: Customer | null = null;
  paymentMethod: PaymentMethod | null = null;
  currency: Currency | null = null;
  startAt: Date | null = null;
  endAt: Date | null = null;
  nextPaymentAt: Date | null = null;

  getSerialized() {
    return new SubscriptionSubscriberSerialized(JSON.stringify(this));
  }
}
export class SubscriptionSubscriberSerialized extends twinOf(() => SubscriptionSubscriber) {}
