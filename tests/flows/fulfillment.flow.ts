import type { Device } from './Device';
import { flow } from './harness';

const SAVE = 'order-sale-control-14';

/** Puts one piece on a new order of that kind. */
async function order(till: Device, item: string, kind: string) {
  await till.pick(item);
  await till.press('order-sale-type');
  await till.role('button', kind).click();
  await till.at('order-sale-type').filter({ hasText: kind }).waitFor();
}

/** Somebody says how the order on top of the list stands now. */
async function mark(device: Device, status: string) {
  await device.press('fulfillment-delivery-status');
  await device.at('fulfillment-status').getByRole('button', { name: status, exact: true }).click();
  await device.at('fulfillment-delivery-status').filter({ hasText: status }).waitFor();
}

flow('orders to deliver and to take out go through their states, and all devices see the same', async house => {
  house.choose({ orderTypeRequired: true });
  const till = await house.open({ as: 'Elena', on: 'tablet' });
  await till.openSetting('sales', 'fulfillment_delivery_settings');
  for (const option of ['fulfillment', 'show-fulfillment-on-order-save', 'delivery-tracking']) {
    await till.press(`fulfillment-settings-${option}`);
    await till.page.locator(`[data-testid="fulfillment-settings-${option}"][aria-checked="true"]`).waitFor();
  }
  await till.press('fulfillment-settings-back');
  await till.press('tab-home_professional');

  const driver = await house.open({ as: 'Tom', on: 'phone' });
  await driver.press('home-launcher-delivery');
  await driver.sees('No deliveries');

  await till.press('home-sale');
  await order(till, 'Butter Croissant', 'Delivery');
  // Who forgets where it goes is asked.
  await till.press(SAVE);
  await till.press('dialog-positive');
  await till.type('customer-address-firstLine', '48 Danforth Street');
  await till.press('customer-address-save');
  await till.press(SAVE);
  await till.press('fulfillment-setup-delivery-when-person');
  await till.press('fulfillment-person-picker-Tom Silva');
  await till.type('fulfillment-setup-notes', 'Ring twice');
  await till.press('fulfillment-setup-confirm');
  await till.at('home').waitFor();

  // It comes to whoever brings it, without a touch.
  await driver
    .at(/^delivery-\d+$/)
    .filter({ hasText: '48 Danforth Street' })
    .click();
  await driver.sees('Ring twice');
  await mark(driver, 'On its way');

  await till.press('home-launcher-delivery');
  await till
    .at(/^delivery-\d+$/)
    .filter({ hasText: 'On its way' })
    .waitFor();
  await mark(driver, 'Delivered');
  await till
    .at(/^delivery-\d+$/)
    .filter({ hasText: 'Delivered' })
    .waitFor();
  await till.press('delivery-tray-back');

  const kitchen = await house.open({ as: 'Marcus', on: 'phone' });
  await kitchen.press('home-launcher-fulfillment');
  await till.press('home-sale');
  await order(till, 'Lemon Tart', 'Take out');
  await till.press(SAVE);
  await till.press('fulfillment-setup-confirm');
  await kitchen
    .at(/^fulfillment-\d+$/)
    .filter({ hasText: '0 / 1' })
    .first()
    .click();
  await kitchen.at(/^fulfillment-item-\d+-apply$/).click();
  await kitchen
    .at(/^fulfillment-item-\d+-status$/)
    .filter({ hasText: 'Done' })
    .waitFor();
  await mark(kitchen, 'Picked up');
  await till.press('home-launcher-delivery');
  await till
    .at(/^delivery-\d+$/)
    .filter({ hasText: 'Picked up' })
    .waitFor();
});
