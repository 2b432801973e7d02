/*
 * Follows one saved, unpaid order through what can happen to it: it is changed and paid in the
 * first flow, cancelled and shared in the second. Both begin with save(), which leaves the device
 * on the order tray, where the order is then found by its text.
 */
import type { Device } from './Device';
import { flow } from './harness';

async function add(device: Device, name: string) {
  await device.pick(name);
  // Waits for the line in the order, so that the next press cannot come before the item is in.
  await device.role('button', new RegExp(`^1 × ${name}`)).waitFor();
}

/** Sells bread, which is saved and not paid yet. */
async function save(device: Device) {
  await device.press('home-sale');
  await add(device, 'Sourdough Loaf');
  await device.press('order-sale-control-14');
  await device.press('tab-order_tray');
}

const costs = (device: Device, total: string) => device.at('order-total').filter({ hasText: total }).waitFor();

flow('a saved order is found again, changed and paid', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await save(tablet);
  // The s flag lets the dots run across line breaks between the parts of the row.
  await tablet.role('button', /Walk-in customer.*1 item.*\$9\.18/s).click();
  await costs(tablet, '$9.18');

  await tablet.press('order-detail-edit');
  await add(tablet, 'Butter Croissant');
  await tablet.press('order-sale-control-14');
  await tablet.sees('2 items');

  await tablet.press('order-detail-complete');
  await tablet.press('service-payment-action-cash-1');
  await tablet.press('action-result-close');
  // The bread at $9.18 and a croissant at $4.59 make $13.77.
  await tablet.role('button', /2 items.*Completed.*\$13\.77/s).click();
  await tablet.at('order-transaction').filter({ hasText: 'Cash' }).waitFor();
});

flow('colleagues follow an order as it changes, and its customer sees it by a link', async house => {
  const colleague = await house.open({ as: 'Marcus' });
  // Opened before the order exists, so the order has to arrive in the tray without a reload.
  await colleague.press('tab-order_tray');
  await colleague.at('order-tray').waitFor();
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await save(tablet);
  await colleague.role('button', /1 item.*\$9\.18/s).click();
  await tablet.role('button', /1 item.*In progress.*\$9\.18/s).click();

  await tablet.press('order-detail-menu');
  await tablet.role('button', 'Cancel the order').click();
  await tablet.press('cancellation-reason-confirm');
  await colleague.at('order-total').waitFor();
  // The cancellation was confirmed without choosing a reason, and the open page of the colleague
  // says so.
  await colleague.sees('The business gave no reason.');

  await colleague.press('order-detail-menu');
  await colleague.role('button', 'Share with the customer').click();
  const link = await colleague.at('order-detail-link-link').innerText();
  const phone = await house.unpack();
  // The link alone leads to the order; nobody signs in on this phone.
  await phone.start(link);
  await costs(phone, '$9.18');
  await phone.sees('Harbor Café');
});
