/*
 * Cuts the connection at different moments of a sale and checks that cash can still be taken and
 * that a restart loses nothing. Most of the work lies in the order of steps: a device first loads
 * what it needs, then loses the cloud, sells, and in several flows comes back online to compare
 * what colleagues or the cloud see. A device cut off too early has nothing to show, which one flow
 * tests on purpose. Totals carry 8% tax, so a missing item or a changed tax shows in the figures.
 */
import assert from 'node:assert/strict';
import type { Device, Size } from './Device';
import type { House } from './House';
import { flow } from './harness';

const PAY = 'order-sale-control-15';

/**
 * Waits for the cart line, which has to begin with `1 ×`, so it is meant for an item that is not
 * in the cart yet. The name goes into the pattern as it is; characters with a meaning in regular
 * expressions would need escaping.
 */
const add = async (till: Device, name: string) => {
  await till.pick(name);
  await till.role('button', new RegExp(`^1 × ${name}`)).waitFor();
};
/**
 * Hands back the wait itself, so a caller has to await it for the total to be checked.
 */
const costs = (till: Device, total: string) => till.at('order-sale-total-amount').filter({ hasText: total }).waitFor();

/** What a sale asks for comes behind the first screen. */
async function openTill(house: House, name: string, on: Size = 'tablet') {
  // Opened without a name, so that nobody is signed in before the listeners below are in place.
  const till = await house.open({ on });
  // The listeners come before the sign-in, because Playwright reports an event only to those who
  // are waiting already. All five answers have to arrive before a flow may cut the cloud.
  const fetched = ['item-categories', 'modifier-groups', 'taxes', 'discounts', 'denominations'].map(answer =>
    till.context.waitForEvent('requestfinished', request => request.url().includes(`/${answer}`)),
  );
  await Promise.all([till.signIn(house.keysOf(name)), ...fetched]);
  return till;
}

flow(
  'without a network a till sells, gives change and starts again, and the cloud hears of each sale once',
  async house => {
    const till = await openTill(house, 'Elena');
    await till.press('home-sale');
    await add(till, 'Oat Cookie');
    await costs(till, '$3.51');
    // The printers of the house still answer.
    await till.loseCloud();
    await add(till, 'Butter Croissant');
    // $3.51 for the cookie from before the cut and $4.59 for the croissant from after it.
    await costs(till, '$8.10');
    await till.press(PAY);
    await till.role('button', 'Cash: $10.00').click();
    await till.at('action-result-figure').filter({ hasText: '$1.90' }).waitFor();
    await till.role('button', 'New sale').click();
    await till.sees('One sale will be sent');
    await till.press('simulator-tab');
    await till.press('simulator-printers');
    await till.press('simulator-kitchen');
    await till.role('img', /1 Butter Croissant/).waitFor();

    // The cloud is still gone, so the first sale has to come back from the device. The count of
    // two further down shows that it did.
    await till.start();
    await till.press('home-sale');
    await add(till, 'Espresso');
    await costs(till, '$3.51');
    await till.press(PAY);
    await till.press('offline-cash-exact');
    await till.role('button', 'New sale').click();
    await till.sees('2 sales will be sent');
    const office = await house.open({ as: 'Elena' });
    // Reaches the cloud before the two sales of the till and is still listed above them, so the
    // list goes by the time of sale and not of arrival.
    await house.sell('Elena', 'Latte', [{ type: 'cash', amount: 5.4 }]);
    await office.press('tab-order_tray');
    await office.at('order-tray-control-2').waitFor();
    await till.comeOnline();
    await till.at('order-sale-offline').waitFor({ state: 'hidden' });
    // Colleagues find them below what was sold since.
    await office.at('order-tray-control-2').nth(2).filter({ hasText: '$8.10' }).waitFor();
    // The pictures that were missing come, too.
    await till.page.locator('img[src*="/resource/"]').filter({ visible: true }).first().waitFor();

    const orders = await house.ordersOf('Elena');
    // Compares the whole list: a sale sent twice would add a fourth entry, and a lost one would
    // leave only two.
    assert.deepEqual(
      orders.map(({ total, paymentStatus }) => [total, paymentStatus]),
      [
        [5.4, 'completed'],
        [3.51, 'completed'],
        [8.1, 'completed'],
      ],
    );
  },
);

