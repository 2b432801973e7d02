/*
 * Pins how amounts travel between numbers, shown texts and field contents in a currency's
 * convention. Calculation comes first, then typing, where a new key is added to text the formatter
 * itself produced, then reading back, which has to recover what writing made of a number. Expected
 * texts depend on exact marks: the euro swaps comma and point, and negative amounts for people
 * carry a true minus sign instead of a hyphen.
 */
import { TaxReceiptType } from '@/models/fiscal/values';
import { Currency } from '@/models/places/Currency';
import { provideSession, session } from '../session';
import { texts } from '../texts/Localization';
import {
  cleanFormatedNumbers,
  formatAmount,
  formatAmountWithoutPrefix,
  formatNumber,
  formatNumberAbbreviate,
  formatNumberEUR,
  formatPercent,
  formatPrice,
  formatPriceFromRightToLeft,
  formatProcessorAmount,
  formatQuantity,
  formatRate,
  getCurrencyAttributes,
  getFormattedPercentFloat,
  getTaxReceiptTypeFromSequence,
  isENFC,
  resolveLinePriceForSaleTax,
  resolveTax,
  roundToTwoDecimals,
  truncateToDecimals,
  truncateToTwoDecimals,
  validateNumber,
} from './money';

const { USD, EUR, DOP, GBP } = Currency;

// 0.29 * 100 comes out just below 29, so a bare cut would give 0.28; the first three rows guard
// against that. -1.239 goes to -1.23 because the cut is toward zero, not downward.
test.each([
  [0.29, 0.29],
  [19.99, 19.99],
  [1.15, 1.15],
  [2.496, 2.49],
  [-1.239, -1.23],
  ['4.567', 4.56],
  [null, 0],
])('cuts %s to %s', (value, cut) => expect(truncateToTwoDecimals(value)).toBe(cut));

test('cuts to any number of decimals and rounds halves away from zero', () => {
  expect(truncateToDecimals(0.029 * 100, 2)).toBe(2.9);
  // 1.005 * 100 falls just short of 100.5 and is brought back to it before rounding. Math.round
  // takes -100.5 to -100, so the sign has to be handled apart for -1.01 to come out.
  expect([1.005, -1.005, 2.344].map(roundToTwoDecimals)).toEqual([1.01, -1.01, 2.34]);
});

// In 119 with a fixed 1, the fixed part goes first: (119 - 1) / 1.18 = 100, and the tax is the
// rest, 19. With a zero rate the fixed part alone is the tax: 50 = 48 + 2. 'none' is not a number
// and counts as 0.
test.each([
  [100, 0.18, false, 0, { tax: 18, amount: 100, amountWithTax: 118 }],
  [10, 0.18, false, 0, { tax: 1.8, amount: 10, amountWithTax: 11.8 }],
  [118, 0.18, true, 0, { tax: 18, amount: 100, amountWithTax: 118 }],
  [119, 0.18, true, 1, { tax: 19, amount: 100, amountWithTax: 119 }],
  [50, 0, true, 2, { tax: 2, amount: 48, amountWithTax: 50 }],
  [50, 0, true, undefined, { tax: 0, amount: 50, amountWithTax: 50 }],
  ['100', '0.18', false, 'none', { tax: 18, amount: 100, amountWithTax: 118 }],
])('splits %s at %s (inclusive %s, fixed %s)', (amount, rate, inclusive, fixed, parts) =>
  expect(resolveTax(amount, rate, inclusive, fixed)).toEqual(parts),
);

test('the unit price of a line loses its tax only when it carries one', () => {
  // 10 / 1.07 is 9.3457…, cut to 9.34 where rounding would give 9.35.
  expect(resolveLinePriceForSaleTax(10, 0.07, 0, false)).toBe(9.34);
  expect(resolveLinePriceForSaleTax(10, 0.07, 0, true)).toBe(10);
});

/** What a field shows while a person types key by key. */
const type = (keys: string, format: (text: string) => string) =>
  [...keys].reduce((text, key) => format(text + key), '');

// At '12.' in euros the point is last and no comma stands before it, so it becomes the decimal
// comma and '12.3' ends as '12,3'. The point in '1.234' comes from grouping and is dropped and set
// anew on the next key.
test.each([
  ['1234567', USD, '$1,234,567'],
  ['1234.567', undefined, '1,234.56'],
  ['1234,567', EUR, '1.234,56'],
  ['12,', EUR, '12,'],
  ['12.3', EUR, '12,3'],
  ['1234.5', EUR, '1.234,5'],
  ['.5', DOP, 'RD$0.5'],
  ['007', GBP, '£7'],
  ['abc', USD, ''],
])('%s typed as a price in %s shows %s', (keys, currency, shown) =>
  expect(type(keys, text => formatPrice(currency, text))).toBe(shown),
);

// '1,234.5' keeps its value because the first comma turns into a point, giving '1.234.5', and then
// only the last point counts as the decimal one.
test.each([
  ['18,5', EUR, '18,5'],
  ['18,5', USD, '18.5'],
  ['18,', EUR, '18,'],
  ['12.3456', USD, '12.345'],
  ['1,234.5', USD, '1,234.5'],
])('the rate %s in %s shows %s', (text, currency, shown) => expect(formatRate(text, currency)).toBe(shown));

test('quantities hold digits only', () => {
  expect(formatQuantity('0012a3', USD)).toBe('123');
  expect(type('1234567', text => formatQuantity(text, EUR))).toBe('1.234.567');
});

