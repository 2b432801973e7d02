/*
 * Runs tills, payment devices and customer displays side by side and checks that an order's
 * payment moves between them and is counted as often as it was made. Most flows set up the device
 * that has the terminal, sell at a till, hand the payment over and then act on both screens in
 * turn. The order id that the sale returns ties the steps together: with it the flows ask the
 * cloud which amounts were booked. Each wait for a text or button on one device is what keeps the
 * next step on the other from running too early.
 */
import assert from 'node:assert/strict';
import { askTerminal, script, TILL, untilTerminal } from './cardTill';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';
import { openDisplay, openTillAt } from './openDisplay';

/**
 * Builds the id of a control on the payment screen, so payment('card') gives
 * 'service-payment-action-card'. Tills and displays share these ids, and what tells them apart is
 * the device the id is looked up on.
 */
const payment = (name: string) => `service-payment-action-${name}`;

/** Elena makes a device with a terminal inside take the payments of the tills. */
async function openPaymentDevice(house: House, name: string) {
  await askTerminal(house, 'clear', {});
  // tablet comes after the spread because the later key wins; the other way round, a value in TILL
  // would replace it.
  const device = await house.open({ as: 'Elena', on: 'small', device: { ...TILL, tablet: false } });
  await device.openSetting('devices', 'device_mode');
  await device.role('button', /^Payment device/).click();
  await device.press('dialog-positive');
  await device.type('payment-device-detail-name', name);
  await device.press('payment-device-detail-save');
  // The device is returned once it says it is ready, so a caller can hand it a payment at once.
  await device.sees('Ready to take payments');
  return device;
}

/** Sells one thing, bread for $9.18, up to its payment. */
async function sell(till: Device, name = 'Sourdough Loaf'): Promise<number> {
  await till.press('home-sale');
  // The $9.18 belongs to the default item. Tomato Soup, which the food benefits flow passes in,
  // comes to $8.19 (5 + 3.19).
  await till.pick(name);
  // The wait is set up before the press and not awaited yet. Set up afterwards, it could miss an
  // answer that came quickly, and the flow would hang.
  const saved = till.page.waitForResponse(one => /\/orders\?hydrate/.test(one.url()));
  await till.press('order-sale-control-15');
  // The inner awaits give the response and then its body. The id therefore comes from the cloud's
  // answer, and the order is saved there by the time this returns.
  return (await (await saved).json()).id;
}

/** Sells bread and hands its payment to the other device. */
async function handOver(till: Device, name: string) {
  const orderId = await sell(till);
  // The name can occur more than once on the page, also in hidden elements, so the first visible
  // one is clicked.
  await till.page.getByText(name).filter({ visible: true }).first().click();
  // Waiting for this text means the till has let go of the payment before the caller touches the
  // other device.
  await till.sees(`Being paid at ${name}`);
  return orderId;
}

/**
 * Asks the cloud and not a screen, so it shows what was booked whatever the devices display. The
 * amounts keep the order of the answer, and an order without payments gives an empty list.
 */
const paymentsOf = async (house: House, orderId: number) =>
  (await house.ask('Elena', 'GET', 'ORDER_TRANSACTIONS', { userId: 'me', orderId })).transactions.map(
    ({ amount }: { amount: number }) => amount,
  );

flow(
  'A till hands a card payment to another device, waits for it also over a restart, and nobody pays twice',
  async house => {
    const device = await openPaymentDevice(house, 'Terrace');
    const till = await house.open({ as: 'Aisha', on: 'tablet' });
    const orderId = await handOver(till, 'Terrace');
    await device.at(payment('card')).waitFor();
    // Both sides are restarted while the payment is pending. The device has to offer the card
    // again by itself; the till has to be led back to the order and must then still be waiting.
    await device.start();
    await device.at(payment('card')).waitFor();
    await till.start();
    await till.at('home').waitFor();
    await till.show('ORDER_DETAIL', { orderId });
    await till.press('order-detail-pay');
    await till.sees('Being paid at Terrace');
    // count() does not wait, so it comes after the text that proves the screen is drawn. No cash
    // button means the till cannot take the money a second time.
    assert.equal(await till.at(payment('cash-exact')).count(), 0);

    await device.press(payment('card'));
    await untilTerminal(house, 'charged');
    await till.at('action-result').waitFor();
    // One entry of 9.18 shows that the restarts did not book the payment twice.
    assert.deepEqual(await paymentsOf(house, orderId), [9.18]);
    await device.press('action-result-button');
    await device.sees('Ready to take payments');
  },
);

