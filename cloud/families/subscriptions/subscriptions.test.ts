/*
 * Plays the life of a membership against a test server, from joining and paying to pausing, ending
 * and refunds, and checks the date arithmetic of renewals on its own at the end. The tests that
 * need a business open a fresh club, so no orders or members pass from one to another. They act
 * mostly through requests and then read members or records back. Where a test changes records
 * directly to reach a state, it calls refreshOrder itself if an order has to take notice of the
 * change.
 */
import { getTimeZone } from '@/foundation/format/clock';
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { Clock } from '../../rest/clocks';
import { openTestRest } from '../../rest/testing';
import { refreshOrder } from '../orders/refresh';
import { renewed } from './members';

const DAY_MS = 24 * 60 * 60 * 1000;

/**
 * Sets up a business with one monthly plan of 30 and hands out short helpers bound to it. Elena
 * acts where a manager's rights are needed; Aisha is the one at the till and the default for
 * enrolling, ordering and paying.
 */
async function openClub() {
  const rest = await openTestRest();
  const { records, owner, cafe, member, ask, send, itemOf } = rest;
  const [elena, aisha] = [member('Elena'), member('Aisha')];
  const at = `v1/businesses/${cafe.id}`;
  const [customer] = records.list('customers', owner);
  const { itemId } = itemOf('Latte');
  const price = records.get('items', itemId)!.price;
  // A rate of 1 takes off the whole price. The plan uses this rule twice: three free lattes a
  // period, two a day at most, and then the same item at a rate of 0.5 with quantity 0, which
  // means without a limit.
  const latte = { itemId, rate: 1, value: 0 };
  const plan = await ask(elena, 'POST', `${at}/subscriptions`, {
    name: 'Latte Club',
    price: 30,
    frequency: 'monthly',
    items: [
      { ...latte, quantity: 3, maxDailyUse: 2 },
      { ...latte, rate: 0.5, quantity: 0 },
    ],
  });
  // What stands in more is spread last, so a test can replace the customer or the details as well
  // as add terms. Without an amount or a nextPaymentAt the membership starts out unpaid.
  const enrol = (more = {}, user = aisha) =>
    send(user, 'POST', `${at}/subscribers/operator?subscriptionId=${plan.id}`, {
      requestCustomerId: customer.id,
      details: [],
      ...more,
    });
  const sale = (requestSubscriptionSubscriberId: number, products: object[]) => ({
    businessId: cafe.id,
    requestSubscriptionSubscriberId,
    products: products.map((line, place) => ({ orderReference: `line ${place}`, ...line })),
  });
  // The price of 1 is wrong on purpose: the membership sets what a renewal costs, so totals in the
  // tests come to 30.
  const renewal = { type: 'renewal', name: 'Latte Club', quantity: 1, price: 1 };
  const order = (body: object) => send(aisha, 'POST', 'v1/users/me/orders', body);
  // Pays the total it is handed, not what the order says, so a test can pay a part by passing
  // another number.
  const pay = ({ id, total }: { id: number; total: number }) =>
    send(aisha, 'POST', `v1/users/me/orders/${id}/pay-cash`, { tenders: [{ type: 'cash', amount: total }] });
  const read = (id: number) => ask(aisha, 'GET', `${at}/subscribers/${id}`);
  return { ...rest, at, elena, aisha, customer, plan, price, enrol, sale, renewal, order, pay, read, latte };
}

/**
 * For answers of send, which come with status and text; what ask returns is read without it.
 */
const parse = ({ text }: { text: string }) => JSON.parse(text);

