/*
 * Drives the till through whole sales, from an empty cart to a saved, paid or canceled order, and
 * compares what the screen shows with what the cloud answers. The steps that `at` builds are bound
 * to one device, so a flow with two tills builds two sets. Most of them end by waiting for
 * something on the page, and checks that read at once, such as `count()` or the length of an
 * array, come after such a wait. The expected amounts follow from the prices and taxes of the
 * house, so they have to change together with those.
 */
import assert from 'node:assert/strict';
import type { Route } from 'playwright-core';
import type { Device } from './Device';
import { flow } from './harness';

const PICKER = 'order-sale-search-completed';
/**
 * Pressing this button or the next sends the order to the cloud. This one then leads home, the
 * next one to the payment.
 */
const SAVE = 'order-sale-control-14';
const PAY = 'order-sale-control-15';
/**
 * Matches a new order (`/orders?hydrate`) as well as one with a number (`/orders/12?hydrate`), but
 * not `/orders/totals`, which has its own pattern so that prices and saves can be held up
 * separately.
 */
const SAVING = /\/orders(\/\d+)?\?hydrate/;
const TOTALS = /\/orders\/totals$/;

/** The steps of somebody at the till. */
const at = (device: Device) => ({
  // Choices are clicked by their exact text in the line editor, which is then closed. Without
  // choices nothing is closed, as the item goes straight into the cart. The steps call each other
  // through `this`, so they must be called on the object and not be taken out of it.
  async add(name: string, ...choices: string[]) {
    await device.pick(name);
    for (const choice of choices)
      await device.page.getByText(choice, { exact: true }).filter({ visible: true }).click();
    if (choices.length) await this.finishLine();
  },
  async finishLine() {
    await device.press('line-continue');
    // The next step may press something that the editor still covers, so the line counts as
    // finished only once the editor has gone.
    await device.at('line-editor').waitFor({ state: 'hidden' });
  },
  /** The whole cart as it is read out: "2 × Pour Over, $10.50". */
  async holds(...lines: string[]) {
    // Waiting for the named lines comes first, because the check below would also pass on a cart
    // that is still filling. `nth` counts from zero: with two lines given, `nth(2)` is a third
    // one, which must not exist. The order of the lines is not compared.
    for (const line of lines) await device.role('button', line).waitFor();
    await device.at('order-sale-line').nth(lines.length).waitFor({ state: 'detached' });
  },
  async costs(total: string) {
    // `hasText` looks for a part of the text, so a total has to be given with all its decimals:
    // "$3.5" would also be found in "$3.51".
    await device.at('order-sale-total-amount').filter({ hasText: total }).waitFor();
  },
  /** The cloud saves the order, and nobody hears of it. Gives what it would have answered. */
  async loseAnswers() {
    // The array is handed out empty and fills as saves come in, so its length is to be read only
    // after the page has reacted to a failed save. The routes stay until the flow calls
    // `unrouteAll`.
    const kept: { id: number }[] = [];
    await device.page.route('**/requests/*', route => route.abort());
    await device.page.route(SAVING, async route => {
      // `route.fetch()` really sends the request, so the order exists in the cloud before the
      // abort lets the page believe that the network failed. Aborting first would test a save that
      // never happened.
      kept.push(await (await route.fetch()).json());
      await route.abort();
    });
    return kept;
  },
  /** Presses the button and gives the order as the cloud keeps it. */
  async end(button: string) {
    // The wait is set up before the press, or a quick answer could pass unnoticed. GET is left out
    // because reading an order may use the same address as saving it.
    const answer = device.page.waitForResponse(one => SAVING.test(one.url()) && one.request().method() !== 'GET');
    await device.press(button);
    return (await answer).json();
  },
});

