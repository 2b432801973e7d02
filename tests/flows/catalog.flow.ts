/*
 * Follows changes to a catalog from the person who makes them to the screen that sells by them.
 * Owners and managers write on a phone or tablet, and in several flows a till then has to offer
 * the new price, choice or menu. Where a step depends on what the cloud has stored, its answer is
 * awaited first. The connection to the delivery platform is played by fixed answers, and the last
 * flow only reads, through the screens of a barista.
 */
import assert from 'node:assert/strict';
import { flow } from './harness';

flow('an owner writes down a menu and changes a price, and the next sale of a till knows it', async house => {
  // The till is opened first and never started again, so the later price can only reach it while
  // it runs.
  const till = await house.open({ as: 'Marcus', on: 'tablet' });
  await till.press('home-sale');
  await till.role('button', 'Espresso, $3.25').waitFor();
  await till.press('order-sale-back');

  const phone = await house.open({ as: 'Elena' });
  await phone.show('item_service_categories');
  await phone.press('item-service-categories-add');
  await phone.press('item-service-categories-ways-option-1');
  // A line without a price names a category, the lines below it are its items, and an empty line
  // parts two categories. Coffee exists already, so Espresso goes from 3.25 to 3.60, while Ice
  // cream is new.
  await phone.type(
    'item-service-categories-text-input',
    'Ice cream\nVanilla 3.50\nPistachio 4\n\nCoffee\nEspresso 3.60',
  );
  await phone.press('item-service-categories-text-confirm');
  await phone.press('item-service-categories-Ice cream');
  await phone.role('button', 'Vanilla, $3.50').waitFor();

  // A tub that nobody has written down yet is in her hand.
  await phone.scan('8410000000017');
  // An unknown code leads to the items, and the one added from there must bring the code along.
  await phone.at('item-services-search-input').waitFor();
  await phone.press('item-services-add');
  await phone.press('item-services-ways-option-0');
  await phone.at('item-service-detail-barcode').waitFor();
  assert.equal(await phone.at('item-service-detail-barcode').inputValue(), '8410000000017');
  // Saved without name and price on purpose: the form has to refuse and mark the fields.
  await phone.press('item-service-detail-save');
  await phone.sees('Check the marked fields.');
  await phone.role('button', 'OK').click();
  await phone.type('item-service-detail-name', 'Lemon');
  await phone.type('item-service-detail-price', '3');
  // Saves Lemon and leaves an empty form open, so the next name does not overwrite it.
  await phone.press('item-service-detail-another');
  await phone.type('item-service-detail-name', 'Stracciatella');
  await phone.type('item-service-detail-price', '4.25');
  await phone.press('item-service-detail-save');
  await phone.at('item-service-summary-price').filter({ hasText: '$4.25' }).waitFor();

  await phone.press('item-service-summary-edit-price');
  // Typed as 4.5 and shown with two decimals, in the summary as well as in the list.
  await phone.type('item-number-value', '4.5');
  await phone.press('item-number-save');
  await phone.at('item-service-summary-price').filter({ hasText: '$4.50' }).waitFor();
  await phone.press('item-service-summary-back');
  await phone.role('button', 'Stracciatella, $4.50').waitFor();
  await phone.role('button', 'Lemon, $3.00').waitFor();

  // The next sale of the same till must know both the price that changed and an item that did not
  // exist when it was opened.
  await till.press('home-sale');
  await till.role('button', 'Espresso, $3.60').waitFor();
  await till.type('order-sale-search-completed-search-input', 'Stracciatella');
  await till.role('button', 'Stracciatella, $4.50').waitFor();
});

