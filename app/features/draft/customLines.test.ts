/*
 * Checks how a typed line is matched to the catalog, by name and rounded price, and how listed and
 * categorised items merge by id.
 */
import { Item } from '@/models/catalog/Item';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { findDuplicateCatalogItem, flattenCatalogItems } from './customLines';

const item = (id: number, name: string, price: number, type: string | null = 'product') =>
  new Item().deserialize({ id, name, price, type });

test.each([
  ['the same in other letters', 'Coffee ', 2.5, 1],
  ['the same to the hundredth', 'coffee', 2.499, 1],
  ['another price', 'coffee', 2.494, undefined],
  ['a service of that name', 'Tasting', 20, undefined],
  ['no name', ' ', 0, undefined],
])('finds a product that the catalog has already: %s', (_, name, price, id) => {
  // 2.499 rounds to the 2.50 of item 1, but 2.494 to 2.49. Item 3 would answer a blank name if
  // blank names were not turned away.
  const catalog = [item(1, 'coffee', 2.5), item(2, 'Tasting', 20, 'service'), item(3, '', 0)];
  expect(findDuplicateCatalogItem(catalog, name, price)?.id).toBe(id);
});

test('an item that stands in its category too is looked at once', () => {
  // Both places hold an item 1; the listed one wins over 'old'.
  const inCategory = Object.assign(new ItemCategory(), { items: [item(1, 'old', 1), item(2, 'tea', 2)] });
  expect(flattenCatalogItems([item(1, 'coffee', 2.5)], [inCategory]).map(({ name }) => name)).toEqual([
    'coffee',
    'tea',
  ]);
});
