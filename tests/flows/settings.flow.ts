/*
 * Checks the settings pages: who sees which setting, how the search finds them in four languages,
 * what happens when saving fails, and how a change reaches another device. Where something must be
 * absent, the flows first wait for a sign that the page is ready, because an empty page would pass
 * as well.
 */
import { flow } from './harness';

flow('Each finds the settings that are hers, on the page and in the search', async house => {
  const seen = async (name: string) => {
    const phone = await house.open({ as: name });
    await phone.press('tab-settings_professional');
    await phone.at('settings-section-general').waitFor();
    const hasSales = (await phone.at('settings-section-sales').count()) > 0;
    await phone.type('settings-search-input', 'taxes');
    // Either the setting or the note that nothing was found ends the search. Waiting for the
    // setting alone would hang for those who may not see it.
    await phone
      .at(/^settings-(taxes|nothing)$/)
      .first()
      .waitFor();
    return [hasSales, (await phone.at('settings-taxes').count()) > 0];
  };
  const all = [await seen('administrator'), await seen('manager'), await seen('professional')];
  // `String` flattens the nested arrays into one list, a pair for each person: the section for
  // sales, then the taxes. Administrator and manager see both, the professional neither.
  if (String(all) !== 'true,true,true,true,false,false') throw new Error(`They saw ${all}.`);
});

flow('Settings are found in the language of whoever looks for them', async house => {
  const tablet = await house.open({ as: 'administrator', on: 'tablet' });
  await tablet.press('tab-settings_professional');
  const words = [
    ['English', 'drawer', 'Open the drawer for cash'],
    ['Español', 'cajón', 'Abrir el cajón'],
    ['Català', 'calaix', 'Obre el calaix'],
    ['中文', '钱箱', '钱箱'],
  ];
  for (const [language, word, found] of words) {
    // From the second round on, the page is in the language chosen before, so the English word
    // "language" has to find this setting in the other languages too.
    await tablet.type('settings-search-input', 'language');
    await tablet.press('settings-language');
    await tablet.role('button', language).click();
    await tablet.type('settings-search-input', word);
    await tablet.at('settings-printer_settings_drawer').filter({ hasText: found }).waitFor();
  }
});

flow('A setting that could not be saved stays as it was, and says so', async house => {
  const phone = await house.open({ as: 'administrator' });
  await phone.press('tab-settings_professional');
  await phone.press('settings-section-sales');
  await phone.press('settings-sale');
  // Refuses the save in the browser, so the server never gets it and the setting cannot have
  // changed there.
  await phone.page.route(/entity-option/, route => route.fulfill({ status: 403, json: { message: 'Not allowed' } }));
  await phone.press('sale-settings-order-sequence');
  await phone.sees('Not saved. Try again.');
  const isOff = phone.page.locator('[aria-checked=false]');
  // `and` asks for both on one element: this very switch, and switched off. Some other switch that
  // is off does not count.
  await phone.at('sale-settings-order-sequence').and(isOff).waitFor();

  await phone.page.unrouteAll();
  await phone.press('sale-settings-order-sequence');
  await phone.role('button', 'Order numbers').click();
  await phone.press('order-sequence-settings-prefix-true');
  // The prefix is switched on but still empty, so this save has to be refused.
  await phone.press('order-sequence-settings-save');
  await phone.sees('Check the marked fields.');
  await phone.role('button', 'OK').click();
  await phone.type('order-sequence-settings-prefix', 'HC');
  await phone
    .at('order-sequence-settings-preview')
    .filter({ hasText: /^HC\d+$/ })
    .waitFor();
  await phone.press('order-sequence-settings-save');

  // Opens the page again after saving. The preview now comes from what was stored and no longer
  // from what was typed.
  await phone.role('button', 'Order numbers').click();
  await phone
    .at('order-sequence-settings-preview')
    .filter({ hasText: /^HC\d+$/ })
    .waitFor();
});

flow('What a phone switches off is gone from the till at once', async house => {
  const till = await house.open({ as: 'manager', on: 'tablet' });
  // The chart has to be seen before it is switched off. Otherwise its absence at the end would
  // prove nothing.
  await till.at('home-chart-appointments').waitFor();
  const phone = await house.open({ as: 'administrator' });
  await phone.openSetting('calendar', 'appointments');
  await phone.role('switch', /without appointments/).click();
  // The till is neither reloaded nor touched, so the change must reach it by itself.
  await till.at('home-chart-appointments').waitFor({ state: 'detached' });
});
