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
  assert.equal(await tablet.at(SEARCH).inputValue(), 'latt');

  await tablet.at('order-sale-control-14').focus();
  await tablet.scan(MUG);
  await tablet.role('button', /^2 × .*Mug/).waitFor();

  // A page that lies above the sale keeps the codes from it.
  await tablet.show('webview', { title: 'Help', url: 'https://help.example' });
  await tablet.at('web-view-back').waitFor();
  await tablet.scan(MUG);
  await tablet.press('web-view-back');
  await tablet.scan(MUG);
  await tablet.role('button', /^3 × .*Mug/).waitFor();
});

flow('a code that nobody waits for stays in its field, and sends no form', async house => {
  const phone = await house.open();
  const hasFocus = (id: string) =>
    phone.page.waitForFunction(name => document.activeElement?.getAttribute('data-testid') === name, id);
  await phone.press('onboarding-welcome-login');
  await hasFocus('login-email');
  await phone.scan(MUG);
  assert.equal(await phone.at('login-email').inputValue(), MUG);
  await hasFocus('login-email');
});
