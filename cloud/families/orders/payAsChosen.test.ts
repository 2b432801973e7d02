/*
 * Plays a customer, Gus, and a member of the shop, Elena, against the REST routes to check when a
 * card he has saved is charged, and what a refused card leaves behind. Each test opens a shop of
 * its own, so stored charges, messages and orders are counted from that test's start. Most calls
 * go through small helpers that fix who is asking, and the outcome is read from the reply, from
 * the records or from both.
 */
import { addDays, isMonday, setHours, startOfDay } from 'date-fns';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { keepCard } from '../savedCards/cards';

/** Gus orders with cards of his own; Elena has the café. */
async function openShop() {
  const rest = await openTestRest();
  const { records, cafe, ask, send, member, itemOf } = rest;
  const gus = records.insert('users', 'system', { firstName: 'Gus', code: 'gus', firebaseId: 'gus' });
  const elena = member('Elena');
  // The last four digits steer the outcome in these tests: 4242 is paid, 0002 is refused. Without
  // a second argument the card belongs to Gus.
  const save = (last4: string, of = gus) =>
    keepCard(
      records,
      { owner: `users/${of.id}`, customerId: null },
      { brand: 'visa', last4, expirationMonth: 5, expirationYear: 2039 },
    );
  // Passing `more` replaces the default Latte altogether, so an order for a visit carries no
  // goods. It is spread last and can therefore also override the type.
  const order = (card: Row, more: object = { products: [itemOf('Latte')] }) =>
    send(gus, 'POST', 'v1/users/me/orders', {
      ...{ businessId: cafe.id, type: 'take-out', paymentAcceptType: 'online', paymentMethodId: card.id },
      ...more,
    });
  // Gives back the whole reply, because the tests look at the status of refusals too; `read` gives
  // the parsed order instead.
  const decide = ({ id }: Row, decision: string) =>
    send(elena, 'PUT', `v1/businesses/${cafe.id}/orders/${id}/state?decision=${decision}`);
  const read = ({ id }: Row) => ask(gus, 'GET', `v1/users/me/orders/${id}`);
  // Counts over the whole store, so an expected number is the running total of a test, not that of
  // one order.
  const charges = () => records.list('practice-charges', 'system').length;
  return { ...rest, gus, elena, save, order, decide, read, charges };
}

test('a customer’s own card pays for goods once the shop accepts them, and nothing before', async () => {
  const { records, documents, gus, save, order, decide, read, charges, elena } = await openShop();
  const told = () => documents.find({ collection: 'users/gus/syncs' }).length;
  const card = save('4242');
  // Both orders are placed one after the other with the same card, and placing them must not
  // charge it.
  const [wanted, declined] = [await order(card), await order(card)].map(({ text }) => JSON.parse(text));
  expect(charges()).toBe(0);
  await decide(declined, 'decline');
  // Taken after the decline, so that the difference below comes from the approval alone.
  const before = told();
  expect(await decide(wanted, 'approved')).toMatchObject({ status: 200 });
  // Her open page hears of it.
  expect(told()).toBe(before + 1);
  // The messages stand in the order of the decisions: the decline came first.
  const heard = records.list('messages', `users/${gus.id}`).map(({ title }) => title);
  expect(heard).toEqual(['Harbor Café has called it off', 'Harbor Café has accepted']);
  expect(await read(wanted)).toMatchObject({ orderStatus: 'in-progress', paymentStatus: 'completed' });
  // Approving twice is a conflict, and the count below shows that the card was not charged again.
  expect(await decide(wanted, 'approved')).toMatchObject({ status: 409 });
  expect(charges()).toBe(1);

  // A refused card fails the approval itself, and the order stays a request awaiting the shop's
  // decision.
  const refused = JSON.parse((await order(save('0002'))).text);
  expect(await decide(refused, 'approved')).toMatchObject({ status: 402 });
  expect(await read(refused)).toMatchObject({ orderStatus: 'requested', orderState: 'pending-request-approval' });
  // Cards of others pay nothing, nor do those that are not there.
  expect(await order(save('4242', elena))).toMatchObject({ status: 404 });
  expect(await order({ id: 999_999 })).toMatchObject({ status: 404 });
  // The one left is the order with the refused card. The first was accepted, the second declined,
  // and the two answered with 404 must not have been saved.
  expect(records.list('orders', null, { orderStatus: 'requested' })).toHaveLength(1);
});

test('a visit is paid when it is over, and is over even if the card is refused', async () => {
  const { records, save, order, read, charges, member, itemOf, send, elena } = await openShop();
  // Keeps the booking off a Monday: run on a Sunday, it takes Tuesday, two days ahead; on other
  // days it takes the next day.
  const tomorrow = addDays(new Date(), isMonday(addDays(new Date(), 1)) ? 2 : 1);
  const at = (hour: number) => setHours(startOfDay(tomorrow), hour).toISOString();
  const book = async (card: Row, hour: number) => {
    const serviceItems = [itemOf('Coffee Tasting')];
    const visit = {
      reference: `at ${hour}`,
      professionalUserId: member('Aisha').id,
      reservationDate: at(hour),
      serviceItems,
    };
    return JSON.parse((await order(card, { behavior: 'appointment', type: 'local', services: [visit] })).text);
  };
  // The count is 1 in both rows because it runs on: the first visit adds one charge, the refused
  // card of the second adds none.
  for (const [last4, hour, paymentStatus, count] of [
    ['4242', 11, 'completed', 1],
    ['0002', 13, 'pending', 1],
  ] as const) {
    const booked = await book(save(last4), hour);
    const [{ id }] = booked.services;
    // Both steps must succeed for the refused card as well, since payVisitAsChosen swallows the
    // refusal and leaves the payment pending.
    for (const word of ['scheduled', 'completed'])
      expect(await send(elena, 'PUT', `v1/users/me/services/${id}/${word}`)).toMatchObject({ status: 200 });
    expect(records.get('services', id)).toMatchObject({ status: 'completed' });
    expect(await read(booked)).toMatchObject({ paymentStatus });
    expect(charges()).toBe(count);
  }
});

