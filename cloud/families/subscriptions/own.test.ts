/*
 * Plays stories of plan members against the REST layer that openTestRest sets up, from joining and
 * sharing to coupons. Each test opens a club of its own and then speaks for its people: ask is for
 * requests whose answer matters, and send, as openClub hands it out, for those whose refusal is
 * checked by status. Where a story needs a paid membership or a trial, the test writes that into
 * records directly. The order of requests matters throughout, since later expectations rest on
 * what earlier requests have stored.
 */
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { keepCard } from '../savedCards/cards';

/**
 * Moves payment dates one day ahead, and turns milliseconds back into whole days.
 */
const DAY_MS = 24 * 60 * 60 * 1000;

/** A café that sells a membership, and two people who know nobody there. */
async function openClub() {
  const rest = await openTestRest();
  const { records, cafe, ask, member, itemOf } = rest;
  const at = `v1/businesses/${cafe.id}`;
  const person = (firstName: string) => records.insert('users', 'system', { firstName, code: firstName });
  // A rate of 1 takes the whole price off, which is why an order of one latte can come to 0
  // further down.
  const items = [{ itemId: itemOf('Latte').itemId, rate: 1, value: 0, quantity: 3 }];
  const elena = member('Elena');
  const plan = await ask(elena, 'POST', `${at}/subscriptions`, { name: 'Latte Club', price: 30, items });
  // With statuses left empty nothing is filtered out, so pending and cancelled memberships are
  // listed as well.
  const mine = (user: Row) =>
    ask(user, 'GET', 'v1/users/me/subscribed?statuses=').then(one => one.subscriptionsSubscribers);
  return { ...rest, at, elena, plan, mine, ivy: person('Ivy'), noah: person('Noah') };
}

test('somebody joins by herself, shares it with one person, and takes that back', async () => {
  const { records, at, elena, plan, mine, ivy, noah, ask, send } = await openClub();
  const join = `v1/users/me/subscriptions/${plan.id}/subscribe`;
  // She names no card, and the plan has no trial, so the membership waits for its payment.
  const { id, status } = await ask(ivy, 'POST', join, { details: [] });
  expect(status).toBe('pending-payment');
  expect(await send(ivy, 'POST', join, { details: [] })).toMatchObject({ status: 409 });
  expect(await mine(ivy)).toMatchObject([{ id, subscription: { name: 'Latte Club' } }]);

  const ofShares = `v1/users/me/subscription-shares`;
  const invite = `${ofShares}/generate?subscriptionSubscriberId=${id}`;
  // An unpaid membership cannot be shared yet: invite asks for a current one.
  expect(await send(ivy, 'POST', invite)).toMatchObject({ status: 404 });
  const nextPaymentAt = new Date(Date.now() + DAY_MS).toISOString();
  // Stands in for a payment at the counter; the date lies ahead so that the membership counts as
  // current.
  records.update(records.get('subscribers', id)!, { status: 'active', nextPaymentAt });
  const share = await ask(ivy, 'POST', invite);
  // An invitation that nobody has accepted gives Noah no rights.
  expect(await send(noah, 'POST', `v1/users/me/subscribers/${id}/code`)).toMatchObject({ status: 404 });
  await ask(noah, 'POST', `${ofShares}/confirm`, { code: share.code });
  // A code works once, because acceptShare looks for invited shares and this one is active by now.
  expect(await send(noah, 'POST', `${ofShares}/confirm`, { code: share.code })).toMatchObject({ status: 404 });
  const { code } = await ask(noah, 'POST', `v1/users/me/subscribers/${id}/code`);
  const verified = await ask(elena, 'POST', `${at}/subscriptions/membership-verify`, { code });
  // The code that Noah shows leads the shop to Ivy's membership, not to one of his own.
  expect(verified.subscriptionCode.subscriptionSubscriber.id).toBe(id);

  // The shop sees with whom, and nobody else does; the code is for the two of them.
  const listed = `${ofShares}?subscriptionSubscriberId=${id}`;
  const { subscriptionsShares } = await ask(elena, 'GET', listed);
  expect(subscriptionsShares).toMatchObject([{ user: { firstName: 'Noah' }, code: null }]);
  expect(await send(noah, 'GET', listed)).toMatchObject({ status: 404 });

  // Only the member decides about it.
  const withdraw = `${ofShares}/${share.id}?subscriptionSubscriberId=${id}`;
  expect(await send(noah, 'PUT', withdraw, { status: 'declined' })).toMatchObject({ status: 404 });
  await ask(ivy, 'PUT', withdraw, { status: 'declined' });
  // A declined share stays stored but no longer makes Noah a guest, so the request that worked
  // before is refused.
  expect(await send(noah, 'POST', `v1/users/me/subscribers/${id}/code`)).toMatchObject({ status: 404 });
  expect(await send(noah, 'DELETE', `v1/users/me/subscribed/${id}/cancel`)).toMatchObject({ status: 404 });
  await ask(ivy, 'DELETE', `v1/users/me/subscribed/${id}/cancel`);
  // Leaving a paid membership marks it first, and it stays in her list.
  expect(await mine(ivy)).toMatchObject([{ status: 'marked-cancellation' }]);
});

