/*
 * Carries a membership through what can happen to it after it exists, and brings in those that
 * began elsewhere. Methods that take both a user and a business build their address with atOwner,
 * those that act for a user alone with `at`. The request then goes out through ApiCore with a
 * reader for a model, a list, the totals or nothing. A recovery is created first, and its id is
 * what the later calls use to look at it, decline it or turn it into a membership. Nothing is kept
 * between calls.
 */
import { writeDay } from '@/foundation/format/readDate';
import type { Json } from '@/models/Model';
import { Coupon } from '@/models/prices/Coupon';
import { SubscriptionCode } from '@/models/subscriptions/SubscriptionCode';
import { SubscriptionRecovery } from '@/models/subscriptions/SubscriptionRecovery';
import { SubscriptionShare, type SubscriptionShareStatus } from '@/models/subscriptions/SubscriptionShare';
import {
  SubscriptionSubscriber,
  type SubscriptionSubscriberDetail,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, listOrNone, nothing, one, simple } from './core/answers';
import { memberRecord, membershipRecord } from './core/wire';
import { url } from './urls/subscriptionCodes';

/**
 * Built once when the module loads and shared by the two methods that read recoveries.
 */
const recoveries = list(SubscriptionRecovery, 'subscriptionsRecoveries');
const shares = list(SubscriptionShare, 'subscriptionsShares');

/**
 * Takes the amounts out by name and reads the coupons and the first payment from what is left. The
 * casts convert nothing, so a missing total stays undefined. Missing tax details become [], and an
 * empty firstPaymentAt becomes null instead of an invalid Date.
 */
const readTotals = ({ subtotal, discount, tax, total, taxDetails, ...answer }: Json) => ({
  subtotal: subtotal as number,
  discount: discount as number,
  tax: tax as number,
  total: total as number,
  taxDetails: (taxDetails ?? []) as Json[],
  relatedCoupons: listOrNone(Coupon, 'relatedCoupons')(answer),
  /** Sooner than the plan says for whoever has tried it before. */
  firstPaymentAt: answer.firstPaymentAt ? new Date(answer.firstPaymentAt as string) : null, // assumed
});

/** What becomes of a membership: taken over, changed, shared, ended. */
export class SubscriptionCodesApi extends ApiCore {
  // Memberships that began elsewhere -----------------------------------------------------------------------------------

  createSubscriptionRecovery(
    userId: Id,
    subscriptionId: Id,
    paymentMethodId: Id,
    reference: string | null,
    details: readonly SubscriptionSubscriberDetail[] | null,
  ) {
    // Null details are sent as an empty list; the others pass through memberRecord one by one.
    const body = { subscriptionId, paymentMethodId, reference, details: (details ?? []).map(memberRecord) };
    return this.post(at(url.SUBSCRIPTION_USER_RECOVERY, { userId }), body, one(SubscriptionRecovery));
  }

  retrieveCustomerSubscriptionRecovery(userId: Id) {
    // Asks by the user alone, while the pending ones below are asked for with a business as well.
    return this.get(at(url.SUBSCRIPTION_USER_RECOVERY_REQUESTED, { userId }), recoveries);
  }

  retrievePendingSubscriptionRecovery(userId: Id, businessId: Id) {
    return this.get(atOwner(url.SUBSCRIPTION_USER_RECOVERY_PENDING, { userId, businessId }), recoveries);
  }

  retrieveSubscriptionRecovery(userId: Id, businessId: Id, subscriptionRecoveryId: Id) {
    const address = atOwner(url.SUBSCRIPTION_USER_RECOVERY_DETAIL, { userId, businessId, subscriptionRecoveryId });
    return this.get(address, one(SubscriptionRecovery));
  }

  declineSubscriptionRecovery(userId: Id, businessId: Id, subscriptionRecoveryId: Id) {
    const address = atOwner(url.SUBSCRIPTION_USER_RECOVERY_DECLINE, { userId, businessId, subscriptionRecoveryId });
    // The address already says which recovery is declined, so the body is empty.
    return this.post(address, {}, nothing);
  }

  createSubscriptionFromRecovery(
    userId: Id,
    businessId: Id,
    subscriptionRecoveryId: Id,
    amount: number,
    nextPaymentAt: Date,
  ) {
    const address = atOwner(url.SUBSCRIPTION_USER_RECOVERY_SUBSCRIPTION, {
      userId,
      businessId,
      subscriptionRecoveryId,
    });
    // The answer is read as a SubscriptionSubscriber, no longer as a recovery: from here on the
    // membership is handled by its own id.
    return this.post(address, { amount, nextPaymentAt }, one(SubscriptionSubscriber));
  }

  // Changes and payments -----------------------------------------------------------------------------------------------

