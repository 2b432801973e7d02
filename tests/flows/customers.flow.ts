/*
 * Finds, adds, corrects and merges customers on one or two devices and checks that the cloud ends
 * up with the right records. The flows reach a customer through the search helpers, act on her
 * page and then count the records of her exact name in the cloud. Where a connection is lost or an
 * answer never arrives, that count shows whether a change got through and whether it did so once.
 */
import assert from 'node:assert/strict';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';

/**
 * The end anchor limits this to the address of the whole collection; that of a single customer,
 * such as /customers/12, does not match.
 */
const CREATED = /\/customers$/;

/** The customers of that name, as the cloud has them. */
async function customersOf(house: House, name: string) {
  const { businessId } = await house.membershipOf('Elena');
  const { customers } = await house.ask('Elena', 'GET', 'CUSTOMER_BUSINESS_RETRIEVE', { businessId });
  // The name has to match in full, so the length of the result tells duplicates (2) from a renamed
  // or merged record (0).
  return customers.filter(({ fullName }: { fullName: string }) => fullName === name);
}

/** Searches until nobody else is left. Nobody aims at a list that is about to change. */
async function search(device: Device, list: string, words: string, name: string) {
  // The field of the order's list has an id of its own, order-customer-search-input; the others
  // follow the list, as in customer-picker-input.
  await device.type(`${list === 'order-customer' ? 'order-customer-search' : list}-input`, words);
  // nth counts from zero, so this waits until there is no second row. Clicking earlier could hit a
  // row that moves as the results come in.
  await device.at(`${list}-customer`).nth(1).waitFor({ state: 'detached' });
  await device.at(`${list}-customer`).filter({ hasText: name }).click();
}

/** Opens her record by what she says of herself. */
async function find(device: Device, words: string, name: string) {
  await device.show('customer_manager');
  await device.press('customer-manager-search');
  await search(device, 'customer-picker', words, name);
  await device.at('customer-summary-edit').waitFor();
}

flow('whoever comes to the till is found or added there, and the order is hers', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('order_sale');
  await tablet.press('order-sale-quick-customer');
  await tablet.type('customer-quick-input', 'Noor Haddad');
  await tablet.press('customer-quick-confirm');
  await tablet.at('order-sale-customer').filter({ hasText: 'Noor Haddad' }).waitFor();
  await tablet.press('order-sale-customer-remove');

  await tablet.press('order-sale-customer');
  // She is found by her phone number here; other flows search by name or license plate.
  await search(tablet, 'order-customer', '(207) 555-0120', 'Abigail Frost');
  await tablet.at('order-sale-customer').filter({ hasText: 'Abigail Frost' }).waitFor();
  await tablet.pick('Espresso');

  // Somebody else asks for something meanwhile: the sale in progress does not become hers.
  await find(tablet, 'simon pratt', 'Simon Pratt');
  await tablet.press('customer-summary-add');
  // Declining the dialog must leave the sale as it is, with Abigail and her espresso.
  await tablet.press('dialog-negative');
  const saving = tablet.page.waitForResponse(one => /\/orders\?hydrate/.test(one.url()));
  await tablet.press('order-sale-control-14');
  assert.equal((await (await saving).json()).requestCustomer.fullName, 'Abigail Frost');
});

flow('a customer whose answer was lost reaches the cloud once, also after a restart', async house => {
  const phone = await house.open({ as: 'Elena' });
  // A POST is carried out in full before the request is aborted, so the cloud has the customer
  // while the device sees a failure. Requests with other methods are aborted without being sent.
  await phone.page.route(CREATED, async route => {
    if (route.request().method() === 'POST') await route.fetch();
    await route.abort();
  });
  await phone.show('customer_detail');
  await phone.type('customer-detail-fullName', 'Ines Vidal');
  await phone.press('customer-detail-save');
  await phone.at('customer-detail-save').waitFor({ state: 'detached' });
  // The record exists before the crash. The same count at the end shows that the device's later
  // attempt did not add another.
  assert.equal((await customersOf(house, 'Ines Vidal')).length, 1);

  await phone.crash();
  // Until the device has heard what became of her, there is nothing to read about her.
  await phone.show('sync_manager');
  await phone.at('sync-manager-waiting').filter({ hasText: /0$/ }).waitFor();
  await find(phone, 'ines', 'Ines Vidal');
  assert.equal((await customersOf(house, 'Ines Vidal')).length, 1);
});

