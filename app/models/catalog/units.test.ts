/*
 * Checks conversions within a measure and through pieces, and that the unit lists match the
 * declared units.
 */
import { ItemMeasure, ItemUnits } from './ItemUnits';
import { convertBetweenUnits, defaultUnitForMeasure, getUnitsForMeasure } from './units';

// One kilogram is 1000 grams, so pieces of 250 make 4. A piece size of 0 counts as 1, and a unit
// missing from the table has factor 1.
test.each([
  [2, 'each', 'gram', 'weight', 250, 500],
  [1, 'kilogram', 'each', 'weight', 250, 4],
  [3, 'dozen', 'each', 'general', 250, 36],
  [1, 'gallon', 'cup', 'volume', null, 16],
  [5, 'each', 'liter', 'volume', 0, 0.005],
  [1, 'pound', 'ounce', 'weight', null, 16],
  [7, 'bag', 'gram', 'weight', null, 7],
])('%d %s in %s, by %s with pieces of %s', (value, from, to, measure, piece, expected) => {
  expect(convertBetweenUnits(value, from, to, measure, piece)).toBeCloseTo(expected, 9);
});

// Comparing whole sets makes this fail when a unit is declared but put in no table.
test('every unit can be chosen for some measure, and each measure begins with one of its own', () => {
  const measures = Object.values(ItemMeasure);
  expect(new Set(measures.flatMap(getUnitsForMeasure))).toEqual(new Set(Object.values(ItemUnits)));
  for (const measure of measures) expect(getUnitsForMeasure(measure)).toContain(defaultUnitForMeasure(measure));
});
