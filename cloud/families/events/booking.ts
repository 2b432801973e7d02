/*
 * Prices the tickets of an event, holds seats for a customer and opens the order that pays for
 * them. The sent items become one entry per kind of ticket, and saleOf turns these into a sale for
 * the preview, the reservation and the later order alike, so the three follow the same rules. A
 * reservation stores one item per seat, with its name, price and code as they were on that day.
 * Reserving first writes down who has lost her seats, then counts, then inserts. Stored statuses
 * can lag behind the clock, so reading goes through statusOf.
 */
import { randomUUID } from 'node:crypto';
import { sumOf, toAmount } from '@/models/amounts';
import { EventReservationStatus as Status } from '@/models/events/TandrelEventReservation';
import { Refusal } from '../../http';
import { type Call, missing, ownRecord } from '../../rest/call';
import { noteEvent } from '../../rest/feed';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { deviceProfileId } from '../deviceProfile';
import { priceOrder } from '../orders/price';
import { refreshOrder } from '../orders/refresh';
import { taxesNamed } from '../orders/sale';
import { currencyOf, insertOrder, setOrderStatus, writeOrder } from '../orders/save';
import { settle } from '../orders/settlement';
import { lineOf } from './paid';
import { givenUp, isOver, RESERVATIONS, seatsLeft, sessionsOf, statusOf, ticketsSold } from './seats';

type Fields = Record<string, any>;

/** Nobody buys more at once, whatever the house holds. */
const MOST = 200;

/**
 * For what the state of the event forbids, hence 409; a request that is itself malformed gets 400
 * where it is read.
 */
const refuse = (reason: string, message: string, details?: object) =>
  new Refusal(409, `event/${reason}`, message, details);

const eventOf = (call: Call) => ownRecord(call, 'events', call.query.get('eventId'));

// What it costs --------------------------------------------------------------------------------------------------------

interface Wanted {
  ticket: Row;
  quantity: number;
}

/**
 * Adds up entries that name the same ticket before it checks them, so 150 and then 60 of one kind
 * count as 210 and are refused. A body without a list of items gives an empty result, which
 * reserve turns away itself.
 */
function readWanted(call: Call, event: Row): Wanted[] {
  const sent: Fields[] = Array.isArray(call.body.items) ? call.body.items : [];
  const wanted = new Map<number, Wanted>();
  for (const { ticketId, quantity } of sent) {
    const ticket = ownRecord(call, 'event-tickets', ticketId);
    // A quantity that is missing or no number makes this NaN, which the check for whole numbers
    // below refuses.
    const units = Number(quantity) + (wanted.get(ticket.id)?.quantity ?? 0);
    // ownRecord is not told which event is meant, so a ticket of another event has to be turned
    // away here.
    if (ticket.eventId !== event.id) throw missing();
    if (!Number.isInteger(units) || units < 1 || units > MOST)
      throw new Refusal(400, 'event/quantity', 'Tickets are sold whole, and not by the hundred');
    wanted.set(ticket.id, { ticket, quantity: units });
  }
  return [...wanted.values()];
}

/** The tickets as lines of a sale, each kind with its own taxes. */
function saleOf(records: Records, owner: OwnerPath, event: Row, wanted: readonly Wanted[], more: Fields = {}) {
  const currency = currencyOf(records, owner);
  // One product for each kind, because requireTickets compares the quantity of the first line with
  // a reference: three seats of ticket 12 must be one line "ticket-12" with quantity 3, not three
  // lines.
  const products = wanted.map(({ ticket, quantity }) => {
    const taxes = taxesNamed(records, owner, ticket.ticketTaxIds ?? []);
    const price = toAmount(ticket.price);
    return {
      orderReference: lineOf(ticket.id),
      name: [event.name, ticket.name].filter(Boolean).join(' · '),
      ...{ type: 'product', currency, quantity, price, customPricing: true, customPrice: price },
      taxRate: sumOf(taxes, tax => tax.rate),
      taxFixed: sumOf(taxes, tax => tax.fixed),
      modifiersDetails: [],
      requiresPreparation: false,
    };
  });
  // What comes off dishes by itself does not come off tickets.
  const excludedDiscountIds = records.list('discounts', owner, { type: 'assign' }).map(({ id }) => id);
  // What the caller adds is spread last and wins over the fields before it.
  return { behavior: 'sale', products, excludedDiscountIds, ...more };
}

function totalsOf(records: Records, owner: OwnerPath, event: Row, wanted: readonly Wanted[]) {
  const record = saleOf(records, owner, event, wanted);
  const { subtotal, discount, tax, total } = settle(
    priceOrder(records, owner, { record, saved: null, customerId: null }).priced,
    [],
  );
  return { subtotal, discount, tax, total };
}

/**
 * Looks at neither seats nor sessions, so a preview can succeed for tickets that reserve then
 * refuses.
 */
