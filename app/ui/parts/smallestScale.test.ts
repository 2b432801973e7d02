/*
 * Checks that amounts may shrink further than words, also when the text comes as an array of
 * pieces.
 */
import { smallestScale } from './smallestScale';

it.each([
  ['$1,240.40', true],
  ['1.240,40 €', true],
  ['RD$12.00', true],
  [['-', '$5.00'], true],
  ['Other amount', false],
  ['2 items', false],
  ['Table 12 outside', false],
])('%p is an amount, which is never cut: %p', (text, isAmount) => {
  expect(smallestScale(text) < smallestScale('Words')).toBe(isAmount);
});
