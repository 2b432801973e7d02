import type { KitchenTicket } from '@/models/orders/KitchenTicket';
import { isDue } from '@/models/orders/kitchenTickets';
import { managersOf, notify } from '../../rest/notices';
import type { Records, Row } from '../../rest/records';
import { pathOf, signInIds } from '../displays/devices';
import { WAITING } from '../displays/waitingTickets';
import { unprintedNotice } from './notices';
import { ticketsOf, withOutcome } from './tickets';
import { orderView } from './view';

const PROXY = /^proxy (\d+)$/;
/** The kitchen waits for its paper meanwhile. */
const PATIENCE_MS = 2 * 60_000;

/** Nobody has turned to it there. Whoever works on the order next prints it, and whoever has sold it hears of that now. */
function takeBack(records: Records, orderId: number, proxyName: string, ticket: KitchenTicket) {
  const order = records.get('orders', orderId);
  const known: KitchenTicket[] = order?.kitchenTickets ?? [];
  if (!order || !known.some(({ id }) => id === ticket.id)) return;
  const owner = records.ownerOf(orderId)!;
  const services = records.list('services', null, { orderId });
  const kitchenTickets = ticketsOf(
    records,
    { ...order, kitchenTickets: withOutcome(known, ticket, 'failed') },
    services,
  )?.map(one => (isDue(one) && one.printer === ticket.printer ? { ...one, isReturned: true } : one));
  records.update(order, { kitchenTickets });
  const told = order.sellerUserId ? [order.sellerUserId] : managersOf(records, owner);
  notify(records, null, told, unprintedNotice(records, order, proxyName, ticket));
}

const requestPath = (proxyId: number, requestId: string) => `${pathOf('proxy-devices', proxyId)}/requests/${requestId}`;

/** Waits for the device that was given the ticket, and takes it back from one that has not turned to it. */
function watchTicket(records: Records, { id, createdAt }: Row) {
  const giveUp = () => {
    const waiting = records.isOpen() && records.get(WAITING, id);
    if (!waiting) return;
    const { orderId, proxyId, request, name, ticket } = waiting;
    records.atomically(() => {
      records.remove(id);
      records.share(requestPath(proxyId, request), { id: request, proxyId, status: 'canceled' });
      takeBack(records, orderId, name, ticket);
    });
  };
  setTimeout(giveUp, Math.max(0, Date.parse(createdAt) + PATIENCE_MS - Date.now())).unref();
}

/** Those that were waiting when the cloud ended. */
export function watchTickets(records: Records) {
  for (const waiting of records.list(WAITING, null)) watchTicket(records, waiting);
}

/**
 * Gives the tickets of stations that a print proxy serves to that device, which prints them whoever is signed in there.
 * What is meant for one that is no longer there comes out at the counter, as with any printer.
 */
export function tellProxies(records: Records, order: Row): Row {
  const owner = records.ownerOf(order.id)!;
  let kitchenTickets = order.kitchenTickets ?? [];
  for (const ticket of kitchenTickets.filter(isDue)) {
    const proxyId = Number(PROXY.exec(ticket.printer)?.[1]);
    const proxy = proxyId && records.getOwn(owner, 'proxy-devices', proxyId);
    if (!proxy || ticket.isReturned) continue;
    const tagSet = order.paymentStatus === 'completed' ? 'both' : 'not-after-payment';
    const payload = { orderId: order.id, tagSet, ticket, order: orderView(records, owner, order) };
    const request = {
      id: ticket.id,
      proxyId,
      requestType: 'print-order-tags',
      requestPayload: JSON.stringify(payload),
      status: 'none',
      memberIds: signInIds(records, owner),
    };
    records.share(requestPath(proxyId, ticket.id), request);
    const name = proxy.name ?? '';
    const createdAt = new Date().toISOString();
    const waiting = { request: ticket.id, name, orderId: order.id, proxyId, ticket, createdAt };
    watchTicket(records, records.insert(WAITING, owner, waiting));
    kitchenTickets = withOutcome(kitchenTickets, ticket, 'printed').filter(one => one.id !== ticket.id || !isDue(one));
  }
  return kitchenTickets === order.kitchenTickets || !order.kitchenTickets
    ? order
    : records.update(order, { kitchenTickets });
}
