/*
 * Checks how catalog products become document lines and what those cost, and how discounts and
 * repeated items are combined. Products and discounts are built through the real models, so their
 * deserializing is exercised as well.
 */
import { DocumentLine } from '@/models/documents/BusinessDocument';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { Discount } from '@/models/prices/Discount';
import {
  costOf,
  discountsOfDocument,
  discountsOfLine,
  mapProductToLine,
  withDiscount,
  withDiscountsOfLine,
  withLines,
} from './documentLines';

/**
 * The extra fields are spread last, inside taxSetting, so a case can switch a tax off or make it a
 * fee. The rate is text here, while the line is expected to carry a number.
 */
const tax = (id: number | null, more = {}) => ({ taxSetting: { id, name: `Tax ${id}`, rate: '0.1', ...more } });

// The quantity is 2 throughout, so a typed price of 3.5 gives 7. The modifiers' 0.8 belongs to the
// whole product: 0.4 goes on each unit, and 2 × 5.4 is 10.8.
test.each([
  ['its price', { price: 5 }, 10],
  ['the price that was typed', { price: 5, customPricing: true, customPrice: 3.5 }, 7],
  ['its price where none was typed', { price: 5, customPricing: true }, 10],
  ['its modifiers, once', { price: 5, modifiersDetails: [{ name: 'Oat milk', price: 0.8 }] }, 10.8],
])('a product is billed with %s', (_, fields, cost) => {
  const product = new OrderProduct().deserialize({ itemId: 7, name: 'Latte', quantity: 2, ...fields });
  expect(costOf(mapProductToLine(product, new DocumentLine()))).toBe(cost);
});

test('a product brings its taxes, but no fees, and none that are switched off or that it is exempt from', () => {
  const itemTaxes = [tax(1), tax(2, { enabled: false }), tax(3, { category: 'fee' }), tax(null), tax(4)];
  const bill = (more = {}) => {
    const product = new OrderProduct().deserialize({ item: { id: 7, itemTaxes, ...more }, name: 'Latte' });
    return mapProductToLine(product, new DocumentLine());
  };
  // Only taxes 1 and 4 pass, and 0.1 + 0.1 makes 0.2. toMatchObject ignores further fields of an
  // object but compares the length of an array, so a third tax would fail here.
  expect(bill()).toMatchObject({ taxRate: 0.2, taxDetails: [{ id: 1, rate: 0.1, amount: 0 }, { id: 4 }] });
  expect(bill({ allowedTaxes: false })).toMatchObject({ taxRate: 0, taxDetails: [] });
});

test('a discount comes off each target once, and goes with its line', () => {
  const discount = (id: number | null, lineKey: string | null = null) => new Discount().deserialize({ id, lineKey });
  const all = [
    discount(1),
    discount(1),
    discount(1, 'a'),
    discount(1, 'a'),
    discount(1, 'b'),
    discount(null),
    discount(null),
  ];
  // Seven go in and five stay: a repeat needs the same id and the same target, and those without
  // an id are not compared.
  const kept = all.reduce(withDiscount, [] as Discount[]);
  expect(kept.map(({ id, lineKey }) => [id, lineKey])).toEqual([
    [1, null],
    [1, 'a'],
    [1, 'b'],
    [null, null],
    [null, null],
  ]);
  // An empty list of its own clears line a. The three that remain for the document are the one
  // with id 1 and the two without an id.
  const rest = withDiscountsOfLine(kept, 'a', []);
  expect([
    discountsOfLine(rest, 'a').length,
    discountsOfLine(rest, 'b').length,
    discountsOfDocument(rest).length,
  ]).toEqual([0, 1, 3]);
});

test('more of an item join its line, unless that has a discount of its own', () => {
  const line = (lineKey: string) => new DocumentLine().copyWith({ lineKey, itemId: 7, amount: 5, quantity: 1 });
  const scanned = (discounts: Discount[]) =>
    withLines([line('a')], [line('b'), line('c')], discounts).map(({ lineKey, quantity }) => [lineKey, quantity]);
  // Both added units go to the line that was there first, which keeps its key: 1 + 1 + 1.
  expect(scanned([])).toEqual([['a', 3]]);
  // The discount keeps b away from a, so b becomes a line, and c then joins b.
  expect(scanned([new Discount().copyWith({ lineKey: 'a', rate: 0.1 })])).toEqual([
    ['a', 1],
    ['b', 2],
  ]);
});
