/*
 * Checks what becomes of an order when its cart is set, or when single lines are changed or
 * deleted. Carts go in through `setProducts`, either with services turned into appointments or
 * with services sold as goods. The tests then compare the services, products, discounts and last
 * added item that the order holds. Much of it is about identity: which references, ids and objects
 * must survive a change of the cart.
 */
import { Item } from '@/models/catalog/Item';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { Service } from '@/models/orders/Service';
import { Discount } from '@/models/prices/Discount';
import { OrderInProgress } from './OrderInProgress';
import { discountsOfLine } from './orderDiscounts';
import { deleteProduct, setProducts, updateProduct } from './orderLines';
import { defragmentServiceProducts, deleteService, updateService } from './orderServices';

/**
 * Having modifiers to choose from is what sets `tasting` and `latte` apart from `lesson` and
 * `cookie`: it decides below whether units are split.
 */
const modifiers = [{ itemModifierGroupId: 5 }];
const lesson = new Item().deserialize({ id: 1, type: 'service', name: 'Lesson', price: 45, duration: 45 });
const tasting = new Item().deserialize({ ...lesson.toJSON(), id: 2, itemModifierAssignations: modifiers });
const latte = new Item().deserialize({
  id: 3,
  type: 'product',
  name: 'Latte',
  price: 5,
  itemModifierAssignations: modifiers,
});
const cookie = new Item().deserialize({ id: 4, type: 'product', name: 'Cookie', price: 3 });

/**
 * The fields are laid over what the item gave, so a price or reference passed here wins.
 */
const line = (item: Item, fields: Partial<OrderProduct> = {}) =>
  Object.assign(new OrderProduct().loadFromItem(item), fields);

let order: OrderInProgress;
beforeEach(() => {
  order = Object.assign(new OrderInProgress(), { isOpen: true, currency: 'usd' });
});
/**
 * The lines are defragmented against the order as it still stands, before `setProducts` changes
 * it.
 */
const assign = (...lines: OrderProduct[]) =>
  setProducts(order, 'assigned', null, defragmentServiceProducts(order, lines));
const references = () => order.services.map(({ reference }) => reference);

describe('appointments from the cart', () => {
  test('are one for each unit, and keep who does them and when', () => {
    assign(line(lesson, { quantity: 2 }), line(cookie));
    expect(order.services).toHaveLength(2);
    expect(order.services[0]).toMatchObject({ status: 'scheduled', professionalUserId: null, tip: 0, currency: 'usd' });
    expect(order.lastAddedItem).toMatchObject({ reference: references()[1] });

    const reservationDate = new Date();
    updateService(order, order.services[0].copyWith({ professionalUserId: 9, reservationDate }));
    const [first, second] = order.services;
    // One line of three units, named after the first appointment, stands for both existing ones
    // and asks for a third.
    const cart = line(lesson, { quantity: 3, orderReference: first.reference });
    assign(cart, line(cookie, { orderReference: order.products[0].orderReference }));
    expect(order.services.slice(0, 2)).toEqual([first, second]);
    // The very same object, not just an equal one, so an appointment that did not change is not
    // replaced.
    expect(order.services[0]).toBe(first);
    expect(order.services[0]).toMatchObject({ professionalUserId: 9, reservationDate });

    // Even without a reference the line finds the first appointment again. The surplus ones go,
    // and the last added item falls back to the one that stays.
    assign(cart.copyWith({ quantity: 1, orderReference: null }));
    expect(order.services).toEqual([first]);
    expect(order.lastAddedItem).toMatchObject({ reference: first.reference });
  });

  test('at two prices do not take each other’s place', () => {
    const dear = line(lesson, { price: 60, customPricing: true, customPrice: 60 });
    assign(line(lesson), dear);
    const [usual, special] = references();
    // The further unit at 45 gets a new appointment at the end instead of taking over the one at
    // 60.
    assign(line(lesson, { quantity: 2, orderReference: usual }), dear);
    expect(order.services.map(({ reference, serviceItems }) => [reference, serviceItems![0].price])).toEqual([
      [usual, 45],
      [special, 60],
      [expect.any(String), 45],
    ]);
  });

  test('with choices of their own are never taken apart', () => {
    // Three units of a lesson would be three appointments; these stay together in one.
    assign(line(tasting, { quantity: 3 }));
    expect(order.services).toHaveLength(1);
  });
});

test('without appointments a service is sold like any product', () => {
  setProducts(order, 'unassigned', null, [line(lesson, { quantity: 2 })]);
  expect([order.services.length, order.products[0].quantity]).toEqual([0, 2]);
});

