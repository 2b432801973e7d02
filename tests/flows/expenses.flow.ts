import { writePdf } from '../../cloud/pdf';
import { flow } from './harness';

const BEANS = 'Latte';

flow(
  'a bill is entered by hand, goes to stock once and to cost, is paid once though an answer is lost, and is found again',
  async house => {
    house.editItem(BEANS, { allowedStock: true, measure: 'general', units: 'each', costBaseMethod: 'last' });
    const phone = await house.open({ as: 'Elena' });
    await phone.show('warehouse_detail', {});
    await phone.type('inventory-warehouse-detail-name', 'Cellar');
    await phone.press('inventory-warehouse-detail-save');
    await phone.at('inventory-warehouse-summary-back').waitFor();

    await phone.show('expense_list', {});
    await phone.press('expenses-tray-empty-add');
    await phone.press('expense-sale-supplier-edit');
    await phone.type('supplier-detail-name', 'Acme Roasters');
    await phone.press('supplier-detail-save');
    await phone.at('expense-sale-supplier-choose').filter({ hasText: 'Acme Roasters' }).waitFor();
    await phone.type('expense-sale-supplierBillNumber', 'A-77');
    await phone.press('expense-sale-search');
    await phone.pick(BEANS, 'expense-sale-items');
    await phone.press('expense-sale-items-confirm');
    await phone.press('expense-sale-line');
    await phone.type('expense-sale-editor-price', '12');
    await phone.type('expense-sale-editor-quantity', '5');
    await phone.press('expense-sale-editor-continue');
    await phone.sees('$64.80');

    // The cloud stores the expense, and nobody here hears of it.
    await phone.loseAnswer(/\/expenses$/);
    await phone.press('expense-sale-submit');
    await phone.at('expense-detail-pay').waitFor();
    await phone.press('expense-detail-pay');
    await phone.press('expense-payment-action-paymentType-card');
    await phone.type('expense-payment-action-amount', '14.8');
    await phone.press('expense-payment-action-rest');
    await phone.press('expense-payment-action-paymentType-cash');
    await phone.type('expense-payment-action-amount', '100');
    await phone.sees('$50.00');
    await phone.press('expense-payment-action-save');
    await phone.at('expense-detail-states').filter({ hasText: 'Paid' }).waitFor();
    await phone.press('expense-detail-back');

    await phone.type('expenses-tray-search-input', 'acme');
    await phone.at('expenses-tray-row').filter({ hasText: '$64.80' }).waitFor();
    const tablet = await house.open({ as: 'Elena', on: 'tablet' });
    await tablet.show('inventory_stock', {});
    await tablet.role('button', `${BEANS}: 5`).waitFor();
    await tablet.show('supplier_manager', {});
    await tablet.at('supplier-manager-top').filter({ hasText: '1 expense' }).waitFor();

    // The delivery note turns up after its bill.
    const note = 'inventory-movement-detail';
    await tablet.show('inventory_movement_detail', {});
    await tablet.press(`${note}-types-option-0`);
    await tablet.press(`${note}-add-product`);
    await tablet.pick(BEANS, `${note}-items`);
    await tablet.type(`${note}-line-quantity`, '5');
    await tablet.press(`${note}-line-done`);
    await tablet.press(`${note}-save`);
    await tablet.sees(/In stock with its bill since .*: Latte/);
  },
);

flow('a bill is read from a PDF though the answer is lost, and what was not read is asked for', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('expense_list', {});
  const lines = [
    'Invoice 4711  03/09/2026',
    'Description  Quantity  Price  Amount',
    'Paper filters  3  2.00  8.00',
    'Total 8.00',
  ];
  const bill = writePdf(lines.map(text => ({ text })));
  const choose = async (picker: string) => {
    const chooser = tablet.page.waitForEvent('filechooser');
    await tablet.press(`${picker}-document`);
    const file = { name: 'bill.pdf', mimeType: 'application/pdf', buffer: Buffer.from(bill) };
    await (await chooser).setFiles(file);
  };
  // The cloud reads it, and then the network is gone.
  await tablet.context.route(
    /\/from-file$/,
    async route => {
      await route.fetch();
      await tablet.network(false);
      await route.abort();
    },
    { times: 1 },
  );
  await tablet.press('expenses-tray-camera');
  await choose('expenses-tray-picker');
  await tablet.role('button', 'OK').click();
  await tablet.network(true);
  await tablet.press('expenses-tray-camera');
  await tablet.sees('The bill says $8.00, the lines come to $6.00');
  await tablet.press('expense-detail-add-attachment');
  await choose('expense-detail-picker');
  await tablet.at('expense-detail-attachment').waitFor();

  await tablet.press('expense-detail-complete');
  await tablet.press('expense-sale-supplier-choose');
  await tablet.press('supplier-selector-add');
  await tablet.type('supplier-detail-name', 'Corner Paper');
  await tablet.press('supplier-detail-save');
  await tablet.at('expense-sale-supplier-choose').filter({ hasText: 'Corner Paper' }).waitFor();
  await tablet.press('expense-sale-line');
  await tablet.type('expense-sale-editor-quantity', '4');
  await tablet.press('expense-sale-editor-continue');
  await tablet.press('expense-sale-payment-paid');
  await tablet.press('expense-sale-submit');
  await tablet.sees('How was it paid?');
  await tablet.press('dialog-positive');
  await tablet.press('expense-sale-payment-way-cash');
  await tablet.press('expense-sale-submit');
  await tablet.at('expense-detail-states').filter({ hasText: 'Paid' }).waitFor();
});
