/*
 * Checks the arithmetic of food benefits and cash prices on orders built from plain data, without
 * a till. The order helper stores the totals as the first calculation, which is the one the
 * functions read.
 */
import { Order } from '@/models/orders/Order';
import { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import {
  cashToCardAmount,
  getSnapEligibleCashTax,
  getSnapEligibleRemainder,
  getSnapTaxForCashAmount,
} from './ebtAmounts';

const order = (totals: object, fields = {}) => new Order().deserialize({ calculations: [totals], ...fields });

// By rate, 50 * 1.04 = 52; by totals, 50 * 104 / 100 = 52. The last row has a rate, but
// allowCashDiscount is false, so it is ignored.
test.each([
  ['by its rate', { cashDiscountSettingDetails: { rate: 0.04 } }, true, 52],
  ['by its two totals', { totalCard: 104, cashTotal: 100 }, true, 52],
  ['where both cost the same', { totalCard: 100, cashTotal: 100 }, true, 50],
  ['without a price for cash', { cashDiscountSettingDetails: { rate: 0.04 } }, false, 50],
])('what 50 in cash is by card, %s', (_, totals, allowCashDiscount, expected) => {
  expect(cashToCardAmount(50, order(totals, { allowCashDiscount }))).toBe(expected);
});

test('food benefits pay what is left of the food, and a bill all of its own', () => {
  const paidInPart = order({ snapTotal: 30 }, { snapPaidAmount: 10 });
  const bill = new OrderPaymentBill().deserialize({ calculations: [{ snapTotal: 30 }] });
  expect([getSnapEligibleRemainder(paidInPart), getSnapEligibleRemainder(paidInPart, bill)]).toEqual([20, 30]);
});

// All 20 are eligible, so the whole tax of 2 counts: 10 / 20 * 2 = 1, and 25 is capped at 20.
test.each([
  [10, 1],
  [25, 2],
  [0, 0],
])('of 20 with a tax of 2, benefits over %p save %p', (amount, saved) => {
  expect(getSnapTaxForCashAmount(order({ snapTotal: 20, subtotal: 20, tax: 2 }), amount)).toBe(saved);
});

test('the tax on food is its share of all tax, or what its lines say', () => {
  // A quarter of the subtotal is food: 8 * 20 / 80 = 2.
  expect(getSnapEligibleCashTax(order({ snapTotal: 20, subtotal: 80, tax: 8 }))).toBe(2);
  const products = [
    { snapEligible: true, price: 10, taxRate: 0.1, quantity: 2, snapTaxExempted: 0.5 },
    { snapEligible: false, price: 10, taxRate: 0.1, quantity: 1 },
  ];
  // Without totals the eligible lines are added up: 1 of tax on each of 2 pieces, less the 0.5
  // already exempted.
  expect(getSnapEligibleCashTax(order({}, { products }))).toBe(1.5);
});
