/*
 * Checks that a discount detail takes its type, id, starting quantity of 1 and name from the item
 * or category it is loaded from.
 */
import { Item } from '../catalog/Item';
import { ItemCategory } from '../catalog/ItemCategory';
import { DiscountDetail } from './Discount';

test('a detail is named after what it was made from', () => {
  const item = new Item().deserialize({ id: 5, name: 'Coffee' });
  const category = new ItemCategory().deserialize({ id: 6, name: 'Drinks' });

  const ofItem = new DiscountDetail().loadFromItem(item);
  const ofCategory = new DiscountDetail().loadFromCategory(category);
  expect(ofItem).toMatchObject({ type: 'item', itemId: 5, quantity: 1 });
  expect(ofCategory).toMatchObject({ type: 'category', itemCategoryId: 6, quantity: 1 });
  // A detail loaded from neither has an empty name, not null.
  expect([ofItem, ofCategory, new DiscountDetail()].map(detail => detail.getName())).toEqual(['Coffee', 'Drinks', '']);
});
