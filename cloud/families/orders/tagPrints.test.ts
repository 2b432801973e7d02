/*
 * Follows one order through its tag prints and checks that each request gives only what has
 * changed since the last print. The tags, the item and the order are written straight into the
 * records, and the prints are asked for through the client.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { openTestCloud } from '../../testing';

const client = ConnectionManager.getInstance(OrderListsApi);

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeAll(async () => {
  cloud = await openTestCloud();
});
afterAll(() => cloud.close());

test('a tag prints what is new once, and everything for whoever only looks', async () => {
  const { records, user } = cloud;
  const businessId = user.businesses![0].id!;
  const insert = (collection: string, fields: object) => records.insert(collection, `businesses/${businessId}`, fields);
  const grill = insert('tags', { name: 'Grill', type: 'items', printOnlyChanges: true });
  const pickup = insert('tags', { name: 'Pickup', type: 'items', triggerAfterPayment: true, onlineProxyId: 5 });
  const burger = { itemId: insert('items', { name: 'Burger', itemTagIds: [grill.id, pickup.id] }).id, name: 'Burger' };
  const order = insert('orders', { orderStatus: 'in-progress', products: [{ ...burger, id: 1, quantity: 1 }] });
  // Puts each print into one text, the tag's name followed by its quantities.
  const prints = async (...how: [set?: string | null, mode?: string]) => {
    const items = await client.retrieveOrderTagPrintDetails(null, businessId, order.id, ...how);
    return items.map(({ tag, lines }) => [tag.name, ...lines.map((line: any) => line.quantity)].join(' '));
  };

  // A preview does not count as printed, so the next request still gives the same line.
  expect(await prints(null, 'preview')).toEqual(['Grill 1']);
  expect(await prints()).toEqual(['Grill 1']);
  expect(await prints()).toEqual([]);
  records.update(order, { products: [{ ...burger, id: 1, quantity: 3 }] });
  // One burger of the three is on paper already, so 2 are left to print.
  expect(await prints()).toEqual(['Grill 2']);
  // The pickup tag belongs to the set after payment and has printed nothing yet, so it gives all
  // 3.
  expect(await prints('after-payment')).toEqual(['Pickup 3']);
  records.update(order, { orderStatus: 'canceled' });
  // Canceling takes back what the grill was told before, 1 + 2.
  expect(await prints()).toEqual(['Grill -3']);
});
