/*
 * Checks which order is put before a customer first and under which title, when a visit counts as
 * bygone, how days are worded, how balances are grouped and which items can be booked. The orders
 * at the top are shared between tests and told apart by id. Plain objects go through deserialize,
 * so the functions work on real models, and where a function takes the current time it gets a
 * fixed one.
 */
import { Item, ItemType } from '@/models/catalog/Item';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { Balance } from '@/models/loyalty/Balance';
import { Order } from '@/models/orders/Order';
import { ServiceType } from '@/models/orders/Service';
import { groupBalancesByOwner } from './balanceGroups';
import { bookableServices } from './bookableServices';
import { dayOf, findFeatured, isBygone, nextVisit, titleOf } from './visit';

const order = (fields: object) => new Order().deserialize(fields);
/**
 * Without services there is no visit, so this one cannot come before an agreed visit, whereas the
 * dated order "asked" can.
 */
const requested = order({ id: 1, orderStatus: 'requested' });
const unpaid = order({ id: 2, orderStatus: 'completed', paymentStatus: null });
const paid = order({ id: 3, orderStatus: 'completed', paymentStatus: 'completed' });
const running = order({ id: 4, orderStatus: 'in-progress', services: [{ status: 'in-progress' }] });
const asked = order({ id: 6, orderStatus: 'requested', services: [{ reservationDate: '2026-03-14T10:30:00' }] });
/**
 * The order is still in progress, but its only service is completed and it has no products, which
 * is enough to count as done.
 */
const over = order({ id: 7, orderStatus: 'in-progress', services: [{ status: 'completed' }] });
/**
 * Without an offset the string is read as local time, so this is the evening of 13 March in
 * whatever zone the tests run.
 */
const now = new Date('2026-03-13T20:00:00');
const agreed = order({ id: 5, orderStatus: 'in-progress', services: [{ status: 'scheduled' }] });

// Except in the third row the expected order stands last, so merely taking the first would fail.
test.each([
  ['what is under way', [requested, unpaid, running], running, 'Right now'],
  ['a visit that was agreed upon', [requested, agreed], agreed, 'Your next visit'],
  ['a visit that she has asked for before it', [asked, agreed], asked, 'Your next visit'],
  ['what is still to be paid', [paid, requested, unpaid], unpaid, 'Still to pay'],
  ['a visit that is over and still to be paid', [requested, over], over, 'Still to pay'],
  ['what was only asked for', [paid, requested], requested, 'Your order'],
])('first of all stands %s', (_, orders, featured, title) => {
  expect(findFeatured(orders)?.id).toBe(featured.id);
  expect(titleOf(featured)).toBe(title);
});

test('a visit that nobody has closed is bygone the day after, and one that is still to be paid is not', () => {
  const on = (day: string, status: string) =>
    order({ orderStatus: 'in-progress', services: [{ status, reservationDate: `${day}T10:30:00` }] });
  const visits = [on('2026-03-12', 'scheduled'), on('2026-03-13', 'scheduled'), on('2026-03-12', 'completed')];
  // The limit is midnight, not the hour: 10:30 on the 13th is past at 20:00 and still not bygone.
  // The third visit is no longer pending, so its date is not looked at.
  expect(visits.map(visit => isBygone(visit, now))).toEqual([true, false, false]);
});

test('what is done and paid is no news', () => expect(findFeatured([paid])).toBeNull());

test('the next visit is the first that somebody still waits for, and its day is named as people say it', () => {
  const services = [
    { id: 1, status: 'scheduled', reservationDate: '2026-03-20T10:00:00' },
    { id: 2, status: 'completed', reservationDate: '2026-03-01T10:00:00' },
    { id: 3, status: 'scheduled', reservationDate: '2026-03-14T10:30:00' },
  ];
  // By date the ids run 2, 3, 1; 2 is completed, which leaves 3 as the first one pending.
  expect(nextVisit(order({ services }))?.id).toBe(3);
  const days = ['2026-03-12', '2026-03-13', '2026-03-14', '2026-03-16'].map(day =>
    dayOf(new Date(`${day}T09:00:00`), now),
  );
  // Only a difference of 0 or 1 days has a word of its own; the day before and three days ahead
  // fall back to the weekday.
  expect(days).toEqual(['Thursday, March 12', 'Today, March 13', 'Tomorrow, March 14', 'Monday, March 16']);
});

test('balances stand by their owner, in the order of the names, and those without one alone', () => {
  const balance = (fields: object) => new Balance().deserialize(fields);
  const groups = groupBalancesByOwner([
    balance({ id: 1, type: 'z', business: { id: 7, name: 'Zenith' } }),
    balance({ id: 2, user: { id: 9, firstName: 'Álvaro' } }),
    balance({ id: 3, type: 'a', business: { id: 7, name: 'Zenith' } }),
    balance({ id: 4 }),
  ]);
  // The balance without an owner has an empty label, which sorts first; Á compares like A and so
  // precedes Z. Within Zenith, kind "a" (3) goes before "z" (1).
  expect(groups.map(group => group.map(({ id }) => id))).toEqual([[4], [2], [3, 1]]);
});

test('only what can be booked for the place is offered', () => {
  const item = (name: string, fields: object) => new Item().deserialize({ name, type: ItemType.SERVICE, ...fields });
  const items = [
    item('At the shop', { allowedServiceTypeLocal: true }),
    item('At home', { allowedServiceTypeOnSite: true }),
    item('A cup', { type: ItemType.PRODUCT, allowedServiceTypeLocal: true }),
  ];
  const categories = [
    Object.assign(new ItemCategory(), { id: 1, items }),
    Object.assign(new ItemCategory(), { id: 2, items: [items[2]] }),
  ];
  const offered = (place: ServiceType) =>
    bookableServices(categories, place).map(({ id, items: own }) => [id, own?.map(({ name }) => name)]);
  // The second category holds only the product, so it is missing from both results.
  expect(offered(ServiceType.LOCAL)).toEqual([[1, ['At the shop']]]);
  expect(offered(ServiceType.ON_SITE)).toEqual([[1, ['At home']]]);
});
