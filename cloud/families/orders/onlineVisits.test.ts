/*
 * Plays out online bookings against a test server, from booking through visits, tips, shared bills
 * and payments to cancellations and refunds. Each test opens a shop of its own, so records and
 * amounts do not carry over from one to the next. Gus books and tips over REST while Elena, of the
 * team, accepts, takes cash and pays back; the tests then read the order again and compare its
 * total, tip and payment state. The amounts are mostly fractions of the total that the server has
 * answered, so they follow the price of the item. The order of calls matters, since a tip, a split
 * or a refund counts differently before and after a payment or a cancellation.
 */
import { addDays, isMonday, setHours, startOfDay } from 'date-fns';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { keepCard } from '../savedCards/cards';

/** Gus books with Aisha at the café; Ivy is somebody else. */
async function openShop() {
  const rest = await openTestRest();
  const { records, cafe, ask, send, member, itemOf, owner } = rest;
  const person = (firstName: string) => records.insert('users', 'system', { firstName, code: firstName.toLowerCase() });
  // Gus and Ivy are new users, while Elena is already a member of the team, which is why the calls
  // that accept, charge and refund go out in her name.
  const [gus, ivy, elena] = [person('Gus'), person('Ivy'), member('Elena')];
  // The day is tomorrow, or the day after when tomorrow is a Monday: a run on a Sunday books for
  // Tuesday, one on a Monday for Tuesday too. It is therefore always ahead of now and never a
  // Monday.
  const day = addDays(new Date(), isMonday(addDays(new Date(), 1)) ? 2 : 1);
  // Changes to the order go into the second argument and changes to its visit into the third. Both
  // are spread last, so they win over the defaults. What comes back is the raw response, so that a
  // test can look at a refusal's status; callers who want the order parse its text.
  const book = (hour: number, more: object = {}, ofVisit: object = {}) => {
    const visit = {
      ...{ reference: `at ${hour}`, professionalUserId: member('Aisha').id, serviceItems: [itemOf('Coffee Tasting')] },
      reservationDate: setHours(startOfDay(day), hour).toISOString(),
      ...ofVisit,
    };
    const order = { businessId: cafe.id, behavior: 'appointment', type: 'local', services: [visit] };
    return send(gus, 'POST', 'v1/users/me/orders', { ...order, ...more });
  };
  /** On one order, the first of them. */
  const bookTwo = async (): Promise<Row[]> => {
    // The two rows are kept as they were booked, before the merge. Later on, one.total is thus the
    // price of the first visit alone, and a test that needs the price of the joined order has to
    // read it again.
    const [one, other] = [JSON.parse((await book(11)).text), JSON.parse((await book(13)).text)];
    for (const { services } of [one, other])
      await ask(elena, 'PUT', `v1/users/me/services/${services[0].id}/scheduled`);
    // The second order goes into the first, so from here on the id of the first leads to both
    // visits. The visits keep their own ids, by which tests still call off one.services[0].
    await ask(elena, 'POST', `v1/businesses/${cafe.id}/orders/${one.id}/merge`, { orderIds: [other.id] });
    return [one, other];
  };
  // Takes the first visit of an order through both steps, accepted and then done, in that order.
  // Further visits of the order stay as they are.
  const hold = async ({ services: [{ id }] }: Row) => {
    for (const word of ['scheduled', 'completed']) await ask(elena, 'PUT', `v1/users/me/services/${id}/${word}`);
  };
  // Reads as Gus unless told otherwise; tests pass Elena where they want the order as the shop
  // sees it.
  const read = ({ id }: Row, user = gus) => ask(user, 'GET', `v1/users/me/orders/${id}`);
  return { ...rest, owner, gus, ivy, elena, book, bookTwo, hold, read };
}