flow('a customer is found and corrected without a connection', async house => {
  const phone = await house.open({ as: 'Elena' });
  await find(phone, 'simon pratt', 'Simon Pratt');
  await phone.press('customer-summary-back');
  // The page was opened once with a connection; from here the search, the record and the
  // correction have to work without one.
  await phone.network(false);
  await find(phone, 'simon pratt', 'Simon Pratt');
  await phone.press('customer-summary-edit');
  await phone.type('customer-detail-fullName', 'Simon Prather');
  await phone.press('customer-detail-save');
  await phone.at('customer-summary-edit').waitFor();
  await phone.sees('Simon Prather');

  // Set up before the network returns, as the device may send the waiting change immediately.
  const sent = phone.page.waitForResponse(one => one.request().method() === 'PUT' && /\/customers\//.test(one.url()));
  await phone.network(true);
  await sent;
  assert.equal((await customersOf(house, 'Simon Prather')).length, 1);
});

flow('two devices that change one customer end with the same record', async house => {
  const phone = await house.open({ as: 'Elena' });
  const tablet = await house.open({ as: 'Tom', on: 'tablet' });
  await find(phone, 'chloe', 'Chloe Winslow');
  await find(tablet, 'chloe', 'Chloe Winslow');
  // Both devices opened the record before either changed it. The phone saves first, so the tablet
  // saves on top of a record it read earlier, and its name is the one that has to remain.
  for (const [device, name] of [
    [phone, 'Chloe Winslow-Hart'],
    [tablet, 'Chloe Hart'],
  ] as const) {
    await device.press('customer-summary-edit');
    await device.type('customer-detail-fullName', name);
    await device.press('customer-detail-save');
    await device.at('customer-summary-edit').waitFor();
  }
  await phone.press('customer-summary-back');
  // The phone has to find her under the tablet's name, though it saved another one itself.
  await find(phone, 'chloe hart', 'Chloe Hart');
  assert.equal((await customersOf(house, 'Chloe Hart')).length, 1);
});

flow('an invoice begins on the page of the customer who gets it', async house => {
  const phone = await house.open({ as: 'Elena' });
  await find(phone, 'abigail frost', 'Abigail Frost');
  await phone.press('customer-summary-menu');
  await phone.role('button', 'New invoice').click();
  await phone.at('invoice-sale-customer-choose').filter({ hasText: 'Abigail Frost' }).waitFor();
});

flow('two records of one person become one', async house => {
  const phone = await house.open({ as: 'Elena' });
  await phone.show('customer_detail');
  await phone.type('customer-detail-fullName', 'Adam K.');
  await phone.type('customer-detail-phoneNumber', '(207) 555-0127');
  await phone.press('customer-detail-save');
  // The number already belongs to Adam Kowalski, so the device warns. Confirming saves the second
  // record all the same, which gives the flow its two records to merge.
  await phone.sees(/same phone number: Adam Kowalski/);
  await phone.press('dialog-positive');
  await phone.at('customer-summary-edit').waitFor();

  await phone.press('customer-summary-menu');
  await phone.role('button', 'Merge with another customer').click();
  await search(phone, 'customer-merge', 'kowalski', 'Adam Kowalski');
  await phone.press('customer-merge-confirm');
  await phone.press('dialog-positive');
  // The e-mail address came with the other record. The one that was open stays and keeps its name,
  // Adam K., so the full name is found zero times below.
  await phone.sees('adam.kowalski@mail.example');
  assert.equal((await customersOf(house, 'Adam Kowalski')).length, 0);
  await phone.press('customer-summary-loyalty-card');
  await phone.at('customer-summary-card-sheet').waitFor();
});

flow('a car tells whose it is, and a new one is written down with its owner', async house => {
  const phone = await house.open({ as: 'Andre' });
  await find(phone, 'vaak1000', 'Aaron Fields');
  await phone.press('customer-summary-add-vehicle');
  await phone.type('vehicle-detail-licensePlate', 'NEW 77');
  await phone.type('vehicle-detail-brand', 'Mazda');
  await phone.press('vehicle-detail-save');
  await phone.at('customer-summary-vehicle').filter({ hasText: 'NEW 77' }).waitFor();
  await phone.press('customer-summary-back');
  // Typed in small letters and with a hyphen, the search still has to find the plate NEW 77.
  await find(phone, 'new-77', 'Aaron Fields');
});

flow('a receipt goes to the customer whose purchase it was, though she was named last', async house => {
  house.choose({ askHowToReceiveReceipt: true });
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('order_sale');
  await tablet.pick('Espresso');
  await tablet.press('order-sale-control-15');
  await tablet.press('service-payment-action-cash-2');
  await tablet.press('action-result-aside');
  await tablet.press('receipt-customer-link');
  await search(tablet, 'customer-link', 'abigail', 'Abigail Frost');
  await tablet.at('receipt-customer-link').filter({ hasText: 'Abigail Frost' }).waitFor();
  await tablet.press('receipt-customer-send');
  await tablet.at('receipt-customer-send').waitFor({ state: 'hidden' });
  // Uses the numeric loopback address, so the request does not depend on how Node resolves
  // localhost.
  const messages = await (await fetch(`${house.origin.replace('localhost', '127.0.0.1')}/messages`)).text();
  // Starts at her address in bold and runs on lazily to the first link after it, whose target is
  // the captured group.
  const sent = /<b>abigail\.frost@mail\.example<\/b>[\s\S]*?<a href="(http[^"]+)"/.exec(messages);
  assert.ok(sent, 'No link was sent to Abigail.');
  // The link is opened on a newly unpacked device, so the receipt cannot come from what the tablet
  // already holds.
  const phone = await house.unpack();
  await phone.start(sent[1]);
  await phone.sees('Espresso');
});
