/*
 * Follows memberships that are paid by card from the choice of the card to the periodic charge,
 * over the REST routes and by calling chargeDueMembers directly. A shared setup opens a shop with
 * a monthly plan at 30 and hands out short helpers for enrolling, choosing cards and reading
 * results. Periods pass by moving nextPaymentAt into the past, not by waiting. What was really
 * charged is read from the recorded practice charges, so the tests can tell a payment by card from
 * one at the counter.
 */
import { openTestRest } from '../../rest/testing';
import { keepCard } from '../savedCards/cards';
import { chargeDueMembers } from './charges';

const DAY_MS = 24 * 60 * 60 * 1000;
const inDays = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString();

async function openClub() {
  const rest = await openTestRest();
  const { records, owner, cafe, member, ask, send } = rest;
  const [elena, aisha] = [member('Elena'), member('Aisha')];
  const at = `v1/businesses/${cafe.id}`;
  const [{ id: customerId }] = records.list('customers', owner);
  const plan = await ask(elena, 'POST', `${at}/subscriptions`, {
    name: 'Club',
    price: 30,
    frequency: 'monthly',
    items: [],
  });
  // Elena enrols the customer at the counter and sets the next payment herself: a date in the past
  // makes the membership due from the start, a later one leaves time to choose a card first.
  const enrol = (nextPaymentAt: string) =>
    ask(elena, 'POST', `${at}/subscribers/operator?subscriptionId=${plan.id}`, {
      ...{ requestCustomerId: customerId, details: [], nextPaymentAt },
    });
  // The last four digits decide how the tests go: a charge to 4242 is accepted, one to 0002 is
  // declined.
  const card = (last4: string) => keepCard(records, { owner, customerId }, { brand: 'visa', last4 }).id;
  // The route is one for members, but Aisha works in the shop, and so memberOf lets her act on a
  // membership there.
  const choose = (id: number, paymentMethodId: number | null) =>
    send(aisha, 'PUT', `v1/users/me/subscribed/${id}/payment-method`, { paymentMethodId });
  const retry = (id: number) => send(aisha, 'POST', `v1/users/me/subscribed/${id}/request-payment`);
  const read = (id: number) => ask(aisha, 'GET', `${at}/subscribers/${id}`);
  const charges = () => records.list('practice-charges', 'system').map(({ amount }) => amount);
  return { ...rest, elena, aisha, customerId, enrol, card, choose, retry, read, charges };
}

test('a card that is chosen for a membership pays what is due, and each later period once', async () => {
  const { records, tools, enrol, card, choose, retry, read, charges } = await openClub();
  const { id } = await enrol(inDays(-1));
  // The membership has been due since yesterday, so choosing the card charges it within the same
  // request.
  expect(await choose(id, card('4242'))).toMatchObject({ status: 200 });
  expect(await read(id)).toMatchObject({ status: 'active', paymentMethod: { last4: '4242' } });
  // Nothing is owed any more, and chargePeriod refuses before it creates an order; the run that
  // follows finds nothing due either.
  expect(await retry(id)).toMatchObject({ status: 409 });
  chargeDueMembers(tools);
  expect(charges()).toEqual([30]);

  // Stands for the month that has passed. The first run pays for it and moves the membership on,
  // so the second one finds nothing to charge.
  records.update(records.get('subscribers', id)!, { nextPaymentAt: inDays(-1) });
  chargeDueMembers(tools);
  chargeDueMembers(tools);
  expect(charges()).toEqual([30, 30]);
  expect(await read(id)).toMatchObject({ status: 'active' });
  const orders = records.list('orders', null, { requestSubscriptionSubscriberId: id });
  expect(orders.map(({ paymentStatus }) => paymentStatus)).toEqual(['completed', 'completed']);
});

test('a refused card is tried again only when somebody asks, and the counter still takes the payment', async () => {
  const { aisha, elena, cafe, records, tools, ask, enrol, card, choose, retry, read, charges } = await openClub();
  // Nothing is due for three days, so the bad card can be chosen without a charge. The refusal
  // comes in the run, after the date has been moved back.
  const { id } = await enrol(inDays(3));
  await choose(id, card('0002'));
  records.update(records.get('subscribers', id)!, { nextPaymentAt: inDays(-1) });
  chargeDueMembers(tools);
  chargeDueMembers(tools);
  expect(await read(id)).toMatchObject({ status: 'payment-failed' });
  // One message after two runs: the first sets payment-failed, and dueByCard looks only at active
  // and pending-payment.
  const told = records.list('messages', `users/${elena.id}`, { type: 'payment-collection' });
  expect(told).toMatchObject([{ title: 'Club: card declined', entityId: id }]);
  // The order is created before the card is charged, and the refusal rolls it back with the rest
  // of the atomic step.
  expect(records.list('orders', null, { requestSubscriptionSubscriberId: id })).toEqual([]);
  expect(await retry(id)).toEqual({ status: 402, text: 'The bank has declined the card' });

  const renewal = { type: 'renewal', name: 'Club', quantity: 1, orderReference: 'renewal' };
  const sale = { businessId: cafe.id, requestSubscriptionSubscriberId: id, products: [renewal] };
  const order = await ask(aisha, 'POST', 'v1/users/me/orders', sale);
  await ask(aisha, 'POST', `v1/users/me/orders/${order.id}/pay-cash`, {
    tenders: [{ type: 'cash', amount: order.total }],
  });
  // Paying the renewal in cash makes the membership active again, and the list of card charges
  // stays empty.
  expect([(await read(id)).status, charges()]).toEqual(['active', []]);
});

