/*
 * The flows here change what is added to prices, and then look at the result from another side: a
 * second device, or a later sale. The first follows one fee from its creation to its removal, the
 * second compares the same item sold before and after a new tax, and the third compares the shown
 * price of a coffee before and after card prices are set up.
 */
import { flow } from './harness';

flow('a manager adds a fee, corrects it and takes it away again', async house => {
  const phone = await house.open({ as: 'Elena' });
  await phone.show('tax_management');
  await phone.press('tax-manager-add');
  await phone.press('tax-manager-kind-option-1');
  await phone.type('tax-detail-name', 'Takeaway box');
  // Neither a rate nor a fixed amount has been given yet, so the form has to refuse and stay open
  // for the correction.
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
  // The s flag lets the dots run across line breaks, as name and charge may stand on separate
  // lines; the dollar sign, plus and points are escaped to be taken literally.
  await tablet.role('button', /Takeaway box.*8\.875% \+ \$0\.50/s).click();
  await tablet.sees('Take out');

  await phone.press('tax-summary-back');
  await phone.role('button', /Takeaway box/).click();
  await phone.press('tax-summary-edit');
  await phone.press('tax-detail-menu');
  await phone.press('tax-detail-menu-sheet-option-0');
  await phone.press('dialog-positive');
  await phone.at('tax-manager').waitFor();
  // Waiting for the manager comes first, since the button is also absent from the screens before
  // it.
  await phone.role('button', /Takeaway box/).waitFor({ state: 'detached' });
});

flow('what is sold already carries a new tax from the next sale on', async house => {
  // This sale sets the price to compare with, so it must be made before the tax exists.
  const before = await house.sell('Elena', 'Blueberry Muffin');
  const phone = await house.open({ as: 'Elena' });
  await phone.show('tax_management');
  await phone.press('tax-manager-add');
  await phone.press('tax-manager-kind-option-0');
  await phone.type('tax-detail-name', 'Harbor levy');
  await phone.type('tax-detail-rate', '10');
  await phone.press('tax-detail-save');
  await phone.sees('Add it to every item that is taxed?');
  await phone.press('dialog-positive');
  await phone.sees('Added to the items');
  const { total } = await house.sell('Elena', 'Blueberry Muffin');
  if (!(total > before.total)) throw new Error(`A muffin still costs ${total}.`);
});

flow('cards cost more from the next sale on, once a manager has said so', async house => {
  const tablet = await house.open({ as: 'Marcus', on: 'tablet' });
  // Looks up the coffee in a new sale and goes back without selling it, so it can be called again.
  // It starts from home, which is why the tab is pressed before the second call.
  const sees = async (price: string) => {
    await tablet.press('home-sale');
    await tablet.type('order-sale-search-completed-search-input', 'Filter Coffee');
    await tablet.sees(price);
    await tablet.press('order-sale-back');
  };
  await sees('$3.00');

  await tablet.openSetting('sales', 'cash_discount');
  await tablet.press('cash-discount-cash-discount');
  await tablet.type('cash-discount-rate', '4');
  await tablet.press('cash-discount-net');
  await tablet.press('cash-discount-save');
  await tablet.sees('Saved');
  await tablet.press('cash-discount-back');

  await tablet.press('settings-surcharge');
  await tablet.press('surcharge-enabled');
  await tablet.type('surcharge-rate', '3');
  // The two rates build on each other: 100.00 with 4% is 104.00, and 3% on top of that makes
  // 107.12.
  await tablet.sees('What costs $100.00 in cash costs $107.12 by credit card.');
  await tablet.press('surcharge-save');
  await tablet.press('settings-cash_discount');
  await tablet.at('card-prices-both').waitFor();
  await tablet.press('cash-discount-back');
  await tablet.press('tab-home_professional');
  // The item shows the 4% alone, 3.00 × 1.04 = 3.12; the surcharge of 3% is not in this price.
  await sees('$3.12');
});
