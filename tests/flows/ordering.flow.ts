/*
 * Takes a new customer from signing up to an order that the shop accepts, with two mishaps on the
 * way: her hour is taken by someone else, and the answer to her order gets lost. The phone keeps
 * its order through both, and a till signed in as a colleague accepts it at the end.
 */
import assert from 'node:assert/strict';
import type { Device } from './Device';
import { flow } from './harness';
import { swipe, typeCard } from './orderOnline';

/** From the welcome page to the first one of a customer. */
async function signUp(house: Parameters<Parameters<typeof flow>[1]>[0], phone: Device) {
  const email = 'ria@mail.example';
  await phone.press('onboarding-welcome-appointment');
  await phone.press('customer-decision-action');
  await phone.type('login-email', email);
  await phone.type('login-password', 'seven gulls at noon');
  await phone.press('login-action');
  await phone.at('email-verification-resend').waitFor();
  // The keys go to whatever has the focus, without waiting for a field, so the page must be seen
  // first.
  await phone.page.keyboard.type(await house.codeFor(email));
  await phone.press('phone-verification-phone-country');
  await phone.type('phone-verification-phone-countries-input', 'united st');
  await phone.press('phone-verification-phone-countries-us');
  await phone.type('phone-verification-phone', '2075550188');
  await phone.press('phone-verification-consent');
  await phone.press('phone-verification-continue');
  await phone.at('phone-code-resend').waitFor();
  await phone.page.keyboard.type(await house.codeFor('+1 2075550188'));
  await phone.type('personal-information-firstName', 'Ria');
  await phone.type('personal-information-lastName', 'Lund');
  await phone.press('personal-information-save');
  await phone.press('onboarding-resolution-begin');
}

flow(
  'Ria finds the café, books and orders, keeps all but the hour that is gone, and sees at once that she is expected',
  async house => {
    const phone = await house.open();
    await signUp(house, phone);

    await phone.press('home-customer-search');
    await phone.type('search-explorer-input', 'harbor');
    await phone.press('search-explorer-business-harbor-cafe');
    await phone.press('business-profile-order');
    await phone.pick('Butter Croissant', 'customer-order-sale');
    await phone.pick('Home Brewing Lesson', 'customer-order-sale');
    // Tomorrow is another week at times.
    const slot = phone.at('service-when-slot').first();
    await slot.click();
    // Read before continuing, while the slot is still on the page.
    const hour = await slot.textContent();
    await phone.press('service-when-continue');
    await typeCard(phone);

    const line = await phone.at('order-request-service-line').textContent();
    const [day] = /\w{3} \d+, \d{4}/.exec(line ?? '')!;
    // Day and hour come from two pages and are joined into one date, such as "Mar 4, 2031 10:00".
    // The booking must come before the swipe, so that the hour is gone when she sends her order.
    await house.book('Tom', 'Home Brewing Lesson', new Date(`${day} ${hour}`));
    await swipe(phone);
    await phone.press('order-confirmation-confirm');
    await phone.press('order-sending-other-time');
    await phone.at('service-when-slot').first().click();
    await phone.press('service-when-continue');
    await phone.sees('Butter Croissant');
    await swipe(phone);

    // The shop gets it, and nobody hears of that.
    let sent = 0;
    await phone.page.route('**/requests/*', route => route.abort());
    await phone.page.route('**/users/*/orders?*', async route => {
      if (route.request().method() !== 'POST') return route.continue();
      // Passes the order on and waits for the server's answer, then the phone is told that the
      // request failed.
      await route.fetch();
      sent++;
      await route.abort();
    });
    await phone.press('order-confirmation-confirm');
    await phone.at('order-sending-retry').waitFor();
    await phone.page.unroute('**/requests/*');
    await phone.page.unroute('**/users/*/orders?*');
    await phone.press('order-sending-retry');
    await phone.press('home-customer-order');
    await phone.sees('Requested');
    // Counts the orders posted while the route was in place; the retry comes after unroute and is
    // not counted. So the phone did not send again by itself.
    assert.equal(sent, 1);

    const till = await house.open({ as: 'Tom', on: 'tablet' });
    await till.press('tab-order_tray');
    await till.page.getByText('Ria Lund').filter({ visible: true }).first().click();
    await till.press('order-detail-accept');
    // The phone is not reloaded: the acceptance on the till must reach the page she has open.
    await phone.sees('Scheduled');
  },
);