test('a member pays her period once, has her lattes for nothing, and the special price beyond them', async () => {
  const { records, owner, price, enrol, sale, renewal, order, pay, read, itemOf } = await openClub();
  const { id, status } = parse(await enrol());
  expect(status).toBe('pending-payment');
  // The price of 1000 comes from the device and must not count. The discount below is reckoned
  // from the item's own price.
  const line = { ...itemOf('Latte', 3), price: 1000 };

  expect(records.list('entity-meta', owner)[0].allowedSubscriptions).toBe(true);

  // Two tills have the renewal open; the amount is the membership's.
  const [first, second] = [
    parse(await order(sale(id, [renewal, line]))),
    parse(await order(sale(id, [{ ...renewal, quantity: 5 }]))),
  ];
  // The device said 1 for the price here and a quantity of 5 in the second order. Both come to one
  // period of 30.
  expect(first.products[0].price).toBe(30);
  expect(second.total).toBe(30);
  // Two of three are free today, the third costs half.
  expect(first.discount).toBe(price * 2.5);
  // Holds a croissant beside the renewal, so that it has something left once the renewal is
  // withdrawn. The second order has nothing else and is canceled instead.
  const third = parse(await order(sale(id, [renewal, itemOf('Butter Croissant')])));
  expect(await pay(first)).toMatchObject({ status: 200 });
  // Paying the first order has canceled this one, so no money may be taken for it.
  expect(await pay(second)).toMatchObject({ status: 409 });
  // A card would not be refused: no order asks for that period any more.
  expect(records.get('orders', second.id)).toMatchObject({ orderStatus: 'canceled' });
  // The renewal line has gone and the rest is still for sale.
  expect(records.get('orders', third.id)).toMatchObject({ products: [{ name: 'Butter Croissant' }] });
  // With the period paid, a new order for it is refused at once.
  expect(await order(sale(id, [renewal]))).toMatchObject({ status: 409 });

  const member = await read(id);
  // Three lattes were sold, but the one at half price does not count as a use of the free ones.
  expect(member).toMatchObject({ status: 'active', usedPeriod: 2, usedToday: 2 });
  // 3 a period less 2 used leaves 1; 2 a day less 2 leaves 0. The second rule has no limit, so
  // null stands for its remainders.
  expect(member.subscription.items[0]).toMatchObject({ remainingPeriod: 1, remainingToday: 0 });
  expect(member.subscription.items[1]).toMatchObject({ remainingPeriod: null, remainingToday: null });
  // One free latte remains in the period but none today, so the daily limit decides and the half
  // price applies.
  expect(parse(await order(sale(id, [itemOf('Latte')]))).discount).toBe(price / 2);
});

// The free latte covers the drink and not what is added to it: the subtotal has 30, the latte and
// the shot, and the discount is the latte alone.
test('the line of a free latte says that its extra shot is paid', async () => {
  const { records, owner, price, enrol, sale, renewal, order, itemOf } = await openClub();
  const [shot] = records.list('modifiers', owner, { name: 'Extra Shot' });
  const latte = { ...itemOf('Latte'), modifiersDetails: [{ itemModifierId: shot.id, quantity: 1 }] };
  const { subtotal, discount, relatedDiscounts } = parse(await order(sale(parse(await enrol()).id, [renewal, latte])));
  expect([subtotal, discount]).toEqual([30 + price + shot.price, price]);
  // The discount is written as a fixed value with a rate of 0. A rate of 1 on this line would read
  // as if the shot were free too.
  expect(relatedDiscounts).toMatchObject([{ discount: { rate: 0, value: price } }]);
});

test('a membership that was ended before its period was paid in full runs for that period, and is not renewed', async () => {
  const { at, elena, ask, enrol, sale, renewal, order, pay, read } = await openClub();
  const { id } = parse(await enrol());
  const { id: orderId } = parse(await order(sale(id, [renewal])));
  // 10 of 30 begins the payment but does not renew the membership, so ending it now finds no
  // period that was paid.
  await pay({ id: orderId, total: 10 });
  await ask(elena, 'DELETE', `${at}/subscribers/${id}`);
  // The last 20 completes the 30 for a membership that has been ended already. It gets the period
  // it paid for, with the end set to the day when the next payment would have come.
  await pay({ id: orderId, total: 20 });
  const member = await read(id);
  expect(member).toMatchObject({ status: 'marked-cancellation', endAt: member.nextPaymentAt });
  expect(Date.parse(member.endAt)).toBeGreaterThan(Date.now());
});

test('a period that one till has taken a part of is paid there, and by no other order', async () => {
  const { enrol, sale, renewal, order, pay, read, records } = await openClub();
  const { id } = parse(await enrol());
  const first = parse(await order(sale(id, [renewal])));
  const second = parse(await order(sale(id, [renewal])));
  // A part is enough to withdraw the period from other orders: the second held nothing but the
  // renewal and is canceled before the first is paid in full.
  await pay({ id: first.id, total: 10 });
  expect(records.get('orders', second.id)).toMatchObject({ orderStatus: 'canceled' });
  // Refused although the period is still owed, because the first order is partly paid.
  expect(await order(sale(id, [renewal]))).toMatchObject({ status: 409 });
  await pay({ id: first.id, total: 20 });
  expect((await read(id)).status).toBe('active');
  // Two payments have come in, yet the period is noted as paid once.
  expect(records.list('subscription-activities', null, { type: 'paid' })).toHaveLength(1);

  // Whoever gets the part back may begin anew.
  const other = parse(await enrol({ forceDuplicate: true }));
  const begun = parse(await order(sale(other.id, [renewal])));
  await pay({ id: begun.id, total: 10 });
  // Changed straight in the records, so the order does not know of it until refreshOrder below
  // works out its payment again. After that it no longer counts as begun, and another order may
  // hold the period.
  records.update(records.list('transactions', null, { orderId: begun.id })[0], { state: 'refunded' });
  refreshOrder(records, begun.id, 1);
  expect(await order(sale(other.id, [renewal]))).toMatchObject({ status: 200 });
});

