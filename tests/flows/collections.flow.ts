/*
 * Follows one customer through buying on credit, reaching her limit, paying an invoice in two
 * parts and buying again. The office sets the terms, the till sells through `sellOnCredit`, and
 * `readDay` compares the screens with the books. Each sale costs 25.92, and the sums in the flow
 * build on that, so a changed price or limit affects nearly all of them. `holdPayment` stops a
 * payment on its way, so the till can be tried while it is being saved.
 */
import assert from 'node:assert/strict';
import type { Route } from 'playwright-core';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

const pay = (name: string) => `service-payment-action-${name}`;

/** Sells this to her, on credit: for the first time she is given terms. */
async function sellOnCredit(till: Device, customer: string, item: string, isFirst = false) {
  await till.show('order_sale');
  await till.press('order-sale-customer');
  await till.type('order-customer-search-input', customer);
  // Waits until the search leaves no second row, so that the press below cannot hit another
  // customer.
  await till.at('order-customer-customer').nth(1).waitFor({ state: 'detached' });
  await till.press('order-customer-customer');
  await till.pick(item);
  await till.press('order-sale-control-15');
  await till.press(pay('client-credit'));
  // Terms are chosen at the first purchase only; later ones go straight on.
  if (isFirst) await till.press(pay('terms-option-0'));
  await till.press(pay('set-tender-continue'));
}

/** Answers with the next payment of an invoice, which waits. */
const holdPayment = (till: Device) =>
  new Promise<Route>(resolve => till.page.route(/\/invoices\/\d+\/payment$/, resolve, { times: 1 }));

/** What today has earned, and the cash that is expected in the drawer. */
async function readDay(house: House, businessId: number) {
  const { summary } = await house.ask('Elena', 'GET', 'BUSINESS_USER_TRANSACTIONS_PROFESSIONAL', {
    businessId,
    segment: 'day',
  });
  const { orders } = await house.ask('Elena', 'GET', 'ORDER_BUSINESS_LIST_CASH_RECONCILIATION_RETRIEVE', {
    businessId,
    query: 'allBusiness=true',
  });
  // Flattens orders to transactions to tenders, because one payment can consist of several. Credit
  // is left out, as it puts nothing into the drawer.
  const tenders = orders.flatMap(({ transactions }: any) => transactions.flatMap((one: any) => one.tenders));
  const cash = tenders.filter(({ type }: any) => type === 'cash').map(({ amount }: any) => amount);
  return { earned: summary.today, cash };
}

flow('a customer at her limit gets one invoice for all, pays it in cash and buys on credit again', async house => {
  const office = await house.open({ as: 'Elena' });
  await office.openSetting('sales', 'credit_terms');
  await office.press('credit-profiles-empty-add');
  await office.type('credit-profile-detail-name', 'Companies');
  // Two purchases make 51.84 and leave 60 - 51.84 = 8.16, so a third for 25.92 does not fit.
  await office.type('credit-profile-detail-limitAmount', '60');
  await office.press('credit-profile-detail-invoiceDueDays-15');
  await office.press('credit-profile-detail-save');
  await office.at('credit-profiles-row').filter({ hasText: '$60.00' }).waitFor();

  const { businessId } = await house.membershipOf('Elena');
  const { customers } = await house.ask('Elena', 'GET', 'CUSTOMER_BUSINESS_RETRIEVE', { businessId });
  const club = customers.find(({ fullName }: any) => fullName === 'Casco Bay Rowing Club');

  const till = await house.open({ as: 'Elena', on: 'tablet' });
  for (const isFirst of [true, false]) {
    await sellOnCredit(till, 'casco', 'Lobster Roll', isFirst);
    await till.sees('On credit: $25.92');
    await till.start();
  }
  await sellOnCredit(till, 'casco', 'Lobster Roll');
  await till.sees('This customer has $8.16 of credit left.');
  await till.start();

  await till.press('home-launcher-to_collect');
  await till.at('payments-to-collect-uninvoiced').filter({ hasText: '$51.84' }).click();
  await till.press('uninvoiced-orders-invoice-now');
  await till.press('dialog-positive');
  await till.press('invoice-detail-pay');
  // She pays a part, and nobody leaves with that in the drawer and not in the books.
  await till.press('invoice-payment-action-cash');
  // Goes through the text digit by digit: key 2, then key 0.
  for (const digit of '20') await till.press(`invoice-payment-action-set-tender-key-${digit}`);
  await till.press('invoice-payment-action-set-tender-continue');
  await till.press('invoice-payment-action-back');
  await till.sees(/^\$20\.00 was handed over/);
  // The hold is registered before the press that sends the payment. The request then stays open
  // until `sending.continue()`, and the press on back falls in between.
  const [sending] = await Promise.all([holdPayment(till), till.press('dialog-positive')]);
  // It is on its way into the books: she is not asked again whether to give it back.
  await till.press('invoice-payment-action-back');
  await sending.continue();
  await till.at('invoice-payment-action-partial-apply').waitFor({ state: 'detached' });
  await till.press('invoice-payment-action-cash');
  // No key is pressed this time, so the whole rest is taken: 51.84 - 20 = 31.84.
  await till.press('invoice-payment-action-set-tender-continue');
  await till.at('invoice-detail-share').waitFor();
  const paid = [20, 31.84];
  // The sales were earned when they were made on credit, so paying the invoice fills the drawer
  // without raising the 51.84.
  assert.deepEqual(await readDay(house, businessId), { earned: 51.84, cash: paid });

  await till.start();
  await sellOnCredit(till, 'casco', 'Lobster Roll');
  await till.sees('On credit: $25.92');
  // The new sale adds 25.92 to the earnings, 77.76 in all, while the cash stays as it was.
  assert.deepEqual(await readDay(house, businessId), { earned: 77.76, cash: paid });
  await till.start();
  await till.show('customer_summary', { customerId: club.id });
  // The paid invoice no longer counts as owed; just the latest purchase does.
  await till.at('customer-summary-owed-orders').filter({ hasText: '$25.92' }).waitFor();
});
