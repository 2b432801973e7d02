/** @jest-environment node */

import { openTestTill, type TestTill } from '@/features/payments/testing';
import type { Order } from '@/models/orders/Order';

let box: Awaited<ReturnType<typeof openTestTill>>;
let till: TestTill;
beforeAll(async () => {
  box = await openTestTill();
});
beforeEach(async () => {
  till = await box.startNew();
});
afterAll(() => box.close());

/** The sale's own modules, which belong to the application that runs now. */
async function asking(order: Order) {
  // The modules are loaded inside the function, after beforeEach has started a till, so that they
  // share that till's PaymentManager.
  const { findEnd } = await import('./cardSale');
  const { payingOrder } = await import('./cardPurpose');
  return async () => (await findEnd(payingOrder({ order, skippedTotal: 0 }))).name;
}

test('whoever asks while the till asks by itself hears that the card was charged, and so does whoever asks later', async () => {
  const order = await till.order();
  const ask = await asking(order);
  till.script({ answer: 'nothing' });
  await till.pay(order).catch(() => {});
  till.script({ history: 'failing' });
  // With the history failing, findEnd can tell neither that the card was charged nor that it was
  // not, so it must not answer 'cancelled'.
  expect(await ask()).toBe('unknown');
  till.script({ history: 'honest' });
  // An ask that finds nothing open any more does not get its 'found' from settleCharges: findEnd
  // falls back to wasCharged and reloads the order.
  expect(await Promise.all([ask(), ask()])).toEqual(['found', 'found']);
  expect(await ask()).toBe('found');
});

test('that a card was not charged is said once the terminal or a person has said so', async () => {
  const order = await till.order();
  const ask = await asking(order);
  // Nothing is open, and nobody has said why.
  expect(await ask()).toBe('unknown');
  till.script({ answer: 'nothing', charges: false });
  await till.pay(order).catch(() => {});
  expect(await ask()).toBe('missing');
  await till.payments.setAsidePendingSales({ orderId: order.id });
  // This needs wasCharged to be exactly false; any other falsy value would give 'unknown', as at
  // the start of this test.
  expect(await ask()).toBe('cancelled');
  till.script({ answer: 'declined' });
  await till.pay(order).catch(() => {});
  expect(await ask()).toBe('cancelled');
});

test('a surcharge is taken from the card once, and the cloud hears of it, also when the terminal could not say so', async () => {
  const order = await till.order();
  const { CardSale, findEnd } = await import('./cardSale');
  const { payingOrder } = await import('./cardPurpose');
  const { Currency } = await import('@/models/places/Currency');
  const owner = `businesses/${till.app.getBusiness()!.id!}` as const;
  // A rate of 10 means ten percent here: 0.2 on a sale of 2, and 0.34 on one of 3.4.
  box.records.insert('surcharge-settings', owner, { enabled: true, rate: 10, fixed: 0 });
  const host = {
    show() {},
    chooseCardKind: async () => 'credit' as const,
    choose: async () => null,
    sign: async () => null,
  };
  // Each payment needs a new CardSale, because the reference is generated once per instance and
  // identifies the charge in the terminal's history.
  const pay = (value: number) =>
    new CardSale(
      { order, pending: 5.4, currency: Currency.USD, supportedTypes: [], skippedTotal: 0, tips: [] },
      value,
      host,
    ).run();
  // The 2.2 is the amount of 2 with its surcharge of 0.2, while rest compares only the amounts
  // without surcharge: 2 - 2 = 0.
  expect(await pay(2)).toMatchObject({ name: 'paid', approved: 2.2, rest: 0 });
  till.script({ answer: 'nothing' });
  // Without an answer from the terminal, the sale looks up its own reference through findEnd, so
  // it ends as 'found' and not as 'paid'.
  expect(await pay(3.4)).toMatchObject({ name: 'found' });
  expect(await findEnd(payingOrder({ order, skippedTotal: 0 }))).toMatchObject({
    order: { paymentStatus: 'completed' },
  });
  const { ledger } = await till.terminal.state();
  expect(ledger.map(entry => [entry.approvedAmount, entry.approvedSurcharge])).toEqual([
    [3.4, 0.34],
    [2, 0.2],
  ]);
  // The amounts 2 and 3.4 make 5.4, and the surcharges 0.2 and 0.34 make 0.54, together 5.94.
  expect(await till.reload(order)).toMatchObject({ total: 5.94, paid: 5.94, surcharge: 0.54 });
});
