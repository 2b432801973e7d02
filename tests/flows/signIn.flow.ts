/*
 * These flows cover how people get into the application and stay in it: signing in and out, making
 * an account, recovering a password, and starting again after a crash, a lost network, an ended
 * session or a switch of business. Many of them change something, call start() and look at what
 * comes up, which shows what the device has kept. Where the other side has to act, the flow asks
 * the server through house, or answers a request in its place.
 */
import assert from 'node:assert/strict';
import { flow } from './harness';

flow('Elena signs in with the keyboard, and her device remembers her', async house => {
  const phone = await house.open();
  const { email, password } = house.keysOf('Elena');
  await phone.press('onboarding-welcome-login');
  await phone.type('login-email', email);
  // Enter has to move the focus to the password, because the next text goes through the bare
  // keyboard to whatever field has it.
  await phone.page.keyboard.press('Enter');
  await phone.page.keyboard.type('not-her-password');
  // The place of the button is taken before the refusal and compared after it, so a message that
  // pushes the button even one pixel fails the flow.
  const place = await phone.at('login-action').boundingBox();
  await phone.page.keyboard.press('Enter');
  await phone.sees('The e-mail or the password is wrong.');
  assert.deepEqual(await phone.at('login-action').boundingBox(), place);
  // The field to change has the focus.
  await phone.page.keyboard.press('ControlOrMeta+A');
  // The wrong password is selected as a whole by now, so typing replaces it; without the selection
  // the new text would be joined to the old.
  await phone.page.keyboard.type(password);
  await phone.page.keyboard.press('Enter');
  await phone.at('home').waitFor();

  await phone.crash();
  await phone.openSetting('account', 'logout');
  await phone.press('dialog-positive');
  await phone.press('onboarding-welcome-login');
  // The address has to outlast both the crash and the logout. It may be filled in after the form
  // appears, so the check is repeated until the first input of the page holds it.
  await phone.page.waitForFunction(wanted => document.querySelector('input')?.value === wanted, email);
  // Her new colleague makes an account of his own.
  await phone.press('login-signup');
  await phone.role('button', 'Create account').waitFor();
  // Signing up uses the same field id as signing in, hence the wait for the button first:
  // otherwise the value could be read from the form that is being left. Elena's address must not
  // be offered to somebody else.
  assert.equal(await phone.at('login-email').inputValue(), '');
  await phone.start();
  await phone.at('onboarding-welcome-login').waitFor();
});

flow('On a phone that a customer has left, Elena is at work', async house => {
  const phone = await house.open();
  await phone.signIn({ email: 'clara@mail.example', password: house.password });
  await phone.press('tab-settings_customer');
  await phone.press('settings-section-account');
  await phone.press('settings-logout');
  await phone.press('dialog-positive');
  // Nothing is restarted between the two people, so whatever Clara's session left in the running
  // application must not get in Elena's way.
  await phone.signIn(house.keysOf('Elena'));
  await phone.at('home').waitFor();
});

flow('Who closed the application while it was opened for the first time can still work with it', async house => {
  const phone = await house.unpack();
  const page = await phone.context.newPage();
  // An image of the same origin gives access to the storage of the application without running any
  // of its code.
  await page.goto(`${house.origin}/favicon.svg`);
  // The databases had got one of their files.
  await page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    const folder = await root.getDirectoryHandle('expo-sqlite', { create: true });
    await folder.getFileHandle('first', { create: true });
  });
  await page.close();
  await phone.start();
  await phone.signIn(house.keysOf('Aisha'));
  // The second start comes without signing in, so home can appear only if the session was stored
  // in spite of the leftover file.
  await phone.start();
  await phone.at('home').waitFor();
});

flow('What is typed survives a lost network, and signs in once it is back', async house => {
  const phone = await house.open();
  const { email, password } = house.keysOf('Aisha');
  await phone.press('onboarding-welcome-login');
  await phone.type('login-email', email);
  await phone.type('login-password', password);
  await phone.network(false);
  await phone.press('login-action');
  // The failure has to be on the screen before the network returns, or the first press might still
  // succeed and the second would prove nothing.
  await phone.at('login-problem').waitFor();
  await phone.network(true);
  // Neither field is typed again, so home is reached only if both have kept their content.
  await phone.press('login-action');
  await phone.at('home').waitFor();
});

