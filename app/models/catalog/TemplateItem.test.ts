/*
 * Covers the stepped prices of templates and their choice of language.
 */
import { formatAmount } from '@/foundation/format/money';
import { UserLanguage } from '../accounts/UserDetail';
import { Currency } from '../places/Currency';
import { TemplateItem } from './TemplateItem';

// 1010 × 1.2 is 1212, or 24.24 steps of 50, so 25 steps make 1250. 1500 × 1.1 lands a hair above
// 1650 in floating point; without the rounding to 12 digits it would cost 1700.
test.each([
  [Currency.DOP, 1.2, 1000, 1200],
  [Currency.DOP, 1.2, 1010, 1250],
  [Currency.DOP, 1.1, 1500, 1650],
  [Currency.EUR, 1, 17, 17],
  [Currency.EUR, 1.2, 17, 20.5],
  [Currency.USD, 0.3, 20, 6],
])('in %s a factor of %p makes %p cost %p', (currency, factor, usual, price) => {
  const amount = new TemplateItem().deserialize({ factor }).getAmount(currency, usual);
  expect(amount).toBe(formatAmount(currency, price));
});

// Catalan readers get the Spanish text, and a description of blanks counts as none.
test('speaks English to those who read it, Spanish to all others', () => {
  const item = new TemplateItem().deserialize({
    nameEn: 'Cut',
    nameEs: 'Corte',
    descriptionEn: ' ',
    descriptionEs: 'A',
  });
  const { ENGLISH, CATALAN } = UserLanguage;
  expect([ENGLISH, CATALAN].map(language => [item.getName(language), item.hasDescription(language)])).toEqual([
    ['Cut', false],
    ['Corte', true],
  ]);
});
