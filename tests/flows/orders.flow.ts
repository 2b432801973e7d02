import type { Device } from './Device';
import { flow } from './harness';

const PICKER = 'order-sale-search-completed';

async function add(device: Device, name: string) {
  await device.type(`${PICKER}-search-input`, name);
  await device.page.getByText(name, { exact: true }).filter({ visible: true }).click();
  await device.role('button', new RegExp(`^1 × ${name}`)).waitFor();
}

const costs = (device: Device, total: string) => device.at('order-total').filter({ hasText: total }).waitFor();

flow('a saved order is found again, changed, paid and shared', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  await add(tablet, 'Sourdough Loaf');
  await tablet.press('order-sale-control-14');
  await tablet.press('tab-order_tray');
  await tablet.role('button', /Walk-in customer.*1 item.*\$9\.18/s).click();
  await costs(tablet, '$9.18');

  await tablet.press('order-detail-edit');
  await add(tablet, 'Butter Croissant');
  await tablet.press('order-sale-control-14');
  await tablet.sees('2 items');

  await tablet.press('order-detail-complete');
  await tablet.press('service-payment-action-cash-1');
  await tablet.press('action-result-close');
  await tablet.role('button', /2 items.*Completed.*\$13\.77/s).click();
  await tablet.at('order-transaction').filter({ hasText: 'Cash' }).waitFor();

  // Her customer looks at it later, and has never heard of Tandrel.
  await tablet.press('order-detail-menu');
  await tablet.role('button', 'Share with the customer').click();
  const link = await tablet.at('order-detail-link-link').innerText();
  const phone = await house.unpack();
  await phone.start(link);
  await costs(phone, '$13.77');
  await phone.sees('Harbor Café');
});
