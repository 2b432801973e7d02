/*
 * Checks how documents behave once they are read from JSON: what is left to pay, the trip of an
 * invoice through text and back, what a quotation allows, and how supplier figures are filled in.
 * Records are built with deserialize, so amounts sent as text or null take the same path as a
 * server's answer.
 */
import { Expense } from './Expense';
import { Invoice } from './Invoice';
import { Quotation } from './Quotation';
import { SupplierInsights } from './SupplierInsights';
import { QuotationStatus } from './values';

// 100.3 less 100 is slightly under 0.3 in floating point, so the second row needs the rounding. In
// the fourth, 20 less 25 would be -5, which is held at 0.
test.each([
  [100.1, 50.05, 50.05],
  ['100.30', '100', 0.3],
  [20, null, 20],
  [20, 25, 0],
  [null, null, 0],
])('of %p, after %p is paid, %p is left', (total, paid, left) => {
  for (const kind of [Invoice, Expense])
    expect(new kind().deserialize({ total, paid }).getRemainingAmount()).toBe(left);
});

test('an invoice travels with its lines, customer and payments, of which the voided ones do not count', () => {
  // The second payment below differs only in its voided state. Were it counted, the tenders would
  // come to [5, 5].
  const payment = { type: 'sale', status: 'completed', tenders: [{ id: 1, type: 'cash', amount: 5 }] };
  const invoice = new Invoice().deserialize({
    items: [{ amount: '12.50', quantity: null }],
    requestCustomer: { fullName: 'Ana Mora' },
    transactions: [payment, { ...payment, state: 'voided' }],
  });
  const copy = invoice.getSerialized().deserialize();
  expect(copy).toEqual(invoice);
  expect(copy.items?.[0]).toMatchObject({ amount: 12.5, quantity: null, taxRate: 0 });
  expect(copy.requestCustomer?.getFullName()).toBe('Ana Mora');
  expect(copy.getTenders().map(({ amount }) => amount)).toEqual([5]);
});

// Without a status neither is allowed. An open quotation that says nothing of expiry can be
// converted, as only an explicit true blocks it.
test.each([
  [{ quotationStatus: QuotationStatus.DRAFT }, true, false],
  [{ quotationStatus: QuotationStatus.OPEN }, true, true],
  [{ quotationStatus: QuotationStatus.OPEN, expired: true }, true, false],
  [{ quotationStatus: QuotationStatus.CONVERTED }, false, false],
  [{}, false, false],
])('a quotation that is %j', (json, editable, convertible) => {
  const quotation = new Quotation().deserialize(json);
  expect([quotation.canEdit(), quotation.canConvert()]).toEqual([editable, convertible]);
});

// An empty list counts as no discounts, so one is made from the rate; its id is null.
test('an older quotation has one discount, on the whole', () => {
  const quotation = new Quotation().deserialize({ discounts: [], discountRate: '0.15', discountValue: null });
  expect(quotation.discounts).toMatchObject([{ type: 'manual', general: true, rate: 0.15, value: 0, id: null }]);
});

test('supplier figures are numbers, whatever was sent', () => {
  const insights = new SupplierInsights().deserialize({
    totalSpent: '1200.5',
    totalOwed: null,
    spendByType: [{ type: 'rent' }],
    topSuppliers: [{ supplierId: '4', totalSpent: '7' }],
    monthlySpend: null,
  });
  expect(insights).toMatchObject({
    totalSpent: 1200.5,
    totalOwed: 0,
    spendByType: [{ type: 'rent', total: 0, count: 0 }],
    topSuppliers: [{ supplierId: 4, name: null, totalSpent: 7, totalOwed: 0, expenseCount: 0 }],
    monthlySpend: [],
  });
});