test('the stations of a plan hear of each period that is sold, and of what it gives where that names none itself', async () => {
  const { records, owner, plan, enrol, sale, renewal, order, itemOf } = await openClub();
  const workstation = records.insert('workstations', owner, { name: 'Greeter', type: 'kitchen-display' });
  const tag = records.insert('tags', owner, { name: 'Members', workstationId: workstation.id });
  // The tag is put on the plan, not on an item; its workstation is thus to hear of what the plan
  // sells.
  records.update(records.get('subscriptions', plan.id)!, { tagIds: [tag.id] });
  const { id } = parse(await enrol());
  const { id: orderId } = parse(await order(sale(id, [renewal, itemOf('Latte'), itemOf('Butter Croissant')])));
  const heard = () => records.list('workstation-tasks', owner, { orderId }).map(({ name }) => name);
  // The latte has a tag of its own, so it is not passed to the plan's station. The croissant is no
  // part of the plan and is missing in both lists.
  expect(heard()).toEqual(['Latte Club']);

  const latte = records.get('items', itemOf('Latte').itemId)!;
  // Without tags of its own the latte falls back on those of the plan, which the refresh below
  // brings to the station.
  records.update(latte, { itemTagIds: [] });
  refreshOrder(records, orderId, 0);
  expect(heard()).toEqual(['Latte Club', 'Latte']);
});

test('nothing else is sold for the price of a membership, nor that for the price of something else', async () => {
  const { records, aisha, enrol, sale, renewal, order, send, itemOf } = await openClub();
  const { id } = parse(await enrol());
  const guest = records.insert('users', 'system', { firstName: 'Guest' });
  // Calls a gift card a renewal. It must still cost its own 50, and not the 30 of the membership.
  const card = { ...itemOf('Gift Card $50'), type: 'renewal' };
  expect(parse(await send(guest, 'POST', 'v1/users/me/orders', sale(id, [card]))).total).toBe(50);

  const { id: orderId, products } = parse(await order(sale(id, [itemOf('Butter Croissant')])));
  // The other way round: the renewal takes over the id of the croissant's line. The total must be
  // the membership's 30, neither the croissant's price nor the 1 that the device sends.
  const changed = sale(id, [{ ...renewal, id: products[0].id }]);
  expect(parse(await send(aisha, 'PUT', `v1/users/me/orders/${orderId}`, changed)).total).toBe(30);
});

test('whoever leaves her period unpaid after all pays for what it would have given', async () => {
  const { aisha, price, enrol, sale, renewal, order, send, itemOf } = await openClub();
  const { id } = parse(await enrol());
  // The membership is unpaid, but its renewal stands in the same order, and that is enough for the
  // latte to be free. The latte comes first so that slice(0, 1) below keeps it and drops the
  // renewal.
  const { id: orderId, products, discount } = parse(await order(sale(id, [itemOf('Latte'), renewal])));
  expect(discount).toBe(price);
  const without = sale(id, products.slice(0, 1));
  // With the renewal gone the order pays for no period, so the saved discount has to go as well.
  expect(parse(await send(aisha, 'PUT', `v1/users/me/orders/${orderId}`, without)).discount).toBe(0);
});

test('what a member had by mistake is given back with its order', async () => {
  const { at, elena, ask, enrol, sale, order, itemOf, read } = await openClub();
  // A nextPaymentAt in the future makes the membership run without a payment. Such terms need a
  // manager, hence elena.
  const { id } = parse(await enrol({ nextPaymentAt: new Date(Date.now() + DAY_MS).toISOString() }, elena));
  // Gives the lattes used today and the number of activities, so that a use and its note are seen
  // to come and go together.
  const uses = async () => {
    const { subscriptionsActivities } = await ask(elena, 'GET', `${at}/subscribers/activity`);
    return [(await read(id)).usedToday, subscriptionsActivities.length];
  };
  const had = parse(await order(sale(id, [itemOf('Latte')])));
  // The two activities are the joining and the use. The latte is free and leaves nothing to pay,
  // so the use is noted without a call to pay.
  expect(await uses()).toEqual([1, 2]);
  await ask(elena, 'PUT', `v1/users/me/orders/${had.id}/canceled`);
  // Canceling gives the latte back and removes its note; the joining stays.
  expect(await uses()).toEqual([0, 1]);
});

