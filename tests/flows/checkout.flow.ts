/*
 * Drives the payment screen of a device from outside and compares what it shows with what the
 * cloud has recorded. A flow opens devices in a house, sells something with `sell`, and presses
 * controls whose names `screen` completes. `owes` and `gives` wait for the sum still due and the
 * change, which also keeps the next press from running ahead of the screen. `paymentsOf` then
 * reads the record, so a payment that is lost or counted twice makes the flow fail. Some flows cut
 * off requests or script the card terminal, and the moment at which they begin and stop doing so
 * decides what is tested.
 */
import assert from 'node:assert/strict';
import type { Route } from 'playwright-core';
import { askTerminal, TILL, untilTerminal } from './cardTill';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

/**
 * Matches `/orders?hydrate` as well as `/orders/12?hydrate`, so saving a new order, changing one
 * and reading one all fit. `sell` tells them apart by the request method.
 */
const SAVING = /\/orders(\/\d+)?\?hydrate/;
const PAYING = /\/pay-cash\?/;
const screen = (name: string) => `service-payment-action-${name}`;

/** Sells bread for $9.18, or what else is named, and stands at its payment. */
async function sell(device: Device, price = '$9.18', name = 'Sourdough Loaf', method = 'POST') {
  await device.pick(name);
  // Both waits begin before the press that causes the requests, since `waitForResponse` does not
  // see an answer that came earlier. `method` must be the one this sale will use: POST for a new
  // order, PUT when an existing one is extended. With the wrong one the wait ends in a timeout.
  const answerTo = (asked: string) =>
    device.page.waitForResponse(one => SAVING.test(one.url()) && one.request().method() === asked);
  const [saved, read] = [answerTo(method), answerTo('GET')];
  await device.press('order-sale-control-15');
  // Waiting for the GET and then for the price means that the order is on the screen before a flow
  // presses anything there. What is returned is the body of the saving request, not of this one.
  await read;
  await device.page.getByText(price).filter({ visible: true }).last().waitFor();
  return (await saved).json();
}

const owes = (device: Device, amount: string) => device.at(screen('pending')).filter({ hasText: amount }).waitFor();
const gives = (device: Device, change: string) =>
  device.at('action-result-figure').filter({ hasText: change }).waitFor();

/** The payments of an order as the cloud keeps them: what each was, and the change that went back. */
async function paymentsOf(house: House, orderId: number) {
  // Asks as Elena, whoever took the payment, so flows with Tom or Aisha at the device can use it
  // too. An order without payments gives an empty list, which some flows use to prove that nothing
  // was recorded yet.
  const { transactions } = await house.ask('Elena', 'GET', 'ORDER_TRANSACTIONS', { userId: 'me', orderId });
  return transactions.map(({ amount, change }: { amount: number; change: number }) => [amount, change]);
}

flow('Bread is paid with a note, with several, or in part, and the next customer is served at once', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  const first = await sell(tablet);
  // The cash handed over here is $20.00: 9.18 for the bread and 10.82 back. The record keeps the
  // price as the amount, not the note, hence [9.18, 10.82].
  await tablet.press(screen('cash-2'));
  await gives(tablet, '$10.82');
  assert.deepEqual(await paymentsOf(house, first.id), [[9.18, 10.82]]);
  await tablet.press('action-result-button');

  const second = await sell(tablet);
  // After the first note 9.18 - 5 = 4.18 is still due. The second makes it 15.00, so 15 - 9.18 =
  // 5.82 goes back and there is no rest to wait for. Both notes end in one record, not two.
  for (const note of ['5', '10']) {
    await tablet.press(screen('cash-other'));
    await tablet.press(screen(`set-tender-note-${note}`));
    await tablet.press(screen('set-tender-continue'));
    if (note === '5') await owes(tablet, '$4.18');
  }
  await tablet.press(screen('set-tender-change-continue'));
  await gives(tablet, '$5.82');
  assert.deepEqual(await paymentsOf(house, second.id), [[9.18, 5.82]]);
  await tablet.press('action-result-button');

  const ordered = await sell(tablet);
  await tablet.press(screen('cash-other'));
  await tablet.press(screen('set-tender-note-5'));
  await tablet.press(screen('set-tender-continue'));
  // Just the 5.00 that was taken is recorded. The remaining 4.18 must not keep the button of the
  // result from leading to a new sale.
  await tablet.press(screen('rest-later'));
  await tablet.at('action-result').filter({ hasText: '$5.00 of $9.18 received' }).waitFor();
  assert.deepEqual(await paymentsOf(house, ordered.id), [[5, 0]]);
  await tablet.press('action-result-button');
  await tablet.sees('New sale');
});

