/*
 * Checks that money goes back once, and in the amount that the screen names. The flows sell or
 * book something, give it back in cash, to a card or by the way it was paid, and read the figure
 * to hand over; several also compare it with the refunds recorded for the business. These are read
 * by position, the newest first. Some flows break in midway with a crash, a step back or a delayed
 * answer, where a refund could be lost, doubled or left open.
 */
import assert from 'node:assert/strict';
import { hold, TILL } from './cardTill';
import type { House } from './House';
import { flow } from './harness';

/** The newest first. */
async function readRefunds(house: House): Promise<{ status: string; transactions: { amount: number }[] }[]> {
  const { businessId } = await house.membershipOf('Elena');
  return (await house.ask('Elena', 'GET', 'ORDER_REFUND_BUSINESS_LIST', { businessId })).refunds;
}

/** What each of them has given back. */
const paidOut = async (house: House) =>
  (await readRefunds(house)).map(({ transactions }) => transactions.map(({ amount }) => amount));

flow('A mug comes back for cash, and another without its receipt for one refund to a card', async house => {
  const till = await house.open({ as: 'Elena', on: 'tablet', device: TILL });
  await till.press('home-sale');
  await till.pick('Enamel Mug');
  await till.press('order-sale-control-15');
  await till.press('service-payment-action-cash-1');
  await till.press('action-result-close');
  await till.press('tab-order_tray');
  // The s flag lets the dot run over line breaks, so the number of items and the price may stand
  // on different lines of the button.
  await till.role('button', /1 item.*\$16\.88/s).click();

  await till.press('order-detail-menu');
  await till.role('button', 'Refund items').click();
  await till.press('refund-select-products-product');
  await till.press('refund-select-products-continue');
  await till.at('refund-by-item-total').filter({ hasText: '$16.88' }).waitFor();
  await till.press('refund-by-item-continue');
  await till.press('refund-method-cash');
  await till.at('action-result-figure').filter({ hasText: '$16.88' }).waitFor();
  await till.press('action-result-button');
  await till.at('order-refund').filter({ hasText: 'Refunded' }).waitFor();

  await till.show('transaction_list_tender');
  // The sale of 16.88 and its refund cancel each other out, while the refund is still counted on
  // its own.
  await till.at('transaction-list-tender-total').filter({ hasText: '$0.00' }).waitFor();
  await till.sees('Refunds (1)');

  await till.show('unreferenced_refund');
  await till.press('unreferenced-refund-items');
  await till.pick('Enamel Mug', 'unreferenced-refund-search');
  await till.press('unreferenced-refund-search-confirm');
  await till.press('unreferenced-refund-create');
  // Set up before the press, so that the report of the card refund cannot slip past.
  const reported = hold(till.context, '**/order-refunds/*/card');
  await till.press('unreferenced-refund-card');
  await reported;
  // The till crashes after its first report and has to report again by itself. The wait sits on
  // the context and not on the page, so it also hears a page that is opened after the crash.
  const repeated = till.context.waitForEvent('response', one => /order-refunds\/\d+\/card/.test(one.url()));
  await till.crash();
  await repeated;
  await till.show('order_refund_tray');
  await till.at('order-refund-tray-refund').first().filter({ hasText: 'Refunded' }).waitFor();
  // Two refunds with one transaction each. If the repeated report had been booked again, the first
  // entry would read [16.88, 16.88].
  assert.deepEqual(await paidOut(house), [[16.88], [16.88]]);
});

flow('Whoever gives a payment back reads what she still has to hand over, or to give back elsewhere', async house => {
  const till = await house.open({ as: 'Elena', on: 'phone' });
  // Together they make the 16.88 of the mug. Only the 5 in cash is to be handed over, so the
  // figure is $5.00, although the text names the whole sum as refunded.
  const [cash, transfer] = [
    { type: 'cash', amount: 5 },
    { type: 'bank-transfer', amount: 11.88 },
  ];
  // Paid at a terminal that the application does not run, so the whole 16.88 is left for the shop
  // to give back there, and the figure shows all of it.
  const elsewhere = { type: 'present', amount: 16.88, cardExternalTerminal: true };
  for (const [tenders, said, figure] of [
    [[cash, transfer], /\$16\.88 refunded. Hand over in cash/, '$5.00'],
    [[elsewhere], /\$16\.88 refunded.*own terminal/, '$16.88'],
  ] as const) {
    const { id: orderId } = await house.sell('Elena', 'Enamel Mug', [...tenders]);
    await till.start();
    await till.show('order_detail', { orderId });
    await till.press('order-transaction');
    await till.press('transaction-detail-refund');
    await till.press('transaction-detail-options-option-1');
    await till.sees(said);
    await till.at('action-result-figure').filter({ hasText: figure }).waitFor();
  }
});

