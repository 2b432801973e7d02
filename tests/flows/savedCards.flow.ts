/*
 * Takes a customer's card over the telephone, pays a membership and a sale with it, and deletes
 * it. It is one long flow because the later steps need the card that the first ones save. In
 * between, the answer to a payment is dropped on its way back, and a counter tells how often the
 * payment was really sent.
 */
import assert from 'node:assert/strict';
import type { Device } from './Device';
import { flow } from './harness';

const MEMBER = 'subscription-subscriber-summary';
const STORED = 'service-payment-action-stored-card';

/** The steps of somebody who takes a card over the telephone. */
const at = (device: Device) => ({
  async findBianca() {
    await device.show('customer_manager');
    await device.press('customer-manager-search');
    await device.type('customer-picker-input', 'Bianca Russo');
    // `nth(1)` is the second result. Once it is gone, the search has narrowed the list to one
    // customer, and the click cannot hit a list that is still changing.
    await device.at('customer-picker-customer').nth(1).waitFor({ state: 'detached' });
    await device.at('customer-picker-customer').filter({ hasText: 'Bianca Russo' }).click();
    await device.at('customer-summary-add-card').waitFor();
  },
  async typeCard(number: string) {
    // The fields for the card are inside an iframe, where locators of the page do not reach, while
    // the button that saves is outside of it.
    const page = device.page.frameLocator('iframe');
    await page.locator('[name=number]').fill(number);
    await page.locator('[name=expiry]').fill('0839');
    await page.locator('[name=code]').fill('123');
    await device.press('credit-card-detail-save');
  },
});

flow('a saved card pays a membership, and then a sale once though the answer is lost', async house => {
  const tablet = await house.open({ as: 'Denise', on: 'tablet' });
  const desk = at(tablet);
  await desk.findBianca();
  await tablet.press('customer-summary-add-card');
  await tablet.role('button', 'Type the card').click();
  await desk.typeCard('4242424242424242');
  await tablet.role('button', /Visa ending in 4242/).waitFor();

  // Her membership is due. Else she would pay for it with her next wash.
  await tablet.show('subscription_subscriber_list');
  await tablet.page.getByText('Bianca Russo').filter({ visible: true }).click();
  await tablet.press(`${MEMBER}-update-payment-method`);
  await tablet.press('payment-method-selector-card');
  await tablet.press('dialog-positive');
  // The order appears once the membership is paid, so the sale below does not start too early.
  await tablet.at(`${MEMBER}-order`).waitFor();

  await desk.findBianca();
  await tablet.press('customer-summary-add');
  await tablet.pick('Quick Wash');
  await tablet.press('order-sale-control-15');
  // The bank has paid, and nobody hears of it.
  let charged = 0;
  await tablet.page.route('**/requests/*', route => route.abort());
  await tablet.page.route('**/pay-online*', async route => {
    // The request goes through first and only its answer is withheld. The counter rises after the
    // fetch, so it counts payments that got an answer from the service.
    await route.fetch();
    charged++;
    await route.abort();
  });
  await tablet.press(STORED);
  await tablet.press('dialog-positive');
  await tablet.press('dialog-negative');
  // Only the `requests` calls work again. The route for `pay-online` stays, so a second payment
  // would fail and also raise the counter to 2.
  await tablet.page.unroute('**/requests/*');
  // Pressing the same button again has to end in success without another payment, as the till can
  // now learn what became of the first.
  await tablet.press(STORED);
  await tablet.press('action-result-button');
  await tablet.at('order-sale-type-plate').waitFor();
  assert.equal(charged, 1);

  await desk.findBianca();
  await tablet.press('customer-summary-card');
  await tablet.role('button', 'Delete').click();
  await tablet.press('dialog-positive');
  await tablet.sees('No saved card yet');
});
