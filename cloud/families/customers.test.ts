/*
 * These tests send customer calls to one test server, opened once, and check the answers beside
 * what lies in the records and in the feeds of devices. All tests share `rest` and `path`, so
 * whatever one writes is still there for the next. The order therefore matters: the first counts
 * the customers before others are added, and the last takes a member off the team whose feed the
 * first one reads.
 */
import type { Condition } from '@/platform/backend/contract';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';

/**
 * Both are filled in `beforeAll`, so they can be read inside a test and not while the tests are
 * being declared.
 */
let rest: Awaited<ReturnType<typeof openTestRest>>;
let path: string;
beforeAll(async () => {
  rest = await openTestRest();
  path = `v1/businesses/${rest.cafe.id}/customers`;
});

test('devices read all customers once, and then follow the changes of everybody', async () => {
  const { ask, member, documents } = rest;
  const tom = member('Tom');
  const { customers } = await ask(tom, 'GET', path);
  // The count holds as long as no test before this one adds a customer to the shared records.
  expect(customers).toHaveLength(60);
  // The counter is read before the changes are made, so that versions above it belong to what
  // follows.
  const { value } = await ask(tom, 'GET', path.replace('customers', 'counters'));
  const phoneNumber = { countryId: customers[0].phoneNumber.country.id, digits: '2075550199' };
  const ana = await ask(tom, 'POST', path, { fullName: 'Ana Sol', phoneNumber, forceCreation: true });
  await ask(member('Elena'), 'PUT', `${path}/${ana.id}`, { fullName: 'Ana Soler' });
  // Nothing brings her back, so it takes a manager.
  expect(await rest.send(tom, 'DELETE', `${path}/${ana.id}`)).toMatchObject({ status: 403 });
  await ask(member('Elena'), 'DELETE', `${path}/${ana.id}`);

  // Tom and Elena made the changes, and the feed read here is Aisha's: it must hold what others
  // did.
  const feed = documents.find({
    collection: `users/${member('Aisha').firebaseId}/syncs`,
    where: [['entity', '==', 'customer']],
    orderBy: ['version', 'asc'],
  });
  const changes = feed.map(({ data }) => data!).filter(change => Number(change.version) > value);
  // For arrays `toMatchObject` asks for the same length, so a fourth change, a missing one or
  // another order would fail.
  expect(changes).toMatchObject([
    { action: 'created', entityId: ana.id, payload: { phoneNumber: { country: { isoCode2: 'us' } } } },
    { action: 'updated', payload: { fullName: 'Ana Soler' } },
    { action: 'deleted' },
  ]);
});

test('a customer gets the link of her own card on her telephone, and nothing that somebody else wrote', async () => {
  const { ask, send, member, records, owner } = rest;
  const tom = member('Tom');
  const phoneNumber = { countryId: rest.cafe.businessDetail.address.country.id, digits: '2075550148' };
  const [rosa, ivy] = [
    await ask(tom, 'POST', path, { fullName: 'Rosa', phoneNumber, forceCreation: true }),
    await ask(tom, 'POST', path, { fullName: 'Ivy, who has no telephone' }),
  ];
  await ask(tom, 'POST', `${path}/${rosa.id}/loyalty-card-sms`, { link: 'https://prizes.example' });
  // Nobody has asked for a card for Rosa, yet one must be there once the message is sent.
  const [card] = records.list('platform-cards', owner, { customerId: rosa.id });
  // The number is the country's code 1 set before the digits 2075550148.
  expect(records.list('outgoing-messages', 'system').at(-1)).toMatchObject({
    to: '+12075550148',
    text: expect.stringContaining(card.code),
  });
  expect(await send(tom, 'POST', `${path}/${ivy.id}/loyalty-card-sms`)).toMatchObject({ status: 400 });
});

test('one customer stands for all who give no name', async () => {
  const { ask, member, records, owner } = rest;
  const marcus = member('Marcus');
  // No tax number, email or telephone is given, so there is nothing to find a duplicate by, and
  // `forceCreation` can be left out.
  const walkIn = await ask(marcus, 'POST', path, { fullName: 'Walk-in', default: true });
  expect((await ask(marcus, 'GET', `${path}/default`)).id).toBe(walkIn.id);
  const isDefault = (customer: Row) => customer.default === true;
  // The records are counted directly: `keepOneDefault` must have taken the mark from whoever else
  // had it.
  expect(records.list('customers', owner).filter(isDefault)).toHaveLength(1);
});