flow('a manager sorts categories, takes one off the kiosk, copies an item and deletes it', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('item_service_categories');
  await tablet.press('item-service-categories-menu');
  await tablet.press('item-service-categories-menu-sheet-option-0');
  const grips = tablet.at('item-service-categories-reorder-grip');
  await grips.first().hover();
  // The element itself is kept, as nth(2) would find another one as soon as the rows change
  // places. Its height on the screen before the drag is what the wait below compares with.
  const third = (await grips.nth(2).elementHandle())!;
  const { x, y } = (await third.boundingBox())!;
  const { mouse } = tablet.page;
  await mouse.down();
  // Past the top of the third grip, in twelve steps, so that the list sees the row travel over its
  // neighbours.
  await mouse.move(x + 20, y + 30, { steps: 12 });
  // The others make room.
  await tablet.page.waitForFunction(([grip, before]) => grip.getBoundingClientRect().y < before, [third, y] as const);
  await mouse.up();
  // Awaited from before the press. The next screen reads the order from the cloud, so the saving
  // must have succeeded by then.
  const sent = tablet.page.waitForResponse(/item-categories\/reorder/);
  await tablet.press('item-service-categories-reorder-done');
  assert.ok((await sent).ok());

  await tablet.press('item-service-categories-menu');
  await tablet.press('item-service-categories-menu-sheet-option-1');
  // The order that the cloud keeps now.
  const first = tablet.page.getByRole('checkbox').filter({ visible: true }).first();
  // Takes the first checkbox only if it is also that of Tea & Chocolate, which proves that the
  // dragged category no longer leads.
  await first.and(tablet.page.getByLabel(/Tea & Chocolate/)).click();
  await tablet.press('catalog-bulk-manager-continue');
  await tablet.at('catalog-bulk-allowedKiosk').filter({ hasText: 'No' }).click();
  await tablet.press('catalog-bulk-apply');
  // One category was ticked, but the change is made to the items in it, six of them.
  await tablet.sees('Changed: 6');
  await tablet.press('catalog-bulk-manager-back');

  await tablet.press('item-service-categories-Tea & Chocolate');
  await tablet.press('item-services-Earl Grey');
  await tablet.sees('Online');
  // Waits for the word to go instead of looking once. The item itself must stay online, as only
  // the kiosk was switched off.
  await tablet.at('item-service-summary').getByText('kiosk').waitFor({ state: 'detached' });
  await tablet.press('item-service-summary-menu');
  await tablet.press('item-service-summary-menu-sheet-option-1');
  // The copy needs a name of its own, or the list could not tell it from Earl Grey at the end.
  await tablet.type('item-service-detail-name', 'Lady Grey');
  await tablet.press('item-service-detail-save');
  await tablet.page.getByRole('heading', { name: 'Lady Grey' }).waitFor();
  await tablet.press('item-service-summary-edit-service');
  await tablet.press('item-service-detail-menu');
  await tablet.press('item-service-detail-menu-sheet-option-0');
  await tablet.press('dialog-positive');
  await tablet.role('button', 'Earl Grey, $3.50').waitFor();
  // count() does not wait, so the list is first awaited by the item that stays; otherwise an empty
  // screen would pass.
  assert.equal(await tablet.role('button', /^Lady Grey/).count(), 0);
});

flow('an owner makes a group of choices, and the till asks for one', async house => {
  const phone = await house.open({ as: 'Elena' });
  await phone.role('button', /^Choices/).click();
  await phone.press('item-modifier-group-add');
  await phone.type('item-modifier-group-detail-name', 'Spread');
  await phone.type('item-modifier-group-detail-requiredQuantity', '3');
  // At least three out of at most two cannot be met, so the group is refused until the minimum is
  // 1.
  await phone.type('item-modifier-group-detail-maxQuantity', '2');
  await phone.press('item-modifier-group-detail-save');
  await phone.sees(/nobody could sell/);
  await phone.role('button', 'OK').click();
  await phone.type('item-modifier-group-detail-requiredQuantity', '1');
  await phone.press('item-modifier-group-detail-save');
  await phone.press('item-modifiers-empty-add');
  await phone.type('item-modifier-detail-name', 'Honey');
  await phone.type('item-modifier-detail-price', '0.5');
  await phone.press('item-modifier-detail-save');
  await phone.press('item-modifiers-back');
  // The single choice, Honey, together with the limits 1 and 2 as they were corrected.
  await phone.sees('1 choice · at least 1 · at most 2');

  await phone.show('item_service_categories');
  await phone.press('item-service-categories-Bakery');
  await phone.press('item-services-Butter Croissant');
  await phone.press('item-service-summary-edit-service');
  await phone.press('item-editor-section-catalog');
  await phone.press('item-service-detail-group-add');
  await phone.press('item-modifier-group-selector-Spread');
  await phone.press('item-modifier-group-selector-confirm');
  // A station that she makes on the way is ticked when she comes back.
  await phone.press('item-service-detail-tag-add');
  // This leaves the item half edited. The group chosen before must still be there when she
  // returns, as the till asks for it below.
  await phone.press('item-tag-selector-add');
  await phone.type('tag-detail-name', 'Toaster');
  await phone.press('tag-detail-printerId');
  await phone.press('tag-detail-printerId-sheet-option-1');
  await phone.press('tag-detail-save');
  await phone.press('tag-item-assignation-back');
  await phone.press('item-tag-selector-confirm');
  await phone.sees('Toaster');
  await phone.press('item-service-detail-save');
  await phone.at('item-service-summary-price').waitFor();

  const till = await house.open({ as: 'Marcus', on: 'tablet' });
  await till.press('home-sale');
  await till.type('order-sale-search-completed-search-input', 'Butter Croissant');
  await till.role('button', /^Butter Croissant, /).click();
  // The price of Honey as an addition, seen only if pressing the item opens its choices.
  await till.sees('+$0.50');
});

