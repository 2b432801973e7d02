/*
 * Lets people in with their tickets and writes down who has come. A ticket is found by its code or
 * picked by hand, has to pass requireGood, and is then changed by write. PENDING and CONFIRMED
 * mean two things here: for a reservation whether it is good for entry, for one of its items
 * whether somebody has used it.
 */
import { EventReservationStatus as Status } from '@/models/events/TandrelEventReservation';
import { Refusal } from '../../http';
import { type Call, missing, ownRecord } from '../../rest/call';
import { noteEvent } from '../../rest/feed';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { reservationIn, reservationOf, reservationView } from './booking';
import { RESERVATIONS, statusOf } from './seats';

const WORDS: Record<string, string> = {
  [Status.PENDING]: 'These tickets are not paid yet',
  [Status.CANCELLED]: 'These tickets were canceled',
  [Status.EXPIRED]: 'These tickets were never paid, and somebody else may have the seats',
};

/** Whoever stands at the door sees at once which reservation it is. */
export function requireGood(call: Call, reservation: Row, item: Row | undefined): asserts item is Row {
  const { records, owner } = call;
  if (!item) throw missing();
  const event = ownRecord(call, 'events', reservation.eventId);
  // One seat can be given back while the rest of the reservation stays paid, so a cancelled item
  // counts before the state of the whole.
  const state = item.status === Status.CANCELLED ? item.status : statusOf(records, owner, event, reservation);
  if (state !== Status.CONFIRMED)
    throw new Refusal(409, `event_ticket/${state}`, WORDS[state], { reservation: reservationView(call)(reservation) });
}

/**
 * Finds the item by identity, so it must come from this very reservation row; a copy of it would
 * match nothing and change nothing.
 */
function write({ records }: Call, reservation: Row, item: Row, isIn: boolean): Row {
  noteEvent(records, reservation.eventId);
  return records.update(reservation, {
    items: reservation.items.map((one: Row) =>
      one === item
        ? {
            ...one,
            status: isIn ? Status.CONFIRMED : Status.PENDING,
            checkedInAt: isIn ? new Date().toISOString() : null,
          }
        : one,
    ),
  });
}

/** Lets the holder of a ticket in, once. */
export const checkIn: Answer = call => {
  const { records, owner, body } = call;
  // Codes are stored in lower case and compared exactly, so one typed in capitals is lowered
  // first.
  const code = String(body.code ?? '').toLowerCase();
  // The end of the code merely picks the reservation; the whole code must still match one of its
  // items.
  const reservation = records.getOwn(owner, RESERVATIONS, reservationIn(code));
  const item = reservation?.items.find((one: Row) => one.code === code);
  if (!reservation || !item) throw new Refusal(404, 'event_ticket/unknown', 'No ticket of this house has this code');
  requireGood(call, reservation, item);
  // A second scan is no error: it answers with alreadyConfirmed and keeps the time of the first.
  const alreadyConfirmed = item.status === Status.CONFIRMED;
  const after = alreadyConfirmed ? reservation : write(call, reservation, item, true);
  return { reservation: reservationView(call)(after), alreadyConfirmed };
};

/** By hand: somebody has come in without her telephone, or was let in by mistake. */
export const setItem: Answer = call => {
  const reservation = reservationOf(call);
  const item = reservation.items.find(({ id }: Row) => id === Number(call.query.get('itemId')));
  const { status } = call.body;
  if (!item || ![Status.PENDING, Status.CONFIRMED].includes(status))
    throw new Refusal(400, 'event_ticket/status', 'A ticket has been used, or has not');
  requireGood(call, reservation, item);
  // Setting the status it already has writes nothing, so the time of entry stays; going back to
  // PENDING clears it.
  if (item.status !== status) write(call, reservation, item, status === Status.CONFIRMED);
  return {};
};
