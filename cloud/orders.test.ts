import { Order } from '@/models/Order';
import type { OrderTotals } from '@/models/OrderTotals';
import { openTestCloud } from './testing';

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let userId: number;
let businessId: number;
beforeAll(async () => {
  cloud = await openTestCloud();
  userId = cloud.user.id!;
  businessId = cloud.user.businesses![0].id!;
});
afterAll(() => cloud.close());

let lines = 0;
const sale = async (names: string[], fields: object = {}) => {
  const items = (await cloud.client.retrieveItemsCategories(null, businessId)).flatMap(one => one.items ?? []);
  const products = names.map(name => {
    const item = items.find(one => one.name === name)!;
    return {
      orderReference: `line ${++lines}`,
      itemId: item.id,
      name,
      type: item.type,
      price: item.price,
      quantity: 1,
    };
  });
  return new Order().deserialize({ businessId, type: 'local', behavior: 'sale', products, services: [], ...fields });
};

test('a sale', async () => {
  const { client } = cloud;
  const order = await sale(['Latte', 'Butter Croissant']);
  const totals: OrderTotals = await client.retrieveOrderTotals(userId, order);
  expect(totals).toMatchObject({ subtotal: 9.25, tax: 0.74, total: 9.99, cashTotal: 9.99 });
  const saved = await client.createOrder(userId, order, 'completed');
  expect(saved).toMatchObject({ total: 9.99, paid: 0, orderStatus: 'completed', paymentStatus: 'pending' });
  const again = await client.createOrder(userId, order, 'completed');
  expect(again.id).toBe(saved.id);
  const paid = await client.cashPaymentReceived(userId, saved.id, [{ type: 'cash', value: 20 }], 10.01, false, 0, []);
  expect(paid).toMatchObject({ paid: 9.99, paymentStatus: 'completed' });
});