test('a member who orders from her phone pays what she would at the counter, and names nobody else’s membership', async () => {
  const { records, cafe, plan, ivy, noah, ask, itemOf } = await openClub();
  const { id } = await ask(ivy, 'POST', `v1/users/me/subscriptions/${plan.id}/subscribe`, { details: [] });
  // Ivy and Noah both send this same order, with Ivy's membership named in it.
  const order = { businessId: cafe.id, products: [itemOf('Latte')], requestSubscriptionSubscriberId: id };
  const cost = async (user: Row) => {
    // The totals are asked for before the order is sent, so the preview cannot already count the
    // use that the order makes. Both figures must agree.
    const [seen, sent] = [await ask(user, 'POST', 'v1/users/me/orders/totals', order), await send(user)];
    return [seen.total, sent.total];
  };
  const send = (user: Row) => ask(user, 'POST', 'v1/users/me/orders', order);
  // Her membership still waits for payment here, so this is the full price, to compare the others
  // with.
  const usual = await cost(ivy);
  expect(usual[0]).toBeGreaterThan(0);
  const nextPaymentAt = new Date(Date.now() + DAY_MS).toISOString();
  records.update(records.get('subscribers', id)!, { status: 'active', nextPaymentAt });
  // Naming somebody else's membership is not refused; it just changes nothing about the price.
  expect(await cost(noah)).toEqual(usual);
  expect(await cost(ivy)).toEqual([0, 0]);
  // Three orders have named the membership by now, and the one placed while it was active and by
  // its member is the one that keeps it.
  expect(records.list('orders', null, { requestSubscriptionSubscriberId: id })).toHaveLength(1);
});

test('a plan is tried once, however often somebody leaves it and joins again', async () => {
  const { records, plan, ivy, noah, ask } = await openClub();
  records.update(records.get('subscriptions', plan.id)!, { trialDays: 7 });
  const join = async (by: Row, licensePlate: string) => {
    // Each joining brings a new vehicle record, so a car can be recognised by its plate but not by
    // its id.
    const { id: vehicleId } = records.insert('vehicles', `users/${by.id}`, { brand: 'Kia', licensePlate });
    return ask(by, 'POST', `v1/users/me/subscriptions/${plan.id}/subscribe`, { details: [{ vehicleId }] });
  };
  const firstPayment = async (by: Row) => {
    const path = `v1/users/me/subscriptions/${plan.id}/subscribe-preview`;
    const { firstPaymentAt } = await ask(by, 'POST', path, { details: [] });
    // A few milliseconds have passed since the answer, so 6.9999 days round to 7. For a payment
    // due now the rounding gives -0, which toBe tells apart from 0; adding 0 turns it into 0.
    return Math.round((Date.parse(firstPaymentAt) - Date.now()) / DAY_MS) + 0;
  };
  expect(await firstPayment(ivy)).toBe(7);
  const statuses: string[] = [];
  for (let time = 0; time < 2; time++) {
    const { id, status } = await join(ivy, 'VA 1');
    statuses.push(status);
    // The second time it is over at once.
    for (const _ of 'ab') await ask(ivy, 'DELETE', `v1/users/me/subscribed/${id}/cancel`);
  }
  // The ended membership still counts as a trial, so the 7 days are not offered again.
  expect(await firstPayment(ivy)).toBe(0);
  // Another name does not make it another car.
  statuses.push((await join(noah, 'va-1')).status);
  // Ivy's first joining gets the trial, her second does not, and neither does Noah's, whose "va-1"
  // is the same plate as "VA 1".
  expect(statuses).toEqual(['active', 'pending-payment', 'pending-payment']);
});

