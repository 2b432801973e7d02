import { flow } from './harness';

flow('a manager adds a fee, corrects it and takes it away again', async house => {
  const phone = await house.open({ as: 'Elena' });
  await phone.show('tax_management');
  await phone.press('tax-manager-add');
  await phone.press('tax-manager-kind-option-1');
  await phone.type('tax-detail-name', 'Takeaway box');
  await phone.press('tax-detail-save');
  await phone.sees('Check the marked fields.');
  await phone.role('button', 'OK').click();
  await phone.type('tax-detail-fixed', '0.5');
  await phone.press('tax-detail-type-right');
  await phone.press('tax-detail-autoTakeOut');
  await phone.press('tax-detail-save');
  await phone.at('tax-summary-charge').filter({ hasText: '$0.50' }).waitFor();

  await phone.press('tax-summary-edit');
  await phone.type('tax-detail-rate', '8.875');
  await phone.press('tax-detail-save');
  await phone.at('tax-summary-charge').filter({ hasText: '8.875% + $0.50' }).waitFor();

  // A colleague sees it as the cloud keeps it.
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('tax_management');
  await tablet.role('button', /Takeaway box.*8\.875% \+ \$0\.50/s).click();
  await tablet.sees('Take out');

  await phone.press('tax-summary-back');
  await phone.role('button', /Takeaway box/).click();
  await phone.press('tax-summary-edit');
  await phone.press('tax-detail-menu');
  await phone.press('tax-detail-menu-sheet-option-0');
  await phone.press('dialog-positive');
  await phone.role('button', /Takeaway box/).waitFor({ state: 'detached' });
  await phone.at('tax-manager').waitFor();
});
