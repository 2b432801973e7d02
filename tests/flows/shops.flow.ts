/*
 * Two browser flows follow Clara as a customer. The first finds one business by typed text and
 * another by category, and goes on from the second through a person to the free times of a class.
 * The second looks at her code and at what a shop owes her, then adds a vehicle and an address.
 * The steps of a flow share one phone, so each starts on the screen that the one before has left.
 */
import { flow } from './harness';

flow('a customer finds a shop by its name and by its trade, and reads its page', async house => {
  const phone = await house.open({ as: 'Clara' });
  await phone.press('home-customer-search');
  await phone.type('search-explorer-input', 'tide');
  await phone.press('search-explorer-business-tidewater-car-wash');
  await phone.at('membership-join').waitFor();
  await phone.press('business-profile-control-1');

  await phone.press('home-customer-search');
  await phone.sees('Visited lately');
  await phone.press('search-explorer-category-1');
  await phone.press('search-explorer-business-harbor-cafe');
  // He also comes to people.
  await phone.press('business-profile-person-tom-harbor');
  await phone.press('service-type-local');
  // The text can be in the page more than once: the filter leaves out hidden copies, and first()
  // keeps the click from failing on several matches.
  await phone.page.getByText('Latte Art Class').filter({ visible: true }).first().click();
  await phone.press('professional-profile-continue');
  await phone.sees('Free times');
});

flow('a customer keeps her car and her address, and sees what shops owe her', async house => {
  house.giveToCustomer('Clara');
  const phone = await house.open({ as: 'Clara' });
  await phone.context.grantPermissions(['geolocation']);
  // Its code lets her in at the car wash.
  await phone.page.getByText('Wash Club').filter({ visible: true }).click();
  // Escape has to wait for the image of the code, or the flow could pass without it having been
  // drawn.
  await phone.at('home-customer-code').getByRole('img').first().waitFor();
  await phone.page.keyboard.press('Escape');
  await phone.press('tab-wallet_manager');
  await phone.sees('Harbor Café');
  await phone.sees('$50.00');

  await phone.press('tab-settings_customer');
  await phone.press('settings-section-customer');
  await phone.press('settings-vehicles');
  await phone.press('vehicle-manager-add');
  await phone.type('vehicle-detail-licensePlate', '7719 QD');
  await phone.type('vehicle-detail-brand', 'Fiat');
  await phone.press('vehicle-detail-save');
  await phone.sees(/7719 QD/);
  await phone.press('vehicle-manager-back');
  await phone.press('settings-addresses');
  await phone.press('address-manager-add');
  await phone.type('customer-address-detail-firstLine', '4 Pier Road');
  await phone.type('customer-address-detail-city', 'Portland');
  await phone.press('customer-address-detail-continue');
  await phone.press('customer-address-detail-confirm');
  await phone.sees(/4 Pier Road/);
});
