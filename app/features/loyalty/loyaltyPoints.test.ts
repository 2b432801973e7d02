/*
 * Checks the loyalty sums on one order and one set of rates.
 */
import { Order } from '@/models/orders/Order';
import { calculateLoyaltyEarned, loyaltyEarnableTotal, loyaltyPaidAmount } from './loyaltyPoints';

const payment = (status: string, amount: number) => ({ type: 'sale', status, tenders: [{ type: 'loyalty', amount }] });

test('credit that an order names three times was paid once, and the rest earns points', () => {
  // The pending 9 is left out, so tenders, discounts and order each say 5; the largest is 5, and
  // 20 - 5 leaves 15.
  const order = new Order().deserialize({
    total: 20,
    transactions: [payment('completed', 5), payment('pending', 9)],
    relatedDiscounts: [{ loyaltyCreditAmount: 5 }],
    loyaltyCreditApplyAmount: 5,
  });
  expect([loyaltyPaidAmount(order), loyaltyEarnableTotal(order)]).toEqual([5, 15]);
  // A credit of 25 exceeds the total of 20, and the -5 is held at 0.
  expect(loyaltyEarnableTotal(order.copyWith({ loyaltyCreditApplyAmount: 25 }))).toBe(0);
  const rates = { pointsTotal: 2, pointsOrder: 10, pointsVisit: 5 };
  // 12.5 × 2 + 10 gives 35, and a visit adds 5.
  expect([true, false].map(isVisit => calculateLoyaltyEarned(12.5, rates, isVisit))).toEqual([40, 35]);
});
