/*
 * Sells raffle entries through the order requests of one test store that the tests share, as
 * Elena. Each test adds raffles of its own, so the counts it reads come from its own sales. Labels
 * are read from the order in the answer, the number of entries out from the stored item.
 */
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
beforeAll(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
});
afterAll(() => rest.store.close());

const orders = 'v1/users/me/orders';
const HOUR = 3_600_000;
const inHours = (hours: number) => new Date(Date.now() + hours * HOUR).toISOString();

const addRaffle = (raffleConfig: object): Row =>
  rest.records.insert('items', rest.owner, {
    type: 'raffle',
    name: 'Hamper',
    price: 2,
    status: 'active',
    raffleConfig,
  });
const soldOf = ({ id }: Row) => rest.records.get('items', id)!.raffleEntriesGenerated ?? 0;
const sell = ({ id: itemId }: Row, quantity: number, more: object = {}) =>
  rest.ask(elena, 'POST', orders, {
    businessId: rest.cafe.id,
    products: [{ itemId, quantity, orderReference: 'entries' }],
    ...more,
  });
const labelsOf = (order: Row) => (order.products[0].raffleTickets ?? []).map(({ label }: Row) => label);

// Entries still sell for a minute after saleEnd, so an hour ago is well past it. 1.5 is refused
// before the raffle is even looked up.
test.each([
  ['not on sale now', { saleStart: inHours(1) }, 1],
  ['not on sale now', { saleEnd: inHours(-1) }, 1],
  ['so many', { maxPerCustomer: 2 }, 3],
  ['sold whole', {}, 1.5],
  ['fewer entries left', { initialQuantity: 2 }, 3],
])('refuses entries for the reason "%s"', async (reason, config, quantity) => {
  await expect(sell(addRaffle(config), quantity)).rejects.toThrow(reason);
});

test('each entry has a number, and the raffle knows how many are out', async () => {
  const raffle = addRaffle({ initialQuantity: 3, sequence: { prefix: 'H', separator: '-', next: 9, padLength: 3 } });
  const order = await sell(raffle, 2);
  expect([labelsOf(order), soldOf(raffle)]).toEqual([['H-009', 'H-010'], 2]);
  // The line keeps its id, so it holds on to H-009 and H-010 and draws a number just for the third
  // unit.
  const products = [{ ...order.products[0], quantity: 3 }];
  const changed = await rest.ask(elena, 'PUT', `${orders}/${order.id}`, { ...order, products });
  expect([labelsOf(changed), soldOf(raffle)]).toEqual([['H-009', 'H-010', 'H-011'], 3]);
  await expect(sell(raffle, 1)).rejects.toThrow('fewer');

  // Whoever edits it meanwhile has read an older state.
  await rest.ask(elena, 'PUT', `v1/businesses/${rest.cafe.id}/items/${raffle.id}`, raffle);
  // Comes after the edit, since keepCounting holds the counter only while entries are out.
  await rest.ask(elena, 'PUT', `${orders}/${order.id}/canceled`);
  expect(soldOf(raffle)).toBe(0);
  // Entries come back, their numbers do not: the counter stood at 12, and the larger of 12 and the
  // edit's 9 stays.
  expect(labelsOf(await sell(raffle, 1))).toEqual(['H-012']);
});

test('what one customer may have counts in all her orders, and walk-in customers are many', async () => {
  const raffle = addRaffle({ maxPerCustomer: 2 });
  const [regular, anybody] = [false, true].map(
    isDefault => rest.records.list('customers', rest.owner).find(one => (one.default === true) === isDefault)!,
  );
  await sell(raffle, 2, { requestCustomerId: regular.id });
  await expect(sell(raffle, 1, { requestCustomerId: regular.id })).rejects.toThrow('so many');
  // Her other orders count as 0 here, so each order of 2 is within the maximum: 2 + 2 + 2 = 6.
  for (let times = 0; times < 2; times++) await sell(raffle, 2, { requestCustomerId: anybody.id });
  expect(soldOf(raffle)).toBe(6);
});
