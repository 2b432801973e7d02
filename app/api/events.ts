/*
 * Manages the events of a business with their sessions and tickets, sells and looks up
 * reservations, and checks tickets in at the door. The save methods create or update depending on
 * whether an id is given. Answers about reservations, totals and check-ins first lose an optional
 * `data` envelope and are then turned into models or amounts, while events, sessions and tickets
 * are read directly. Paying for a reservation goes through an order that has to be opened for it.
 */
import { toAmount } from '@/models/amounts';
import { TandrelEvent, TandrelEventSession, TandrelEventTicket } from '@/models/events/TandrelEvent';
import { type EventReservationStatus, TandrelEventReservation } from '@/models/events/TandrelEventReservation';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { listOrNone, nothing, one } from './core/answers';
import { type FormFields, form, type Upload } from './core/forms';
import { url } from './urls/events';

/** As many tickets of a kind as somebody wants. */
interface WantedTickets {
  ticketId: number;
  quantity: number;
}

export interface TicketTotals {
  subtotal: number;
  discount: number;
  tax: number;
  total: number;
}

/** Some answers come in an envelope. */
const unwrap = (body: any) => body?.data ?? body;
/**
 * Works for a bare reservation and for one inside `data`, so callers need not know which form
 * came.
 */
const readReservation = (body: any) => one(TandrelEventReservation)(unwrap(body));

/**
 * Two rows with a total of 40 give two reservations and 40. Without a total the count of rows
 * stands in, which is 2 here; a total of 0 is kept, because only null and undefined fall back.
 * Anything but an array of reservations is read as no rows.
 */
function readPage(body: any) {
  const found = unwrap(body);
  const rows: unknown[] = Array.isArray(found?.reservations) ? found.reservations : [];
  const reservations = rows.map(one(TandrelEventReservation));
  return { reservations, total: found?.total == null ? reservations.length : toAmount(found.total) };
}

/**
 * The empty object keeps the destructuring from throwing on an empty answer; toAmount then
 * receives undefined for the four amounts.
 */
function readTotals(body: any): TicketTotals {
  const { subtotal, discount, tax, total } = unwrap(body) ?? {};
  return { subtotal: toAmount(subtotal), discount: toAmount(discount), tax: toAmount(tax), total: toAmount(total) };
}

/**
 * The reservation may sit in a field of its own or be the whole answer. `alreadyConfirmed` holds
 * only for a real true, so a missing flag or the text "true" counts as false.
 */
function readCheckIn(body: any) {
  const found = unwrap(body);
  return {
    reservation: one(TandrelEventReservation)(found?.reservation ?? found),
    alreadyConfirmed: found?.alreadyConfirmed === true,
  };
}

/** In a form, an empty text takes away what was there. */
const asForm = (fields: FormFields, file: Upload) =>
  form({
    file,
    ...Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, value === null ? '' : value])),
  });

/** Events of a business, the tickets that it sells for them, and the door. */
export class EventsApi extends ApiCore {
  retrieveBusinessEvents(businessId: Id) {
    return this.get(at(url.BUSINESS_EVENTS, { businessId }), listOrNone(TandrelEvent, 'events'));
  }

  retrieveBusinessEvent(businessId: Id, eventId: Id) {
    return this.get(at(url.BUSINESS_EVENT, { businessId, eventId }), one(TandrelEvent));
  }

  /** A new cover travels with the fields. */
  saveBusinessEvent(businessId: Id, eventId: Id, event: FormFields, file?: Upload | null) {
    // With a file, the fields become a form in which null turns into an empty text. Without one
    // they go out as they are, and null stays null.
    const body = file ? asForm(event, file) : event;
    // A null or zero id means that the event does not exist yet, so it is posted to the list
    // address.
    if (eventId) return this.put(at(url.BUSINESS_EVENT, { businessId, eventId }), body, one(TandrelEvent));
    return this.post(at(url.BUSINESS_EVENTS, { businessId }), body, one(TandrelEvent));
  }

  deleteBusinessEvent(businessId: Id, eventId: Id) {
    return this.delete(at(url.BUSINESS_EVENT, { businessId, eventId }), nothing);
  }

  saveBusinessEventSession(businessId: Id, eventId: Id, sessionId: Id, session: object) {
    // The same choice as for events: without an id the session is created under its event,
    // otherwise the one named is replaced by PUT.
    if (!sessionId)
      return this.post(at(url.BUSINESS_EVENT_SESSIONS, { businessId, eventId }), session, one(TandrelEventSession));
    const address = at(url.BUSINESS_EVENT_SESSION, { businessId, eventId, sessionId });
    return this.put(address, session, one(TandrelEventSession));
  }