flow('A customer who has no card after all pays in cash at the till', async house => {
  const device = await openPaymentDevice(house, 'Garden');
  const till = await house.open({ as: 'Aisha', on: 'tablet' });
  const orderId = await handOver(till, 'Garden');
  await device.at(payment('card')).waitFor();
  // The payment goes to Garden twice and comes back in two ways: here the till takes it back, and
  // further down the device gives it up by leaving the order and confirming.
  await till.press(payment('take-back'));
  await device.sees('Ready to take payments');
  await till.role('button', 'Garden').click();
  await till.sees('Being paid at Garden');
  await device.press(payment('back'));
  await device.press('order-detail-back');
  await device.press('dialog-positive');
  await device.sees('Ready to take payments');

  await till.press(payment('cash-exact'));
  await till.at('action-result').waitFor();
  // The two handovers leave no trace in the bookings: the cash is the single payment.
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);
});

flow('A till that had the payment open before a colleague handed it over takes no cash for it', async house => {
  const device = await openPaymentDevice(house, 'Patio');
  const till = await house.open({ as: 'Aisha', on: 'tablet' });
  const orderId = await sell(till);
  // The cash button has to be on screen before the colleague hands the payment over, as the flow
  // is about a till whose view is out of date.
  await till.at(payment('cash-exact')).waitFor();

  const other = await house.open({ as: 'Elena', on: 'tablet' });
  await other.show('ORDER_DETAIL', { orderId });
  await other.press('order-detail-pay');
  await other.role('button', 'Patio').click();
  await other.sees('Being paid at Patio');
  // The button is still there from before. Pressing it has to lead to the waiting screen, and the
  // empty list below proves that no cash was booked.
  await till.press(payment('cash-exact'));
  await till.sees('Being paid at Patio');
  assert.deepEqual(await paymentsOf(house, orderId), []);
  await device.press(payment('card'));
  await till.at('action-result').waitFor();
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);
});

// The const assertion keeps the two literal types, which openDisplay receives as its connection.
// The value is also part of the title and of the display's name, so the two runs can be told
// apart.
for (const connection of ['local-wifi', 'internet'] as const)
  flow(`A customer reads along while her order is taken (${connection})`, async house => {
    const { display, till } = await openDisplay(house, `Window ${connection}`, connection);
    await till.start();
    await till.press('home-sale');
    await till.pick('Sourdough Loaf');
    await display.at('customer-display-line').getByText('Sourdough Loaf').waitFor();
    await display.at('customer-display-total').getByText('$9.18').waitFor();
    await till.pick('Butter Croissant');
    await display.at('customer-display-line').getByText('Butter Croissant').waitFor();
    // It is still there after a restart, and goes with the customer.
    await display.start();
    // The display has to show the line again although nothing was touched at the till since its
    // restart.
    await display.at('customer-display-line').getByText('Butter Croissant').waitFor();
    await till.press('order-sale-control-15');
    await till.press(payment('cash-exact'));
    await till.at('action-result').waitFor();
    // This element marks a display that has no order to show; the flows wait for it whenever an
    // order should have left.
    await display.at('customer-display-main-device').waitFor();
    // An order that a colleague cancels while it is being paid leaves the display, too.
    await till.start();
    const orderId = await sell(till);
    await till.at(payment('cash-exact')).waitFor();
    await display.at('customer-display-line').waitFor();
    // The order is canceled in the cloud, past the till, which still offers cash. Pressing that
    // button brings up a dialog, and after it is confirmed the display lets go of the order.
    await house.ask('Elena', 'PUT', 'ORDER_CANCELED', { userId: 'me', orderId }, {});
    await till.press(payment('cash-exact'));
    await till.press('dialog-positive');
    await display.at('customer-display-main-device').waitFor();
    // And so does what was being sold when the till was switched off.
    await till.press('home-sale');
    await till.pick('Sourdough Loaf');
    await display.at('customer-display-line').waitFor();
    // The sale was never saved, so no order in the cloud can clear the display; the restart of the
    // till has to do it.
    await till.start();
    await display.at('customer-display-main-device').waitFor();
  });

