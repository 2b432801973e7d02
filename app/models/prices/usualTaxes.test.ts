/*
 * Checks which taxes are suggested for a new item, from the marked tax down to the only one in
 * force.
 */
import { usualTaxes } from './usualTaxes';

const meals: Parameters<typeof usualTaxes>[0][0] = { id: 1, type: 'item', enabled: true, default: null };
const goods = { ...meals, id: 2 };
const bags = { ...meals, id: 3, type: 'order' as const };

// With [[1], [2, 1]] only tax 1 is in both lists; an item sold without taxes, [], rules out every
// tax.
test.each([
  ['the marked one, whatever is sold', [meals, { ...goods, default: true }], [[1]], [2]],
  ['what the whole catalog shares', [meals, goods], [[1], [2, 1]], [1]],
  ['none where items differ', [meals, goods], [[1], [2]], []],
  ['none where some are sold without', [meals], [[1], []], []],
  ['the only one before anything is sold', [meals, bags], [], [1]],
  ['none where nobody can know', [meals, goods], [], []],
  ['none that is out of force', [{ ...meals, enabled: false }], [], []],
])('%s', (_, taxes, taxed, expected) => {
  expect(usualTaxes(taxes, taxed).map(({ id }) => id)).toEqual(expected);
});