flow('Whoever was given a gift card pays for bread with it', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  const gift = await sell(tablet, '$25.00', 'Gift Card $25');
  await tablet.press(screen('cash-exact'));
  await tablet.press('action-result-button');
  const bread = await sell(tablet);
  // The cloud finds the gift card by the order that sold it, so the lookup needs the id of `gift`,
  // not of `bread`. The card covers the 9.18 and no change goes back.
  const sold = { userId: 'me', orderId: gift.id };
  const { platformCards } = await house.ask('Elena', 'GET', 'PLATFORM_CARD_ORDER_CARDS_RETRIEVE', sold);
  await tablet.press(screen('gift-card'));
  await tablet.type('code-verifier-barcode', platformCards[0].cardNumber);
  await tablet.press('code-verifier-continue');
  await tablet.press(screen('set-tender-continue'));
  await tablet.sees('Payment received');
  assert.deepEqual(await paymentsOf(house, bread.id), [[9.18, 0]]);
});

flow('A payment whose answer is lost counts once, whatever is pressed next', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  const { page } = tablet;
  const lose = async (route: Route) => {
    // `route.fetch` carries the request to the server and `abort` then hides the answer from the
    // page, so a cash payment counts without the device hearing of it. Any other request that
    // meets this handler is aborted unsent.
    if (PAYING.test(route.request().url())) await route.fetch();
    await route.abort();
  };

  // Only the answer is lost: the order tells that the payment has counted.
  const first = await sell(tablet);
  await page.route(PAYING, lose);
  await tablet.press(screen('cash-2'));
  await gives(tablet, '$10.82');
  assert.deepEqual(await paymentsOf(house, first.id), [[9.18, 10.82]]);
  await tablet.press('action-result-button');

  // Nothing comes through, so nobody says that it was paid.
  const second = await sell(tablet);
  // The wider pattern also cuts off the reading of the order, from which the device learned the
  // outcome above. Cash payments still pass through the `fetch` in `lose`, so the first press does
  // count; the device just cannot find out.
  await page.route('**/v1/**', lose);
  await tablet.press(screen('cash-2'));
  await tablet.role('button', 'Close').click();
  await tablet.press(screen('submit'));
  await tablet.role('button', 'Close').click();
  // While the outcome is unknown no result may appear, not even after the second attempt with
  // `submit`.
  assert.equal(await tablet.at('action-result').count(), 0);
  // From here the order can be read again. The cashier removes the $20.00 and enters the exact
  // sum, yet the change shown is 10.82, because the payment that counted was the first one.
  // Booking the new one as well would add [9.18, 0] to the record.
  await page.unrouteAll();
  await tablet.press(screen('tender-remove'));
  await tablet.press(screen('cash-exact'));
  await gives(tablet, '$10.82');
  assert.deepEqual(await paymentsOf(house, second.id), [[9.18, 10.82]]);
});

flow('Nobody pays in cash what her card may have paid already', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  await tablet.press('home-sale');
  const { id } = await sell(tablet);
  // Replaces the script of the terminal and can be called again in the middle of a flow. The
  // object is turned into text first because localStorage holds strings.
  const next = (script: object) =>
    tablet.page.evaluate(text => {
      localStorage['tandrel.terminal'] = text;
    }, JSON.stringify(script));
  // The terminal gives no answer and its history fails too, so the charge is neither known to have
  // worked nor known to have failed. As long as that lasts, the discount and the cash must both
  // meet the same message.
  await next({ answer: 'nothing', history: 'failing' });
  await tablet.press(screen('card'));
  await tablet.press(screen('set-tender-card-later'));
  // Nor does it get cheaper before that is known.
  await tablet.scan('WELCOME10');
  await tablet.sees('We cannot tell yet if the card was charged');
  await tablet.press(screen('set-tender-card-later'));
  await tablet.press(screen('cash-exact'));
  await tablet.sees('We cannot tell yet if the card was charged');
  // The empty script lifts both failures, and the screen then finds the charge without a further
  // press. The final [9.18, 0] shows that neither the discount, which would have made it 8.26, nor
  // the cash was booked.
  await next({});
  await tablet.sees('The card was already charged');
  await tablet.press(screen('set-tender-card-continue'));
  await tablet.sees('Payment received');
  assert.deepEqual(await paymentsOf(house, id), [[9.18, 0]]);
});