// Three kinds of people are tried: one from Gus's own list, a customer the shop already has, and
// one from Ivy's list. The booking goes through in all three cases, but only the first gets a name
// on the visit.
test('the shop hears by name for whom somebody books, and nobody is named who is not hers', async () => {
  const { records, owner, gus, ivy, elena, book, read } = await openShop();
  const mine = records.insert('customers', `users/${gus.id}`, { fullName: 'Mia Lund' });
  const [regular] = records.list('customers', owner);
  const theirs = records.insert('customers', `users/${ivy.id}`, { fullName: 'Noah' });
  // Booking happens as Gus and reading as Elena, because the point is which name reaches the shop.
  const nameAt = async (hour: number, person: Row) => {
    const { text } = await book(hour, {}, { relatedPersonCustomerId: person.id });
    const { services } = await read(JSON.parse(text), elena);
    return services[0].relatedPersonCustomer?.fullName;
  };
  expect(await nameAt(11, mine)).toBe('Mia Lund');
  expect([await nameAt(13, regular), await nameAt(15, theirs)]).toEqual([undefined, undefined]);
  // However often she comes, the shop knows her once.
  records.update(mine, { fullName: 'Mia Berg' });
  expect(await nameAt(17, mine)).toBe('Mia Berg');
  // Mia was booked at 11 and, under her new name, at 17. One entry with a creationKey shows that
  // the second booking has renamed the shop's record of her and not added another.
  expect(records.list('customers', owner).filter(({ creationKey }) => creationKey)).toHaveLength(1);
});

// The card has to be stored first, since the booking names it by its id, and the visit has to be
// over before the tip is given. A second tip is refused with 409, so that the same card is not
// charged twice.
test('a tip after the visit comes from the card that has paid it, once, and is for whoever was there', async () => {
  const { records, gus, member, book, hold, read, send } = await openShop();
  const card = keepCard(records, { owner: `users/${gus.id}`, customerId: null }, { brand: 'visa', last4: '4242' });
  const visit = JSON.parse((await book(11, { paymentAcceptType: 'online', paymentMethodId: card.id })).text);
  await hold(visit);
  const { total } = await read(visit);
  const tip = () => send(gus, 'PUT', `v1/users/me/services/${visit.services[0].id}/tip`, { amount: 5 });
  expect(await tip()).toMatchObject({ status: 200 });
  expect(await tip()).toMatchObject({ status: 409 });
  expect(await read(visit)).toMatchObject({ tip: 5, total: total + 5, paymentStatus: 'completed' });
  // The first transaction is the payment of the visit itself and is skipped; the tip is a second
  // one of 5, all of it counted as tips.
  const [, payment] = records.list('transactions', null, { orderId: visit.id });
  expect(payment).toMatchObject({ amount: 5, tips: 5 });
  expect(JSON.stringify(payment)).toContain(`"userId":${member('Aisha').id}`);
});

// Here the tip is promised before any money has come in, so there is one transaction for both, of
// the total plus 5, and not a second one as with a card that has already paid.
test.each([
  ['at the counter', false],
  ['there while the network is gone', true],
])('a tip before she pays %s is part of what is due, and reaches the same person', async (_, isCutOff) => {
  const { records, gus, elena, member, book, hold, read, ask } = await openShop();
  const visit = JSON.parse((await book(11)).text);
  await hold(visit);
  const { total } = await read(visit);
  await ask(gus, 'PUT', `v1/users/me/services/${visit.services[0].id}/tip`, { amount: 5 });
  const amount = total + 5;
  if (isCutOff) {
    // The till without a network sends the whole order along with the cash it took, so it needs
    // the order as it stands after the tip. The other way names the order by its id alone.
    const order = await read(visit, elena);
    await ask(elena, 'POST', 'v1/users/me/orders/lite-checkout', { order, cash: { amount, tendered: amount } });
  } else await ask(elena, 'POST', `v1/users/me/orders/${visit.id}/pay-cash`, { tenders: [{ type: 'cash', amount }] });
  expect(await read(visit)).toMatchObject({ tip: 5, total: total + 5, paymentStatus: 'completed' });
  const [payment] = records.list('transactions', null, { orderId: visit.id });
  expect(payment).toMatchObject({ amount: total + 5, tips: 5 });
  expect(JSON.stringify(payment)).toContain(`"userId":${member('Aisha').id}`);
});

