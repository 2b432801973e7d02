/*
 * Checks how transfers become lines: commissions are split by their details, tips of one payment
 * are added up, and a sale passes unchanged.
 */
import { TransactionTransfer } from '@/models/payments/TransactionTransfer';
import { earnedShares } from './earnedShares';

const share = (fields: object) => new TransactionTransfer().deserialize({ userId: 7, orderId: 1, ...fields });

it('lists each commission, and the tips of each payment together', () => {
  // In floating point 1.1 + 2.2 is 3.3000000000000004, so the expected 3.3 also proves that the
  // sum is rounded.
  const shares = earnedShares([
    share({ type: 'tip', transactionId: 1, amount: 1.1 }),
    share({ type: 'commission', transactionId: 1, amount: 6, commissionDetails: [{ amount: 4 }, { amount: 2 }] }),
    share({ type: 'tip', transactionId: 1, amount: 2.2 }),
    share({ type: 'tip', transactionId: 2, amount: 5 }),
    share({ type: 'sale', transactionId: 2, amount: 40 }),
  ]);
  expect(shares.map(({ type, amount }) => [type, amount])).toEqual([
    ['tip', 3.3],
    ['commission', 4],
    ['commission', 2],
    ['tip', 5],
    ['sale', 40],
  ]);
});
