/*
 * Checks how a shop's page and options bind the orders that customers send: which ways to pay and
 * deliver are refused, when a card is charged, and who keeps the money when a visit is called off.
 * Each test opens a store of its own, where Gus orders and Elena answers for the shop. Orders go
 * through the REST routes, and the charges are then read from the records.
 */
import { addDays, isMonday, setHours, startOfDay } from 'date-fns';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { keepCard } from '../savedCards/cards';

/** Gus orders at the café; Elena arranges its page. */
async function openStore(page: object, options: object = {}) {
  const rest = await openTestRest();
  const { records, owner, cafe, ask, send, member, itemOf } = rest;
  const gus = records.insert('users', 'system', { firstName: 'Gus', code: 'gus', firebaseId: 'gus' });
  const holder = { owner: `users/${gus.id}` as const, customerId: null };
  const save = (last4: string) => keepCard(records, holder, { brand: 'visa', last4, expirationYear: 2039 });
  const elena = member('Elena');
  const at = `v1/${owner}/web-presences`;
  await ask(elena, 'PUT', `${at}/${(await ask(elena, 'GET', at)).id}`, page);
  records.update(records.list('entity-options', owner)[0], options);

  // A visit never falls on a Monday: on a Sunday it is booked for Tuesday, otherwise for the next
  // day.
  const tomorrow = addDays(new Date(), isMonday(addDays(new Date(), 1)) ? 2 : 1);
  const visit = (type: string) => ({
    ...{ reference: 'visit', type, professionalUserId: member('Aisha').id, serviceItems: [itemOf('Coffee Tasting')] },
    reservationDate: setHours(startOfDay(tomorrow), 11).toISOString(),
  });
  // Having a card decides between 'online' and 'present'. The order's own fields are spread last,
  // so a test can replace the type, and the reply comes back with its status even when it is a
  // refusal.
  const place = (order: object, card?: Row) =>
    send(gus, 'POST', 'v1/users/me/orders', {
      ...{ businessId: cafe.id, type: 'local', paymentAcceptType: card ? 'online' : 'present' },
      ...{ paymentMethodId: card?.id, ...order },
    });
  const charges = () => records.list('practice-charges', 'system').map(({ amount }) => amount);
  return { ...rest, gus, elena, save, visit, place, charges };
}

test('customers get neither a way to pay nor a way to their door that the shop has switched off', async () => {
  const { save, place, visit, itemOf, gus, ask, cafe } = await openStore({
    allowPaymentStore: false,
    allowServiceDelivery: false,
  });
  const products = [itemOf('Latte')];
  const address = { firstLine: '9 Elm Street' };
  expect(await place({ products }, save('4242'))).toMatchObject({ status: 409 });
  expect(await place({ products, type: 'delivery', address })).toMatchObject({ status: 409 });
  expect(await place({ services: [visit('on-site')], type: 'on-site', address })).toMatchObject({ status: 409 });
  // The same goods without card or delivery go through, so the refusals above come from the
  // switched-off options alone.
  expect(await place({ products })).toMatchObject({ status: 200 });
  const { business } = JSON.parse((await place({ products })).text);
  expect(business.entityMeta).toMatchObject({ allowedCardPayment: false, allowedServiceTypeOnsite: false });
  const checkout = await ask(gus, 'GET', `v1/users/me/checkout-card?businessId=${cafe.id}`);
  expect(checkout).toMatchObject({ allowPaymentStore: false });
});

test('an order that is accepted unseen is paid at once, or was never sent', async () => {
  const { save, place, itemOf, charges, records } = await openStore({}, { orderOnlineAutoApprove: true });
  const products = [itemOf('Latte')];
  const before = records.list('orders', null, {}).length;
  // The order must vanish along with the refused card, which is why the orders are counted before
  // and after.
  expect(await place({ products }, save('0002'))).toMatchObject({ status: 402 });
  expect(records.list('orders', null, {})).toHaveLength(before);
  expect(JSON.parse((await place({ products }, save('4242'))).text)).toMatchObject({
    ...{ orderStatus: 'in-progress', orderState: null, paymentStatus: 'completed' },
  });
  // Only the second card was charged; the refused one left nothing behind.
  expect(charges()).toHaveLength(1);
});

test('what is paid ahead for a visit counts towards it, and stays with the shop when she calls it off', async () => {
  const page = { allowCancellationProtection: true, protectionFixedFee: 2, protectionPercentageFee: 0.1 };
  const { save, place, visit, charges, ask, send, gus, elena, records } = await openStore(page);
  const services = [visit('local')];
  // Something is due ahead for a visit here, so an order without a card is refused.
  expect(await place({ services })).toMatchObject({ status: 409 });
  const booked = JSON.parse((await place({ services }, save('4242'))).text);
  // Booking only fixes the amount on the order. The card is charged when the shop accepts.
  expect(charges()).toEqual([]);

  // What the shop changes meanwhile is not what she has agreed to.
  const [shown] = records.list('web-presences', records.ownerOf(booked.id)!);
  records.update(shown, { protectionFixedFee: 50 });
  await ask(elena, 'PUT', `v1/users/me/services/${booked.services[0].id}/scheduled`);
  // The fixed fee of 2 plus a tenth of the total, as agreed at booking: a visit of 30 would take 5
  // ahead. The fee of 50 set since then plays no part.
  const ahead = 2 + booked.total / 10;
  expect(charges()).toEqual([ahead]);
  const read = () => ask(gus, 'GET', `v1/users/me/orders/${booked.id}`);
  expect(await read()).toMatchObject({ total: booked.total, paid: ahead, paymentStatus: 'partial' });

  // The plain way to cancel is refused once money has been taken ahead; she has to use the one
  // that leaves it with the shop.
  expect(await send(gus, 'PUT', `v1/users/me/orders/${booked.id}/canceled`, {})).toMatchObject({ status: 409 });
  await ask(gus, 'PUT', `v1/users/me/orders/${booked.id}/canceled-protected`, {});
  // The mark on the payment is what tells that the shop keeps it.
  expect(await read()).toMatchObject({ orderStatus: 'canceled', transactions: [{ cancellationProtection: true }] });
});

// In the first two cases the shop keeps what was paid ahead, so the order closes as canceled. In
// the third it owes the money back, and the order stays in progress.
test.each([
  ['the customer', 'gus', {}, 'canceled', 'has accepted'],
  ['the team, who finds nobody there', 'elena', { reason: 'customer-absent' }, 'canceled', 'You missed'],
  [
    'the team for reasons of its own, who has still to give the money back',
    'elena',
    {},
    'in-progress',
    'called it off',
  ],
] as const)('a visit is called off by %s', async (_, who, body, orderStatus, heard) => {
  const store = await openStore({ allowCancellationProtection: true, protectionFixedFee: 2 });
  const { save, place, visit, ask, elena, records } = store;
  const { id, services } = JSON.parse((await place({ services: [visit('local')] }, save('4242'))).text);
  const at = `v1/users/me/services/${services[0].id}`;
  // Accepting the visit takes the fee, so each case calls off a visit that is already partly paid.
  await ask(elena, 'PUT', `${at}/scheduled`);
  await ask(store[who], 'PUT', `${at}/canceled`, body);
  expect(records.get('orders', id)).toMatchObject({ orderStatus });
  expect(records.list('messages', `users/${store.gus.id}`).at(-1)?.title).toContain(heard);
});