test('nobody is written down twice unless it is meant', async () => {
  const { ask, send, member } = rest;
  const tom = member('Tom');
  const noor = await ask(tom, 'POST', path, { fullName: 'Noor', email: 'noor@mail.example' });
  // The names differ, and the email alone is enough for the refusal.
  const again = await send(tom, 'POST', path, { fullName: 'Noor H.', email: 'noor@mail.example' });
  expect([again.status, again.text]).toEqual([409, 'Customer duplication on email']);
  // The check for duplicates stays on here, but it passes over the record that has the customer's
  // own id.
  await ask(tom, 'PUT', `${path}/${noor.id}`, { notes: 'Her own address stays hers', forceCreation: false });
  await ask(tom, 'POST', path, { fullName: 'Noor H.', email: 'noor@mail.example', forceCreation: true });
});

test('two records of one person become one, with all that either had', async () => {
  const { ask, member, records, itemOf, cafe, owner } = rest;
  const elena = member('Elena');
  // `forceCreation` comes after `more`, so no caller of this helper can switch it off.
  const add = (fullName: string, more = {}) => ask(elena, 'POST', path, { fullName, ...more, forceCreation: true });
  // The kept record lacks an email and the other has one, so the merge has a gap to fill, while
  // both have a name and the kept one must win.
  const [kept, source] = [await add('Ivy', { email: null }), await add('Ivy Lin', { email: 'ivy@mail.example' })];
  const vehicle = { licensePlate: 'ABC 1234' };
  await ask(elena, 'POST', `${path.replace('customers', 'customer-vehicles')}?customerId=${source.id}`, vehicle);
  await ask(elena, 'POST', `v1/users/me/customer-addresses?customerId=${source.id}`, { city: 'Portland' });
  const cards = path.replace('customers', 'platform-cards/loyalty');
  // The second request for `source` gives back the card she already has, so there are two cards in
  // all, one for each record.
  for (const { id: customerId } of [kept, source, source]) await ask(elena, 'POST', cards, { customerId });
  const order = { businessId: cafe.id, requestCustomerId: source.id, products: [itemOf('Latte', 2)] };
  const { id: orderId, total } = await ask(elena, 'POST', 'v1/users/me/orders', order);
  const tenders = [{ type: 'cash', amount: total }];
  await ask(elena, 'POST', `v1/users/me/orders/${orderId}/pay-cash`, { tenders });
  const [{ id: paymentId }] = records.list('transactions', owner, { orderId });
  const payment = `v1/businesses/${cafe.id}/transactions/${paymentId}`;
  // Of the amount paid, 1 goes back, which is why `total - 1` is expected from here on.
  await ask(elena, 'POST', `${payment}/refund`, { amount: 1 });
  await ask(elena, 'POST', 'v1/users/me/orders', order); // for which nobody has paid
  // Whoever has only ordered so far is not among those who buy most.
  await ask(elena, 'POST', 'v1/users/me/orders', { ...order, requestCustomerId: (await add('Rae')).id });
  // It is written straight to the records, to show that the merge also moves what was not made by
  // a customer call.
  const photo = records.insert('service-resources', owner, { customerId: source.id, notes: 'Short at the sides' });

  const merged = await ask(elena, 'POST', `${path}/${kept.id}/merge`, { customerIds: [source.id] });
  expect(merged).toMatchObject({
    id: kept.id,
    fullName: 'Ivy',
    email: 'ivy@mail.example',
    licensePlates: ['ABC 1234'],
  });
  expect(records.get('customers', source.id)).toBeNull();
  expect(records.get('service-resources', photo.id)).toMatchObject({ customerId: kept.id });
  const { summary, orders, vehicles } = await ask(elena, 'GET', `${path}/${kept.id}/extended`);
  // The unpaid order counts as an order and adds 0 to the amount, so the average is `total - 1`
  // over two. `summaryOf` rounds it to cents, so this half must come out in whole cents.
  expect(summary).toMatchObject({ totalOrders: 2, totalSpent: total - 1, averageOrderValue: (total - 1) / 2 });
  const ofIvy = { requestCustomer: { fullName: 'Ivy' } };
  expect([orders, vehicles]).toMatchObject([[ofIvy, ofIvy], [vehicle]]);
  const { addresses } = await ask(elena, 'GET', `v1/users/me/customer-addresses?customerId=${kept.id}`);
  expect(addresses).toMatchObject([{ city: 'Portland' }]);
  const own = records.list('platform-cards', owner, { customerId: kept.id });
  // The two main cards have become one with a further card under it: the first has no parent, the
  // second names the first.
  expect(own.map(({ parentId }) => parentId)).toEqual([null, own[0].id]);

  const { kpi, topCustomers } = await ask(elena, 'GET', path.replace('customers', 'stats/customers'));
  // These figures are for the whole shop, so a payment made in an earlier test would change them.
  expect(kpi).toMatchObject({ totalRevenue: total - 1, revenueThisMonth: total - 1 });
  expect(topCustomers).toMatchObject([{ customerId: kept.id, orders: 2, amount: total - 1 }]);
});