// The page reads the stored order, while the till sends that order back to have its totals worked
// out anew. The two must agree, or a reopened order would show the promised tip twice or not at
// all.
test('a till that opens an order again shows what its page does: with what was promised, and with what was paid', async () => {
  const { gus, elena, book, read, ask } = await openShop();
  const visit = JSON.parse((await book(11)).text);
  await ask(gus, 'PUT', `v1/users/me/services/${visit.services[0].id}/tip`, { amount: 5 });
  // Gives the total of the page first and that of the till second.
  const seen = async () => {
    const order = await read(visit, elena);
    return [order.total, (await ask(elena, 'POST', 'v1/users/me/orders/totals', order)).total];
  };
  expect(await seen()).toEqual([visit.total + 5, visit.total + 5]);
  // A payment of 10 that brings a tip of 5 leaves the order partly paid. After it, only the
  // agreement of the two totals is checked, not their amount.
  const pay = { tenders: [{ type: 'cash', amount: 10 }], tips: [{ amount: 5 }] };
  await ask(elena, 'POST', `v1/users/me/orders/${visit.id}/pay-cash`, pay);
  const [page, till] = await seen();
  expect(till).toBe(page);
});

test('friends who share the bill of a visit bring its tip together, however they share', async () => {
  const { records, gus, elena, member, book, hold, read, ask } = await openShop();
  // Books, holds and tips a visit, splits its bill by the given route and pays the bills one after
  // another. The split is worked out from the order read after the tip, so its total already
  // includes the 5. The result is the totals of the bills and, beside them, the tips of the
  // payments.
  const share = async (hour: number, way: string, split: (visit: Row) => object) => {
    const visit = JSON.parse((await book(hour)).text);
    await hold(visit);
    await ask(gus, 'PUT', `v1/users/me/services/${visit.services[0].id}/tip`, { amount: 5 });
    const before = await read(visit);
    const { bills } = await ask(elena, 'POST', way, { orderId: visit.id, ...split(before) });
    for (const bill of bills) {
      const tenders = [{ type: 'cash', amount: bill.total }];
      await ask(elena, 'POST', `v1/users/me/orders/${visit.id}/pay-cash`, { tenders, paymentBillId: bill.id });
    }
    expect(await read(visit)).toMatchObject({ tip: 5, total: before.total, paymentStatus: 'completed' });
    const payments = records.list('transactions', null, { orderId: visit.id });
    const tips = payments.flatMap(({ transfers }) => transfers.filter(({ type }: Row) => type === 'tip'));
    // A set drops repeats, so several tip transfers to Aisha count as one; a transfer to somebody
    // else would add a second id and fail.
    expect(new Set(tips.map(({ userId }) => userId))).toEqual(new Set([member('Aisha').id]));
    return [bills.map((bill: Row) => bill.total), payments.map(payment => payment.tips)];
  };
  // Rounded to cents: a total of 40 gives 13.33.
  const third = ({ total }: Row) => Math.round((total * 100) / 3) / 100;
  // Only two amounts are sent, and the rest becomes a third bill: 40 less twice 13.33 leaves
  // 13.34. The tip is spread as 1.67, 1.66 and 1.67, which makes exactly 5 again.
  const byAmounts = await share(11, 'v1/users/me/orders/split-payment-amount', visit => ({
    amounts: [{ cardAmount: third(visit) }, { cardAmount: third(visit) }],
  }));
  // The line costs 35 without the tip. A quarter is 8.75 and brings 1.25 of the tip, which makes
  // 10; three quarters are 26.25 and bring 3.75, which makes 30.
  const byLines = await share(13, 'v1/users/me/orders/split-payment', ({ services: [{ id, total }] }) => ({
    bills: [1, 3].map(parts => ({ products: [], services: [{ id, total: (total * parts) / 4 }] })),
  }));
  expect(byAmounts).toEqual([
    [13.33, 13.33, 13.34],
    [1.67, 1.66, 1.67],
  ]);
  expect(byLines).toEqual([
    [10, 30],
    [1.25, 3.75],
  ]);
});