test('what went wrong is brought back, and the member may have it again', async () => {
  const { at, records, elena, ask, enrol, sale, renewal, order, pay, itemOf, read } = await openClub();
  const { id } = parse(await enrol());
  const sold = parse(await order(sale(id, [renewal, itemOf('Latte', 2)])));
  await pay(sold);
  await ask(elena, 'PUT', `v1/users/me/orders/${sold.id}/complete`);
  // Brings back lattes from the second line, products[1]; the first line is the renewal. It
  // returns the state of the refund, the uses left today and the number of notes of use for the
  // order.
  const bringBack = async (quantity: number) => {
    const items = [{ productId: sold.products[1].id, quantity, inventoryType: 'damaged' }];
    const { status } = await ask(elena, 'POST', `${at}/order-refunds?orderId=${sold.id}`, { items });
    const noted = records.list('subscription-activities', null, { orderId: sold.id, type: 'used' }).length;
    return [status, (await read(id)).usedToday, noted];
  };
  // The two calls run one after the other, since each is awaited inside the list. Of two used
  // lattes the first return leaves 1 and keeps the note; the second leaves 0, and the note goes.
  expect([await bringBack(1), await bringBack(1)]).toEqual([
    ['completed', 1, 1],
    ['completed', 0, 0],
  ]);
});

// Two ways to the same end: a refunded transaction makes the order unpaid, while a refund that
// names the renewal's line takes back this line alone.
test.each(['the whole payment', 'the line of the membership'])('%s goes back and takes the period away', async what => {
  const { records, owner, enrol, sale, renewal, order, pay, read, itemOf } = await openClub();
  const { id } = parse(await enrol());
  // Read before the payment, to compare with what the refund must restore.
  const before = await read(id);
  const sold = parse(await order(sale(id, [renewal, itemOf('Butter Croissant')])));
  await pay(sold);
  expect((await read(id)).status).toBe('active');
  if (what === 'the whole payment')
    records.update(records.list('transactions', null, { orderId: sold.id })[0], { state: 'refunded' });
  else
    records.insert('order-refunds', owner, { orderId: sold.id, products: [{ orderProductId: sold.products[0].id }] });
  // Both ways write to the records directly, so the order has to be refreshed before the
  // membership hears of it.
  refreshOrder(records, sold.id, 1);
  // The date is the one from before the payment, not one reckoned back from the new date.
  expect(await read(id)).toMatchObject({ status: 'pending-payment', nextPaymentAt: before.nextPaymentAt });
});

test('only managers give other terms, and nobody has one plan twice unless it is meant', async () => {
  const { elena, enrol } = await openClub();
  const inAWeek = new Date(Date.now() + 7 * DAY_MS).toISOString();
  // Aisha may enrol people on the plan's own terms, but an amount of 5 is refused.
  expect(await enrol({ amount: 5 })).toMatchObject({ status: 403 });
  // An amount of 0 is a price like others: it must be kept, not taken for a missing one and
  // replaced by 30.
  const joined = parse(await enrol({ amount: 0, nextPaymentAt: inAWeek }, elena));
  expect(joined).toMatchObject({ status: 'active', amount: 0, nextPaymentAt: inAWeek });
  // The customer has the plan from the line above, so joining again needs forceDuplicate.
  expect(await enrol()).toMatchObject({ status: 409 });
  expect(parse(await enrol({ forceDuplicate: true })).id).not.toBe(joined.id);
});

test('a new price reaches those who pay what the plan costs, from their next payment on', async () => {
  const { at, records, elena, ask, send, enrol, plan, sale, renewal, order, pay, read } = await openClub();
  const tomorrow = new Date(Date.now() + DAY_MS).toISOString();
  const join = async (more: object) => parse(await enrol({ forceDuplicate: true, ...more }, elena)).id as number;
  // One member for each case: a payment due now, one that runs until tomorrow, one with an agreed
  // price, and one who pays yearly. All are the same customer, which is why join sends
  // forceDuplicate.
  const [due, running, agreed, yearly] = [
    await join({}),
    await join({ nextPaymentAt: tomorrow }),
    await join({ nextPaymentAt: tomorrow, amount: 20 }),
    await join({ nextPaymentAt: tomorrow }),
  ];
  // Enrolling takes the plan's monthly frequency, so the yearly one is set by hand.
  records.update(records.get('subscribers', yearly)!, { frequency: 'yearly', amount: 300 });
  const address = `${at}/subscriptions/${plan.id}`;
  // Counts due and running. The agreed price and the other frequency keep the remaining two out.
  expect((await ask(elena, 'GET', address)).payers).toBe(2);
  await send(elena, 'PUT', address, { price: 35 });
  const amounts = () => Promise.all([due, running, agreed, yearly].map(async id => (await read(id)).amount));
  // The plan costs 35 now, but the member whose payment was due keeps 30 for that one period;
  // running has 35 at once, as her next payment is still to come.
  expect(await amounts()).toEqual([30, 35, 20, 300]);
  await pay(parse(await order(sale(due, [renewal]))));
  // The 30 has been paid and was good for one period, so due moves to 35 as well.
  expect(await amounts()).toEqual([35, 35, 20, 300]);
});

