/*
 * Sends payments from a till to the display in front of the customer and checks which amounts end
 * up on the order. The flows share a pattern: a display and its till are opened as a pair, an
 * order is rung up, the terminal is told how to behave if need be, and the two screens are then
 * worked in turn. What counts in the end is the list of payments read back for the order, since
 * the screens alone would not show one that was counted twice.
 */
import assert from 'node:assert/strict';
import { script, TILL, untilTerminal } from './cardTill';
import { flow } from './harness';
import { openDisplay } from './openDisplay';
import { handOver, payment, paymentsOf, sell } from './sell';

flow('A customer is not asked whether her card was charged: the cashier looks at the terminal', async house => {
  const { display, till } = await openDisplay(house, 'Corner', 'internet');
  await till.start();
  const orderId = await handOver(till, 'Corner');
  // The terminal must know how to behave before the card is pressed: here it stays silent and
  // takes no money.
  await script(display, { answer: 'nothing', charges: false });
  await display.press(payment('card'));
  await display.press('tip-no-tip');
  await display.sees('We are checking your payment');
  // Looks once and does not wait, so it has to follow the message above, when the display has
  // settled.
  assert.equal(await display.page.getByText('It was not charged').count(), 0);
  await till.sees('Was the card charged?');
  // Her answer waits for the display, whose network has just gone.
  await display.network(false);
  await till.press(payment('not-charged-there'));
  await till.press('dialog-positive');
  await till.sees('The device has not received it yet');
  await display.network(true);

  // She tries once more, and it counts once.
  await script(display, {});
  await display.press(payment('set-tender-card-retry'));
  await till.at('action-result').waitFor();
  // One entry of 9.18 proves that the attempt without an answer left nothing behind.
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);
});

flow(
  'A customer who chooses nothing at the display pays there what the cashier has typed, and the rest in cash',
  async house => {
    house.choose({ limitCustomerInteraction: true });
    const { display, till } = await openDisplay(house, 'Niche', 'internet');
    await till.start();
    const orderId = await sell(till);
    await till.press(payment('add'));
    await till.press(payment('set-tender-present'));
    // A single 5 means five dollars, so 9.18 - 5 = 4.18 is left for the cash.
    await till.press(payment('set-tender-key-5'));
    await till.press(payment('set-tender-continue'));
    await till
      .at(/set-tender-card-device/)
      .filter({ hasText: 'Niche' })
      .click();
    // The display is not pressed anywhere in this flow. The terminal itself has to report the
    // charge before the till asks for the rest.
    await untilTerminal(house, 'charged');
    await till.press(payment('cash-exact'));
    await till.press('action-result-close');
    await display.at('customer-display-main-device').waitFor();
    assert.deepEqual(await paymentsOf(house, orderId), [5, 4.18]);
    house.choose({ limitCustomerInteraction: false });
  },
);

flow('A till takes a payment back from its display, and what it had in cash stays counted', async house => {
  const { display, till } = await openDisplay(house, 'Shelf', 'internet', { mirrors: false });
  await till.start();
  const orderId = await sell(till);
  // It shows what is paid, and not how the order comes about.
  assert.equal(await display.at('customer-display-line').count(), 0);
  // Five dollars are taken in cash before the display gets the order, so it asks for 4.18 only.
  await till.press(payment('cash-other'));
  await till.press(payment('set-tender-note-5'));
  await till.press(payment('set-tender-continue'));
  await till.role('button', 'Shelf').click();
  await till.sees('Being paid at Shelf');
  await display.at(payment('card')).getByText('$4.18').waitFor();
  await display.at('customer-display-line').getByText('Sourdough Loaf').waitFor();
  await till.press(payment('take-back'));
  // The display has to let go of the payment before the till takes the same 4.18 in cash.
  await display.at('customer-display-close').waitFor({ state: 'hidden' });
  await till.press(payment('cash-exact'));
  await till.at('action-result').waitFor();
  // The order of the two does not matter, so they are sorted. Without a function to compare,
  // numbers are sorted as text: fine for 4.18 and 5, but 10 would come before 5.
  assert.deepEqual((await paymentsOf(house, orderId)).toSorted(), [4.18, 5]);
});

flow('A card with food benefits is read at the display of the till, and cash pays the rest', async house => {
  // Has to happen before the soup is sold, as only eligible items can be paid from food benefits.
  house.editItem('Tomato Soup', { snapEligible: true });
  const { display, till } = await openDisplay(house, 'Soup', 'internet');
  await till.start();
  const orderId = await sell(till, 'Tomato Soup');
  await till.press(payment('ebt-snap'));
  await till.type('ebt-amount-value', '5');
  await till.press('ebt-amount-continue');
  await display.at(payment('card')).filter({ hasText: '$5.00' }).waitFor();
  await display.press(payment('card'));
  // The soup costs 8.19, and 3.19 is what remains after the 5 from the card.
  await till.at(payment('cash-exact')).filter({ hasText: '$3.19' }).click();
  await till.at('action-result').waitFor();
  const { transactions } = await house.ask('Elena', 'GET', 'ORDER_TRANSACTIONS', { userId: 'me', orderId });
  // A cash tender has no account type. It is turned into null because the strict comparison tells
  // null from undefined.
  const paid = transactions.map(({ amount, tenders }: any) => [
    amount,
    tenders[0].type,
    tenders[0].ebtAccountType ?? null,
  ]);
  assert.deepEqual(paid, [
    [5, 'ebt', 'snap'],
    [3.19, 'cash', null],
  ]);
});

flow('An open payment offers the display of the till as soon as that gets a terminal', async house => {
  const { display, till } = await openDisplay(house, 'Terrace', 'internet', {
    device: { ...TILL, serialNumber: 'SIM-SUNMI-8' },
  });
  await till.start();
  const orderId = await sell(till);
  // The payment is already open on the till at this point, and stays open while the terminal is
  // entered elsewhere.
  const office = await house.open({ as: 'Elena', on: 'tablet' });
  await office.openSetting('devices', 'terminals');
  await office.press('terminal-manager-add');
  await office.type('terminal-detail-name', 'Terrace');
  await office.press('terminal-detail-type');
  await office.role('button', 'MagTek DynaProx').click();
  // The same serial number as the one given when the display was opened.
  await office.type('terminal-detail-serialNumber', 'SIM-SUNMI-8');
  await office.press('terminal-detail-save');
  // The till is neither restarted nor led to another screen: the button has to turn up in the
  // payment that is open.
  await till.role('button', /Terrace/).click();
  await display.press(payment('card'));
  await display.press('tip-no-tip');
  await till.at('action-result').waitFor();
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);
});
