import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { formatAmount } from '@/foundation/format/money';
import { User } from '../accounts/User';
import { toAmount } from '../amounts';
import { Customer } from '../customers/Customer';
import { hasSeenCar } from '../customers/plates';
import { UserVehicle } from '../customers/UserVehicle';
import { type Json, Model, type OneOf, twinOf } from '../Model';
import { PaymentMethod } from '../payments/PaymentMethod';
import type { Currency } from '../places/Currency';
import { Subscription } from './Subscription';

/** In the order in which lists count them. */
export const SubscriptionSubscriberStatus = {
  ACTIVE: 'active', // assumed
  PENDING_PAYMENT: 'pending-payment', // assumed
  PROCESSING: 'processing', // assumed
  PAYMENT_FAILED: 'payment-failed', // assumed
  /** It ends with its period. */
  MARKED_CANCELLATION: 'marked-cancellation', // assumed
  CANCELED: 'canceled', // assumed
} as const;
export type SubscriptionSubscriberStatus = OneOf<typeof SubscriptionSubscriberStatus>;

/** Whoever has one of these is a member still. */
export const HELD_STATUSES = Object.values(SubscriptionSubscriberStatus).filter(
  one => one !== SubscriptionSubscriberStatus.CANCELED,
);

/** A customer's membership of a plan. */
export class SubscriptionSubscriber extends Model {
  static override nested = {
    subscription: () => Subscription,
    user: () => User,
    requestCustomer: () => Customer,
    paymentMethod: () => PaymentMethod,
    details: () => SubscriptionSubscriberDetail,
  };
  static override dates = ['startAt', 'endAt', 'nextPaymentAt', 'pausedUntil'];

  id: number | null = null;
  /** The last part of its public link. */
  code: string | null = null;
  status: SubscriptionSubscriberStatus | null = null;
  subscription: Subscription | null = null;
  userId: number | null = null;
  user: User | null = null;
  requestCustomerId: number | null = null;
  requestCustomer: Customer | null = null;
  paymentMethodId: number | null = null;
  paymentMethod: PaymentMethod | null = null;
  /** For one period, where it is not the plan's price. */
  amount: number | null = null; // assumed
  currency: Currency | null = null;
  startAt: Date | null = null;
  endAt: Date | null = null;
  nextPaymentAt: Date | null = null;
  /** Until then it gives nothing. */
  pausedUntil: Date | null = null; // assumed
  details: SubscriptionSubscriberDetail[] | null = null;
  /** Uses in this period, and today. */
  usedPeriod: number | null = null;
  usedToday: number | null = null;

  /** What a period costs this member. */
  getPrice() {
    return toAmount(this.amount ?? this.subscription?.price);
  }

  getAmount() {
    return formatAmount(this.currency ?? this.subscription?.currency, this.getPrice());
  }

  isPaused() {
    return !!this.pausedUntil && this.pausedUntil > new Date();
  }

  /** Its next period has begun, and nobody has paid for it yet. */
  isOwed() {
    const { PENDING_PAYMENT, PAYMENT_FAILED } = SubscriptionSubscriberStatus;
    return this.status === PENDING_PAYMENT || this.status === PAYMENT_FAILED;
  }

  /** It has taken the place of another one, which runs out first. */
  isToCome() {
    return !!this.startAt && this.startAt > new Date();
  }

  /**
   * From when on another one that takes its place is to be paid: what was left when a pause began counts, and no more.
   * Null while a payment is due.
   */
  getPaidUntil() {
    const { startAt, nextPaymentAt, pausedUntil } = this;
    if (!nextPaymentAt || this.isOwed()) return null;
    if (this.isToCome()) return startAt;
    return this.isPaused() ? new Date(+nextPaymentAt - +pausedUntil! + Date.now()) : nextPaymentAt;
  }

  /** Nothing that it gives is left today. */
  isUsedUp() {
    const items = this.subscription?.items ?? [];
    return items.length > 0 && items.every(({ remainingToday }) => remainingToday === 0);
  }

  hasPaymentMethod() {
    return this.paymentMethod !== null;
  }

  getVehicles() {
    if (this.subscription?.vehicleRequired !== true) return [];
    return (this.details ?? []).flatMap(({ userVehicle }) => (userVehicle?.id ? [userVehicle] : []));
  }

  /** Another car has been seen than those that it is for. */
  isForOtherCar(seen: readonly Json[]) {
    return this.subscription?.vehicleRequired === true && hasSeenCar(this.getVehicles(), seen) === false;
  }

  /** Its car was deleted, or there was none before the plan asked for one. */
  lacksVehicle() {
    const details = this.details ?? [];
    const hasAll = details.length > 0 && details.every(({ userVehicle }) => userVehicle?.id);
    return this.subscription?.vehicleRequired === true && !hasAll;
  }

  generateQuickLookLink() {
    return `${DeveloperConstants.TANDREL_SHOP}/memberships/${encodeURIComponent(this.code ?? '')}`; // assumed
  }

  getSerialized() {
    return new SubscriptionSubscriberSerialized(JSON.stringify(this));
  }
}
export class SubscriptionSubscriberSerialized extends twinOf(() => SubscriptionSubscriber) {}

/**
 * Which one somebody comes with, however she was found: the one that gives her something now, rather than one that is used
 * up; else the one whose fee is due, which the sale then charges. One that is paused says why she pays what others do.
 */
export function pickMembership(found: SubscriptionSubscriber[]): SubscriptionSubscriber | null {
  const rank = (one: SubscriptionSubscriber) => (one.isPaused() ? 3 : one.isOwed() ? 2 : one.isUsedUp() ? 1 : 0);
  return found.toSorted((one, other) => rank(one) - rank(other))[0] ?? null;
}

/** One member of a membership: a person or a vehicle. */
export class SubscriptionSubscriberDetail extends Model {
  static override nested = { userVehicle: () => UserVehicle, user: () => User };
  static override dates = ['createdAt'];
  id: number | null = null;
  subscriptionSubscriberId: number | null = null;
  userId: number | null = null;
  vehicleId: number | null = null;
  userVehicle: UserVehicle | null = null;
  user: User | null = null;
  /** Who serves the member, and on which terminal. */
  assignedUserId: number | null = null;
  assignedBusinessId: number | null = null;
  terminalId: number | null = null;
  createdAt: Date | null = null;
}

/**
 * The memberships that somebody holds with a professional or a business. A user keeps them as they came, since signing
 * in needs no plans.
 */
export const getSubscriptionSubscribers = (user: User, professionalId: number | null, businessId: number | null) =>
  (user.subscriptionSubscribers ?? [])
    .filter(
      ({ subscription }) =>
        subscription &&
        ((professionalId && subscription.userId === professionalId) ||
          (businessId && subscription.businessId === businessId)),
    )
    .map(membership => new SubscriptionSubscriber().deserialize(membership));
