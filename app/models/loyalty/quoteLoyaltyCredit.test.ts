import { quoteLoyaltyCredit } from './quoteLoyaltyCredit';

// In the third row 999 points are worth 0.999, cut to 0.99, which costs 990. In the fifth, half a
// point is worth 0.005, less than a cent, so there is no quote.
test.each([
  [100, 5, 250, 20, { amount: 12.5, points: 250 }],
  [100, 5, 250, 10, { amount: 10, points: 200 }],
  [1000, 1, 999, 20, { amount: 0.99, points: 990 }],
  [3, 1, 7, 20, { amount: 2.33, points: 6.99 }],
  [100, 1, 0.5, 20, null],
  [100, 0, 250, 20, null],
])('%p points for %p: %p points pay of %p due', (creditPoints, creditAmount, pointBalance, amountStillDue, quote) => {
  const terms = { creditPoints, creditAmount, pointBalance, amountStillDue };
  expect(quoteLoyaltyCredit({ enabled: true, ...terms })).toEqual(quote);
  expect(quoteLoyaltyCredit({ enabled: 1, ...terms })).toBeNull();
});
