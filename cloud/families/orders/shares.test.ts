/*
 * Sells, pays, voids and refunds through the real order functions and reads from the stored
 * transactions who earned what. All tests share one rest and the commission rules set up before
 * them, and their sales stay in it. The first test therefore expects Aisha to start from nothing,
 * while later ones compare with what she had before. The test in which she leaves the team has to
 * stay last, since the others need her as a member.
 */
import { sumOf } from '@/models/amounts';
import type { Call } from '../../rest/call';
import { inNameOf } from '../../rest/inNameOf';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { leaveTeam } from '../team';
import { sharesOf } from './earned';
import { recordPayment } from './pay';
import { createRefund, refundForOrderRefund } from './refunds';
import { createOrder } from './save';
import { adjustTip, refundPayment, voidPayment } from './undo';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let call: Call;

beforeAll(async () => {
  rest = await openTestRest();
  call = inNameOf(rest.tools, rest.owner);
  const { records, owner, member } = rest;
  const [latte] = records.list('items', owner, { name: 'Latte' });
  const [muffin] = records.list('items', owner, { name: 'Blueberry Muffin' });
  // Rules hang on the membership, not on the user. Aisha has one of each reach: a tenth of
  // everything, half of the latte's category and 0.33 for each latte. Tom earns with muffins
  // alone, so any other line that falls to him brings no commission.
  for (const [name, ...rules] of [
    ['Aisha', { rate: 0.1 }, { itemCategoryId: latte.itemCategoryId, rate: 0.5 }, { itemId: latte.id, value: 0.33 }],
    ['Tom', { itemId: muffin.id, rate: 1, value: 5 }],
    ['Elena', { rate: 0.1 }],
  ] as [string, ...object[]][]) {
    const [membership] = records.list('business-users', owner, { userId: member(name).id });
    records.update(membership, { commission: true });
    for (const rule of rules) records.insert('commissions', owner, { businessUserId: membership.id, ...rule });
  }
});

/**
 * The given fields are spread last, so a test can replace the common ones, as the one with an
 * approved order does.
 */
const sell = (products: object[], fields: object) => {
  const lines = products.map((line, at) => ({ orderReference: `line ${at}`, ...line }));
  const common = { businessId: rest.cafe.id, type: 'local', behavior: 'sale', orderStatus: 'completed' };
  return createOrder(call, { ...common, products: lines, ...fields });
};
/**
 * The amount includes the tip. The order is read again for each payment, so that changes made
 * since the sale count.
 */
const pay = (order: Row, amount: number, tip = 0, name = 'Tom'): Row => {
  const tips = tip ? [{ userId: rest.member(name).id, amount: tip }] : [];
  const report = { tenders: [{ type: 'cash', amount }], amount, tips, cashDiscount: false, billId: null };
  return recordPayment(
    call,
    { order: rest.records.get('orders', order.id)!, owner: rest.owner, byStaff: true },
    report,
  );
};
/**
 * Adds up all transactions of the business, not those of one order, so earlier tests are part of
 * the sum.
 */
const commissionOf = (name: string) =>
  sumOf(
    rest.records
      .list('transactions', rest.owner)
      .flatMap(sharesOf)
      .filter(({ type, userId }) => type === 'commission' && userId === rest.member(name).id),
    ({ amount }) => amount,
  );

test('the most specific rule counts alone, and part payments have its sum together', () => {
  const { itemOf, member, records } = rest;
  const order = sell([itemOf('Latte', 3), itemOf('Butter Croissant')], { sellerUserId: member('Aisha').id });
  const [, croissant] = records.get('orders', order.id)!.products;
  // Rounded down to the cent, with the last payment taking the remainder: a total of 10.00 is paid
  // as 3.33, 3.33 and 3.34.
  const third = Math.floor((order.total / 3) * 100) / 100;
  const payments = [
    pay(order, third, 0),
    pay(order, third),
    pay(order, Math.round((order.total - 2 * third) * 100) / 100),
  ];
  // Both lines fall to Aisha, so each payment has a single share for her, with one detail per
  // line: six details in three payments.
  expect(payments.every(({ transfers }) => transfers.length === 1)).toBe(true);
  // Three lattes at 0.33 make 0.99. Neither the half for their category nor the general tenth is
  // added; that tenth goes for the croissant alone.
  const whole = 0.99 + Math.round(croissant.subtotal * 10) / 100;
  expect(commissionOf('Aisha')).toBeCloseTo(whole, 10);
  expect(payments.flatMap(({ transfers }) => transfers[0].commissionDetails)).toHaveLength(6);

  // Voiding one takes back its part, and whatever pays it again earns it again.
  voidPayment(call, payments[1], null);
  // About two thirds remain, which is below 0.7 whatever the rounding of the parts.
  expect(commissionOf('Aisha')).toBeLessThan(whole * 0.7);
  pay(order, third);
  expect(commissionOf('Aisha')).toBeCloseTo(whole, 10);
});

