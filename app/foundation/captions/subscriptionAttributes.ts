/*
 * Captions what a subscription goes through: the subscriber's status, the entries of its activity,
 * the state of a recovery and how often it is paid. The first three are tables that give text,
 * color and icon together. The frequency needs words only, so it uses a plain caption table, and a
 * function around it makes a readable name out of a value that the table lacks.
 */
import { SubscriptionFrequency } from '@/models/subscriptions/Subscription';
import { SubscriptionActivityType } from '@/models/subscriptions/SubscriptionActivity';
import { SubscriptionRecoveryStatus } from '@/models/subscriptions/SubscriptionRecovery';
import { SubscriptionSubscriberStatus } from '@/models/subscriptions/SubscriptionSubscriber';
import { capitalize } from '../format/names';
import { subscriptions } from '../texts/subscriptions';
import { captionsOf, type Value } from './displayAttributes';

/**
 * attributes builds lookups of text, color and icon, captions builds lookups of text alone; both
 * take their keys from the subscription texts.
 */
const { attributes, captions } = captionsOf(subscriptions);

/**
 * Processing is shown in positive and active in positiveDark, so a subscription that is still
 * being set up is told from a running one by shade as well as by icon.
 */
export const getSubscriptionStatusAttributes = attributes(() => ({
  [SubscriptionSubscriberStatus.PROCESSING]: ['subscriptions_status_progress', 'positive', 'progress-wrench'],
  [SubscriptionSubscriberStatus.ACTIVE]: ['subscriptions_status_active', 'positiveDark', 'check-circle'],
  [SubscriptionSubscriberStatus.CANCELED]: ['subscriptions_status_canceled', 'aux07', 'cancel'],
  [SubscriptionSubscriberStatus.MARKED_CANCELLATION]: [
    'subscriptions_status_marked_payment',
    'aux05',
    'check-decagram',
  ],
  [SubscriptionSubscriberStatus.PAYMENT_FAILED]: ['subscriptions_status_payment_failed', 'aux02', 'alert-box'],
  [SubscriptionSubscriberStatus.PENDING_PAYMENT]: ['subscriptions_status_pending_payment', 'aux03', 'credit-card'],
}));

export const getSubscriptionActivityTypeAttributes = attributes(() => ({
  [SubscriptionActivityType.SUBSCRIBED]: ['subscriptions_activity_subscribed', 'positive', 'progress-wrench'],
  [SubscriptionActivityType.USED]: ['subscriptions_activity_used', 'aux06', 'credit-card'],
  [SubscriptionActivityType.PAID]: ['subscriptions_activity_paid', 'positiveDark', 'check'],
  [SubscriptionActivityType.CANCELED]: ['subscriptions_activity_canceled', 'aux07', 'close'],
  [SubscriptionActivityType.UPDATED]: ['subscriptions_activity_updated', 'aux05', 'pencil'],
}));

/**
 * A recovery has no icon, so color and text alone carry the difference between its three states.
 */
export const getSubscriptionRecoveryStatusAttributes = attributes(() => ({
  [SubscriptionRecoveryStatus.REQUESTED]: ['subscriptions_recovery_status_requested', 'aux06', null],
  [SubscriptionRecoveryStatus.APPROVED]: ['subscriptions_recovery_status_approved', 'positive', null],
  [SubscriptionRecoveryStatus.DECLINED]: ['subscriptions_recovery_status_declined', 'destructive', null],
}));

/**
 * A frequency without an entry yields an empty result, and getPrettySubscriptionFrequency then
 * works from the raw value: "every-two-weeks" becomes "every two weeks" before it is capitalized.
 * A missing frequency is turned into an empty string first, because replaceAll cannot be called on
 * null.
 */
const frequencyCaption = captions(() => ({
  [SubscriptionFrequency.WEEKLY]: 'subscriptions_frequency_weekly',
  [SubscriptionFrequency.MONTHLY]: 'subscriptions_frequency_monthly',
  [SubscriptionFrequency.QUARTERLY]: 'subscriptions_frequency_quarterly',
  [SubscriptionFrequency.YEARLY]: 'subscriptions_frequency_yearly',
}));
/** How often a plan is paid; what only a newer server knows shows its own name. */
export const getPrettySubscriptionFrequency = (frequency: Value) =>
  frequencyCaption(frequency) || capitalize((frequency ?? '').replaceAll('-', ' '));
