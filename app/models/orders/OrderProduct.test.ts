/*
 * Checks what order lines cost, which of them need individual assignment, and how one benefit
 * replaces another. Objects are filled by `deserialize` from plain JSON, where amounts may be
 * text, or by `loadFromItem` from a catalog item.
 */
import { Item, ItemType } from '../catalog/Item';
import { Coupon } from '../prices/Coupon';
import { Discount } from '../prices/Discount';
import { OrderDiscount } from './OrderDiscount';
import { OrderProduct } from './OrderProduct';
import { ServiceItem } from './ServiceItem';

/**
 * Worth 1.5 + 2 × 0.5 = 2.5: a missing quantity counts as one.
 */
const modifiersDetails = [{ price: 1.5 }, { price: '0.5', quantity: 2 }];

it('takes the modifiers out of a received price for editing', () => {
  const line = new OrderProduct().deserialize({ price: '12.40', quantity: 1, modifiersDetails });
  expect(line.getModifierDetailsTotal()).toBe(2.5);
  expect(line.getTotalPrice()).toBe(12.4);
  // The received price includes the modifiers, so this leaves 12.4 - 2.5 = 9.9.
  line.normalizeForUpdate();
  expect(line.price).toBe(9.9);
});

it('costs its units and, once, its modifiers', () => {
  const line = { price: 12.5, quantity: '3', modifiersDetails };
  // One unit without modifiers costs 12.5 - 2.5 = 10, so three units and one set of modifiers make
  // 32.5.
  expect(new OrderProduct().deserialize(line).getTotalPrice()).toBe(32.5);
  expect(new OrderProduct().deserialize({ price: 3.32, quantity: 2 }).getTotalPrice()).toBe(6.64);
  // A service item ignores the quantity here and costs 10 + 2.5.
  expect(new ServiceItem().deserialize(line).getTotalPrice()).toBe(12.5);
});

it('keeps units apart that may carry modifiers of their own', () => {
  const plain = new Item().deserialize({ id: 4, name: 'Tea', type: ItemType.PRODUCT, price: 2 });
  const dish = new Item().deserialize({ id: 5, itemModifierAssignations: [{ itemModifierGroupId: 1 }] });
  const tea = new OrderProduct().loadFromItem(plain);
  expect(tea).toMatchObject({ itemId: 4, name: 'Tea', type: ItemType.PRODUCT, price: 2, quantity: 1 });
  expect(tea.needsIndividualAssignment()).toBe(false);
  // An assigned modifier group is enough, even with no modifier chosen yet.
  expect(new OrderProduct().loadFromItem(dish).needsIndividualAssignment()).toBe(true);
  expect(new OrderProduct().deserialize({ modifiersDetails }).needsIndividualAssignment()).toBe(true);
});

it('shows a service item whose catalog item is not at hand', () => {
  const item = new ServiceItem().deserialize({ id: 9, itemId: 3, name: 'Cut' }).toDisplayItem();
  // The result takes the catalog id 3, not the line's own id 9.
  expect(item).toMatchObject({ id: 3, name: 'Cut', type: ItemType.SERVICE });
});

it('replaces one benefit of a card by another', () => {
  const applied = new OrderDiscount().deserialize({
    platformCardId: 7,
    loyaltyRewardId: 2,
    loyaltyReward: { id: 2 },
    loyaltyCreditAmount: '5.5',
  });
  expect(applied.loyaltyCreditAmount).toBe(5.5);
  expect(applied.loyaltyCreditPoints).toBeNull();
  applied.loadFromCoupon(new Coupon().deserialize({ id: 3 }));
  // The reward and its credit go, but the card they came from stays.
  expect(applied).toMatchObject({ platformCardId: 7, couponId: 3, loyaltyReward: null, loyaltyCreditAmount: null });
  applied.loadFromDiscount(new Discount().deserialize({ id: 4 }));
  expect(applied).toMatchObject({ platformCardId: 7, couponId: null, coupon: null, discountId: 4 });
});
