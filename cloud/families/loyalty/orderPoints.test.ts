/*
 * Checks how orders earn, spend and return loyalty points. One store, one staff member and one
 * programme serve all the tests, so what a test leaves behind is still there for the next; new
 * customers keep the balances apart. Orders are sold, paid and refunded through requests, while
 * points are given and read by calling the points functions directly.
 */
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { givePoints, pointsOf } from './points';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let programme: Row;
beforeAll(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
  // The expectations below rest on these numbers: a first paid order earns 5 + 10 + 1 for each
  // unit of money, which is 15 plus its total. As credit, 100 points are worth 5, so 20 points pay
  // 1.
  programme = await rest.ask(elena, 'POST', `v1/businesses/${rest.cafe.id}/loyalties`, {
    pointsVisit: 5,
    pointsOrder: 10,
    pointsTotal: 1,
    pointsCreditEnabled: true,
    pointsCreditPoints: 100,
    pointsCreditAmount: 5,
  });
});
afterAll(() => rest.store.close());

const orders = 'v1/users/me/orders';
const newCustomer = () => rest.records.insert('customers', rest.owner, { type: 'person', fullName: 'Ida' }).id;
const has = (customerId: number) => pointsOf(rest.records, rest.owner, customerId);
const give = (customerId: number, points: number, createdAt?: string) =>
  givePoints(rest.records, rest.owner, customerId, 'pointsTotal', points, { createdAt });
const sell = (requestCustomerId: number | null, more: object = {}) =>
  rest.ask(elena, 'POST', orders, {
    businessId: rest.cafe.id,
    products: [rest.itemOf('Special Order', 1)],
    requestCustomerId,
    ...more,
  });
