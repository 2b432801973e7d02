import { formatAmount } from '@/foundation/format/money';
import { UserLanguage } from '../accounts/UserDetail';
import { Currency } from '../places/Currency';
import { TemplateItem } from './TemplateItem';

test.each([
  [1.2, 1000, 1200],
  [1.2, 1010, 1250],
  [1.1, 1000, 1100],
])('a factor of %p makes %p cost %p', (factor, usual, price) => {
  const amount = new TemplateItem().deserialize({ factor }).getAmount(Currency.DOP, usual);
  expect(amount).toBe(formatAmount(Currency.DOP, price));
});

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