test('the shop gets the address to which it has to come, and no order without one', async () => {
  const { records, owner, gus, save, order, elena, ask, itemOf } = await openShop();
  // With delivery allowed, the two orders below differ only in the address, so the 409 is due to
  // its absence.
  records.update(records.list('web-presences', owner)[0], { allowProductDelivery: true });
  const card = save('4242');
  const { id } = records.insert('addresses', `users/${gus.id}`, { firstLine: '9 Elm Street', city: 'Portland' });
  const products = [itemOf('Latte')];
  expect(await order(card, { type: 'delivery', products })).toMatchObject({ status: 409 });
  const sent = JSON.parse((await order(card, { type: 'delivery', products, addressId: id })).text);
  // Removed before Elena reads the order, which must still show the address it was sent with.
  records.remove(id);
  expect(await ask(elena, 'GET', `v1/users/me/orders/${sent.id}`)).toMatchObject({
    address: { firstLine: '9 Elm Street' },
  });
});

test('whoever joins a plan with her card has paid the first period, or has not joined', async () => {
  const { cafe, gus, elena, save, ask, send, itemOf, charges } = await openShop();
  const items = [{ itemId: itemOf('Latte').itemId, rate: 1, value: 0, quantity: 3 }];
  const plan = await ask(elena, 'POST', `v1/businesses/${cafe.id}/subscriptions`, {
    name: 'Latte Club',
    price: 30,
    items,
  });
  const join = (card: Row) =>
    send(gus, 'POST', `v1/users/me/subscriptions/${plan.id}/subscribe`, { details: [], paymentMethodId: card.id });
  // Had the refused attempt left a subscription behind, the next attempt by the same customer
  // would meet the 409 that a repeated one gets.
  expect(await join(save('0002'))).toMatchObject({ status: 402 });
  const card = save('4242');
  expect(JSON.parse((await join(card)).text)).toMatchObject({ status: 'active', paymentMethod: { last4: '4242' } });
  expect(await join(card)).toMatchObject({ status: 409 });
  expect(charges()).toBe(1);
});

test('a coupon whose code she has told puts the first payment off, once', async () => {
  const { cafe, gus, elena, ask, send, itemOf, records, owner } = await openShop();
  const at = `v1/businesses/${cafe.id}`;
  const items = [{ itemId: itemOf('Latte').itemId, rate: 1, value: 0, quantity: 3 }];
  // The plan's own 7 days differ from the coupon's 30, so the result tells which of them counted.
  const plan = await ask(elena, 'POST', `${at}/subscriptions`, { name: 'Club', price: 30, items, trialDays: 7 });
  const terms = { name: 'A month', type: 'subscription', code: 'MONTH', trialDays: 30, maxUse: 1 };
  const { id: couponId } = await ask(elena, 'POST', `${at}/coupons`, terms);
  const body = { details: [], coupons: [{ couponId }] };
  const join = (by: Row) => send(by, 'POST', `v1/users/me/subscriptions/${plan.id}/subscribe`, body);
  // Knowing the coupon's id is not enough: until Gus has looked it up by its code, joining with it
  // gives 404.
  expect(await join(gus)).toMatchObject({ status: 404 });
  // The code is asked for in small letters though it was saved in capitals, so the lookup has to
  // ignore case.
  const find = `v1/public/businesses/${cafe.code}/coupons/code?code=month&type=subscription&subscriptionId=${plan.id}`;
  await ask(gus, 'GET', find);
  const { nextPaymentAt } = JSON.parse((await join(gus)).text);
  // 30 days, neither 7 nor 37: the coupon's days take the place of the plan's. Rounding absorbs
  // the moments that pass between the two clock readings.
  expect(Math.round((Date.parse(nextPaymentAt) - Date.now()) / 86_400_000)).toBe(30);
  const ivy = records.insert('users', 'system', { firstName: 'Ivy', code: 'ivy' });
  // Ivy looks the code up as well, so her 409 comes from the single use that Gus has spent, not
  // from an unknown coupon.
  await ask(ivy, 'GET', find);
  expect(await join(ivy)).toMatchObject({ status: 409 });
  expect(records.list('subscribers', owner, { subscriptionId: plan.id })).toHaveLength(1);
});

test('after a visit a customer is offered the same tips as at the till, with the taxes or without', async () => {
  const { records, cafe, ask, gus } = await openShop();
  const [options] = records.list('entity-options', `businesses/${cafe.id}`);
  // Both values are tried, so an answer that ignored the setting would fail one round.
  for (const saleTipIncludeTax of [true, false]) {
    records.update(records.get('entity-options', options.id)!, { saleTip: true, saleTipIncludeTax });
    expect(await ask(gus, 'GET', `v1/businesses/${cafe.id}/tip-settings`)).toMatchObject({ saleTipIncludeTax });
  }
});
