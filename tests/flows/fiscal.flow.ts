import assert from 'node:assert/strict';
import { CLOUD, type Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

const openSale = async (till: Device, name: string) => {
  await till.press('home-sale');
  await till.pick(name);
  await till.press('order-sale-control-15');
};
const payInCash = (till: Device) =>
  till.page.locator('[data-testid^="service-payment-action-cash-"]').filter({ visible: true }).first().click();

/** The paper of the counter, which says what it reads. */
async function seePaper(till: Device, text: RegExp) {
  await till.press('simulator-tab');
  await till.press('simulator-printers');
  await till.press('simulator-counter');
  await till.role('img', text).waitFor();
  await till.press('simulator-tab');
}

interface Registered {
  chainPosition: number;
  invoiceNumber: string;
  state: string;
  attempts: object[];
}

/** What the barber has registered of the last two sales, once this holds for both. */
async function until(house: House, holds: (record: Registered) => boolean): Promise<Registered[]> {
  const orders = await house.ordersOf('Iker');
  const [{ businessId }] = orders;
  for (;;) {
    const answers = await Promise.all(
      orders
        .slice(0, 2)
        .map(({ id: orderId }) =>
          house.ask('Iker', 'GET', 'VERIFACTU_BUSINESS_ORDER_RECORDS', { businessId, orderId }),
        ),
    );
    const records = answers.flatMap(answer => answer.records);
    if (records.every(holds)) return records;
    await new Promise(resolve => setTimeout(resolve, 300));
  }
}

flow(
  'two tills sell at once while the tax office is closed, and later it has both, each under its own number',
  async house => {
    house.setTaxOffice('closed');
    const tills = await Promise.all([1, 2].map(() => house.open({ as: 'Iker', on: 'tablet' })));
    await Promise.all(tills.map(till => openSale(till, 'Cera mate')));
    await Promise.all(tills.map(payInCash));
    await Promise.all(tills.map(till => till.sees('Payment received')));
    const [till] = tills;
    await till.role('button', 'Print receipt').click();
    await seePaper(till, /QR tributario:[\s\S]*VERI\*FACTU[\s\S]*Cera mate/);

    // Each is tried in its turn.
    const before = await until(house, ({ attempts }) => attempts.length > 0);
    assert.deepEqual(before.map(one => one.chainPosition).sort(), [1, 2]);
    const orders = await house.ordersOf('Iker');
    await till.show('order_detail', { orderId: orders[0].id });
    await till.sees('No answer from the tax office');
    house.setTaxOffice('open');
    const now = await until(house, ({ state }) => state === 'accepted');
    assert.deepEqual(
      now.map(one => one.invoiceNumber),
      before.map(one => one.invoiceNumber),
    );
    await till.start();
    await till.show('order_detail', { orderId: orders[0].id });
    await till.sees('Accepted');
  },
);

flow('a sale that was made without a network is registered once the cloud hears of it', async house => {
  const till = await house.open({ as: 'Iker', on: 'tablet' });
  await till.press('home-sale');
  await till.pick('Aceite para barba');
  await till.role('button', /^1 × Aceite/).waitFor();
  await till.loseCloud();
  await till.press('order-sale-control-15');
  await till.press('offline-cash-exact');
  await till.role('button', 'New sale').click();
  await till.sees('One sale will be sent');
  await till.comeOnline();
  await till.at('order-sale-offline').waitFor({ state: 'hidden' });
  const orders = await house.ordersOf('Iker');
  await till.show('order_detail', { orderId: orders[0].id });
  await till.sees('VeriFactu record');
  await till.press('order-detail-menu');
  await till.role('button', 'Print').click();
  await seePaper(till, /QR tributario:[\s\S]*Aceite para barba/);
});

flow('an invoice whose answer was lost is found again, though the tax office knows of it', async house => {
  const office = await house.open({ as: 'Iker', on: 'tablet' });
  await office.show('invoice_sale', {});
  await office.press('invoice-sale-customer-choose');
  await office.at('order-customer-customer').first().click();
  await office.press('invoice-sale-add-new');
  await office.type('invoice-sale-editor-title', 'Taller de afeitado');
  await office.type('invoice-sale-editor-price', '90');
  await office.press('invoice-sale-editor-continue');
  let isGone = false;
  await office.context.route(CLOUD, async route => {
    const isNew = route.request().method() === 'POST' && /\/invoices$/.test(route.request().url());
    if (isNew && !isGone) await route.fetch();
    isGone ||= isNew;
    return isGone ? route.abort() : route.continue();
  });
  await office.press('invoice-sale-submit');
  await office.press('dialog-positive');
  await office.regainCloud();
  await office.press('invoice-sale-submit');
  await office.at('invoice-detail-share').waitFor();
  await office.sees('VeriFactu record');
});

flow('whoever bills a company without an address is offered to add it, and prints it', async house => {
  const office = await house.open({ as: 'Iker', on: 'tablet' });
  await office.show('invoice_sale', {});
  await office.press('invoice-sale-customer-choose');
  await office.type('order-customer-search-input', 'Teatro Lumbre');
  await office.sees('Nothing matches “Teatro Lumbre”');
  await office.press('order-customer-add');
  await office.press('customer-detail-type-right');
  await office.type('customer-detail-taxId', 'B12345675');
  await office.press('customer-detail-save');
  await office.sees(/The NIF B12345675 looks wrong/);
  await office.press('dialog-negative');
  await office.type('customer-detail-taxId', 'B12345674');
  await office.press('customer-detail-save');
  await office.at('invoice-sale-address').waitFor();
  await office.press('invoice-sale-address');
  await office.type('customer-address-firstLine', 'Calle Mayor 1');
  await office.type('customer-address-city', 'Madrid');
  // What she typed is still there after a save that failed.
  await office.network(false);
  await office.press('customer-address-save');
  await office.press('dialog-positive');
  await office.network(true);
  await office.press('customer-address-save');
  await office.at('invoice-sale-address').waitFor({ state: 'hidden' });
  await office.press('invoice-sale-add-new');
  await office.type('invoice-sale-editor-title', 'Afeitado del reparto');
  await office.type('invoice-sale-editor-price', '90');
  await office.press('invoice-sale-editor-continue');
  await office.press('invoice-sale-submit');
  await office.at('invoice-detail-share').waitFor();
  await office.press('invoice-detail-menu');
  await office.role('button', 'Print').click();
  await seePaper(office, /Teatro Lumbre[\s\S]*B12345674[\s\S]*Calle Mayor 1, Madrid[\s\S]*Afeitado/);
});

flow('a NIF that looks wrong is changed before a ticket becomes an invoice', async house => {
  const till = await house.open({ as: 'Iker', on: 'tablet' });
  await openSale(till, 'Cera mate');
  await payInCash(till);
  await till.sees('Payment received');
  const [{ id: orderId, businessId }] = await house.ordersOf('Iker');
  const company = { fullName: 'Teatro Sombra', taxId: 'B87654322', type: 'business' };
  await house.ask('Iker', 'POST', 'CUSTOMER_BUSINESS_CREATE', { businessId }, company);
  await till.show('order_detail', { orderId });
  await till.page.getByText('Make an invoice for a customer').filter({ visible: true }).click();
  await till.type('customer-picker-input', 'Sombra');
  await till.at('customer-picker-customer').filter({ hasText: 'Teatro Sombra' }).click();
  await till.press('taxpayer-question-option-0');
  await till.type('customer-detail-taxId', 'B87654323');
  await till.press('customer-detail-save');
  await till.sees('The invoice is ready to print');
});

flow('a bakery in Santo Domingo prints electronic receipts, and changes one for the name of a company', async house => {
  const till = await house.open({ as: 'Yesenia', on: 'tablet' });
  await openSale(till, 'Quesito');
  await payInCash(till);
  await till.sees('Payment received');
  await till.role('button', 'Print receipt').click();
  await seePaper(till, /E320000000001[\s\S]*Security code: \S{6}[\s\S]*PRACTICE/);

  const orders = await house.ordersOf('Yesenia');
  await till.show('order_detail', { orderId: orders[0].id });
  await till.press('order-detail-menu');
  await till.role('button', 'Issue a tax receipt').click();
  await till.press('tax-receipt-customer');
  await till.page.getByText('Hotel Las Atarazanas').filter({ visible: true }).first().click();
  await till.press('tax-receipt-issue');
  await till.sees('E310000000001');
  await till.sees('E340000000001');
});