for (const connection of ['local-wifi', 'internet'] as const)
  flow(`Two tills share a display, and neither hides the order of the other (${connection})`, async house => {
    const name = `Island ${connection}`;
    const { display, till } = await openDisplay(house, name, connection);
    // The second till joins the same display by its name, so both feed one screen.
    const other = await openTillAt(house, name);
    const reads = (item: string) => display.at('customer-display-line').getByText(item).waitFor();
    for (const one of [till, other]) await one.start();
    await till.press('home-sale');
    await till.pick('Sourdough Loaf');
    await reads('Sourdough Loaf');
    await other.press('home-sale');
    await other.pick('Butter Croissant');
    await reads('Butter Croissant');
    // What was touched last is to be seen, until its customer has paid.
    await other.press('order-sale-control-15');
    await other.press(payment('cash-exact'));
    await other.at('action-result').waitFor();
    // The croissant is paid, so the display falls back to the loaf, which the first till has not
    // finished. It goes idle after that one is paid, too.
    await reads('Sourdough Loaf');
    await till.press('order-sale-control-15');
    await till.press(payment('cash-exact'));
    await till.at('action-result').waitFor();
    await display.at('customer-display-main-device').waitFor();
  });

flow('A customer pays by card at the display of the till, over the network of the shop', async house => {
  const { display, till } = await openDisplay(house, 'Front', 'local-wifi');
  // The connection has to stand before the till restarts and hands over, since this flow is about
  // the way over the local network.
  await till.at('device-manager-here').getByText('Connected').waitFor();

  await till.start();
  const orderId = await handOver(till, 'Front');
  await display.press(payment('card'));
  await display.press('tip-no-tip');
  await till.at('action-result').waitFor();
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);

  // The till has no terminal: its display gives the money back. The cloud is not asked to tell it.
  let asked = 0;
  // Counts the requests that would go through the cloud and lets them pass. A void that took this
  // way would still succeed, so the count is what gives it away. The route has to be in place
  // before the first void.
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
  await display.at('customer-display-main-device').waitFor();
  // The empty script replaces the refusal, so the same void is tried again and goes through.
  await script(display, {});
  await till.press('transaction-detail-void');
  await till.press('transaction-detail-options-option-0');
  await till.at('action-result').waitFor();
  const { ledger } = await askTerminal(house, 'state');
  const done = ledger.map(({ tranType, approvedAmount }: Record<string, unknown>) => [tranType, approvedAmount]);
  // The newest entry comes first: the void that returned 9.18, the declined one with 0 approved,
  // and the sale. The last 0 is the number of requests that went through the cloud.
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

    // The terminal gives no answer and its history fails as well, so neither the display nor the
    // till can learn whether the void went through.
    await script(display, { answer: 'nothing', charges: true, history: 'failing' });
    await till.press('transaction-detail-void');
    await till.press('transaction-detail-options-option-0');
    await till.sees(/cannot say yet/);
    // The pattern wants the number at the end of the path or before a query: it matches
    // /transactions/12 but not /transactions/12/void. So this waits for the till to read the
    // transaction again, after which the outcome must still be open.
    const asked = till.page.waitForResponse(one => /\/transactions\/\d+(\?|$)/.test(one.url()) && one.ok());
    await till.press('dialog-positive');
    await asked;
    await till.sees(/cannot say yet/);
    await script(display, {});
    // Listens on the browser context, which hears the responses of its pages, so it does not
    // matter which page the display has after its start. It is set up before the start because the
    // report may follow at once.
    const told = display.context.waitForEvent('response', one => one.url().endsWith('/void') && one.ok());
    await display.start();
    await told;
    await till.press('dialog-positive');
    // The display has reported the void by now, so the till's next try meets a transaction that is
    // no longer as it knew it, and then shows it as voided.
    await till.sees(/changed in the meantime/);
    await till.sees('Voided');
  },
);

