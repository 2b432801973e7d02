/*
 * Checks the counting of refunded units, first for a single step within a limit, then for lines
 * that pass through the picker and back. The second test builds on its own results, so the lines
 * from the first reading are the earlier lines of a later one.
 */
import { Item } from '@/models/catalog/Item';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { readChosen, stepLine } from './looseLines';
import { type Quantities, stepQuantity, toEntries } from './quantities';

const units = (back: number, lost: number): Quantities => ({ return: back, 'damage-loss': lost });

// Both kinds share what is left: with 3 left and 2 going back, at most 1 can be written off, so a
// step from 1 to 2 is cut back to 1.
test.each([
  ['one more', units(1, 0), 'return', 1, 3, units(2, 0)],
  ['no more than are left', units(3, 0), 'return', 1, 3, units(3, 0)],
  ['what is written off takes from the same', units(2, 1), 'damage-loss', 1, 3, units(2, 1)],
  ['nothing below none', units(0, 1), 'return', -1, 3, units(0, 1)],
  ['the rest of what is measured', units(0, 0), 'return', 1, 0.75, units(0.75, 0)],
] as const)('counts %s', (_, quantities, kind, step, left, expected) => {
  expect(stepQuantity(quantities, kind, step, left)).toEqual(expected);
});

test('goods without their sale stay as chosen, and go with their last unit', () => {
  const mug = new Item().deserialize({ id: 7, price: 16, supportUnreferencedRefund: true });
  const latte = new Item().deserialize({ id: 8, price: 5 });
  const chosen = (item: Item, quantity: number) => new OrderProduct().loadFromItem(item).copyWith({ item, quantity });
  const before = [{ item: mug, quantities: units(1, 1) }];
  const lines = readChosen([chosen(mug, 2), chosen(latte, 1)], before);
  // The latte is missing because its item is not marked for refunds without a sale; the mug takes
  // the new 2 and keeps its 1 written off.
  expect(lines).toEqual([{ item: mug, quantities: units(2, 1) }]);
  expect(toEntries(lines[0].quantities)).toEqual([
    { quantity: 2, inventoryType: 'return' },
    { quantity: 1, inventoryType: 'damage-loss' },
  ]);
  const broken = { item: new Item().deserialize({ id: 9, price: 3 }), quantities: units(0, 1) };
  // An earlier line that is only written off survives without that mark, which is asked only of
  // what the picker returns, and it comes first.
  expect(readChosen([chosen(mug, 2)], [broken])).toEqual([broken, { item: mug, quantities: units(2, 0) }]);
  expect(readChosen([], lines)).toEqual([{ item: mug, quantities: units(0, 1) }]);
  expect(stepLine([{ item: mug, quantities: units(1, 0) }], mug, 'return', -1)).toEqual([]);
});
