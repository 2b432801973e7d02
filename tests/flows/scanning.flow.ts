/*
 * Plays a barcode scanner on different pages and checks where a code ends up: in a sale, on an
 * invoice, in a field or in a sign-in. Most flows scan a code, wait for its effect and scan again,
 * so the quantities tell whether a scan was lost or counted twice. Codes for gift cards, loyalty
 * cards and sign-ins are first made through `house.ask`, since they differ from run to run.
 */
import assert from 'node:assert/strict';
import { flow } from './harness';

const MUG = '2000000000220';
const SEARCH = 'order-sale-search-completed-search-input';

flow('what is scanned goes into the sale, whatever has the focus, and presses nothing', async house => {
  const tablet = await house.open({ as: 'Aisha', on: 'tablet' });
  await tablet.press('home-sale');
  await tablet.type(SEARCH, 'latt');
  await tablet.at(SEARCH).focus();
  await tablet.scan(MUG);
  await tablet.role('button', /^1 × .*Mug/).waitFor();
  // Reading the field does not wait, but the mug is in the cart by now, so digits that had gone
  // astray would already show.
  assert.equal(await tablet.at(SEARCH).inputValue(), 'latt');

  // This is the button that saves the sale. A key of the scanner that reached it would end the
  // sale, and the second mug could not be counted.
  await tablet.at('order-sale-control-14').focus();
  await tablet.scan(MUG);
  await tablet.role('button', /^2 × .*Mug/).waitFor();

  // A page that lies above the sale keeps the codes from it.
  await tablet.show('webview', { title: 'Help', url: 'https://help.example' });
  await tablet.at('web-view-back').waitFor();
  await tablet.scan(MUG);
  await tablet.press('web-view-back');
  await tablet.scan(MUG);
  // Four scans, but three mugs: the one made under the help page must not be added, not even later
  // when that page closes.
  await tablet.role('button', /^3 × .*Mug/).waitFor();

  // What no item has may be a coupon's.
  await tablet.scan('WELCOME10');
  await tablet.at('order-sale-coupon').getByText('First Visit').waitFor();
  await tablet.scan('2000000000909');
  await tablet.sees('No item has the code 2000000000909.');

  // In the back office somebody gives it to one, and adds another.
  house.editItem('Lemon Tart', { barcode: '2000000000909', name: 'Lime Tart' });
  await tablet.scan('2000000000909');
  await tablet.role('button', /^1 × Lime Tart/).waitFor();
  house.editItem('Latte', { name: 'Piccolo' });
  await tablet.pick('Piccolo');
  await tablet.role('button', /^1 × Piccolo/).waitFor();
});

flow('a card that is scanned in the middle of a sale says whose it is, or what it can pay', async house => {
  const { businessId } = await house.sell('Elena', 'Sourdough Loaf');
  const { customers } = await house.ask('Elena', 'GET', 'CUSTOMER_BUSINESS_RETRIEVE', { businessId });
  // Picks the first customer who is not the default one, whose name can then be recognized on the
  // sale.
  const { id: customerId, fullName } = customers.find((one: { default?: boolean }) => !one.default);
  const member = await house.ask('Elena', 'POST', 'PLATFORM_CARD_LOYALTY_BUSINESS', { businessId }, { customerId });
  const wanted = { amount: 12, quantity: 1 };
  const made = await house.ask('Elena', 'POST', 'PLATFORM_CARD_GIFT_GENERATE_BUSINESS', { businessId }, wanted);
  const tablet = await house.open({ as: 'Aisha', on: 'tablet' });
  await tablet.press('home-sale');
  // The mug makes this a sale that is under way before the cards are scanned.
  await tablet.scan(MUG);
  await tablet.scan(made.platformCards[0].cardNumber);
  // The gift card is only announced with its amount. It pays nothing yet.
  await tablet.sees('Gift card with $12.00. Use it when paying.');
  await tablet.scan(member.cardNumber);
  await tablet.at('order-sale-customer').getByText(fullName).waitFor();
});

flow('an invoice bills what is scanned, and counts what is scanned again', async house => {
  const office = await house.open({ as: 'Elena', on: 'tablet' });
  await office.show('invoice_sale', {});
  await office.at('invoice-sale-search').waitFor();
  // The second round looks for the same line with a higher count. Had the scan added a second line
  // instead, "2 ×" would not appear.
  for (const count of ['1 ×', '2 ×']) {
    await office.scan(MUG);
    await office.at('invoice-sale-line').filter({ hasText: 'Mug' }).filter({ hasText: count }).waitFor();
  }
  await office.scan('2000000000999');
  await office.sees('No item has the code 2000000000999.');
});

flow('a code that nobody waits for stays in its field, and sends no form', async house => {
  const phone = await house.open();
  const hasFocus = (id: string) =>
    phone.page.waitForFunction(name => document.activeElement?.getAttribute('data-testid') === name, id);
  await phone.press('onboarding-welcome-login');
  await hasFocus('login-email');
  await phone.scan(MUG);
  assert.equal(await phone.at('login-email').inputValue(), MUG);
  // The focus is still in the field, so the end of the scan neither sent the form nor moved on.
  await hasFocus('login-email');
});

flow('a new device signs in with the code that another one shows, once', async house => {
  // Each call makes a new token. The flow calls it once and uses that token on two devices.
  const introduce = () => house.ask('Tom', 'POST', 'EXTERNAL_TOKEN_CREATE', {}, { origin: 'sign-in' });
  const { token } = await introduce();
  const phone = await house.open();
  await phone.press('onboarding-welcome-login');
  await phone.press('login-access-code');
  // Nobody has a camera here. The scanner's code is taken as it is, the typed one once it is sent.
  await phone.at('code-verifier-barcode').waitFor();
  await phone.scan(MUG);
  await phone.sees('This code is not known here.');
  await phone.type('code-verifier-barcode', token);
  // A typed code needs Enter or the button, whereas the scan above was answered without either.
  await phone.page.keyboard.press('Enter');
  await phone.at('home').waitFor();

  const tablet = await house.open({ on: 'tablet' });
  await tablet.press('onboarding-welcome-login');
  await tablet.press('login-access-code');
  await tablet.type('code-verifier-barcode', token);
  await tablet.press('code-verifier-continue');
  // The token was used up by the phone, and the answer is the same as for a code that never
  // existed.
  await tablet.sees('This code is not known here.');
  await tablet.press('code-verifier-back');
  await tablet.at('login-email').waitFor();
});

flow('the page that the code of a gift card leads to is read as the card, also when nobody holds it', async house => {
  const { businessId } = await house.sell('Elena', 'Sourdough Loaf');
  const wanted = { amount: 12, quantity: 1 };
  const made = await house.ask('Elena', 'POST', 'PLATFORM_CARD_GIFT_GENERATE_BUSINESS', { businessId }, wanted);
  const phone = await house.open({ as: 'Elena' });
  await phone.show('order_customer');
  await phone.press('order-customer-scan');
  await phone.at('code-verifier-barcode').waitFor();
  // The page's address holds the card's `code`, unlike the scan during a sale, which used its
  // `cardNumber`. The card was made for nobody, so reading it correctly ends in this message and
  // not in a customer.
  await phone.scan(`https://shop.example/cards/${made.platformCards[0].code}`);
  await phone.sees('This card belongs to no customer.');
});
