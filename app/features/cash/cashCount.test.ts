/*
 * Checks the arithmetic of a cash drawer and whom a count covers. Raw orders and coins are
 * deserialized into models and put through the counting functions, and the results are compared
 * with fixed sums. Each case builds its own count, so the cases share no state.
 */
import { Order } from '@/models/orders/Order';
import { CashReconciliation } from '@/models/payments/CashReconciliation';
import { Denomination } from '@/models/payments/Denomination';
import { addUp, countPieces, covers, readPayments } from './cashCount';

const coin = (id: number, value: number) =>
  new Denomination().deserialize({ id, type: 'coin', currency: 'usd', value });
/**
 * Completed unless a case overrides the status, as the failed sale of 50 does, which adds nothing
 * to the expected sums.
 */
const payment = (type: string, amount: number, tenders: object[]) => ({ type, status: 'completed', amount, tenders });
const inCash = (amount: number) => ({ type: 'cash', amount });

it('expects what was taken, less what went out, also for a sale of yesterday that is voided today', () => {
  const orders = [
    { id: 1, transactions: [payment('sale', 9.18, [inCash(4.1), { type: 'present', amount: 5.08 }])] },
    // Yesterday's sale, given back today.
    { id: 2, transactions: [payment('partial-refund', 2.05, [inCash(2.05)])] },
    {
      id: 3,
      transactions: [
        { ...payment('sale', 7.7, [inCash(7.7)]), id: 31, state: 'voided' },
        { ...payment('void', 7.7, [inCash(7.7)]), id: 32, originalTransactionId: 31 },
        { ...payment('void', 1.5, [inCash(1.5)]), id: 33, originalTransactionId: 9 },
        { ...payment('sale', 50, [inCash(50)]), status: 'failed' },
      ],
    },
  ].map(order => new Order().deserialize(order));
  const count = new CashReconciliation().copyWith({
    ...readPayments(orders),
    cashierInitialAmount: 100,
    cashierExpenses: 0.05,
  });
  // Cash sales are 4.1 + 7.7 = 11.8, and cash given back is 2.05 + 7.7 + 1.5 = 11.25. With 100 at
  // the start and 0.05 of expenses, 100 + 11.8 - 0.05 - 11.25 leaves 100.5, all of it short
  // because no pieces are counted.
  expect(addUp(count)).toMatchObject({
    salesCashAmount: 11.8,
    salesCardAmount: 5.08,
    salesTotal: 5.63,
    cashierRefunds: 11.25,
    cashierExpectedTotal: 100.5,
    cashierDifference: -100.5,
  });
});

it('adds three coins of 0.10 to 0.30, and forgets those that were taken back', () => {
  let count = new CashReconciliation().copyWith({ cashierCashTotal: 0.3 });
  for (const [denomination, quantity] of [
    [coin(1, 0.1), 2],
    [coin(2, 0.25), 1],
    [coin(1, 0.1), 3],
    [coin(2, 0.25), 0],
  ] as const)
    count = count.copyWith({ cashierReviewedDetails: countPieces(count, denomination, quantity) });
  // The second count of coin 1 replaces the first instead of adding to it, and 0 pieces remove
  // coin 2.
  expect(count.cashierReviewedDetails).toEqual([{ denominationId: 1, type: 'coin', value: 0.1, quantity: 3 }]);
  expect(addUp(count)).toMatchObject({ cashierReviewedTotal: 0.3, cashierDifference: 0 });
});

it.each([
  ['the whole drawer', true, null, [true, true]],
  ['her own cash', false, 7, [true, false]],
  ["a colleague's", false, 8, [false, false]],
  ['that of who works alone', false, null, [false, true]],
])('a count of %s is followed by the next one of the same', (_, allBusiness, focusProfessionalId, expected) => {
  const count = new CashReconciliation().copyWith({ allBusiness, focusProfessionalId });
  // Asks first for user 7, then for null, where no person is named.
  expect([7, null].map(userId => covers(count, userId))).toEqual(expected);
});