flow(
  'A customer gives a tip, pays and chooses her receipt at the display, and the till hears each step',
  async house => {
    house.choose({ askHowToReceiveReceipt: true });
    const { display, till } = await openDisplay(house, 'Bench', 'internet');
    await till.start();
    const orderId = await handOver(till, 'Bench');
    await display.press(payment('card'));
    // The till's texts follow the display: first the tip, then the card. Each is awaited before
    // the next step, or it could be gone before anybody looked.
    await till.sees('The customer is choosing a tip.');
    await display.press('tip-rate-2');
    await till.sees('The customer is presenting the card.');
    // The till need not wait for her receipt.
    await till.at('action-result').waitFor();
    await display.press('customer-display-receipt-sent');
    await display.type('receipt-customer-email', 'ida@example.com');
    await display.press('receipt-customer-send');
    await display.at('customer-display-main-device').waitFor();
    // The tip is part of the one payment: 9.18 and a tip of 1.53 make 10.71.
    assert.deepEqual(await paymentsOf(house, orderId), [10.71]);
    house.choose({ askHowToReceiveReceipt: false });
  },
);

flow(
  'A customer nobody knows yet collects her points at the display, and finds them there the next time',
  async house => {
    house.choose({ loyaltyPopup: true });
    const { businesses } = await house.ask('Elena', 'GET', 'USER_EXTENDED', { userId: 'me' });
    const businessId = businesses[0].id;
    // The 10 set here explains the points awaited below: 9.18 times 10 is 91.8. The id is kept so
    // that the programme can be deleted at the end.
    const { id: loyaltyId } = await house.ask(
      'Elena',
      'POST',
      'LOYALTY_BUSINESS_CREATE',
      { businessId },
      { pointsTotal: 10 },
    );
    const { display, till } = await openDisplay(house, 'Sill', 'internet');
    const collected: number[] = [];
    // Both visits type the same phone number. The first creates the customer and the second has to
    // find her. Each earns 91.8, as the display tells the points of this purchase and not a sum.
    for (let visit = 0; visit < 2; visit++) {
      await till.start();
      const orderId = await handOver(till, 'Sill');
      await display.press(payment('card'));
      await display.press('tip-no-tip');
      await till.at('action-result').waitFor();
      await display.type('customer-display-points-phone', '2075559930');
      await display.press('customer-display-points-collect');
      await display.sees('You have earned 91.8 points');
      const order = await house.ask('Elena', 'GET', 'ORDER_RETRIEVE', { userId: 'me', orderId });
      collected.push(order.requestCustomerId);
      await display.press('customer-display-receipt-none');
      await display.at('customer-display-main-device').waitFor();
    }
    // Equal ids mean that the second visit did not create another record.
    assert.equal(collected[0], collected[1]);
    await house.ask('Elena', 'DELETE', 'LOYALTY_BUSINESS_DELETE', { businessId, loyaltyId });
    house.choose({ loyaltyPopup: false });
  },
);

flow('A customer is not asked whether her card was charged: the cashier looks at the terminal', async house => {
  const { display, till } = await openDisplay(house, 'Corner', 'internet');
  await till.start();
  const orderId = await handOver(till, 'Corner');
  // The terminal stays silent and charges nothing. The devices cannot know the latter, so somebody
  // has to look.
  await script(display, { answer: 'nothing', charges: false });
  await display.press(payment('card'));
  await display.press('tip-no-tip');
  await display.sees('We are checking your payment');
  // Checked after the text above has appeared, since count() does not wait for the screen. The
  // question belongs on the till, which asks it next.
  assert.equal(await display.page.getByText('It was not charged').count(), 0);
  await till.sees('Was the card charged?');
  await till.press(payment('not-charged-there'));
  await till.press('dialog-positive');

  // She tries once more, and it counts once.
  await script(display, {});
  await display.press(payment('set-tender-card-retry'));
  await till.at('action-result').waitFor();
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);
});