test('the figures tell who has joined and left, and what comes in each month', async () => {
  const { at, records, owner, elena, ask, enrol, sale, renewal, order, pay } = await openClub();
  const people = records.list('customers', owner);
  const join = async (who: number, more: object = {}) =>
    parse(await enrol({ requestCustomerId: people[who].id, forceDuplicate: true, ...more }, elena)).id as number;
  // Joined in turn and for different customers. The yearly one pays 240, and its frequency follows
  // below.
  const [first, second, yearly] = [await join(0), await join(1), await join(2, { amount: 240 })];
  records.update(records.get('subscribers', yearly)!, { frequency: 'yearly' });
  await pay(parse(await order(sale(first, [renewal]))));
  await ask(elena, 'DELETE', `${at}/subscribers/${second}`);
  const { kpi, activityTypes, growth } = await ask(elena, 'GET', `${at}/stats/subscriptions`);
  // Three have joined and one has left. The monthly figure is 30 for the first and 240 / 12 = 20
  // for the yearly one, 50 together.
  expect(kpi).toMatchObject({ activeSubscribers: 2, newSubscribersThisMonth: 3, mrr: 50 });
  expect(activityTypes).toContainEqual({ type: 'canceled', count: 1 });
  // The last entry of growth is the current month. Its revenue is the 30 that was really paid,
  // unlike the 50 above, which spreads the yearly amount.
  expect(growth.at(-1)).toMatchObject({ newSubscribers: 3, activeSubscribers: 2, revenue: 30 });
  const { subscriptionsActivities } = await ask(elena, 'GET', `${at}/subscription-activities?from=0&limit=9`);
  // The newest activity comes first, and the last thing that happened was the end of the second
  // membership.
  expect(subscriptionsActivities[0]).toMatchObject({ type: 'canceled', subscriptionSubscriber: { id: second } });

  // Who has another plan now has neither left nor joined.
  const joinedAt = new Date(Date.now() - 40 * DAY_MS).toISOString();
  // Moves the first joining 40 days back, out of the current month, so that counting its
  // replacement as new would show.
  records.update(records.get('subscribers', first)!, { startAt: joinedAt, nextPaymentAt: new Date().toISOString() });
  await join(0, { replacedId: first });
  const changed = await ask(elena, 'GET', `${at}/stats/subscriptions`);
  // The second and the yearly member are the two new ones; the replacement is not a third. For the
  // same reason the count of canceled stays at 1 below.
  expect(changed.kpi).toMatchObject({ activeSubscribers: 2, newSubscribersThisMonth: 2, churnRate: 0 });
  expect(changed.activityTypes).toContainEqual({ type: 'canceled', count: 1 });
});

test('a pause gives nothing and lasts as much longer; an end waits for what was paid', async () => {
  const { records, owner, at, aisha, elena, ask, enrol, sale, order, itemOf, read } = await openClub();
  // This zone is four hours behind UTC all year, so the pause ends at its midnight, 04:00 UTC,
  // whatever the zone of the machine.
  records.update(records.list('schedules', owner)[0], { timezone: 'America/Santo_Domingo' });
  const nextPaymentAt = new Date(Date.now() + 10 * DAY_MS).toISOString();
  const { id } = parse(await enrol({ amount: 20, nextPaymentAt }, elena));
  // A date without a time, as the request takes it.
  const until = new Date(Date.now() + 5 * DAY_MS).toISOString().slice(0, 10);
  const paused = await ask(aisha, 'PUT', `${at}/subscribers/${id}/pause`, { until });
  expect(paused.pausedUntil).toBe(`${until}T04:00:00.000Z`);
  // The pause ends at a fixed hour, so it lasts from a little over four days to a little over
  // five, depending on when the test runs. Three days is a bound that holds at each hour.
  expect(Date.parse(paused.nextPaymentAt)).toBeGreaterThan(Date.parse(nextPaymentAt) + 3 * DAY_MS);
  expect(parse(await order(sale(id, [itemOf('Latte')]))).discount).toBe(0);
  const resumed = await ask(aisha, 'PUT', `${at}/subscribers/${id}/resume`);
  // Resuming at once gives back the added time. The tolerance of five seconds is for the time
  // between the two requests.
  expect(Math.abs(Date.parse(resumed.nextPaymentAt) - Date.parse(nextPaymentAt))).toBeLessThan(5000);

  // Ended during a pause, it gives what was left when that began, and another plan is paid from then on.
  const again = await ask(aisha, 'PUT', `${at}/subscribers/${id}/pause`, { until });
  // The model must take the pause out of the later date by itself and come to the day that was
  // first paid for.
  const paidUntil = new SubscriptionSubscriber().deserialize(again).getPaidUntil();
  expect(Math.abs(+paidUntil! - Date.parse(nextPaymentAt))).toBeLessThan(5000);
  await ask(elena, 'DELETE', `${at}/subscribers/${id}`);
  const ended = await read(id);
  // The next payment is drawn back to the end, so the days added by the pause are not given as
  // well.
  expect([ended.status, ended.nextPaymentAt]).toEqual(['marked-cancellation', ended.endAt]);
  expect(Math.abs(Date.parse(ended.endAt) - Date.parse(nextPaymentAt))).toBeLessThan(5000);
  // Ending it a second time does not wait for the end of the period.
  await ask(elena, 'DELETE', `${at}/subscribers/${id}`);
  expect((await read(id)).status).toBe('canceled');
});

