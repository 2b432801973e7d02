/*
 * Guards what a house may change about its events, ticket kinds and sessions once tickets are
 * sold, and ties the requests for reservations to their handlers. The prepare functions check and
 * complete a row that is to be saved, requireRemovable can stop a removal, compose adds what is
 * worked out for reading, and changed tells devices. Sold tickets are counted afresh by
 * ticketsSold wherever they matter. Input that makes no sense is refused with 400, a clash with
 * sold tickets or with the room in the house with 409.
 */
import { toAmount } from '@/models/amounts';
import { TandrelEvent, TandrelEventSession, TandrelEventTicket } from '@/models/events/TandrelEvent';
import { TandrelEventReservation } from '@/models/events/TandrelEventReservation';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { announce, noteEvent } from '../rest/feed';
import type { Row } from '../rest/records';
import { byManager, byStaff, inLauncher } from '../rest/who';
import { listReservations, openOrder, previewTotals, reservationOf, reservationView, reserve } from './events/booking';
import { checkIn, setItem } from './events/door';
import { publishTicket } from './events/paper';
import { eventStatus, isOver, quantityOffered, sessionsOf, ticketsSold, timesOf } from './events/seats';

type Fields = Record<string, any>;

const wrong = (reason: string, message: string) => new Refusal(400, `event/${reason}`, message);

/**
 * Passes when either end is missing, and when both are the same moment.
 */
function requireOrder(start: unknown, end: unknown) {
  if (start && end && Date.parse(end as string) < Date.parse(start as string))
    throw wrong('order', 'It cannot end before it begins');
}

/**
 * A missing value passes, since it means that there is no limit. Zero is allowed; 2.5 and -1 are
 * refused.
 */
function requireCounts(row: Fields, ...names: string[]) {
  for (const name of names)
    if (row[name] != null && (!Number.isInteger(row[name]) || row[name] < 0))
      throw wrong('whole', 'That can be counted whole only');
}

/**
 * The count is that of the tickets standing in the way. It is sent as data besides the message, so
 * a screen can word it itself.
 */
const tooFew = (count: number) =>
  new Refusal(409, 'event/sold_already', `${count} of these tickets are sold already`, { count });

/** The cover is one of the house's own pictures. */
function pictureOf({ records, owner }: Call, resourceId: unknown) {
  const picture = resourceId ? records.getOwn(owner, 'resources', resourceId) : null;
  if (picture && !picture.mimeType.startsWith('image/')) throw wrong('cover', 'The cover must be a picture');
  // Both are set together, so taking the picture away also clears its address.
  return { resourceId: picture?.id ?? null, resourceUrl: picture?.url ?? null };
}

function prepareEvent(call: Call, row: Fields) {
  requireOrder(row.startDate, row.endDate);
  requireCounts(row, 'capacity');
  // A new event has no id and so nothing sold. For a known one the capacity may go down to the
  // number sold but not below: with 3 sold, 3 passes and 2 is refused.
  if (row.id && row.capacity != null) {
    const { length } = ticketsSold(call.records, call.owner, row as Row);
    if (row.capacity < length) throw tooFew(length);
  }
  const isPaid = row.isPaid === true;
  // Paying at the venue makes sense for a paid event alone, so the switch falls back to false as
  // soon as isPaid is not true.
  return { ...row, ...pictureOf(call, row.resourceId), isPaid, payAtVenue: isPaid && row.payAtVenue === true };
}

function prepareTicket({ records, owner }: Call, row: Fields) {
  requireCounts(row, 'quantityAvailable', 'maxPerOrder');
  const event = records.getOwn(owner, 'events', row.eventId)!;
  const sold = ticketsSold(records, owner, event).filter(({ ticketId }) => ticketId === row.id).length;
  if (row.quantityAvailable != null && row.quantityAvailable < sold) throw tooFew(sold);
  const tickets = records.list('event-tickets', owner, { eventId: event.id });
  // Leaves out the kind being saved. Its old number is still in the records and would otherwise
  // count besides the new one.
  const others = quantityOffered(tickets.filter(({ id }) => id !== row.id));
  const before = toAmount(tickets.find(({ id }) => id === row.id)?.quantityAvailable);
  // The room in the house is checked just when the number goes up, so a kind can be renamed or
  // reduced even if the kinds together already exceed the capacity.
  const isMore = toAmount(row.quantityAvailable) > before;
  // With a capacity of 5 and 3 tickets offered in other kinds, asking for 3 makes 6 and is refused
  // with 2 left.
  if (event.capacity != null && isMore && others + toAmount(row.quantityAvailable) > event.capacity) {
    const left = Math.max(0, event.capacity - others);
    throw new Refusal(409, 'event/capacity', `The event has room for ${left} more tickets`, { left });
  }
  return { ...row, price: toAmount(row.price), status: 'available' };
}

function prepareSession(_: Call, row: Fields) {
  if (!row.startDatetime) throw wrong('time_missing', 'A session needs a beginning');
  requireOrder(row.startDatetime, row.endDatetime);
  return row;
}