flow('A visit is called off that was paid, and its page says what goes back and leads to it', async house => {
  const inAWeek = new Date(Date.now() + 7 * 86_400_000);
  // Seven days ahead and then set to eleven o'clock local time: the visit lies in the future at
  // whatever hour the flow runs.
  inAWeek.setHours(11, 0, 0, 0);
  const { id: orderId, services, total } = await house.book('Aisha', 'Coffee Tasting', inAWeek);
  const payment = { tenders: [{ type: 'cash', amount: total }] };
  await house.ask('Elena', 'POST', 'ORDER_SERVICE_CASH_PAYMENT_RECEIVE', { userId: 'me', orderId }, payment);
  await house.ask('Elena', 'PUT', 'ORDER_SERVICE_CANCELED', { userId: 'me', serviceId: services[0].id }, {});
  const till = await house.open({ as: 'Elena' });
  await till.show('order_detail', { orderId });
  // The visit was paid in full before it was called off, so nothing is due any more and the whole
  // price of $35.00 is too much.
  await till.at('order-detail-overpaid').filter({ hasText: 'Give $35.00 back' }).click();
  await till.press('refund-amount-confirm');
  await till.at('action-result-figure').filter({ hasText: '$35.00' }).waitFor();
  await till.press('action-result-close');
  await till.press('transaction-detail-order');
  await till.sees('Canceled');
  // Once the money is back the order is even, and the prompt has to go.
  await till.at('order-detail-overpaid').waitFor({ state: 'detached' });
});

flow('Whoever goes back before money is given owes none, and what was free stays returned', async house => {
  // Made free before the sale, so the two items together cost the $16.88 of the mug alone.
  house.editItem('Butter Croissant', { price: 0 });
  const till = await house.open({ as: 'Elena', on: 'tablet' });
  const names = ['Butter Croissant', 'Enamel Mug'];
  await till.press('home-sale');
  for (const name of names) await till.pick(name);
  await till.press('order-sale-control-15');
  await till.press('service-payment-action-cash-exact');
  await till.press('action-result-close');
  await till.press('tab-order_tray');
  await till.role('button', /2 items.*\$16\.88/s).click();
  // Set up before the loop, because stepping back in its last round is what withdraws the refund.
  const withdrawn = till.page.waitForResponse(one => /order-refunds\/\d+\/cancel/.test(one.url()));
  for (const name of names) {
    await till.press('order-detail-menu');
    await till.role('button', 'Refund items').click();
    await till.at('refund-select-products-product').filter({ hasText: name }).click();
    await till.press('refund-select-products-continue');
    await till.press('refund-by-item-continue');
    // The free croissant needs no way of paying and goes straight to the result. The mug leads to
    // the choice of method, and there the flow turns back before any money is given.
    await till.press(name === 'Enamel Mug' ? 'refund-method-back' : 'action-result-close');
  }
  await withdrawn;
  // The mug was returned last, so it comes first in the list.
  const [mug, croissant] = await readRefunds(house);
  assert.deepEqual([mug.status, croissant.status], ['canceled', 'completed']);
});

flow('Whoever presses back while cash is being paid out still reads what to hand over', async house => {
  const till = await house.open({ as: 'Elena', on: 'tablet' });
  await till.press('home-sale');
  await till.pick('Enamel Mug');
  await till.pick('Enamel Mug');
  await till.press('order-sale-control-15');
  await till.press('service-payment-action-cash-exact');
  await till.press('action-result-close');
  await till.press('tab-order_tray');
  await till
    .role('button', /2 items.*\$33\.76/s)
    .first()
    .click();
  await till.press('order-detail-menu');
  await till.role('button', 'Refund items').click();
  await till.press('refund-select-products-all');
  await till.press('refund-select-products-continue');
  await till.press('refund-by-item-continue');
  // The server records the refund, but its answer is held back from the till. The promise resolves
  // once the server has answered, and the till hears of it only when answer is called; the press
  // on back falls in between.
  let answer = () => {};
  const recorded = new Promise<void>(resolve =>
    till.context.route('**/order-refunds/*/cash', async route => {
      const response = await route.fetch();
      // Assigned before resolve, so that the flow, which waits for the promise, finds this
      // function and not the empty one.
      answer = () => route.fulfill({ response });
      resolve();
    }),
  );
  await till.press('refund-method-cash');
  await recorded;
  await till.press('refund-method-back');
  answer();
  await till.at('action-result-figure').filter({ hasText: '$33.76' }).waitFor();
  // Two mugs at 16.88 make 33.76, in one transaction. Only the newest refund is compared, since
  // older ones may follow it in the list.
  assert.deepEqual((await paidOut(house))[0], [33.76]);
});