// Different tips, 5 and 3, show which visit each belongs to. Joined they make 8; after the split
// the first bill stays on the original order with its 5, and the second becomes a new order with
// its 3.
test('a tip goes with its visit when orders are joined, and when they part again', async () => {
  const { cafe, gus, elena, book, hold, read, ask } = await openShop();
  const [one, other] = [JSON.parse((await book(11)).text), JSON.parse((await book(13)).text)];
  for (const [visit, amount] of [[one, 5] as const, [other, 3] as const]) {
    await hold(visit);
    await ask(gus, 'PUT', `v1/users/me/services/${visit.services[0].id}/tip`, { amount });
  }
  await ask(elena, 'POST', `v1/businesses/${cafe.id}/orders/${one.id}/merge`, { orderIds: [other.id] });
  const { tip, services } = await read(one, elena);
  const bills = services.map((service: Row) => ({ products: [], services: [service] }));
  const { originalOrder, newOrders } = await ask(elena, 'POST', 'v1/users/me/orders/split', { orderId: one.id, bills });
  expect([tip, originalOrder.tip, newOrders[0].tip]).toEqual([8, 5, 3]);
});

// The bills exist before the tip does, so naming one has to change them afterwards. The 5 replaces
// the 9 and is not added to it: with a visit of 35, both halves go from 17.5 to 20, 2.5 of that
// being tip.
test('a tip that is named once the bill is shared is shared as well, and the last one counts', async () => {
  const { records, gus, elena, member, book, hold, read, ask } = await openShop();
  const visit = JSON.parse((await book(11)).text);
  await hold(visit);
  const [{ id, total }] = (await read(visit)).services;
  const halves = [1, 1].map(() => ({ products: [], services: [{ id, total: total / 2 }] }));
  await ask(elena, 'POST', 'v1/users/me/orders/split-payment', { orderId: visit.id, bills: halves });
  for (const amount of [9, 5]) await ask(gus, 'PUT', `v1/users/me/services/${id}/tip`, { amount });
  const { bills } = await ask(elena, 'GET', `v1/users/me/order-bills?orderId=${visit.id}`);
  expect(bills.map((bill: Row) => [bill.tip, bill.total])).toEqual([1, 1].map(() => [2.5, total / 2 + 2.5]));
  for (const bill of bills) {
    const tenders = [{ type: 'cash', amount: bill.total }];
    await ask(elena, 'POST', `v1/users/me/orders/${visit.id}/pay-cash`, { tenders, paymentBillId: bill.id });
  }
  expect(await read(visit)).toMatchObject({ tip: 5, total: total + 5, paymentStatus: 'completed' });
  const payments = records.list('transactions', null, { orderId: visit.id });
  expect(payments.map(({ tips }) => tips)).toEqual([2.5, 2.5]);
  expect(JSON.stringify(payments)).toContain(`"userId":${member('Aisha').id}`);
});

// Two visits of 35 carry tips of 5 and 3. Calling off the first takes away its 35 and its 5, which
// leaves 38, whether or not bills had been made out before.
test.each([
  ['is called off', false],
  ['is called off after the bill was shared', true],
])('nobody owes anything for a visit that %s, nor the tip that was given for it', async (_, isShared) => {
  const { gus, elena, bookTwo, read, ask } = await openShop();
  const [one] = await bookTwo();
  const { services, total } = await read(one, elena);
  for (const [at, amount] of [5, 3].entries())
    await ask(gus, 'PUT', `v1/users/me/services/${services[at].id}/tip`, { amount });
  const bills = services.map((service: Row) => ({ products: [], services: [service] }));
  if (isShared) await ask(elena, 'POST', 'v1/users/me/orders/split-payment', { orderId: one.id, bills });
  await ask(elena, 'PUT', `v1/users/me/services/${services[0].id}/canceled`);
  expect(await read(one, elena)).toMatchObject({ tip: 3, total: total / 2 + 3 });
});