test('a share keeps its number while the tip beside it changes', () => {
  const { itemOf, member, records } = rest;
  // The user named for the commission comes before the seller, so Aisha earns nothing here
  // although she has a rule for everything.
  const order = sell([itemOf('Blueberry Muffin')], {
    commissionUserId: member('Tom').id,
    sellerUserId: member('Aisha').id,
  });
  const payment = pay(order, order.total + 1, 1);
  const [tip, commission] = payment.transfers;
  // All of the line, never more.
  expect(commission).toMatchObject({
    type: 'commission',
    userId: member('Tom').id,
    amount: order.products[0].subtotal,
  });
  const change = (userId: number, amount: number) => {
    adjustTip(call, records.get('transactions', payment.id)!, { amount, tips: [{ userId, amount }] });
    return records.get('transactions', payment.id)!.transfers.map(({ type, number }: Row) => [type, number]);
  };
  const same = ['commission', commission.number];
  // Tom still has a tip, so its number stays although the amount has changed.
  expect(change(member('Tom').id, 2)).toEqual([same, ['tip', tip.number]]);
  expect(change(member('Aisha').id, 2.5)).toEqual([same, ['tip', 2]]);
  // Numbers are matched against the shares the payment has now. Tom's first tip was gone once
  // Aisha had hers, so he gets a new number and the old one is not used again.
  expect(change(member('Tom').id, 3)).toEqual([same, ['tip', 3]]);
  refundPayment(call, records.get('transactions', payment.id)!, { payload: null });
  expect(commissionOf('Tom')).toBe(0);
});

test('with goods that come back goes what was earned with them, and nothing else', () => {
  const { itemOf, member, records } = rest;
  const before = commissionOf('Aisha');
  const order = sell([itemOf('Latte', 2), itemOf('Enamel Mug', 1)], { sellerUserId: member('Aisha').id });
  const payment = pay(order, order.total);
  const [latte, mug] = records.get('orders', order.id)!.products;
  const ofMug = Math.round(mug.subtotal * 10) / 100;
  // Two lattes at 0.33 and a tenth of the mug.
  expect(commissionOf('Aisha') - before).toBeCloseTo(0.66 + ofMug, 10);

  const access = { order: records.get('orders', order.id)!, owner: rest.owner, byStaff: true };
  // One of two lattes comes back, so half of that line's 0.66 is lost and the mug's commission
  // stays whole.
  const refund = createRefund(call, access, { items: [{ productId: latte.id, quantity: 1 }], serviceItems: [] });
  refundForOrderRefund(call, records.get('transactions', payment.id)!, { orderRefundId: refund.id });
  expect(commissionOf('Aisha') - before).toBeCloseTo(0.33 + ofMug, 10);
  // This returns the last of the money, which takes all the commission that is left instead of a
  // computed part.
  refundPayment(call, records.get('transactions', payment.id)!, { payload: null });
  expect(commissionOf('Aisha') - before).toBeCloseTo(0, 10);
});

test('goods bring their commission to the only one who has served, whoever stood at the till', () => {
  const { itemOf, member } = rest;
  const visitOf = (name: string) => ({
    reference: name,
    status: 'completed',
    professionalUserId: member(name).id,
    reservationDate: new Date(),
    serviceItems: [itemOf('Coffee Tasting')],
  });
  // Counts the details for the croissant alone, since the visits bring commissions of their own.
  const earnedWith = (...served: string[]) => {
    const order = sell([itemOf('Butter Croissant')], {
      sellerUserId: member('Tom').id,
      services: served.map(visitOf),
    });
    const details = pay(order, order.total).transfers.flatMap(({ commissionDetails }: Row) => commissionDetails);
    return details.filter(({ name }: Row) => name === 'Butter Croissant').length;
  };
  // Aisha is the only one who served, so the croissant falls to her and not to Tom, who sold it.
  expect(earnedWith('Aisha')).toBe(1);
  // With two who served, the line goes back to the seller. Tom has no rule for croissants, so
  // nobody earns with it.
  expect(earnedWith('Aisha', 'Elena')).toBe(0);
});

