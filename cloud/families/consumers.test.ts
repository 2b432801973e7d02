/*
 * Asks the routes for consumers as two of them, Noor and Ivy, and checks what each gets to see.
 * One store is opened for all tests and closed after the last, so rows that a test leaves behind,
 * such as Noor's orders, are there for those that follow. Noor mostly acts, since `ask` takes her
 * unless told otherwise, and Ivy shows that nothing of Noor's reaches somebody else.
 */
import { openShops } from '../demo/openShops';
import { shops } from '../demo/shops';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { insertGiftCard } from './orders/giftCards';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let noor: Row;
let ivy: Row;

// Harbor Café comes with `openTestRest` as `rest.cafe`; the two shops opened here join it. Both
// people are plain consumers who work nowhere, which later tests rely on.
beforeAll(async () => {
  rest = await openTestRest();
  const { records, tools } = rest;
  await openShops(tools, shops.slice(1, 3), [], { password: 'a demo password' });
  [noor, ivy] = ['Noor', 'Ivy'].map(firstName =>
    records.insert('users', 'system', { firstName, code: firstName.toLowerCase(), type: 'consumer' }),
  );
});
afterAll(() => rest.store.close());

const ask = (method: string, address: string, body = {}, user = noor) => rest.ask(user, method, `v1/${address}`, body);
const names = (shopList: Row[]) => shopList.map(({ name }) => name);

test.each([
  ['by name, without its accents', 'term=barberia', ['Barbería Olmedo']],
  ['by trade', 'term=car%20wash', ['Tidewater Car Wash']],
  ['by trade alone', 'categoryId=1', ['Harbor Café']],
  ['in one country, the first opened first', 'countryId=US', ['Harbor Café', 'Tidewater Car Wash']],
  ['abroad, where her country has none', 'countryId=US&term=barberia', ['Barbería Olmedo']],
  ['near Madrid first', 'latitude=40.4&longitude=-3.7&term=b', ['Barbería Olmedo']],
  ['that comes to people', 'serviceType=on-site', ['Harbor Café']],
  ['that nobody has opened', 'term=nowhere', []],
])('a shop is found %s', async (_, query, expected) => {
  // The table is written before the store is open, when the id of the country is not known yet.
  // `US` holds its place in the query until here; queries without it stay as they are.
  const country = rest.cafe.businessDetail.address.country.id;
  const { businesses } = await ask('GET', `search?${query.replace('US', country)}`);
  expect(names(businesses)).toEqual(expected);
});

test('of the shops that are not on the map only the one that is called by its name comes first', async () => {
  // Neither gets an address, so there is no distance to rank them by. `Wash` equals the term and
  // goes before Tidewater, which has a place; `Wash Harbor` merely contains it and goes after.
  const ids = ['Wash Harbor', 'Wash'].map(name => rest.records.insert('businesses', 'system', { name, code: name }).id);
  const { businesses } = await ask('GET', 'search?latitude=40.4&longitude=-3.7&term=wash');
  // Removed before the expectation, so that a failure here leaves no extra shops to the tests that
  // follow.
  for (const id of ids) rest.records.remove(id);
  expect(names(businesses)).toEqual(['Wash', 'Tidewater Car Wash', 'Wash Harbor']);
});

test('shops that are still being set up are found by nobody, and cannot be noted as visited', async () => {
  const { id } = rest.records.insert('businesses', 'system', { name: 'Soon Open', code: 'soon' });
  // This row alone is what hides the shop: its onboarding is still in progress.
  rest.records.insert('onboardings', `businesses/${id}`, { status: 'in-progress' });
  expect((await ask('GET', 'search?term=soon')).businesses).toEqual([]);
  expect(JSON.stringify(await ask('GET', 'users/me/home/customer'))).not.toContain('Soon Open');
  const noted = await rest.send(noor, 'POST', 'v1/users/me/search-recents', { visitedBusinessId: id });
  // Ivy is a consumer and no professional, so a visit to her is refused in the same way as one to
  // a shop that is not open.
  const other = await rest.send(noor, 'POST', 'v1/users/me/search-recents', { visitedUserId: ivy.id });
  expect([noted.status, other.status]).toEqual([404, 404]);
});

