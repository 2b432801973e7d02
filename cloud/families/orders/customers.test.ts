/*
 * Tests what a customer can reach through the public API when she is no member of the team:
 * discounts, prices, finished orders, payments and other people's orders. One test cloud and one
 * signed-in guest serve all tests, so orders and coupon uses of earlier tests are still there in
 * later ones. Requests go through the client as the guest, while cloud.records reads and changes
 * the stored rows directly, past the rules being tested.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { OrderListsApi } from '@/api/orderLists';
import { OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import { Order } from '@/models/orders/Order';
import type { OwnerPath } from '../../rest/records';
import { openTestCloud } from '../../testing';

const client = ConnectionManager.getInstance(DiscountsApi, OrderListsApi, OrdersApi, OrderStatesApi);

/** What customers may wish for, and what remains the house's to decide. */
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let businessId: number;
let owner: OwnerPath;
let guest: number;
beforeAll(async () => {
  cloud = await openTestCloud();
  businessId = cloud.user.businesses![0].id!;
  owner = `businesses/${businessId}`;
  await cloud.backend.auth.createUser('guest@mail.example', 'a guest password');
  // From this login on, the shared client speaks for the guest and not for the owner of the
  // business.
  guest = (await client.login(await cloud.backend.auth.idToken())).id!;
});
afterAll(() => cloud.close());

/**
 * Gives undefined when the test data has no such name, so the tests depend on the names they use
 * being there.
 */
const find = (collection: string, name: string) => cloud.records.list(collection, owner, { name })[0];
/**
 * Each cart gets a fresh orderReference, so two carts with the same item are never taken for one
 * line sent twice. Extra fields come last and may replace the type or the products.
 */
const cart = (name: string, fields: object = {}, quantity = 1) => {
  const products = [{ itemId: find('items', name).id, orderReference: crypto.randomUUID(), quantity }];
  return new Order().deserialize({ businessId, type: 'take-out', products, ...fields });
};

test('discounts are for the house to give, and coupons for those who know the code', async () => {
  // Both are wished for by their bare ids before the code has been entered, and neither takes
  // anything off the 3.25.
  const ourMistake = { discountId: find('discounts', 'Our Mistake').id };
  const { id: couponId } = find('coupons', 'First Visit');
  const wish = cart('Espresso', { relatedDiscounts: [ourMistake, { couponId }] });
  expect(await client.createOrder(guest, wish)).toMatchObject({ discount: 0, subtotal: 3.25 });

  // Entering the code is what makes the same couponId count in the next order.
  await client.retrieveCouponFromCodePublic(null, 'harbor-cafe', 'welcome10', 'order');
  // Ten times a tenth would be a gift.
  const order = await client.createOrder(guest, cart('Espresso', { relatedDiscounts: Array(10).fill({ couponId }) }));
  // A tenth of 3.25 is 0.325, which ends up as 0.32. Ten of them would have taken off the whole
  // price.
  expect(order.discount).toBe(0.32);
  // This is a new order, so it needs another use of the coupon, and the guest has already had
  // hers.
  const again = client.createOrder(guest, cart('Espresso', { relatedDiscounts: [{ couponId }] }));
  await expect(again).rejects.toMatchObject({ status: 409 });
  expect(JSON.stringify(order)).not.toContain('WELCOME10');
});

test('prices, currency and portions are the house’s', async () => {
  // A hundredth of the card would cost 0.50; the order is made for one whole card at 50, in the
  // currency of the house.
  const { products, ...order } = await client.createOrder(guest, cart('Gift Card $50', { currency: 'dop' }, 0.01));
  expect(order).toMatchObject({ currency: 'usd', total: 50 });
  expect(products).toMatchObject([{ quantity: 1 }]);

  const chosen = (modifier: string, more: object) => ({ itemModifierId: find('modifiers', modifier).id, ...more });
  const latte = cart('Latte');
  latte.products![0].modifiersDetails = [
    chosen('Extra Shot', { quantity: 0.01 }),
    chosen('Decaf', { name: 'Whipped Cream' }),
  ] as never[];
  const { subtotal, products: made } = await client.createOrder(guest, latte);
  // Both modifiers together add exactly 1 to the price in the catalog, so the portion of 0.01 has
  // made nothing cheaper.
  expect(subtotal).toBe(find('items', 'Latte').price + 1);
  // The name sent along, Whipped Cream, gives way to the one that belongs to the modifier's id.
  expect(made![0].modifiersDetails).toMatchObject([{ quantity: 1 }, { name: 'Decaf' }]);
});

test('what was finished stays finished, and only the till takes money', async () => {
  const order = await client.createOrder(guest, cart('Latte'));
  // Completes the order directly in the records, so that the guest's cancellation meets a finished
  // one.
  cloud.records.update(cloud.records.get('orders', order.id!)!, { orderStatus: 'completed' });
  const close = client.updateOrderCanceledProtected(guest, order.id);
  await expect(close).rejects.toMatchObject({ reference: 'order/not_editable' });

  const card = Object.assign(cart('Gift Card $25', { type: 'local' }), { subtotal: 25, tax: 0, total: 25 });
  // Counted beforehand to show that the refused checkout has not left a gift card behind.
  const cards = cloud.records.list('platform-cards').length;
  const paid = client.liteCheckout(guest, 'mine', null, card, 0, null, { amount: 25, tendered: 25 });
  await expect(paid).rejects.toMatchObject({ status: 404 });
  expect(cloud.records.list('platform-cards')).toHaveLength(cards);
});

test('people find what they have ordered, and nothing that somebody else has', async () => {
  const { id } = await client.createOrder(guest, cart('Latte'));
  // The copy lies in the same business but lacks the guest's id, so a search by business alone
  // would bring it up.
  const { requestUserId, ...other } = cloud.records.get('orders', id!)!;
  cloud.records.insert('orders', owner, other);
  const open = await client.retrieveRequestedOrders(guest, { orderStatuses: ['requested'], limit: 1 });
  expect(open).toMatchObject([{ id, business: { name: 'Harbor Café' }, sellerUserId: null }]);
  // With no filter at all, the list still has to hold nothing but the guest's own orders.
  const all = await client.retrieveRequestedOrders(guest, {});
  expect(all.every(order => order.requestUserId === guest)).toBe(true);
});