for (const [taxes, taxSaleIncluded, total, changed] of [
  ['inside', true, '$79.11', '$72.77'],
  ['on top of', false, '$83.71', '$76.86'],
] as const)
  flow(`with taxes ${taxes} its prices a sale costs what the cloud keeps, also after a change`, async house => {
    house.choose({ taxSaleIncluded });
    const tablet = await house.open({ as: 'Elena', on: 'tablet' });
    const till = at(tablet);
    await tablet.press('home-sale');
    await till.add('Latte', 'Large', 'Oat Milk');
    await till.add('Butter Croissant');
    await till.add('Special Order');
    await tablet.role('button', '1 × Special Order, $60.00').click();
    await tablet.type('line-price', '76.6');
    await tablet.press('line-continue');
    await tablet.press('order-sale-add-discount');
    await tablet.press('quick-discount-10');
    await till.holds('1 × Latte, $7.05', '1 × Butter Croissant, $4.25', '1 × Special Order, $76.60');
    await till.costs(total);
    const saved = await till.end(SAVE);
    // The total is a number here, so 72.5 would read "$72.5". The comparison works as long as the
    // expected totals do not end in a zero.
    assert.equal(`$${saved.total}`, total);
    await tablet.at('home').waitFor();

    // From a sale that has just begun, which makes way for it.
    await tablet.press('home-sale');
    await tablet.show('order_sale', { orderId: saved.id });
    await till.costs(total);
    await tablet.role('button', 'Remove Latte').click();
    await till.costs(changed);
    const edited = await till.end(SAVE);
    // The same id shows that the second save changed the order instead of making another, and two
    // products are left of the three.
    assert.deepEqual([edited.id, `$${edited.total}`, edited.products.length], [saved.id, changed, 2]);
  });

flow('who works with keys goes on where she left the till', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.press('home-sale');
  // The selector matches only while the element has the focus, so this waits for the focus to
  // arrive instead of reading it once.
  const focused = (id: string) => tablet.page.locator(`:focus[data-testid="${id}"]`).waitFor();
  await tablet.at('order-sale-customer').press('Enter');
  await tablet.at('order-customer-back').press('Enter');
  await focused('order-sale-customer');
  // The title has found its place again by then, and takes nothing away.
  await tablet.at('order-sale-menu').press('Enter');
  await tablet.at('order-sale-options').waitFor();
  await tablet.page.keyboard.press('Escape');
  await focused('order-sale-menu');
});

flow('where cash costs less, the cart asks what the catalog shows for cards', async house => {
  // 4% on top of 4.25 gives 4.42, and two of them 8.84. The tile in the catalog and the line in
  // the cart must both start from the raised price.
  house.raiseForCards(0.04);
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  const till = at(tablet);
  await tablet.press('home-sale');
  await till.add('Butter Croissant');
  await tablet.role('button', 'Butter Croissant, $4.42, 1').click();
  await till.holds('2 × Butter Croissant, $8.84');
  house.raiseForCards(0);
});

flow('a price that was changed elsewhere is the one that is shown and asked', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  const till = at(tablet);
  await tablet.press('home-sale');
  await till.add('Oat Cookie');
  // 3.25 with 8% tax is 3.51. Waiting for it makes sure that the old price was in use before the
  // item is changed.
  await till.costs('$3.51');
  house.editItem('Oat Cookie', { price: 4 });
  // The tile still carries the old price when it is pressed. Afterwards both cookies cost 4.00,
  // also the one that was in the cart before, hence 8.00 and not 7.25.
  await tablet.role('button', 'Oat Cookie, $3.25, 1').click();
  await till.holds('2 × Oat Cookie, $8.00');
  await tablet.role('button', 'Oat Cookie, $4.00, 2').waitFor();
  house.editItem('Oat Cookie', { price: 3.25 });
});

flow(
  'a part that a guest has paid before, with a tip, is no other price once she takes something more',
  async house => {
    const { id: orderId, sellerUserId: userId } = await house.sell('Elena', 'Lobster Roll');
    // Only the 10 in cash counts towards the order: 33.51 less 10 leaves 23.51 due. Had the tip of
    // 3 been taken off as well, 20.51 would be left.
    const part = { tenders: [{ type: 'cash', amount: 10 }], tips: [{ userId, amount: 3 }] };
    await house.ask('Elena', 'POST', 'ORDER_SERVICE_CASH_PAYMENT_RECEIVE', { userId: 'me', orderId }, part);
    const tablet = await house.open({ as: 'Elena', on: 'tablet' });
    const till = at(tablet);
    await tablet.show('order_sale', { orderId });
    await till.add('Butter Croissant');
    await till.costs('$33.51');
    await tablet.at('order-sale-total-due').filter({ hasText: '$23.51' }).waitFor();
    await tablet.press(PAY);
    await tablet.press('service-payment-action-cash-exact');
    await tablet.at('action-result-button').waitFor();
  },
);

