/*
 * Two colleagues each sell one item for cash, and the owner's tablet then has to tell the same
 * story in three places: the statistics, the list of items behind them, and the generated
 * spreadsheet. The sum of the spreadsheet's payments is the figure that the takings on the screen
 * are compared with.
 */
import assert from 'node:assert/strict';
import { readTable } from '../../cloud/readTable';
import type { Device } from './Device';
import { flow } from './harness';

/**
 * Sells one item for the exact cash amount. The closing wait for the empty order means the sale is
 * finished before the caller goes on, so the statistics can count it.
 */
async function sell(till: Device, name: string) {
  await till.show('order_sale');
  await till.pick(name);
  await till.press('order-sale-control-15');
  await till.press('service-payment-action-cash-exact');
  await till.press('action-result-button');
  await till.sees('Tap an item to add it.');
}

flow('an owner looks at what a colleague has sold, and gets the same as a spreadsheet', async house => {
  await sell(await house.open({ as: 'Aisha', on: 'tablet' }), 'Enamel Mug');
  const office = await house.open({ as: 'Elena', on: 'tablet' });
  await sell(office, 'Sourdough Loaf');

  await office.show('stats_professional');
  const item = (name: string) => office.at('stats-item').filter({ hasText: name });
  await item('Enamel Mug').waitFor();
  await item('Sourdough Loaf').waitFor();
  await office.press('stats-whose');
  await office.role('button', /Aisha/).click();
  await item('Sourdough Loaf').waitFor({ state: 'hidden' });
  await item('Enamel Mug').filter({ hasText: '$16.88' }).waitFor();

  // Whom she has chosen goes along, and is still chosen when she comes back.
  await office.press('stats-item-all');
  // The anchors demand a total of exactly 1; without them 10 or 21 would match as well.
  await office.at('order-item-summary-list-total').filter({ hasText: /^1$/ }).waitFor();
  await office.press('order-item-summary-list-back');
  await office.at('stats-whose').filter({ hasText: 'Aisha' }).waitFor();

  await office.show('report_generate');
  // Listening starts before the press, so that a quick answer is not missed.
  const answer = office.page.waitForResponse(/reports\/generate/);
  await office.press('report-generate-payments');
  const { resourceUrl } = await (await answer).json();
  // The first row holds the headings and is dropped; the fifth column of the others is added up.
  const [, ...payments] = readTable(new Uint8Array(await (await fetch(resourceUrl)).arrayBuffer()));
  const taken = payments.reduce((sum, line) => sum + Number(line[4]), 0);
  await office.show('stats_professional');
  await office.press('stats-whose');
  await office.role('button', 'Whole team').click();
  await office
    .at('stats-takings-1')
    .filter({ hasText: `$${taken.toFixed(2)}` })
    .waitFor();
  // One line for each of the two sales.
  assert.equal(payments.length, 2);
});