flow('a note whose payment was lost with the network is not asked for again', async house => {
  const till = await house.open({ as: 'Elena', on: 'tablet' });
  await till.press('home-sale');
  await add(till, 'Oat Cookie');
  await till.press(PAY);
  // The payment has to be open before the cloud goes, so that the payment itself is what fails and
  // not the way to it.
  await till.at('service-payment-action-cash-1').waitFor();
  await till.loseCloud();
  await till.role('button', 'Cash: $5.00').click();
  await till.press('dialog-positive');
  // $5.00 less $3.51. The till goes from the dialog to the change without asking for the amount a
  // second time.
  await till.at('action-result-figure').filter({ hasText: '$1.49' }).waitFor();
});

flow('whoever has just signed in sells, though the network goes before her first sale', async house => {
  const till = await openTill(house, 'Marcus');
  // The application's files come over it, too.
  await till.context.route(/./, route => route.abort());
  // Until `unroute`, requests are aborted, so the screens, the item, the payment and the receipt
  // have to be on the device already.
  await till.press('home-sale');
  await add(till, 'Lemon Tart');
  await till.press(PAY);
  await till.press('offline-cash-exact');
  // What it prints has come along.
  await till.role('button', 'Print receipt').click();
  await till.role('button', 'New sale').click();
  await till.context.unroute(/./);
  await till.press('simulator-tab');
  await till.press('simulator-printers');
  await till.press('simulator-counter');
  await till.role('img', /1 Lemon Tart/).waitFor();
  await till.press('simulator-kitchen');
  await till.role('img', /1 Lemon Tart/).waitFor();
});

flow('a paid sale that the cloud refuses is entered anew, and stays on the device until then', async house => {
  const till = await openTill(house, 'Elena', 'phone');
  await till.press('home-sale');
  await till.pick('Sourdough Loaf');
  // On the phone the cart lies behind this button, so it is opened before the total is read.
  await till.role('button', /See the cart/).click();
  await costs(till, '$9.18');
  await till.loseCloud();
  await till.press(PAY);
  await till.role('button', 'Cash: $10.00').click();
  await till.role('button', 'New sale').click();
  // Takes the tax away while the till holds a sale at $9.18. The loaf now costs $8.50, and the
  // cloud refuses the old sale.
  house.editItem('Sourdough Loaf', { itemTaxIds: [] });
  await till.regainCloud();
  await till.start();
  await till.at('refused-sale').filter({ hasText: 'Sourdough Loaf' }).waitFor();
  await till.press('refused-sale-main');
  await costs(till, '$8.50');
  // Starts again between entering and paying. The refused sale has to be offered once more, as it
  // is not settled yet.
  await till.start();
  await till.press('refused-sale-main');
  await costs(till, '$8.50');
  await till.press(PAY);
  await till.at('service-payment-action-cash-1').waitFor();
  // The notice goes once the new sale has got as far as the payment.
  await till.at('refused-sale').waitFor({ state: 'hidden' });
});

flow('guests at a table pay in cash while the network is gone, and newcomers sit down and eat', async house => {
  const till = await house.open({ as: 'Vivian', on: 'tablet' });
  // Takes one item from the cart to the closed receipt without a network; the order screen has to
  // be open.
  const buy = async (name: string) => {
    await add(till, name);
    await till.press(PAY);
    await till.press('offline-cash-exact');
    await till.press('action-result-close');
  };
  await till.press('tab-table_management_tab');
  await till.press('tables-table-10');
  await till.press('table-open-confirm');
  await add(till, 'Corn Soup');
  await till.press('order-sale-control-14');
  await till.at('table-order-complete').waitFor();
  await till.press('table-session-back');
  // A colleague who has never served them knows what they had.
  const other = await house.open({ as: 'Omar', on: 'phone' });
  // Set up before the tab is pressed, so that the answer cannot slip by. The digits in the pattern
  // stand for one particular session, which has to be read before the phone goes offline.
  const isRead = other.context.waitForEvent('requestfinished', request => /table-sessions\/\d+/.test(request.url()));
  await other.press('tab-table_management_tab');
  await other.at('tables-table-10').waitFor();
  await isRead;
  await other.loseCloud();
  await other.press('tables-table-10');
  await other.sees('Corn Soup');
  await till.loseCloud();

  await till.press('tables-table-10');
  await till.press('table-order-edit');
  await till.press('dialog-positive');
  await till.press('table-session-add');
  await buy('Coffee');
  // Whoever does not find it at the table orders it again.
  await till.at('table-order').filter({ hasText: 'Coffee' }).waitFor();
  await till.press('table-order-complete');
  await till.press('dialog-positive');
  await till.press('offline-cash-exact');
  await till.press('action-result-close');
  // This is the soup alone, $11.00 plus 8%. The coffee was paid as an order of its own.
  await till.sees('Fully paid $11.88');
  await till.press('table-session-back');

  await till.press('tables-table-12');
  await till.press('table-open-confirm');
  // Table 10 opened with one confirmation while the cloud was there; without it there is a dialog
  // to accept as well.
  await till.press('dialog-positive');
  await till.sees('Table 12');
  await buy('Iced Tea');
  // Meanwhile her phone has closed the application in her pocket.
  await other.start();
  await other.press('tab-table_management_tab');
  await other.press('tables-table-10');
  await other.sees('Corn Soup');

  await till.comeOnline();
  await till.show('TABLE_MANAGEMENT_TAB');
  await till.press('tables-table-10');
  // Both orders, soup and coffee, have to be at the table, with nothing left to collect.
  await till.at('table-order').nth(1).waitFor();
  await till.at('table-order-complete').waitFor({ state: 'detached' });
});

