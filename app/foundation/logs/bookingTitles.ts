/*
 * Turns a failed booking call into a title for people. A record that is gone gets the wording of
 * the caller's area, other known refusals get theirs from the table, and everything else falls
 * through to the general title for connection errors.
 */
import { events } from '../texts/events';
import { fillText, textsOf } from '../texts/Localization';
import { reservations } from '../texts/reservations';
import { ErrorReferences } from './ErrorReferences';
import { connectionErrorTitle } from './errorTitles';
import { ServerError } from './ServerError';

const texts = textsOf(events, reservations);

/**
 * Typed as plain strings so that `includes` accepts any reference.
 */
const GONE: string[] = [ErrorReferences.GENERAL_RECORD_NOT_FOUND, ErrorReferences.GENERAL_RESOURCE_NOT_FOUND];

/** What the server refuses for reasons that people can do something about. */
const REFUSED: Record<string, keyof typeof events | keyof typeof reservations> = {
  'event/max_per_order': 'events_most',
  'event/over': 'events_over',
  'event/sold_already': 'events_sold_already',
  'event/capacity': 'events_capacity_left',
  'event_ticket/pending': 'events_door_unpaid_text',
  'event_ticket/cancelled': 'events_door_canceled_text',
  'event_ticket/expired': 'events_door_expired_text',
  'reservation/taken': 'reservations_taken',
  'reservation/party': 'reservations_party_refused',
  'reservation/step': 'reservations_changed',
  'reservation/closed': 'reservations_changed',
  'reservation/too_late': 'reservations_too_late',
  'reservation_space/reserved': 'reservations_space_reserved',
};

function refusalTitle({ reference, details }: ServerError) {
  const isSoldOut = reference === 'event/sold_out';
  // Selling out has two texts, so it is not in the table: `left: 2` tells how many remain, while 0
  // or no number means none.
  const key = isSoldOut ? (details?.left ? 'events_left' : 'events_none_left') : REFUSED[reference];
  // An unknown reference has no key and gives undefined, which sends `titleOf` to its fallback.
  return key && fillText(texts[key], details ?? {});
}

const titleOf = (failure: unknown, gone: 'events_error_not_found' | 'reservations_error_not_found') => {
  // False for anything but a `ServerError`, so such failures also reach the fallback.
  const known =
    failure instanceof ServerError && (GONE.includes(failure.reference) ? texts[gone] : refusalTitle(failure));
  return known || connectionErrorTitle(failure);
};

export const eventServerErrorTitle = (failure: unknown): string => titleOf(failure, 'events_error_not_found');
export const reservationServerErrorTitle = (failure: unknown): string =>
  titleOf(failure, 'reservations_error_not_found');
