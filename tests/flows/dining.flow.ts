/*
 * Plays out evenings in a restaurant where two devices look at the same tables, and checks that
 * what one of them does reaches the other. The steps that waiters repeat are bundled by a helper
 * around a device, while the flows press the rarer buttons themselves. Most of the flows set up a
 * conflict on purpose: both devices first get to a known screen, one changes something, and the
 * other then acts on what it still shows. The waits between those steps keep the conflict in
 * place, so their order matters as much as the presses.
 */
import type { Device } from './Device';
import { flow } from './harness';

const SAVE = 'order-sale-control-14';
const screen = (name: string) => `service-payment-action-${name}`;

/** The steps of somebody who waits at tables. */
const at = (device: Device) => ({
  async openPlan() {
    await device.press('tab-table_management_tab');
    await device.at('tables-table-4').waitFor();
  },
  async seesTable(...words: (string | number)[]) {
    // The words are joined into the name of the button, so their order counts: 'Table 5' and
    // 'Free' look for "Table 5, Free".
    await device.role('button', words.join(', ')).waitFor();
  },
  async order(...names: string[]) {
    for (const name of names) await device.pick(name);
    await device.press(SAVE);
    // Saving leads back to the page of the table. The first order is enough to tell, and without
    // first() a table with two orders would match twice and fail in Playwright.
    await device.at('table-order').first().waitFor();
  },
  /** Presses an entry of the menu of an order. */
  async choose(entry: string, order = 0) {
    // The orders of a table are counted from 0, so without a second argument the menu of the first
    // one opens.
    await device.at('table-order-menu').nth(order).click();
    await device.page.getByText(entry, { exact: true }).filter({ visible: true }).click();
  },
  async pay() {
    await device.press(screen('cash-exact'));
    await device.press('action-result-close');
    // A paid order has to stay listed until the table is closed, or this wait would not end after
    // the last payment.
    await device.at('table-order').first().waitFor();
  },
});

flow('Guests sit down, order in two courses, move, and pay, while both tills show the same', async house => {
  const tablet = await house.open({ as: 'Vivian', on: 'tablet' });
  const other = await house.open({ as: 'Omar', on: 'tablet' });
  const [vivian, omar] = [at(tablet), at(other)];
  await vivian.openPlan();
  await omar.openPlan();

  await tablet.press('tables-table-4');
  await tablet.press('table-open-guests-3');
  await tablet.press('table-open-confirm');
  await vivian.order('Garden Salad', 'Corn Soup');
  // Salad and soup were saved together, hence one order and not two.
  await omar.seesTable('Table 4', 'Seated', '3 guests', '1 orders');

  // The second course: the kitchen hears only of what is new.
  await tablet.press('table-order-edit');
  await vivian.order('Mushroom Pasta');
  await tablet.press('table-session-add');
  await vivian.order('Coffee');
  await other.press('tables-table-4');
  // Positions start at 0: once nth(1) is there, the pasta has joined the first order and the
  // coffee has become a second one.
  await other.at('table-order').nth(1).waitFor();

  // All of them move, though the first answer is lost; the other till goes with them.
  await tablet.loseAnswer('**/transfer');
  await tablet.press('table-session-menu');
  await tablet.press('table-session-choice-option-0');
  await tablet.press('table-selector-table-8');
  for (const device of [tablet, other]) await device.role('heading', 'Table 8').waitFor();

  // They pay for the guests of another table, too.
  await other.press('table-session-back');
  await other.press('tables-table-5');
  await other.press('table-open-confirm');
  await omar.order('Iced Tea');
  // He has pressed the wrong table: nobody sits down with strangers unasked.
  await other.press('table-session-menu');
  await other.press('table-session-choice-option-0');
  await other.press('table-selector-table-8');
  await other.press('dialog-negative');
  await vivian.choose('Add the orders of another table');
  await tablet.press('table-selector-table-5');
  await tablet.press('dialog-positive');
  await tablet.sees('Iced Tea');
  // The tea was the only order at table 5. Once it is gone from there, the table can be freed.
  await other.at('table-order').waitFor({ state: 'detached' });
  await other.press('table-session-menu');
  await other.page.getByText('Free the table', { exact: true }).click();
  await omar.seesTable('Table 5', 'Free');
  await other.press('tables-table-8');

  // One bill for everybody, from which a guest then takes her coffee out.
  await vivian.choose('Add other orders');
  await tablet.press('order-merge-order');
  await tablet.press('order-merge-confirm');
  // When the second position disappears, one order is left of the three. After the split below the
  // same position has to fill again, on both tills.
  for (const device of [tablet, other]) await device.at('table-order').nth(1).waitFor({ state: 'detached' });
  await vivian.choose('Split the order');
  await tablet.at('order-split-row').last().click();
  await tablet.press('order-split-continue');
  await tablet.press('order-split-continue');
  for (const device of [tablet, other]) await device.at('table-order').nth(1).waitFor();

  // Each round takes the first order that can still be completed. That reaches both halves because
  // a paid one no longer offers the button.
  for (const _ of [1, 2]) {
    await tablet.at('table-order-complete').first().click();
    await vivian.pay();
  }
  await tablet.press('table-session-close');
  await other.sees('These guests have left the table');
  await other.press('dialog-positive');
  await omar.seesTable('Table 8', 'Free');
});

