import { sumOf } from '@/models/amounts';
import { EventReservationStatus as Status } from '@/models/events/TandrelEventReservation';
import type { OwnerPath, Records, Row } from '../../rest/records';

// How full an event is: counted from its reservations whenever somebody wants to know, and kept nowhere else.

export const RESERVATIONS = 'event-reservations';

/** So long has somebody time to pay who buys after the beginning. */
const AT_THE_DOOR_MS = 30 * 60_000;

const earliest = (dates: (string | null)[]) => dates.filter(Boolean).sort()[0] ?? null;
const latest = (dates: (string | null)[]) => dates.filter(Boolean).sort().at(-1) ?? null;
const toIso = (date: unknown) => (date ? new Date(date as string).toISOString() : null);

/** An event without dates of its own lasts from its first session to its last one. */
export function timesOf(records: Records, owner: OwnerPath, event: Row) {
  const sessions = sessionsOf(records, owner, event.id);
  const begins = toIso(event.startDate) ?? earliest(sessions.map(one => toIso(one.startDatetime)));
  const ends = toIso(event.endDate) ?? latest(sessions.map(one => toIso(one.endDatetime ?? one.startDatetime)));
  return { begins, ends };
}

export const sessionsOf = (records: Records, owner: OwnerPath, eventId: number) =>
  records
    .list('event-sessions', owner, { eventId })
    .sort((one, other) => Date.parse(one.startDatetime) - Date.parse(other.startDatetime));

export function eventStatus({ begins, ends }: ReturnType<typeof timesOf>, now = new Date().toISOString()) {
  if (ends && ends <= now) return 'completed';
  return begins && begins <= now ? 'in-progress' : 'pending';
}

export const isOver = (records: Records, owner: OwnerPath, event: Row) =>
  eventStatus(timesOf(records, owner, event)) === 'completed';

/** Somebody counts on a seat. */
const isLive = (status: string) => status === Status.PENDING || status === Status.CONFIRMED;

/** Nobody has paid in time, although it cannot be done at the venue. */
function isGivenUp(records: Records, owner: OwnerPath, event: Row, reservation: Row) {
  if (reservation.status !== Status.PENDING || event.payAtVenue === true) return false;
  const session = records.getOwn(owner, 'event-sessions', reservation.eventSessionId);
  const begins = toIso(session?.startDatetime) ?? timesOf(records, owner, event).begins;
  const until = begins && Math.max(Date.parse(begins), Date.parse(reservation.createdAt) + AT_THE_DOOR_MS);
  if (!until || until > Date.now()) return false;
  return records.getOwn(owner, 'orders', reservation.orderId)?.paymentStatus !== 'partial';
}

/** As it stands now, whether or not anybody has written that down. */
export const statusOf = (records: Records, owner: OwnerPath, event: Row, reservation: Row): string =>
  isGivenUp(records, owner, event, reservation) ? Status.EXPIRED : reservation.status;

export const givenUp = (records: Records, owner: OwnerPath, event: Row) =>
  records
    .list(RESERVATIONS, owner, { eventId: event.id })
    .filter(reservation => isGivenUp(records, owner, event, reservation));

/** The tickets with which people will come, or have come. */
export const ticketsSold = (records: Records, owner: OwnerPath, event: Row): Row[] =>
  records
    .list(RESERVATIONS, owner, { eventId: event.id })
    .filter(reservation => isLive(statusOf(records, owner, event, reservation)))
    .flatMap(({ items }) => items.filter((item: Row) => isLive(item.status)));

/** How many of a kind can still be had: there are only so many of it, and the house holds only so many people. */
export function seatsLeft(event: Row, ticket: Row, sold: readonly Row[]): number {
  const ofKind = sold.filter(({ ticketId }) => ticketId === ticket.id).length;
  const left = (most: number | null | undefined, taken: number) =>
    most == null ? Number.POSITIVE_INFINITY : most - taken;
  return Math.max(0, Math.min(left(ticket.quantityAvailable, ofKind), left(event.capacity, sold.length)));
}

export const quantityOffered = (tickets: readonly Row[]) => sumOf(tickets, ticket => ticket.quantityAvailable);