  deleteBusinessEventSession(businessId: Id, eventId: Id, sessionId: Id) {
    return this.delete(at(url.BUSINESS_EVENT_SESSION, { businessId, eventId, sessionId }), nothing);
  }

  saveBusinessEventTicket(businessId: Id, eventId: Id, ticketId: Id, ticket: object) {
    // The event must exist first, as its id is part of both addresses.
    if (!ticketId)
      return this.post(at(url.BUSINESS_EVENT_TICKETS, { businessId, eventId }), ticket, one(TandrelEventTicket));
    const address = at(url.BUSINESS_EVENT_TICKET, { businessId, eventId, ticketId });
    return this.put(address, ticket, one(TandrelEventTicket));
  }

  deleteBusinessEventTicket(businessId: Id, eventId: Id, ticketId: Id) {
    return this.delete(at(url.BUSINESS_EVENT_TICKET, { businessId, eventId, ticketId }), nothing);
  }

  // Tickets that were sold -----------------------------------------------------------------------------------------------

  retrieveBusinessEventReservations(
    businessId: Id,
    eventId: Id,
    { from, limit, status }: { from?: number; limit?: number; status?: string | null } = {},
  ) {
    // An empty status is sent as null, the same as none at all. The whole filter object may be
    // left out.
    const query = { from, limit, status: status || null };
    return this.get(at(url.BUSINESS_EVENT_RESERVATIONS, { businessId, eventId }), readPage, { query });
  }

  retrieveBusinessEventReservation(businessId: Id, eventId: Id, reservationId: Id) {
    return this.get(at(url.BUSINESS_EVENT_RESERVATION, { businessId, eventId, reservationId }), readReservation);
  }

  createBusinessEventReservation(
    businessId: Id,
    eventId: Id,
    { customerId, eventSessionId, currency, items }: CreatedReservation,
  ) {
    // `operator` is set here and not by the caller. A missing session becomes null, since JSON
    // would drop an undefined field altogether.
    const body = { operator: true, customerId, eventSessionId: eventSessionId ?? null, currency, items };
    return this.post(at(url.BUSINESS_EVENT_RESERVATIONS, { businessId, eventId }), body, readReservation);
  }

  previewBusinessEventReservationTotals(businessId: Id, eventId: Id, items: WantedTickets[]) {
    // The wanted tickets travel in the body, which is why this is a POST although it just asks for
    // amounts.
    return this.post(at(url.BUSINESS_EVENT_RESERVATION_TOTALS, { businessId, eventId }), { items }, readTotals);
  }

  updateBusinessEventReservationItem(
    businessId: Id,
    eventId: Id,
    reservationId: Id,
    itemId: Id,
    changes: { status: EventReservationStatus },
  ) {
    const address = at(url.BUSINESS_EVENT_RESERVATION_ITEM, { businessId, eventId, reservationId, itemId });
    // Answers nothing, so a caller that shows the reservation has to read it again to see the new
    // status.
    return this.put(address, changes, nothing);
  }

  /** The order through which it is paid; the same one however often somebody asks. */
  openBusinessEventReservationOrder(businessId: Id, eventId: Id, reservationId: Id) {
    // What comes back is read as the reservation, not as the order itself.
    const address = at(url.BUSINESS_EVENT_RESERVATION_ORDER, { businessId, eventId, reservationId });
    return this.post(address, {}, readReservation);
  }

  /** Answers where its guest finds the ticket. */
  publishBusinessEventTicket(businessId: Id, eventId: Id, reservationId: Id, itemId: Id): Promise<string> {
    const address = at(url.BUSINESS_EVENT_RESERVATION_PAPER, { businessId, eventId, reservationId, itemId });
    return this.post(address, {}, ({ resourceUrl }) => resourceUrl);
  }

  checkInBusinessEventTicket(businessId: Id, code: string, deviceId: string | null) {
    // No event id is needed: the address names the business alone, and the ticket is known by its
    // code.
    return this.post(at(url.BUSINESS_EVENT_TICKET_CHECK_IN, { businessId }), { code, deviceId }, readCheckIn);
  }
}

interface CreatedReservation {
  customerId: Id;
  eventSessionId?: Id;
  currency: string | null;
  items: WantedTickets[];
}
