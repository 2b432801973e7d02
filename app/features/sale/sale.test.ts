/** @jest-environment node */
import '@cloud/testPage';

import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { ModifiersApi } from '@/api/modifiers';
import { reopenOrder } from '@/features/draft/saveOrder';
import { openTestShop } from '@/features/draft/testing';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { ModifierDetail } from '@/models/orders/OrderLine';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { Discount } from '@/models/prices/Discount';

/**
 * One client typed for both APIs, used to read the shop's own discounts and modifiers instead of
 * inventing their ids.
 */
const client = ConnectionManager.getInstance(DiscountsApi, ModifiersApi);

/**
 * Opened once and shared by the tests of this file, so whatever one test saves is still stored
 * when the next one runs.
 */
let shop: Awaited<ReturnType<typeof openTestShop>>;
beforeAll(async () => {
  shop = await openTestShop();
});
afterAll(() => shop.close());
// Each test begins with an empty sale; without this, products and discounts of the previous test
// would count towards the next total.
beforeEach(() => shop.orders.initializeForSale(shop.user, shop.business));

/**
 * Builds the detail of one chosen modifier from the stored group, with the stored price and a
 * quantity of 1. Both names must exist in the shop: an unknown one fails here, when its id is
 * read.
 */
const chosen = async (groupName: string, name: string): Promise<ModifierDetail> => {
  const groups = await client.retrieveModifiersGroups(null, shop.business.id);
  const group = groups.find(one => one.name === groupName)!;
  const { id, price } = group.modifiers!.find(one => one.name === name)!;
  return {
    itemModifierGroupId: group.id,
    itemModifierGroupName: groupName,
    itemModifierId: id,
    name,
    price,
    quantity: 1,
  };
};
/**
 * Stored discounts and plain literals pass through the same conversion, so a test can mix both in
 * one list.
 */
const discounted = (discount: object) => new OrderDiscount().loadFromDiscount(new Discount().deserialize(discount));

// The figures can be checked by hand: 88.05 - 13.30 + 4.34 = 79.09 with taxes on top, and 83.11 -
// 12.46 + 4.10 = 74.75 with taxes inside. The second total equals 88.05 - 13.30, because the
// customer then pays the listed prices less the discount and the tax is only taken out of them.
test.each([
  ['on top of prices', false, { subtotal: 88.05, discount: 13.3, tax: 4.34, total: 79.09 }],
  ['inside prices', true, { subtotal: 83.11, discount: 12.46, tax: 4.1, total: 74.75 }],
])('with taxes %s a sale costs what is stored, and can be changed later', async (_, taxSaleIncluded, figures) => {
  const { orders, line, total, save, user } = shop;
  shop.choose({ taxSaleIncluded });
  const latte = line('Latte', { modifiersDetails: [await chosen('Size', 'Large'), await chosen('Milk', 'Oat Milk')] });
  const platter = line('Special Order', { customPricing: true, customPrice: 72.5, price: 72.5 });
  orders.setProducts('unassigned', null, [latte, platter, line('Butter Croissant', { quantity: 2 })]);
  const [welcome] = (await client.retrieveDiscounts(null, shop.business.id)).filter(one => one.name === 'Welcome');
  // The first discount comes from the shop; the second names the latte's reference as its lineKey
  // and so belongs to that line alone.
  orders.setRelatedDiscounts([
    discounted(welcome),
    discounted({ name: 'Spilled', value: 5, lineKey: latte.orderReference }),
  ]);

  const order = await total();
  expect(order).toMatchObject(figures);
  // What is stored must agree with what the till showed just before, figure by figure.
  expect(await save()).toMatchObject(figures);

  const saved = await orders.retrieveOrder(user.id, orders.getOrder()!.id);
  orders.setOrderForUpdate(saved);
  // The latte comes back at 5, without its modifiers. They make up the other 2.05 of its share in
  // the 88.05 (88.05 - 72.50 - 2 × 4.25 = 7.05), and would be charged twice if the price already
  // held them.
  expect(orders.getOrder()!.products!.map(({ price }) => price)).toEqual([5, 72.5, 4.25]);
  // Opening an order that is already open must change nothing, neither prices nor figures.
  orders.setOrderForUpdate(orders.getOrder()!);
  expect(orders.getOrder()!.products!.map(({ price }) => price)).toEqual([5, 72.5, 4.25]);
  expect(await total()).toMatchObject(figures);
  const [, , croissants] = orders.getOrder()!.products!;
  orders.updateProduct(croissants.copyWith({ quantity: 3 }));
  const again = await total();
  expect(again.total).toBeGreaterThan(figures.total);
  expect(await save()).toMatchObject({ id: saved.id, total: again.total, subtotal: again.subtotal });
  const changed = await orders.retrieveOrder(user.id, saved.id);
  // Quantity is left out on purpose, since the croissants went from 2 to 3. The rest must stay
  // equal, which shows that saving again updates the stored lines and does not replace them with
  // new ones.
  const linesOf = ({ products }: typeof saved) =>
    products!.map(({ id, orderReference, price, modifiersDetails }) => ({
      id,
      orderReference,
      price,
      modifiersDetails,
    }));
  expect(linesOf(changed)).toEqual(linesOf(saved));
});

