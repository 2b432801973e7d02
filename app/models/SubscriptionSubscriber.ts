/*
 * Ties a user or a requesting customer to a subscription, with the payment method and the dates
 * that go with it. A filled instance can be turned into a text-based twin through getSerialized.
 */
import type { Currency } from './Currency';
import { Customer } from './Customer';
import { Model, twinOf } from './Model';
import { PaymentMethod } from './PaymentMethod';
import { Subscription } from './Subscription';
import { User } from './User';

/** A customer's membership of a plan. */
export class SubscriptionSubscriber extends Model {
  /**
   * User imports this class in turn, so the classes stand behind functions and are looked up only
   * when called, not while the modules still load.
   */
  static override nested = {
    subscription: () => Subscription,
    user: () => User,
    requestCustomer: () => Customer,
    paymentMethod: () => PaymentMethod,
  };
  static override dates = ['startAt', 'endAt', 'nextPaymentAt'];

  id: number | null = null;
  code: string | null = null;
  status: string | null = null;
  subscription: Subscription | null = null;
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