flow('of two drinks scanned in a row, each gets the choices that it needs', async house => {
  house.editItem('Latte', { barcode: '2000000000909' });
  const phone = await house.open({ as: 'Aisha' });
  const till = at(phone);
  await phone.press('home-sale');
  // On a phone the catalog lies over the cart, and this closes it before the scans.
  await phone.press(`${PICKER}-confirm`);
  await phone.scan('2000000000909');
  await phone.at('line-editor').waitFor();
  // The second scan has to arrive while the editor of the first drink is open, which is why the
  // editor was awaited.
  await phone.scan('2000000000909');
  // `finishLine` would not do here, since it waits for the editor to be gone, while the second
  // drink may open it again at once. Different sizes show that the choices of one drink do not end
  // up on the other.
  for (const size of ['Large', 'Small']) {
    await phone.page.getByText(size, { exact: true }).filter({ visible: true }).click();
    await phone.press('line-continue');
  }
  await till.holds('1 × Latte, $6.25', '1 × Latte, $5.00');
});

flow('a discount for two lattes reaches both, and can be taken off again', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  const till = at(tablet);
  await tablet.press('home-sale');
  await till.add('Latte', 'Small', 'Whole Milk');
  await tablet.press('order-sale-line');
  await tablet.type('line-quantity', '2');
  await tablet.press('line-action-sale');
  await tablet.press('quick-discount-50');
  await till.finishLine();
  // The sign is a real minus (−) and not a hyphen, as on the screen. A locator searches anew
  // whenever it is used, so the same one serves for both counts.
  const halves = tablet.page.getByText('−50%').filter({ visible: true });
  // Two small lattes at 5.00, halved and with 8% tax, make 5.40. `count()` does not wait, so the
  // new total has to be there before it.
  await till.costs('$5.40');
  assert.equal(await halves.count(), 2);

  await tablet.at('order-sale-line').first().click();
  await tablet.press('line-discount-remove');
  await till.finishLine();
  // One latte is back at 5.00 and the other stays at 2.50: 7.50 with 8% tax is 8.10.
  await till.costs('$8.10');
  assert.equal(await halves.count(), 1);
});

flow('a saved order does not take the place of a sale unasked', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  const till = at(tablet);
  await tablet.press('home-sale');
  await till.add('Oat Cookie');
  const { id } = await till.end(SAVE);
  await tablet.at('home').waitFor();
  await tablet.press('home-sale');
  await till.add('Butter Croissant');
  await tablet.show('order_sale', { orderId: id });
  await tablet.role('button', 'Keep selling').click();
  // The cart is read only after the question has gone. Keeping the sale must leave the croissant
  // in it, and the saved order comes in only after "Discard".
  await tablet.at('dialog').waitFor({ state: 'hidden' });
  await till.holds('1 × Butter Croissant, $4.25');
  await tablet.show('order_sale', { orderId: id });
  await tablet.role('button', 'Discard').click();
  await till.holds('1 × Oat Cookie, $3.25');
});

flow('a cashier sells on while the server is slow or out of reach', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  const till = at(tablet);
  const waiting: Route[] = [];
  // A route that is neither continued nor aborted keeps its request pending, which plays the slow
  // server. `void` drops the number that `push` returns.
  await tablet.page.route(TOTALS, route => void waiting.push(route));
  await tablet.press('home-sale');
  await till.add('Pour Over');
  await till.add('Butter Croissant');
  await till.holds('1 × Pour Over, $5.25', '1 × Butter Croissant, $4.25');
  await tablet.at('order-sale-total-wait').waitFor();
  // Two items were added, yet only one request is out: while the first is unanswered, no second
  // one is sent.
  assert.equal(waiting.length, 1);
  await waiting[0].continue();
  await tablet.page.unroute(TOTALS);
  // 5.25 and 4.25 with 8% tax are 10.26, so the total covers both items although the first request
  // was held back.
  await till.costs('$10.26');

  await tablet.network(false);
  await till.add('Pain au Chocolat');
  await tablet.sees('No network');
  // No request can be answered now, so the till has to reach 15.39 by itself. The cloud must come
  // to the same number when the order is saved below.
  await till.costs('$15.39');
  await tablet.press(SAVE);
  await tablet.role('button', 'Close').click();
  await tablet.network(true);
  // Saving has to wait until the till has noticed that the network is back.
  await tablet.at('order-sale-offline').waitFor({ state: 'hidden' });
  assert.equal((await till.end(SAVE)).total, 15.39);
});