test.each([
  ['nothing of it', 0.25, 0, { paymentStatus: 'partial', paid: 0.25, overpaid: 0 }],
  ['a part of it', 0.75, 0, { paymentStatus: 'completed', paid: 0.5, overpaid: 0.25 }],
  ['all of it', 1, 0, { paymentStatus: 'completed', paid: 0.5, overpaid: 0.5 }],
  ['it and its half of a tip', 1, 6, { paymentStatus: 'completed', paid: 0.5, overpaid: 0.5 }],
])(
  'an order costs what is still to be done, and whoever has paid for a visit that is called off gets back %s',
  async (_, share, tip, parts) => {
    const { cafe, elena, bookTwo, read, ask } = await openShop();
    const [one] = await bookTwo();
    const { services, total } = await read(one, elena);
    const pay = { tenders: [{ type: 'cash', amount: total * share + tip }], tips: [{ amount: tip }] };
    await ask(elena, 'POST', `v1/users/me/orders/${one.id}/pay-cash`, pay);
    await ask(elena, 'PUT', `v1/users/me/services/${services[0].id}/canceled`);
    const left = await read(one, elena);
    const { paymentStatus, paid, overpaid } = parts;
    const amounts = { paid: (total + tip) * paid, overpaid: (total + tip) * overpaid };
    expect(left).toMatchObject({ total: (total + tip) / 2, paymentStatus, ...amounts });
    // In the first row 17.5 of the remaining 35 are paid, so there is nothing to give back and the
    // test ends here.
    if (!overpaid) return;
    const refund = { amount: left.overpaid };
    // The order itself names the payment that the money has to go back to.
    await ask(elena, 'POST', `v1/businesses/${cafe.id}/transactions/${left.moneyBack.transactionId}/refund`, refund);
    expect(await read(one, elena)).toMatchObject({ total: left.total, paid: left.total, overpaid: 0, tip: tip / 2 });
  },
);

// Paid and overpaid are parts of the price of both visits, 70 in all. When the bills go by visits,
// the 35 paid for the visit called off are all too much, and the other guest still owes hers. When
// they go by amounts, the 52.5 of the first bill belong to no visit in particular: 35 cover what
// is left and 17.5 are too much.
test.each([
  ['by visits', [0.5], { paid: 0, overpaid: 0.5, paymentStatus: 'pending' }],
  ['by visits, and both have paid', [0.5, 0.5], { paid: 0.5, overpaid: 0.5, paymentStatus: 'completed' }],
  ['by amounts', [0.75], { paid: 0.5, overpaid: 0.25, paymentStatus: 'completed' }],
  ['by amounts, and both have paid', [0.75, 0.25], { paid: 0.5, overpaid: 0.5, paymentStatus: 'completed' }],
])(
  'of guests who share a bill %s, whoever has paid too much once a visit is called off has it back',
  async (way, paid, left) => {
    const { cafe, elena, bookTwo, read, ask } = await openShop();
    const [{ id }] = await bookTwo();
    const { services, total } = await read({ id }, elena);
    const visits = { bills: services.map((service: Row) => ({ products: [], services: [service] })) };
    // By amounts, a single one of three quarters is sent, and the remaining quarter becomes the
    // second bill, which the last row pays.
    const { bills } = way.startsWith('by visits')
      ? await ask(elena, 'POST', 'v1/users/me/orders/split-payment', { orderId: id, ...visits })
      : await ask(elena, 'POST', 'v1/users/me/orders/split-payment-amount', {
          ...{ orderId: id, amounts: [{ cardAmount: total * 0.75 }] },
        });
    for (const [at, part] of paid.entries()) {
      const pay = { tenders: [{ type: 'cash', amount: total * part }], paymentBillId: bills[at].id };
      await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, pay);
    }
    await ask(elena, 'PUT', `v1/users/me/services/${services[0].id}/canceled`);
    const amounts = { total: total / 2, paid: total * left.paid };
    const before = await read({ id }, elena);
    // The parts in left are spread first, so that the sums of money after them take their place
    // and only the payment status stays from it.
    expect(before).toMatchObject({ ...left, ...amounts, overpaid: total * left.overpaid });
    const { transactionId, amount } = before.moneyBack;
    await ask(elena, 'POST', `v1/businesses/${cafe.id}/transactions/${transactionId}/refund`, { amount });
    expect(await read({ id }, elena)).toMatchObject({ ...left, ...amounts, overpaid: 0 });
  },
);