test('another car than the one the membership was sold for pays as everybody does', async () => {
  const { at, records, owner, aisha, elena, customer, plan, enrol, send, sale, order, itemOf, price } =
    await openClub();
  records.update(records.get('subscriptions', plan.id)!, { vehicleRequired: true });
  const car = records.insert('customer-vehicles', owner, { customerId: customer.id, licensePlate: 'VA AK-1000' });
  const nextPaymentAt = new Date(Date.now() + DAY_MS).toISOString();
  const { id } = parse(await enrol({ details: [{ vehicleId: car.id }], nextPaymentAt }, elena));
  // Sells one latte to a car with this plate and tells what was taken off. The free ones count:
  // this test gets two, which is all that the plan gives in a day.
  const discountFor = async (licensePlate: string) =>
    parse(await order({ ...sale(id, [itemOf('Latte')]), metadata: [{ licensePlate }] })).discount;
  // "vaak1000" is the car saved as "VA AK-1000": case, spaces and dashes make no difference.
  expect([await discountFor('VX 7390'), await discountFor('vaak1000')]).toEqual([0, price]);

  // Without its car it is for none, until somebody at the counter says for which.
  records.remove(car.id);
  const [next, third] = ['VX 7390', 'VB 2000'].map(licensePlate =>
    records.insert('customer-vehicles', owner, { customerId: customer.id, licensePlate }),
  );
  // Even the former plate gets nothing, since the membership no longer has a car to compare it
  // with.
  expect([await discountFor('VX 7390'), await discountFor('vaak1000')]).toEqual([0, 0]);
  const give = (vehicleId: number) => send(aisha, 'PUT', `${at}/subscribers/${id}`, { vehicleId });
  // The order matters. The first call gives the membership a car, and from then on it has one, so
  // the second is refused.
  expect([(await give(next.id)).status, (await give(third.id)).status]).toEqual([200, 404]);
  expect([await discountFor('VX 7390'), await discountFor('VB 2000')]).toEqual([price, 0]);
});

