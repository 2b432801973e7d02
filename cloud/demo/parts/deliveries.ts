/*
 * Creates open orders for delivery or pick-up, timed in minutes from now. Each one resolves its
 * customer, its items and the person who brings it, so these must exist beforehand. The street
 * decides the kind: with one, an address is added and the order is a delivery; without one, it is
 * a take-out. A given status marks the goods as done and is then written to the fulfillment.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { OrderType } from '@/models/orders/values';
import { createOrder } from '../../families/orders/save';
import type { Tools } from '../../rest/call';
import { inNameOf } from '../../rest/inNameOf';
import { type OwnerPath, ownerFields } from '../../rest/records';
import type { Shop } from '../Shop';
import { adder } from './adder';

/** What guests have ordered for later, with who brings it. */
export function createDeliveries(tools: Tools, owner: OwnerPath, { deliveries = [], detail }: Shop) {
  const { records } = tools;
  const { add, find } = adder(records, owner);
  const now = new Date();
  for (const { customer, street, place, due, by, items, status, notes } of deliveries) {
    const { id: requestCustomerId } = find('customers', customer, 'fullName');
    // Fields of place win over the shop's own address, which fills in the rest, such as what the
    // guest's entry leaves out.
    const addressId =
      street &&
      add('customer-addresses', {
        ...detail.address,
        ...place,
        customerId: requestCustomerId,
        firstLine: street,
        formatted: null,
      });
    // The first user with that first name is taken, and there must be one.
    const { id: assignedToId } = records.list('users', 'system', { firstName: by })[0];
    // Goods are ready before they are due: with due at 45, after 25 minutes for a delivery and
    // after 40 for a take-out.
    const expectedCompletionAt = addMinutes(now, due - (street ? 20 : 5)).toISOString();
    // Products and fulfillment items are both mapped from this list, which keeps index pointing at
    // the right product.
    const goods = Object.entries(items);
    const order = createOrder(inNameOf(tools, owner), {
      ...ownerFields(owner),
      behavior: 'sale',
      sourceEntity: 'cashier',
      type: street ? OrderType.DELIVERY : OrderType.TAKE_OUT,
      requestCustomerId,
      products: goods.map(([name, quantity]) => ({ itemId: find('items', name).id, quantity })),
      fulfillmentSetup: {
        expectedDeliveryAt: addMinutes(now, due).toISOString(),
        assignedDeliveryPersonId: assignedToId,
        deliveryNotes: notes,
        deliveryAddressId: addressId,
        items: goods.map(([, quantity], index) => ({
          index,
          fulfilledQuantity: status ? quantity : 0,
          status: status ? 'fulfilled' : 'pending',
          expectedCompletionAt,
          completedAt: status ? now.toISOString() : null,
        })),
      },
    });
    // The fulfillment is found through the new order's id. Spreading its delivery keeps the other
    // fields while status is replaced.
    const [plan] = records.list('fulfillments', owner, { orderId: order.id });
    if (status) records.update(plan, { delivery: { ...plan.delivery, status } });
  }
}
