/*
 * Runs the simple till of a small shop in Spain, from an account and its registration to sales,
 * invoices, waiting sales and refunds. The flows start with `openSimpleTill`, type amounts key by
 * key in cents, and check the result on three sides: the screen, the orders in the cloud and the
 * paper in the simulated printer. Amounts on screen and paper have a decimal comma, while the
 * cloud gives plain numbers. Where the cloud is cut off, it has to happen before the charge, so
 * that the sale is made without it.
 */
import assert from 'node:assert/strict';
import { TILL } from './cardTill';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

/** The barber's terminal, as small as they are. */
const openSimpleTill = async (house: House, device?: object) => {
  const till = await house.open({ as: 'Iker', on: 'small', device });
  await till.show('device_mode_settings', {});
  await till.page.getByText('Simple till').filter({ visible: true }).click();
  await till.press('dialog-positive');
  // The change of mode leads to another screen, and the helpers below need its buttons.
  await till.at('lite-sales-charge').waitFor();
  return till;
};

const type = async (till: Device, keys: string) => {
  // Keys are found by their exact name, so that a digit does not also match a longer label that
  // contains it. The pad has no use for a comma: '1210' stands for 12,10.
  for (const key of keys)
    await till.page.getByRole('button', { name: key, exact: true }).filter({ visible: true }).click();
};

const openAmount = (till: Device) => till.page.getByText('Other amount').filter({ visible: true }).first().click();
const addAmount = async (till: Device, keys: string) => {
  await openAmount(till);
  await type(till, keys);
  await till.press('lite-pay-button-press');
};
const costs = (till: Device, total: string) => till.at('lite-sales-total').filter({ hasText: total }).waitFor();

/** What the printer beside the till has on its last paper. */
const reads = async (till: Device, paper: RegExp) => {
  // The simulator is opened with its tab and closed with the same tab at the end, so that the till
  // is free for the next press.
  await till.press('simulator-tab');
  await till.press('simulator-printers');
  await till.press('simulator-counter');
  await till.role('img', paper).waitFor();
  await till.press('simulator-tab');
};

/** Both are seen at once, without a scroll. */
async function seesTogether(till: Device, ids: string[]) {
  // The viewport is taken as given, since the tills here are opened at a fixed size.
  const { height } = till.page.viewportSize()!;
  for (const id of ids) {
    const box = await till.at(id).first().boundingBox();
    // An element that is not visible has no box and fails as well. Only top and bottom are
    // compared, so something cut off at the side would pass.
    assert.ok(box && box.y >= 0 && box.y + box.height <= height, `${id} is cut off`);
  }
}

flow('a barber charges an amount at the simple till, gives change and prints the invoice', async house => {
  const till = await openSimpleTill(house);
  await till.page.getByText('Corte clásico').filter({ visible: true }).click();
  await costs(till, '16,00');
  await addAmount(till, '1210');
  // 16,00 for the cut and 12,10 typed by hand.
  await costs(till, '28,10');
  await seesTogether(till, ['lite-sales-total', 'lite-sales-charge']);
  await till.press('lite-sales-charge');
  await till.press('lite-charge-cash');
  // 50,00 handed over for 28,10 leaves 21,90 of change.
  await type(till, '5000');
  await till.at('lite-charge-change').filter({ hasText: '21,90' }).waitFor();
  await till.press('lite-charge-confirm');
  await till.at('lite-result-code').waitFor();
  await till.press('dialog-positive');
  // The gaps in the pattern run across line breaks, so the parts may stand far apart but must come
  // in this order.
  await reads(till, /QR tributario:[\s\S]*Simplified invoice[\s\S]*T-\d{6}[\s\S]*Corte[\s\S]*28,10/);
  await till.press('lite-result-new-sale');
  await costs(till, '0,00');
  // The first order of the list is taken as the latest sale.
  const [sold] = await house.ordersOf('Iker');
  assert.deepEqual([sold.total, sold.paid, sold.paymentStatus], [28.1, 28.1, 'completed']);
});

flow('a barber is asked where a company is before it gets an invoice', async house => {
  // This sale serves only to learn the id of the business, under which the customer is then
  // created.
  const { businessId } = await house.sell('Iker', 'Cera mate');
  // Made without an address on purpose, since that is what the till has to ask for.
  const company = { fullName: 'Teatro Lumbre', taxId: 'B12345674', type: 'business' };
  await house.ask('Iker', 'POST', 'CUSTOMER_BUSINESS_CREATE', { businessId }, company);
  const till = await openSimpleTill(house);
  await till.page.getByText('Corte clásico').filter({ visible: true }).click();
  await till.press('lite-sales-customer');
  await till.type('order-customer-search-input', 'Lumbre');
  await till.at('order-customer-customer').filter({ hasText: 'Teatro Lumbre' }).click();
  await till.press('lite-sales-map-marker-outline');
  await till.type('customer-address-firstLine', 'Calle Mayor 1');
  await till.press('customer-address-save');
  // The marker goes away once the address is saved, so nothing is left to ask before charging.
  await till.at('lite-sales-map-marker-outline').waitFor({ state: 'hidden' });
  await till.press('lite-sales-charge');
  // No way of paying is chosen here, so the one already selected is confirmed.
  await till.press('lite-charge-confirm');
  await till.press('dialog-positive');
  await reads(till, /Teatro Lumbre[\s\S]*B12345674[\s\S]*Calle Mayor 1[\s\S]*Corte/);
});