export const previewTotals: Answer = call => {
  const event = eventOf(call);
  return totalsOf(call.records, call.owner, event, readWanted(call, event));
};

// Seats ----------------------------------------------------------------------------------------------------------------

/** Whoever has not paid in time loses her seats, and nobody can pay for them any more. */
function giveUpUnpaid({ records, owner, caller }: Call, event: Row) {
  for (const reservation of givenUp(records, owner, event)) {
    // Written before the order is canceled: syncTickets leaves a reservation alone once it is no
    // longer open, so a sync of the canceled order cannot turn EXPIRED into CANCELLED.
    records.update(reservation, { status: Status.EXPIRED });
    // There is no order yet if openOrder was never called for this reservation; then the status is
    // all there is to change.
    const order = records.getOwn(owner, 'orders', reservation.orderId);
    if (!order || order.orderStatus === 'canceled') continue;
    setOrderStatus(records, order, 'canceled', caller.user.id, { orderState: null });
    refreshOrder(records, order.id, caller.user.id);
  }
}

function requireSeats({ records, owner }: Call, event: Row, wanted: readonly Wanted[]) {
  // Counted once for the whole request, and without the tickets that are wanted now.
  const sold = ticketsSold(records, owner, event);
  for (const { ticket, quantity } of wanted) {
    const { name, maxPerOrder } = ticket;
    if (maxPerOrder != null && quantity > maxPerOrder)
      throw refuse('max_per_order', `One reservation may have ${maxPerOrder} of these`, { name, left: maxPerOrder });
    const left = seatsLeft(event, ticket, sold);
    if (quantity > left) throw refuse('sold_out', `Tickets left: ${left}`, { name, left });
  }
  // The loop looks at one kind at a time, so the sum needs its own check. With a capacity of 10
  // and 7 sold, two tickets of each of two kinds pass singly, as 2 is within 3, but together they
  // are 4 and are refused.
  const all = sumOf(wanted, ({ quantity }) => quantity);
  // An event without a capacity gets exactly what is asked for as its limit, so the check below
  // cannot fail.
  const left = event.capacity == null ? all : Math.max(0, event.capacity - sold.length);
  if (all > left) throw refuse('sold_out', `Seats left: ${left}`, { name: event.name, left });
}

/** The one that is named; an event with sessions is visited at one of them. */
function sessionFor(call: Call, event: Row): Row | null {
  const { records, owner, body } = call;
  const sessions = sessionsOf(records, owner, event.id);
  // A missing id becomes NaN and matches nothing. That is refused if the event has sessions;
  // otherwise null stands for the event as a whole.
  const session = sessions.find(({ id }) => id === Number(body.eventSessionId)) ?? null;
  if (sessions.length && !session) throw new Refusal(400, 'event/session_missing', 'Choose one of the sessions');
  // A session can be over while later ones are still to come, so its own end counts besides that
  // of the event. Without an end of its own, the event decides alone.
  const ends = session?.endDatetime && Date.parse(session.endDatetime);
  if ((ends && ends <= Date.now()) || isOver(records, owner, event)) throw refuse('over', 'This event is over');
  return session;
}

/** Names its reservation, so that the door finds it at once; the rest of it nobody can guess. */
const newCode = (reservationId: number) => randomUUID().slice(0, 24) + reservationId.toString(16).padStart(12, '0');
/**
 * The first 24 characters of a UUID, hyphens included, are random, and the last 12 hold the id in
 * hexadecimal: reservation 300 ends in 00000000012c, which reads back as 300. Tickets of one
 * reservation share this end and differ before it. A code that is too short gives NaN.
 */
export const reservationIn = (code: string) => Number.parseInt(code.slice(24), 16);

/** Takes the seats in the transaction that has counted them. */
export const reserve: Answer = call => {
  const { records, owner, caller, body } = call;
  const event = eventOf(call);
  const customer = ownRecord(call, 'customers', body.customerId);
  const wanted = readWanted(call, event);
  if (!wanted.length) throw new Refusal(400, 'event/tickets_missing', 'Choose a ticket');
  const session = sessionFor(call, event);
  // The count below would pass over these anyway, since ticketsSold asks statusOf. Writing it down
  // also cancels their orders, before the same seats go to somebody else.
  giveUpUnpaid(call, event);
  requireSeats(call, event, wanted);
  const totals = totalsOf(records, owner, event, wanted);
  // One entry per seat, since people come in one by one: two of one kind and one of another make
  // three items, numbered 1 to 3.
  const tickets = wanted.flatMap(({ ticket, quantity }) => Array.from({ length: quantity }, () => ticket));
  // The record is built from its id because the codes contain it. Name and price are copied from
  // the ticket, and openOrder charges these copies even if the ticket has changed since. PENDING
  // on an item means that nobody has come in with it yet, also when the reservation itself is free
  // and CONFIRMED.
  const reservation = records.insert(RESERVATIONS, owner, id => ({
    ...ownerFields(owner),
    eventId: event.id,
    eventSessionId: session?.id ?? null,
    customerId: customer.id,
    createdByUserId: caller.user.id,
    currency: currencyOf(records, owner),
    ...totals,
    // Nobody has to pay for nothing.
    status: totals.total > 0 ? Status.PENDING : Status.CONFIRMED,
    orderId: null,
    items: tickets.map(({ id: ticketId, name, price }, at) => ({
      ...{ id: at + 1, ticketId, name, price: toAmount(price) },
      status: Status.PENDING,
      code: newCode(id),
      checkedInAt: null,
    })),
    createdAt: new Date().toISOString(),
  }));
  noteEvent(records, event.id);
  return reservationView(call)(reservation);
};