flow('A charge that could not be saved is saved when nobody waits at the counter', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  await tablet.press('home-sale');
  const first = await sell(tablet);
  // Nothing of it comes through until the next customer is at the counter, however long that takes.
  const about = new RegExp(`/orders/${first.id}\\b`);
  await tablet.context.route(about, route => route.abort());
  await tablet.press(screen('card'));
  await tablet.press(screen('set-tender-card-later'));
  await tablet.press(screen('back'));
  await tablet.press('home-sale');
  const second = await sell(tablet);
  await tablet.context.unroute(about);
  // The way is open again, but the charge must still be unsaved here, because the second customer
  // stands at the payment.
  assert.deepEqual(await paymentsOf(house, first.id), []);
  await tablet.press(screen('cash-exact'));
  // Set up before the result is closed, since closing it is what lets the waiting charge go out.
  // `one.ok()` passes over attempts that were refused.
  const saved = tablet.page.waitForResponse(one => /\/pay-card\?/.test(one.url()) && one.ok());
  await tablet.press('action-result-close');
  await tablet.sees(`Order ${first.sequence ?? first.id}`);
  await saved;
  await tablet.sees('Payment received');
  assert.deepEqual(await paymentsOf(house, first.id), [[9.18, 0]]);
  assert.deepEqual(await paymentsOf(house, second.id), [[9.18, 0]]);
});

// The terminal and cash each have to notice the other payment, with the same notice and the same
// single record.
for (const way of ['card', 'cash-exact'])
  flow(`Nobody pays (${way}) for an order that was just paid on another device`, async house => {
    const tablet = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
    const phone = await house.open({ as: 'Marcus', on: 'phone' });
    await tablet.press('home-sale');
    const order = await sell(tablet);
    await phone.show('service_payment_action', { orderSerialized: { payload: JSON.stringify(order) } });
    await phone.press(screen('cash-exact'));
    await phone.sees('Payment received');
    // The tablet still holds the order as it was before the phone paid, so it offers to take 9.18
    // again. This press has to bring out the truth before any money is booked.
    await tablet.press(screen(way));
    await tablet.sees('This order was just paid on another device.');
    await tablet.press('dialog-positive');
    await tablet.press(screen('submit'));
    await tablet.at('home').waitFor();
    assert.deepEqual(await paymentsOf(house, order.id), [[9.18, 0]]);
  });

flow('Whoever may not look at paid orders hears once that a colleague has just been paid for this one', async house => {
  const phone = await house.open({ as: 'Aisha', on: 'phone' });
  const order = await house.sell('Elena', 'Sourdough Loaf');
  await phone.show('service_payment_action', { orderSerialized: { payload: JSON.stringify(order) } });
  // The phone must show the open order before the colleague pays. Otherwise it could find the
  // order closed on opening, and the press below would not be what is tested.
  await phone.at(screen('cash-exact')).waitFor();
  const cash = { tenders: [{ type: 'cash', amount: order.total }], change: 0, tips: [] };
  await house.ask('Elena', 'POST', 'ORDER_SERVICE_CASH_PAYMENT_RECEIVE', { userId: 'me', orderId: order.id }, cash);
  await phone.press(screen('cash-exact'));
  await phone.sees('This order is no longer open');
  await phone.press('dialog-positive');
  await phone.at('home').waitFor();
  // A second notice above the home screen would stay visible and let this wait time out.
  await phone.at('dialog-positive').waitFor({ state: 'hidden' });
  assert.deepEqual(await paymentsOf(house, order.id), [[9.18, 0]]);
});