flow('a sale without a network is kept, and sent once when it is back', async house => {
  const till = await openSimpleTill(house);
  // Counted beforehand, because orders may already exist and only the difference shows whether the
  // sale was sent once.
  const before = (await house.ordersOf('Iker')).length;
  await till.page.getByText('Corte clásico').filter({ visible: true }).click();
  await costs(till, '16,00');
  // Cut only when the price is already on the screen, so that just the charge and what follows
  // have to work without the cloud.
  await till.loseCloud();
  await till.press('lite-sales-charge');
  await till.press('lite-charge-cash');
  await till.press('lite-charge-confirm');
  await till.sees('The sale is saved');
  await till.press('lite-result-new-sale');
  await till.sees('Sales that wait for the network: 1');
  // Started anew while still cut off: the waiting sale has to survive outside the running page.
  await till.start();
  await till.at('lite-sales-charge').waitFor();
  await till.sees('Sales that wait for the network: 1');
  await till.comeOnline();
  await till.page.getByText('Sales that wait for the network: 1').waitFor({ state: 'hidden' });
  const orders = await house.ordersOf('Iker');
  // One more than before: neither the restart nor the return of the network sent it twice.
  assert.equal(orders.length, before + 1);
  assert.deepEqual([orders[0].total, orders[0].paymentStatus], [16, 'completed']);
  // Its customer was told that the ticket follows.
  await reads(till, /QR tributario:[\s\S]*Simplified invoice[\s\S]*TOTAL +16,00/);
});

flow('whoever signs out of the simple till comes back to it, and can leave it', async house => {
  const till = await openSimpleTill(house, TILL);
  await till.press('lite-sales-open-settings');
  await till.press('lite-settings-logout');
  await till.press('dialog-positive');
  // The account is asked for in two steps, first the email and then the password.
  const { email, password } = house.keysOf('Iker');
  await till.type('lite-login-email', email);
  await till.press('lite-login-press');
  await till.type('lite-login-password', password);
  await till.page.keyboard.press('Enter');
  // The settings of the simple till are there right after signing in, so the mode belongs to the
  // device and outlasts the account's session.
  await till.press('lite-sales-open-settings');
  await till.press('lite-settings-exit-mode');
  await till.press('dialog-positive');
  await till.at(/^home/).first().waitFor();
});

