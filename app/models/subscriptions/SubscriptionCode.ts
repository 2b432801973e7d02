/*
 * Covers admission by code: the code itself, and the answer to showing a code or card. A code
 * belongs to a membership and can name the one person or vehicle in it that it is for. The answer
 * carries the code or the card, along with the memberships and customers found, whose lists stay
 * arrays whatever the input held.
 */
import { Customer } from '../customers/Customer';
import { PlatformCard } from '../loyalty/PlatformCard';
import { Model, twinOf } from '../Model';
import { SubscriptionSubscriber, SubscriptionSubscriberDetail } from './SubscriptionSubscriber';

/** Lets one member in, once. */
export class SubscriptionCode extends Model {
  static override nested = {
    subscriptionSubscriber: () => SubscriptionSubscriber,
    subscriptionSubscriberDetail: () => SubscriptionSubscriberDetail,
  };
  static override dates = ['expiresAt', 'usedAt', 'createdAt'];
  id: number | null = null;
  subscriptionSubscriberId: number | null = null;
  /**
   * Narrows the code to one person or vehicle of the membership; the record itself goes into
   * `subscriptionSubscriberDetail`.
   */
  subscriptionSubscriberDetailId: number | null = null;
  /** To type. */
  code: string | null = null;
  /** To scan. */
  barcode: string | null = null;
  expiresAt: Date | null = null;
  usedAt: Date | null = null;
  createdAt: Date | null = null;
  subscriptionSubscriber: SubscriptionSubscriber | null = null;
  subscriptionSubscriberDetail: SubscriptionSubscriberDetail | null = null;

  getSerialized() {
    return new SubscriptionCodeSerialized(JSON.stringify(this));
  }
}
export class SubscriptionCodeSerialized extends twinOf(() => SubscriptionCode) {}

/** What a code or card that somebody showed stands for. */
export class MembershipVerificationResult extends Model {
  static override nested = {
    subscriptionCode: () => SubscriptionCode,
    card: () => PlatformCard,
    memberships: () => SubscriptionSubscriber,
    customers: () => Customer,
  };
  /** "subscription-code" for the code of a membership. */
  type: string | null = null;
  subscriptionCode: SubscriptionCode | null = null;
  card: PlatformCard | null = null;
  memberships: SubscriptionSubscriber[] = [];
  /** Those who are known by it, members or not. */
  customers: Customer[] = [];

  /**
   * Input such as `memberships: {}` would otherwise leave an object where callers loop, and `map`
   * would fail on it. Whatever is not an array becomes an empty one; an array stays as it is.
   */
  protected override normalize() {
    if (!Array.isArray(this.memberships)) this.memberships = [];
    if (!Array.isArray(this.customers)) this.customers = [];
  }
}
