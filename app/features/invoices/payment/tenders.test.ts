/*
 * Runs `withoutSurplus` and `pendingOf` on tables of tenders, checking what is sent, the change,
 * and what stays pending afterwards. Ids are the positions in the table, so two cash entries stay
 * distinct.
 */
import type { TenderEntry } from '@/features/checkout/charge/tenders';
import { sumOf } from '@/models/amounts';
import { pendingOf, withoutSurplus } from './tenders';

const tender = (type: string, value: number, at: number): TenderEntry => ({
  id: `${at}`,
  type,
  value,
  currency: 'usd',
});

// In the second case 130 is given for 100: cash returns 10 and then 20, and both emptied entries
// drop out, leaving [100].
test.each<[due: number, given: [string, number][], sent: number[], change: number]>([
  [
    100,
    [
      ['cash', 50],
      ['cash', 70],
    ],
    [30, 70],
    20,
  ],
  [
    100,
    [
      ['cash', 10],
      ['cash', 20],
      ['bank-transfer', 100],
    ],
    [100],
    30,
  ],
  [100, [['bank-transfer', 120]], [120], 0],
  [
    30.3,
    [
      ['cash', 10.1],
      ['cash', 10.1],
      ['cash', 10.1],
    ],
    [10.1, 10.1, 10.1],
    0,
  ],
  [100, [['cash', 40]], [40], 0],
])('of %p due, %j pays %j', (due, given, sent, change) => {
  const entered = given.map(([type, value], at) => tender(type, value, at));
  const kept = withoutSurplus(due, entered);
  expect([kept.tenders.map(({ value }) => value), kept.change]).toEqual([sent, change]);
  // A transfer of 120 for 100 leaves -20 pending, as only cash gives change.
  expect(pendingOf(due, kept.tenders)).toBe(Number((due - sumOf(sent, one => one)).toFixed(2)));
});
