/*
 * Follows one invoice from a quotation to its payments on a till, with a second device looking on.
 * The amounts form a chain: $120 is owed, 30, 20 and 70 are paid, and the 70 is voided again. At
 * the end the cash drawer, the card terminal and the cloud are each asked for their share of it. A
 * changed amount therefore has to be carried through to all three.
 */
import assert from 'node:assert/strict';
import { askTerminal, TILL } from './cardTill';
import type { Device } from './Device';
import { flow } from './harness';

const PAY = 'invoice-payment-action';

/** Hands over a part in this way. */
async function give(till: Device, way: string, digits: string) {
  await till.press(`${PAY}-${way}`);
  // The digits are whole dollars on this keypad: '30' is pressed as 3 and 0, and brings $120.00
  // down to $90.00.
  for (const digit of digits) await till.press(`${PAY}-set-tender-key-${digit}`);
  await till.press(`${PAY}-set-tender-continue`);
}

flow('An offer is billed, sent, paid in parts and owed again, and lost answers double nothing', async house => {
  house.choose({ cashReconciliation: true });
  await askTerminal(house, 'clear', {});
  const till = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  await till.press('home-launcher-invoices');
  await till.press('invoices-tray-menu');
  await till.role('button', 'Quotations').click();
  await till.press('quotations-tray-empty-add');
  await till.press('quotation-sale-customer-choose');
  await till.type('order-customer-search-input', 'Old Port');
  await till.at('order-customer-customer').filter({ hasText: 'Old Port Books' }).click();
  await till.press('quotation-sale-add-new');
  await till.type('quotation-sale-editor-title', 'Reading Buffet');
  await till.type('quotation-sale-editor-price', '120');
  await till.press('quotation-sale-editor-tax-remove');
  await till.press('quotation-sale-editor-continue');
  await till.press('quotation-sale-submit');

  await till.press('quotation-detail-bill');
  await till.at('invoice-sale-total').filter({ hasText: '$120.00' }).waitFor();
  // Set up before the press, so that it is in place when the request goes out. The single row with
  // sequence 1 at the end shows that the invoice was made once.
  await till.loseAnswer(/\/invoices$/);
  await till.press('invoice-sale-submit');

  // Listening starts before the press, as the answer could otherwise come before anybody waits for
  // it.
  const paper = till.page.waitForResponse(one => /reports?\/.*invoice/i.test(one.url()));
  await till.press('invoice-detail-share');
  const { resourceUrl } = await (await paper).json();
  assert.match(await (await fetch(resourceUrl)).text(), /^%PDF/);
  await till.page.keyboard.press('Escape');

  const office = await house.open({ as: 'Elena' });
  await office.show('invoice_tray', {});
  await office.press('invoices-tray-row');
  // The office stays on this page from here on, so the $90.00 expected later has to reach it
  // without a new visit.
  await office.at('invoice-detail-amount').filter({ hasText: '$120.00' }).waitFor();

  const isLeft = (amount: string) => till.at(`${PAY}-amount`).filter({ hasText: amount }).waitFor();
  await till.press('invoice-detail-pay');
  await till.loseAnswer(/\/invoices\/\d+\/payment$/);
  await give(till, 'cash', '30');
  // Pressed for the first part alone; the two that follow go through without it.
  await till.press(`${PAY}-partial-apply`);
  await isLeft('$90.00');
  await office.at('invoice-detail-amount').filter({ hasText: '$90.00' }).waitFor();
  await give(till, 'present', '20');
  await isLeft('$70.00');
  await give(till, 'bank-transfer', '70');
  await till.sees('Payment received');
  await till.at('invoice-detail-share').waitFor();

  await till.at('invoice-detail-transaction').filter({ hasText: '$70.00' }).click();
  await till.press('transaction-detail-void');
  await till.press('dialog-positive');
  await till.sees('Voided');
  await till.press('transaction-detail-back');
  await till.at('invoice-detail-amount').filter({ hasText: '$70.00' }).waitFor();

  await till.show('cash_reconciliation_detail');
  // Of the three ways only the $30 in cash belongs in the drawer.
  await till.at('cash-expected').filter({ hasText: '$30.00' }).waitFor();
  const { ledger } = await askTerminal(house, 'state');
  // The terminal has approved the 20 and nothing else, so cash and transfer must leave no entry in
  // its ledger.
  assert.deepEqual(
    ledger.map(({ approvedAmount }: { approvedAmount: number }) => approvedAmount),
    [20],
  );
  const { businessId } = await house.membershipOf('Elena');
  const { invoices } = await house.ask('Elena', 'GET', 'INVOICE_BUSINESS_LIST', { businessId });
  // One row, with 30 + 20 = 50 paid: the voided 70 no longer counts, and no part counts twice.
  assert.deepEqual(
    invoices.map(({ sequence, paid }: Record<string, unknown>) => [sequence, paid]),
    [['1', 50]],
  );
});
