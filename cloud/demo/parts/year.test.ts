import { sumOf } from '@/models/amounts';
import { overlaps, slotOf } from '../../families/orders/schedule';
import type { OwnerPath } from '../../rest/records';
import { openTools } from '../../startCloud';
import { openStore } from '../../store';
import { barberiaOlmedo } from '../barberiaOlmedo';
import { openShops } from '../openShops';
import { createYear } from './year';

/** A visit that begins between the last look of the demo and the first of the test would be both behind and ahead. */
const stopClock = () => {
  const now = Date.now();
  jest.spyOn(Date, 'now').mockReturnValue(now);
  return new Date(now).toISOString();
};
afterEach(() => jest.restoreAllMocks());

test('what a shop has behind it adds up, and nobody serves two at once', async () => {
  const tools = openTools(openStore(':memory:'));
  const { records } = tools;
  await openShops(tools, [barberiaOlmedo], [], { password: 'a demo password' });
  const owner: OwnerPath = `businesses/${records.list('businesses', 'system')[0].id}`;
  const now = stopClock();
  createYear(tools, owner, barberiaOlmedo, 20);

  const orders = records.list('orders', owner);
  const visits = records.list('services', owner);
  expect(orders.length).toBeGreaterThan(100);
  expect(new Set(orders.map(one => one.sequence)).size).toBe(orders.length);
  for (const { id, paid, total, paymentStatus } of orders) {
    const payments = records.list('transactions', owner, { orderId: id });
    expect(payments.every(({ revenueCenterId }) => revenueCenterId > 0)).toBe(true);
    const sales = payments.filter(({ type }) => type === 'sale');
    expect([paid, paid]).toEqual([sumOf(sales, one => one.amount), paymentStatus === 'completed' ? total : 0]);
  }

  expect(visits.some(one => one.reservationDate > now)).toBe(true);
  for (const visit of visits) expect(visit.status).toBe(visit.reservationDate > now ? 'scheduled' : 'completed');
  const slots = visits.map(visit => ({
    by: visit.professionalUserId,
    ...slotOf({ ...visit, startAt: null, endAt: null })!,
  }));
  slots.sort((one, other) => one.by - other.by || +one.startAt - +other.startAt);
  const clashes = slots.filter((slot, at) => slots[at + 1]?.by === slot.by && overlaps(slot, slots[at + 1]));
  expect(clashes).toEqual([]);
});
