/*
 * Sets up people and businesses from registration to a first sale, often with two devices at once.
 * What one device has saved is taken up by another, or by the same one after start(), so later
 * steps in a flow lean on what earlier ones stored. Other flows bring a newcomer into an existing
 * business, begin a second business and drop it, and extend the templates that barbers start from.
 */
import { flow } from './harness';

flow('Nora opens a barber’s shop on her phone, goes on at the same step on a tablet, and sells', async house => {
  const phone = await house.open();
  const email = 'nora@chair.example';
  await house.register(phone, { email, digits: '612000001', name: ['Nora', 'Quay'] });
  await phone.press('business-decision-control-2');
  await phone.type('business-information-name', 'Barbería Nora');
  // The last character of this NIF is a check digit. For 5837843 the doubled odd places give
  // 1+6+7+6 = 20 and the even ones 8+7+4 = 19; 39 calls for a 1, not a 2. The message is only a
  // warning: the flow never corrects the number, and still gets to the address.
  await phone.type('business-information-taxId', 'B58378432');
  await phone.sees(/The NIF looks wrong/);
  await phone.type('business-information-url', 'my shop');
  await phone.press('business-information-save');
  await phone.sees(/Write it like/);
  await phone.press('dialog-positive');
  // An empty field passes where "my shop" was refused, so the web address is optional but checked
  // once filled.
  await phone.type('business-information-url', '');
  await phone.press('business-information-save');
  await phone.type('business-address-firstLine', 'Calle Mayor 1');
  await phone.type('business-address-city', 'Madrid');
  await phone.press('business-address-continue');
  await phone.press('business-address-confirm');
  // Waiting for the next page makes sure that the address is confirmed before the tablet signs in
  // and looks for it.
  await phone.at('business-category-2').waitFor();

  const tablet = await house.open({ on: 'tablet' });
  await tablet.context.grantPermissions(['geolocation']);
  await tablet.press('onboarding-welcome-login');
  await tablet.type('login-email', email);
  await tablet.type('login-password', house.password);
  await tablet.page.keyboard.press('Enter');
  // The phone never typed a postcode; 28013 was added on the way and is shown with the stored
  // address.
  await tablet.sees('Calle Mayor 1, 28013 Madrid');
  await tablet.press('business-express-continue');
  await tablet.press('business-category-2');
  await tablet.press('user-category-category');
  await tablet.at('onboarding-launcher-all').waitFor();
  await tablet.press('onboarding-launcher-back');
  await tablet.press('user-category-back');
  await tablet.press('business-category-2');
  // No category is pressed this time: the one chosen before going back must still be selected, or
  // there would be nothing to continue with.
  await tablet.press('user-category-continue');
  await tablet.at('onboarding-launcher-all').waitFor();
  // A fresh start must lead back to the launcher, past the categories already answered. The same
  // is tried again below, once the launcher itself is done.
  await tablet.start();
  await tablet.press('business-express-continue');
  await tablet.press('onboarding-launcher-all');
  await tablet.press('onboarding-launcher-continue');
  await tablet.at('onboarding-resolution-bank').waitFor();
  await tablet.start();
  await tablet.press('business-express-continue');

  await tablet.press('onboarding-resolution-bank');
  // The last digit is off by one, which breaks the IBAN's checksum: the remainder by 97 becomes
  // 28, where a valid number leaves 1. The number typed after the dialog ends in 2 and passes.
  await tablet.type('bank-account-user-information-accountNumber', 'ES9121000418450200051333');
  await tablet.press('bank-account-user-information-save');
  await tablet.sees(/no such IBAN/);
  await tablet.press('dialog-positive');
  await tablet.type('bank-account-user-information-accountNumber', 'ES9121000418450200051332');
  await tablet.press('bank-account-user-information-save');
  await tablet.sees('•••• 1332');
  await tablet.press('onboarding-resolution-dba');
  await tablet.type('business-dba-address-detail-control-1-firstLine', 'Gran Vía 5');
  await tablet.type('business-dba-address-detail-control-1-city', 'Madrid');
  await tablet.press('business-dba-address-detail-control-1-continue');
  await tablet.press('business-dba-address-detail-control-1-confirm');
  await tablet.sees('Gran Vía 5, Madrid');

  await tablet.press('onboarding-resolution-collectors');
  await tablet.press('payment-collector-disable-transaction-tender-type-bank-transfer');
  // Once transfers are switched off, the option about their receipt has to leave the page as well.
  // The sale further down relies on this switch.
  await tablet.at('payment-collector-required-bank-transfer-payment-receipt').waitFor({ state: 'detached' });
  await tablet.press('payment-collector-back');

  await tablet.press('onboarding-resolution-items');
  await tablet.press('shop-decsission-action');
  await tablet.press('wizard-item-Haircut');
  await tablet.press('wizard-item-Skin fade');
  await tablet.press('wizard-item-categories-continue');
  // This is a base and not the price of each service: the sale below charges 20,50 € for the skin
  // fade.
  await tablet.type('wizard-item-prices-base', '17');
  await tablet.press('wizard-item-prices-continue');
  await tablet.press('wizard-item-configurations-continue');
  await tablet.sees('You can sell now');
  await tablet.press('onboarding-resolution-begin');

  await tablet.press('home-sale');
  await tablet.pick('Skin fade');
  await tablet.press('order-sale-control-15');
  await tablet.sees('20,50 €');
  // count() does not wait, so on a page still being drawn it would be 0 and the check below would
  // pass for nothing. This action shows that the payment choices are there.
  await tablet.at('service-payment-action-add').waitFor();
  if (await tablet.at('service-payment-action-bank-transfer').count()) throw new Error('Transfers are not taken here.');
  await tablet.press('service-payment-action-cash-exact');
  await tablet.at('action-result-button').waitFor();

  // She sells in her own name, so her number says who answers for the shop, too.
  await tablet.start();
  await tablet.openSetting('sales', 'tax_registration');
  await tablet.press('lite-onboarding-press');
  await tablet.press('lite-onboarding-control-4');
  await tablet.press('lite-onboarding-press');
  // The letter of a DNI follows from its number: 12345678 leaves 14 when divided by 23, which
  // stands for Z. first() is needed because fill() refuses a locator that matches several fields.
  await tablet.at('lite-onboarding-input').first().fill('12345678Z');
  await tablet.press('lite-onboarding-press');
  await tablet.at('lite-onboarding-open').waitFor();
  // Four presses, for steps 3 down to 0, lead out of the questions and back to the settings.
  for (let step = 3; step >= 0; step -= 1) await tablet.press('lite-onboarding-go-back');
  await tablet.at('settings-tax_registration').waitFor();

  await phone.start();
  await phone.press('home-task-hours');
  await phone.press('schedule-detail-save');
  // The home page has to be there first; on any other page the task would count as detached
  // without having been done.
  await phone.at('home-sale').waitFor();
  await phone.at('home-task-hours').waitFor({ state: 'detached' });

  // A till that nobody could enter would be a wall.
  await phone.openSetting('devices', 'device_mode');
  await phone.role('button', /^Till/).click();
  await phone.sees('Nobody has a PIN for the till yet');
  await phone.press('dialog-positive');
  await phone.at('pin-list-member').waitFor();
});