flow('Two friends pay their halves one after the other, and one of them leaves a tip', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  const order = await sell(tablet);
  await tablet.press(screen('split'));
  await tablet.press('order-split-by-person');
  await tablet.press('order-split-parts-2');
  await tablet.press('order-split-continue');

  await owes(tablet, '$4.59');
  // The tip belongs to the first half alone: 9.18 / 2 = 4.59, and 4.59 + 1.01 = 5.60. Two names
  // are clicked for it, and 1.01 cannot be halved in whole cents; the order must still hold 1.01
  // at the end.
  await tablet.press(screen('add-tip'));
  await tablet.role('checkbox', 'Elena Ruiz').click();
  await tablet.role('checkbox', 'Marcus Reed').click();
  await tablet.press('tip-custom');
  await tablet.type('tip-custom-amount', '1.01');
  await tablet.press('tip-custom-continue');
  await owes(tablet, '$5.60');
  await tablet.press(screen('cash-1'));
  await gives(tablet, '$4.40');
  await tablet.press('action-result-button');
  await owes(tablet, '$4.59');
  await tablet.press(screen('cash-exact'));
  await tablet.at('action-result-aside').waitFor(); // the receipt, although the first result is hardly gone
  await tablet.press('action-result-close');
  await tablet.at('home').waitFor();
  assert.deepEqual(await paymentsOf(house, order.id), [
    [5.6, 4.4],
    [4.59, 0],
  ]);
  const { tip, total, paymentStatus } = await house.ask('Elena', 'GET', 'ORDER_RETRIEVE', {
    userId: 'me',
    orderId: order.id,
  });
  // 9.18 + 1.01 = 10.19, which is also the sum of the two recorded amounts, 5.60 + 4.59.
  assert.deepEqual([tip, total, paymentStatus], [1.01, 10.19, 'completed']);
});

flow('A late soup joins a bill of which a part is paid, and the friends pay for what they had', async house => {
  const tablet = await house.open({ as: 'Tom', on: 'tablet' });
  await tablet.press('home-sale');
  const { id } = await sell(tablet);
  // The code takes a tenth off, so 9.18 becomes 8.26, and 5.00 in cash leaves 3.26.
  await tablet.scan('WELCOME10');
  await owes(tablet, '$8.26');
  await tablet.press(screen('cash-other'));
  await tablet.press(screen('set-tender-key-5'));
  await tablet.press(screen('set-tender-continue'));
  await owes(tablet, '$3.26');
  await tablet.press(screen('edit'));
  await tablet.press('dialog-positive');
  await tablet.press('order-management-option-0');
  await tablet.at('order-sale-total-due').filter({ hasText: '$3.26' }).waitFor();
  // The order exists already, so it is saved with PUT and `sell` has to wait for that. The price
  // to look for is all that is still due: 3.26 and 7.73 make 10.99.
  await sell(tablet, '$10.99', 'Tomato Soup', 'PUT');
  await tablet.press(screen('split'));
  await tablet.at('order-split-row').last().click();
  await tablet.press('order-split-continue');
  await tablet.press('order-split-continue');
  // The 5.00 paid earlier counts towards the bread, so this turn costs 3.26 and not 8.26, and the
  // soup keeps its full 7.73.
  await owes(tablet, '$3.26');
  await tablet.press(screen('cash-exact'));
  // Nothing is to be given back, so the next one's turn comes by itself.
  await owes(tablet, '$7.73');
  await tablet.press(screen('cash-exact'));
  await tablet.press('action-result-close');
  await tablet.at('home').waitFor();
  assert.deepEqual(await paymentsOf(house, id), [
    [5, 0],
    [3.26, 0],
    [7.73, 0],
  ]);
});

flow('Where cash costs less, each part costs what its way of paying costs', async house => {
  const tablet = await house.open({
    as: 'Elena',
    on: 'tablet',
    device: TILL,
  });
  await tablet.press('home-sale');
  // This sale only supplies the business id and is left unpaid.
  const { businessId } = await sell(tablet);
  house.choose({ cashDiscount: true });
  await house.ask('Elena', 'POST', 'ORDER_CASH_DISCOUNT_BUSINESS', { businessId }, { rate: 0.04 });
  // The tablet starts anew after the rate is set, and the same bread then costs 9.54.
  await tablet.start();
  await tablet.press('home-sale');
  const { id } = await sell(tablet, '$9.54');
  await tablet.press(screen('total-cash'));
  await tablet.press(screen('cash-other'));
  await tablet.press(screen('set-tender-note-5'));
  await tablet.press(screen('set-tender-continue'));
  // In cash the bread still costs 9.18, so 5.00 leaves 4.18. By card that rest grows in the ratio
  // of the two prices: 4.18 × 9.54 / 9.18 = 4.34. The order is settled with 9.34, between both
  // prices.
  await owes(tablet, '$4.18');
  await tablet.press(screen('rest-by-card'));
  await tablet.role('radio', 'By card $4.34').waitFor();
  await tablet.press(screen('card'));
  await tablet.press('action-result-button');
  // Switched off before the assertion, so a wrong record does not leave the discount on.
  house.choose({ cashDiscount: false });
  assert.deepEqual(await paymentsOf(house, id), [
    [5, 0],
    [4.34, 0],
  ]);
});