test('one that was booked stays an appointment, and only further units of it are goods', () => {
  assign(line(lesson, { quantity: 2 }));
  const [first, second] = references();
  const sell = (quantity: number) =>
    setProducts(order, 'unassigned', null, [line(lesson, { quantity, orderReference: first }), line(cookie)]);
  // Two units are covered by the two appointments, so nothing but the cookie is left as goods.
  sell(2);
  expect([references(), order.products.map(({ name }) => name)]).toEqual([[first, second], ['Cookie']]);
  // Five units less two appointments leave three to sell as goods, ahead of the cookie.
  sell(5);
  expect([references(), order.products[0].quantity]).toEqual([[first, second], 3]);
  // With fewer units than appointments the later one goes, and the first keeps its reference.
  sell(1);
  expect([references(), order.products.length]).toEqual([[first], 1]);
  setProducts(order, 'unassigned', null, []);
  expect([order.services, order.products]).toEqual([[], []]);
});

test('a line that did not change stays the same object, and a saved one keeps its number', () => {
  const cart = [line(latte), line(cookie)];
  setProducts(order, 'unassigned', null, cart);
  // Numbers the order's lines as a save would. The lines in `cart` do not get these ids.
  order.products = order.products.map((product, at) => product.copyWith({ id: at + 1 }));
  const [first] = order.products;
  // The first copy differs from the held line by its missing id alone, which does not count as a
  // change. The second has a new quantity, so it is replaced, yet takes over id 2.
  setProducts(order, 'unassigned', null, [cart[0].copyWith(), cart[1].copyWith({ quantity: 2 })]);
  expect(order.products[0]).toBe(first);
  expect(order.products[1]).toMatchObject({ id: 2, quantity: 2 });
});

test.each([
  ['with choices of its own becomes one line for each unit', latte, [1, 1, 1]],
  ['without them takes the quantity', cookie, [3]],
])('a product %s', (_, item, quantities) => {
  setProducts(order, 'unassigned', null, [line(item, { id: 7 })]);
  const [{ orderReference }] = order.products;
  updateProduct(order, order.products[0].copyWith({ quantity: 3 }));
  expect(order.products.map(({ quantity }) => quantity)).toEqual(quantities);
  // The first unit goes on as the saved line. The others need references of their own and no id,
  // or two lines would pass for the same saved one.
  expect(order.products[0]).toMatchObject({ id: 7, orderReference });
  expect(new Set(order.products.map(product => product.orderReference)).size).toBe(quantities.length);
  expect(order.products.slice(1).every(({ id }) => id === null)).toBe(true);
});

test('a discount on a line reaches each unit that it becomes, an amount once, and goes with it', () => {
  setProducts(order, 'unassigned', null, [line(latte)]);
  const lineKey = order.products[0].orderReference;
  const off = (terms: object) =>
    new OrderDiscount().loadFromDiscount(new Discount().deserialize({ type: 'manual', lineKey, ...terms }));
  // Both name the line by its reference: ten percent, and an amount of 2.
  order.relatedDiscounts = [off({ rate: 0.1 }), off({ value: 2 })];
  updateProduct(order, order.products[0].copyWith({ quantity: 2 }));
  const given = () =>
    order.products.map(({ orderReference }) =>
      discountsOfLine(order.relatedDiscounts, orderReference).map(({ rate, value }) => [rate, value]),
    );
  // The new unit gets a copy of the percentage with its value set to 0, hence 0 and not null. The
  // amount stays with the first unit; on both it would be taken off twice.
  expect(given()).toEqual([
    [
      [0.1, null],
      [null, 2],
    ],
    [[0.1, 0]],
  ]);
  // The two discounts of the deleted line go with it; the copy names the other line and stays.
  deleteProduct(order, lineKey);
  expect([given(), order.relatedDiscounts.length]).toEqual([[[[0.1, 0]]], 1]);
});

test('deleting lines leaves the last of the others as the one shown', () => {
  setProducts(order, 'unassigned', null, [line(cookie)]);
  order.services = [new Service().deserialize({ reference: 'a' })];
  // With no product left, the service becomes the last added item.
  deleteProduct(order, order.products[0].orderReference);
  expect(order.lastAddedItem).toMatchObject({ reference: 'a' });
  // A reference that no service has must not make this fail.
  deleteService(order, 'unknown');
  deleteService(order, 'a');
  expect([order.services, order.products, order.lastAddedItem]).toEqual([[], [], null]);
});

test('a raffle that has sold out refuses the whole cart', () => {
  setProducts(order, 'unassigned', null, [line(cookie)]);
  const before = [order.products, order.lastAddedItem];
  // 29 of 30 entries are gone, so one unit still fits and two do not.
  const raffle = new Item().deserialize({
    id: 5,
    type: 'raffle',
    raffleConfig: { initialQuantity: 30 },
    raffleEntriesGenerated: 29,
  });
  // A refusal comes back as a message, and the cookie and the last added item stay as they were.
  // Null means that the cart was taken.
  expect(setProducts(order, 'unassigned', null, [line(raffle, { quantity: 2 })])).toContain('entries');
  expect([order.products, order.lastAddedItem]).toEqual(before);
  expect(setProducts(order, 'unassigned', null, [line(raffle)])).toBeNull();
});
