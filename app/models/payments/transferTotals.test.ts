/*
 * Checks the totals of transfers with two currencies on two days, given out of order so that the
 * sorting by day shows.
 */
import { TransactionTransfer } from './TransactionTransfer';
import { totalsByDay, totalsOf } from './transferTotals';

const share = (type: string, amount: number, currency: string, day: number) =>
  new TransactionTransfer().deserialize({ type, amount, currency, createdAt: new Date(2026, 2, day, 12) });

test('each currency has its own total, in all and by the day, and sales are no part of it', () => {
  const shares = [
    share('tip', 0.1, 'usd', 2),
    share('commission', 0.2, 'usd', 1),
    share('sale', 90, 'usd', 1),
    share('tip', 5, 'eur', 2),
  ];
  // Plain addition of 0.1 and 0.2 gives 0.30000000000000004, so this exact comparison also holds
  // the sum to its rounding.
  expect(totalsOf(shares)).toEqual([
    { currency: 'usd', tips: 0.1, commissions: 0.2, total: 0.3 },
    { currency: 'eur', tips: 5, commissions: 0, total: 5 },
  ]);
  expect(totalsByDay(shares).map(({ date, currency, total }) => [date?.getDate(), currency, total])).toEqual([
    [1, 'usd', 0.2],
    [2, 'usd', 0.1],
    [2, 'eur', 5],
  ]);
});
