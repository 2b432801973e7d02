/*
 * Voids card payments from a till by way of the terminal at its display. The first flow keeps to
 * the network of the shop and counts requests to the cloud, the second lets the terminal go silent
 * and checks that the till claims nothing until the outcome is known. Both pay an order at the
 * display first, since there must be a charge to take back.
 */
import assert from 'node:assert/strict';
import { askTerminal, script } from './cardTill';
import { flow } from './harness';
import { openDisplay } from './openDisplay';
import { handOver, payment, paymentsOf } from './sell';

flow('A customer pays by card at the display of the till, over the network of the shop', async house => {
  const { display, till } = await openDisplay(house, 'Front', 'local-wifi');
  await till.at('device-manager-here').getByText('Connected').waitFor();

  await till.start();
  const orderId = await handOver(till, 'Front');
  await display.press(payment('card'));
  await display.press('tip-no-tip');
  await till.at('action-result').waitFor();
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);

  // The till has no terminal: its display gives the money back. The cloud is not asked to tell it.
  let asked = 0;
  // Counts matching requests and lets them pass unchanged. It is in place before the first void,
  // so the 0 at the end covers both attempts.
  await till.page.route('**/customer-displays/*/transaction?**', route => {
    asked++;
    return route.continue();
  });
  await till.show('device_manager');
  await till.at('device-manager-here').getByText('Connected').waitFor();
  await till.show('order_detail', { orderId });
  await till.press('order-transaction');
  // What it cannot do, the till hears at once, and nobody asks the customer.
  await script(display, { answer: 'declined' });
  await till.press('transaction-detail-void');
  await till.press('transaction-detail-options-option-0');
  await till.sees('No money has moved');
  await till.press('dialog-positive');
  // The declined attempt has to be over at the display before the terminal gets new instructions.
  await display.at('customer-display-main-device').waitFor();
  await script(display, {});
  await till.press('transaction-detail-void');
  await till.press('transaction-detail-options-option-0');
  await till.at('action-result').waitFor();
  const { ledger } = await askTerminal(house, 'state');
  const done = ledger.map(({ tranType, approvedAmount }: Record<string, unknown>) => [tranType, approvedAmount]);
  // The newest entry comes first. The declined void is listed with 0, the one that worked with the
  // full 9.18.
  assert.deepEqual(
    [done, asked],
    [
      [
        ['void', 9.18],
        ['void', 0],
        ['sale', 9.18],
      ],
      0,
    ],
  );
  await display.at('customer-display-main-device').waitFor();
});

flow(
  'Whoever voids at a display whose terminal falls silent hears so, until it can say what it has done',
  async house => {
    const { display, till } = await openDisplay(house, 'Ledge', 'internet');
    await till.start();
    const orderId = await handOver(till, 'Ledge');
    await display.press(payment('card'));
    await display.press('tip-no-tip');
    await till.at('action-result').waitFor();
    await till.start();
    await till.show('order_detail', { orderId });
    await till.press('order-transaction');

    // The terminal carries out the void but neither answers nor lets its history be read, so
    // nobody can know yet.
    await script(display, { answer: 'nothing', charges: true, history: 'failing' });
    await till.press('transaction-detail-void');
    await till.press('transaction-detail-options-option-0');
    await till.sees(/cannot say yet/);
    // Listens before the press, or a quick answer could be missed. The pattern takes
    // /transactions/12 with or without a query, but not /transactions/12/void.
    const asked = till.page.waitForResponse(one => /\/transactions\/\d+(\?|$)/.test(one.url()) && one.ok());
    await till.press('dialog-positive');
    await asked;
    await till.sees(/cannot say yet/);
    await script(display, {});
    // Starting the display again is enough to make it report the void. The till asks once more
    // only after that report has been accepted.
    const told = display.context.waitForEvent('response', one => one.url().endsWith('/void') && one.ok());
    await display.start();
    await told;
    await till.press('dialog-positive');
    await till.sees(/changed in the meantime/);
    await till.sees('Voided');
  },
);
