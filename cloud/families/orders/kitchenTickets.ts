import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { isDue } from '@/models/orders/kitchenTickets';
import { SourceEntity } from '@/models/orders/Order';
import type { Call } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { readAs } from '../../rest/fields';
import type { Records, Row } from '../../rest/records';
import { byStaff } from '../../rest/who';
import { orderToPay } from './access';
import { tellOfSilentPrinter } from './notices';
import { servicesOf } from './refresh';
import { ticketsOf, withOutcome } from './tickets';
import { orderView } from './view';

/** Longer than any printer takes, or is tried. */
const TURN_MS = 90_000;
/** Nobody waits for a dish that long after it was ordered, or after its time. */
const STALE_MS = 12 * 60 * 60_000;

const ticketsIn = (order: Row): KitchenTicket[] => order.kitchenTickets ?? [];

/**
 * Whoever works on an order prints what is due, unless another device is at it. Who still holds a ticket asks for that of
 * the same printer, however old it is. The order comes along as it is now.
 */
function take(call: Call) {
  const { records, params, body } = call;
  const { order, owner } = orderToPay(call, params.orderId);
  const { printer, takenAt: ownTurn } = body.held ?? {};
  const ageOf = (time: string) => Date.now() - Date.parse(time);
  const isFresh = ({ dueSince, lines }: KitchenTicket) =>
    [dueSince, ...lines.map(({ wantedAt }) => wantedAt)].some(time => time && ageOf(time) < STALE_MS);
  const isWanted = (ticket: KitchenTicket) =>
    printer ? ticket.printer === printer : !ticket.isDropped && isFresh(ticket);
  const isTaken = ({ takenAt }: KitchenTicket) => !!takenAt && takenAt !== ownTurn && ageOf(takenAt) < TURN_MS;
  const wanted = ticketsIn(order).filter(ticket => isDue(ticket) && isWanted(ticket));
  const free = wanted.filter(ticket => !isTaken(ticket));
  const isBusy = free.length < wanted.length;
  if (!free.length) return { order: null, isBusy };
  const takenAt = new Date().toISOString();
  const kitchenTickets = ticketsIn(order).map(ticket => (free.includes(ticket) ? { ...ticket, takenAt } : ticket));
  const taken = records.update(order, { kitchenTickets });
  return { order: orderView(records, owner, taken), printers: free.map(({ printer }) => printer), isBusy };
}

/** No guest before a kiosk can help the printer of the kitchen. The team hears once of what waits there. */
function report(records: Records, order: Row, tickets: KitchenTicket[], stuck: KitchenTicket) {
  if (order.sourceEntity !== SourceEntity.KIOSK) return tickets;
  const due = tickets.find(one => one.printer === stuck.printer && isDue(one));
  if (!due?.isReported) tellOfSilentPrinter(records, order, stuck);
  return tickets.map(one => (one === due ? { ...one, isReported: true } : one));
}

/** Answers whether that printer has more to read by now. */
function settle(call: Call) {
  const { records, params, body } = call;
  const { order } = orderToPay(call, params.orderId);
  const ticket = readAs('KitchenTicket', body.ticket) as KitchenTicket;
  const kitchenTickets = withOutcome(ticketsIn(order), ticket, body.outcome);
  const told = ticketsOf(records, { ...order, kitchenTickets }, servicesOf(records, order.id));
  records.update(order, { kitchenTickets: told && ticket.isStuck ? report(records, order, told, ticket) : told });
  return { isDue: !!told?.some(one => one.printer === ticket.printer && isDue(one) && !one.isDropped) };
}

export const kitchenTicketRules: Rules = {
  'POST ORDER_KITCHEN_TICKETS': byStaff(take),
  'PUT ORDER_KITCHEN_TICKETS': byStaff(settle),
};
