/*
 * Runs one trading day through the tills and checks that the places that sum it up arrive at the
 * same money. Card sales, a void and a refund come first and are compared with the batches and
 * with the ledger of the terminal. Sales made without a screen then bring in cash and bank
 * transfers, and a refund without a sale takes a mug back. The amounts build on one another, so a
 * sale that is added, dropped or moved past the closing of the batch changes the figures expected
 * after it.
 */
import assert from 'node:assert/strict';
import { askTerminal, TILL } from './cardTill';
import type { Device } from './Device';
import { flow } from './harness';
import { sell } from './sell';

/** Sells one thing to a card, and tells its order. */
async function sellToCard(till: Device, item: string) {
  await till.start();
  const id = await sell(till, item);
  await till.press('service-payment-action-card');
  await till.sees('Payment received');
  return id;
}

/** Opens the payment of an order, and begins what is to be done with it. */
async function openPayment(till: Device, orderId: number, act: 'void' | 'refund') {
  await till.start();
  await till.show('order_detail', { orderId });
  await till.press('order-transaction');
  // Stops at the list of options: the caller presses one and waits for the outcome. With 'void'
  // the button is transaction-detail-void.
  await till.press(`transaction-detail-${act}`);
}

/**
 * Returns once the till says that the batch is closed, so that a sale made next falls into a new
 * one.
 */
async function closeBatch(till: Device) {
  await till.start();
  await till.show('batch_tray_list');
  await till.press('batch-tray-list-history-close-batch');
  await till.press('dialog-positive');
  await till.sees('Batch closed');
}