/** While people still come with their tickets, what those are for stays. */
const requireUnsold = (concerns: (item: Row, row: Row) => boolean) => (call: Call, row: Row) => {
  const { records, owner } = call;
  // Serves tickets and events alike: a ticket names its event, while an event has just its own id.
  const event = ownRecord(call, 'events', row.eventId ?? row.id);
  // Once the event is over nobody comes with a ticket any more, and removal is free.
  if (isOver(records, owner, event)) return;
  const sold = ticketsSold(records, owner, event).filter(item => concerns(item, row));
  if (sold.length) throw tooFew(sold.length);
};

function requireEmpty(call: Call, session: Row) {
  const { records, owner } = call;
  const event = ownRecord(call, 'events', session.eventId);
  // The session stands on the reservation, not on the ticket. So the codes that count as sold are
  // gathered first, and then the items in reservations of this session are held against them;
  // expired or canceled ones do not block it.
  const codes = new Set(ticketsSold(records, owner, event).map(({ code }) => code));
  const count = records
    .list('event-reservations', owner, { eventId: event.id })
    .filter(({ eventSessionId }) => eventSessionId === session.id)
    .flatMap(({ items }) => items.filter((item: Row) => codes.has(item.code))).length;
  if (count && !isOver(records, owner, event)) throw tooFew(count);
}

const composeEvent =
  ({ records, owner }: Call) =>
  (event: Row): Row => {
    // Read once for the event and then split by kind, instead of being counted again for each
    // ticket.
    const sold = ticketsSold(records, owner, event);
    return {
      ...event,
      status: eventStatus(timesOf(records, owner, event)),
      address: records.getOwn(owner, 'addresses', event.addressId),
      sessions: sessionsOf(records, owner, event.id),
      tickets: records.list('event-tickets', owner, { eventId: event.id }).map(ticket => ({
        ...ticket,
        quantitySold: sold.filter(({ ticketId }) => ticketId === ticket.id).length,
      })),
    };
  };

const entries = [Permission.LAUNCHER_ORDERS];
/**
 * What tickets, sessions and reservations have in common: each belongs to an event. A resource
 * that sets refs of its own must spread these in again, as event-tickets does, or the reference to
 * the event is lost.
 */
const ofEvent = { parent: 'eventId', refs: { eventId: 'events' }, links: ['eventId'] };

/** Occasions for which a house sells tickets, up to the door. */
export const events: Family = {
  rules: {
    'GET BUSINESS_EVENT_RESERVATIONS': byStaff(listReservations),
    'GET BUSINESS_EVENT_RESERVATION': byStaff(call => reservationView(call)(reservationOf(call))),
    'POST BUSINESS_EVENT_RESERVATIONS': byStaff(reserve),
    'POST BUSINESS_EVENT_RESERVATION_TOTALS': byStaff(previewTotals),
    'POST BUSINESS_EVENT_RESERVATION_ORDER': byStaff(openOrder),
    'PUT BUSINESS_EVENT_RESERVATION_ITEM': byStaff(setItem),
    'POST BUSINESS_EVENT_RESERVATION_PAPER': byStaff(publishTicket),
    'POST BUSINESS_EVENT_TICKET_CHECK_IN': byStaff(checkIn),
  },
  resources: {
    events: inLauncher(
      entries,
      byManager({
        model: TandrelEvent,
        list: 'events',
        fields: 'name description startDate endDate capacity isPaid payAtVenue addressId resourceId',
        refs: { addressId: 'addresses' },
        prepare: prepareEvent,
        compose: composeEvent,
        changed(call, { id }) {
          // Runs after a removal too. The record is gone by then, so devices are told just the id
          // that was deleted.
          if (call.records.get('events', id)) noteEvent(call.records, id);
          else announce(call, 'event', 'deleted', { id });
        },
        requireRemovable: requireUnsold(() => true),
      }),
    ),
    'event-tickets': inLauncher(
      entries,
      byManager({
        model: TandrelEventTicket,
        list: 'tickets',
        ...ofEvent,
        fields: 'name description price quantityAvailable maxPerOrder ticketTaxIds',
        refs: { ...ofEvent.refs, ticketTaxIds: 'taxes' },
        prepare: prepareTicket,
        // Devices get tickets as part of their event, so a changed ticket is told as a change of
        // that event.
        changed: ({ records }, { eventId }) => noteEvent(records, eventId),
        requireRemovable: requireUnsold((item, { id }) => item.ticketId === id),
      }),
    ),
    'event-sessions': inLauncher(
      entries,
      byManager({
        model: TandrelEventSession,
        list: 'sessions',
        unnamed: true,
        ...ofEvent,
        fields: 'startDatetime endDatetime',
        prepare: prepareSession,
        // Sessions too are composed into the event, so it is the event that is reported.
        changed: ({ records }, { eventId }) => noteEvent(records, eventId),
        requireRemovable: requireEmpty,
      }),
    ),
    'event-reservations': inLauncher(
      entries,
      byStaff({ model: TandrelEventReservation, list: 'reservations', unnamed: true, ...ofEvent, readOnly: true }),
    ),
  },
};
