/*
 * Checks that cleaning keeps only exact, known keys, each once and in the fixed order, and that
 * unreadable text gives an empty list.
 */
import { isAllergenKey, sanitizeAllergens } from './Allergen';

test.each([
  ['["soy","gluten","soy","cheese"]', ['gluten', 'soy']],
  ['{"soy":true}', []],
  ['soy, gluten', []],
  ['  ', []],
  [[7, 'fish', null], ['fish']],
  [null, []],
])('%p names the allergens %p', (value, expected) => {
  expect(sanitizeAllergens(value)).toEqual(expected);
});

test('only exact keys are allergens', () => {
  expect(isAllergenKey('tree_nuts')).toBe(true);
  expect(isAllergenKey('tree nuts')).toBe(false);
});
