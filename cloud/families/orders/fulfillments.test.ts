/*
 * Plays a bar through the API client against one test cloud: a local sale and a delivery order are
 * made once, and three tests then prepare, bring and reassign the delivery. They share the cloud,
 * the order and whoever is signed in, so their order matters. The first leaves five of six lattes
 * done, the second starts from there and ends with the order delivered, and the third sets that
 * delivery back to open statuses.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { OrdersApi } from '@/api/orders';
import type { Json } from '@/models/Model';
import { Order } from '@/models/orders/Order';
import { openTestCloud } from '../../testing';
import { handWorkBack } from './fulfillments';

const client = ConnectionManager.getInstance(OrderListsApi, OrdersApi);
const HOUR = 3_600_000;

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let businessId: number;
let aisha: number;
let orderId: number;
beforeAll(async () => {
  cloud = await openTestCloud();
  const { user, records } = cloud;
  businessId = user.businesses![0].id!;
  aisha = records.list('users', 'system', { firstName: 'Aisha' })[0].id;
  // The price comes from the catalog, and the name doubles as the line's reference, which works
  // because no order here holds the same item twice.
  const lineOf = (name: string, quantity: number) => {
    const [{ id: itemId, price }] = records.list('items', `businesses/${businessId}`, { name });
    return { itemId, name, price, quantity, type: 'product', orderReference: name };
  };
  // Whatever is passed in `more` replaces the defaults, the single latte included.
  const sell = async (more: object) => {
    const order = new Order().deserialize({
      businessId,
      sellerUserId: user.id,
      products: [lineOf('Latte', 1)],
      ...more,
    });
    return (await client.createOrder(user.id, order, 'in-progress')).id!;
  };
  // No setup is given here, so this order shows that an open one is listed as well: it is the
  // second of the two rows expected below.
  await sell({ type: 'local' });
  // An hour ago, so that the order is overdue as long as one line is unfinished. The date stands
  // on the finished espresso, yet counts for the whole order.
  const expectedCompletionAt = new Date(Date.now() - HOUR).toISOString();
  orderId = await sell({
    type: 'delivery',
    products: [lineOf('Latte', 5), lineOf('Espresso', 1)],
    address: { firstLine: '12 Pier Road', city: 'Portland', latitude: 43.6, longitude: -70.2 },
    fulfillmentSetup: {
      deliveryNotes: 'Ring twice',
      assignedDeliveryPersonId: aisha,
      items: [{ index: 1, status: 'fulfilled', fulfilledQuantity: 1, expectedCompletionAt }],
    },
  });
});
afterAll(() => cloud.close());

const rowOf = (rows: Json[]) => rows.find(row => row.orderId === orderId)!;

test('what is prepared counts up to what was ordered', async () => {
  const rows = await client.retrieveFulfillments(null, businessId);
  expect(rows).toHaveLength(2);
  const row = rowOf(rows);
  expect(row).toMatchObject({ status: 'partially-fulfilled', scheduling: 'overdue' });
  expect(row.items).toMatchObject([
    { name: 'Latte', quantity: 5, fulfilledQuantity: 0, status: 'pending' },
    { name: 'Espresso', fulfilledQuantity: 1, status: 'fulfilled' },
  ]);
  // The line's id alone is sent; the cloud finds the order by it.
  const count = (fulfilledQuantity: number) =>
    client.updateFulfillmentItem(null, businessId, row.items[0].id, { fulfilledQuantity });
  expect(await count(3)).toMatchObject({ fulfilledQuantity: 3, status: 'partially-fulfilled', completedAt: null });
  // Seven of five is cut to five, which equals the quantity and so finishes the line.
  expect(await count(7)).toMatchObject({ fulfilledQuantity: 5, status: 'fulfilled', completedAt: expect.any(String) });
  expect(await client.retrieveFulfillments(null, businessId, 'fulfilled')).toMatchObject([{ orderId }]);

  // Writes to the order directly and leaves the plan as it is: five done of now six must turn the
  // row back to partly fulfilled when it is read.
  const order = cloud.records.get('orders', orderId)!;
  const [latte, ...others] = order.products;
  cloud.records.update(order, { products: [{ ...latte, quantity: 6 }, ...others] });
  expect(await client.retrieveFulfillments(null, businessId, 'fulfilled')).toEqual([]);
});

test('whoever brings an order finds it among hers, and nobody else’s', async () => {
  await cloud.signIn('aisha@harbor.example');
  const mine = await client.retrieveDeliveries(null, businessId);
  expect(mine).toMatchObject([
    {
      orderId,
      delivery: { method: 'delivery', address: '12 Pier Road, Portland', notes: 'Ring twice', assignedToId: aisha },
    },
  ]);
  // Asked for the person instead of the business, the list holds what she is to bring and leaves
  // out the local sale.
  expect(await client.retrieveFulfillments(aisha, null)).toHaveLength(1);
  const update = (fields: object) => client.updateDelivery(null, businessId, mine[0].delivery.id, fields);
  // Five of six lattes are done at this point; delivering makes up the sixth.
  expect(await update({ status: 'delivered' })).toMatchObject({ status: 'delivered' });
  // Nothing of it is left to prepare.
  expect(await client.retrieveFulfillments(null, businessId, 'fulfilled')).toMatchObject([{ orderId }]);
  const owner = `businesses/${businessId}` as const;
  const pier = cloud.records.insert('customer-addresses', owner, {
    firstLine: '3 Pier',
    latitude: 43.7,
    longitude: -70.3,
  });
  expect(await update({ addressId: pier.id })).toMatchObject({ address: '3 Pier', latitude: 43.7 });
  // The receipt and the driver's map read it there.
  expect(cloud.records.get('orders', orderId)!.address).toMatchObject({ firstLine: '3 Pier' });
  await expect(update({ status: 'lost' })).rejects.toThrow();
  // Nobody on the team has this id.
  await expect(update({ assignedToId: 999_999 })).rejects.toThrow();
});

test('what somebody who leaves was still to bring waits for others, and what she is on the way with stays hers', async () => {
  await cloud.signIn('elena@harbor.example');
  const owner = `businesses/${businessId}` as const;
  // Each call assigns the delivery to her again, so the second does not depend on what the first
  // left.
  const bring = async (status: string) => {
    await client.updateDelivery(null, businessId, orderId, { status, assignedToId: aisha });
    handWorkBack(cloud.records, owner, aisha);
    return rowOf(await client.retrieveDeliveries(null, businessId)).delivery.assignedToId;
  };
  // All lines are fulfilled by now, so the delivery alone decides whether the plan still counts as
  // open.
  expect(await bring('out-for-delivery')).toBe(aisha);
  expect(await bring('ready')).toBeNull();
});
