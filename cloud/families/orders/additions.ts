/*
 * Adds and removes the items of one appointment inside an order. Both ways run through
 * changeItems, which finds the service, opens its order and checks that the caller may handle it
 * before the new list is built. The change then goes to changeLines as part of the order's full
 * list of services.
 */
import { Refusal } from '../../http';
import { type Call, missing } from '../../rest/call';
import type { OwnerPath, Row } from '../../rest/records';
import { openOrder } from './access';
import { requireHandling } from './booking';
import { changeLines } from './edit';
import { servicesOf } from './refresh';
import { serviceComposer } from './view';

type Fields = Record<string, any>;

/** Each is a line of its own. */
const MOST = 100;

/** Changes what an appointment consists of, and totals its order anew. */
function changeItems(call: Call, change: (items: Fields[], owner: OwnerPath) => Fields[]): Row {
  const { records, params } = call;
  const id = Number(params.serviceId);
  const service = records.get('services', id);
  if (!service) throw missing();
  const access = openOrder(call, service.orderId);
  requireHandling(call, access, service);
  // The other services of the order go along as they are, since the list handed on stands for all
  // of them.
  const services = servicesOf(records, service.orderId).map(one =>
    one.id === id ? { ...one, serviceItems: change(one.serviceItems, access.owner) } : one,
  );
  changeLines(call, access, { ...access.order, services });
  return serviceComposer(records, access.owner)(records.get('services', id)!);
}

export const addServiceItem = (call: Call): Row =>
  changeItems(call, (items, owner) => {
    const item = call.records.getOwn(owner, 'items', call.body.itemId);
    // A missing, zero, negative or unreadable quantity counts as 1. A quantity of 3 appends three
    // separate lines without an id.
    const quantity = Math.max(1, Number(call.body.quantity) || 1);
    if (!item) throw missing();
    if (quantity > MOST) throw new Refusal(400, 'order/too_many', 'That is too many', { most: MOST });
    const { id: itemId, name, duration } = item;
    const createdAt = new Date().toISOString();
    const added = { itemId, name, duration, modifiersDetails: [], createdAt };
    return [...items, ...Array.from({ length: quantity }, () => added)];
  });

/**
 * An id that matches no line leaves the items as they were, though the order still passes through
 * changeLines.
 */
export const removeServiceItem = (call: Call): Row =>
  changeItems(call, items => items.filter(one => one.id !== Number(call.query.get('serviceItemId'))));