test('amounts typed from the right can be erased again, whichever side the sign stands on', () => {
  for (const [currency, first, full] of [
    [USD, '$0.01', '$12.34'],
    [EUR, '0,01 €', '12,34 €'],
  ]) {
    const format = (text: string) => formatPriceFromRightToLeft(currency, text);
    expect(type('1', format)).toBe(first);
    expect(type('1234', format)).toBe(full);
    // In euros the last character is the sign, so slicing leaves '12,34 ' and the formatter has to
    // drop the 4 itself. The digits 1234 shrink to 123, 12 and 1; one more step leaves only zeros,
    // which empty the field.
    const erase = (text: string) => format(text.slice(0, -1));
    expect(erase(erase(erase(full)))).toBe(first);
    expect(erase(first)).toBe('');
  }
});

test.each([
  ['1,234.567', USD, false, 1234.56],
  ['1,234.567', USD, true, 1234.567],
  ['1.234,5', EUR, false, 1234.5],
  ['-5', USD, false, 5],
  ['', USD, false, 0],
])('reads %s in %s back', (text, currency, threeDecimals, value) =>
  expect(cleanFormatedNumbers(text, currency, threeDecimals)).toBe(value),
);

test.each(Object.values(Currency))('amounts shown in %s read back as they were, cut to two decimals', currency => {
  // A row with one number expects it back unchanged; 9.999 also names its cut value.
  for (const [amount, cut] of [[0], [0.29], [12.5], [9.999, 9.99], [1234567.89]])
    expect(cleanFormatedNumbers(formatAmount(currency, amount), currency)).toBe(cut ?? amount);
  // Without the three-decimal flag 8.875 would be read as 8.87.
  expect(cleanFormatedNumbers(getFormattedPercentFloat(0.08875, currency), currency, true)).toBe(8.875);
});

test('writes amounts with their currency, and without one', () => {
  expect(formatAmount(USD, -1234.5)).toBe('−$1,234.50');
  expect(formatAmount('EUR', 1234.5)).toBe('1.234,50 €');
  expect(formatAmount(null, 5)).toBe('5.00');
  expect(formatAmountWithoutPrefix(12.5, DOP)).toBe('12.50');
  expect(formatPrice(EUR, formatNumberEUR(12.5))).toBe('12,50');
});

test('a rate field without a currency of its own starts in the one of the business', () => {
  // The default currency is looked up at each call, so a session provided now takes effect without
  // loading the module again.
  provideSession({ ...session(), getCurrency: () => EUR });
  expect(getFormattedPercentFloat(0.085)).toBe('8,5');
  provideSession(null);
  expect(getFormattedPercentFloat(0.07)).toBe('7');
});

test('writes counts, abbreviations, percentages and terminal amounts', () => {
  expect([formatNumber(1234.5, EUR), formatNumber('1234.50'), formatNumber(0.1 + 0.2)]).toEqual([
    '1.234,5',
    '1,234.50',
    '0.3',
  ]);
  expect([1500, 2e6, 999, 3.04e9].map(value => formatNumberAbbreviate(value, EUR))).toEqual([
    '1,5K',
    '2M',
    '999',
    '3G',
  ]);
  expect([formatProcessorAmount(12.5, USD), formatProcessorAmount(1234.5, EUR)]).toEqual(['1250', '123450']);
  // The language is shared state that `formatPercent` reads at each call, so these steps depend on
  // their order.
  texts.setLanguage('es');
  expect([formatPercent(12.5, EUR), formatPercent(8.875, USD)]).toEqual(['12,5 %', '8.875 %']);
  texts.setLanguage('en');
  expect(formatPercent(12.5, EUR)).toBe('12,5%');
});

test('fields accept what reads as one number in their currency', () => {
  // `value` is true for wrong input, so false here means accepted.
  const wrong = (text: string, currency: string) => validateNumber(text, currency).value;
  for (const text of ['$1,234.50', '12.', '.5']) expect(wrong(text, USD)).toBe(false);
  for (const text of ['', '$', '1.2.3']) expect(wrong(text, USD)).toBe(true);
  expect([wrong('1.234,50 €', EUR), wrong('1,2,3', EUR)]).toEqual([false, true]);
  expect(validateNumber('', USD).text).toBe(texts.word_wrong_value);
});

test('reads the kind of Dominican receipt from its number', () => {
  expect(getTaxReceiptTypeFromSequence('  e310000000001 ')).toBe(TaxReceiptType.DO_31);
  expect(getTaxReceiptTypeFromSequence('B0100000001')).toBe(TaxReceiptType.DO_01);
  // No two digits follow this B, so the prefix has to be tested before the digit pattern.
  expect(getTaxReceiptTypeFromSequence('BECF-1')).toBe(TaxReceiptType.DO_ECF);
  // B42 has the right shape, but the enum has no DO_42.
  for (const text of ['B4200000001', 'X31', null]) expect(getTaxReceiptTypeFromSequence(text)).toBeNull();
  expect(['E310000000001', 'B0100000001', ''].map(isENFC)).toEqual([true, false, false]);
});

// Pounds have no case in the switch and share its default, the dollar name, with null.
test('knows no name of its own for pounds', () =>
  expect(getCurrencyAttributes(GBP)).toEqual(getCurrencyAttributes(null)));
