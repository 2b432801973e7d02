import { addDays } from 'date-fns/addDays';
import { getTimeZone } from '@/foundation/format/clock';
import { getDateFromDateAndString } from '@/foundation/format/dateFields';
import { openOrder, reserve } from '../../families/events/booking';
import { recordPayment } from '../../families/orders/pay';
import { createReservation } from '../../families/reservations/booking';
import type { Tools } from '../../rest/call';
import { inNameOf } from '../../rest/inNameOf';
import type { OwnerPath, Row } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';
import { readDrawing } from './pictures';

/** Late at night, the next evening is tomorrow's. */
const LAST_HOUR = 17;
const tonight = (hour: string) => {
  const now = new Date();
  return getDateFromDateAndString(now.getHours() < LAST_HOUR ? now : addDays(now, 1), hour).toISOString();
};

/** What guests can reserve, and what there are tickets for. */
export function createSpacesAndEvents({ records, files }: Tools, owner: OwnerPath, shop: Shop) {
  const { add, find } = adder(records, owner);
  const timezone = getTimeZone();
  for (const { name, capacity, rules } of shop.spaces ?? []) {
    const { schedule, ...more }: Record<string, any> = rules ?? {};
    add('reservation-spaces', {
      name,
      capacity,
      enabled: true,
      ...more,
      schedule: schedule && { ...schedule, timezone },
    });
  }
  for (const { sessions, tickets, cover, tax, sold, ...event } of shop.events ?? []) {
    const picture = cover ? files.write(owner, readDrawing(cover), { type: 'image/webp' }) : null;
    const { address } = shop.detail;
    const eventId = add('events', {
      ...event,
      startDate: tonight(sessions[0][0]),
      endDate: tonight(sessions.at(-1)![1]),
      isPaid: true,
      payAtVenue: true,
      addressId: add('addresses', address),
      resourceId: picture?.id ?? null,
      resourceUrl: picture?.url ?? null,
    });
    for (const [start, end] of sessions)
      add('event-sessions', { eventId, startDatetime: tonight(start), endDatetime: tonight(end) });
    const ticketTaxIds = tax ? [find('taxes', tax).id] : [];
    for (const ticket of tickets) add('event-tickets', { eventId, maxPerOrder: null, ...ticket, ticketTaxIds });
  }
}

/** Who comes tonight: to a table, or with tickets that are paid. */
export function createBookings(tools: Tools, owner: OwnerPath, shop: Shop) {
  const { records } = tools;
  const { find } = adder(records, owner);
  const call = inNameOf(tools, owner);
  const guest = (name: string) => find('customers', name, 'fullName').id;
  for (const { name, tonight: guests = {}, rules } of shop.spaces ?? [])
    for (const [who, [hour, partySize, specialRequests = null]] of Object.entries(guests)) {
      const { defaultDurationMinutes: durationMinutes } = rules as Row;
      const space = { reservationsSpaceId: find('reservation-spaces', name).id, reservedAt: tonight(hour) };
      const body = { ...space, durationMinutes, partySize, customerId: guest(who), specialRequests, source: 'phone' };
      createReservation({ ...call, body });
    }
  for (const { name, sold } of shop.events ?? []) {
    const eventId = find('events', name).id;
    const query = new URLSearchParams({ eventId: String(eventId) });
    const sessions = records.list('event-sessions', owner, { eventId });
    for (const [who, [ticket, quantity, session]] of Object.entries(sold)) {
      const items = [{ ticketId: find('event-tickets', ticket).id, quantity }];
      const body = { customerId: guest(who), eventSessionId: sessions[session].id, items };
      const { id: reservationId } = reserve({ ...call, query, body }) as Row;
      const { orderId } = openOrder({ ...call, params: { reservationId: String(reservationId) } }) as Row;
      const order = records.get('orders', orderId)!;
      const tenders = [{ type: 'cash', amount: order.total }];
      const payment = { amount: order.total, tenders, tips: [], cashDiscount: false, billId: null };
      recordPayment(call, { order, owner, byStaff: true }, payment);
    }
  }
}
