/*
 * Covers a shop's public page, the deletion of an account and the payment ahead for a visit. The
 * first flow changes things on the shop's side and reloads the page opened from the shared link to
 * see them arrive. The two deletion flows show when an account goes and when it has to stay. The
 * last one follows a booking between the customer's device and the till, where the amount set by
 * the shop returns in what the customer reads.
 */
import type { Page } from 'playwright-core';
import type { Device } from './Device';
import { flow } from './harness';
import { swipe, typeCard } from './orderOnline';

/** Opens the page behind the code as a customer's telephone does, without the application. */
async function readCode(device: Device): Promise<Page> {
  await device.press('presence-manager-control-1');
  const link = await device.at('presence-share-link').textContent();
  // A second page in the same browser context: the phone's own page stays where it was, with the
  // link still on display.
  const page = await device.context.newPage();
  await page.goto(link!);
  return page;
}

flow('The page behind the printed code shows what the shop has set, and nothing that is switched off', async house => {
  const phone = await house.open({ as: 'Elena' });
  await phone.openSetting('ecommerce_online_ordering', 'presence');
  await phone.press('presence-manager-add-button');
  await phone.type('presence-button-label', 'Write to us');
  await phone.type('presence-button-url', 'hello@harbor.example');
  await phone.press('presence-button-save');
  // What was typed is a bare e-mail address; the application has to make a mailto link of it
  // before a button can open it.
  await phone.sees('mailto:hello@harbor.example');

  const page = await readCode(phone);
  await page.getByRole('link', { name: 'Write to us' }).waitFor();
  await page.getByRole('heading', { name: 'Espresso', exact: true }).waitFor();
  // The price is changed past the screens while the page is already open, so $3.33 after the
  // reload shows that the page follows the present catalog.
  house.editItem('Espresso', { price: 3.33 });
  await page.reload();
  await page.getByText('$3.33').waitFor();

  // readCode has left the link open on the phone; it is closed before the switch is pressed.
  await phone.page.keyboard.press('Escape');
  await phone.press('presence-manager-catalogEnabled');
  // The switch has to be off and no longer busy. A reload while the change is still under way
  // could show the catalog once more.
  await phone.page
    .locator('[data-testid=presence-manager-catalogEnabled][aria-checked=false]:not([aria-busy=true])')
    .waitFor();
  await page.reload();
  // The link is awaited first, so that the page is known to be drawn when Espresso is counted. On
  // a blank page the count would be zero as well.
  await page.getByRole('link', { name: 'Write to us' }).waitFor();
  if (await page.getByText('Espresso').count()) throw new Error('The catalog is still there.');
});

flow(
  'Whoever has deleted her account can begin anew with the same e-mail, and finds nothing of the old one',
  async house => {
    const { email } = house.keysOf('Aisha');
    const phone = await house.open({ as: 'Aisha' });
    await phone.openSetting('account', 'delete_account');
    // A wrong e-mail gets as far as the confirmation and is refused only after it. The second
    // press of dialog-positive closes that message, and the form can then be filled in again.
    await phone.type('delete-account-email', 'somebody@else.example');
    await phone.press('delete-account-continue');
    await phone.press('dialog-positive');
    await phone.sees('This is not the e-mail of your account');
    await phone.press('dialog-positive');
    await phone.type('delete-account-email', email);
    await phone.press('delete-account-continue');
    await phone.press('dialog-positive');
    await phone.at('onboarding-welcome-start').waitFor();

    await house.register(phone, { email, digits: '600000177', name: ['Aisha', 'Khan'] });
    const { businessUsers } = await house.ask('Aisha', 'GET', 'USER_BUSINESS_USERS', { userId: 'me' });
    // The new account has the same e-mail as the old one, so a business in this list would mean
    // that the old job had come along.
    if (businessUsers.length) throw new Error('She still works at the café.');
  },
);

flow('Nobody deletes her account while a paid sale still waits on the device', async house => {
  const till = await house.open({ as: 'Marcus', on: 'tablet' });
  await till.press('home-sale');
  await till.pick('Oat Cookie');
  await till.at('order-sale-total-amount').filter({ hasText: '$3.51' }).waitFor();
  // From here on the sale cannot reach the server. It is paid in cash all the same, and the notice
  // that one sale will be sent shows that it waits on the device.
  await till.loseCloud();
  await till.press('order-sale-control-15');
  await till.role('button', 'Cash: $10.00').click();
  await till.role('button', 'New sale').click();
  await till.sees('One sale will be sent');
  await till.show('DELETE_ACCOUNT');
  await till.type('delete-account-email', house.keysOf('Marcus').email);
  await till.press('delete-account-continue');
  await till.press('dialog-positive');
  // The e-mail is the right one here, so the refusal is about the unsent sale and not about the
  // form.
  await till.sees('Paid sales on this device have not been sent yet.');
});

flow(
  'A visit is paid ahead in part where the shop asks for that, and whoever calls it off knows what it costs',
  async house => {
    const phone = await house.open({ as: 'Elena' });
    await phone.openSetting('ecommerce_online_ordering', 'presence');
    await phone.press('presence-manager-allowCancellationProtection');
    await phone.type('presence-manager-protection-fixed', '5');
    await phone.press('presence-manager-protection-save');
    // The button goes away when the setting is saved. Clara's booking depends on it: the 5 typed
    // here is the $5.00 that she reads before she orders and again when she calls the visit off.
    await phone.at('presence-manager-protection-save').waitFor({ state: 'detached' });

    const clara = await house.open({ as: 'Clara' });
    await clara.press('home-customer-search');
    await clara.type('search-explorer-input', 'harbor');
    await clara.press('search-explorer-business-harbor-cafe');
    await clara.press('business-profile-order');
    await clara.pick('Latte Art Class', 'customer-order-sale');
    await clara.at('service-when-slot').first().click();
    await clara.press('service-when-continue');
    // The payment is tied to the shop's confirmation, not to the order itself, which is why the
    // order first stands as requested and the till has to accept it.
    await clara.sees(/You pay \$5\.00 once they confirm/);
    await typeCard(clara);
    await swipe(clara);
    await clara.press('order-confirmation-confirm');
    await clara.press('home-customer-order');
    await clara.sees('Requested');

    const till = await house.open({ as: 'Elena', on: 'tablet' });
    await till.press('tab-order_tray');
    await till.page.getByText('Clara Whitfield').filter({ visible: true }).first().click();
    await till.press('order-detail-accept');
    // Awaited before the visit is called off: the $5.00 falls due with the acceptance, and only
    // then is there something that is not refunded.
    await clara.sees('Scheduled');
    await clara.press('order-detail-call-off');
    await clara.sees(/The \$5\.00 that you have paid is not refunded/);
    await clara.press('dialog-positive');
    await clara.sees('Canceled');
  },
);
