/*
 * Runs gift cards through the REST routes, from the sale through payment, refund and cancellation
 * to a reopened order, and checks what is on them afterwards. The helpers sell as Elena and pay in
 * cash, then read the cards of an order straight from the records as "balance status". A card
 * exists only once its order is paid, so a test has to pay before it can look for one. One store
 * serves all tests, so cards are looked up by order, and some sums are compared before and after.
 */
import { sumOf } from '@/models/amounts';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
beforeAll(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
});
afterAll(() => rest.store.close());

const orders = 'v1/users/me/orders';
const sell = (products: object[], more: object = {}) =>
  rest.ask(elena, 'POST', orders, { businessId: rest.cafe.id, products, ...more });
/**
 * Reads only the id and the total of what it is given, so a caller can pass another total to pay
 * just what is still open, as the last test does.
 */
const pay = ({ id, total }: Row) =>
  rest.ask(elena, 'POST', `${orders}/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
const cardsOf = ({ id }: Row) =>
  rest.records
    .list('platform-cards', rest.owner, { orderId: id })
    .map(({ status, balance }) => `${balance.amount} ${status}`);
const typed = (customPrice: number, quantity = 1) => ({
  type: 'gift-card',
  name: 'Gift',
  customPricing: true,
  customPrice,
  quantity,
  orderReference: `gift of ${customPrice}`,
});

test('each card is worth what was taken for it', async () => {
  // One card is made for each unit: 1 of 10, 2 of 100 and 1 of 25 give four cards.
  const sale = await sell([typed(10), typed(100, 2), rest.itemOf('Gift Card $25')]);
  expect(cardsOf(sale)).toEqual([]);
  await pay(sale);
  // The sort is by text, so 25 comes after both cards of 100.
  expect(cardsOf(sale).sort()).toEqual(['10 active', '100 active', '100 active', '25 active']);
});

test('a card that costs less than it is worth keeps its value, also when its item has changed since', async () => {
  const { records, owner } = rest;
  // Sold for 100 but good for 120. With nothing taken off the price, the card is worth 120 * 100 /
  // 100 = 120.
  const item = records.insert('items', owner, { type: 'gift-card', name: 'Ten Washes', price: 100, amount: 120 });
  const line = { itemId: item.id, quantity: 1, orderReference: 'ten washes' };
  const sale = await sell([line]);
  expect(sale.total).toBe(100);
  // The change falls between the order and its payment. A card of 200 would mean that the value
  // was read from the item only when the card was made.
  records.update(item, { amount: 200 });
  await pay(sale);
  expect(cardsOf(sale)).toEqual(['120 active']);
});

test('no coupon and no discount makes one for nothing', async () => {
  const { records, owner, ask, cafe, itemOf } = rest;
  const discount = records.insert('discounts', owner, { name: 'All', type: 'manual', general: true, rate: 1 });
  const coupon = { type: 'order', code: 'FREE', name: 'Free', discountId: discount.id };
  const { id: couponId } = records.insert('coupons', owner, coupon);
  // The same full discount by two ways: through a coupon, and as terms that the request itself
  // brings along.
  const free = [{ couponId }, { discount: { name: 'Mine', general: true, rate: 1 } }];
  const sale = await sell([itemOf('Gift Card $25'), itemOf('Latte')], { relatedDiscounts: free });
  // The latte has become free, and the 25 of the card are still to be paid. Without a payment
  // there is no card yet.
  expect([sale.total, cardsOf(sale)]).toEqual([25, []]);

  const guest = records.insert('users', 'system', { firstName: 'Guest', code: 'guest' });
  records.insert('told-codes', owner, { userId: guest.id, couponId });
  const asked = { businessId: cafe.id, products: [itemOf('Gift Card $25')], relatedDiscounts: [{ couponId }] };
  const wish = await ask(guest, 'POST', orders, asked);
  expect([wish.total, wish.paymentStatus, cardsOf(wish)]).toEqual([25, 'pending', []]);
});

test('a card ends with its order', async () => {
  const { ask, records } = rest;
  const sale = await sell([rest.itemOf('Gift Card $25')]);
  const { transactions } = await pay(sale);
  records.update(records.get('transactions', transactions[0].id)!, { cancellationProtection: true });
  await ask(elena, 'PUT', `${orders}/${sale.id}/canceled-protected`);
  // Turning the card off takes its whole 25 down to 0.
  expect(cardsOf(sale)).toEqual(['0 inactive']);
  const { redeemedThisPeriod } = await ask(elena, 'GET', `v1/businesses/${rest.cafe.id}/platform-cards/gift-summary`);
  // What came off is booked as a credit of the order and not as a gift card payment, so it does
  // not count as redeemed. The 0 also relies on the tests above spending from no card.
  expect(redeemedThisPeriod).toBe(0);
});

test('a member pays with all gift cards that she has, and gets each part back', async () => {
  const { ask, records, owner, cafe } = rest;
  const { id: customerId } = records.insert('customers', owner, { type: 'person', fullName: 'Ida' });
  // The customer of the order becomes the customer of both cards, and by that the loyalty card
  // finds them.
  const bought = await pay(await sell([typed(3), typed(5)], { requestCustomerId: customerId }));
  const { cardNumber } = await ask(elena, 'POST', `v1/businesses/${cafe.id}/platform-cards/loyalty`, { customerId });
  const find = () => ask(elena, 'GET', `v1/businesses/${cafe.id}/platform-cards/gift-card?cardNumber=${cardNumber}`);
  const card = await find();
  expect(card.giftCards.map(({ balance }: Row) => balance.amount)).toEqual([3, 5]);
  const order = await sell([rest.itemOf('Sourdough Loaf')]);
  const spend = (amount: number) =>
    ask(elena, 'POST', `${orders}/${order.id}/pay-gift-card`, { amount, platformCardId: card.id });
  // Both cards hold 3 + 5 = 8 together. The amount is compared with that sum before anything is
  // taken, so both are still full for the next payment.
  await expect(spend(8.5)).rejects.toThrow('The card cannot pay that');
  // The oldest card gives all its 3, the next one the other 4 of its 5, which leaves 0 and 1.
  const { transactions } = await spend(7);
  expect(cardsOf(bought).sort()).toEqual(['0 active', '1 active']);
  // The refunds make up the 7, but a refund of 2 is neither the 3 nor the 4 that a card has paid,
  // so the parts go back in pieces.
  for (const amount of [2, 2, 3])
    await ask(elena, 'POST', `v1/businesses/${cafe.id}/transactions/${transactions[0].id}/refund`, { amount });
  expect(cardsOf(bought).sort()).toEqual(['3 active', '5 active']);
});

test('what it pays was earned when somebody bought it, and is taxed now', async () => {
  const sums = async () =>
    (await rest.ask(elena, 'GET', `v1/businesses/${rest.cafe.id}/transactions/tender-summary?status=completed`))
      .summary;
  const gift = await sell([rest.itemOf('Gift Card $25')]);
  await pay(gift);
  const [card] = rest.records.list('platform-cards', rest.owner, { orderId: gift.id });
  // Read after the gift card was paid, so its 25 are in the total already.
  const before = await sums();
  const mug = await sell([rest.itemOf('Enamel Mug')]);
  expect(mug.tax).toBeGreaterThan(0);
  await rest.ask(elena, 'POST', `${orders}/${mug.id}/pay-gift-card`, { platformCardId: card.id, amount: mug.total });
  const after = await sums();
  // The mug adds nothing to the total, as its money came in with the card. The second figure is
  // compared as a whole and not as a difference, so the tests above must leave none of it behind.
  expect(after).toMatchObject({ grandTotal: before.grandTotal, earnedBefore: mug.total });
  expect(after.tax - before.tax).toBeCloseTo(mug.tax);

  const { orderItemSummaries: sold } = await rest.ask(
    elena,
    'GET',
    `v1/businesses/${rest.cafe.id}/stats/operations?segment=today`,
  );
  // Goods only: the gift cards sold in this store do not show up among them.
  expect(sumOf(sold, ({ amount }: Row) => amount)).toBe(mug.total);
});

test('a credit note pays with what was earned before', async () => {
  const { records, owner, ask, cafe } = rest;
  const earned = async () =>
    (await ask(elena, 'GET', `v1/businesses/${cafe.id}/transactions/tender-summary`)).summary.grandTotal;
  const before = await earned();
  const tenders = [
    { type: 'credit-note', amount: 8 },
    { type: 'cash', amount: 2 },
  ];
  const paid = { type: 'sale', status: 'completed', amount: 10, subtotal: 10, tenders, transfers: [] };
  records.insert('transactions', owner, { ...paid, createdAt: new Date().toISOString() });
  // Of the sale of 10, the 8 by credit note are left out and the 2 in cash are new.
  expect((await earned()) - before).toBeCloseTo(2);
});

test('a card whose order is opened again has what was left of it once that is paid', async () => {
  const { ask, records } = rest;
  const sale = await pay(await sell([typed(30)]));
  await ask(elena, 'PUT', `${orders}/${sale.id}/complete`);
  const [card] = records.list('platform-cards', null, { orderId: sale.id });
  const other = await sell([rest.itemOf('Latte')]);
  await ask(elena, 'POST', `${orders}/${other.id}/pay-gift-card`, { amount: other.total, platformCardId: card.id });
  const [before] = cardsOf(sale);
  const open = await ask(elena, 'PUT', `${orders}/${sale.id}/in-progress`);
  // One more latte makes the order cost more than the 30 already paid, so it counts as unpaid and
  // its card is turned off.
  const more = { ...open, products: [...open.products, rest.itemOf('Latte')] };
  await ask(elena, 'PUT', `${orders}/${sale.id}`, more);
  // What was left is kept on the card's row as taken off. If a latte cost 4, the 26 would wait
  // there and come back with the next payment, not the full 30.
  expect(cardsOf(sale)).toEqual(['0 inactive']);
  // The first 30 still stand, so only the price of the added latte is open.
  await pay({ ...sale, total: other.total });
  expect(cardsOf(sale)).toEqual([before]);
});