flow('whoever picks up what she has ordered before pays it in cash while the network is gone', async house => {
  const till = await openTill(house, 'Elena');
  await till.press('home-sale');
  await add(till, 'Sourdough Loaf');
  await till.press('order-sale-control-14');
  await till.press('tab-order_tray');
  await till.at('order-tray-control-2').first().click();
  // Makes sure that the order is on the screen before the cloud goes.
  await till.at('order-detail-complete').waitFor();
  await till.loseCloud();
  await till.press('order-detail-complete');
  await till.press('dialog-positive');
  await till.press('offline-cash-exact');
  await till.press('action-result-close');
  await till.at('order-detail-complete').waitFor({ state: 'detached' });
  await till.comeOnline();
  await till.at('order-tray-control-2').first().filter({ hasText: 'Completed' }).waitFor();
});

flow('a visit is over with the cash that was taken for it while the network is gone', async house => {
  const { id, services } = await house.book('Tom', 'Coffee Tasting', new Date());
  const till = await openTill(house, 'Tom');
  await till.show('service_detail', { serviceId: services[0].id });
  await till.at('service-detail-finish').waitFor();
  await till.loseCloud();
  await till.press('service-detail-finish');
  await till.press('dialog-positive');
  await till.press('dialog-positive');
  await till.press('offline-cash-exact');
  await till.press('action-result-close');
  await till.at('service-detail-summary').filter({ hasText: 'Completed' }).waitFor();
  await till.comeOnline();
  // Looks at the order this time and not at the service, since the cash has to settle both.
  await till.show('order_detail', { orderId: id });
  await till.sees('Processed');
  await till.at('order-detail-service-step').waitFor({ state: 'detached' });
});

flow('whoever has never seen the tables is not told that there are none while the network is gone', async house => {
  const phone = await house.open({ as: 'Omar', on: 'phone' });
  await phone.loseCloud();
  await phone.press('tab-table_management_tab');
  // Nothing was loaded before the cut, so an error has to appear and not an empty room.
  await phone.sees('Something went wrong');
  await phone.regainCloud();
  await phone.role('button', 'Try again').click();
  await phone.at('tables-table-10').waitFor();
});

flow('guests who share a bill pay in cash, one after the other, though the network goes between them', async house => {
  const till = await house.open({ as: 'Vivian', on: 'tablet' });
  await till.press('tab-table_management_tab');
  await till.press('tables-table-7');
  await till.press('table-open-confirm');
  await add(till, 'Corn Soup');
  await till.press('order-sale-control-14');
  await till.press('table-order-complete');
  await till.press('service-payment-action-split');
  await till.press('order-split-by-person');
  await till.press('order-split-parts-3');
  await till.press('order-split-continue');
  // Three bills for $11.88 make $3.96 each. Seeing the third one shows that the split is complete
  // before the cloud goes.
  await till.at('service-payment-action-bill-3').waitFor();
  await till.loseCloud();

  await till.press('service-payment-action-cash-exact');
  // The first payment runs into the lost connection and asks; the second goes to the offline cash
  // directly.
  await till.press('dialog-positive');
  await till.press('action-result-close');
  await till.press('service-payment-action-cash-exact');
  await till.press('offline-cash-exact');
  await till.press('action-result-close');
  // The third one looks for her purse, and another table calls.
  await till.press('service-payment-action-back');
  await till.press('table-order-collect');
  await till.press('dialog-positive');
  await till.press('offline-cash-exact');
  await till.press('action-result-close');
  // Covers all three shares, although the last was collected from the table and not from the
  // split.
  await till.sees('Fully paid $11.88');

  await till.comeOnline();
  await till.press('table-session-close');
  await till.at('tables-table-7').waitFor();
  const orders = await house.ordersOf('Vivian');
  // The three payments have to add up in the cloud, with none dropped and none counted twice.
  assert.deepEqual([orders[0].paid, orders[0].paymentStatus], [11.88, 'completed']);
});
