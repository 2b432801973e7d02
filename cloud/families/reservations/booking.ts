/*
 * Answers when a party can come, books and changes reservations, and moves them through their
 * statuses. Creating and changing share one path: the body is laid over the stored row and
 * checked, the time is held against the same list of free times that availability offers, and the
 * result is stored, announced and returned with its space and customer. Steps such as check-in or
 * cancel go through a table of transitions instead, and that table also decides which reservations
 * can still be moved.
 */
import { dayIn } from '@/foundation/format/clock';
import { Reservation, ReservationStatus as Status } from '@/models/reservations/Reservation';
import { ReservationSpace, reservationDepositDue } from '@/models/reservations/ReservationSpace';
import { Refusal } from '../../http';
import { type Call, missing, ownRecord, requireNamed } from '../../rest/call';
import { randomCode } from '../../rest/codes';
import { noteReservation } from '../../rest/feed';
import { readAs } from '../../rest/fields';
import { ownerFields, type Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { currencyOf } from '../orders/save';
import { holdReserved } from '../tables/reservable';
import type { Hours } from '../team/hours';
import { freeTimes, placeOf, takesParty } from './freeTimes';

type Fields = Record<string, any>;

const SPACES = 'reservation-spaces';
const DAY_MS = 24 * 60 * 60_000;
/**
 * In minutes. The search for taken times reaches back only two days before the day asked for and
 * counts on this limit; with longer stays allowed, one that began earlier could be overlooked.
 */
const LONGEST = 24 * 60;

const wrong = (reason: string, message: string) => new Refusal(400, `reservation/${reason}`, message);
const refuse = (reason: string, message: string) => new Refusal(409, `reservation/${reason}`, message);

/**
 * Only these names are taken from a request. A status, deposit or confirmation code in the body is
 * dropped, so those change only through the code below.
 */
const SENT =
  'reservationsSpaceId reservedAt durationMinutes partySize guestName guestPhone guestEmail notes specialRequests customerId source';

export const reservationView =
  ({ records, owner }: Call) =>
  (row: Row): Row => ({
    ...row,
    reservationsSpace: records.getOwn(owner, SPACES, row.reservationsSpaceId),
    customer: records.getOwn(owner, 'customers', row.customerId),
  });

/** When a party can come on a day, `2027-03-27` on the clocks of the shop, and where it finds room then. */
export const availability: Answer = call => {
  const { records, owner, query } = call;
  const asked = query.get('reservationsSpaceId');
  const spaces = asked ? [ownRecord(call, SPACES, asked)] : records.list(SPACES, owner);
  // Days are counted from 1970, so 2027-03-27 becomes 20904. A missing or malformed date gives
  // NaN, which the next line turns away.
  const day = Date.parse(`${query.get('date')}T00:00:00Z`) / DAY_MS;
  if (!Number.isInteger(day)) throw wrong('day', 'A day is needed');
  // Keyed by the start in milliseconds, since two Date objects for one moment would be different
  // keys. Two spaces free at 19:00 thus share one slot that lists both ids.
  const slots = new Map<number, Hours & { reservationsSpaceIds: number[] }>();
  for (const space of spaces) {
    // Built anew for each space, because without a duration in the query the stay takes the
    // default of that space, or else 60 minutes. A missing or zero party size counts as one guest.
    const party = {
      day,
      partySize: Number(query.get('partySize')) || 1,
      minutes: Number(query.get('durationMinutes')) || space.defaultDurationMinutes || 60,
      reservationId: Number(query.get('reservationId')) || null,
    };
    for (const time of freeTimes(records, owner, space, party)) {
      const slot = slots.get(+time.start) ?? { ...time, reservationsSpaceIds: [] };
      slot.reservationsSpaceIds.push(space.id);
      slots.set(+time.start, slot);
    }
  }
  return { slots: [...slots.values()].sort((one, other) => +one.start - +other.start) };
};

/** Whoever comes second reads why, and chooses another time. */
function requireFree(call: Call, space: Row, reservation: Fields) {
  // The size of the party is checked first: the free times would be empty for it too, but the
  // guest would then read that the time was taken. The start has to equal an offered one to the
  // millisecond. With an opening from 12:00 in steps of 15 minutes, 12:15 can pass and 12:10
  // cannot.
  const { records, owner } = call;
  const { partySize, durationMinutes: minutes, id: reservationId, source } = reservation;
  if (!takesParty(space, partySize)) throw refuse('party', `${space.name} does not take a party of ${partySize}`);
  const start = new Date(reservation.reservedAt);
  const day = dayIn(placeOf(records, owner, space), start);
  const free = freeTimes(records, owner, space, { day, partySize, minutes, reservationId, source });
  if (!free.some(one => one.start.getTime() === start.getTime()))
    throw refuse('taken', 'This time is no longer free: choose another one');
}

const MOVES = ['reservationsSpaceId', 'reservedAt', 'durationMinutes', 'partySize'];
/**
 * The parsed comparison lets 18:00:00Z and 18:00:00.000Z on one day count as the same time, so
 * resending a time in another notation is no move. Text that is no date parses to NaN, which
 * equals nothing.
 */
const isSame = (one: unknown, other: unknown) =>
  one === other || (!!one && !!other && Date.parse(String(one)) === Date.parse(String(other)));

function readReservation(call: Call, before: Row | null): Fields {
  const body = readAs(Reservation, call.body);
  const sent = Object.fromEntries(SENT.split(' ').flatMap(name => (name in body ? [[name, body[name]]] : [])));
  // Later parts win: the default source, then the stored row, then what was sent. On a change the
  // id comes along from the stored row, and that id keeps the reservation from blocking its own
  // new time.
  const row: Fields = { source: 'staff', ...before, ...sent };
  const { reservedAt, partySize, durationMinutes, guestName, customerId } = row;
  if (!reservedAt) throw wrong('time', 'Choose a time');
  if (!Number.isInteger(partySize) || partySize < 1) throw wrong('party', 'How many guests come?');
  if (!Number.isInteger(durationMinutes) || durationMinutes < 1 || durationMinutes > LONGEST)
    throw wrong('duration', 'How many minutes do they stay?');
  if (customerId) requireNamed(call, 'customers', customerId, before?.customerId);
  else if (!guestName?.trim()) throw wrong('guest', 'Who comes?');
  // Brings each notation to UTC: 19:00 at +01:00 is stored as 18:00Z.
  return { ...row, reservedAt: new Date(reservedAt).toISOString() };
}

/** Whoever has the reservations open sees at once that one has come or changed. */
function told(call: Call, reservation: Row): Row {
  noteReservation(call.records, reservation.id);
  holdReserved(call.records, call.owner);
  return reservationView(call)(reservation);
}

export const createReservation: Answer = call => {
  const { records, owner, caller } = call;
  const row = readReservation(call, null);
  const space = ownRecord(call, SPACES, row.reservationsSpaceId);
  requireFree(call, space, row);
  const now = new Date().toISOString();
  // A pending reservation holds its space just as a confirmed one does, so waiting for the staff
  // does not leave the time open to others.
  const reservation = records.insert('reservations', owner, {
    ...row,
    ...ownerFields(owner),
    status: space.requireStaffConfirm === true ? Status.PENDING : Status.CONFIRMED,
    confirmationCode: randomCode(6),
    depositAmount: depositOf(space, row),
    currency: currencyOf(records, owner),
    createdByUserId: caller.user.id,
    createdAt: now,
    updatedAt: now,
  });
  return told(call, reservation);
};

const depositOf = (space: Row, { partySize }: Fields) =>
  reservationDepositDue(new ReservationSpace().deserialize(space), partySize) || null;

const reservationOf = (call: Call) => ownRecord(call, 'reservations', call.params.reservationId);

export const changeReservation: Answer = call => {
  const before = reservationOf(call);
  const row = readReservation(call, before);
  // Correcting a name or note skips the check for free times. That check would refuse a
  // reservation whose start has passed, since past times are no longer offered.
  const isMoved = MOVES.some(name => !isSame(row[name], before[name]));
  const space = call.records.getOwn(call.owner, SPACES, row.reservationsSpaceId);
  if (isMoved) {
    if (!space) throw missing();
    if (!TRANSITIONS[before.status]) throw refuse('closed', 'This reservation is over and can no longer be moved');
    // The team moves her, whoever has booked.
    requireFree(call, space, { ...row, source: null });
  }
  // The deposit is worked out again only on a move, so an edited note leaves the agreed amount
  // alone even if the terms of the space have changed since.
  const depositAmount = isMoved && space ? depositOf(space, row) : before.depositAmount;
  const changed = call.records.update(before, { ...row, depositAmount, updatedAt: new Date().toISOString() });
  return told(call, changed);
};

// Its life -------------------------------------------------------------------------------------------------------------

interface Step {
  to: Status;
  at?: 'checkedInAt' | 'completedAt' | 'cancelledAt';
}
/**
 * One shared object, because takeStep recognises a cancellation by identity. A copy in the table
 * below would skip both the cutoff and the reason.
 */
const CANCEL: Step = { to: Status.CANCELLED, at: 'cancelledAt' };

/** What can be done with a reservation, by its status. The others are final. */
const TRANSITIONS: Record<string, Record<string, Step>> = {
  [Status.PENDING]: { confirm: { to: Status.CONFIRMED }, cancel: CANCEL },
  [Status.CONFIRMED]: {
    'check-in': { to: Status.CHECKED_IN, at: 'checkedInAt' },
    'no-show': { to: Status.NO_SHOW },
    cancel: CANCEL,
  },
  [Status.CHECKED_IN]: { complete: { to: Status.COMPLETED, at: 'completedAt' } },
};

const REASON_LENGTH = 256;

/** So short before its start a table that was promised stays theirs, or they have not come. */
function isTooLate({ records, owner }: Call, { status, reservationsSpaceId, reservedAt }: Row) {
  // With a cutoff of 120 minutes, a confirmed table for 19:00 can be cancelled until 17:00.
  // Without a cutoff, or while the reservation is pending, there is no such limit.
  const cutoff = records.getOwn(owner, SPACES, reservationsSpaceId)?.cancelCutoffMinutes;
  return status === Status.CONFIRMED && cutoff > 0 && Date.parse(reservedAt) - cutoff * 60_000 < Date.now();
}

export const takeStep: Answer = call => {
  const reservation = reservationOf(call);
  const action = call.query.get('action') ?? '';
  // A final status has no entry and an unknown action no step, so both end in the same refusal. So
  // does a second click on a step already taken.
  const step = TRANSITIONS[reservation.status]?.[action];
  if (!step) throw refuse('step', 'Somebody has changed this reservation: look at it again');
  if (step === CANCEL && isTooLate(call, reservation))
    throw refuse('too_late', 'It is too late to cancel: say that they have not come');
  const now = new Date().toISOString();
  const reason = String(call.body.cancellationReason ?? '')
    .trim()
    .slice(0, REASON_LENGTH);
  const changed = call.records.update(reservation, {
    status: step.to,
    updatedAt: now,
    ...(step.at && { [step.at]: now }),
    ...(step === CANCEL && { cancellationReason: reason || null }),
  });
  return told(call, changed);
};
