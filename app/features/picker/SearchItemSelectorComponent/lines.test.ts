/*
 * Checks how units become lines and leave them again, on models built in memory. Most cases start
 * from a muffin, which merges with its equals, or a latte, whose lines stay single, and compare
 * the quantities of the resulting lines in order. The later cases feed linesOf with orders,
 * appointments and warehouse movements, which it turns into the same kind of line.
 */
import { Item } from '@/models/catalog/Item';
import { Order } from '@/models/orders/Order';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { Service } from '@/models/orders/Service';
import { ServiceItem } from '@/models/orders/ServiceItem';
import { Discount } from '@/models/prices/Discount';
import { addUnit, buildProducts, discountedLines, linesOf, removeUnit, unitOf } from './lines';

const muffin = new Item().deserialize({ id: 5, name: 'Muffin', price: 4 });
/**
 * The modifier assignation makes each latte a line of its own, where two plain muffins would
 * merge.
 */
const latte = new Item().deserialize({ id: 6, name: 'Latte', price: 5, itemModifierAssignations: [{ id: 1 }] });
/**
 * Goes through unitOf, so each line has a fresh orderReference unless the changes set one.
 */
const line = (changes: Partial<OrderProduct> = {}, item = muffin) => Object.assign(unitOf(item), changes);
const quantities = (lines: readonly OrderProduct[]) => lines.map(({ quantity }) => quantity);

// The last column holds the quantities after merging: 1 and 2 become a single 3, while a line that
// differs leaves 1 and 1. The row with an id differs in another way: one known id makes
// buildProducts return the whole list unmerged.
test.each<[string, Partial<OrderProduct>, number[]]>([
  ['nothing special', { quantity: 2 }, [3]],
  ['a price that was typed', { customPricing: true, customPrice: 3, price: 3 }, [1, 1]],
  ['another price', { price: 3.5 }, [1, 1]],
  ['a note', { notes: 'warm' }, [1, 1]],
  ['a modifier', { modifiersDetails: [{ itemModifierId: 9, quantity: 1 }] }, [1, 1]],
  ['the shelf it comes from', { warehouseId: 2 }, [1, 1]],
  ['a number that the server gave it', { id: 77 }, [1, 1]],
])('beside a plain muffin comes one with %s', (_, changes, expected) => {
  expect(quantities(buildProducts([line(), line(changes)]))).toEqual(expected);
});

it('keeps lines apart that were typed by hand, discounted or carry choices of their own', () => {
  const typed = () => new OrderProduct().deserialize({ name: 'Flowers', quantity: 1, customPricing: true, price: 9 });
  expect(buildProducts([typed(), typed()])).toHaveLength(2);
  expect(buildProducts([line({}, latte), line({}, latte)])).toHaveLength(2);

  // Equal but for the discount, which names the first line by its orderReference. That line has no
  // kind to match, so the added unit passes it by and joins the second: 1 and 2.
  const [spilled, whole] = [line(), line()];
  const discount = new Discount().deserialize({ value: 1, lineKey: spilled.orderReference });
  const order = new Order().deserialize({ relatedDiscounts: [new OrderDiscount().loadFromDiscount(discount)] });
  order.products = [spilled, whole];
  expect(linesOf({ order })).toHaveLength(2);
  expect(quantities(addUnit(order.products, line(), discountedLines(order)).lines)).toEqual([1, 2]);
});

it('adds a unit to the line it equals, and takes the last one back', () => {
  // The added muffin skips the warm one and raises 2 to 3, and removal finds that same line first.
  // With the warm line alone nothing matches a plain muffin, so the item's last line gives up its
  // one unit and disappears. The final check shows that lines are copied, not changed in place.
  const warm = line({ notes: 'warm' });
  const added = addUnit([warm, line({ quantity: 2 })], line());
  expect(quantities(added.lines)).toEqual([1, 3]);
  expect(added.line).toBe(added.lines[1]);
  expect(quantities(removeUnit(added.lines, muffin))).toEqual([1, 2]);
  expect(removeUnit([warm], muffin)).toEqual([]);
  expect(removeUnit([warm], latte)).toEqual([warm]);
  expect(warm.quantity).toBe(1);

  // A latte joins no line, so removal falls back to the last latte, although a muffin stands after
  // it.
  const [withOats, decaf] = [line({ notes: 'oat milk' }, latte), line({ notes: 'decaf' }, latte)];
  expect(removeUnit([withOats, decaf, warm], latte)).toEqual([withOats, warm]);
});

it('shows appointments as units of their item, by the name of the first', () => {
  const service = (reference: string, changes: object = {}) => {
    const item = Object.assign(new ServiceItem().loadFromItem(muffin), changes);
    return Object.assign(new Service(), { reference, serviceItems: [item] });
  };
  // The first two merge under reference a with quantity 2, the third differs by its price, and the
  // fourth has lost its item and stays apart, though its price is 4 as well.
  const order = Object.assign(new Order(), {
    services: [service('a'), service('b'), service('c', { price: 3 }), service('d', { item: null })],
  });
  expect(linesOf({ order }).map(({ orderReference, quantity, price }) => [orderReference, quantity, price])).toEqual([
    ['a', 2, 4],
    ['c', 1, 3],
    ['d', 1, 4],
  ]);
});

it('counts the items of a warehouse document', () => {
  // Movements without an item are skipped; the rest are grouped by item id in order of first
  // appearance.
  const inventoryMovements = [{ item: muffin }, { item: null }, { item: muffin }, {}, { item: latte }];
  expect(quantities(linesOf({ inventory: { inventoryMovements } }))).toEqual([2, 1]);
});