// Reading --------------------------------------------------------------------------------------------------------------

export function reservationView({ records, owner }: Call) {
  return (reservation: Row): Row => {
    // Without its event the stored status is all that can be told. A ticket that is gone is shown
    // by the name kept in the item, and paper, which publishTicket keeps for itself, is left out.
    const event = records.getOwn(owner, 'events', reservation.eventId);
    return {
      ...reservation,
      status: event ? statusOf(records, owner, event, reservation) : reservation.status,
      customer: records.getOwn(owner, 'customers', reservation.customerId),
      event: event && { ...event, address: records.getOwn(owner, 'addresses', event.addressId) },
      eventSession: records.getOwn(owner, 'event-sessions', reservation.eventSessionId),
      items: reservation.items.map(({ name, paper, ...item }: Row) => ({
        ...item,
        ticket: records.getOwn(owner, 'event-tickets', item.ticketId) ?? { id: item.ticketId, name },
      })),
    };
  };
}

const MOST_AT_ONCE = 100;

/** The newest first. */
export const listReservations: Answer = call => {
  const { records, owner, query } = call;
  const event = eventOf(call);
  const status = query.get('status');
  // Anything that is no number starts at the beginning, and so does a negative one.
  const from = Math.max(0, Number(query.get('from')) || 0);
  // A limit that is missing, zero or no number becomes 100, and 250 is cut to 100.
  const limit = Math.min(MOST_AT_ONCE, Number(query.get('limit')) || MOST_AT_ONCE);
  // Filters by the status as of now, so a reservation still stored as PENDING is found under
  // EXPIRED once its time has run out. The filter makes a new array, which reverse may turn round
  // without touching the result of list. The total counts what passed the filter, not the page.
  const all = records
    .list(RESERVATIONS, owner, { eventId: event.id })
    .filter(one => !status || statusOf(records, owner, event, one) === status)
    .reverse();
  return { reservations: all.slice(from, from + limit).map(reservationView(call)), total: all.length };
};

export const reservationOf = (call: Call) => ownRecord(call, RESERVATIONS, call.params.reservationId);

// Paying ---------------------------------------------------------------------------------------------------------------

/** The one order through which it is paid, made when somebody wants to pay. */
export const openOrder: Answer = call => {
  const { records, owner } = call;
  const reservation = reservationOf(call);
  const event = ownRecord(call, 'events', reservation.eventId);
  // Asking again gives back the order that is already there, so a second tap makes no second
  // order.
  if (reservation.orderId) return reservationView(call)(reservation);
  // Free tickets are CONFIRMED from the start and end here, as do those whose time to pay has run
  // out.
  if (statusOf(records, owner, event, reservation) !== Status.PENDING)
    throw refuse('not_payable', 'There is nothing to pay for these tickets');
  const access = { owner, byStaff: true };
  const order = insertOrder(call, access, 'in-progress', {
    deviceProfileId: deviceProfileId(call, owner),
    eventReservationId: reservation.id,
  });
  // Folds the seats back into kinds and quantities. The reserved name and price win over those of
  // the ticket today, while its taxes are the present ones; a deleted ticket is still sold, but
  // without taxes.
  const wanted = new Map<number, Wanted>();
  for (const { ticketId, name, price } of reservation.items as Row[]) {
    const ticket = { ...records.getOwn(owner, 'event-tickets', ticketId), id: ticketId, name, price };
    wanted.set(ticketId, { ticket, quantity: (wanted.get(ticketId)?.quantity ?? 0) + 1 });
  }
  const more = { requestCustomerId: reservation.customerId };
  // The order tells the reservation of every payment, so it is named there first.
  const named = records.update(reservation, { orderId: order.id });
  noteEvent(records, event.id);
  // The sync of an order can change its reservation, so the answer reads it afresh instead of
  // using the row from before.
  writeOrder(call, { ...access, order }, saleOf(records, owner, event, [...wanted.values()], more));
  return reservationView(call)(records.get(RESERVATIONS, named.id)!);
};
