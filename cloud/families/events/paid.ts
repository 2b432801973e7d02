import { EventReservationStatus as Status } from '@/models/events/TandrelEventReservation';
import { Refusal } from '../../http';
import { noteEvent } from '../../rest/feed';
import type { Records, Row } from '../../rest/records';
import { unitsKept } from '../orders/giftCards';
import { RESERVATIONS } from './seats';

/** Names the line of an order that sells a kind of ticket. */
export const lineOf = (ticketId: number) => `ticket-${ticketId}`;

const isOpen = ({ status }: Row) => status === Status.PENDING || status === Status.CONFIRMED;

function countByLine(items: readonly Row[]) {
  const counted = new Map<string, number>();
  for (const { ticketId } of items) counted.set(lineOf(ticketId), (counted.get(lineOf(ticketId)) ?? 0) + 1);
  return counted;
}

const reservationFor = (records: Records, { eventReservationId }: Row) =>
  eventReservationId ? records.get(RESERVATIONS, eventReservationId) : null;

/** Seats were counted when they were taken: an order that pays for them sells neither more nor fewer. */
export function requireTickets(records: Records, order: Row) {
  const reservation = reservationFor(records, order);
  if (!reservation || !isOpen(reservation)) return;
  const lines: Row[] = order.products ?? [];
  for (const [reference, count] of countByLine(reservation.items))
    if (lines.find(({ orderReference }) => orderReference === reference)?.quantity !== count)
      throw new Refusal(409, 'event/order_fixed', 'These tickets are sold in one order: cancel it to give them back');
}

/** Tickets are good while their order is paid. What was called off or given back lets nobody in, and its seats are free. */
export function syncTickets(records: Records, order: Row, isPaid: boolean, isGivenBack: boolean) {
  const reservation = reservationFor(records, order);
  if (!reservation || !isOpen(reservation)) return;
  const change = (fields: object) => {
    noteEvent(records, reservation.eventId);
    records.update(reservation, fields);
  };
  if (order.orderStatus === 'canceled' || isGivenBack) return change({ status: Status.CANCELLED });
  const unitsOf = unitsKept(records, order);
  const left = new Map((order.products as Row[]).map(line => [line.orderReference, unitsOf(line)]));
  // Whoever has come in already keeps her ticket before the others.
  const inOrder = [...reservation.items].sort((one, other) => Number(!one.checkedInAt) - Number(!other.checkedInAt));
  const returned = new Set<number>();
  for (const { id, ticketId } of inOrder) {
    const units = left.get(lineOf(ticketId)) ?? 0;
    if (units < 1) returned.add(id);
    left.set(lineOf(ticketId), units - 1);
  }
  const items = reservation.items.map((item: Row) =>
    returned.has(item.id) ? { ...item, status: Status.CANCELLED } : item,
  );
  const status = returned.size === items.length ? Status.CANCELLED : isPaid ? Status.CONFIRMED : Status.PENDING;
  if (status !== reservation.status || returned.size) change({ status, items });
}
