/*
 * Plays two flows through the screens of a shop: one follows the stock of a muffin through
 * movements, sales and counts on two devices, the other receives goods from a PDF delivery note.
 * Both write their movements through the same editor, whose element ids start with EDITOR. The
 * steps build on each other, because an expected figure is the sum of what was booked before it in
 * the flow. Whoever adds or drops a movement has to work out the later figures again.
 */
import { writePdf } from '../../cloud/pdf';
import type { Device } from './Device';
import { flow } from './harness';

const EDITOR = 'inventory-movement-detail';
const MUFFIN = 'Blueberry Muffin';

/** A document with one item; `kind` is its place in the list of what can have happened. */
async function move(device: Device, kind: number, amount: string, choose?: () => Promise<void>) {
  await device.show('inventory_movement_detail', {});
  await device.press(`${EDITOR}-types-option-${kind}`);
  await device.press(`${EDITOR}-add-product`);
  await device.pick(MUFFIN, `${EDITOR}-items`);
  // Runs after the item is picked and before the amount is typed, so a unit chosen here is the one
  // the amount counts in: 2 with Dozen becomes 24.
  await choose?.();
  await device.type(`${EDITOR}-line-quantity`, amount);
  await device.press(`${EDITOR}-line-done`);
  await device.press(`${EDITOR}-save`);
  // Returning only once the summary stands there means that the movement is saved; without this
  // wait the caller could open the next screen while the editor is still busy.
  await device.at('inventory-movement-summary-line').waitFor();
}

flow('goods are received, moved, sold, counted and thrown away, and the stock follows', async house => {
  // The muffin ends the flow at 7, above this minimum of 3, so the management screen can say that
  // there is enough of everything.
  const counted = { allowedStock: true, measure: 'general', units: 'each', minStock: 3 };
  house.editItem(MUFFIN, { ...counted, barcode: '2000000000411' });
  const phone = await house.open({ as: 'Elena' });
  // Whoever counts before there is a warehouse is led to where one is made.
  await phone.show('inventory_stock', {});
  await phone.press(`inventory-stock-manager-item-${MUFFIN}`);
  await phone.at('inventory-warehouse-manager-empty-add').waitFor();
  await phone.press('inventory-warehouse-manager-back');
  await phone.press('inventory-stock-manager-back');
  await phone.openSetting('catalog', 'warehouses');
  await phone.press('inventory-warehouse-manager-empty-add');
  for (const name of ['Cellar', 'Counter']) {
    await phone.type('inventory-warehouse-detail-name', name);
    await phone.press('inventory-warehouse-detail-save');
    await phone.press('inventory-warehouse-summary-back');
    // The button of the empty list served for the first warehouse. With Cellar in the list the
    // second one is begun from the ordinary add button, and after Counter no further form is
    // opened.
    if (name === 'Cellar') await phone.press('inventory-warehouse-manager-add');
  }

  await move(phone, 0, '2', async () => {
    await phone.press(`${EDITOR}-line-unit`);
    await phone.role('button', 'Dozen').click();
  });
  await phone.sees('24');
  await move(phone, 2, '10');
  await phone.sees('Cellar → Counter');
  await move(phone, 3, '1');
  await house.sell('Marcus', MUFFIN);

  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('inventory_stock', {});
  const stock = (text: string) => tablet.role('button', `${MUFFIN}: ${text}`).waitFor();
  // 24 came in, 10 of them only changed the warehouse, and one left with the last movement and one
  // with the sale: 24 − 1 − 1 = 22.
  await stock('22');
  // Somebody corrects the shelf while a colleague goes on selling.
  await tablet.press(`inventory-stock-manager-item-${MUFFIN}-Counter-less`);
  await stock('21');
  await house.sell('Marcus', MUFFIN);
  await tablet.press('inventory-stock-manager-save');
  // The save books the correction as a difference and not as the 21 that stood on the screen: 22 −
  // 1 corrected − 1 sold in the meantime = 20. Writing the seen figure would have swallowed the
  // sale.
  await stock('20');

  // Two count the same shelf, and its difference is booked once.
  await phone.show('inventory_stock', {});
  // Both devices must hold an unsaved 5 before either of them saves. With the saves inside this
  // loop the second device could start from the new count, and the two would not collide.
  for (const device of [phone, tablet]) {
    await device.at(`inventory-stock-manager-item-${MUFFIN}-Counter`).click();
    await device.type('inventory-stock-quantity-value', '5');
    await device.press('inventory-stock-quantity-done');
    await device.at('inventory-stock-manager-save').waitFor();
  }
  await phone.press('inventory-stock-manager-save');
  await phone.sees('Stock saved');
  await tablet.press('inventory-stock-manager-save');
  await tablet.sees(/Somebody has just counted the same: Blueberry Muffin/);
  await tablet.press('dialog-positive');
  await tablet.role('button', `${MUFFIN} / Counter: 5`).waitFor();
  // The next thing that is scanned ends the entry before it.
  await tablet.scan('2000000000411');
  await tablet.type('inventory-stock-quantity-value', '7');
  await tablet.scan('2000000000411');
  await tablet.role('button', `${MUFFIN}: 7`).waitFor();

  await phone.show('inventory_management', {});
  await phone.sees('There is enough of everything');
  await phone.show('item_inventory_movements', { itemId: 0 });
  await phone.sees('Nothing has moved yet');
});

