/*
 * Runs whole sales through totalOrder and compares the results with amounts worked out by hand.
 * Small builders make taxes, lines and discounts, a few shared sales are spread into variants, and
 * reckon fills in whatever a case leaves out. The table covers sales with one price for everybody,
 * where the figures of the lines must also add up to those of the order. The tests after it cover
 * a line with its own tax setting and separate prices for cards and cash.
 */
import { type Sale, type SaleDiscount, type SaleLine, type SaleTax, totalOrder } from './saleTotals';

/**
 * Each tax here needs its own id: figuresAt merges charges whose id, rate and fixed amount are all
 * equal.
 */
const tax = (id: number, name: string, rate: number, more: Partial<SaleTax> = {}): SaleTax => ({
  id,
  name,
  rate,
  fixed: 0,
  category: 'tax',
  generateTips: false,
  ...more,
});
/**
 * The key is what a discount's lineKey refers to, and taxable lets the taxes of the order count
 * the line.
 */
const line = (key: string, price: number, quantity: number, taxes: SaleTax[], more: Partial<SaleLine> = {}) => ({
  key,
  itemId: null,
  itemCategoryId: null,
  price,
  quantity,
  modifiers: [],
  taxes,
  taxable: true,
  snapEligible: false,
  ...more,
});
/**
 * With neither lineKey nor limits the discount is for the whole order, and is taken off after
 * those for single lines or limited goods.
 */
const off = (more: Partial<SaleDiscount>): SaleDiscount => ({ rate: 0, value: 0, lineKey: null, limits: [], ...more });

const meals = tax(1, 'Meals tax', 0.08);
/**
 * As a tax of the order its 0.25 is charged once, shared among the lines by their net amounts:
 * 1.14 + 0.25 = 1.39. Without lines there is nothing to share it over, so it is not charged.
 */
const packaging = tax(2, 'Packaging', 0, { fixed: 0.25, category: 'fee' });
const itbis = tax(3, 'ITBIS', 0.18);
/**
 * generateTips moves the amount from tax to tip: 10 % of 700 gives a tip of 70, beside 126 of tax.
 */
const legalTip = tax(4, 'Propina legal', 0.1, { category: 'fee', generateTips: true });
const iva = tax(5, 'IVA', 0.21);
const reducedIva = tax(6, 'IVA reducido', 0.1);
/**
 * A fixed tax inside a price comes off before the rate is divided out: (2.30 - 0.10) / 1.1 = 2.00
 * net, which leaves 0.20 + 0.10 of tax.
 */
const bottle = tax(7, 'Envase', 0, { fixed: 0.1 });

/**
 * The modifier is added to the line: 5 + 0.75 = 5.75, and with 8.50 for the croissants breakfast
 * comes to 14.25.
 */
const latte = line('latte', 5, 1, [meals], { itemId: 11, modifiers: [{ price: 0.75, quantity: 1 }] });
const croissants = line('croissants', 4.25, 2, [meals], { itemId: 12, itemCategoryId: 9, snapEligible: true });
const breakfast = { lines: [latte, croissants], orderTaxes: [], taxIncluded: false };
const meal = { lines: [line('mofongo', 350, 1, [itbis]), line('jugo', 175, 2, [itbis])], taxIncluded: false };
const tapas = {
  lines: [line('café', 1.5, 2, [reducedIva]), line('vino', 12.1, 1, [iva], { itemId: 21 })],
  orderTaxes: [],
  taxIncluded: true,
};