flow('Ivo asks to join the café while Elena looks at her team, and is in the moment she accepts', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  // The team page is open before the request exists and is not loaded again, so the newcomer has
  // to appear on it by himself.
  await tablet.openSetting('employees_staff', 'team');
  const phone = await house.open();
  await house.register(phone, { email: 'ivo@mail.example', digits: '612000002', name: ['Ivo', 'Mar'] });
  await phone.press('business-decision-join');
  await phone.type('business-join-input', 'no such place');
  await phone.sees('No business has that name');
  await phone.type('business-join-input', 'harbor');
  await phone.press('business-join-Harbor Café');
  await phone.press('business-join-request');
  await phone.sees('Waiting for an answer');

  await tablet.press('team-Ivo');
  await tablet.press('member-decision-approve');
  // Nobody touches the phone after the request: the approval on the tablet alone must take it to
  // the home page.
  await phone.at('home-sale').waitFor();
});

flow('Lena, whom Elena has added before, joins with one press on the page that asks how she begins', async house => {
  const { businessId } = await house.membershipOf('Elena');
  const lena = { firstName: 'Lena', email: 'lena@mail.example', role: 'professional', provider: true };
  // Elena's entry goes straight to the server. The registration below uses the same email, which
  // is what ties the newcomer to the invitation.
  await house.ask('Elena', 'POST', 'BUSINESS_USERS_CREATE', { businessId }, lena);
  const phone = await house.open();
  await house.register(phone, { email: lena.email, digits: '612000003', name: ['Lena', 'Moor'] });
  await phone.press('home-invitation-accept-Harbor Café');
  await phone.at('home-sale').waitFor();
});

