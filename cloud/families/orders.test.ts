import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeAll(async () => {
  rest = await openTestRest();
});

test('what is paid in a browser belongs to that browser, whatever it calls itself', async () => {
  const { ask, records, cafe, member, itemOf } = rest;
  const tom = member('Tom');
  const headers = { 'x-tandrel-device-id': 'page-7', 'x-tandrel-business-id': String(cafe.id) };
  await ask(tom, 'POST', 'v1/devices/preferences', { identifier: 'browser-1', os: 'web', preferences: {} }, headers);
  const sale = { businessId: cafe.id, products: [{ ...itemOf('Latte'), orderReference: 'a' }] };
  const { id } = await ask(tom, 'POST', 'v1/users/me/orders', sale);
  const payment = { tenders: [{ type: 'cash', amount: 5.4 }] };
  const { transactions } = await ask(tom, 'POST', `v1/users/me/orders/${id}/pay-cash`, payment, headers);
  const [profile] = records.list('device-profiles', 'system', { identifier: 'browser-1' });
  expect(transactions).toMatchObject([{ deviceProfileId: profile.id }]);
});

test('an order reads the terms of its own items only, however many the catalog has', async () => {
  const { ask, records, cafe, member, itemOf } = rest;
  const list = jest.spyOn(records, 'list');
  await ask(member('Elena'), 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  const asked = list.mock.calls.filter(([collection]) => ['item-assignations', 'items'].includes(collection));
  expect(asked.filter(([, , where]) => !where)).toEqual([]);
});

test('orders are numbered as their business likes once it has said so', async () => {
  const { ask, records, cafe, member, itemOf } = rest;
  const elena = member('Elena');
  const place = `v1/businesses/${cafe.id}`;
  await ask(elena, 'PUT', `${place}/order-sequence`, { prefix: 'HC', separator: '-', padLength: 4 });
  const order = () => ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  const { sequence: plain } = await order();
  const [options] = records.list('entity-options', `businesses/${cafe.id}`);
  records.update(options, { orderSequence: true });
  const { sequence: own } = await order();
  expect(own).toBe(`HC-${String(Number(plain) + 1).padStart(4, '0')}`);
});