/** Reckoned by hand: subtotal, discount, tax, tip, total. */
const cases: [string, Partial<Sale>, [number, number, number, number, number]][] = [
  ['dollars, tax on top', breakfast, [14.25, 0, 1.14, 0, 15.39]],
  ['a fee that comes with the order', { ...breakfast, orderTaxes: [packaging] }, [14.25, 0, 1.39, 0, 15.64]],
  // 10 % of 14.25 is 1.425; what is left, 12.83, is taxed.
  ['10 % off everything', { ...breakfast, discounts: [off({ rate: 0.1 })] }, [14.25, 1.42, 1.02, 0, 13.85]],
  [
    '$2 off one line, then 10 % off the rest',
    { ...breakfast, discounts: [off({ rate: 0.1 }), off({ value: 2, lineKey: 'latte' })] },
    [14.25, 3.22, 0.88, 0, 11.91],
  ],
  [
    'half price on one of two croissants',
    {
      ...breakfast,
      discounts: [off({ limits: [{ rate: 0.5, value: 0, itemId: null, itemCategoryId: 9, quantity: 1 }] })],
    },
    [14.25, 2.12, 0.97, 0, 13.1],
  ],
  [
    'half price on pastries, given to the cookie alone',
    {
      lines: [croissants, line('cookie', 3.25, 1, [meals], { itemCategoryId: 9 })],
      discounts: [
        off({ lineKey: 'cookie', limits: [{ rate: 0.5, value: 0, itemId: null, itemCategoryId: 9, quantity: 5 }] }),
      ],
    },
    [11.75, 1.62, 0.81, 0, 10.94],
  ],
  ['more off than it costs', { ...breakfast, discounts: [off({ value: 50 })] }, [14.25, 14.25, 0, 0, 0]],
  ['pesos, tax and the tip that the law asks', { ...meal, orderTaxes: [legalTip] }, [700, 0, 126, 70, 896]],
  // 3.00 holds 0.27 of tax, 12.10 holds 2.10.
  ['euros, tax inside', tapas, [12.73, 0, 2.37, 0, 15.1]],
  ['euros, 10 % off', { ...tapas, discounts: [off({ rate: 0.1 })] }, [12.73, 1.27, 2.13, 0, 13.59]],
  [
    'euros, with a deposit inside the price',
    { ...tapas, lines: [line('agua', 2.3, 1, [reducedIva, bottle])] },
    [2, 0, 0.3, 0, 2.3],
  ],
  ['goods by weight', { ...breakfast, lines: [line('beans', 17.99, 0.355, [])] }, [6.38, 0, 0, 0, 6.38]],
  ['none of it, with its modifiers', { ...breakfast, lines: [{ ...latte, quantity: 0 }] }, [0, 0, 0, 0, 0]],
  ['nothing yet', { ...breakfast, lines: [], orderTaxes: [packaging] }, [0, 0, 0, 0, 0]],
];

/**
 * The sale is spread last, so that a case overrides these defaults.
 */
const reckon = (sale: Partial<Sale>) =>
  totalOrder({ lines: [], discounts: [], orderTaxes: [], taxIncluded: false, cashDiscount: null, ...sale });

it.each(cases)('%s', (_, sale, [subtotal, discount, taxed, tip, total]) => {
  const { card, cash } = reckon(sale);
  expect(card).toMatchObject({ subtotal, discount, tax: taxed, tip, total });
  // Without a cashDiscount both prices are the very same object, reckoned once.
  expect(cash).toBe(card);
  // Adding fractions leaves tiny remainders, which toFixed clears before the exact comparison.
  const sum = (field: 'subtotal' | 'discount' | 'tax' | 'tip' | 'total') =>
    Number(card.lines.reduce((all, one) => all + one[field], 0).toFixed(2));
  expect([sum('subtotal'), sum('discount'), sum('tax'), sum('tip'), sum('total')]).toEqual([
    subtotal,
    discount,
    taxed,
    tip,
    total,
  ]);
});

test('a fee with its tax in it stands among other prices without, so that the lines add up', () => {
  // The line's own taxIncluded wins over the sale's false: 31.80 / 1.06 = 30 net, and 8.50 + 30 =
  // 38.50.
  const club = line('club', 31.8, 1, [tax(8, 'Sales tax', 0.06)], { taxIncluded: true });
  const { card } = reckon({ lines: [croissants, club] });
  expect(card.lines.map(({ price }) => price)).toEqual([4.25, 30]);
  expect(card.subtotal).toBe(38.5);
});

describe('with a discount for cash', () => {
  it('raises each price before it multiplies', () => {
    const { card, cash, snapTotal } = reckon({
      ...breakfast,
      cashDiscount: { rate: 0.04, catalogHasCardPrices: false, isOffered: true },
    });
    // 5.20 + 0.78, and twice 4.42.
    expect(card).toMatchObject({ subtotal: 14.82, tax: 1.18, total: 16 });
    expect(card.lines[0]).toMatchObject({ price: 5.98, modifierPrices: [0.78] });
    expect(cash).toMatchObject({ subtotal: 14.25, tax: 1.14, total: 15.39 });
    // Only the croissants are eligible, and they count at the cash price: 2 × 4.25, not 2 × 4.42.
    expect(snapTotal).toBe(8.5);
  });

  it('asks the price for cards of everybody where the discount is not given', () => {
    const { card, cash } = reckon({
      ...breakfast,
      cashDiscount: { rate: 0.04, catalogHasCardPrices: false, isOffered: false },
    });
    // When the discount is not offered, pricings hands out the card prices for cash as well.
    expect([card.total, cash.total]).toEqual([16, 16]);
  });

  it('lowers them when the catalog holds card prices', () => {
    const { card, cash } = reckon({
      lines: [line('a', 10.4, 1, []), line('b', 5, 3, [])],
      cashDiscount: { rate: 0.04, catalogHasCardPrices: true, isOffered: true },
    });
    // Each unit price is cut before it is multiplied: 5 / 1.04 becomes 4.80, so cash pays 10 + 3 ×
    // 4.80 = 24.40, where dividing the sum of 25.40 would give 24.42.
    expect([card.total, cash.total]).toEqual([25.4, 24.4]);
  });
});