// The numbers are parts of the price of one visit, not of both. In the last row 52.5 are paid and
// 17.5 go back after the cancellation, so the 35 kept pay for the other visit. In the other rows
// the whole payment goes back, and the other visit has to be paid anew.
test.each([
  ['before', 'all of it', 1, undefined],
  ['after', 'all of it', 1, undefined],
  ['before', 'a deposit', 0.25, undefined],
  ['after', 'a deposit', 0.25, undefined],
  ['after', 'what is too much', 1.5, 0.5],
])('money that goes back %s a visit is called off pays for nobody else: %s', async (when, _, paid, part) => {
  const { cafe, elena, bookTwo, read, ask } = await openShop();
  const [one, other] = await bookTwo();
  const pay = (amount: number) =>
    ask(elena, 'POST', `v1/users/me/orders/${one.id}/pay-cash`, { tenders: [{ type: 'cash', amount }] });
  const { transactions } = await pay(one.total * paid);
  const callOff = () => ask(elena, 'PUT', `v1/users/me/services/${one.services[0].id}/canceled`);
  if (when === 'after') await callOff();
  // Without an amount the whole transaction goes back, as the kept 0 below expects.
  const refund = part ? { amount: one.total * part } : undefined;
  await ask(elena, 'POST', `v1/businesses/${cafe.id}/transactions/${transactions[0].id}/refund`, refund);
  if (when === 'before') await callOff();
  const left = await read(one, elena);
  const kept = part ? one.total * (paid - part) : 0;
  expect(left).toMatchObject({ total: other.total, paid: kept });
  if (kept < other.total) expect(await pay(other.total - kept)).toMatchObject({ paymentStatus: 'completed' });
  expect(await read(one, elena)).toMatchObject({ total: other.total, paid: other.total, paymentStatus: 'completed' });
});

// Only the second guest pays, and she gets her money back before the first visit is called off.
// Unlike on an undivided order, her bill stays settled after the refund: the order still counts
// her share as paid and asks for nothing more.
test('whoever has money back on her own bill is not asked for it again when somebody else calls off', async () => {
  const { cafe, elena, bookTwo, read, ask } = await openShop();
  const [one, other] = await bookTwo();
  const shares = (await read(one, elena)).services.map((service: Row) => ({ products: [], services: [service] }));
  const { bills } = await ask(elena, 'POST', 'v1/users/me/orders/split-payment', { orderId: one.id, bills: shares });
  const tenders = [{ type: 'cash', amount: bills[1].total }];
  const { transactions } = await ask(elena, 'POST', `v1/users/me/orders/${one.id}/pay-cash`, {
    ...{ tenders, paymentBillId: bills[1].id },
  });
  await ask(elena, 'POST', `v1/businesses/${cafe.id}/transactions/${transactions[0].id}/refund`);
  await ask(elena, 'PUT', `v1/users/me/services/${one.services[0].id}/canceled`);
  expect(await read(one, elena)).toMatchObject({ total: other.total, paid: other.total, paymentStatus: 'completed' });
});

