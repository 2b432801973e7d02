/*
 * Checks how search text is turned into a reference and which texts match a wash.
 */
import { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { isSearchable, isWashOf, resolveOrderReferenceFromSearchInput } from './washSearch';

test.each([
  ['AB12C', 'AB12C', false],
  [' AB12CD ', 'AB12CD', true],
  ['https://tandrel.example/r/AB12CD?from=receipt', 'AB12CD', true],
  ['HTTPS://tandrel.example/r/AB%2012CD/', 'AB 12CD', true],
  ['https://tandrel.example', 'https://tandrel.example', false],
  ['https://%', 'https://%', false],
])('%s means %s', (text, reference, searches) => {
  expect(resolveOrderReferenceFromSearchInput(text)).toBe(reference);
  expect(isSearchable(reference)).toBe(searches);
});

test('a wash belongs to its order and to each car seen at the sale, however the plate is written', () => {
  const wash = new OrderWorkstationTask().deserialize({ orderReference: 'AbCdEf', licensePlate: 'TWK4821 VAX7390' });
  expect(['AbCdEf', 'abcdef', 'vax 7390', 'TWK-4821', 'TWK482'].map(text => isWashOf(wash, text))).toEqual([
    true,
    false,
    true,
    true,
    false,
  ]);
  // The dashes shrink to an empty text, and a task without a plate splits into one empty plate.
  // Unless empty plates were skipped, the two would be equal and match.
  expect(isWashOf(new OrderWorkstationTask(), '------')).toBe(false);
});
