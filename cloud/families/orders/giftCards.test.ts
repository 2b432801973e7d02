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
  const sale = await sell([typed(10), typed(100, 2), rest.itemOf('Gift Card $25')]);
  expect(cardsOf(sale)).toEqual([]);
  await pay(sale);
  expect(cardsOf(sale).sort()).toEqual(['10 active', '100 active', '100 active', '25 active']);
});

test('no coupon and no discount makes one for nothing', async () => {
  const { records, owner, ask, cafe, itemOf } = rest;
  const discount = records.insert('discounts', owner, { name: 'All', type: 'manual', general: true, rate: 1 });
  const coupon = { type: 'order', code: 'FREE', name: 'Free', discountId: discount.id };
  const { id: couponId } = records.insert('coupons', owner, coupon);
  const free = [{ couponId }, { discount: { name: 'Mine', general: true, rate: 1 } }];
  const sale = await sell([itemOf('Gift Card $25'), itemOf('Latte')], { relatedDiscounts: free });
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
  expect(cardsOf(sale)).toEqual(['25 inactive']);
});