// Four notes leave two entries: the blank term is not stored, and the second `latte` replaces the
// first and moves ahead of the café. Ivy's list stays empty throughout.
test('what was looked for is kept once, the latest first, until she forgets it', async () => {
  const note = (body: object) => ask('POST', 'users/me/search-recents', body);
  await note({ term: 'latte' });
  await note({ visitedBusinessId: rest.cafe.id });
  await note({ term: '  ' });
  const { searchRecents } = await note({ term: 'latte' });
  expect(searchRecents).toMatchObject([{ term: 'latte' }, { term: null, visitedBusiness: { name: 'Harbor Café' } }]);
  expect((await ask('GET', 'users/me/search-recents', {}, ivy)).searchRecents).toEqual([]);
  await ask('DELETE', 'users/me/search-recents');
  expect((await ask('GET', 'users/me/search-recents')).searchRecents).toEqual([]);
});

test('the home shows her what is to come, what she still has to pay, and nothing of others', async () => {
  const { records, owner, itemOf, cafe } = rest;
  const order = () => ask('POST', 'users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  // One order for each outcome: `wanted` stays open, `done` is completed but unpaid, and `paid` is
  // completed in both respects. The home has to show the first two and drop the third.
  const [wanted, done, paid] = [await order(), await order(), await order()];
  records.update(records.get('orders', done.id)!, { orderStatus: 'completed' });
  records.update(records.get('orders', paid.id)!, { orderStatus: 'completed', paymentStatus: 'completed' });
  // On a journey, the shop that she knows stands before those around her.
  const home = await ask('GET', 'users/me/home/customer?latitude=40.4&longitude=-3.7');
  // Both sides are sorted because this is about which orders appear, not about their order.
  expect(home.orders.map(({ id }: Row) => id).sort()).toEqual([wanted.id, done.id].sort());
  expect(home.categories.map(({ nameEn }: Row) => nameEn)).toEqual(['Café', 'Barber’s shop', 'Car wash']);
  expect(home.quickpicks.businesses[0]).toMatchObject({
    name: 'Harbor Café',
    entityMeta: { allowedCardPayment: true },
  });
  expect(home.quickpicks.users.length).toBeGreaterThan(0);
  expect((await ask('GET', 'users/me/home/customer', {}, ivy)).orders).toEqual([]);
  // Also to those who work there a shop looks as to all others.
  const seen = JSON.stringify(await ask('GET', 'users/me/home/customer', {}, rest.member('Elena')));
  // Searches the whole answer as text, so a private field is noticed at whatever depth it turns
  // up.
  expect(seen).not.toMatch(/firebaseId|"email"|needPayoutSetup/);
  // Ivy has opened her home by now, and looking alone must not make her a customer of the shop.
  expect(records.list('customers', owner, { referenceUserId: ivy.id })).toEqual([]);
});

test('the wallet says who owes it, and its movements are for whoever holds it', async () => {
  const { records, owner } = rest;
  // The card belongs to Noor as a user, with no customer row of the shop in between.
  insertGiftCard(records, owner, 50, 'usd', Object.assign({ customerId: null }, { userId: noor.id }));
  const { balances } = await ask('GET', 'users/me/wallet-balance?limit=100');
  expect(balances).toMatchObject([{ amount: 50, currency: 'usd', business: { name: 'Harbor Café' } }]);
  const movements = `v1/users/me/balance-details?balanceId=${balances[0].id}`;
  expect(JSON.parse((await rest.send(noor, 'GET', movements)).text).balanceDetails).toMatchObject([{ amount: 50 }]);
  // For Ivy the balance does not exist: she gets 404 with a valid id, not an empty list.
  expect((await rest.send(ivy, 'GET', movements)).status).toBe(404);
  expect((await ask('GET', 'users/me/wallet-balance', {}, ivy)).balances).toEqual([]);
});

test('what she has spent is counted in one kind of money, without what went back', async () => {
  const { records, cafe, owner, itemOf } = rest;
  const { id: orderId } = await ask('POST', 'users/me/orders', { businessId: cafe.id, products: [itemOf('Latte')] });
  const pay = (fields: object) =>
    records.insert('transactions', owner, {
      ...{ orderId, type: 'sale', status: 'completed', state: 'captured', transfers: [], tenders: [] },
      createdAt: new Date().toISOString(),
      ...fields,
    });
  // The euros are paid first and the dollars last, so dollars are the currency of the sums: 20
  // less the 5 refunded gives 15, and the 9 euros stay out. Both payments are still listed.
  pay({ amount: 9, currency: 'eur' });
  pay({ amount: 20, refundedAmount: 5, currency: 'usd' });
  const { last6Months, transactions } = await ask('GET', 'users/me/stats/customer');
  expect(last6Months).toMatchObject({ currency: 'usd', last0: 15, last1: 0 });
  expect(transactions).toHaveLength(2);
  expect((await ask('GET', 'users/me/stats/customer', {}, ivy)).transactions).toEqual([]);
});
