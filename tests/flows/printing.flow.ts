/*
 * Checks what comes out of the café's printers, using a simulator panel on the device itself,
 * where the papers can be found by their text. Several flows make a printer fail, by switching it
 * off or giving it a wrong address, wait for the notice that names it, and then let it work again
 * to see the missing paper come out. Others count the papers, because a ticket printed twice would
 * have a dish cooked twice. The panel stays open after a printer is looked at, so a flow closes it
 * before it goes on selling.
 */
import assert from 'node:assert/strict';
import Jimp from 'jimp-compact';
import { kinds } from '@/platform/simulator/kinds';
import type { Device } from './Device';
import { flow } from './harness';

/** The panel with the café's printers, open at one of them. */
const openPrinter = async (device: Device, name: string) => {
  // The tab opens and closes the panel, so it is pressed only when the panel is shut; otherwise
  // the press would hide the printers that the next line needs.
  if (!(await device.at('simulator-printers').isVisible())) await device.press('simulator-tab');
  await device.press('simulator-printers');
  await device.press(`simulator-${name}`);
};
const phone = kinds.find(({ title }) => title === 'Phone')?.profile;
const papers = (device: Device) => device.page.getByTestId('printed-paper');

/** Puts one piece on the bill; the sale is open. */
const choose = async (till: Device, name: string) => {
  await till.pick(name);
  await till.press('order-sale-control-15');
};
const payInCash = async (till: Device) => {
  // The ids are matched by their beginning and the first visible button is taken, so this works
  // for whatever amounts the till offers. It needs the payment screen to be open.
  await till.page.locator('[data-testid^="service-payment-action-cash-"]').filter({ visible: true }).first().click();
  await till.sees('Payment received');
  await till.role('button', 'Print receipt').click();
};

flow(
  'the kitchen gets its ticket before the guest pays and only once, even from a printer that was off',
  async house => {
    const till = await house.open({ as: 'Elena', on: 'tablet' });
    await openPrinter(till, 'kitchen');
    await till.press('simulator-switched-off');
    await till.press('simulator-tab');

    await till.press('home-sale');
    await choose(till, 'Butter Croissant');
    // Awaited before any payment: the ticket must have been sent when the dish went on the bill,
    // or there would be no trouble to report yet.
    await till.at('print-trouble').filter({ hasText: 'Kitchen' }).waitFor();
    await payInCash(till);
    await openPrinter(till, 'counter');
    // The receipt comes out at the counter while the kitchen's ticket is still stuck: one printer
    // that is off may not hold up another.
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

    // A copy of an earlier receipt is all that is printed: nobody cooks that again.
    const { id: orderId } = await house.sell('Elena', 'Salmon Bagel', [{ type: 'cash', amount: 14.58 }]);
    await house.ask('Elena', 'PUT', 'ORDER_COMPLETE', { userId: 'me', orderId }, {});
    await till.press('simulator-tab');
    await till.press('home-launcher-orders');
    await till.role('button', 'Print').first().click();
    await openPrinter(till, 'counter');
    await till.role('img', /Salmon Bagel/).waitFor();
    await openPrinter(till, 'kitchen');
    // The one paper is the ticket for the croissant. If printing the bagel's receipt had also sent
    // a ticket to the kitchen, there would be two.
    assert.equal(await papers(till).count(), 1);
  },
);

flow('each dish is cooked once, though its till fails and the table is split, joined and called off', async house => {
  const [first, second] = [
    await house.open({ as: 'Elena', on: 'tablet' }),
    await house.open({ as: 'Marcus', on: 'tablet' }),
  ];
  await openPrinter(second, 'kitchen');
  // The kitchen may have papers already, so the end of the flow compares with this number and not
  // with zero.
  const before = await papers(second).count();
  await second.press('simulator-switched-off');

  // The wait is set up before the sale, because a response that came earlier would be missed. Its
  // body is read later, for the ids of the order and its products.
  const told = first.page.waitForResponse(/kitchen-tickets/);
  await first.press('home-sale');
  await first.pick('Butter Croissant');
  await first.pick('Salmon Bagel');
  await first.press('order-sale-control-15');
  await first.at('print-trouble').filter({ hasText: 'Kitchen' }).waitFor();
  await first.network(false); // the till is out, with the ticket that it could not print

  const { order } = await (await told).json();
  // One bill for each product: a croissant and a bagel make two bills of one piece each.
  const bills = order.products.map(({ id }: { id: number }) => ({ products: [{ id, quantity: 1 }], services: [] }));
  const { newOrders } = await house.ask(
    'Marcus',
    'POST',
    'ORDER_SPLIT',
    { userId: 'me' },
    { orderId: order.id, bills },
  );
  // What was split off is joined to the new order, and the first order is then called off with
  // whatever is left in it. All of this happens while the kitchen's printer is off, so the ticket
  // has to follow the dishes from order to order.
  const joined = await house.sell('Marcus', 'Granola Bowl');
  const orderIds = newOrders.map(({ id }: { id: number }) => id);
  await house.ask('Marcus', 'POST', 'ORDER_MERGE_USERS', { userId: 'me', orderId: joined.id }, { orderIds });
  await house.ask('Marcus', 'PUT', 'ORDER_CANCELED', { userId: 'me', orderId: order.id }, {});

  await second.press('simulator-ready');
  await second.press('simulator-tab');
  await second.show('ORDER_DETAIL', { orderId: joined.id });
  await second.role('button', 'Complete and pay').click();
  await payInCash(second);
  await openPrinter(second, 'kitchen');
  // Between the two names only characters other than letters, digits and underscores may stand,
  // such as line breaks and dashes. The bowl and the bagel must therefore follow each other on the
  // same ticket.
  await second.role('img', /1 Granola Bowl\W+1 Salmon Bagel/).waitFor();
  // The first till returns with a ticket that has been overtaken by now. Its notice must go, and
  // the count below shows that no second paper came of it.
  await first.network(true);
  await first.at('print-trouble').waitFor({ state: 'hidden' });
  assert.equal(await papers(second).count(), before + 1);
});

