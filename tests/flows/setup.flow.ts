/*
 * Sets up ways to pay and card readers as a manager would, then sells with them and checks that
 * the money was taken once. Three sides are compared: what the till shows, what the cloud keeps
 * (`paymentsOf`) and what the terminal has in its ledger (`charged`). How a terminal behaves is
 * scripted after the order is saved and before the card payment starts.
 */
import assert from 'node:assert/strict';
import { askTerminal, script, TILL } from './cardTill';
import type { House } from './House';
import { flow } from './harness';
import { checkOut, payment, paymentsOf, sell } from './sell';

/** A tablet without a terminal of its own. */
const TABLET = { platform: 'android', applicationId: 'app.tandrel', tablet: true, brand: 'Samsung' };
const card = (name: string) => payment(`set-tender-card-${name}`);

flow('Food benefits pay for the food without its tax, and cash pays the rest', async house => {
  const till = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  const { businessId } = await house.membershipOf('manager');
  const { categories } = await house.ask('manager', 'GET', 'ITEM_BUSINESS_CATEGORIES_RETRIEVE', { businessId });
  // Items come grouped by category, so the groups are joined before the soup is looked up by its
  // name.
  const items = categories.flatMap((one: { items: { id: number; name: string }[] }) => one.items);
  const itemIds = items
    .filter(({ name }: { name: string }) => name === 'Tomato Soup')
    .map(({ id }: { id: number }) => id);
  // The soup must be marked before it is sold, or the till would have nothing that food benefits
  // can pay.
  await house.ask('manager', 'PUT', 'ITEM_BUSINESS_ITEMS_BULK_EDIT', { businessId }, { itemIds, snapEligible: true });

  await till.press('home-sale');
  await till.pick('Tomato Soup');
  await till.press('order-sale-control-15');
  await till.press(payment('ebt-snap'));
  // More than the food costs without its tax, so 9 is refused and the page stays open for another
  // amount.
  await till.type('ebt-amount-value', '9');
  await till.press('ebt-amount-continue');
  await till.sees('Food benefits can pay $7.95 at most');
  // 5.00 of the 7.95 leaves 2.95, and with 0.24 of tax the cash button must ask for 3.19.
  await till.type('ebt-amount-value', '5');
  await till.press('ebt-amount-continue');
  // Of 7.95 with a tax of 0.63, the part of 5.00 is free of it.
  await till.at(payment('cash-exact')).filter({ hasText: '$3.19' }).click();
  await till.sees('Payment received');
});

flow('What a manager sets up is what the till offers', async house => {
  const office = await house.open({ as: 'manager' });
  await office.openSetting('payments', 'custom_payments');
  await office.press('custom-payment-type-manager-empty-add');
  await office.type('custom-payment-type-detail-name', 'Town Voucher');
  await office.press('custom-payment-type-detail-save');
  await office.at('custom-payment-type-manager-type').filter({ hasText: 'Town Voucher' }).waitFor();
  await office.press('custom-payment-type-manager-back');
  await office.press('settings-collectors');
  for (const name of ['cash-collector', 'disable-transaction-tender-type-bank-transfer']) {
    // Listens before the press and goes on only after a successful answer, so both settings are
    // stored before the till opens.
    const saved = office.page.waitForResponse(one => one.request().method() === 'PUT' && one.ok());
    await office.press(`payment-collector-${name}`);
    await saved;
  }

  const till = await house.open({ as: 'Elena', on: 'tablet' });
  await sell(till);
  // `count()` below reads the page as it is. Waiting for a way to pay that must be there makes
  // sure that the others are missing and not just late.
  await till.at(payment('external-terminal')).waitFor();
  for (const gone of ['cash-exact', 'bank-transfer']) assert.equal(await till.at(payment(gone)).count(), 0, gone);
  await till.role('button', 'Town Voucher').click();
  await till.sees('Payment received');
});

/** A tablet that was told to use the café's reader. */
async function openWithReader(house: House) {
  // The reader is chosen in the settings of this device. The steps back lead to the home page,
  // since `sell` begins with its button for a new sale.
  const till = await house.open({ as: 'Elena', on: 'tablet', device: TABLET });
  await till.openSetting('devices', 'terminals');
  await till.at('terminal-manager-terminal').filter({ hasText: 'Card Reader' }).click();
  await till.press('terminal-summary-use');
  await till.press('terminal-summary-back');
  await till.press('terminal-manager-back');
  await till.press('tab-home_professional');
  return till;
}

async function charged(house: House, terminal = 'SIM-MAGTEK-1'): Promise<number[]> {
  // Lists the approved amounts in the terminal's own ledger. It is independent of the till and the
  // cloud, so a charge that both of them missed would still show.
  const { ledger } = await askTerminal(house, 'state', undefined, terminal);
  return ledger.map(({ approvedAmount }: { approvedAmount: number }) => approvedAmount);
}