test('whoever is chosen only when she pays owes what a member does', async () => {
  const { records, owner, aisha, elena, ask, send, customer, plan, enrol, order, itemOf, price, cafe } =
    await openClub();
  const car = records.insert('customer-vehicles', owner, { customerId: customer.id, licensePlate: 'VA AK-1000' });
  const nextPaymentAt = new Date(Date.now() + DAY_MS).toISOString();
  const { id } = parse(await enrol({ details: [{ vehicleId: car.id }], nextPaymentAt }, elena));
  const [, other] = records.list('customers', owner);
  // An order for a latte and a croissant that names no customer yet.
  const open = async (more: object = {}) =>
    parse(await order({ businessId: cafe.id, products: [itemOf('Latte'), itemOf('Butter Croissant')], ...more }));
  // Chooses the customer at checkout; headers let a test speak as another device.
  const choose = (sold: { id: number }, requestCustomerId: number | null = customer.id, headers = {}) =>
    send(aisha, 'PUT', `v1/users/me/orders/${sold.id}/checkout-customer`, { requestCustomerId }, headers);
  const takeCash = (sold: { id: number }, amount: number) =>
    ask(aisha, 'POST', `v1/users/me/orders/${sold.id}/pay-cash`, { tenders: [{ type: 'cash', amount }] });

  // The answer is kept as a measure: wrong.total stays the full price of both items, whatever is
  // chosen for the order later.
  const wrong = await open();
  expect(parse(await choose(wrong))).toMatchObject({ discount: price, requestSubscriptionSubscriberId: id });
  // Choosing somebody else must take back what the member was given.
  expect(parse(await choose(wrong, other.id))).toMatchObject({ discount: 0, total: wrong.total });

  // Two guests share the bill of a table.
  const shared = await open();
  const amounts = [{ cardAmount: 2, cashAmount: 2 }];
  await ask(aisha, 'POST', 'v1/users/me/orders/split-payment-amount', { orderId: shared.id, amounts });
  // The free latte lowers the total after the bill was split, so the parts have to be worked out
  // again and add up to the new total.
  const { total, calculations } = parse(await choose(shared));
  expect(total).toBeLessThan(shared.total);
  expect(calculations.reduce((sum: number, bill: { total: number }) => sum + bill.total, 0)).toBeCloseTo(total);

  // What has come in is more than she would owe, or all of it.
  const begun = await open();
  // All but 0.5 is paid. With the latte taken off she would owe less than has come in, so the
  // choice is refused.
  await takeCash(begun, begun.total - 0.5);
  const before = records.get('orders', begun.id);
  expect(await choose(begun)).toMatchObject({ status: 409 });
  // The refusal must come before anything is written: the order is the same as before, without
  // even the customer.
  expect(records.get('orders', begun.id)).toEqual(before);
  await takeCash(begun, 0.5);
  // Once all is paid the customer can be named, but the total stands and no discount is given.
  expect(parse(await choose(begun))).toMatchObject({ requestCustomerId: customer.id, total: begun.total });

  records.update(records.get('subscriptions', plan.id)!, { vehicleRequired: true });
  const seen = async (licensePlate: string) =>
    parse(await choose(await open({ metadata: [{ licensePlate }] }))).discount;
  expect([await seen('VX 7390'), await seen('vaak1000')]).toEqual([0, price]);

  // Her fee is due, and nobody else's.
  records.update(records.get('subscribers', id)!, { nextPaymentAt: new Date().toISOString() });
  const due = parse(await choose(await open()));
  // Choosing her adds the renewal as the last line, at the 30 of the membership, and thereby the
  // latte is free again.
  expect(due.products.at(-1)).toMatchObject({ type: 'renewal', name: 'Latte Club', price: 30 });
  expect(due.discount).toBe(price);
  // The fee goes with her: for the other customer both the renewal and the discount are gone, and
  // the full price is back.
  expect(parse(await choose(due, other.id))).toMatchObject({ discount: 0, total: wrong.total });
  // At a kiosk she could not decline it; at the counter the same order has it.
  const fromKiosk = await open({ sourceEntity: 'kiosk' });
  // The header marks the request as coming from the kiosk. She is named on the order, but gets
  // neither the renewal nor what it would give.
  const atKiosk = await choose(fromKiosk, customer.id, { 'x-tandrel-focus': 'customer_kiosk' });
  expect(parse(atKiosk)).toMatchObject({ requestCustomerId: customer.id, total: wrong.total });
  expect(parse(await choose(fromKiosk)).total).toBe(due.total);
  // Here the customer stands on the kiosk's order from the start, and it is completed without the
  // checkout choice.
  const typed = { sourceEntity: 'kiosk', orderStatus: 'requested', requestCustomerId: customer.id };
  const totalOfTyped = async () => {
    const { id: orderId } = await open(typed);
    return (await ask(aisha, 'PUT', `v1/users/me/orders/${orderId}/complete`)).total;
  };
  // With her fee due she pays the full price, and no renewal is added behind her back.
  expect(await totalOfTyped()).toBe(wrong.total);
  records.update(records.get('subscribers', id)!, { status: 'active', nextPaymentAt });
  // Now that her period runs, the same order gives her the latte.
  expect(await totalOfTyped()).toBeLessThan(wrong.total);
});

test('the car of a membership stays as long as that runs, or goes with its customer', async () => {
  const { at, records, owner, elena, customer, send, enrol } = await openClub();
  const add = (licensePlate: string) =>
    records.insert('customer-vehicles', owner, { customerId: customer.id, licensePlate });
  // The first car gets a membership that stays, the second one that is ended, and the third none.
  const [car, former, other] = [add('VA AK-1000'), add('VX 7390'), add('VB 2000')];
  await enrol({ details: [{ vehicleId: car.id }] }, elena);
  const { id } = parse(await enrol({ details: [{ vehicleId: former.id }], forceDuplicate: true }, elena));
  records.update(records.get('subscribers', id)!, { status: 'canceled' });
  const remove = async (path: string) => (await send(elena, 'DELETE', `${at}/${path}`)).status;
  const removeCar = (one: { id: number }) => remove(`customer-vehicles/${one.id}?customerId=${customer.id}`);
  // A membership that still waits for its payment holds its car too: this one was never paid, and
  // removing the car is refused with 409.
  expect([await removeCar(car), await removeCar(former), await removeCar(other)]).toEqual([409, 200, 200]);
  // Removing the customer is not stopped by the car that could not be removed alone, and takes it
  // along.
  expect(await remove(`customers/${customer.id}`)).toBe(200);
  expect(records.list('customer-vehicles', owner, { customerId: customer.id })).toEqual([]);
});