  updateSubscriptionSubscriber(
    userId: Id,
    businessId: Id,
    subscriptionSubscriberId: Id,
    amount: number | null,
    nextPaymentAt: Date | null,
    requestCustomerId: Id,
  ) {
    const address = atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_UPDATE, { userId, businessId, subscriptionSubscriberId });
    // All three values are put into the body, null ones included; nothing is filtered out here.
    return this.put(address, { amount, nextPaymentAt, requestCustomerId }, one(SubscriptionSubscriber));
  }

  /** For a membership whose car is gone. */
  giveSubscriptionVehicle(userId: Id, businessId: Id, subscriptionSubscriberId: Id, vehicleId: Id) {
    const address = atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_UPDATE, { userId, businessId, subscriptionSubscriberId });
    // Uses the same address as the update above but names only the vehicle, so price, date and
    // customer are not mentioned in the request.
    return this.put(address, { vehicleId }, one(SubscriptionSubscriber)); // assumed
  }

  /** Until that day it gives nothing, and lasts as much longer. */
  pauseSubscriptionSubscriber(userId: Id, businessId: Id, subscriptionSubscriberId: Id, until: Date) {
    const address = atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_PAUSE, { userId, businessId, subscriptionSubscriberId });
    // The body gets the day that writeDay makes of the Date, not the Date itself as in
    // updateSubscriptionSubscriber.
    return this.put(address, { until: writeDay(until) }, one(SubscriptionSubscriber));
  }

  /** Ends a pause, or takes an end back that is still to come. */
  resumeSubscriptionSubscriber(userId: Id, businessId: Id, subscriptionSubscriberId: Id) {
    const address = atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_RESUME, { userId, businessId, subscriptionSubscriberId });
    // One request serves both cases, with an empty body: the caller does not say whether a pause
    // or a coming end is meant.
    return this.put(address, {}, one(SubscriptionSubscriber));
  }

  updateUserSubscriptionPaymentMethod(userId: Id, subscriptionSubscriberId: Id, paymentMethodId: Id = null) {
    const address = at(url.SUBSCRIPTION_USER_UPDATE_PAYMENT_METHOD, { userId, subscriptionSubscriberId });
    // Left out, the id becomes null and not undefined. That matters because JSON keeps a null but
    // drops an undefined value, and the key would be gone.
    return this.put(address, { paymentMethodId }, nothing);
  }

  /** Tries the member's card once more. */
  requestSubscriptionPayment(userId: Id, subscriptionSubscriberId: Id) {
    // The answer is not read into a model, so whoever needs the state of the membership afterwards
    // has to fetch it.
    return this.post(at(url.SUBSCRIPTION_USER_REQUEST_PAYMENT, { userId, subscriptionSubscriberId }), {}, nothing);
  }

  /** What the membership would cost, with these coupons and at this price. */
  retrieveSubscriptionTotals(
    userId: Id,
    subscriptionId: Id,
    subscriber: SubscriptionSubscriber,
    coupons: readonly Coupon[] | null,
    amount?: number | null,
  ) {
    // Number.isFinite lets 0 through as a real price and leaves out null, undefined and NaN: an
    // amount of 0 adds { amount: 0 }, null adds nothing. Spread last, the amount wins over one of
    // the same name in the membership record.
    const body = { ...membershipRecord(subscriber, coupons), ...(Number.isFinite(amount) ? { amount } : {}) };
    return this.post(at(url.SUBSCRIPTION_USER_SUBSCRIBE_PREVIEW, { userId, subscriptionId }), body, readTotals);
  }

  /** By the seller. */
  deleteSubscriptionSubscriber(userId: Id, businessId: Id, subscriptionSubscriberId: Id) {
    // Takes the business too, since a seller acts here; the member's own way below needs only the
    // user.
    const address = atOwner(url.SUBSCRIPTION_USER_SUBSCRIBER_DELETE, { userId, businessId, subscriptionSubscriberId });
    return this.delete(address, simple);
  }

  /** By the member. */
  cancelSubscriptionSubscriber(userId: Id, subscriptionSubscriberId: Id) {
    return this.delete(at(url.SUBSCRIPTION_USER_SUBSCRIBEB_CANCEL, { userId, subscriptionSubscriberId }), simple);
  }

  // Codes and shares ---------------------------------------------------------------------------------------------------

  /** Lets this person or vehicle in, once. */
  generateSubscriptionCode(userId: Id, subscriptionSubscriberId: Id, subscriptionSubscriberDetailId: Id) {
    const address = at(url.SUBSCRIPTION_USER_SUBSCRIBER_CODE, { userId, subscriptionSubscriberId });
    // The address names the membership and the body the one person or vehicle in it, as a
    // membership can list several.
    return this.post(address, { subscriptionSubscriberDetailId }, one(SubscriptionCode));
  }

  generateSubscriptionShareCode(userId: Id, subscriptionSubscriberId: Id) {
    const address = at(url.SUBSCRIPTION_SHARE_GENERATE, { userId, subscriptionSubscriberId });
    // Nothing is sent about the receiver; the share is known by its code until someone confirms
    // it.
    return this.post(address, {}, one(SubscriptionShare));
  }

  updateSubscriptionShareCode(userId: Id, subscriptionSubscriberId: Id, shareId: Id, status: SubscriptionShareStatus) {
    const address = at(url.SUBSCRIPTION_SHARE_UPDATE, { userId, subscriptionSubscriberId, shareId });
    // Only the status is sent, so this call cannot move a share to another membership.
    return this.put(address, { status }, one(SubscriptionShare));
  }

  retrieveSubscriptionShares(userId: Id, subscriptionSubscriberId: Id) {
    // These are the shares of one membership, while retrieveSubscriptionSubscriberShared asks by
    // the user alone. Both use the same reader.
    return this.get(at(url.SUBSCRIPTION_SHARE_RETRIEVE, { userId, subscriptionSubscriberId }), shares);
  }

  /** Joins the membership that the code was made for. */
  subscriptionShareConfirmCode(userId: Id, code: string) {
    // No membership id is passed, so the code alone has to tell the server which membership is
    // meant.
    return this.post(at(url.SUBSCRIPTION_SHARE_CONFIRM, { userId }), { code }, one(SubscriptionShare));
  }

  retrieveSubscriptionSubscriberShared(userId: Id) {
    return this.get(at(url.SUBSCRIPTION_SHARE_SUBSCRIBED, { userId }), shares);
  }
}
