import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { isDue, isSameLine, type KitchenWork, refreshTickets } from '@/models/orders/kitchenTickets';
import type { Records, Row } from '../../rest/records';
import { nameOfTable } from '../tables/tableRecords';
import { isOpenTask } from '../workstations/live';
import { isBegun, lineOfTask, waitsForMoney, workOf } from './lines';
import { plannedLines } from './planned';

/** Without a screen nobody says when a dish is finished. So long after it was wanted, a closed sale has been served. */
const SERVED_MS = 60 * 60_000;

/** Whether the kitchen has done its work on a line: its screens know, where there are any. */
function isFinished(records: Records, order: Row, line: Parameters<typeof isSameLine>[0], wantedAt: string | null) {
  const all = records.list('workstation-tasks', records.ownerOf(order.id)!, { orderId: order.id });
  const tasks = all.filter(task => isSameLine(lineOfTask(task), line));
  if (tasks.length) return !tasks.some(isOpenTask);
  return order.orderStatus === 'completed' && Date.now() - Date.parse(wantedAt ?? order.createdAt) > SERVED_MS;
}

/** What the printers of the kitchen have read of an order, and what they must still read. */
export function ticketsOf(records: Records, order: Row, services: Row[]): KitchenTicket[] | null {
  const isCanceled = order.orderStatus === 'canceled';
  if (!isCanceled && !isBegun(order)) return order.kitchenTickets ?? null;
  const isPaid = order.paymentStatus === 'completed';
  const tags = new Map(records.list('tags', records.ownerOf(order.id)!).map(tag => [tag.id, tag]));
  const printersOf = (id: number) => {
    const tag = tags.get(id);
    const name = tag?.printerId ?? (tag?.onlineProxyId && `proxy ${tag.onlineProxyId}`);
    return name ? [{ name: String(name), isTimeUp: isPaid || !waitsForMoney(order, tag) }] : [];
  };
  const work = plannedLines(records, order, services).flatMap(
    ({ line, ids, left, tagIds, wantedAt, made }): KitchenWork[] => {
      const { lineReference: reference, modifiersDetails, itemNotes, name } = workOf(line, ids);
      const modifiers = modifiersDetails.map(({ name, quantity }: Row) => ({
        name: name ?? '',
        quantity: quantity ?? 1,
      }));
      const notes = itemNotes?.trim() || null;
      const told = { ...ids, reference, name, quantity: left, modifiers, notes, wantedAt };
      const isReturned = left < line.quantity;
      const isMade = isReturned && (made >= line.quantity || isFinished(records, order, told, wantedAt));
      const printers = tagIds.flatMap(printersOf);
      return left > 0 || isMade ? [{ line: told, printers, made: isMade ? line.quantity : 0 }] : [];
    },
  );
  // Whoever has eaten and paid may sit down elsewhere: nothing is carried after her.
  const isOver = isPaid && order.orderStatus === 'completed';
  const place = isOver ? null : nameOfTable(records, order.restaurantTableSessionId);
  const notes = order.notes?.trim() || null;
  return refreshTickets({ work, notes, place, isCanceled }, order.kitchenTickets ?? null);
}

/** Takes down what the kitchen must have heard of an order from before anybody did, as long as that is still to be seen. */
export const withTickets = (records: Records, order: Row, services: Row[]): Row =>
  order.kitchenTickets ? order : { ...order, kitchenTickets: ticketsOf(records, order, services) };

/** The tickets once a device has said what became of one. */
export function withOutcome(tickets: readonly KitchenTicket[], ticket: KitchenTicket, outcome: unknown) {
  const others = tickets.filter(({ printer }) => printer !== ticket.printer);
  const own = tickets.filter(({ printer }) => printer === ticket.printer);
  const told = own.filter(one => !isDue(one));
  const due = own.filter(isDue).map(one => ({ ...one, takenAt: null }));
  const last = told.at(-1);
  const place = told.findIndex(({ id }) => id === ticket.id);
  if (outcome === 'printed') {
    const { dueSince, takenAt, isDropped, isReturned, isStuck, isReported, ...read } = ticket;
    // Others may not have waited for this news: then the kitchen has heard more since.
    if (place < 0 && (!last?.lines.length || last.id === ticket.after)) told.push(read);
  } else if (outcome === 'dropped') for (const one of due) one.isDropped = one.id === ticket.id;
  // It was taken for printed, as those that build on it.
  else if (place >= 0) told.splice(place);
  return [...others, ...told, ...due];
}

/** A till without a network has printed some of them itself. */
export const withNews = (tickets: KitchenTicket[] | null, news: KitchenTicket[] | null) =>
  (news ?? [])
    .filter(ticket => ticket.lines.length > 0 && !isDue(ticket))
    .reduce((known, ticket) => withOutcome(known, ticket, 'printed'), tickets ?? []);

/** Nobody makes it any more, unless somebody asks for the paper. */
export const withoutDue = (tickets: KitchenTicket[]) =>
  tickets.map(ticket => (isDue(ticket) ? { ...ticket, isDropped: true } : ticket));
