/*
 * Tests how a customer's card is saved, charged, replaced and deleted, and how a terminal saves
 * one. openCounter gives each test its helpers: a card number is typed in for a token, the token
 * is saved as a payment method, and that method pays an order. The practice charges are then read
 * back to show whether money moved. Where a refusal is expected the tests use send, which yields
 * the status and text, while ask hands back the parsed answer.
 */
import { openTestRest } from '../rest/testing';

const APPROVED = '4242 4242 4242 4242';
/**
 * Twelve leading digits and four final ones make a full number of sixteen, such as
 * 4000000000000002 for the declined card.
 */
const [DECLINED, POOR, EXPIRED, WRONG_CODE] = ['0002', '9995', '0069', '0127'].map(last4 => `400000000000${last4}`);

async function openCounter() {
  const rest = await openTestRest();
  const { records, owner, cafe, member, ask, send, itemOf, tools } = rest;
  const aisha = member('Aisha');
  const [customer, other] = records.list('customers', owner);
  const me = 'v1/users/me';
  /** What the card page hands to the application. */
  async function type(number?: string, user = aisha) {
    // The token belongs to the user who asked for it, which is why the user can be chosen. Called
    // without a number, it carries just the expiry and the code.
    const { token } = await ask(user, 'POST', 'v1/auth/external-token', { origin: 'card' });
    return tools.practice.cards.take(token, { number, expiry: '08/39', code: '123' }).token;
  }
  const save = async (number: string, more = {}) =>
    ask(aisha, 'POST', `${me}/payment-methods`, { token: await type(number), customerId: customer.id, ...more });
  const cards = async () =>
    (await ask(aisha, 'GET', `${me}/customer-payment-methods?customerId=${customer.id}`)).paymentMethods;
  const order = (requestCustomerId = customer.id) =>
    ask(aisha, 'POST', `${me}/orders`, {
      businessId: cafe.id,
      requestCustomerId,
      products: [itemOf('Butter Croissant', 2)],
    });
  // Without a key the header is left out altogether. The answer comes back unparsed, so a test can
  // check a 402 or 404 as well as a success.
  const charge = ({ id }: { id: number }, paymentMethodId: number, key?: string, more = {}) =>
    send(
      aisha,
      'POST',
      `${me}/orders/${id}/pay-online`,
      { paymentMethodId, tips: [], ...more },
      {
        ...(key && { 'x-tandrel-idempotency-key': key }),
      },
    );
  const charges = () => records.list('practice-charges', 'system');
  return { ...rest, aisha, customer, other, me, type, save, cards, order, charge, charges };
}

test('of a card its brand, last digits and expiry are kept, and its token serves once', async () => {
  const { aisha, member, me, customer, ask, send, type, save, cards, store } = await openCounter();
  const token = await type(APPROVED);
  const sent = { token, customerId: customer.id };
  // Nobody uses what a colleague has typed.
  expect(await send(member('Elena'), 'POST', `${me}/payment-methods`, sent)).toMatchObject({ status: 409 });
  // The same token still works for Aisha, so the refused attempt of her colleague has not used it
  // up. Her own second attempt below is the one that fails.
  const card = await ask(aisha, 'POST', `${me}/payment-methods`, sent);
  expect(card).toMatchObject({ brand: 'visa', last4: '4242', expirationMonth: 8, expirationYear: 2039, default: true });
  expect(await send(aisha, 'POST', `${me}/payment-methods`, sent)).toMatchObject({ status: 409 });

  const second = await save(DECLINED, { default: true });
  expect((await cards()).map((one: any) => [one.last4, one.default])).toEqual([
    ['4242', false],
    ['0002', true],
  ]);
  // Deleting the default card hands the role back to the one that remains.
  await ask(aisha, 'DELETE', `${me}/customer-payment-methods/${second.id}?customerId=${customer.id}`);
  expect(await cards()).toMatchObject([{ last4: '4242', default: true }]);

  const everything = store.prepare('SELECT json FROM records UNION ALL SELECT more FROM opened').pluck().all().join();
  // The last four digits may be stored, so the pattern looks for eight digits of the approved
  // number in a row, with or without a space, and for the declined number in full.
  expect(everything).not.toMatch(/4242 ?4242|4000000000000002/);
});

test('a stored card pays what is due, once for each key, and gets its money back', async () => {
  const { aisha, cafe, member, records, ask, save, order, charge, charges } = await openCounter();
  const card = await save(APPROVED);
  const sale = await order();
  const tips = [{ userId: aisha.id, amount: 1 }];
  const first = JSON.parse((await charge(sale, card.id, 'one', { tips })).text);
  expect(first).toMatchObject({ paymentStatus: 'completed', paid: sale.total + 1 });
  // Repeating the key returns the first result instead of charging again; the single entry in the
  // charges below proves it. A new key is refused because the order is already paid.
  expect(JSON.parse((await charge(sale, card.id, 'one', { tips })).text).paid).toBe(first.paid);
  expect(await charge(sale, card.id, 'two')).toMatchObject({ status: 409 });
  expect(charges()).toMatchObject([{ last4: '4242', amount: sale.total + 1 }]);

  const [payment] = records.list('transactions', null, { orderId: sale.id });
  expect(payment).toMatchObject({ paymentMethod: { last4: '4242' }, tenders: [{ type: 'online' }] });
  // Only 2 of the amount paid go back, so the payment ends as partly refunded and keeps count of
  // the sum.
  await ask(member('Elena'), 'POST', `v1/businesses/${cafe.id}/transactions/${payment.id}/refund`, { amount: 2 });
  expect(records.get('transactions', payment.id)).toMatchObject({ state: 'partial-refunded', refundedAmount: 2 });
});

