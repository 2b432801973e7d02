/** @jest-environment node */
import '@cloud/testPage';

import { Discount } from '@/models/Discount';
import { OrderDiscount } from '@/models/OrderDiscount';
import type { ModifierDetail } from '@/models/OrderLine';
import { openTestShop } from './testing';

jest.setTimeout(30_000);

let shop: Awaited<ReturnType<typeof openTestShop>>;
beforeAll(async () => {
  shop = await openTestShop();
});
afterAll(() => shop.close());
beforeEach(() => shop.orders.initializeForSale(shop.user, shop.business));

const chosen = async (groupName: string, name: string): Promise<ModifierDetail> => {
  const groups = await shop.client.retrieveModifiersGroups(null, shop.business.id);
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
const discounted = (discount: object) => new OrderDiscount().loadFromDiscount(new Discount().deserialize(discount));

test.each([
  ['on top of prices', false, { subtotal: 88.05, discount: 13.3, tax: 4.34, total: 79.09 }],
  ['inside prices', true, { subtotal: 83.11, discount: 12.46, tax: 4.1, total: 74.75 }],
])('with taxes %s a sale costs what is stored, and can be changed later', async (_, taxSaleIncluded, figures) => {
  const { orders, line, total, save, client, user } = shop;
  shop.choose({ taxSaleIncluded });
  const latte = line('Latte', { modifiersDetails: [await chosen('Size', 'Large'), await chosen('Milk', 'Oat Milk')] });
  const platter = line('Special Order', { customPricing: true, customPrice: 72.5, price: 72.5 });
  orders.setProducts('unassigned', null, [latte, platter, line('Butter Croissant', { quantity: 2 })]);
  const [welcome] = (await client.retrieveDiscounts(null, shop.business.id)).filter(one => one.name === 'Welcome');
  orders.setRelatedDiscounts([
    discounted(welcome),
    discounted({ name: 'Spilled', value: 5, lineKey: latte.orderReference }),
  ]);

  const order = await total();
  expect(order).toMatchObject(figures);
  expect(await save()).toMatchObject(figures);

  const saved = await orders.retrieveOrder(user.id, orders.getOrder()!.id);
  orders.setOrderForUpdate(saved);
  expect(await total()).toMatchObject(figures);
  const [, , croissants] = orders.getOrder()!.products!;
  orders.updateProduct(croissants.copyWith({ quantity: 3 }));
  const again = await total();
  expect(again.total).toBeGreaterThan(figures.total);
  expect(await save()).toMatchObject({ id: saved.id, total: again.total, subtotal: again.subtotal });
  const changed = await orders.retrieveOrder(user.id, saved.id);
  const linesOf = ({ products }: typeof saved) =>
    products!.map(({ id, orderReference, price, modifiersDetails }) => ({
      id,
      orderReference,
      price,
      modifiersDetails,
    }));
  expect(linesOf(changed)).toEqual(linesOf(saved));
});
