/*
 * The country of the business, not the region in `accept-language`, picks the Dominican words:
 * both cases send `es-DO`.
 */
import { expense } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import type { Call } from './call';
import { inLanguageOf } from './language';

const texts = textsOf(expense);

test.each([
  ['do', 'Costo de ventas'],
  ['es', 'Coste de ventas'],
])('a document of a business in "%s" has the words from there', (isoCode2, expected) => {
  const records = { get: () => ({ businessDetail: { address: { country: { isoCode2 } } } }) };
  const call = { owner: 'businesses/1', records, exchange: { headers: { 'accept-language': 'es-DO' } } };
  // The lookup sits in the callback, as the choice of words holds only while that runs.
  expect(inLanguageOf(call as unknown as Call, () => texts['expense_type_cost-of-sales'])).toBe(expected);
});