flow(
  'A table that a manager draws can be pressed at once, and those that were there stay what they are',
  async house => {
    const tablet = await house.open({ as: 'Vivian', on: 'tablet' });
    await at(tablet).openPlan();
    await tablet.press('tables-table-9');
    await tablet.press('table-open-confirm');
    // Leaves without ordering anything. The table stays occupied, which the end of this flow
    // relies on.
    await tablet.press('order-sale-back');
    await tablet.press('table-session-back');
    await tablet.openSetting('restaurant', 'floor_plan');
    await tablet.role('button', 'Rooms and tables').click();
    await tablet.press('floor-plans-Dining room');
    await tablet.press('floor-plan-summary-draw');
    const page = tablet.page.frameLocator('iframe');
    await page.getByText('+ Table for 2').click();
    await page.getByLabel('Name').fill('15');
    // Whoever leaves without saving finds her drawing again.
    await tablet.press('web-view-back');
    await tablet.press('floor-plan-summary-draw');
    await page.getByText('There are unsaved changes').waitFor();
    // Has to match exactly: by default Playwright looks for a part of the text and ignores case,
    // so 'Save' would also find "There are unsaved changes". The same goes for 'Saved' below.
    await page.getByText('Save', { exact: true }).click();
    await page.getByText('Saved', { exact: true }).waitFor();
    await tablet.press('web-view-back');
    await tablet.sees('Table 15');
    // Without an answer the device shows the room as it knows it.
    await tablet.context.route(/\/floor-plans$/, route => route.abort());
    await tablet.show('TABLE_MANAGEMENT_TAB');
    // Nobody chose a number of guests when this table was opened, and it still has the 4 it was
    // given then.
    await at(tablet).seesTable('Table 9', 'Seated', '4 guests');
    await tablet.press('tables-table-15');
    await tablet.at('table-open-confirm').waitFor();
  },
);

flow('What a waiter types is not lost when others move or free the table meanwhile', async house => {
  const tills = [await house.open({ as: 'Vivian', on: 'tablet' }), await house.open({ as: 'Omar', on: 'tablet' })];
  for (const till of tills) {
    await at(till).openPlan();
    await till.press('tables-table-10');
    await till.at('table-open-confirm').waitFor();
  }
  // Both seat the guests. Whoever was first takes the order, the other one finds them there.
  await Promise.all(tills.map(till => till.press('table-open-confirm')));
  // Tells by its place in the list which till got to the order first. The other promise may fail
  // later without harm, since the race has already taken care of its rejection.
  const first = await Promise.race(
    tills.map(async (till, place) => {
      await till.at('order-sale-search-completed-search-input').waitFor();
      return place;
    }),
  );
  // If place 1 won, the reversed copy makes the second till the typing one; place 0 keeps the
  // order. The list itself is not changed.
  const [typing, other] = first ? tills.toReversed() : tills;
  await other.at('table-session-empty-add').waitFor();

  // Stays unsaved while the other till moves the table from 10 to 12. The save after that must put
  // the coffee on table 12.
  await typing.pick('Coffee');
  await other.press('table-session-menu');
  await other.press('table-session-choice-option-0');
  await other.press('table-selector-table-12');
  await other.role('heading', 'Table 12').waitFor();
  await typing.press(SAVE);
  for (const till of tills) {
    await till.role('heading', 'Table 12').waitFor();
    await till.at('table-order').waitFor();
  }

  // Now the tea is typed but not saved, while the other till takes the money for the coffee and
  // closes the table.
  await typing.press('table-session-add');
  await typing.pick('Iced Tea');
  await other.press('table-order-complete');
  await at(other).pay();
  await other.press('table-session-close');
  await at(other).seesTable('Table 12', 'Free');
  await typing.press(SAVE);
  await typing.sees(/Your order is still here/);
  await typing.press('dialog-positive');
  await at(typing).seesTable('Table 12', 'Free');
});

