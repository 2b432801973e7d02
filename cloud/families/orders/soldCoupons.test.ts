/*
 * Sells a voucher item that carries a coupon, then follows the bought coupons through payment, a
 * change of terms, use and an attempted refund. Requests go through the REST routes as Elena,
 * while the discount, the listed coupon and the item are written straight into the records.
 */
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
const account = (method: string, path: string, body?: object) =>
  rest.send(elena, method, `v1/businesses/${rest.cafe.id}/${path}`, body);

test('whoever buys a coupon gets one of her own, with the terms of that day, until she has used it', async () => {
  const { records, owner, itemOf, cafe } = rest;
  const discount = records.insert('discounts', owner, { name: 'Half', type: 'manual', general: true, rate: 0.5 });
  const listed = { type: 'order', behavior: 'manual', code: 'HALF', name: 'Half off', discountId: discount.id };
  const { id: couponId } = records.insert('coupons', owner, listed);
  const { itemId } = itemOf('Latte');
  // The voucher is a copy of the latte's item, turned into type 'coupon' and linked to the listed
  // coupon.
  const voucher = records.insert('items', owner, { ...records.get('items', itemId), type: 'coupon', name: 'Voucher' });
  records.update(voucher, { couponId, price: 3, itemTaxIds: [] });

  const cards = async ({ id }: Row) =>
    (await rest.ask(elena, 'GET', `v1/users/me/platform-cards/order-cards?orderId=${id}`)).platformCards as Row[];
  const sale = await sell([itemOf('Voucher', 2)]);
  // Coupons are issued only once the order is paid.
  expect(await cards(sale)).toEqual([]);
  const { transactions } = await pay(sale);
  const [card, other] = await cards(sale);
  expect([card, other]).toMatchObject([
    { type: 'coupon', label: 'Half off', status: 'active' },
    { type: 'coupon', status: 'active' },
  ]);
  expect(card.code).not.toBe(other.code);
  expect(await account('DELETE', `coupons/${couponId}`)).toMatchObject({ status: 409 });

  // Bought coupons keep a copy of the discount at rate 0.5, so this change must not reach them.
  records.update(discount, { rate: 0.1 });
  // Small letters and a gap in the middle, as people type it; the lookup undoes both.
  const told = `${card.code.slice(0, 4)} ${card.code.slice(4)}`.toLowerCase();
  const found = await rest.ask(
    elena,
    'GET',
    `v1/businesses/${cafe.id}/coupons/code?code=${encodeURIComponent(told)}&type=order&subscriptionId=`,
  );
  const put = () => sell([itemOf('Latte')], { relatedDiscounts: [{ couponId: found.id }] });
  const plain = await sell([itemOf('Latte')]);
  expect((await put()).total).toBeCloseTo(plain.total / 2, 1);
  // The listed coupon sets no maxUserUse, so each bought one is good for a single use.
  await expect(put()).rejects.toThrow('used up');
  expect((await cards(sale)).map(({ status }) => status).sort()).toEqual(['active', 'inactive']);
  // One of the two coupons has been used, so even a refund of 1 is refused.
  expect(await account('POST', `transactions/${transactions[0].id}/refund`, { amount: 1 })).toMatchObject({
    status: 409,
  });
});
