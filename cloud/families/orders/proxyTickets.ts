import { isDue } from '@/models/orders/kitchenTickets';
import type { Records, Row } from '../../rest/records';
import { pathOf, signInIds } from '../displays/devices';
import { withOutcome } from './tickets';
import { orderView } from './view';

const PROXY = /^proxy (\d+)$/;

/**
 * Gives the tickets of stations that a print proxy serves to that device, which prints them whoever is signed in there.
 * What is meant for one that is no longer there comes out at the counter, as with any printer.
 */
export function tellProxies(records: Records, order: Row): Row {
  const owner = records.ownerOf(order.id)!;
  let kitchenTickets = order.kitchenTickets ?? [];
  for (const ticket of kitchenTickets.filter(isDue)) {
    const proxyId = Number(PROXY.exec(ticket.printer)?.[1]);
    if (!proxyId || !records.getOwn(owner, 'proxy-devices', proxyId)) continue;
    const tagSet = order.paymentStatus === 'completed' ? 'both' : 'not-after-payment';
    const payload = { orderId: order.id, tagSet, ticket, order: orderView(records, owner, order) };
    records.share(`${pathOf('proxy-devices', proxyId)}/requests/${ticket.id}`, {
      id: ticket.id,
      proxyId,
      requestType: 'print-order-tags',
      requestPayload: JSON.stringify(payload),
      status: 'none',
      memberIds: signInIds(records, owner),
    });
    kitchenTickets = withOutcome(kitchenTickets, ticket, 'printed').filter(one => one.id !== ticket.id || !isDue(one));
  }
  return kitchenTickets === order.kitchenTickets || !order.kitchenTickets
    ? order
    : records.update(order, { kitchenTickets });
}
