/*
 * Checks settle with one order at two prices, 112.32 by card and 108 in cash, against payments
 * made in one way or both. A table row names just the figures that matter to it, but the parts
 * must add up to the total in every row. The last test pays small orders in two parts and wants
 * nothing left open.
 */
import { atCashPrices, totalsRecord } from './price';
import { type Payment, settle } from './settlement';

const amounts = (subtotal: number, tax: number) => ({
  subtotal,
  discount: 0,
  tax,
  tip: 0,
  total: subtotal + tax,
  taxDetails: [{ id: 1, name: 'Tax', rate: 0.08, fixed: 0, category: 'tax' as const, amount: tax }],
});
const order = { card: amounts(104, 8.32), cash: amounts(100, 8) };
/**
 * The amount includes tips and surcharge, which settle takes off to find what went to the goods:
 * 125.32 less 10 and 3 leaves the card price of 112.32.
 */
const pay = (amount: number, cashDiscount: boolean, more: Partial<Payment> = {}): Payment => ({
  amount,
  cashDiscount,
  tips: 0,
  surcharge: 0,
  ...more,
});

it.each([
  ['nothing paid', [], { total: 112.32, cashTotal: 108, paid: 0, cashDiscountTotal: 0 }],
  ['all in cash', [pay(108, true)], { total: 108, cashTotal: 108, tax: 8, discount: 4, cashDiscountTotal: 4 }],
  // Half of it is settled: 56.16 by card or 54.00 in cash remain.
  ['half in cash', [pay(54, true)], { total: 110.16, cashTotal: 108, paid: 54 }],
  ['half in cash, the rest by card', [pay(54, true), pay(56.16, false)], { total: 110.16, paid: 110.16, tax: 8.16 }],
  [
    'by card, with a tip and a surcharge',
    [pay(125.32, false, { tips: 10, surcharge: 3 })],
    { total: 125.32, cashTotal: 125.32, tip: 10, surcharge: 3, cashDiscountTotal: 0 },
  ],
])('%s', (_, payments, expected) => {
  const settled = settle(order, payments);
  expect(settled).toMatchObject(expected);
  const { subtotal, discount, tax, tip, surcharge, total } = settled;
  // The subtotal stays at the card price even when all is paid in cash, and the discount closes
  // the gap: 104 - 4 + 8 = 108.
  expect(subtotal - discount + tax + tip + surcharge).toBeCloseTo(total, 5);
});

it('names the taxes of the cash price to whoever is about to pay in cash', () => {
  const totals = totalsRecord(order, settle(order, []), { snapTotal: 0, setting: null });
  expect(totals.taxDetails).toMatchObject([{ amount: 8.32 }]);
  expect(atCashPrices(totals)).toMatchObject({ tax: 8, total: 108, taxDetails: [{ amount: 8 }] });
});

it('leaves no cent over, whoever pays which part in which way', () => {
  const left: unknown[] = [];
  for (let cents = 101; cents < 9_000; cents += 37)
    for (const first of [false, true])
      for (const share of [0.25, 0.5, 0.7]) {
        const total = cents / 100;
        const dear = { card: amounts(Math.round(104 * total) / 100, 0), cash: amounts(total, 0) };
        const paid = [pay(Math.round((first ? total : dear.card.total) * share * 100) / 100, first)];
        const asked = settle(dear, paid);
        // The second payer uses the other way, so the matching total is asked. At 1.38 in cash or
        // 1.44 by card, 0.72 by card gives a cashTotal of 1.41 and leaves 0.69.
        const rest = (first ? asked.total : asked.cashTotal) - asked.paid;
        const end = settle(dear, [...paid, pay(Math.round(rest * 100) / 100, !first)]);
        // Just under a cent, so that a whole cent is reported and floating-point noise is not.
        if (Math.abs(end.total - end.paid) > 0.009) left.push([total, first, share, end.total, end.paid]);
      }
  expect(left).toEqual([]);
});