flow('A card reader charges once, though its answer is lost, and the money goes back without it', async house => {
  const till = await openWithReader(house);
  const orderId = await sell(till);
  await script(till, { answer: 'nothing' });
  await till.press(payment('card'));
  await till.press(card('choice-1'));
  await till.sees('Payment received');
  // The reader has charged although the till got no answer. One entry here and one payment in the
  // cloud show that the till asked for the outcome and did not charge again.
  assert.deepEqual(await charged(house), [9.18]);
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);

  // Its service gives the money back, wherever the reader is now.
  await till.show('order_detail', { orderId });
  await till.press('order-transaction');
  await till.press('transaction-detail-void');
  await till.press('transaction-detail-options-option-0');
  await till.press('action-result-button');
  await till.sees('Voided');
});

flow('Where nobody knows whether a reader has charged the card, the cashier says what it shows', async house => {
  const till = await openWithReader(house);
  await sell(till);
  // Unlike the lost answer above, this one leaves the till without a way to find out, so it asks
  // the cashier.
  await script(till, { answer: 'silent' });
  await till.press(payment('card'));
  await till.press(card('choice-1'));
  await till.at(card('charged')).waitFor();
  // The question must outlive the app. After the crash the same button is pressed without a new
  // sale, so the open payment has to be found again.
  await till.crash();
  await till.press(card('charged'));
  await till.sees('Payment received');
  // The list is compared as a whole, so a charge too many fails as much as a missing one.
  assert.deepEqual(await charged(house), [9.18, 9.18]);
});

flow(
  'A manager adds the reader that she has bought, uses it at once though an answer is lost, and removes it again',
  async house => {
    const till = await house.open({ as: 'Elena', on: 'phone', device: TABLET });
    await till.openSetting('devices', 'terminals');
    await till.press('terminal-manager-add');
    await till.type('terminal-detail-name', 'Terrace');
    await till.press('terminal-detail-type');
    await till.role('button', 'MagTek DynaProx').click();
    await till.type('terminal-detail-serialNumber', 'C90FF21');
    // Set up before saving, as it concerns the next answer. The reader must be usable all the
    // same, without being added a second time.
    await till.loseAnswer(/\/terminals$/);
    await till.press('terminal-detail-save');
    await till.press('terminal-summary-use');
    await till.press('terminal-summary-menu');
    await till.role('button', 'Remove the reader').click();
    await till.press('dialog-positive');
    // Once the café's reader is listed, the list has loaded, and the zero below counts. It also
    // rules out a second "Terrace" from a repeated save.
    await till.at('terminal-manager-terminal').filter({ hasText: 'Card Reader' }).waitFor();
    assert.equal(await till.at('terminal-manager-terminal').filter({ hasText: 'Terrace' }).count(), 0);
  },
);

flow('A waiter takes cards with her phone alone, without a signature, and gives the money back', async house => {
  // Signatures are switched on for the house, yet the payment below goes from tapping to "Payment
  // received" without one.
  house.choose({ transactionSignature: true });
  const till = await house.open({ as: 'Elena', on: 'phone', device: { ...TABLET, tablet: false } });
  await till.openSetting('devices', 'terminals');
  await till.press('terminal-manager-add');
  await till.type('terminal-detail-name', 'Our phones');
  await till.press('terminal-detail-type');
  await till.role('button', 'The phone itself, without a reader').click();
  await till.press('terminal-detail-save');
  await till.press('terminal-summary-use');
  await till.press('terminal-summary-back');
  await till.press('terminal-manager-back');
  // A phone needs one more step back than the tablet in `openWithReader` before the tabs can be
  // reached.
  await till.press('settings-back');
  await till.press('tab-home_professional');

  await till.press('home-sale');
  await till.pick('Sourdough Loaf');
  // `sell` cannot be used here, because on a phone the catalog has to be closed before the button
  // for paying can be pressed.
  await till.press('order-sale-search-completed-confirm');
  const orderId = await checkOut(till);
  await till.press(payment('card'));
  // No reader has to be chosen first. The phone itself waits for the card.
  await till.at(card('tapping')).waitFor();
  await till.sees('Payment received');
  // The phone is a terminal with a ledger of its own, so it is asked for by name instead of the
  // default reader.
  assert.deepEqual(await charged(house, 'SIM-PHONE-1'), [9.18]);
  await till.show('order_detail', { orderId });
  await till.press('order-transaction');
  await till.press('transaction-detail-void');
  await till.press('transaction-detail-options-option-0');
  await till.press('action-result-button');
  await till.sees('Voided');
});