flow('A transfer that begins by itself waits until the order is there, and is made once', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  const order = await sell(tablet);
  await tablet.press(screen('back'));
  // The order travels as text taken at the sale, so it says unpaid at both openings below, even
  // when the transfer has been made by then.
  const params = { orderSerialized: { payload: JSON.stringify(order) }, autoTriggerBankTransfer: true };
  // As long as the order cannot be read the transfer must not be made, which the empty record
  // after the error proves.
  await tablet.page.route(/\/orders\/\d+/, route => route.abort());
  await tablet.show('service_payment_action', params);
  await tablet.at('error-dialog-positive').waitFor();
  await tablet.page.unrouteAll();
  assert.deepEqual(await paymentsOf(house, order.id), []);
  await tablet.press('error-dialog-positive');
  await tablet.press('action-result-close');
  await tablet.at('home').waitFor();

  // The order that the screen is opened with may be an old one.
  await tablet.show('service_payment_action', params);
  // The parameters ask for a transfer again, but the screen must offer only to finish, and the
  // record must still hold one payment.
  await tablet.at(screen('submit')).filter({ hasText: 'Done' }).waitFor();
  assert.deepEqual(await paymentsOf(house, order.id), [[9.18, 0]]);
});

flow('What lies on the counter is on record before a card pays the rest, and before anybody leaves', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  await tablet.press('home-sale');
  const { id } = await sell(tablet);
  // Presses a single key, so `dollars` has to be one digit.
  const give = async (dollars: string) => {
    await tablet.press(screen('cash-other'));
    await tablet.press(screen(`set-tender-key-${dollars}`));
    await tablet.press(screen('set-tender-continue'));
  };
  await give('5');
  await owes(tablet, '$4.18');
  await tablet.press(screen('back'));
  await tablet.sees('$5.00 was handed over and is not saved yet. What happens to it?');
  // Agreeing saves the 5.00 and stays at the payment, with 4.18 still due.
  await tablet.press('dialog-positive');
  await owes(tablet, '$4.18');
  assert.deepEqual(await paymentsOf(house, id), [[5, 0]]);
  await give('1');
  await owes(tablet, '$3.18');
  await tablet.press(screen('card'));
  await tablet.press('action-result-button');
  // Sorted so that it does not matter whether cash or card was recorded first. The default sort
  // compares the pairs as text, which is enough while each begins with a different digit. Together
  // they make 5 + 1 + 3.18 = 9.18.
  assert.deepEqual((await paymentsOf(house, id)).sort(), [
    [1, 0],
    [3.18, 0],
    [5, 0],
  ]);
});

flow('Whoever is paid twice hears how much to give back', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  await tablet.press('home-sale');
  const { id } = await sell(tablet);
  await tablet.page.evaluate(() => {
    localStorage['tandrel.terminal'] = JSON.stringify({ answer: 'by-hand' });
  });
  await tablet.press(screen('card'));
  // The charge must have begun before the cash is booked. With the cash first, the tablet would
  // turn the card away, as in the flow with two devices, and nothing would be paid twice.
  await untilTerminal(house, 'begun');
  const cash = { tenders: [{ id: 'a', type: 'cash', amount: 9.18 }], change: 0, tips: [] };
  await house.ask('Elena', 'POST', 'ORDER_SERVICE_CASH_PAYMENT_RECEIVE', { userId: 'me', orderId: id }, cash);
  await askTerminal(house, 'press', { key: 'card' });
  await tablet.sees('Too much was paid: give this back');
  await gives(tablet, '$9.18');
});

flow('what a discount pays for altogether ends like any other payment, and the next sale begins', async house => {
  const tablet = await house.open({ as: 'Tom', on: 'tablet' });
  await tablet.press('home-sale');
  await sell(tablet, '$4.59', 'Butter Croissant');
  await tablet.press(screen('edit'));
  await tablet.press('order-management-option-1');
  // Nothing is left to pay after this choice, yet the usual result has to appear and its button
  // has to lead to an empty sale.
  await tablet.at('search-discount-row').filter({ hasText: 'Our Mistake' }).click();
  await tablet.press('action-result-button');
  await tablet.at('order-sale-empty').waitFor();
});
