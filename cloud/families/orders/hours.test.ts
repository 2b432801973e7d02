/*
 * Checks that a discount with hours stays with the line that was ordered within them when the
 * order is saved again after they have ended. An order is placed and moved three hours back in the
 * records, then a second latte is added by a request of now.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { formatDate24Hour } from '@/foundation/format/dates';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
// A new store each time, or the discount of one case would also apply in the next.
beforeEach(async () => {
  rest = await openTestRest();
});
afterEach(() => rest.store.close());

const latte = (orderReference: string) => ({ ...rest.itemOf('Latte'), orderReference });

/** A latte of three hours ago, and one more of now. */
async function drinkTwo(): Promise<Row> {
  const { records, cafe, ask, member } = rest;
  const elena = member('Elena');
  const { id } = await ask(elena, 'POST', 'v1/users/me/orders', { businessId: cafe.id, products: [latte('first')] });
  const order = records.get('orders', id)!;
  const createdAt = addMinutes(new Date(), -180).toISOString();
  const products = order.products.map((line: Row) => ({ ...line, createdAt }));
  records.update(order, { createdAt, products });
  return ask(elena, 'PUT', `v1/users/me/orders/${id}`, { ...order, products: [...products, latte('second')] });
}

/**
 * From 200 to 160 minutes ago: the first latte, 180 minutes old, lies within, the second does not.
 */
const aroundThen = () => {
  const [dayStartHour, dayEndHour] = [-200, -160].map(minutes => formatDate24Hour(addMinutes(new Date(), minutes)));
  return { scheduled: true, dayStartHour, dayEndHour };
};

// The terms are functions because the table is built before any store is open to look up the
// latte.
test.each([
  ['everything', () => ({ general: true, value: 1 })],
  ['one item', () => ({ rate: 0.2, details: [{ itemId: rest.itemOf('Latte').itemId, applyAll: true }] })],
])('what was off %s while its hours lasted stays off that, and not off what comes later', async (_, terms) => {
  rest.records.insert('discounts', rest.owner, { type: 'assign', ...terms(), ...aroundThen() });
  const { discount, products } = await drinkTwo();
  expect([discount, ...products.map((line: Row) => line.discount)]).toEqual([1, 1, 0]);
});
