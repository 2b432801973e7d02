import assert from 'node:assert/strict';
import type { Route } from 'playwright-core';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

const SAVING = /\/orders(\/\d+)?\?hydrate/;
const PAYING = /\/pay-cash\?/;
const screen = (name: string) => `service-payment-action-${name}`;

/** Sells bread for $9.18 and stands at its payment. */
async function sell(device: Device) {
  const picker = 'order-sale-search-completed';
  await device.type(`${picker}-search-input`, 'Sourdough Loaf');
  await device.page.waitForTimeout(250);
  await device.page.getByText('Sourdough Loaf', { exact: true }).filter({ visible: true }).click();
  const saved = device.page.waitForResponse(one => SAVING.test(one.url()) && one.request().method() === 'POST');
  await device.press('order-sale-control-15');
  await owes(device, '$9.18');
  return (await saved).json();
}

const owes = (device: Device, amount: string) => device.at(screen('pending')).filter({ hasText: amount }).waitFor();
const gives = (device: Device, change: string) =>
  device.at('action-result-figure').filter({ hasText: change }).waitFor();

/** The payments of an order as the cloud keeps them: what each was, and the change that went back. */
async function paymentsOf(house: House, orderId: number) {
  const { transactions } = await house.ask('Elena', 'GET', 'ORDER_TRANSACTIONS', { userId: 'me', orderId });
  return transactions.map(({ amount, change }: { amount: number; change: number }) => [amount, change]);
}

flow('Bread is paid with a note, or with several, and the next customer is served at once', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  const first = await sell(tablet);
  await tablet.press(screen('cash-2'));
  await gives(tablet, '$10.82');
  assert.deepEqual(await paymentsOf(house, first.id), [[9.18, 10.82]]);
  await tablet.press('action-result-button');

  const second = await sell(tablet);
  for (const note of ['5', '10']) {
    await tablet.press(screen('cash-other'));
    await tablet.press(screen(`set-tender-note-${note}`));
    await tablet.press(screen('set-tender-continue'));
    if (note === '5') await owes(tablet, '$4.18');
  }
  await tablet.press(screen('set-tender-change-continue'));
  await gives(tablet, '$5.82');
  assert.deepEqual(await paymentsOf(house, second.id), [[9.18, 5.82]]);
});

flow('A payment whose answer is lost counts once, whatever is pressed next', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  const { page } = tablet;
  const lose = async (route: Route) => {
    if (PAYING.test(route.request().url())) await route.fetch();
    await route.abort();
  };

  // Only the answer is lost: the order tells that the payment has counted.
  const first = await sell(tablet);
  await page.route(PAYING, lose);
  await tablet.press(screen('cash-2'));
  await gives(tablet, '$10.82');
  assert.deepEqual(await paymentsOf(house, first.id), [[9.18, 10.82]]);
  await tablet.press('action-result-button');

  // Nothing comes through, so nobody says that it was paid.
  const second = await sell(tablet);
  await page.route('**/v1/**', lose);
  await tablet.press(screen('cash-2'));
  await tablet.press('dialog-positive');
  await tablet.press(screen('submit'));
  await tablet.press('dialog-positive');
  assert.equal(await tablet.at('action-result').count(), 0);
  await page.unrouteAll();
  await tablet.press(screen('tender-remove'));
  await tablet.press(screen('cash-exact'));
  await gives(tablet, '$10.82');
  assert.deepEqual(await paymentsOf(house, second.id), [[9.18, 10.82]]);
});

flow('Two friends pay their halves one after the other', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  const order = await sell(tablet);
  const half = { cardAmount: 4.59, cashAmount: 4.59, ebtAccountType: null };
  await house.ask(
    'Elena',
    'POST',
    'ORDER_SPLIT_PAYMENT_AMOUNT',
    { userId: 'me' },
    { orderId: order.id, amounts: [half] },
  );
  await tablet.press(screen('back'));
  await tablet.show('service_payment_action', { orderSerialized: { payload: JSON.stringify(order) } });

  await owes(tablet, '$4.59');
  await tablet.press(screen('cash-1'));
  await gives(tablet, '$0.41');
  await tablet.press('action-result-button');
  await owes(tablet, '$4.59');
  await tablet.press(screen('cash-exact'));
  await tablet.press('action-result-close');
  await tablet.at('home').waitFor();
  assert.deepEqual(await paymentsOf(house, order.id), [
    [4.59, 0.41],
    [4.59, 0],
  ]);
});