test('a member is found by phone and car, and counted where she stands', async () => {
  const { at, records, owner, aisha, elena, customer, plan, ask, enrol, send } = await openClub();
  const { id } = parse(await enrol());
  records.insert('customer-vehicles', owner, { customerId: customer.id, licensePlate: 'VA AK-1000' });
  const { digits } = customer.phoneNumber;
  // The phone number carries its country code and the plate is spaced otherwise than it was saved.
  // Both have to lead to the same membership.
  for (const barcode of [`+1 ${digits}`, 'vaak 1000'])
    expect(await ask(aisha, 'POST', `${at}/subscriptions/membership-verify`, { barcode })).toMatchObject({
      memberships: [{ id }],
    });
  // A membership for one car is none for another.
  records.update(records.get('subscriptions', plan.id)!, { vehicleRequired: true });
  // The membership was sold without a car, so once the plan requires one it does not fit this
  // plate. The customer is found all the same.
  expect(await ask(aisha, 'POST', `${at}/subscriptions/membership-verify`, { barcode: 'VAAK1000' })).toMatchObject({
    memberships: [],
    customers: [{ id: customer.id }],
  });
  expect(await send(aisha, 'POST', `${at}/subscriptions/membership-verify`, { barcode: '555' })).toMatchObject({
    status: 404,
  });
  const { subscriptionCounts } = await ask(aisha, 'GET', `${at}/subscribers/count`);
  // There is an entry for each status, also for those without members, and pending-payment has the
  // second place.
  expect(subscriptionCounts).toHaveLength(6);
  expect(subscriptionCounts[1]).toEqual({ status: 'pending-payment', quantity: 1 });
  const search = (query: string) => ask(aisha, 'GET', `${at}/subscribers/advanced-search?${query}`);
  // The parameter is called id, but a first name finds the member too.
  expect((await search(`id=${customer.fullName.split(' ')[0]}`)).subscriptionsSubscribers).toHaveLength(1);
  // She has not paid yet, so neither of these statuses is hers.
  expect((await search('statuses=active,canceled')).subscriptionsSubscribers).toHaveLength(0);

  // A plan that is sold no longer stays with those who have it.
  await ask(elena, 'DELETE', `${at}/subscriptions/${plan.id}`);
  expect((await ask(aisha, 'GET', `${at}/subscriptions`)).subscriptions).toHaveLength(0);
  // With held=true the plan is listed still, because somebody has it; without it the list is
  // empty.
  expect((await ask(aisha, 'GET', `${at}/subscriptions?held=true`)).subscriptions).toMatchObject([{ id: plan.id }]);
  expect((await search('')).subscriptionsSubscribers[0].subscription.name).toBe('Latte Club');
});

/**
 * The dates below are written without a zone and so are read in that of the machine; this clock
 * uses the same one.
 */
const here = new Clock(getTimeZone());
test.each([
  ['the end of a month', '2026-02-28T10:00:00', '2026-03-31T10:00:00'],
  ['a payment that is a few days late', '2026-02-25T10:00:00', '2026-03-25T10:00:00'],
])('the next payment follows %s', (_, due, next) => {
  // The first case was due on the 28th because February has no 31st. The day of payment is still
  // 31, so the next date is March 31 and not March 28.
  const paymentDay = due.includes('-28') ? 31 : 25;
  const member = { id: 1, frequency: 'monthly', paymentDay, nextPaymentAt: new Date(due).toISOString() };
  // Both are paid on March 2. The late one, due on February 25, moves to March 25: the due date
  // counts, not the day the money came.
  expect(renewed(member, here, new Date('2026-03-02T12:00:00')).nextPaymentAt).toBe(new Date(next).toISOString());
});

test('whoever joined on the last evening of a month pays on the last one of the next, also where it is the first already', () => {
  const clock = new Clock('America/Santo_Domingo');
  // In the club's zone this is nine in the evening of January 31, while in UTC it is February 1
  // already.
  const nextPaymentAt = '2026-02-01T01:00:00.000Z';
  // The second was told by the clocks of this machine.
  for (const paymentDay of [31, new Date(nextPaymentAt).getDate()]) {
    const member = { id: 1, frequency: 'monthly', paymentDay, nextPaymentAt };
    // The old paymentDay is left out, so the next step rests on what renewed returns.
    const next = { id: 1, frequency: 'monthly', ...renewed(member, clock, new Date(nextPaymentAt)) };
    expect(next).toMatchObject({ nextPaymentAt: '2026-03-01T01:00:00.000Z' });
    // From the evening of February 28 it goes to that of March 31, not March 28: a short month
    // does not shorten the later ones.
    expect(renewed(next, clock, new Date('2026-03-01T01:00Z')).nextPaymentAt).toBe('2026-04-01T01:00:00.000Z');
  }
});

test('whoever has stayed away for long does not pay for that time', () => {
  const member = { id: 1, frequency: 'monthly', paymentDay: 5, nextPaymentAt: new Date('2026-01-05').toISOString() };
  const now = new Date('2026-05-20T12:00:00');
  // One month after January 5 would be long past on May 20, and she would owe again at once. The
  // next payment has to lie after the moment she pays.
  expect(new Date(renewed(member, here, now).nextPaymentAt) > now).toBe(true);
});
