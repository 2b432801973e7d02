/**
 * Paths for events and their sessions, tickets and reservations, all under one business. The event
 * is a path segment when addressed itself, but its children are siblings of it and carry eventId
 * in the query: ticket 4 of event 9 in business 2 is v1/businesses/2/event-tickets/4?eventId=9.
 * Ticket check-in takes no eventId, while the reservation item and paper paths also need itemId.
 */
export const url = {
  BUSINESS_EVENTS: 'v1/businesses/:businessId/events',
  BUSINESS_EVENT: 'v1/businesses/:businessId/events/:eventId',
  BUSINESS_EVENT_SESSIONS: 'v1/businesses/:businessId/event-sessions?eventId=:eventId',
  BUSINESS_EVENT_SESSION: 'v1/businesses/:businessId/event-sessions/:sessionId?eventId=:eventId',
  BUSINESS_EVENT_TICKETS: 'v1/businesses/:businessId/event-tickets?eventId=:eventId',
  BUSINESS_EVENT_TICKET: 'v1/businesses/:businessId/event-tickets/:ticketId?eventId=:eventId',
  BUSINESS_EVENT_TICKET_CHECK_IN: 'v1/businesses/:businessId/event-tickets/check-in',
  BUSINESS_EVENT_RESERVATIONS: 'v1/businesses/:businessId/event-reservations?eventId=:eventId',
  BUSINESS_EVENT_RESERVATION: 'v1/businesses/:businessId/event-reservations/:reservationId?eventId=:eventId',
  BUSINESS_EVENT_RESERVATION_TOTALS: 'v1/businesses/:businessId/event-reservations/totals?eventId=:eventId',
  BUSINESS_EVENT_RESERVATION_ORDER:
    'v1/businesses/:businessId/event-reservations/:reservationId/order?eventId=:eventId',
  BUSINESS_EVENT_RESERVATION_ITEM:
    'v1/businesses/:businessId/event-reservations/:reservationId/item?eventId=:eventId&itemId=:itemId',
  BUSINESS_EVENT_RESERVATION_PAPER:
    'v1/businesses/:businessId/event-reservations/:reservationId/paper?eventId=:eventId&itemId=:itemId',
} as const;