const pay = ({ id, total }: Row) =>
  rest.ask(elena, 'POST', `${orders}/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
const refund = ({ transactions }: Row, amount: number) =>
  rest.ask(elena, 'POST', `v1/businesses/${rest.cafe.id}/transactions/${transactions[0].id}/refund`, { amount });

test('an order earns once, a visit once a day, and a refund takes back its part', async () => {
  const ida = newCustomer();
  const paid = await pay(await sell(ida));
  const { total } = paid;
  // Points are kept to two decimals, so the expected sum is rounded the same way before the exact
  // comparison.
  expect(has(ida)).toBe(Math.round((15 + total) * 100) / 100);
  expect(paid.loyaltyReceiptPointsEarned).toBe(has(ida));
  const { balances } = await rest.ask(elena, 'GET', `v1/businesses/${rest.cafe.id}/customers/${ida}/extended`);
  expect(balances.map(({ amount }: Row) => amount)).toEqual([5, 10, total]);
  const second = await pay(await sell(ida));
  // The second order of the day earns no visit points: 5 once, 10 twice and both totals make 25 +
  // 2 × total.
  expect(has(ida)).toBeCloseTo(25 + 2 * total);
  await refund(second, total / 2);
  // Half of the money back takes half of the points for the amount. The 10 for the order itself
  // stay until nothing of the payment is left.
  expect(has(ida)).toBeCloseTo(25 + 1.5 * total);
  await refund(second, total / 2);
  // Now the 10 go too, together with the other half of the total, and only what the first order
  // earned remains.
  expect(has(ida)).toBeCloseTo(15 + total);
});

test('a reward takes its points while it is on an order, and nobody gets one without them', async () => {
  const { records, owner } = rest;
  const ida = newCustomer();
  const discount = records.insert('discounts', owner, { name: 'Gift', type: 'manual', general: true, value: 5 });
  const reward = { loyaltyId: programme.id, name: 'Coffee', pointsRequired: 50, discountId: discount.id };
  const { id: loyaltyRewardId } = records.insert('loyalty-rewards', owner, reward);
  const relatedDiscounts = [{ loyaltyRewardId }];
  // She has no points yet, and the sale itself is refused rather than made without the reward.
  await expect(sell(ida, { relatedDiscounts })).rejects.toThrow('has not enough points');
  give(ida, 60);
  const order = await sell(ida, { relatedDiscounts });
  // The reward takes its 50 of the 60 points as soon as the order is saved, before any payment.
  expect(has(ida)).toBe(10);
  await rest.ask(elena, 'PUT', `${orders}/${order.id}/canceled`);
  expect(has(ida)).toBe(60);
  const paid = await pay(await sell(ida, { relatedDiscounts }));
  await refund(paid, paid.total);
  // Payment added earned points to the 10 she had left. The full refund takes those back and
  // returns the 50 of the reward, which makes 60 again.
  expect(has(ida)).toBe(60);
});

test('points pay as much as they are worth, and come back with a refund', async () => {
  const ida = newCustomer();
  give(ida, 100);
  const order = await sell(ida);
  const spend = (amount: number) => rest.ask(elena, 'POST', `${orders}/${order.id}/pay-loyalty-credit`, { amount });
  // Her 100 points are worth exactly 5. A request for 0.01 more is refused as a whole and not paid
  // in part.
  await expect(spend(5.01)).rejects.toThrow('has not enough points');
  const paid = await spend(5);
  expect([paid.paid, has(ida)]).toEqual([5, 0]);
  await refund(paid, 5);
  expect(has(ida)).toBe(100);
});

test('points end after a year, those that came first being spent first', async () => {
  const ida = newCustomer();
  const ago = (days: number) => new Date(Date.now() - days * 24 * 60 * 60 * 1000).toISOString();
  // The older points must be given first. The first gift opens the balance with its own date, and
  // expiredOf returns 0 at once for a balance that is younger than the limit. Here 80 of the 100
  // points came before the limit and none were spent, so 100 - 80 leaves 20.
  give(ida, 80, ago(400));
  give(ida, 20, ago(10));
  expect(has(ida)).toBe(20);
});

test('whoever is found after the payment gets the points of the order', async () => {
  const [ida, ben] = [newCustomer(), newCustomer()];
  const order = await pay(await sell(null));
  // Unlike the outer helper of the same name, this one gives no points directly: it names the
  // customer of an order that is already paid.
  const give = (requestCustomerId: number) =>
    rest.ask(elena, 'PUT', `${orders}/${order.id}/checkout-customer`, { requestCustomerId });
  await give(ida);
  const earned = has(ida);
  expect(earned).toBeGreaterThan(0);
  await give(ben);
  // The earning of the first customer is settled to nothing and removed, and a new one begins for
  // the second. He gets the same number because he has no visit today either.
  expect([has(ida), has(ben)]).toEqual([0, earned]);
});

test('whoever is named with her receipt gets the points of the order, too', async () => {
  const ida = newCustomer();
  const { id, total } = await pay(await sell(null));
  await rest.ask(elena, 'POST', `v1/businesses/${rest.cafe.id}/orders/${id}/assign-customer`, { customerId: ida });
  expect(has(ida)).toBeCloseTo(15 + total);
});

test('credit that was chosen at a kiosk pays when its order is saved, and no more than is due', async () => {
  const ida = newCustomer();
  give(ida, 100);
  const order = await sell(ida, { loyaltyCreditAmount: 3 });
  // Credit of 3 costs 60 points at 20 for each 1, so 40 of the 100 remain.
  expect([order.paid, order.paymentStatus, has(ida)]).toEqual([3, 'partial', 40]);
  // The saved order is sent again with the same credit still in it. What is paid must stay 3, so a
  // repeated save does not pay twice.
  const again = { ...order, updatedAt: undefined, loyaltyCreditAmount: 3 };
  expect((await rest.ask(elena, 'PUT', `${orders}/${order.id}`, again)).paid).toBe(3);
  // The 40 points left are worth only 2. The sale is refused, and the balance checked next has not
  // moved.
  await expect(sell(ida, { loyaltyCreditAmount: 3 })).rejects.toThrow('has not enough points');
  expect(has(ida)).toBe(40);
});

test('an order that goes to somebody else takes its reward along only where she has the points', async () => {
  const { records, owner } = rest;
  const [ida, ben] = [newCustomer(), newCustomer()];
  give(ida, 60);
  // This reward for 50 points was stored by an earlier test, so this test does not work when it is
  // run alone.
  const [{ id: loyaltyRewardId }] = records.list('loyalty-rewards', owner, { loyaltyId: programme.id });
  const order = await sell(ida, { relatedDiscounts: [{ loyaltyRewardId }] });
  const pass = () => rest.ask(elena, 'PUT', `${orders}/${order.id}/checkout-customer`, { requestCustomerId: ben });
  await expect(pass()).rejects.toThrow('has not enough points');
  // syncRewards returns her 50 points before it tries to take his. That she still has 10 shows
  // that nothing of the refused request was kept.
  expect([has(ida), has(ben)]).toEqual([10, 0]);
  give(ben, 50);
  await pass();
  // With 50 points of his own the change succeeds: she goes from 10 back to 60, and he pays all he
  // has.
  expect([has(ida), has(ben)]).toEqual([60, 0]);
});