flow('a florist makes an account at a simple till, registers her shop with the tax office, and sells', async house => {
  const till = await openSimpleTill(house);
  await till.press('lite-sales-open-settings');
  await till.press('lite-settings-logout');
  await till.press('dialog-positive');
  // Granted before the address is asked for, so that no browser prompt stands in the way.
  await till.context.grantPermissions(['geolocation']);
  await till.press('lite-login-signup');
  await house.signUp(till, { email: 'lola@flores.example', digits: '612000003' });
  await till.press('lite-onboarding-press');
  await till.type('personal-information-firstName', 'Lola');
  await till.type('personal-information-lastName', 'Vera');
  await till.press('personal-information-save');
  await till.type('business-information-name', 'Flores Lola');
  await till.press('business-information-save');
  await till.type('business-address-firstLine', 'Calle Mayor 1');
  await till.type('business-address-city', 'Madrid');
  await till.press('business-address-continue');
  await till.press('business-address-confirm');

  await till.press('lite-onboarding-control-3');
  await till.press('lite-onboarding-press');
  await till.at('lite-onboarding-fiscal-address').filter({ hasText: 'Calle Mayor 1' }).waitFor();
  await till.press('lite-onboarding-press');
  // Whoever goes away comes back to the same step.
  await till.at('lite-onboarding-open').waitFor();
  // The restart falls in the middle of the registration, and the press below works only if the
  // same step is shown again.
  await till.start();
  // The certificate is handled on a page of its own, which opens with the press, so the wait for
  // it has to begin earlier.
  const opened = till.context.waitForEvent('page');
  await till.press('lite-onboarding-open');
  const page = await opened;
  await page.getByRole('button', { name: 'Use a practice certificate' }).click();
  // Closing the page before this message could break off the saving.
  await page.getByText('The certificate is saved').waitFor();
  await page.close();
  await till.press('lite-onboarding-control-8');
  await till.press('lite-onboarding-press');
  // These letters come back on the first invoice as FL-000001.
  await till.at('lite-onboarding-input-9').first().fill('FL');
  await till.press('lite-onboarding-press');
  await till.sees('You can sell now');
  await till.press('lite-onboarding-press');

  await openAmount(till);
  await till.role('radio', '10%').click();
  await type(till, '1210');
  await till.press('lite-pay-button-press');
  // The total stays at 12,10 with 10% chosen, so a typed amount already contains its tax: 11,00
  // and 1,10.
  await costs(till, '12,10');
  await till.press('lite-sales-charge');
  await till.press('lite-charge-confirm');
  await till.at('lite-result-code').waitFor();
  await till.press('dialog-positive');
  await reads(till, /QR tributario:[\s\S]*Flores Lola[\s\S]*NIF 89890001K[\s\S]*FL-000001[\s\S]*TOTAL +12,10/);

  await till.press('lite-result-new-sale');
  await till.press('lite-sales-open-settings');
  await till.press('lite-settings-item-service-categories');
  await till.press('item-service-categories-empty-add');
  await till.press('item-service-categories-ways-option-1');
  // One text makes both: the first line becomes the category, the second an item with its price at
  // the end.
  await till.type('item-service-categories-text-input', 'Flores\nRosa roja 3,50');
  await till.press('item-service-categories-text-confirm');
  // Flowers have the reduced VAT, in place of the usual one.
  await till.press('item-service-categories-Flores');
  await till.press('lite-products-item');
  await till
    .at(/^lite-product-detail-tax-/)
    .nth(1)
    .click();
  await till.press('lite-product-detail-save');
  await till.press('lite-products-back');
  await till.press('item-service-categories-back');
  await till.press('lite-settings-back');
  await till.page.getByText('Rosa roja').filter({ visible: true }).click();
  await costs(till, '3,50');
  await till.press('lite-sales-charge');
  await till.press('lite-charge-card');
  // The till charges no card here; it tells her the amount to enter on her own terminal, and she
  // confirms afterwards.
  await till.sees(/3,50.*on your card terminal/);
  await till.press('lite-charge-confirm');
  await till.at('lite-result-code').waitFor();
  await till.press('dialog-positive');
  // The 10% beside the rose shows that the tax chosen for the product has replaced the usual one.
  await reads(till, /Rosa roja +10%[\s\S]*TOTAL +3,50[\s\S]*Card/);
  // Her next bunch is taxed as the last one.
  await till.press('lite-result-new-sale');
  await openAmount(till);
  await till.page.getByRole('radio', { name: '10%', checked: true }).waitFor();
});

flow('whoever gives a refused sale back reads what goes back in cash, and what on her own terminal', async house => {
  const till = await openSimpleTill(house);
  await till.page.getByText('Corte clásico').filter({ visible: true }).click();
  await costs(till, '16,00');
  await till.loseCloud();
  await till.press('lite-sales-charge');
  await till.press('lite-charge-both');
  // The 6,00 typed here are the cash part, which leaves 10,00 of the 16,00 for the card.
  await type(till, '600');
  await till.press('lite-charge-confirm');
  await till.press('lite-result-new-sale');
  // The item loses its taxes while the sale still waits, so the two no longer agree when it is
  // sent. This has to come before the cloud is back, or the sale could go through unrefused.
  house.editItem('Corte clásico', { itemTaxIds: [] });
  await till.regainCloud();
  await till.start();
  await till.press('refused-sale-other');
  await till.role('button', /Give.*10,00.*back/).click();
  // Both parts return the way they came, and the card part is hers to give back by hand.
  await till.sees(/10,00.*on your own terminal.*6,00.*in cash/);
  await till.press('dialog-positive');
  await till.at('refused-sale').waitFor({ state: 'hidden' });
});

flow('whoever gives goods back that were paid in two ways is led from the card to the cash', async house => {
  const till = await openSimpleTill(house);
  await till.page.getByText('Corte clásico').filter({ visible: true }).click();
  await costs(till, '16,00');
  await till.press('lite-sales-charge');
  await till.press('lite-charge-both');
  await type(till, '600');
  await till.press('lite-charge-confirm');
  await till.at('lite-result-code').waitFor();
  // The other answer to the question that elsewhere comes before the printed paper; none is read
  // in this flow.
  await till.press('dialog-negative');
  // The refund starts from the full order page, which needs the id of the sale just made.
  const [{ id: orderId }] = await house.ordersOf('Iker');
  await till.show('order_detail', { orderId });
  await till.press('order-detail-menu');
  await till.role('button', 'Refund items').click();
  await till.press('refund-select-products-all');
  await till.press('refund-select-products-continue');
  await till.press('refund-by-item-continue');
  await till.press('refund-method-card');
  await till.press('refund-amount-confirm');
  // All goods are selected, worth 16,00, yet the card takes back no more than the 10,00 it paid.
  await till.at('action-result-figure').filter({ hasText: '10,00' }).waitFor();
  await till.press('action-result-button');
  // 16,00 − 10,00 = 6,00 is still to be returned, so the refund is not over after the card.
  await till.at('refund-method-outstanding').filter({ hasText: '6,00' }).waitFor();
});