test('a membership from elsewhere goes on here once a manager agrees', async () => {
  const { records, at, elena, plan, mine, ivy, member, ask, send } = await openClub();
  const car = records.insert('vehicles', `users/${ivy.id}`, { brand: 'Kia', licensePlate: 'VA 1' });
  const details = [{ vehicleId: car.id }];
  const asked = { subscriptionId: plan.id, reference: 'Old Club 17', details };
  const { id } = await ask(ivy, 'POST', 'v1/users/me/subscription-recoveries', asked);
  const pending = await ask(elena, 'GET', `${at}/subscription-recoveries/pending`);
  expect(pending.subscriptionsRecoveries).toMatchObject([{ id, userVehicles: [{ licensePlate: 'VA 1' }] }]);

  const approve = `${at}/subscription-recoveries/${id}/subscription`;
  const terms = { amount: 12, nextPaymentAt: new Date(Date.now() + DAY_MS).toISOString() };
  // Belonging to the team is not enough to approve a recovery.
  expect(await send(member('Aisha'), 'POST', approve, terms)).toMatchObject({ status: 403 });
  await ask(elena, 'POST', approve, terms);
  // A recovery is approved once, so a repeated request cannot make a second membership.
  expect(await send(elena, 'POST', approve, terms)).toMatchObject({ status: 409 });
  // The agreed 12 replaces the plan's price of 30, and the car comes along with the membership.
  expect(await mine(ivy)).toMatchObject([
    { status: 'active', amount: 12, details: [{ userVehicle: { licensePlate: 'VA 1' } }] },
  ]);
  const found = (reference: string) => ask(elena, 'GET', `${at}/subscribers/advanced-search?reference=${reference}`);
  // Part of the reference is enough, in any case of letters: "club 17" finds "Old Club 17".
  expect((await found('club%2017')).subscriptionsSubscribers).toMatchObject([{ subscriptionId: plan.id, amount: 12 }]);
  expect((await found('club%2018')).subscriptionsSubscribers).toEqual([]);
});

test('a coupon takes its discount off the first payment, and off no other', async () => {
  const { records, owner, at, elena, plan, ivy, ask } = await openClub();
  // Rate 0 with value 10 means a fixed 10 off, a third of the plan's 30.
  const { id: discountId } = await ask(elena, 'POST', `${at}/discounts`, { name: 'A third', rate: 0, value: 10 });
  const terms = { name: 'Welcome', type: 'subscription', code: 'HELLO', discountId, subscriptionId: plan.id };
  const { id: couponId } = await ask(elena, 'POST', `${at}/coupons`, terms);
  const [{ code }] = [records.get('businesses', Number(owner.split('/')[1]))!];
  // The answer is not used, but the request is needed: couponOf turns down a coupon whose code she
  // has not told the shop. Small letters do for a code stored in capitals.
  await ask(
    ivy,
    'GET',
    `v1/public/businesses/${code}/coupons/code?code=hello&type=subscription&subscriptionId=${plan.id}`,
  );
  const body = { details: [], coupons: [{ couponId }] };
  const card = keepCard(records, { owner: `users/${ivy.id}`, customerId: null }, { brand: 'visa', last4: '4242' });
  const path = `v1/users/me/subscriptions/${plan.id}/subscribe`;
  // 30 less 10 leaves 20, for the first period.
  expect(await ask(ivy, 'POST', `${path}-preview`, body)).toMatchObject({ discount: 10, total: 20 });
  const joined = await ask(ivy, 'POST', path, { ...body, paymentMethodId: card.id });
  expect(records.list('transactions', owner, { subscriptionSubscriberId: joined.id })).toMatchObject([{ amount: 20 }]);
  // The charge was 20, while the amount for later periods stays at 30.
  expect(joined).toMatchObject({ status: 'active', amount: 30 });
});
