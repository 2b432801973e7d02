import assert from 'node:assert/strict';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

const CLOUD = /\/(v1|backend)\//;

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

/** What the shop has registered of its newest orders, the last one first. */
async function registered(house: House, who: string, count: number) {
  const { orders } = await house.ask(who, 'GET', 'ORDER_USER_LIST_RETRIEVE', { userId: 'me', query: '' });
  const of = ({ id: orderId, businessId }: { id: number; businessId: number }) =>
    house.ask(who, 'GET', 'VERIFACTU_BUSINESS_ORDER_RECORDS', { businessId, orderId });
  const answers = await Promise.all(orders.slice(0, count).map(of));
  return answers.flatMap(({ records }) => records) as { chainPosition: number; invoiceNumber: string; state: string }[];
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

    const before = await registered(house, 'Iker', 2);
    assert.deepEqual(before.map(one => one.chainPosition).sort(), [1, 2]);
    const { orders } = await house.ask('Iker', 'GET', 'ORDER_USER_LIST_RETRIEVE', { userId: 'me', query: '' });
    await till.show('order_detail', { orderId: orders[0].id });
    await till.sees('The tax office cannot be reached');
    house.setTaxOffice('open');
    let now = before;
    while (now.some(({ state }) => state !== 'accepted')) {
      await till.page.waitForTimeout(500);
      now = await registered(house, 'Iker', 2);
    }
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
  await till.context.route(CLOUD, route => route.abort());
  await till.press('order-sale-control-15');
  await till.press('offline-cash-exact');
  await till.role('button', 'New sale').click();
  await till.sees('One sale will be sent');
  await till.context.unroute(CLOUD);
  await till.page.evaluate(() => window.dispatchEvent(new Event('online')));
  await till.at('order-sale-offline').waitFor({ state: 'hidden' });
  const { orders } = await house.ask('Iker', 'GET', 'ORDER_USER_LIST_RETRIEVE', { userId: 'me', query: '' });
  await till.show('order_detail', { orderId: orders[0].id });
  await till.sees('VeriFactu record');
  await till.press('order-detail-menu');
  await till.role('button', 'Print').click();
  await seePaper(till, /QR tributario:[\s\S]*Aceite para barba/);
});

flow('a bakery in Santo Domingo prints electronic receipts, and changes one for the name of a company', async house => {
  const till = await house.open({ as: 'Yesenia', on: 'tablet' });
  await openSale(till, 'Quesito');
  await payInCash(till);
  await till.sees('Payment received');
  await till.role('button', 'Print receipt').click();
  await seePaper(till, /E320000000001[\s\S]*Security code: \S{6}[\s\S]*PRACTICE/);

  const { orders } = await house.ask('Yesenia', 'GET', 'ORDER_USER_LIST_RETRIEVE', { userId: 'me', query: '' });
  await till.show('order_detail', { orderId: orders[0].id });
  await till.press('order-detail-menu');
  await till.role('button', 'Issue a tax receipt').click();
  await till.press('tax-receipt-customer');
  await till.page.getByText('Hotel Las Atarazanas').filter({ visible: true }).first().click();
  await till.press('tax-receipt-issue');
  await till.sees('E310000000001');
  await till.sees('E340000000001');
});