flow('neither a second press nor a lost answer makes a second order, whatever is changed in between', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  const till = at(tablet);
  await tablet.press('home-sale');
  await till.add('Pour Over');
  await till.add('Butter Croissant');
  const kept = await till.loseAnswers();
  await tablet.at(PAY).dblclick();
  await tablet.role('button', 'Close').click();
  // The dialog closed above appears after the failed save, and `loseAnswers` notes an answer
  // before it aborts, so the array is complete here. A double click that saved twice would give 2.
  assert.equal(kept.length, 1);
  // While the routes are in place, no answer gets through, and `end` would wait in vain.
  await tablet.page.unrouteAll();
  await tablet.role('button', 'Remove Pour Over').click();
  await till.holds('1 × Butter Croissant, $4.25');
  const paid = await till.end(PAY);
  // The order is the one whose answer was lost, now with the one product that is left. Another id
  // would mean that the guest has two orders.
  assert.deepEqual([paid.id, paid.orderStatus, paid.products.length], [kept[0].id, 'completed', 1]);
});

flow('of two tills with one order, the later one takes over what the other has changed', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  const other = await house.open({ as: 'Marcus', on: 'tablet' });
  const [till, otherTill] = [at(tablet), at(other)];
  await tablet.press('home-sale');
  await till.add('Oat Cookie');
  const { id } = await till.end(SAVE);
  await tablet.at('home').waitFor();
  // Both tills load the order before either changes it. If this one loaded it later, it would
  // already have the croissant, and there would be nothing to take over.
  for (const device of [tablet, other]) {
    await device.show('order_sale', { orderId: id });
    await at(device).holds('1 × Oat Cookie, $3.25');
  }
  await otherTill.add('Butter Croissant');
  // `end` waits for the cloud's answer, so the other till's change is stored before this one tries
  // to save.
  await otherTill.end(SAVE);
  await till.add('Pour Over');
  await tablet.press(SAVE);
  await tablet.role('button', 'Load again').click();
  // Loading again brings in the croissant of the other till and keeps the Pour Over that was not
  // saved yet.
  await till.holds('1 × Oat Cookie, $3.25', '1 × Butter Croissant, $4.25', '1 × Pour Over, $5.25');

  // A save of its own, whose answer was lost, is no change of somebody else.
  const kept = await till.loseAnswers();
  await tablet.press(SAVE);
  await tablet.press('dialog-positive');
  assert.equal(kept.length, 1);
  await tablet.page.unrouteAll();
  await tablet.role('button', 'Remove Oat Cookie').click();
  const saved = await till.end(SAVE);
  // The cloud already holds the three products from the lost save, so without the cookie two
  // remain. That this save goes through without "Load again" shows that the till recognizes its
  // own change.
  assert.deepEqual([saved.id, saved.products.length], [id, 2]);
});

flow('on a phone the catalog opens by itself, and an order is canceled from its cart', async house => {
  const phone = await house.open({ as: 'Marcus' });
  const till = at(phone);
  await phone.press('home-sale');
  await till.add('Americano', 'Small');
  await till.add('Oat Cookie');
  // Nothing was pressed to open the catalog before the first item. This leaves it for the cart,
  // where the lines are.
  await phone.press(`${PICKER}-confirm`);
  await till.holds('1 × Americano, $3.75', '1 × Oat Cookie, $3.25');
  const { id } = await till.end(SAVE);
  await phone.at('home').waitFor();

  await phone.show('order_sale', { orderId: id });
  await phone.press('order-sale-menu');
  await phone.sees('Cancel the order');
  await phone.page.getByText('Cancel the order').click();
  await phone.type('cancellation-reason-comment', 'Ordered twice');
  await phone.press('cancellation-reason-confirm');
  await phone.at('home').waitFor();
  // Asks the cloud instead of the screen, so the state and the reason must really have been
  // stored.
  const canceled = await house.ask('Marcus', 'GET', 'ORDER_RETRIEVE', { userId: 'me', orderId: id });
  assert.deepEqual([canceled.orderStatus, canceled.cancellationReasonComment], ['canceled', 'Ordered twice']);
});
