import { flow } from './harness';

flow('a manager signs in, and is still signed in after a crash', async house => {
  const phone = await house.open({ as: 'Marcus' });
  await phone.sees('Marcus Reed');
  await phone.sees('Harbor Café');
  await phone.crash();
  await phone.sees('Marcus Reed');
});

flow('a wrong password is refused and can be corrected', async house => {
  const tablet = await house.open({ on: 'tablet' });
  const { email, password } = house.keysOf('Elena');
  await tablet.press('onboarding-welcome-login');
  await tablet.type('login-email', email);
  await tablet.type('login-password', 'not the password');
  await tablet.press('login-action');
  await tablet.at('login-problem').waitFor();
  await tablet.type('login-password', password);
  await tablet.press('login-action');
  await tablet.sees('Elena Ruiz');
});

flow('what is typed survives a lost network, and signs in once it is back', async house => {
  const phone = await house.open();
  const { email, password } = house.keysOf('Aisha');
  await phone.press('onboarding-welcome-login');
  await phone.type('login-email', email);
  await phone.type('login-password', password);
  await phone.network(false);
  await phone.press('login-action');
  await phone.at('login-problem').waitFor();
  await phone.network(true);
  await phone.press('login-action');
  await phone.sees('Aisha Khan');
});