flow('Elena begins a second business, goes back to her first one meanwhile, and thinks better of it', async house => {
  const phone = await house.open({ as: 'Elena' });
  // Leads from the settings to the start of a new business; used once to turn back at once and
  // once to go on.
  const begin = async () => {
    await phone.openSetting('account', 'memberships');
    await phone.press('membership-manager-add');
    await phone.role('button', 'Open a business').click();
  };
  await begin();
  await phone.role('button', 'Not now').click();
  await phone.at('home-sale').waitFor();
  await phone.sees('Harbor Café');

  await begin();
  await phone.press('business-express-add');
  await phone.type('business-information-name', 'Quay Bakery');
  await phone.type('business-information-phoneNumber', '(207) 555-0160');
  await phone.press('business-information-save');
  // This device may look where it is, and never finds out.
  await phone.sees('Know where you are');
  // The browser's permission is given only after the app has asked on its own page, so that page
  // is really shown. No position is set, hence the address typed by hand.
  await phone.context.grantPermissions(['geolocation']);
  await phone.at('permission-request').getByRole('button', { name: 'Continue' }).click();
  await phone.type('business-address-firstLine', 'Dock Road 3');
  // Starts again with the address typed but not continued. The name was saved a page earlier, so
  // the bakery is still offered, and can be put off for later.
  await phone.start();
  await phone.sees('Quay Bakery');
  await phone.press('business-express-later');
  await phone.at('home-sale').waitFor();
  await phone.sees('Harbor Café');

  await phone.openSetting('account', 'business');
  await phone.role('button', 'Quay Bakery').click();
  await phone.press('business-express-cancel');
  await phone.press('dialog-positive');
  await phone.at('home-sale').waitFor();
  await phone.sees('Harbor Café');
});

flow('the platform adds to what barbers can start from, and moves it where it belongs', async house => {
  const phone = await house.open({ as: 'admin' });
  await phone.openSetting('administrator', 'templates');
  await phone.at(/^template-business-category-Barber/).click();
  await phone.press('template-item-service-categories-Hair');
  await phone.press('template-item-services-add');
  await phone.type('template-item-service-detail-nameEn', 'Hot towel');
  await phone.press('template-item-service-detail-save');
  await phone.press('dialog-positive');
  // The first save, with an English name only, ended in a dialog. With the Spanish name and the
  // factor filled in, the second one goes through.
  await phone.type('template-item-service-detail-nameEs', 'Toalla caliente');
  await phone.type('template-item-service-detail-factor', '35');
  await phone.press('template-item-service-detail-save');
  await phone.press('template-item-service-summary-menu');
  await phone.role('button', 'Move to another category').click();
  await phone.role('button', 'Extras').click();
  await phone.sees('Extras');
  await phone.press('template-item-service-summary-back');
  // Going back leads to the list the service was added from, not to the one it was moved to; that
  // one is opened separately below.
  await phone.at('template-item-services-Haircut').waitFor();
  await phone.press('template-item-services-back');
  await phone.press('template-item-service-categories-Extras');
  await phone.at('template-item-services-Hot towel').waitFor();
});
