import { startOfDay } from '@/foundation/format/dates';
import { Documents } from '../backend/documents';
import { openStore } from '../store';
import { EVER } from './KeptDays';
import { Records } from './records';

test('a day is worked out once, and again when something about it changes', async () => {
  const store = openStore(':memory:');
  const records = new Records(store, new Documents(store));
  records.describe('orders', { order: ['-createdAt'], page: 9 });
  const owner = 'businesses/1';
  const noonOf = (daysAgo: number) => new Date(startOfDay(new Date(), -daysAgo).getTime() + 1).toISOString();
  const sell = (daysAgo: number, total: number) =>
    records.insert('orders', owner, { createdAt: noonOf(daysAgo), total });
  const [old] = [sell(3, 5), sell(3, 2), sell(1, 4), sell(0, 1)];

  const worked: number[] = [];
  const totals = (name: string | null = 'totals', period = EVER) => {
    worked.length = 0;
    return records.eachDay('orders', [owner, 'users/1'], name, period, (_, createdAt) => {
      const sum = records.find('orders', owner, { where: { createdAt } }).reduce((all, { total }) => all + total, 0);
      worked.push(sum);
      return sum;
    });
  };
  expect(await totals()).toEqual([7, 0, 4, 1]);
  expect([await totals(), worked]).toEqual([[7, 0, 4, 1], []]);

  records.update(old, { total: 6 });
  expect([await totals(), worked]).toEqual([
    [8, 0, 4, 1],
    [8, 1],
  ]);
  // What somebody pays today for an old order is part of that day's orders.
  records.insert('transactions', owner, { createdAt: noonOf(0), orderId: old.id });
  await totals();
  expect(worked).toEqual([8, 1]);

  // Of a day that is asked for in part, nothing is kept.
  const rest = { from: new Date(Date.parse(noonOf(3)) + 1).toISOString(), to: noonOf(1) };
  expect([await totals('totals', rest), worked]).toEqual([
    [0, 0, 4],
    [0, 4],
  ]);
  expect([await totals(null), worked]).toEqual([
    [8, 0, 4, 1],
    [8, 0, 4, 1],
  ]);
  store.close();
});
