import { ConnectionManager } from '@/api/ConnectionManager';
import { TablesApi } from '@/api/tables';
import { error } from '@/foundation/logs/errors';
import { newUuid } from '@/foundation/uuid';
import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { buildLegibly } from '../escpos/paperText';
import { passOn } from '../print';
import { outbox } from '../queue/Outbox';
import { Turns } from '../queue/Turns';
import { getDetails } from './details';
import { KitchenMemory } from './KitchenMemory';
import { type OnlineProxyOptions, type Route, routeByTags } from './routes';
import { keepWantedLines } from './wantedLines';

const memory = new KitchenMemory();
outbox.onTicketDropped = memory.remove;
export const catchUpWithKitchen = memory.catchUp;

export async function resolveOrderTableSession(order: Order): Promise<RestaurantTableSession | null> {
  const owner = ApplicationManager.getInstance().getOwner();
  if (!order.restaurantTableSessionId || !owner) return null;
  const { userId, businessId } = owner;
  const client = ConnectionManager.getInstance(TablesApi);
  try {
    const session = await client.getTableSession(userId, businessId, order.restaurantTableSessionId);
    const table = session.restaurantTable;
    if (table?.restaurantFloorplanId && !table.floorPlan?.name)
      try {
        table.floorPlan = await client.retrieveFloorPlan(userId, businessId, table.restaurantFloorplanId);
      } catch (failure) {
        error('resolveOrderTableSession/floorPlan', failure);
      }
    return session;
  } catch (failure) {
    error('resolveOrderTableSession', failure);
    return null;
  }
}

const told = ({ lines, notes }: Pick<KitchenTicket, 'lines' | 'notes'>) => JSON.stringify([lines, notes]);

/** What a printer has to hear after its last ticket; null when that is nothing. */
function findNews({ name, order }: Route, last: KitchenTicket | null): KitchenTicket | null {
  const isCanceled = order.orderStatus === OrderStatus.CANCELED;
  const ticket: KitchenTicket = {
    id: newUuid(),
    printer: name,
    lines: getDetails(order),
    notes: order.notes?.trim() || null,
    isCanceled,
    at: order.updatedAt?.toISOString() ?? null,
  };
  if (!last) {
    const isOver = isCanceled || order.hasRefunds() || order.transactions?.some(payment => payment.isMoneyBack());
    return ticket.lines.length && !isOver ? ticket : null;
  }
  // A step that was overtaken by a later one tells nothing new.
  const isOvertaken = !!ticket.at && !!last.at && ticket.at < last.at;
  if (last.isCanceled || (!isCanceled && isOvertaken) || (!last.lines.length && !ticket.lines.length)) return null;
  return isCanceled || told(ticket) !== told(last) ? ticket : null;
}

/** Puts the ticket in its printer's line, unless another device has told the same meanwhile. */
async function queueTicket(route: Route, session: RestaurantTableSession | null) {
  const { name, printer, order } = route;
  const orderId = order.id ?? 0;
  const { buildKitchenTicket } = await import('../documents/kitchenTicket');
  for (let tickets = memory.ticketsOf(order); ; ) {
    const last = tickets.findLast(one => one.printer === name) ?? null;
    const ticket = findNews(route, last);
    if (!ticket) return null;
    const document = await buildLegibly(() => buildKitchenTicket(route, last, session));
    const job = await outbox.keep(printer, document, { orderId, id: ticket.id });
    if (orderId) tickets = await memory.add(orderId, ticket, last?.id ?? null);
    if (!orderId || tickets.some(({ id }) => id === ticket.id)) return { printer, printed: outbox.send(job) };
    await outbox.drop(job);
  }
}

const turns = new Turns();

/**
 * Tells the kitchen: each printer receives one ticket with the lines whose tags name it, and later only what has
 * changed. It may be called at every step of an order, on any device.
 */
export async function printOrderItemsFromTags(
  order: Order,
  _unused: null = null,
  options: OnlineProxyOptions = {},
): Promise<void> {
  // Only the queueing waits for the step before: the next ticket need not wait for its paper.
  const queued = await turns.take(order.id, async () => {
    const tickets = options.onlineProxy ? [] : memory.ticketsOf(order);
    const wanted = await keepWantedLines(order);
    const [routes, session] = await Promise.all([
      routeByTags(wanted, options, tickets),
      resolveOrderTableSession(order),
    ]);
    return Promise.allSettled(routes.map(route => queueTicket(route, session)));
  });
  const prints = await Promise.allSettled(
    queued.map(async one => {
      if (one.status === 'rejected') throw one.reason;
      if (one.value) passOn(one.value.printer, await one.value.printed);
    }),
  );
  const failed = prints.find(one => one.status === 'rejected');
  if (failed) throw failed.reason;
}

/** The kitchen has had its tickets for this order, though nobody could take that down: it gets no others. */
export const noteKitchenTold = (order: Order): Promise<void> =>
  turns.take(order.id, async () => {
    const tickets = memory.ticketsOf(order);
    for (const route of await routeByTags(order, {}, tickets)) {
      const last = tickets.findLast(one => one.printer === route.name) ?? null;
      const ticket = findNews(route, last);
      if (ticket) await memory.add(order.id ?? 0, ticket, last?.id ?? null);
    }
  });