flow('Drawer, terminal, batch, payments, home and statistics end the day with the same figures', async house => {
  house.choose({ cashReconciliation: true });
  // The unsettled entries of the ledger are added up below, so any left from before would spoil
  // the 7.70.
  await askTerminal(house, 'clear', {});
  const till = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  const { businessId, userId } = await house.membershipOf('Elena');
  const owner = { businessId, userId };
  const batches = async () => {
    const answer = await house.ask('Elena', 'GET', 'TERMINALS_BUSINESS_BATCHES_ALL', owner);
    return answer.batches.map(({ status, netAmount }: Record<string, unknown>) => [status, netAmount]);
  };

  // Bread that was settled comes back to its card, another one is voided, and a mug is kept.
  const bread = await sellToCard(till, 'Sourdough Loaf');
  // Has to stand between the two loaves: the first must be settled before its refund, the second
  // must still be open for its void.
  await closeBatch(till);
  const mistake = await sellToCard(till, 'Sourdough Loaf');
  await openPayment(till, mistake, 'void');
  await till.press('transaction-detail-options-option-0');
  await till.sees('Payment voided');
  await openPayment(till, bread, 'refund');
  await till.press('transaction-detail-options-option-1');
  await till.sees('$9.18 refunded');
  await sellToCard(till, 'Enamel Mug');
  // The closed batch keeps the first loaf at 9.18. In the open one the second loaf and its void
  // cancel out, which leaves the mug less the refund: 16.88 - 9.18 = 7.70.
  assert.deepEqual(await batches(), [
    ['closed', 9.18],
    ['open', 7.7],
  ]);
  const { ledger } = await askTerminal(house, 'state');
  const held = ledger.filter((entry: { isSettlemented: boolean }) => !entry.isSettlemented);
  // Ledger amounts carry no sign of their own here, so the kind of entry decides whether it adds
  // or takes away. A kind that is not listed would turn the sum into NaN.
  const signs: Record<string, number> = { sale: 1, void: -1, refund: -1 };
  const atTerminal = held.reduce((sum: number, one: any) => sum + signs[one.tranType] * one.approvedAmount, 0);
  // Compared as text with two decimals, because adding such fractions can leave a tiny remainder.
  assert.equal(atTerminal.toFixed(2), '7.70');

  // At the other till: one paid in two ways that goes back, one in cash, and a split one.
  const inCash = (amount: number) => ({ type: 'cash', amount });
  const byTransfer = (amount: number) => ({ type: 'bank-transfer', amount });
  // Two tenders make up the price, 5 + 11.88 = 16.88, and the refund of the one transaction takes
  // both back.
  const regretted = await house.sell('Elena', 'Enamel Mug', [inCash(5), byTransfer(11.88)]);
  const transactionId = regretted.transactions[0].id;
  await house.ask('Elena', 'POST', 'PAYMENTS_BUSINESS_TRANSACTION_REFUND', { ...owner, transactionId }, {});
  await house.sell('Elena', 'Enamel Mug', [inCash(16.88)]);
  const { id: orderId } = await house.sell('Elena', 'Sourdough Loaf');
  // One amount is sent and two bills are paid: 4.55 in cash, and the other 4.63 of the 9.18 by
  // transfer.
  const half = { cardAmount: 4.55, cashAmount: 4.55, ebtAccountType: null };
  const split = { orderId, amounts: [half] };
  const { bills } = await house.ask('Elena', 'POST', 'ORDER_SPLIT_PAYMENT_AMOUNT', { userId: 'me' }, split);
  const pay = (paymentBillId: number, tender: object) => {
    const payment = { paymentBillId, tenders: [tender] };
    return house.ask('Elena', 'POST', 'ORDER_SERVICE_CASH_PAYMENT_RECEIVE', { userId: 'me', orderId }, payment);
  };
  await pay(bills[0].id, inCash(4.55));
  await pay(bills[1].id, byTransfer(4.63));
  // A mug comes back without its sale.
  await till.start();
  await till.show('unreferenced_refund');
  await till.press('unreferenced-refund-items');
  await till.pick('Enamel Mug', 'unreferenced-refund-search');
  await till.press('unreferenced-refund-search-confirm');
  await till.press('unreferenced-refund-create');
  await till.press('unreferenced-refund-cash');
  await till.at('action-result-figure').filter({ hasText: '$16.88' }).waitFor();

  // Cash 21.43 - 16.88, transfers 4.63, and the mug on the card.
  const earned = '$26.06';
  // Cards hold 9.18 + 7.70 = 16.88 from both batches, cash 16.88 + 4.55 - 16.88 = 4.55, transfers
  // 4.63, together 26.06.
  await till.start();
  await till.page.getByText(earned, { exact: true }).waitFor();
  await till.show('transaction_list_tender');
  await till.at('transaction-list-tender-total').filter({ hasText: earned }).waitFor();
  await till.show('stats_professional');
  await till
    .at(/^stats-takings/)
    .filter({ hasText: earned })
    .first()
    .waitFor();
  await till.show('cash_reconciliation_detail');
  await till.at('cash-expected').filter({ hasText: '$4.55' }).waitFor();
  // Nothing is counted yet, so no difference may show. A count does not wait, hence the wait for
  // the expected cash before it.
  assert.equal(await till.at('cash-difference').count(), 0);
  // 4 × 1 + 2 × 0.25 + 1 × 0.05 = 4.55, just what the drawer should hold. The keys also end the
  // test ids, as in coin-0.25.
  const pieces = { 1: 4, 0.25: 2, 0.05: 1 };
  for (const [piece, count] of Object.entries(pieces))
    await till.type(`cash-reconciliation-detail-coin-${piece}`, String(count));
  await till.at('cash-difference').filter({ hasText: 'Exact' }).waitFor();
  await till.press('cash-reconciliation-detail-save');
  await till.at('cash-reconciliation-summary-difference').filter({ hasText: 'Exact' }).waitFor();

  // The next count begins with an empty drawer.
  await till.start();
  await till.show('cash_reconciliation_detail');
  await till.at('cash-expected').filter({ hasText: '$0.00' }).waitFor();
  // And says which one has the sales.
  await till.press('cash-reconciliation-detail-last');
  await till.at('cash-reconciliation-summary-difference').filter({ hasText: 'Exact' }).waitFor();
});
