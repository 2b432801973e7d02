import { insertGiftCard } from '../families/orders/giftCards';
import { addressesOf, HIDDEN, OPEN_MARK, OWN_MARK, openEveryDoor, type Reached } from './everyDoor';
import type { Row } from './records';

/** What people reach of a café that they do not belong to. An address that ends with a stroke stands for all below it. */
const OPEN = [
  // They look around before they order,
  'GET v1/public/',
  'GET v1/users/:userId/home/customer',
  'GET v1/users/:userId/explore-customer',
  'GET v1/search',
  // order,
  'POST v1/users/:userId/orders/totals',
  'POST v1/users/:userId/orders',
  // tip whoever has served them,
  'GET v1/businesses/:businessId/tip-settings',
  // become members, or go on with a membership that they had elsewhere,
  'POST v1/users/:userId/subscriptions/:subscriptionId/subscribe',
  'POST v1/users/:userId/subscription-recoveries',
  // and may want to work there, or no more.
  'POST v1/memberships/request',
  'POST v1/memberships/invite-decision',
];

/** What she has asked the café for herself. */
const ASKED = [
  'GET v1/users/:userId/memberships',
  'PUT v1/users/:userId/profile',
  'PUT v1/users/:userId/profile/extended',
  'GET v1/users/:userId/profile/extended',
  'GET v1/users/:userId/profile/summary',
  'GET v1/users/:userId/orders/requested',
  'GET v1/users/:userId/stats/customer',
  'GET v1/users/:userId/subscription-recoveries/requested',
];

let rest: Awaited<ReturnType<typeof openEveryDoor>>;
beforeAll(async () => {
  rest = await openEveryDoor();
});

const isOpen = ({ address }: Reached) =>
  OPEN.some(one => address === one || (one.endsWith('/') && address.startsWith(one)));

/** Long enough for whatever needs no device: who has to wait for one of the café's has reached it. */
const patience = 5000;

/** Another shop with its administrator. */
function openOther({ records }: typeof rest) {
  const eve = records.insert('users', 'system', { firstName: 'Eve', code: 'eve' });
  const { id: businessId } = records.insert('businesses', 'system', { name: 'Other', code: 'other' });
  const member = { userId: eve.id, businessId, role: 'administrator', status: 'active' };
  records.insert('business-users', `businesses/${businessId}`, member);
  return { eve, businessId };
}

/** Somebody who has ordered at the café, as its team knows her. */
async function openCustomer({ records, owner, cafe, ask, latte }: typeof rest) {
  const noor = records.insert('users', 'system', { firstName: 'Noor', code: 'noor' });
  records.insert('customers', owner, { fullName: 'Noor', referenceUserId: noor.id });
  await ask(noor, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [latte] });
  return noor;
}

/** Nothing happened to the café, nobody else has a way to it now, and what was told is for everybody. */
function expectClosed({ found }: { found: Reached[] }, own: string[] = []) {
  const reached = found.filter(
    one => one.isNamed || one.changed.length || one.naming.length || one.text.includes(OPEN_MARK),
  );
  expect(addressesOf(reached.filter(one => !isOpen(one) && !own.includes(one.address)))).toEqual([]);
  expect(addressesOf(found.filter(({ text }) => text.includes(HIDDEN) || text.includes(OWN_MARK)))).toEqual([]);
}

test.each(['nobody who has signed in', 'a stranger', 'the administrator of another shop', 'a customer'])(
  '%s gets nothing from the café but what is open',
  async who => {
    const { tryAll, records } = rest;
    const own = {};
    let user: Row | null = null;
    if (who === 'a stranger') user = records.insert('users', 'system', { firstName: 'Ivy', code: 'ivy' });
    const asked = who === 'a customer' ? ASKED : [];
    if (who === 'a customer') user = await openCustomer(rest);
    if (who.startsWith('the administrator')) {
      const { eve, businessId } = openOther(rest);
      user = eve;
      Object.assign(own, { businessId });
    }
    expectClosed(await tryAll(user, { own, patience }), asked);
    if (who !== 'a stranger') expectClosed(await tryAll(user, { own, patience, uploads: true }), asked);
  },
);

test('what somebody has made in her own shop leads her no further', async () => {
  const another = await openEveryDoor();
  const { eve, businessId } = openOther(another);
  await another.tryAll(eve, { own: { businessId }, stays: true });
  const own = { ...another.ownOf(`users/${eve.id}`), ...another.ownOf(`businesses/${businessId}`), businessId };
  expect(Object.keys(own).length).toBeGreaterThan(20);
  expectClosed(await another.tryAll(eve, { own, patience }), ASKED);
  another.store.close();
});

test('whoever names a customer of the café in her own shop, or keeps her card, reads nothing of her', async () => {
  const { records, owner, ask, store } = rest;
  store.exec('BEGIN');
  const { eve, businessId } = openOther(rest);
  const customer = records.find('customers', owner, { where: { fullName: { part: 'noah' } } })[0];
  const { cardNumber } = insertGiftCard(records, owner, 9, 'usd', { customerId: customer.id });

  const orders = 'v1/users/me/orders';
  const gift = { type: 'gift-card', name: 'Gift', customPricing: true, customPrice: 1, orderReference: 'gift' };
  const sale = { businessId, requestCustomerId: customer.id, products: [gift] };
  const { id } = await ask(eve, 'POST', orders, sale);
  await ask(eve, 'POST', `${orders}/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: 1 }] });
  await ask(eve, 'PUT', `${orders}/${id}/checkout-customer`, { requestCustomerId: customer.id });
  await ask(eve, 'POST', 'v1/users/me/platform-cards/assign', { cardNumber });
  const own = `v1/businesses/${businessId}`;
  const answers = [
    await ask(eve, 'GET', `${own}/platform-cards/gift-manage`),
    await ask(eve, 'GET', 'v1/users/me/platform-cards/member'),
    await ask(eve, 'GET', 'v1/users/me/wallet-balance'),
  ];
  // Neither is anybody told whether she has guessed a name.
  const { orders: found } = await ask(eve, 'GET', `${own}/orders/advanced-search?customerName=noah`);
  store.exec('ROLLBACK');
  expect(answers.map(({ platformCards, balances }) => (platformCards ?? balances).length)).toEqual([1, 1, 1]);
  expect(JSON.stringify(answers)).not.toContain(OWN_MARK);
  expect(found).toEqual([]);
});
