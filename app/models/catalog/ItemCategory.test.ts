/*
 * Pins down how a category orders, counts and colours what it holds, and how its list follows a
 * changed item. Each case builds the category from plain JSON, so the sorting done in `normalize`
 * is covered too.
 */
import { Item } from './Item';
import { ItemCategory } from './ItemCategory';

const build = (json: object) => new ItemCategory().deserialize(json);

// Priority 0 is a real place and comes before 3. Null and absent priorities tie, so items 2 and 4
// keep the order they arrived in.
test('items stand by priority, those without one last', () => {
  const category = build({
    items: [{ id: 1, priority: 3 }, { id: 2, priority: null }, { id: 3, priority: 0 }, { id: 4 }],
  });
  expect(category.items?.map(item => item.id)).toEqual([3, 1, 2, 4]);
});

test('whatever is not a service counts as a product', () => {
  const category = build({ items: [{ type: 'service' }, { type: 'product' }, { type: 'gift-card' }] });
  expect([category.getItemsCount(), category.getServicesCount(), category.getProductsCount()]).toEqual([3, 1, 2]);
  expect(build({}).getProductsCount()).toBe(0);
});

// A null expectation stands for the colour computed from the name. Outer spaces are trimmed, while
// the three-digit short form is refused.
test.each([
  [' #aAbB01 ', '#aAbB01'],
  ['#abc', null],
  ['red', null],
  [null, null],
])('the colour %p shows as %p, or else as one made from the name', (color, expected) => {
  const category = build({ name: 'Drinks', color });
  expect(category.getColor()).toBe(expected ?? category.getCalculatedColor());
});

test('a category without a name still has a colour', () => {
  expect(build({}).getColor()).toMatch(/^hsl\(/);
});

test('a changed item is replaced, taken out once it belongs elsewhere, or added', () => {
  const category = build({ id: 1, items: [{ id: 7, name: 'Old', itemCategoryId: 1 }] });
  const names = () => category.items?.map(item => item.name);
  const refresh = (json: object) => category.refreshItemRelationship(new Item().deserialize(json));

  refresh({ id: 7, name: 'New', itemCategoryId: 1 });
  // Item 8 belongs to category 2 and was not listed, yet it is added; only an item already in the
  // list is taken out.
  refresh({ id: 8, name: 'Guest', itemCategoryId: 2 });
  expect(names()).toEqual(['New', 'Guest']);
  refresh({ id: 7, name: 'New', itemCategoryId: 2 });
  expect(names()).toEqual(['Guest']);

  category.items = null;
  refresh({ id: 9, name: 'First', itemCategoryId: 1 });
  expect(names()).toEqual(['First']);
});