flow('A newcomer makes an account with a password that is hard to guess', async house => {
  const phone = await house.open();
  await phone.press('onboarding-welcome-start');
  await phone.press('onboarding-which-professional');
  await phone.type('login-email', 'nora@quay.example');
  // This has eight characters, the minimum that the recovery page names, so it is refused for
  // being easy to guess and not for its length.
  await phone.type('login-password', 'password');
  await phone.press('login-action');
  await phone.sees(/easy to guess/);
  await phone.type('login-password', 'seven gulls at noon');
  await phone.press('login-action');

  // She has mistyped her address, and sees it where the code is awaited.
  await phone.at('email-verification-resend').waitFor();
  await phone.sees(/nora@quay.example/);
  await phone.press('email-verification-change');
  await phone.type('email-edit-email', 'nora.quay@mail.example');
  await phone.page.keyboard.press('Enter');
  await phone.sees(/nora.quay@mail.example/);
  await phone.at('email-verification-resend').waitFor();
  // The code is asked for under the corrected address; one sent to the mistyped address would not
  // belong to this step.
  const code = await house.codeFor('nora.quay@mail.example');
  // The code typed here is wrong in any case: if the real one happens to be 000000, 000001 is
  // typed, and otherwise 000000.
  await phone.page.keyboard.type(code === '000000' ? '000001' : '000000');
  await phone.sees(/This is not the code/);
  await phone.press('dialog-positive');
  // The keyboard types into whatever has the focus, so the dialog must be gone before the real
  // code follows.
  await phone.at('dialog-positive').waitFor({ state: 'hidden' });
  await phone.page.keyboard.type(code);

  await phone.press('phone-verification-phone-country');
  await phone.type('phone-verification-phone-countries-input', 'spa');
  await phone.press('phone-verification-phone-countries-es');
  // Eight digits are one too few for Spain; the nine typed afterwards pass and are shown in groups
  // behind +34.
  await phone.type('phone-verification-phone', '61234567');
  await phone.press('phone-verification-consent');
  await phone.press('phone-verification-continue');
  await phone.sees(/too short or too long/);
  await phone.type('phone-verification-phone', '612345678');
  await phone.press('phone-verification-continue');
  await phone.sees(/\+34 612 34 56 78/);
  await phone.at('phone-code-resend').waitFor();
  // The code is looked up by the country code, one space and the ungrouped digits, not by the
  // number as the screen shows it.
  await phone.page.keyboard.type(await house.codeFor('+34 612345678'));

  await phone.context.grantPermissions(['geolocation']);
  // Saving the empty form first shows that the names are asked for, before they are filled in.
  await phone.press('personal-information-save');
  await phone.sees('Required');
  await phone.press('dialog-positive');
  await phone.type('personal-information-firstName', 'Nora');
  await phone.type('personal-information-lastName', 'Quay');
  await phone.press('personal-information-save');
  await phone.press('personal-address-later');
  // Who works for others waits on home.
  await phone.press('business-decision-later');
  await phone.sees(/add nora.quay@mail.example to the team/);

  const { businessId } = await house.membershipOf('Elena');
  const nora = { firstName: 'Nora', email: 'nora.quay@mail.example', role: 'professional', provider: true };
  // Elena's invitation goes straight to the server while Nora's phone rests on home. It has to
  // appear there without a restart, and it names the corrected address because that is the one her
  // account has.
  await house.ask('Elena', 'POST', 'BUSINESS_USERS_CREATE', { businessId }, nora);
  await phone.press('home-invitation-accept-Harbor Café');
  await phone.at('home-sale').waitFor();
});

flow('Language and look change at once and last', async house => {
  const tablet = await house.open({ as: 'Marcus', on: 'tablet' });
  await tablet.openSetting('general', 'language');
  await tablet.role('button', 'Español').click();
  // The Spanish title appears without a restart, and from here on the labels to press are Spanish
  // too.
  await tablet.sees('Ajustes');
  await tablet.press('settings-appearance');
  await tablet.role('radio', 'Oscuro').click();
  // The colour is read from the rendered page and polled, so a change that takes a moment still
  // counts. It is checked once before the restart and once after.
  const isDark = () =>
    tablet.page.waitForFunction(() => getComputedStyle(document.body).backgroundColor === 'rgb(31, 31, 31)');
  await isDark();
  await tablet.start();
  await tablet.sees('Ventas');
  await isDark();
});

flow('The way back leads through the screens, and from the first one out', async house => {
  const phone = await house.open();
  await phone.press('onboarding-welcome-login');
  await phone.press('login-signup');
  await phone.sees('Create your account');
  await phone.page.goBack();
  await phone.sees('Open your business.');
  await phone.press('login-back');
  await phone.at('onboarding-welcome-start').waitFor();
  // The browser's own way back must leave the application from the welcome screen. An extra
  // history entry left by the steps above would keep it inside and the blank page would not come.
  await phone.page.goBack();
  await phone.page.waitForURL('about:blank');
});