test('appointments of a saved sale keep their professional and time when more are added', async () => {
  const { orders, line, total, save, user } = shop;
  // Replaces the whole cart each time, so a line that should stay has to be passed again, as the
  // croissant is below.
  const put = (...cart: OrderProduct[]) => orders.setProducts('assigned', null, orders.defragmentServiceProducts(cart));
  put(line('Coffee Tasting', { quantity: 2 }), line('Butter Croissant'));
  const [first] = orders.getServices();
  // 864e5 milliseconds are one day. The same object is applied here and expected again after the
  // second save.
  const booked = { professionalUserId: user.id, reservationDate: new Date(Date.now() + 864e5) };
  orders.updateService(first.copyWith(booked));
  shop.choose({ taxSaleIncluded: true });
  expect((await total()).total).toBe(74.25);
  const saved = await save();
  expect(saved.total).toBe(74.25);

  orders.setOrderForUpdate(await orders.retrieveOrder(user.id, saved.id));
  const [croissant] = orders.getOrder()!.products!;
  // The line carries the first appointment's reference, which ties the three tastings to those
  // already booked. The total grows by one tasting: 74.25 + 35 = 109.25.
  put(line('Coffee Tasting', { quantity: 3, orderReference: first.reference }), croissant);
  expect((await total()).total).toBe(109.25);
  expect(await save()).toMatchObject({ id: saved.id, total: 109.25 });
  const { services, products } = await orders.retrieveOrder(user.id, saved.id);
  // The two appointments saved first keep their ids and their order; the added one comes after
  // them.
  expect(services!.slice(0, 2).map(({ id }) => id)).toEqual(saved.services!.map(({ id }) => id));
  expect(services![0]).toMatchObject({ reference: first.reference, ...booked });
  expect(products).toHaveLength(1);
});

test('a saved order that comes late takes the place of no sale that has begun since', async () => {
  const { orders, line, save, user, business } = shop;
  orders.setProducts('unassigned', null, [line('Latte')]);
  const { id } = await save();
  // Deliberately not awaited: the new sale has to begin while the saved order is still being
  // fetched.
  const late = reopenOrder(id!);
  orders.initializeForSale(user, business);
  orders.setProducts('unassigned', null, [line('Butter Croissant')]);
  // The caller still gets the order it asked for, while the sale in progress stays the unsaved
  // croissant with a null id.
  expect(await late).toMatchObject({ id, products: [{ name: 'Latte' }] });
  expect(orders.getOrder()).toMatchObject({ id: null, products: [{ name: 'Butter Croissant' }] });
});