test('no card is chosen where nobody could charge it', async () => {
  const { records, owner, enrol, card, choose, read } = await openClub();
  const { id } = await enrol(inDays(3));
  // Without an online collector requireMerchant refuses, and it does so before the card is stored,
  // hence the null below.
  for (const { id } of records.list('payment-collectors', owner, { mode: 'online' })) records.remove(id);
  expect(await choose(id, card('4242'))).toMatchObject({ status: 409 });
  expect(await read(id)).toMatchObject({ paymentMethod: null });
  // Taking the card away needs nobody who could charge it, so that check is skipped.
  expect(await choose(id, null)).toMatchObject({ status: 200 });
});

test('another plan takes the place of a membership, card included, once and whole or not at all', async () => {
  const { aisha, elena, cafe, customerId, records, owner, tools, ask, send, enrol, card, choose, read, charges } =
    await openClub();
  const { id: oldId } = await enrol(inDays(3));
  await choose(oldId, card('4242'));
  const at = `v1/businesses/${cafe.id}`;
  const plan = await ask(elena, 'POST', `${at}/subscriptions`, { name: 'Gold', price: 50, items: [] });
  // The extra fields are spread last, so they can replace the membership to be followed as well as
  // add to the request.
  const change = (by = elena, more: object = {}) =>
    send(by, 'POST', `${at}/subscribers/operator?subscriptionId=${plan.id}`, {
      ...{ requestCustomerId: customerId, details: [], replacedId: oldId, ...more },
    });
  const standing = () => records.list('subscribers', owner).map(({ status }) => status);

  // Neither without the right to end it, nor where the new one cannot begin.
  expect([(await change(aisha)).status, (await change(elena, { amount: -1 })).status]).toEqual([403, 400]);
  // No vehicle is given in the details, so the new membership cannot begin, and the old one must
  // come out of the attempt still active.
  records.update(records.get('subscriptions', plan.id)!, { vehicleRequired: true });
  expect((await change()).status).toBe(400);
  expect(standing()).toEqual(['active']);
  records.update(records.get('subscriptions', plan.id)!, { vehicleRequired: false });

  // The old one runs on only once what was to follow is called off, also where that was changed again.
  const keep = () => send(aisha, 'PUT', `${at}/subscribers/${oldId}/resume`);
  const { id: firstId } = JSON.parse((await change()).text);
  const { id: secondId } = JSON.parse((await change(elena, { replacedId: firstId })).text);
  // The first successor was itself replaced by the second, so the old membership is still being
  // followed and cannot resume until the second is canceled.
  expect((await keep()).status).toBe(409);
  await ask(elena, 'DELETE', `${at}/subscribers/${secondId}`);
  expect((await keep()).status).toBe(200);
  expect(standing()).toEqual(['active', 'canceled', 'canceled']);

  // It begins, and is paid, when what she has paid for runs out.
  const { id } = JSON.parse((await change()).text);
  // Read after the change, because it is the change that gives the old membership its end.
  const { endAt } = await read(oldId);
  const begins = { startAt: endAt, pausedUntil: endAt, nextPaymentAt: endAt };
  expect(await read(id)).toMatchObject({ ...begins, status: 'active', paymentMethod: { last4: '4242' } });
  // A colleague who had the same in mind sells her no third one, and does not end what she has paid for.
  expect((await change(elena, { forceDuplicate: true })).status).toBe(400);
  expect(standing()).toEqual(['marked-cancellation', 'canceled', 'canceled', 'active']);

  // Lets the paid time run out for all of them. An end is moved only where there is one, so the
  // new membership does not get an end by this.
  for (const one of records.list('subscribers', owner))
    records.update(one, { nextPaymentAt: inDays(-1), endAt: one.endAt && inDays(-1) });
  chargeDueMembers(tools);
  // One charge of 50 and none of 30: the old membership was marked for cancellation, which
  // dueByCard does not pick up, and now reads as canceled.
  expect([(await read(oldId)).status, charges()]).toEqual(['canceled', [50]]);
});

test('a deleted card is never charged again', async () => {
  const { aisha, customerId, records, tools, ask, enrol, card, choose, read, charges } = await openClub();
  const { id } = await enrol(inDays(3));
  const cardId = card('4242');
  await choose(id, cardId);
  await ask(aisha, 'DELETE', `v1/users/me/customer-payment-methods/${cardId}?customerId=${customerId}`);
  records.update(records.get('subscribers', id)!, { nextPaymentAt: inDays(-1) });
  chargeDueMembers(tools);
  // It stays pending-payment, where a refusal by the bank would have made it payment-failed.
  expect([await read(id), charges()]).toMatchObject([{ status: 'pending-payment', paymentMethod: null }, []]);
  expect(await choose(id, cardId)).toMatchObject({ status: 404 });
});
