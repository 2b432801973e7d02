import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import type { Call } from '../../rest/call';
import type { Rules } from '../../rest/family';
import { type Answer, byStaff } from '../../rest/who';
import { openOrder } from './access';

/** More than any order is changed while it is cooked. */
const KEPT = 100;

const ticketsOf = (order: Record<string, any>): KitchenTicket[] => order.kitchenTickets ?? [];

/** Whoever comes second with the same news is not let in, and reads in the answer what has been told. */
function add(call: Call) {
  const { order } = openOrder(call, call.params.orderId);
  const { ticket, after } = call.body as { ticket: KitchenTicket; after: string | null };
  const kitchenTickets = ticketsOf(order);
  const last = kitchenTickets.findLast(({ printer }) => printer === ticket.printer);
  const isKnown = kitchenTickets.some(({ id }) => id === ticket.id);
  if (isKnown || (last?.id ?? null) !== after) return { kitchenTickets };
  return call.records.update(order, { kitchenTickets: [...kitchenTickets, ticket].slice(-KEPT) });
}

function remove(call: Call) {
  const { order } = openOrder(call, call.params.orderId);
  const kitchenTickets = ticketsOf(order).filter(({ id }) => id !== call.params.ticketId);
  return call.records.update(order, { kitchenTickets });
}

const answerTickets =
  (rule: (call: Call) => object): Answer =>
  call => ({ kitchenTickets: ticketsOf(rule(call)) });

/** What the kitchen has been told stands on the order, so that it hears everything once, whichever device tells it. */
export const kitchenTicketRules: Rules = {
  'POST ORDER_KITCHEN_TICKETS': byStaff(answerTickets(add)),
  'DELETE ORDER_KITCHEN_TICKET': byStaff(answerTickets(remove)),
};