test.each([
  ['declined', DECLINED, 'The bank has declined the card'],
  ['without money', POOR, 'There is not enough money on the card'],
  ['expired', EXPIRED, 'The card has expired'],
  ['saved with a wrong code', WRONG_CODE, 'The bank asks for the code of the card'],
])('a card that is %s pays nothing', async (_, number, text) => {
  const { save, order, charge, charges, records } = await openCounter();
  const sale = await order();
  // Saving succeeds for each of these cards, and the refusal comes only when the order is charged.
  expect(await charge(sale, (await save(number)).id)).toEqual({ status: 402, text });
  expect([charges(), records.list('transactions', null, { orderId: sale.id })]).toEqual([[], []]);
});

test('a card pays once the bank has its code, and goes on under new numbers', async () => {
  const { aisha, me, ask, save, type, order, charge } = await openCounter();
  // The first card gets only its code and keeps its number; the second gets a whole new number, so
  // its last digits change from 0069 to 4242. Both keep their id, so whatever refers to the card
  // stays valid.
  for (const [number, typed, last4] of [
    [WRONG_CODE, undefined, '0127'],
    [EXPIRED, APPROVED, '4242'],
  ]) {
    const card = await save(number!);
    const completed = await ask(aisha, 'PUT', `${me}/payment-methods/${card.id}`, { token: await type(typed) });
    expect(completed).toMatchObject({ id: card.id, last4 });
    expect(await charge(await order(), card.id)).toMatchObject({ status: 200 });
  }
});

test('neither the card of another customer nor one that was deleted is charged', async () => {
  const { aisha, me, customer, other, ask, save, order, charge, charges } = await openCounter();
  const card = await save(APPROVED);
  // The card is sound and belongs to the first customer, but the order is for the other one, so it
  // counts as not found.
  expect(await charge(await order(other.id), card.id)).toMatchObject({ status: 404 });
  const sale = await order();
  await ask(aisha, 'DELETE', `${me}/customer-payment-methods/${card.id}?customerId=${customer.id}`);
  expect(await charge(sale, card.id)).toMatchObject({ status: 404 });
  expect(charges()).toEqual([]);
});

test('an order is paid with the card that was chosen for it, and with nobody else’s', async () => {
  const { aisha, me, records, owner, other, ask, send, save, order, charges } = await openCounter();
  const card = await save(APPROVED);
  // Inserted straight into the records, because the save helper stores cards for the first
  // customer only.
  const foreign = records.insert('payment-methods', owner, { customerId: other.id, last4: '4242' });
  const sale = await order();
  const choose = (paymentMethodId: number) =>
    send(aisha, 'POST', `${me}/orders/${sale.id}/payment-method`, { paymentAcceptType: 'online', paymentMethodId });
  expect(await choose(foreign.id)).toMatchObject({ status: 404 });
  expect(JSON.parse((await choose(card.id)).text)).toMatchObject({ paymentMethod: { last4: '4242' } });
  // No card is named here: the charge has to find the one chosen for the order. Once that is paid,
  // choosing again is refused.
  await ask(aisha, 'POST', `${me}/orders/${sale.id}/pay-online`, { tips: [] });
  expect(charges()).toMatchObject([{ card: card.id }]);
  expect(await choose(card.id)).toMatchObject({ status: 409 });
});

test.each([
  ['card', 'paid', 1],
  ['decline', 'failed', 0],
  ['cancel', 'canceled', 0],
] as const)('a terminal on which somebody presses "%s" ends the saving as %s', async (key, status, count) => {
  const { aisha, me, customer, ask, cards, documents, tools } = await openCounter();
  const { terminals } = await ask(aisha, 'GET', `${me}/customer-terminals?customerId=${customer.id}`);
  expect(terminals).toEqual([{ id: expect.any(Number), name: 'Counter' }]);
  const start = `${me}/customer-terminals/save-card?customerId=${customer.id}`;
  const { id } = await ask(aisha, 'POST', start, { terminalId: terminals[0].id });
  const stateNow = () => documents.get(`paymentRequests/${id}`).document.data?.status;
  expect(stateNow()).toBe('pending');
  tools.practice.terminals.at('SIM-SUNMI-1').press(key);
  // The outcome of the key press is not awaited by the press itself, so the test gives it a moment
  // before reading the status and the saved cards.
  await new Promise(resolve => setTimeout(resolve, 20));
  expect([stateNow(), (await cards()).length]).toEqual([status, count]);
});