// With its one visit gone the order costs nothing, but the price and the tip of 5 are still in the
// till. It therefore keeps its status until the refund, and only then becomes canceled.
test('an order goes with its only visit, once the money has gone back', async () => {
  const { cafe, elena, book, read, ask } = await openShop();
  const { id, total, services } = JSON.parse((await book(11)).text);
  const pay = { tenders: [{ type: 'cash', amount: total + 5 }], tips: [{ amount: 5 }] };
  const { transactions } = await ask(elena, 'POST', `v1/users/me/orders/${id}/pay-cash`, pay);
  await ask(elena, 'PUT', `v1/users/me/services/${services[0].id}/canceled`);
  expect(await read({ id }, elena)).toMatchObject({ total: 0, overpaid: total + 5, orderStatus: 'requested' });
  await ask(elena, 'POST', `v1/businesses/${cafe.id}/transactions/${transactions[0].id}/refund`);
  expect(await read({ id }, elena)).toMatchObject({ total: 0, paid: 0, overpaid: 0, orderStatus: 'canceled' });
});

// Of a tip of 6, only 4 have come in. Once the visit is gone, the tip shrinks to those 4 and the
// total with it, so the missing 2 are not owed.
test('what a first payment has left of its tip is not asked for once the visit is called off', async () => {
  const { elena, member, book, read, ask } = await openShop();
  const visit = JSON.parse((await book(11)).text);
  const pay = { tenders: [{ type: 'cash', amount: 4 }], tips: [{ userId: member('Aisha').id, amount: 6 }] };
  await ask(elena, 'POST', `v1/users/me/orders/${visit.id}/pay-cash`, pay);
  expect(await read(visit, elena)).toMatchObject({ tip: 6 });
  await ask(elena, 'PUT', `v1/users/me/services/${visit.services[0].id}/canceled`);
  expect(await read(visit, elena)).toMatchObject({ tip: 4, total: 4 });
});

test('whoever wants a tax receipt says first in whose name, and has its number once she has paid', async () => {
  const { records, cafe, owner, gus, elena, book, hold, read, ask } = await openShop();
  const { businessDetail } = cafe;
  // The nested copies change nothing but the country code and keep the rest of the address and of
  // the business details.
  const address = { ...businessDetail.address, country: { ...businessDetail.address.country, isoCode2: 'do' } };
  records.update(cafe, { businessDetail: { ...businessDetail, address } });
  records.insert('tax-receipt-sequences', owner, { type: 'do-01', sequence: 7, lastSequence: 99, expiredAt: null });
  // Refused, as Gus has no tax profile yet; the same booking passes once one is there.
  expect(await book(11, { requestTaxReceipt: true })).toMatchObject({ status: 409 });
  const profile = { fullName: 'Lund SRL', taxId: '1-01-00001-1', type: 'business', taxReceiptType: 'do-01' };
  records.insert('tax-profiles', `users/${gus.id}`, profile);
  const visit = JSON.parse((await book(11, { requestTaxReceipt: true })).text);
  await hold(visit);
  // A visit that is over but unpaid has no number yet. It is drawn with the payment: sequence 7 of
  // do-01 becomes B0100000007.
  expect((await read(visit)).taxReceiptSequence).toBeFalsy();
  const { total } = await read(visit);
  await ask(elena, 'POST', `v1/users/me/orders/${visit.id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
  expect(await read(visit)).toMatchObject({ taxReceiptSequence: 'B0100000007' });
});

test('a visit that was asked for with somebody who has left is accepted once a colleague has taken it over', async () => {
  const { records, owner, elena, member, book, send } = await openShop();
  const { services } = JSON.parse((await book(11)).text);
  const [visit] = services;
  const way = `v1/users/me/services/${visit.id}`;
  // Aisha leaves only after the booking, so the visit still names her, and accepting it is refused
  // with 409 until it has passed to Tom.
  records.update(records.list('business-users', owner, { userId: member('Aisha').id })[0], { status: 'inactive' });
  expect(await send(elena, 'PUT', `${way}/scheduled`)).toMatchObject({ status: 409 });
  // The time is sent back unchanged, so that nothing but the person differs.
  const { reservationDate } = visit;
  await send(elena, 'PUT', `${way}/reschedule`, { reservationDate, professionalUserId: member('Tom').id });
  expect(await send(elena, 'PUT', `${way}/scheduled`)).toMatchObject({ status: 200 });
});