flow('A dish that has run out leaves the list that a waiter has open, and what she has chosen', async house => {
  const [till, kitchen] = [await house.open({ as: 'Priya', on: 'tablet' }), await house.open({ as: 'Omar' })];
  await at(till).openPlan();
  await till.press('tables-table-3');
  await till.press('table-open-confirm');
  const dish = till.at(/^order-sale-search-completed-item-\d+$/).filter({ hasText: 'Half a Dozen Oysters' });
  await dish.click();
  await till.pick('Shrimp Cocktail');
  const lines = till.at('order-sale-line');
  // Both dishes must be in the order before the first of them runs out, or there would be nothing
  // to ask about.
  await lines.nth(1).waitFor();
  // Marks a dish as sold out on the second device and returns when the waiter's till reports it by
  // name. The answer to the question is left to the caller, as it differs: no keeps the shrimp,
  // yes drops the oysters.
  const runOut = async (name: string) => {
    await kitchen.show('ITEM_SERVICE_CATEGORIES');
    for (const text of ['Starters', name])
      await kitchen.page.getByText(text, { exact: true }).filter({ visible: true }).click();
    await kitchen.press('item-service-summary-menu');
    await kitchen.page.getByText('Sold out: offer it nowhere').filter({ visible: true }).click();
    await till.sees(`Just sold out: ${name}`);
  };
  // There is one last cocktail, and she is asked about it once.
  await runOut('Shrimp Cocktail');
  await till.press('dialog-negative');
  await runOut('Half a Dozen Oysters');
  await till.press('dialog-positive');
  await lines.nth(1).waitFor({ state: 'detached' });
  await lines.filter({ hasText: 'Shrimp Cocktail' }).waitFor();
  await dish.waitFor({ state: 'detached' });
});

flow('What two waiters add to one order at the same time is all served, and once', async house => {
  const [one, other] = [
    await house.open({ as: 'Priya', on: 'tablet' }),
    await house.open({ as: 'Joel', on: 'tablet' }),
  ];
  for (const till of [one, other]) await at(till).openPlan();
  await one.press('tables-table-11');
  await one.press('table-open-confirm');
  await at(one).order('Coffee');
  await other.press('tables-table-11');
  // Both open the same order before either saves, so the second one to save works from an outdated
  // state.
  for (const till of [one, other]) await till.press('table-order-edit');
  await at(one).order('Iced Tea');
  for (const name of ['Coffee', 'Corn Soup']) await other.pick(name);
  await other.press(SAVE);
  // The first attempt to save ends in a question. Only after it is confirmed and the tea has
  // appeared does the second attempt go through.
  await other.press('dialog-positive');
  await other.sees('Iced Tea');
  await other.press(SAVE);
  // Two coffees, the tea and the soup, with tax.
  for (const till of [one, other]) await till.at('table-order-total').getByText('$23.76').waitFor();

  // The guests pay while somebody still adds to what they had: that is on an order of its own.
  await other.press('table-order-edit');
  await other.pick('Coffee');
  await one.press('table-order-complete');
  await at(one).pay();
  await other.press(SAVE);
  await other.press('dialog-positive');
  await other.sees(/on a new order/);
  await other.press('dialog-positive');
  await other.press(SAVE);
  // The late coffee stands alone at 3.78 and can still be completed, while what was paid before is
  // left as it was.
  for (const till of [one, other]) {
    await till.at('table-order-total').filter({ hasText: '$3.78' }).waitFor();
    await till.at('table-order-complete').waitFor();
  }
});

flow('A till hears at once that a colleague was paid for what it still asks for', async house => {
  const [one, other] = [
    await house.open({ as: 'Vivian', on: 'tablet' }),
    await house.open({ as: 'Omar', on: 'tablet' }),
  ];
  for (const till of [one, other]) await at(till).openPlan();
  await one.press('tables-table-6');
  await one.press('table-open-confirm');
  await at(one).order('Coffee', 'Corn Soup');
  await other.press('tables-table-6');
  await one.press('table-order-complete');
  await one.press('service-payment-action-split');
  await one.at('order-split-row').last().click();
  await one.press('order-split-continue');
  await one.press('order-split-continue');
  await one.at('service-payment-action-bill-2').waitFor();
  // The other till opens the second bill and stays there, while the first till is about to be paid
  // for both.
  await other.press('table-order-collect');
  await other.press('service-payment-action-bill-2');
  await one.press(screen('cash-exact'));
  await one.at('action-result').waitFor({ state: 'hidden' });
  await one.press(screen('cash-exact'));
  await other.sees('This order was just paid on another device');
});
