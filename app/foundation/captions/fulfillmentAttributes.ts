/*
 * Turns the plain string values of fulfillment and of its schedule into captions, and the former
 * into colours and icons too. The two lookups are separate, each with its own fallback: a missing
 * or unlisted status reads as pending, a missing or unlisted schedule as unscheduled.
 */
import { fulfillment } from '@/foundation/texts/fulfillment';
import { captionsOf } from './displayAttributes';

const { attributes, captions } = captionsOf(fulfillment);

/**
 * One row for both "fulfilled" and "completed", so the two can't drift apart; a change here shows
 * for both.
 */
const done = ['fulfillment_status_fulfilled', 'positiveDark', 'check', 'textOnDark'] as const;

/** How goods and deliveries stand: both share these values. */
export const statusAttributes = attributes(
  () => ({
    'in-progress': ['fulfillment_status_in_progress', 'primaryAccent', 'progress-clock', 'textOnDark'],
    'partially-fulfilled': ['fulfillment_status_partial', 'positive', 'circle-slice-4', 'textOnDark'],
    'on-hold': ['fulfillment_status_on_hold', 'destructive', 'pause-circle-outline', 'textOnDark'],
    fulfilled: done,
    completed: done,
    canceled: ['fulfillment_status_canceled', 'destructive', 'close', 'textOnDark'],
    ready: ['fulfillment_status_ready', 'positive', 'check', 'textOnDark'],
    'out-for-delivery': ['fulfillment_status_out', 'primaryAccent', 'progress-clock', 'textOnDark'],
    delivered: ['fulfillment_status_delivered', 'positive', 'check', 'textOnDark'],
    'picked-up': ['fulfillment_status_picked_up', 'positive', 'check', 'textOnDark'],
    failed: ['fulfillment_status_failed', 'destructive', 'close', 'textOnDark'],
  }),
  ['fulfillment_status_pending', 'thirdAccent', 'clock-outline', 'textOnDark'],
);

/**
 * Goes through the same table as the full look, so a label and its badge agree. It also resolves
 * colours, which are then discarded.
 */
export const fulfillmentStatusLabel = (status: string | null | undefined) => statusAttributes(status).text;

/** How an order stands against the time that was promised. */
export const fulfillmentScheduleLabel = captions(
  () => ({
    'on-schedule': 'fulfillment_schedule_on_schedule',
    'due-today': 'fulfillment_schedule_due_today',
    overdue: 'fulfillment_schedule_overdue',
    'completed-on-time': 'fulfillment_schedule_on_time',
    'completed-late': 'fulfillment_schedule_late',
  }),
  'fulfillment_schedule_unscheduled',
);