test('customers have spent what they pay for, a gift card once, when it is bought', async () => {
  const { ask, member, itemOf, cafe, records, owner } = rest;
  const elena = member('Elena');
  const { id } = await ask(elena, 'POST', path, { fullName: 'Gia', forceCreation: true });
  const sell = (name: string) =>
    ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, requestCustomerId: id, products: [itemOf(name)] });
  const gift = await sell('Gift Card $25');
  await ask(elena, 'POST', `v1/users/me/orders/${gift.id}/pay-cash`, { tenders: [{ type: 'cash', amount: 25 }] });
  const [card] = records.list('platform-cards', owner, { orderId: gift.id });
  const latte = await sell('Latte');
  const payment = { platformCardId: card.id, amount: latte.total };
  await ask(elena, 'POST', `v1/users/me/orders/${latte.id}/pay-gift-card`, payment);
  const { summary } = await ask(elena, 'GET', `${path}/${id}/extended`);
  // The gift card brought in 25. The latte paid with it is a second order that adds nothing.
  expect(summary).toMatchObject({ totalOrders: 2, totalSpent: 25 });

  // What she pays by invoice she has spent, too.
  const invoices = `v1/${owner}/invoices`;
  const items = [{ title: 'Catering', quantity: 1, amount: 60, taxDetails: [] }];
  const invoice = await ask(elena, 'POST', invoices, { requestCustomerId: id, invoiceStatus: 'open', items });
  await ask(elena, 'POST', `${invoices}/${invoice.id}/payment`, { tenders: [{ type: 'cash', amount: 60 }] });
  // The 60 of the invoice come on top of the 25. An invoice without an order raises the amount and
  // not the number of orders.
  expect((await ask(elena, 'GET', `${path}/${id}/extended`)).summary).toMatchObject({ totalSpent: 85 });
});

test('a month that has just begun is compared with as much of the one before', async () => {
  const { ask, member, records, owner } = rest;
  const payment = { type: 'sale', status: 'completed', state: 'captured' };
  // Moments without a zone are read in the zone of the process. Those half an hour from midnight
  // could fall into another month if the clock of the shop ran in a different one.
  for (const [amount, moment] of [
    [10, '2030-05-31T09:00'],
    [20, '2030-05-31T23:30'],
    [400, '2030-06-20T12:00'],
    [30, '2030-06-02T09:00'],
    [50, '2030-07-01T00:30'],
  ] as const)
    records.insert('transactions', owner, { ...payment, amount, createdAt: new Date(moment).toISOString() });
  const months = async (now: string) => {
    // With `advanceTimers` the faked time moves on, so that timers the call may wait for still
    // fire.
    jest.useFakeTimers({ now: new Date(now), advanceTimers: true });
    const { kpi } = await ask(member('Elena'), 'GET', path.replace('customers', 'stats/customers'));
    jest.useRealTimers();
    return [kpi.revenueThisMonth, kpi.revenueLastMonth];
  };
  // On 2 July at 10:00 June counts up to 2 June at 10:00: the 30 of 09:00 that day is in, the 400
  // of 20 June is not.
  expect(await months('2030-07-02T10:00')).toEqual([50, 30]);
  // June has no 31st, so a month back from 31 July runs over into 1 July. The end of June comes
  // earlier and is taken instead, which gives 30 + 400.
  expect(await months('2030-07-31T10:00')).toEqual([50, 430]);
  // May counts up to the 30th at 10:00, so both payments of 31 May are left out.
  expect(await months('2030-06-30T10:00')).toEqual([430, 0]);
});

test('what a deleted customer has bought keeps her name, and nothing else of her', async () => {
  const { ask, send, member, cafe, itemOf } = rest;
  const elena = member('Elena');
  const { id } = await ask(elena, 'POST', path, { fullName: 'Vera Lund', email: 'vera@mail.example' });
  const order = { businessId: cafe.id, requestCustomerId: id, products: [itemOf('Latte')] };
  await ask(elena, 'POST', 'v1/users/me/orders', order);
  await ask(elena, 'DELETE', `${path}/${id}`);
  const { orders } = await ask(elena, 'GET', `v1/businesses/${cafe.id}/orders?search=lund`);
  // `toEqual` is strict here: an email or id left beside the name would fail.
  expect(orders.map((found: Row) => found.requestCustomer)).toEqual([{ fullName: 'Vera Lund' }]);
  expect((await send(elena, 'GET', `${path}/${id}/extended`)).status).toBe(404);
});

test('whoever leaves the team keeps nothing of what it was told', async () => {
  const { ask, member, documents, owner, cafe } = rest;
  const aisha = member('Aisha');
  const where: Condition[] = [['businessId', '==', cafe.id]];
  const told = () => documents.find({ collection: `users/${aisha.firebaseId}/syncs`, where }).length;
  // There must be something to take away first, or the 0 below would prove nothing.
  expect(told()).toBeGreaterThan(0);
  await ask(member('Elena'), 'DELETE', `v1/${owner}/members`, { userId: aisha.id });
  expect(told()).toBe(0);
});
