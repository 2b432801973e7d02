/*
 * Turns calls about membership plans, their members and their activities into requests, and reads
 * the answers into models. A method fills an address template from `url` with `atOwner` or `at`,
 * gives it to a verb inherited from `ApiCore`, with a body where something is written, and adds a
 * reader that decides what the caller receives. Plans go out through `planRecord` on creation and
 * on update alike, so both send the same fields. The class has no fields of its own, and its
 * methods share nothing but the readers and record builders above it.
 */
import { writeDay } from '@/foundation/format/readDate';
import { buildQueryString } from '@/foundation/requests';
import type { Coupon } from '@/models/prices/Coupon';
import { Subscription, type SubscriptionItem, type SubscriptionSpecial } from '@/models/subscriptions/Subscription';
import { SubscriptionActivity } from '@/models/subscriptions/SubscriptionActivity';
import { MembershipVerificationResult, SubscriptionCode } from '@/models/subscriptions/SubscriptionCode';
import {
  SubscriptionSubscriber,
  type SubscriptionSubscriberDetail,
  type SubscriptionSubscriberStatus,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { at, atOwner, joinQuery } from './core/address';
import { list, one } from './core/answers';
import { memberRecord, membershipRecord, pick } from './core/wire';
import { url } from './urls/subscriptions';

/** A customer whom somebody of the team makes a member. */
interface Enrolment {
  /**
   * Goes into the body with the rest of the enrolment, whereas the plan's id goes into the
   * address.
   */
  requestCustomerId: Id;
  /** Where it is not the plan's price. */
  amount?: number;
  /**
   * Passed on as a `Date`; the day format that `specialRecord` uses for its dates is not applied
   * to it.
   */
  nextPaymentAt?: Date;
  /**
   * Required, though it may be empty. Each entry passes through `memberRecord` before it is sent.
   */
  details: SubscriptionSubscriberDetail[];
  /** It is meant, although she has this plan already. */
  forceDuplicate: boolean;
  /** A membership that ends as this one begins. Its card pays this one, too. */
  replacedId?: Id; // assumed
}

/**
 * Built once and shared by the three methods that retrieve lists of plans, so a change here
 * reaches all three.
 */
const plans = list(Subscription, 'subscriptions');
/**
 * Serves the team's searches and a customer's own memberships alike.
 */
const subscribers = list(SubscriptionSubscriber, 'subscriptionsSubscribers');
const activities = list(SubscriptionActivity, 'subscriptionsActivities');

/**
 * Names its fields one by one, so whatever else an item carries stays out of the request. A
 * missing `value` is sent as 0. `dailyChoice` becomes a real boolean: 1, '1' and true give true,
 * while 0, null, undefined and even 2 give false.
 */
const itemRecord = ({ itemId, quantity, rate, value, maxDailyUse, dailyChoice }: SubscriptionItem) => ({
  itemId,
  quantity,
  rate,
  value: value ?? 0,
  maxDailyUse,
  dailyChoice: Number(dailyChoice) === 1,
});

/**
 * The two dates are kept out of `pick` because they must pass through `writeDay` first. A new
 * field of a special is not sent until it is named here.
 */
const specialRecord = (special: SubscriptionSpecial) => ({
  ...pick(
    special,
    'id',
    'name',
    'rate',
    'value',
    'days',
    'dayStartHour',
    'dayEndHour',
    'scheduled',
    'followingPeriods',
  ),
  startedAt: writeDay(special.startedAt),
  endedAt: writeDay(special.endedAt),
});

/**
 * Tax and tag ids come from the caller and not from the plan, so they have to be handed over on
 * each save. Missing `items` or `specials` are sent as empty lists and not left out. The plan's
 * own id is not part of the record.
 */
const planRecord = (plan: Subscription, subscriptionTaxIds: number[], subscriptionTagIds: number[]) => ({
  ...pick(plan, 'name', 'reference', 'description', 'price', 'groupPrice', 'type', 'frequency', 'trialDays'),
  ...pick(plan, 'maxUse', 'maxDailyUse', 'allowedTaxes', 'vehicleRequired'),
  items: (plan.items ?? []).map(itemRecord),
  specials: (plan.specials ?? []).map(specialRecord),
  subscriptionTaxIds,
  subscriptionTagIds,
});

/** The membership plans that a professional or a business sells, and who holds them. */
export class SubscriptionsApi extends ApiCore {
  /**
   * Both ids are handed to `atOwner`; this class does not choose between them.
   */
  retrieveSubscriptions(userId: Id, businessId: Id) {
    return this.get(atOwner(url.SUBSCRIPTION_USER_RETRIEVE, { userId, businessId }), plans);
  }

  /** With those that are sold no more, and that somebody still has. */
  retrieveSubscriptionsHeld(userId: Id, businessId: Id) {
    // The address is taken apart because the extra parameter belongs to `url` alone; `shown` goes
    // on just as `atOwner` made it.
    const { url: plain, shown } = atOwner(url.SUBSCRIPTION_USER_RETRIEVE, { userId, businessId });
    return this.get({ url: joinQuery(plain, 'held=true'), shown }, plans); // assumed
  }

  /**
   * Takes codes in place of ids, yet reads the answer as `retrieveSubscriptions` does.
   */
  retrieveSubscriptionsPublic(userCode: Code, businessCode: Code) {
    return this.get(atOwner(url.SUBSCRIPTION_USER_RETRIEVE_PUBLIC, { userCode, businessCode }), plans);
  }

  retrieveSubscription(userId: Id, businessId: Id, subscriptionId: Id) {
    return this.get(atOwner(url.SUBSCRIPTION_USER_GET, { userId, businessId, subscriptionId }), one(Subscription));
  }

  /**
   * Leaving out the tags sends an empty list. The default steps in for undefined only.
   */
  createSubscription(
    userId: Id,
    businessId: Id,
    plan: Subscription,
    subscriptionTaxIds: number[],
    subscriptionTagIds: number[] = [],
  ) {
    const address = atOwner(url.SUBSCRIPTION_USER_CREATE, { userId, businessId });
    return this.post(address, planRecord(plan, subscriptionTaxIds, subscriptionTagIds), one(Subscription));
  }

  /**
   * The plan to change is named by `subscriptionId`; an id inside `plan` is ignored. The body is
   * the same full record as on creation, so pass the whole plan with all its taxes and tags:
   * leaving out the tags sends an empty list here, too.
   */
  updateSubscription(
    userId: Id,
    businessId: Id,
    subscriptionId: Id,
    plan: Subscription,
    subscriptionTaxIds: number[],
    subscriptionTagIds: number[] = [],
  ) {
    const address = atOwner(url.SUBSCRIPTION_USER_UPDATE, { userId, businessId, subscriptionId });
    return this.put(address, planRecord(plan, subscriptionTaxIds, subscriptionTagIds), one(Subscription));
  }

  /**
   * The answer is read as a plan, so the caller gets a `Subscription` back and not a bare
   * confirmation.
   */
  deleteSubscription(userId: Id, businessId: Id, subscriptionId: Id) {
    return this.delete(
      atOwner(url.SUBSCRIPTION_USER_DELETE, { userId, businessId, subscriptionId }),
      one(Subscription),
    );
  }

  /** What has happened to memberships: of one customer, or of all. */
  retrieveSubscriptionsActivities(userId: Id, businessId: Id, from: number, limit: number, requestCustomerId?: Id) {
    // Without a customer the template still gets a value under this name, an empty text. `??` does
    // this for null and undefined only.
    const values = { userId, businessId, from, limit, requestCustomerId: requestCustomerId ?? '' };
    return this.get(atOwner(url.SUBSCRIPTION_USER_ACTIVITIES, values), activities);
  }

  // Members ------------------------------------------------------------------------------------------------------------

  retrieveSubscriptionsSubscribers(
    userId: Id,
    businessId: Id,
    from: number,
    limit: number,
    statuses: readonly SubscriptionSubscriberStatus[],
  ) {
    // `join()` without an argument puts commas between the statuses, so two of them become one
    // text such as `A,B`. An empty list gives an empty text.
    const values = { userId, businessId, from, limit, statuses: statuses.join() };
    return this.get(atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_RETRIEVE, values), subscribers);
  }

  /**
   * The filters become one query string, which fills the `query` place of the template. There is a
   * single owner here, so `at` is enough; the business has its own method and address below.
   */
  advancedSearchUserSubscriptionSubscribers(userId: Id, filters: object) {
    const values = { userId, query: buildQueryString(filters) };
    return this.get(at(url.SUBSCRIPTION_USER_SUBSCRIBER_ADVANCED_SEARCH, values), subscribers);
  }

  advancedSearchBusinessSubscriptionSubscribers(businessId: Id, filters: object) {
    const values = { businessId, query: buildQueryString(filters) };
    return this.get(at(url.SUBSCRIPTION_BUSINESS_SUBSCRIBER_ADVANCED_SEARCH, values), subscribers);
  }

  /** How many there are in each status. */
  retrieveSubscriptionsCount(
    userId: Id,
    businessId: Id,
  ): Promise<{ status: SubscriptionSubscriberStatus; quantity: number }[]> {
    const address = atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_COUNT, { userId, businessId });
    // The rows are handed on as plain objects, without a model. An answer without counts gives an
    // empty list, so callers can loop over it at once.
    return this.get(address, body => body?.subscriptionCounts ?? []);
  }

  retrieveSubscriptionSubscriber(userId: Id, businessId: Id, subscriptionSubscriberId: Id) {
    const address = atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_GET, { userId, businessId, subscriptionSubscriberId });
    return this.get(address, one(SubscriptionSubscriber));
  }

  retrieveSubscriptionSubscriberActivities(userId: Id, businessId: Id) {
    return this.get(atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_ACTIVITY, { userId, businessId }), activities);
  }

  /** Lets a member in by the code that she shows. */
  verifySubscriptionSubscriber(userId: Id, businessId: Id, code: string | null, barcode: string | null) {
    // Both values are sent as they come, null included; nothing here demands that one of them be
    // filled.
    const address = atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_VERIFY, { userId, businessId });
    return this.post(address, { code, barcode }, one(SubscriptionCode));
  }

  /** What the code or card belongs to. */
  verifyMembership(userId: Id, businessId: Id, code: string | null, barcode: string | null) {
    // Sends the same body as `verifySubscriptionSubscriber`, but to another address, and the
    // answer is read into another model. The two are not interchangeable.
    const address = atOwner(url.SUBSCRIPTION_USER_MEMBERSHIP_VERIFY, { userId, businessId });
    return this.post(address, { code, barcode }, one(MembershipVerificationResult));
  }

  createOperatorSubscriptionSubscriber(
    userId: Id,
    businessId: Id,
    subscriptionId: Id,
    { details, ...enrolment }: Enrolment,
  ) {
    // `details` was split off in the parameter list so that the converted entries take its place
    // in the body. The rest of the enrolment goes out unchanged, so a field added to `Enrolment`
    // is sent without further work here.
    const address = atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_OPERATOR_CREATE, { userId, businessId, subscriptionId });
    return this.post(address, { ...enrolment, details: details.map(memberRecord) }, one(SubscriptionSubscriber));
  }

  // One's own memberships ----------------------------------------------------------------------------------------------

  retrieveUserSubscribed(userId: Id, statuses: readonly SubscriptionSubscriberStatus[]) {
    // Starts from the person who holds the memberships, so no business is asked for. Statuses are
    // joined by commas as in `retrieveSubscriptionsSubscribers`.
    return this.get(at(url.SUBSCRIPTION_USER_SUBSCRIBED, { userId, statuses: statuses.join() }), subscribers);
  }

  retrieveSubscriptionSubscribed(userId: Id, subscriptionSubscriberId: Id) {
    const address = at(url.SUBSCRIPTION_USER_SUBSCRIBEB_GET, { userId, subscriptionSubscriberId });
    return this.get(address, one(SubscriptionSubscriber));
  }

  /**
   * The plan is named in the address; the member's data and the coupons, which may be null, are
   * put together by `membershipRecord`.
   */
  subscriptionSubscribe(
    userId: Id,
    subscriptionId: Id,
    subscriber: SubscriptionSubscriber,
    coupons: readonly Coupon[] | null,
    requestTaxReceipt: boolean,
  ) {
    // `requestTaxReceipt` stands after the spread, so the caller's choice would win over a field
    // of that name in the record.
    const body = { ...membershipRecord(subscriber, coupons), requestTaxReceipt };
    const address = at(url.SUBSCRIPTION_USER_SUBSCRIBE, { userId, subscriptionId });
    return this.post(address, body, one(SubscriptionSubscriber));
  }
}
