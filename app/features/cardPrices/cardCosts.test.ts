/*
 * Checks the card cost calculations with worked numbers.
 */
import { computeCashDiscountProcessingNetValue, costByCreditCard } from './cardCosts';

it.each([
  [0.04, 0.0384],
  [0.035, 0.0338],
  [0, 0],
])('a difference of %p is %p of the card price', (rate, part) => {
  expect(computeCashDiscountProcessingNetValue(rate)).toBe(part);
});

// 3 % of 104 is 3.12, giving 107.12; taken from 100 it would give 107.
it('adds the surcharge to the card price, not to the cash price', () => {
  expect(costByCreditCard(100, 0.04, { enabled: true, rate: 3 })).toBe(107.12);
  expect(costByCreditCard(100, 0.04, { enabled: false, rate: 3 })).toBe(104);
});
