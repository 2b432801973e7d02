/*
 * Captions three kinds of status, for reservations of spaces, for event tickets and for events
 * themselves, and also the source of a reservation. A lookup table gives text, color and icon, and
 * a thin function around it fills the text when the value has no row. Ticket statuses have no such
 * function: there an unfamiliar value takes the whole pending row.
 */
import { EventReservationStatus } from '@/models/events/TandrelEventReservation';
import { ReservationSource, ReservationStatus } from '@/models/reservations/Reservation';
import { themeColors } from '../palette';
import { events } from '../texts/events';
import { textsOf } from '../texts/Localization';
import { reservations } from '../texts/reservations';
import { captionsOf, type Value } from './displayAttributes';

const { attributes } = captionsOf(events, reservations);
/**
 * Needed beside the tables because getEventStatusAttributes reads one text directly, outside any
 * row.
 */
const eventTexts = textsOf(events);

// Tables and other spaces ---------------------------------------------------------------------------------------------

const cancelled = ['reservations_status_cancelled', 'aux07', 'close'] as const;
/**
 * Both spellings of cancelled share one row. The fallback row has a null text on purpose: it
 * supplies color and icon, and the empty text lets getReservationStatusAttributes put the status
 * itself there.
 */
const statusAttributes = attributes(
  () => ({
    [ReservationStatus.PENDING]: ['reservations_status_pending', 'aux06', 'receipt'],
    [ReservationStatus.CONFIRMED]: ['reservations_status_confirmed', 'thirdAccent', 'calendar-clock'],
    [ReservationStatus.CHECKED_IN]: ['reservations_status_checked_in', 'positive', 'progress-wrench'],
    [ReservationStatus.COMPLETED]: ['reservations_status_completed', 'positiveDark', 'check'],
    [ReservationStatus.CANCELLED]: cancelled,
    canceled: cancelled,
    [ReservationStatus.NO_SHOW]: ['reservations_status_no_show', 'aux02', 'account-clock-outline'],
    [ReservationStatus.EXPIRED]: ['reservations_status_expired', 'destructiveDark', 'clock-alert-outline'],
  }),
  [null, 'aux07', 'help-circle-outline'],
);

/**
 * Only the text of these rows is used, so color and icon are null. There is no fallback row, and a
 * source such as "email" comes back without a text.
 */
const sourceAttributes = attributes(() => ({
  [ReservationSource.ONLINE]: ['reservations_source_online', null, null],
  [ReservationSource.PHONE]: ['reservations_source_phone', null, null],
  [ReservationSource.WALK_IN]: ['reservations_source_walk_in', null, null],
  [ReservationSource.STAFF]: ['reservations_source_staff', null, null],
}));

/** What a newer server sends shows its own name. */
export const getReservationStatusAttributes = (status: Value) => {
  const known = statusAttributes(status);
  // With || an empty status is treated like a missing one: "seated" shows "seated", while "" and
  // null show a dash. The text color is the same for every status.
  return { ...known, text: known.text || status || '—', textColor: themeColors.textOnDark };
};
export const reservationStatusLabel = (status: Value) => getReservationStatusAttributes(status).text;
/**
 * Same order as for statuses: known text, then the raw source, then a dash.
 */
export const reservationSourceLabel = (source: Value) => sourceAttributes(source).text || source || '—';

// Tickets for events --------------------------------------------------------------------------------------------------

const cancelledTickets = ['events_reservation_status_cancelled', 'aux07', 'close'] as const;
/**
 * An unfamiliar or missing status looks pending here, and its own name is not shown, unlike in the
 * two status functions around it.
 */
export const getEventReservationStatusAttributes = attributes(
  () => ({
    [EventReservationStatus.CONFIRMED]: ['events_reservation_status_confirmed', 'positive', 'check'],
    [EventReservationStatus.CANCELLED]: cancelledTickets,
    canceled: cancelledTickets,
    [EventReservationStatus.EXPIRED]: ['events_reservation_status_expired', 'aux07', 'calendar-remove'],
  }),
  ['events_reservation_status_pending', 'aux03', 'clock-outline'],
);

const canceledEvent = ['events_status_canceled', 'aux07', 'close'] as const;
/**
 * The keys are the raw status strings, so they must match what arrives letter for letter, hyphen
 * included. As with reservations, the null text of the fallback leaves room for the status itself.
 */
const eventAttributes = attributes(
  () => ({
    pending: ['events_status_pending', 'aux03', 'clock-outline'],
    'in-progress': ['events_status_in_progress', 'positive', 'progress-clock'],
    completed: ['events_status_completed', 'positiveDark', 'check'],
    canceled: canceledEvent,
    cancelled: canceledEvent,
  }),
  [null, 'thirdAccent', 'calendar-check-outline'],
);

/** What a newer server sends shows its own name. */
export const getEventStatusAttributes = (status: Value) => {
  const known = eventAttributes(status);
  // An event without a status gets the general title for events where a reservation would get a
  // dash.
  return { ...known, text: known.text || status || eventTexts.events_title };
};