flow(
  'A customer who chooses nothing at the display pays there what the cashier has typed, and the rest in cash',
  async house => {
    house.choose({ limitCustomerInteraction: true });
    const { display, till } = await openDisplay(house, 'Niche', 'internet');
    await till.start();
    const orderId = await sell(till);
    // The cashier adds a part payment and types 5, which leaves 9.18 - 5 = 4.18 for cash.
    await till.press(payment('add'));
    await till.press(payment('set-tender-present'));
    await till.press(payment('set-tender-key-5'));
    await till.press(payment('set-tender-continue'));
    await till
      .at(/set-tender-card-device/)
      .filter({ hasText: 'Niche' })
      .click();
    // Nothing is pressed on the display between the choice of the device and this charge, which is
    // the point of the flow.
    await untilTerminal(house, 'charged');
    await till.press(payment('cash-exact'));
    await till.at('action-result').waitFor();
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
  // A $5 note is booked first, so what goes to the display is the remaining $4.18.
  await till.press(payment('cash-other'));
  await till.press(payment('set-tender-note-5'));
  await till.press(payment('set-tender-continue'));
  await till.role('button', 'Shelf').click();
  await till.sees('Being paid at Shelf');
  await display.at(payment('card')).getByText('$4.18').waitFor();
  await display.at('customer-display-line').getByText('Sourdough Loaf').waitFor();
  await till.press(payment('take-back'));
  await display.at('customer-display-close').waitFor({ state: 'hidden' });
  await till.press(payment('cash-exact'));
  await till.at('action-result').waitFor();
  // The order of the two payments does not matter here, so they are sorted. Without a comparer
  // toSorted compares them as text, which puts 4.18 before 5.
  assert.deepEqual((await paymentsOf(house, orderId)).toSorted(), [4.18, 5]);
});

flow('A till without a printer prints at another device, once, also when that one was off', async house => {
  const bar = await house.open({ as: 'Elena', on: 'tablet' });
  await bar.openSetting('devices', 'device_mode');
  await bar.press('device-mode-proxy');
  await bar.type('proxy-device-settings-name', 'Bar tablet');
  await bar.press('proxy-device-settings-save');
  await bar.at('device-mode-proxy').waitFor();
  const { businesses } = await house.ask('Elena', 'GET', 'USER_EXTENDED', { userId: 'me' });
  const businessId = businesses[0].id;
  const { proxyDevices } = await house.ask('Elena', 'GET', 'PROXY_DEVICE_RETRIEVE', { businessId });
  // The printer points to the device through its id: for an id of 7 the reference would be PX:7.
  const printer = { name: 'Bar tablet', type: 'proxy-device', reference: `PX:${proxyDevices[0].id}`, size: 48 };
  await house.ask('Elena', 'POST', 'PRINTERS_BUSINESS_CREATE', { businessId }, printer);
  // Closing the page stands for a device that is off while the till prints.
  await bar.page.close();

  const till = await house.open({ as: 'Elena', on: 'tablet' });
  await till.show('printer_manage');
  await till.press('printer-manager-printer-Bar tablet');
  // The till goes on once the printer is shown as checked, so that the choice is made before the
  // restart.
  await till.at('printer-manager-printer-Bar tablet').and(till.page.locator('[aria-checked=true]')).waitFor();
  await till.start();
  await till.press('home-sale');
  await till.pick('Sourdough Loaf');
  await till.press('order-sale-control-15');
  await till.press(payment('cash-exact'));
  await till.role('button', 'Print receipt').click();
  await till.press('action-result-button');

  await till.press('simulator-tab');
  await till.press('simulator-printers');
  await till.press('simulator-counter');
  // A printed receipt is an image whose label holds the total. None may exist before the bar
  // tablet is back.
  assert.equal(await till.role('img', /TOTAL/).count(), 0);
  await bar.start();
  // The wait comes first because count() looks just once; the count then shows that the waiting
  // receipt was printed a single time.
  await till.role('img', /TOTAL \$9\.18/).waitFor();
  assert.equal(await till.role('img', /TOTAL \$9\.18/).count(), 1);
});

flow('A card with food benefits is read at the display of the till, and cash pays the rest', async house => {
  house.editItem('Tomato Soup', { snapEligible: true });
  const { display, till } = await openDisplay(house, 'Soup', 'internet');
  await till.start();
  const orderId = await sell(till, 'Tomato Soup');
  await till.press(payment('ebt-snap'));
  await till.type('ebt-amount-value', '5');
  await till.press('ebt-amount-continue');
  // The display has to ask for the 5.00 typed at the till and not for the whole 8.19.
  await display.at(payment('card')).filter({ hasText: '$5.00' }).waitFor();
  await display.press(payment('card'));
  await till.at(payment('cash-exact')).filter({ hasText: '$3.19' }).click();
  await till.at('action-result').waitFor();
  const { transactions } = await house.ask('Elena', 'GET', 'ORDER_TRANSACTIONS', { userId: 'me', orderId });
  // Each payment becomes amount, kind of tender and benefit account. A cash tender has no account,
  // and the strict comparison tells undefined from null, hence the fallback.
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