flow('an owner pairs a printer near by, prints a test page, and reads why another one failed', async house => {
  const device = await house.open({ as: 'Elena', device: phone });
  await device.show('printer_manage');
  await device.role('button', 'Continue').click(); // Bluetooth is allowed
  await device.press('printer-manager-printer-Kitchen BT');
  await device
    .role('radio', /Kitchen BT/)
    .and(device.page.locator('[aria-checked=true]'))
    .waitFor();
  await device.press('printer-manager-print-test');
  await openPrinter(device, 'kitchen');
  await device.role('img', /Tandrel v/).waitFor();
  await device.press('simulator-switched-off');
  await device.press('simulator-tab');
  await device.press('printer-manager-printer-Kitchen');
  await device.press('printer-manager-print-test');
  // The message must name both the printer and its address; the port may differ from run to run,
  // so any number will do.
  await device.sees(/Kitchen is not answering at 127\.0\.0\.1:\d+/);
  await device.role('button', 'OK').click();
  await openPrinter(device, 'kitchen');
  await device.press('simulator-ready');
});

flow('what a new station makes prints there, and follows when the address of its printer is corrected', async house => {
  const till = await house.open({ as: 'Elena', on: 'tablet' });
  // Returns the address that stood there before. The first call puts in one where nothing prints
  // and keeps the real one, which the second call puts back.
  const readdress = async (address: string) => {
    await till.show('printer_manage');
    await till.press('printer-manager-settings-Bar');
    const before = await till.at('printer-remote-detail-reference').inputValue();
    await till.type('printer-remote-detail-reference', address);
    await till.press('printer-remote-detail-save');
    await till.at('printer-manager-settings-Bar').waitFor();
    return before;
  };
  const address = await readdress('127.0.0.1:9');

  await till.show('tag_manager');
  await till.press('tag-manager-add');
  await till.type('tag-detail-name', 'Pastry');
  await till.press('tag-detail-printerId');
  // The station is tied to the printer here and the roll to the station below; together they send
  // a sold Cinnamon Roll to the bar.
  await till.role('button', 'Bar').click();
  await till.press('tag-detail-save');
  await till.press('category-accordion-Bakery');
  await till.page.getByText('Cinnamon Roll', { exact: true }).filter({ visible: true }).click();
  await till.press('tag-item-assignation-edit');
  await till.role('button', 'Edit').waitFor();

  await till.show('order_sale');
  await choose(till, 'Cinnamon Roll');
  await payInCash(till);
  await till.at('print-trouble').filter({ hasText: 'Bar' }).waitFor();
  // No retry is pressed after this: the corrected address alone must bring the waiting ticket out.
  await readdress(address);
  await till.at('print-trouble').waitFor({ state: 'hidden' });
  await openPrinter(till, 'bar');
  await till.role('img', /- 1 Cinnamon Roll -/).waitFor();
});

flow('an owner puts her logo at the top of the receipts', async house => {
  const device = await house.open({ as: 'Elena', device: phone });
  await device.show('print_settings');
  await device.page.getByText('Receipt logo').click();
  await device.press('printer-receipt-upload-image');
  // Waited for before the press that opens it, since the event comes only once.
  const chooser = device.page.waitForEvent('filechooser');
  await device.press('printer-receipt-upload-picker-image');
  const buffer = await new Jimp(400, 100, '#203040').getBufferAsync('image/png');
  await (await chooser).setFiles({ name: 'logo.png', mimeType: 'image/png', buffer });
  await device.press('picker-crop-done');
  await device.press('printer-receipt-upload-test-print');
  await openPrinter(device, 'counter');
  await device.role('img', /▦/).waitFor();
});
