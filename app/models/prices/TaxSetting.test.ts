/*
 * Checks that only the category "fee" makes a fee; unknown or null counts as tax.
 */
import { TaxSetting } from './TaxSetting';

test.each([
  ['fee', true],
  ['tax', false],
  ['levy', false],
  [null, false],
])('a setting of category %p is a fee: %p', (category, fee) => {
  expect(TaxSetting.isFee(new TaxSetting().deserialize({ category }))).toBe(fee);
});
