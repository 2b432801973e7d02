/*
 * Checks the sums of the checkout: which price holds, what is still due, what tips add and which
 * cash sums are proposed. The tests share one order that costs 104 by card and 100 in cash, and
 * vary it or its bill, cash totals and tips from case to case. Nothing is rendered and no server
 * is asked.
 */
import { Order } from '@/models/orders/Order';
import { OrderPaymentBill } from '@/models/orders/OrderPaymentBill';
import { Denomination } from '@/models/payments/Denomination';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { Currency } from '@/models/places/Currency';
import { likelyCash } from './likelyCash';
import { areTendersEqual, type TenderEntry, type TipLine } from './tenders';
import { followBase, getTipBase, getTipsTotal } from './tips';
import { cashDiscountTotalsFromEmbedded, getPending, getTotal, type Payable } from './totals';

/**
 * The value doubles as the id, so two calls with the same value make tenders that areTendersEqual
 * takes for the same.
 */
const tender = (value: number): TenderEntry => ({
  id: String(value),
  type: TransactionTenderType.CASH,
  value,
  currency: Currency.USD,
});
const embedded = { subtotal: 104, subtotalCash: 100, tax: 0, total: 104, totalCard: 104, cashTotal: 100 };
const order = new Order().deserialize({ total: 104, subtotal: 104, paid: 0, allowCashDiscount: true });
const payable = (fields: Partial<Payable> = {}): Payable => ({
  order,
  bill: null,
  cashTotals: cashDiscountTotalsFromEmbedded(embedded),
  ...fields,
});

test('asks the price of the way that is paid, and none while it is not known', () => {
  expect(getTotal(payable(), 'card')).toBe(104);
  expect(getTotal(payable(), 'cash')).toBe(100);
  expect(getTotal(payable({ cashTotals: null }), 'cash')).toBeNull();
  expect(getPending(payable({ cashTotals: null }), 'cash', 0, [])).toBeNull();
});

test('counts what the server has received once, whatever its payments say, and gives back the rest as change', () => {
  const partly = payable({ order: order.copyWith({ paid: 3.4 }) });
  expect(getPending(partly, 'card', 0, [])).toBe(100.6);
  // 104 and a tip of 0.1, less 3.4 paid and 120.2 entered, is −19.5: below zero, so it is change.
  expect(getPending(partly, 'card', 0.1, [tender(0.2), tender(120)])).toBe(-19.5);
  // In binary, 19.98 − 20 lies a trace above −0.02, so cutting would give −0.01.
  expect(getPending(payable({ order: order.copyWith({ total: 19.98 }) }), 'card', 0, [tender(20)])).toBe(-0.02);
});

test('a bill is paid by itself, and food benefits pay it at the price for cash', () => {
  const bill = new OrderPaymentBill().deserialize({ total: '52', cashTotal: '50', paid: '10' });
  expect(getPending(payable({ bill }), 'card', 0, [])).toBe(42);
  // For a snap bill the cash price of 50 wins, although the price for cards is asked.
  const snap = bill.copyWith({ ebtAccountType: 'snap' });
  expect(getTotal(payable({ bill: snap }), 'card')).toBe(50);
});

test('tenders are the same whether their values are numbers or texts, but not once the server has one', () => {
  const sent = { ...tender(10), value: '10.00' as unknown as number };
  expect(areTendersEqual([tender(10)], [sent])).toBe(true);
  expect(areTendersEqual([tender(10)], [{ ...sent, blocked: true }])).toBe(false);
  expect(areTendersEqual(null, [])).toBe(true);
});

test.each([
  ['a free order', { total: 0 }, 0],
  ['an order with both prices', embedded, 100],
  ['one without a price for cash', { ...embedded, cashTotal: 0 }, undefined],
  ['one without a price for cards', { ...embedded, totalCard: 0 }, undefined],
])('reads the cash totals that came with %s', (_, record, total) => {
  // A free order brings no cashTotal, so its total of 0 stands in. Unusable records give null,
  // which the optional chaining turns into undefined.
  expect(cashDiscountTotalsFromEmbedded(record)?.total).toBe(total);
});

test('a tip in percent follows the price that is paid, and an order gets one tip only', () => {
  const tips = [{ id: 'a', rate: 0.1, amount: 0 } as TipLine, { id: 'b', rate: 0, amount: 2 } as TipLine];
  const cashBase = getTipBase(payable(), 'cash', false);
  // A tenth of 104 is 10.4, and the fixed 2 makes 12.4. In cash the base is 100, hence the 10
  // below.
  expect(getTipsTotal(payable(), tips, getTipBase(payable(), 'card', false))).toBe(12.4);
  expect(followBase(tips, cashBase).map(tip => tip.amount)).toEqual([10, 2]);
  expect(getTipsTotal(payable({ order: order.copyWith({ tip: 1 }) }), tips, cashBase)).toBe(0);
});

test('of a tip for three no hundredth is lost', () => {
  const third = (id: string) => ({ id, rate: 0.1 / 3, amount: 0 }) as TipLine;
  const tips = [third('a'), third('b'), third('c')];
  expect(getTipsTotal(payable(), tips, 100)).toBe(10);
  // Each third is cut from 3.333… to 3.33, and the first gets 10 − 6.66 = 3.34.
  expect(followBase(tips, 100).map(tip => tip.amount)).toEqual([3.34, 3.33, 3.33]);
});

test.each([
  [18.4, [20, 50, 100]],
  [20, [50, 100]],
  [23.1, [25, 30, 40, 50]],
  [237, [240, 250, 300]],
])('%d is likely paid with %j', (due, sums) => {
  const notes = [0.5, 1, 5, 10, 20, 50, 100].map(value =>
    new Denomination().deserialize({ value, currency: 'usd', type: value < 1 ? 'coin' : 'billet' }),
  );
  // A sum equal to what is due is not proposed: 20 yields 50 and 100. 237 goes up to 240, 250 and
  // 300, multiples of 20, 50 and 100.
  expect(likelyCash(due, Currency.USD, notes)).toEqual(sums);
});
