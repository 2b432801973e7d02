import { flow } from './harness';

flow('a manager makes a gift card for a guest, and blocks it when it is lost', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('gift_card_summary');
  await tablet.press('gift-card-summary-add');
  await tablet.type('gift-card-generate-amount', '50');
  await tablet.press('gift-card-generate-button');
  await tablet.at('gift-card-summary-card').filter({ hasText: '$50.00' }).first().click();
  await tablet.at('balance-movements-balance').filter({ hasText: '$50.00' }).waitFor();
  await tablet.at('balance-movements-movement').filter({ hasText: '+$50.00' }).waitFor();

  await tablet.press('balance-movements-bind-customer');
  await tablet.type('customer-picker-input', 'Nora');
  await tablet.sees('Nora Flaherty');
  await tablet.role('button', /Nora Flaherty/).click();
  await tablet.at('balance-movements-clear-customer').waitFor();
  await tablet.press('balance-movements-menu');
  await tablet.role('button', 'Block').click();
  await tablet.press('dialog-positive');
  await tablet.sees('Blocked');

  // Whoever answers for no money reads how the number ends.
  const phone = await house.open({ as: 'Marcus' });
  await phone.show('gift_card_list');
  await phone.at('gift-card-list-card').filter({ hasText: 'Nora Flaherty' }).filter({ hasText: 'Blocked' }).waitFor();
});
