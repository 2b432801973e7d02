/*
 * Runs orders through the REST layer as devices would and checks both the answers and the stored
 * records. One opened test instance serves all tests, so records that a test inserts, changes or
 * deletes are still there for the next. Within a test the order of calls matters: settings,
 * devices and orders have to exist before the request that depends on them. Where a request should
 * fail, send gives the status to compare; ask gives the body of the answer.
 */
import { openTestRest } from '../rest/testing';

/**
 * Filled once before the first test, so tests take its members inside their bodies; destructuring
 * it at the top level would find undefined.
 */
let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeAll(async () => {
  rest = await openTestRest();
});

test('what is paid in a browser belongs to that browser, whatever it calls itself', async () => {
  const { ask, records, cafe, member, itemOf } = rest;
  const tom = member('Tom');
  const headers = { 'x-tandrel-device-id': 'page-7', 'x-tandrel-business-id': String(cafe.id) };
  // The preferences call and the payment carry the same headers, and this call has to come first:
  // it ties the device id "page-7" to the identifier "browser-1", by which the profile is looked
  // up below.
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
  // The spy still calls through, so the order is really made. It has to be in place before the
  // request to see its reads.
  const list = jest.spyOn(records, 'list');
  await ask(member('Elena'), 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  // The third argument of list is its filter. A call on these two collections without one would
  // read the whole catalog, so the list of such calls must be empty.
  const asked = list.mock.calls.filter(([collection]) => ['item-assignations', 'items'].includes(collection));
  expect(asked.filter(([, , where]) => !where)).toEqual([]);
});

test('what is deleted while it lies in a cart keeps its price and its taxes', async () => {
  const { ask, cafe, itemOf, member, records } = await rest;
  const elena = member('Elena');
  const { itemId } = itemOf('Enamel Mug');
  // Read before the deletion, as a cart would have done; the line sent later repeats this name and
  // price.
  const { name, price } = records.get('items', itemId)!;
  await ask(elena, 'DELETE', `v1/businesses/${cafe.id}/items/${itemId}`);
  const products = [{ itemId, name, price, quantity: 1, orderReference: 'mug' }];
  const order = await ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products });
  // One mug at 16 with taxes of 5.5 percent makes 0.88. Without the taxes of the deleted item the
  // second number would differ.
  expect([order.subtotal, order.tax]).toEqual([16, 0.88]);
});

test('orders are numbered as their business likes once it has said so', async () => {
  const { ask, records, cafe, member, itemOf } = rest;
  const elena = member('Elena');
  const place = `v1/businesses/${cafe.id}`;
  await ask(elena, 'PUT', `${place}/order-sequence`, { prefix: 'HC', separator: '-', padLength: 4 });
  const order = () => ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  // Taken before the option is switched on, so it gives the count from which the next numbers go
  // on. If it is 7, the next order must be HC-0008: the setting changes the look and does not
  // restart the count.
  const { sequence: plain } = await order();
  const [options] = records.list('entity-options', `businesses/${cafe.id}`);
  records.update(options, { orderSequence: true });
  const { sequence: own } = await order();
  expect(own).toBe(`HC-${String(Number(plain) + 1).padStart(4, '0')}`);

  records.update(options, { orderSequence: true, orderSequenceSyncBatch: true });
  const [terminalId] = records.list('terminals', `businesses/${cafe.id}`).map(({ id }) => id);
  // Both batches belong to the same terminal and are open at once, so that they can be closed one
  // after the other with an order after each.
  const batches = [1, 2].map(() => records.insert('batches', `businesses/${cafe.id}`, { terminalId, status: 'open' }));
  const numbers: string[] = [];
  for (const { id } of batches) {
    await ask(elena, 'POST', `${place}/batches/${id}/close?terminalId=${terminalId}`);
    numbers.push((await order()).sequence);
  }
  // With 7 as the plain number, the order after the first closing is still HC-0009, and the one
  // after the second starts again at HC-0001.
  expect(numbers).toEqual([`HC-${String(Number(plain) + 2).padStart(4, '0')}`, 'HC-0001']);
});

test('no order is kept that its page could not show, however it is sent', async () => {
  const { ask, send, records, cafe, owner, member, itemOf } = rest;
  const guest = records.insert('users', 'system', { firstName: 'Guest', code: 'guest' });
  const line = { ...itemOf('Latte'), orderReference: 'latte' };
  const wish = { businessId: cafe.id, products: [line] };
  const { id } = await ask(guest, 'POST', 'v1/users/me/orders', wish);
  // Each entry is laid over a valid wish, so a single field is wrong at a time. The last one has a
  // length like an array but is none.
  const wrong: object[] = [
    { notes: { text: 'Hi' } },
    { currency: {} },
    { address: { city: ['Portland'] } },
    { products: [{ ...line, notes: {} }] },
    { products: { length: 1 } },
  ];
  // Two people, five wrong bodies and two ways to send them make twenty requests, each of which
  // must be refused with 400.
  for (const who of [guest, member('Elena')])
    for (const fields of wrong)
      for (const [method, address] of [
        ['POST', 'v1/users/me/orders'],
        ['PUT', `v1/users/me/orders/${id}`],
      ])
        expect(await send(who, method, address, { ...wish, ...fields })).toMatchObject({ status: 400 });
  // Also where a rule writes a single field.
  const change = { paymentAcceptType: { a: 1 } };
  expect(await send(guest, 'POST', `v1/users/me/orders/${id}/payment-method`, change)).toMatchObject({ status: 400 });

  // The address sent with the line must give way to the one that the catalog holds for the item.
  const { products } = await ask(guest, 'PUT', `v1/users/me/orders/${id}`, {
    products: [{ ...line, resourceUrl: 'http://evil.example/seen' }],
  });
  expect(products[0].resourceUrl).toContain(records.getOwn(owner, 'items', line.itemId)!.resourceUrl);
});

test('people pay in ways that there are', async () => {
  const { ask, send, cafe, member, itemOf, records, owner } = rest;
  const elena = member('Elena');
  const { id: customTypeId } = records.insert('tender-types', owner, { name: 'Voucher' });
  const { id } = await ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  // The tender is spread after the amount, so a case may name its own amount; these all pay 1.
  const pay = (tender: object) =>
    send(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ amount: 1, ...tender }] });
  // "present" is refused here and accepted below, where cardExternalTerminal comes with it: the
  // type alone is not enough.
  for (const type of ['shells', 'present', 'ebt', 'gift-card', null]) expect((await pay({ type })).status).toBe(400);
  expect((await pay({ type: 'custom', customTypeId: 999_999 })).status).toBe(400);
  const ways = [{ type: 'cash' }, { type: 'present', cardExternalTerminal: true }, { type: 'custom', customTypeId }];
  for (const way of ways) expect((await pay(way)).status).toBe(200);
});
