/*
 * Checks what a kiosk keeps and forgets between two customers, and how a shop with a guided flow
 * leads through its questions. Both flows begin with `openKiosk`, which turns a tablet into a
 * workstation the shop has already set up, and does so after locking the settings if a passcode is
 * given. The first flow then runs on the page's clock, so that a visit of three minutes passes at
 * once.
 */
import type { House } from './House';
import { flow } from './harness';

const VISIT_MS = 180_000;
const PASSCODE = 'harbor window 12';

/** Somebody of the team turns a device into the kiosk that the shop has set up, and may lock its settings before. */
async function openKiosk(house: House, member: string, name: string, passcode?: string) {
  const kiosk = await house.open({ as: member, on: 'tablet' });
  if (passcode) {
    await kiosk.openSetting('devices', 'device_mode');
    await kiosk.press('device-mode-passcode');
    await kiosk.type('passcode-input', passcode);
    await kiosk.press('passcode-confirm');
    await kiosk.sees('Change the passcode');
    await kiosk.start();
  }
  await kiosk.openSetting('devices', 'devices');
  // The name is used as a pattern, so a part of the button's label is enough, but characters with
  // a meaning in regular expressions would have to be escaped.
  await kiosk.role('button', new RegExp(name)).click();
  await kiosk.press('workstation-detail-menu');
  await kiosk.role('button', 'Use this device for it').click();
  // Only a device without a passcode gives this warning; the dialog is confirmed in either case.
  if (!passcode) await kiosk.sees(/there is no passcode/);
  await kiosk.press('dialog-positive');
  await kiosk.at('customer-kiosk-main-screen').waitFor();
  return kiosk;
}

flow('Nothing of a customer who leaves a kiosk is left for the next one', async house => {
  const kiosk = await openKiosk(house, 'Elena', 'By the Window', PASSCODE);
  await kiosk.page.clock.install();
  await kiosk.press('customer-kiosk-main-screen');
  await kiosk.press('customer-kiosk-order-type-language-es');
  await kiosk.press('customer-kiosk-order-type-take-out');
  await kiosk.sees('¿Cómo te llamas?');
  await kiosk.type('customer-kiosk-name-field', 'Zoe');
  await kiosk.press('customer-kiosk-name-continue');
  await kiosk.sees('¡Hola, Zoe!');
  await kiosk.press('kiosk-welcome-start');
  await kiosk.at('customer-kiosk-name-field').waitFor({ state: 'hidden' });

  // She thinks for long, and then she has gone.
  await kiosk.page.clock.runFor(VISIT_MS - 20_000);
  // 160 of the 180 seconds have passed, so the question is up and the visit not yet over.
  await kiosk.press('kiosk-still-there-stay');
  // After her answer another 181 seconds go by, one more than a whole visit, so it has to end even
  // if her time began anew.
  await kiosk.page.clock.runFor(VISIT_MS + 1_000);
  await kiosk.sees('Touch to order');

  // Without a network nobody begins an order in vain.
  await kiosk.network(false);
  await kiosk.sees('Please order at the counter.');
  await kiosk.network(true);
  // However long the kiosk takes to notice the network, its clock is moved on in steps of a second
  // until it invites again.
  while (!(await kiosk.page.getByText('Touch to order').isVisible())) await kiosk.page.clock.runFor(1_000);

  await kiosk.press('customer-kiosk-main-screen');
  await kiosk.press('customer-kiosk-order-type-dine-in');
  // The question is in English again, although the customer before had chosen Spanish.
  await kiosk.sees('What’s your name?');
  await kiosk.at('customer-kiosk-name-field').and(kiosk.page.locator('[value=""]')).waitFor();
  // Two steps back, one from the name and one from the order type, lead to the start screen.
  await kiosk.page.goBack();
  await kiosk.page.goBack();

  // The settings are for whoever knows the passcode.
  await kiosk.press('customer-kiosk-main-settings');
  await kiosk.at('passcode-input').waitFor();
  await kiosk.page.keyboard.press('Escape');
  await kiosk.sees('Touch to order');
});

flow('A car wash leads its customers from one question to the next', async house => {
  const kiosk = await openKiosk(house, 'Denise', 'Entrance');
  // Finds a card by a part of its text, whichever question it belongs to.
  const card = (name: string) => kiosk.at('customer-kiosk-flow-step-card').filter({ hasText: name });
  await kiosk.press('customer-kiosk-main-screen');
  await card('Quick Wash').click();
  await kiosk.sees('Anything else?');
  // She would rather have the better one after all.
  await kiosk.press('customer-kiosk-flow-step-back');
  await card('The Works').click();
  await card('Air Freshener').click();
  await card('Cold Water').click();
  await card('Air Freshener').click();
  await kiosk.press('customer-kiosk-flow-step-flow-button-press-2');
  // 28 × 0.06 = 1.68 of tax.
  await kiosk.at('kiosk-cart-total').getByText('$29.68').waitFor(); // $28 and the tax
  await kiosk.press('kiosk-cart-counter');
  await kiosk.press('order-sending-done');
  await kiosk.sees('Touch to order');
});