flow('a menu whose hours have come takes over the till at its own prices', async house => {
  const phone = await house.open({ as: 'Elena' });
  await phone.role('button', /^Menus/).click();
  await phone.press('catalog-menu-add');
  await phone.type('catalog-menu-detail-name', 'Happy hour');
  await phone.press('catalog-menu-detail-scheduled');
  await phone.press('catalog-menu-detail-hours-active');
  await phone.type('catalog-menu-detail-hours-start', '12:00');
  // The end lies before the start, so the hours run past midnight, from noon to 11:59 the next
  // day. That leaves out a minute at most, and the flow works at whatever time it runs.
  await phone.type('catalog-menu-detail-hours-end', '11:59');
  await phone.press('catalog-menu-detail-save');
  await phone.press('catalog-menu-summary-menu');
  await phone.press('catalog-menu-summary-menu-sheet-option-0');
  await phone.press('category-accordion-check-Bakery');
  await phone.press('catalog-bulk-manager-continue');
  await phone.sees('The menu is filled');
  await phone.press('catalog-bulk-manager-back');
  await phone.press('catalog-menu-summary-Bakery');
  await phone.press('catalog-menu-items-Butter Croissant');
  // The adjustment belongs to the item in this menu; 2.75 is what the list shows after it, and
  // what the till must ask below.
  await phone.type('catalog-menu-item-detail-adjustmentFixed', '1.5');
  await phone.press('catalog-menu-item-detail-save');
  await phone.role('button', 'Butter Croissant, $2.75').waitFor();

  const till = await house.open({ as: 'Marcus', on: 'tablet' });
  await till.press('home-sale');
  // Nobody chooses a menu on the till: its hours alone put it in force.
  await till.role('button', 'Butter Croissant, $2.75').click();
  await till.at('order-sale-line').filter({ hasText: '$2.75' }).waitFor();
});

flow('a menu goes to the delivery platform once the shop is connected with it', async house => {
  const phone = await house.open({ as: 'Elena' });
  const providers = [{ id: 1, type: 'uber-eats', storeId: 'store-7' }];
  // Both answers are given in the page, so nothing goes to the platform. They have to be set
  // before the menus open, as the button depends on the shop being connected.
  await phone.page.route(/external-providers$/, route => route.fulfill({ json: providers }));
  await phone.page.route(/uber-eats\/sync-push$/, route => route.fulfill({ json: {} }));
  await phone.show('catalog_menu');
  await phone.press('catalog-menu-Office Catering');
  await phone.at('catalog-menu-summary-Coffee').waitFor();
  await phone.press('catalog-menu-summary-menu');
  const sent = phone.page.waitForRequest(/uber-eats\/sync-push$/);
  await phone.role('button', 'Send to Uber Eats').click();
  // The number of the store was only in the list of providers, so it must have been carried from
  // there into the request.
  assert.equal((await sent).postDataJSON().storeId, 'store-7');
  await phone.sees('Uber Eats has received the menu');
});

flow('a barista looks up what is in a coffee, and who gives a class', async house => {
  const phone = await house.open({ as: 'Aisha' });
  await phone.role('button', /^Catalog/).click();
  // She gets the catalog under other test ids than the owner does, and a press opens a sheet
  // instead of a form.
  await phone.press('item-service-categories-unmutable-Latte');
  await phone.sees('Dairy');
  // The sheet lies over the search field and has to go first.
  await phone.press('item-sheet-close');
  await phone.type('item-service-categories-unmutable-search-input', 'latte art');
  await phone.press('item-service-categories-unmutable-Latte Art Class');
  await phone.at('item-service-assignation-summary-Tom Silva').waitFor();
});
