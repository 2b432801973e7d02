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
  expect(await ask()).toBe('unknown');
  till.script({ history: 'honest' });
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
  expect(await ask()).toBe('cancelled');
  till.script({ answer: 'declined' });
  await till.pay(order).catch(() => {});
  expect(await ask()).toBe('cancelled');
});
