/*
 * One card payment goes through sale, tip and void, and the application is ended in the middle of
 * the void. Afterwards the terminal's ledger and the transactions kept by the server have to agree
 * that the money went back exactly once. The terminal is cleared first, since its whole ledger is
 * compared at the end.
 */
import assert from 'node:assert/strict';
import { askTerminal, hold, TILL } from './cardTill';
import { flow } from './harness';
import { sell } from './sell';

flow('A card payment gets a tip, is voided while the application ends, and goes back to the card once', async house => {
  await askTerminal(house, 'clear', {});
  const till = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  const orderId = await sell(till);
  await till.press('service-payment-action-card');
  await till.sees('Payment received');

  await till.show('order_detail', { orderId });
  await till.press('order-transaction');
  await till.press('transaction-detail-tip');
  await till.press('tip-custom');
  await till.type('tip-custom-amount', '2');
  await till.press('tip-custom-continue');
  await till.sees('The tip is now $2.00');
  await till.at('action-result').waitFor({ state: 'hidden' });

  // The first report never arrives.
  const reported = hold(till.context, '**/void');
  await till.press('transaction-detail-void');
  await till.press('transaction-detail-options-option-0');
  await reported;
  // The listener is set before the crash, so that the report which the application repeats on its
  // own is not missed. An answer that is not ok does not count.
  const told = till.context.waitForEvent('response', one => one.url().endsWith('/void') && one.ok());
  await till.crash();
  await told;
  await till.show('order_detail', { orderId });
  await till.at('order-transaction').filter({ hasText: 'Voided' }).click();
  await till.at('transaction-detail-order').waitFor();
  assert.equal(await till.at('transaction-detail-void').count(), 0);

  const { ledger, overlaps } = await askTerminal(house, 'state');
  const { transactions } = await house.ask('Elena', 'GET', 'ORDER_TRANSACTIONS', { userId: 'me', orderId });
  // The ledger lists the latest entry first: 9.18 was sold, 2 was added as a tip, and the void
  // covers both, 11.18.
  const done = ledger.map(({ tranType, approvedAmount }: Record<string, unknown>) => [tranType, approvedAmount]);
  assert.deepEqual(
    [done, overlaps],
    [
      [
        ['void', 11.18],
        ['tip', 2],
        ['sale', 9.18],
      ],
      [],
    ],
  );
  // The server keeps the tip within the sale, so there are two transactions and not three.
  const kept = transactions.map(({ type, state, amount }: Record<string, unknown>) => [type, state, amount]);
  assert.deepEqual(kept, [
    ['sale', 'voided', 11.18],
    ['void', 'processed', 11.18],
  ]);
});