flow('Without a network the application says so, and carries on once there is one', async house => {
  const known = await house.open({ as: 'Aisha' });
  const session = await known.page.evaluate(() => localStorage['tandrel.secure.session']);
  // Restored from a copy, it knows whose it is and nothing else.
  const phone = await house.open();
  // The function runs in the browser and cannot see variables of the test, so the session is
  // handed over as an argument. The device record says offline before the start, so the
  // application has no network from its first moment.
  await phone.page.evaluate(kept => {
    Object.assign(localStorage, { 'tandrel.secure.session': kept, 'tandrel.device': '{"online":false}' });
  }, session);
  await phone.start();
  await phone.sees('You are offline');
  await phone.press('simulator-tab');
  // The network comes back through the simulator while the application runs, and home has to
  // follow without another start.
  await phone.press('simulator-network');
  await phone.at('home').waitFor();
});

flow('A session that the server has ended leads to the sign-in, and says why', async house => {
  const phone = await house.open({ as: 'Tom' });
  await phone.page.evaluate(() => {
    // An expiry of 0 lies in the past, so the token cannot be used as it is, and the refresh token
    // is not one that the server has given out.
    localStorage['tandrel.secure.session'] = JSON.stringify({ token: 'old', refreshToken: 'gone', expiresAt: 0 });
  });
  await phone.start();
  await phone.sees('Your session has ended. Sign in again to carry on.');
  await phone.press('dialog-positive');
  await phone.at('onboarding-welcome-login').waitFor();
});

flow(
  'Whoever is removed from the team learns at once that her session has ended, whatever she looks at',
  async house => {
    const till = await house.open({ as: 'Joel', on: 'tablet' });
    await till.press('tab-table_management_tab');
    // The till must have settled on its tables before the removal. Nothing is pressed on it
    // afterwards, so the message has to come by itself.
    await till.at('tables-table-10').waitFor();
    const { businessId, userId } = await house.membershipOf('Joel');
    await house.ask('Vivian', 'DELETE', 'BUSINESS_USERS_DELETE_MEMBERSHIP', { businessId, userId });
    await till.sees('Your session has ended. Sign in again to carry on.');
  },
);

flow('A build that the server no longer serves asks for the newer one, whatever is pressed', async house => {
  const phone = await house.open();
  const document = { id: 'version', path: 'general/version', data: { current: 999_999, required: true } };
  // The route has to be in place before the start. It answers all matching requests of this
  // context with the version document, whichever document they ask for.
  await phone.context.route('**/backend/documents/get', route => route.fulfill({ json: { document, version: 1 } }));
  await phone.start();
  await phone.sees('There is a new version');
  // Escape is a usual way to close a dialog, and this one has to stay.
  await phone.page.keyboard.press('Escape');
  await phone.sees('There is a new version');
});

flow('Sales stay with the business on the screen when another one cannot be opened', async house => {
  house.openBusiness('Quay Laundry', 'Marcus');
  const phone = await house.open({ as: 'Marcus' });
  await phone.sees('Harbor Café');
  await phone.openSetting('account', 'business');
  await phone.network(false);
  await phone.role('button', 'Quay Laundry').click();
  await phone.press('dialog-positive');
  await phone.network(true);
  // The network is back before the restart, so Quay Laundry could be opened now. Harbor Café comes
  // up only if the failed switch was not stored as the choice.
  await phone.start();
  await phone.sees('Harbor Café');

  await phone.openSetting('account', 'business');
  await phone.role('button', 'Quay Laundry').click();
  await phone.at('home').waitFor();
  // The same switch has now succeeded, and the restart shows that it lasts.
  await phone.start();
  await phone.sees('Quay Laundry');
});

flow('Marcus has forgotten his password, and chooses a new one by mail', async house => {
  const phone = await house.open();
  await phone.press('onboarding-welcome-login');
  await phone.press('login-forgotten');
  await phone.type('password-recovery-email', 'marcus@harbor.example');
  await phone.press('password-recovery-action');
  await phone.at('password-recovery-sent').waitFor();

  await phone.page.goto(`${house.origin}/messages`);
  // The click fails if the page holds more than one link, so this flow counts on a single message
  // being there.
  await phone.page.getByRole('link').click();
  await phone.page.getByLabel('At least 8 characters').fill('anchors and oars');
  await phone.page.getByRole('button').click();
  await phone.page.getByRole('link', { name: 'Sign in' }).click();
  await phone.signIn({ email: 'marcus@harbor.example', password: 'anchors and oars' });
});