flow('a delivery note is read, looked at and received', async house => {
  const counted = { allowedStock: true, measure: 'general', units: 'each' };
  house.editItem('Sparkling Water', counted);
  // The tart gets the sku that the note prints as its code, while nothing is set up for X-1, so
  // the straws stay unmatched in the first reading.
  house.editItem('Lemon Tart', { ...counted, sku: 'TART-9' });
  const phone = await house.open({ as: 'Elena' });
  await phone.show('warehouse_detail', {});
  await phone.type('inventory-warehouse-detail-name', 'Back room');
  await phone.press('inventory-warehouse-detail-save');
  await phone.at('inventory-warehouse-summary-back').waitFor();

  const lines = [
    'Delivery note no. 2026-114',
    'Code  Description  Quantity  Price',
    '2000000000107  Water, sparkling  24  0.45',
    'TART-9  Lemon tart  6  2.10',
    'X-1  Straws  500  0.02',
  ];
  const note = writePdf(lines.map(text => ({ text })));
  // Reads the same note at each call. What is passed as `complete` runs when the lines have been
  // recognised but not yet confirmed, while an unmatched one can still be put into the catalog.
  const read = async (complete?: () => Promise<void>) => {
    await phone.show('inventory_movement_list', {});
    // The wait begins before the presses, because the chooser opens during them and would
    // otherwise be missed. It stays a promise until then: awaiting it here would block the very
    // press that opens it.
    const chooser = phone.page.waitForEvent('filechooser');
    await phone.press('inventory-movements-camera');
    await phone.press('inventory-from-file-picker-document');
    await (await chooser).setFiles({ name: 'note.pdf', mimeType: 'application/pdf', buffer: Buffer.from(note) });
    await phone.sees(/500 · Not in the catalog/);
    await phone.at('inventory-from-file-movement').filter({ hasText: '24 × $0.45' }).waitFor();
    await complete?.();
    await phone.press('inventory-from-file-confirm');
  };
  await read();
  await phone.press(`${EDITOR}-save`);
  // Index 1 is the second line, so water and tart must both have arrived.
  await phone.at('inventory-movement-summary-line').nth(1).waitFor();
  // The way back leads past the paper.
  await phone.press('inventory-movement-summary-back');
  await phone.at('inventory-movements').waitFor();
  // A colleague has found the same note, and writes down what is new on it.
  await read(async () => {
    await phone.at('inventory-from-file-unmatched').filter({ hasText: 'Straws' }).click();
    await phone.press('inventory-from-file-ways-option-1');
    await phone.press('item-category-selector-Bakery');
    await phone.press('item-service-detail-save');
    await phone.at('inventory-from-file-movement').filter({ hasText: '500 × $0.02' }).waitFor();
  });
  await phone.press(`${EDITOR}-save`);
  // Though the straws make this reading longer than the first, it is met by the number printed on
  // the note.
  await phone.sees(/2026-114 was received already/);
});
