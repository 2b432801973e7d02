/*
 * Folds entries into an empty list one by one. The second entry with id 1 takes over the first
 * place, while null ids match nothing and are appended.
 */
import { upsertById } from './lists';

test('an entry takes the place of its earlier version; two that are not saved yet stay two', () => {
  const entry = (id: number | null, name: string) => ({ id, name });
  const names = (...entries: { id: number | null; name: string }[]) =>
    entries.reduce<typeof entries>(upsertById, []).map(({ name }) => name);
  expect(names(entry(1, 'cut'), entry(2, 'colour'), entry(1, 'wash'))).toEqual(['wash', 'colour']);
  expect(names(entry(null, 'cut'), entry(null, 'colour'))).toEqual(['cut', 'colour']);
});
