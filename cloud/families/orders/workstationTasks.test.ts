/*
 * Drives orders through the API clients against a test cloud and reads the resulting screen tasks
 * straight from its records. The first test takes an order through change, payment and refund, and
 * cancels a second one; the other test adds a kitchen screen to which no tag leads. Both share one
 * cloud that is opened once, so tags and tasks from the first test are still there in the second.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import { PaymentsApi } from '@/api/payments';
import { TransactionsApi } from '@/api/transactions';
import { Order } from '@/models/orders/Order';
import { openTestCloud } from '../../testing';

const client = ConnectionManager.getInstance(CatalogApi, OrderStatesApi, OrdersApi, PaymentsApi, TransactionsApi);
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeAll(async () => {
  cloud = await openTestCloud();
});
afterAll(() => cloud.close());

test('screens receive the lines of their tags, at once or once paid, and hear of changes and of the end', async () => {
  const { user, records } = cloud;
  const businessId = user.businesses![0].id!;
  for (const [workstationId, name] of ['Kitchen', 'Bar'].entries())
    records.update(records.list('tags', `businesses/${businessId}`, { name })[0], {
      workstationId: workstationId + 1,
      triggerAfterPayment: name === 'Bar',
      startAfterTime: 5,
    });
  // The fourth value is the quantity before the last change, and undefined for a task that has not
  // changed since it was made.
  const tasks = () =>
    records
      .list('workstation-tasks')
      .map(({ name, quantity, status, previousData }) => [name, quantity, status, previousData?.quantity]);

  const items = (await client.retrieveItemsCategories(null, businessId)).flatMap(one => one.items ?? []);
  const products = ['Butter Croissant', 'Latte'].map(wanted => {
    const { id: itemId, name, price, type } = items.find(({ name }) => name === wanted)!;
    return { orderReference: name, itemId, name, price, type, quantity: 1 };
  });
  const draftOf = (lines: object[]) =>
    new Order().deserialize({ businessId, type: 'local', behavior: 'sale', products: lines, services: [] });
  // The latte is missing here because its Bar tag waits for payment.
  const order = await client.createOrder(user.id, draftOf(products), 'in-progress');
  expect(tasks()).toEqual([['Butter Croissant', 1, 'pending', undefined]]);

  order.products![0].quantity = 3;
  // Saving the order as completed does not pay it, so still no latte; the croissant's task is
  // updated in place and remembers the 1.
  const changed = await client.editOrder(user.id, order.id, order, 'completed');
  expect(tasks()).toEqual([['Butter Croissant', 3, 'pending', 1]]);

  const total = changed.total!;
  // Payment makes the latte due. The croissant keeps its earlier 1, since previousData is replaced
  // only when quantity, modifiers, name or notes change.
  await client.cashPaymentReceived(user.id, order.id, [{ type: 'cash', value: total } as never], 0, false, 0, []);
  expect(tasks()).toEqual([
    ['Butter Croissant', 3, 'pending', 1],
    ['Latte', 1, 'pending', undefined],
  ]);
  const [{ createdAt, startedAt }] = records.list('workstation-tasks');
  // The tag starts work five minutes after the task is made, which is 300,000 ms; the limit leaves
  // ten seconds of room.
  expect(Date.parse(startedAt) - Date.parse(createdAt)).toBeGreaterThan(290_000);

  // One croissant and the latte that is made already go back.
  const [, latte] = records.list('workstation-tasks');
  records.update(latte, { status: 'completed' });
  // One of each goes back. The open croissant task drops from 3 to 2, while the finished latte
  // stays at 1, because countWanted does not lower what has been made.
  const returned = changed.products!.map(({ id }) => ({ productId: id!, quantity: 1, inventoryType: 'return' }));
  await client.createOrderRefund(null, businessId, order.id, returned);
  expect(tasks()).toEqual([
    ['Butter Croissant', 2, 'pending', 3],
    ['Latte', 1, 'completed', undefined],
  ]);

  const other = await client.createOrder(user.id, draftOf([{ ...products[0], orderReference: 'x' }]), 'in-progress');
  await client.updateOrderCanceled(user.id, other.id, 'business-decision', '');
  // The task falls to 0 but stays pending: on a kitchen screen the cooks take a canceled line off
  // themselves.
  expect(tasks().at(-1)).toEqual(['Butter Croissant', 0, 'pending', 1]);
});

test('a new kitchen screen gets what goes to no other one, before anybody has set a tag', async () => {
  const { user, records } = cloud;
  const businessId = user.businesses![0].id!;
  const owner = `businesses/${businessId}` as const;
  const kitchen = records.insert('workstations', owner, { name: 'New kitchen', type: 'kitchen-display' });
  const products = ['Butter Croissant', 'Latte'].map(wanted => {
    const [item] = records.list('items', owner, { name: wanted });
    // Without tags the latte has no way of its own and falls to the open kitchen. The croissant
    // keeps its tag, which leads to another screen.
    if (wanted === 'Latte') records.update(item, { itemTagIds: [] });
    return { orderReference: wanted, itemId: item.id, name: wanted, price: 3, type: 'product', quantity: 1 };
  });
  const draft = new Order().deserialize({ businessId, type: 'local', behavior: 'sale', products, services: [] });
  const order = await client.createOrder(user.id, draft, 'in-progress');
  // Narrowed to this order and screen, so tasks left by the first test do not count.
  const here = () =>
    records
      .list('workstation-tasks', owner, { orderId: order.id!, workstationId: kitchen.id })
      .map(({ name, quantity }) => [name, quantity]);
  expect(here()).toEqual([['Latte', 1]]);

  // It stays one task once a tag leads there.
  const tag = records.insert('tags', owner, { name: 'Drinks', type: 'items', workstationId: kitchen.id });
  // The screen now has a real tag, but the task was stored without one and is therefore matched by
  // its workstation. Matched by tag alone, it would drop to 0 and a second task for 2 would appear
  // beside it.
  records.update(records.list('items', owner, { name: 'Latte' })[0], { itemTagIds: [tag.id] });
  order.products![1].quantity = 2;
  await client.editOrder(user.id, order.id, order, 'in-progress');
  expect(here()).toEqual([['Latte', 2]]);
});
