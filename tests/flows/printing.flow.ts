import assert from 'node:assert/strict';
import type { Device } from './Device';
import { flow } from './harness';

/** The panel with the café's printers, open at one of them. */
const openPrinter = async (device: Device, name: string) => {
  if (!(await device.at('simulator-printers').isVisible())) await device.press('simulator-tab');
  await device.press('simulator-printers');
  await device.press(`simulator-${name}`);
};
const papers = (device: Device) => device.page.getByTestId('printed-paper');

flow('the kitchen gets its ticket once, even from a printer that was off when the guest paid', async house => {
  const till = await house.open({ as: 'Elena', on: 'tablet' });
  await openPrinter(till, 'kitchen');
  await till.press('simulator-switched-off');
  await till.press('simulator-tab');

  await till.press('home-sale');
  await till.type('order-sale-search-completed-search-input', 'Butter Croissant');
  await till.page.getByText('Butter Croissant', { exact: true }).filter({ visible: true }).first().click();
  await till.press('order-sale-control-15');
  await till.page.locator('[data-testid^="service-payment-action-cash-"]').filter({ visible: true }).first().click();
  await till.sees('Payment received');
  await till.role('button', 'Print receipt').click();
  await openPrinter(till, 'counter');
  await till.role('img', /TOTAL \$4\.59/).waitFor();
  await till.at('print-trouble').filter({ hasText: 'Kitchen' }).waitFor();

  // The ticket outlives the application.
  await till.start();
  await till.at('print-trouble').filter({ hasText: 'Kitchen' }).waitFor();
  await openPrinter(till, 'kitchen');
  await till.press('simulator-ready');
  await till.press('print-trouble-retry');
  await till.at('print-trouble').waitFor({ state: 'hidden' });
  await till.role('img', /- 1 Butter Croissant -/).waitFor();
  assert.equal(await papers(till).count(), 1);
});