test('a line gives its commission once, whoever holds its visit by the next payment, and goods stay with who had sold them', () => {
  const { itemOf, member, owner, records } = rest;
  const inDays = (days: number) => new Date(Date.now() + days * 24 * 60 * 60 * 1000).toISOString();
  const [aisha, elena] = [member('Aisha').id, member('Elena').id];
  const visit = { reference: 'visit', status: 'scheduled', professionalUserId: aisha, reservationDate: inDays(7) };
  const order = sell([itemOf('Enamel Mug')], {
    orderStatus: 'approved',
    sellerUserId: elena,
    services: [{ ...visit, serviceItems: [itemOf('Coffee Tasting')] }],
  });
  const [service] = records.list('services', owner, { orderId: order.id });
  const part = Math.floor(order.total * 25) / 100;
  const earners = ({ transfers }: Row) =>
    transfers.flatMap(({ userId, commissionDetails }: Row) => commissionDetails.map(({ name }: Row) => [name, userId]));

  // Whoever is to serve next week has sold nothing today; nor has she once she serves, where a part was paid before.
  const earnedFirst = [
    ['Enamel Mug', elena],
    ['Coffee Tasting', aisha],
  ];
  const first = pay(order, part);
  expect(earners(first)).toEqual(expect.arrayContaining(earnedFirst));
  // Aisha is now the only one who has served by today and would get the mug, but the first payment
  // already gave a part of it to Elena, and that decides.
  records.update(service, { reservationDate: inDays(0) });
  const second = pay(order, part);
  expect(earners(second)).toEqual(expect.arrayContaining(earnedFirst));

  // What was given before is counted by line, not by person. Elena therefore gets just what is
  // left of the visit, not the part Aisha has had.
  records.update(records.get('services', service.id)!, { professionalUserId: elena });
  const last = pay(order, Math.round((order.total - 2 * part) * 100) / 100);
  expect(last.transfers.map(({ userId }: Row) => userId)).toEqual([elena]);
  const given = [first, second, last].flatMap(({ transfers }) => transfers);
  const tenth = (line: Row) => Math.round(line.subtotal * 10) / 100;
  // Each payment takes the rounded sum up to there less what was given, so the parts meet the
  // whole: 1.00 in thirds gives 0.33, 0.34 and 0.33.
  expect(sumOf(given, ({ amount }) => amount)).toBeCloseTo(tenth(order.products[0]) + tenth(service), 10);
});

test('whoever has left earns with what she had sold by then, and gets its tips, and nothing after that', () => {
  const { itemOf, member, owner, records } = rest;
  const sellMug = () => sell([itemOf('Enamel Mug')], { sellerUserId: member('Aisha').id });
  const before = commissionOf('Aisha');
  const open = sellMug();
  const [membership] = records.list('business-users', owner, { userId: member('Aisha').id });
  leaveTeam({ ...call, owner }, membership);
  const tipsOf = ({ transfers }: Row) =>
    transfers.filter(({ type }: Row) => type === 'tip').map(({ userId }: Row) => userId);
  // The order was made before she left, and that date decides, not the day of the payment.
  expect(tipsOf(pay(open, open.total + 2, 2, 'Aisha'))).toEqual([member('Aisha').id]);
  const earned = commissionOf('Aisha');
  // Two decimals are enough here, because the commission is rounded to the cent and this tenth is
  // not.
  expect(earned - before).toBeCloseTo(open.products[0].subtotal / 10, 2);
  const later = sellMug();
  // Leaving and selling can fall into the same millisecond. A second more puts the order clearly
  // after her time in the team.
  records.update(records.get('orders', later.id)!, { createdAt: new Date(Date.now() + 1000).toISOString() });
  // The tip is still recorded with the payment, but it belongs to nobody.
  expect(tipsOf(pay(later, later.total + 2, 2, 'Aisha'))).toEqual([null]);
  expect(commissionOf('Aisha')).toBe(earned);
});
