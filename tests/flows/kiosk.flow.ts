/*
 * Plays what can happen to a guest at a self-order kiosk: paying by card, a declined or silent
 * terminal, a power cut, a lost network, changed prices and walking away. In most flows `script`
 * tells the simulated terminal how to behave, `order` sends a croissant to payment and returns the
 * saved order, and `readBooks` compares what was charged with what the orders say. The script has
 * to be set before the payment that it is meant for. Where time matters the page's clock is
 * installed before the visit and then pushed on by hand.
 */
import assert from 'node:assert/strict';
import { setTimeout as sleep } from 'node:timers/promises';
import { askTerminal, hold, script, untilTerminal } from './cardTill';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';
import { openDisplay } from './openDisplay';
import { makeKiosk, openKiosk, openStation, visit } from './openStation';

/**
 * Three minutes, after which an idle visit is expected to be over. The page's clock is run forward
 * by this much, so nobody waits for it in real time.
 */
const VISIT_MS = 180_000;

/** Whoever reads names only finds a dish by its own. */
const choose = (kiosk: Device, name: string) =>
  kiosk.page.getByText(name, { exact: true }).filter({ visible: true }).first().click();

/** Takes a croissant for $4.59 to the cart, and presses what stands there. */
async function order(kiosk: Device, way: 'pay' | 'counter') {
  // The listener has to stand before the cart is sent. Its answer carries the id from which
  // `readBooks` later counts.
  const saved = kiosk.page.waitForResponse(one => /\/orders\?hydrate/.test(one.url()));
  await kiosk.press('customer-order-sale-search-open');
  await kiosk.type('customer-order-sale-search-input', 'Butter Croissant');
  await choose(kiosk, 'Butter Croissant');
  await kiosk.press('customer-order-sale-cart');
  await kiosk.press(`kiosk-cart-${way}`);
  return (await (await saved).json()) as { id: number; businessId: number };
}

/** What the terminal has charged, and what the cloud knows of the orders from this one on. */
async function readBooks(house: House, { id, businessId }: { id: number; businessId: number }) {
  const { ledger } = await askTerminal(house, 'state');
  const { orders } = await house.ask('Elena', 'GET', 'ORDER_BUSINESS_ADVANCED_SEARCH', { businessId });
  // Entries of zero are dropped, so `charged` lists only money that was taken. Orders count from
  // the given id upwards, which keeps older ones out and lets an unwanted second order show up as
  // one more pair. [['completed', 4.59]] thus means one order, paid in full.
  return {
    charged: ledger.map((entry: { approvedAmount: number }) => entry.approvedAmount).filter(Boolean),
    orders: orders
      .filter((one: { id: number }) => one.id >= id)
      .map((one: { orderStatus: string; paid: number }) => [one.orderStatus, Number(one.paid)]),
  };
}

flow('Somebody orders a latte with changes at a kiosk, pays by card and takes her number', async house => {
  const kitchen = await openStation(house, 'Kitchen', 'Bar');
  const kiosk = await openKiosk(house);
  await visit(kiosk, 'Ana');
  await choose(kiosk, 'Latte');
  await choose(kiosk, 'Medium');
  await choose(kiosk, 'Oat Milk');
  await kiosk.press('line-continue');
  await kiosk.press('customer-order-sale-cart');
  await kiosk.sees('Medium, Oat Milk');
  // The charge now stays open until a key is pressed at the terminal, which gives the flow a
  // moment when the payment has begun and is not yet decided.
  await script(kiosk, { answer: 'by-hand' });
  await kiosk.press('kiosk-cart-pay');
  await kiosk.press('tip-no-tip');
  await untilTerminal(house, 'begun');
  // `count` does not wait, so this check relies on the line above it: the payment is known to have
  // begun, and the kitchen still must not have the order.
  assert.equal(await kitchen.at('kitchen-card').count(), 0);
  await askTerminal(house, 'press', { key: 'card' });
  await kiosk.sees('Thank you, Ana!');
  await kitchen.sees('1x Latte');
  await kiosk.press('customer-display-receipt-none');
  await kiosk.press('kiosk-payment-done');
  await kiosk.at('customer-kiosk-main-screen').waitFor();
});

/**
 * Each entry becomes a flow of its own. The flag goes to `hold` and decides on which side of the
 * cloud's work the request is stopped: false before the cloud has it, true when only the answer is
 * outstanding.
 */
const moments = {
  'before the cloud hears of the charge': false,
  'before the cloud has answered': true,
};
for (const [moment, isDone] of Object.entries(moments))
  flow(`A kiosk that loses its power ${moment} shows the number of the one order that was paid once`, async house => {
    const kitchen = await openStation(house, 'Kitchen', 'Kitchen');
    const kiosk = await openKiosk(house);
    await visit(kiosk, 'Noor');
    // Armed before the order is paid, since the request leaves as soon as the tip is chosen.
    const stopped = hold(kiosk.context, '**/pay-card?**', isDone);
    const sent = await order(kiosk, 'pay');
    await kiosk.press('tip-no-tip');
    await stopped;
    // The power goes only when the request is known to be held, or the crash would hit some other
    // moment. No key is pressed afterwards, so the kiosk has to find its way to the thanks by
    // itself.
    await kiosk.crash();
    await kiosk.sees('Thank you, Noor!');
    await kitchen.sees('1x Butter Croissant');
    assert.equal(await kitchen.at('kitchen-card').count(), 1);
    assert.deepEqual(await readBooks(house, sent), { charged: [4.59], orders: [['completed', 4.59]] });
    await kitchen.role('button', 'All done').click();
    await kitchen.at('kitchen-empty').waitFor();
  });

flow('Whoever changes her order after all pays once for what she takes, and may pay at the counter', async house => {
  const kiosk = await openKiosk(house, 'allowPayAtCounter');
  await visit(kiosk, 'Mia');
  await script(kiosk, { answer: 'declined' });
  const sent = await order(kiosk, 'pay');
  await kiosk.press('tip-no-tip');
  await kiosk.press('service-payment-action-set-tender-card-leave');
  await kiosk.press('kiosk-payment-change');
  await kiosk.press('customer-order-sale-cart');
  await kiosk.press('kiosk-cart-edit');
  await kiosk.press('line-quantity-more');
  await kiosk.press('line-continue');
  // Two croissants at 4.59 each.
  await kiosk.at('kiosk-cart-total').getByText('$9.18').waitFor();
  await kiosk.press('kiosk-cart-counter');
  await kiosk.sees('Say this number at the counter to pay');
  // Still a single order although the cart was sent twice, and no money from the declined card.
  // 'completed' speaks of the order and not of its payment, which stands at 0.
  assert.deepEqual(await readBooks(house, sent), { charged: [], orders: [['completed', 0]] });
  await kiosk.press('order-sending-done');
  await kiosk.at('customer-kiosk-main-screen').waitFor();
});

flow('Whether a card was charged at a kiosk the cashier is asked, and not its customer', async house => {
  const kiosk = await openKiosk(house);
  await visit(kiosk, 'Eva');
  // The terminal neither answers nor charges, so the kiosk cannot know the outcome. That makes
  // 'not charged' the true reply when the cashier is asked.
  await script(kiosk, { answer: 'nothing', charges: false });
  const sent = await order(kiosk, 'pay');
  await kiosk.press('tip-no-tip');
  await kiosk.sees('We are checking your payment');
  const till = await house.open({ as: 'Aisha', on: 'tablet' });
  await till.show('order_detail', { orderId: sent.id });
  await till.press('order-detail-pay');
  await till.sees('Was the card charged?');
  await till.press('service-payment-action-not-charged-there');
  await till.press('dialog-positive');
  // The silent script would still hold for the next charge, so it is replaced before the retry.
  await script(kiosk, {});
  await kiosk.press('service-payment-action-set-tender-card-retry');
  await kiosk.sees('Thank you, Eva!');
  // The first attempt took nothing and the retry took 4.59, both for the same order.
  assert.deepEqual(await readBooks(house, sent), { charged: [4.59], orders: [['completed', 4.59]] });
  // The order is not hers to look at any more.
  await till.sees('Payment received');
  await till.press('dialog-positive');
  await till.at('home').waitFor();
});

flow('The next customer orders while the cashier finds out what a kiosk has charged', async house => {
  const kiosk = await openKiosk(house);
  await kiosk.page.clock.install();
  await visit(kiosk, 'Eva');
  await script(kiosk, { answer: 'nothing', charges: false });
  const sent = await order(kiosk, 'pay');
  await kiosk.press('tip-no-tip');
  await kiosk.sees('Say this number at the counter');
  // Time is pushed on a second at a time until the start screen is there, so the flow need not
  // know how long the number stays up.
  while (!(await kiosk.at('customer-kiosk-main-screen').isVisible())) await kiosk.page.clock.runFor(1_000);

  await visit(kiosk, 'Ben');
  // Eva's silent script is still in force, and Ben's card needs a terminal that answers.
  await script(kiosk, {});
  await order(kiosk, 'pay');
  await kiosk.press('tip-no-tip');
  await kiosk.sees('Thank you, Ben!');
  const till = await house.open({ as: 'Aisha', on: 'tablet' });
  await till.show('order_detail', { orderId: sent.id });
  await till.press('order-detail-pay');
  await till.press('service-payment-action-not-charged-there');
  await till.press('dialog-positive');
  await till.press('service-payment-action-cash-exact');
  const paid = ['completed', 4.59];
  // No screen is awaited after the cash payment, so the books are read again until neither order
  // stands at 0.
  while ((await readBooks(house, sent)).orders.some(([, amount]: number[]) => !amount)) await sleep(100);
  // Two paid orders and one charge: Ben paid by card, and Eva's 4.59 was taken in cash.
  assert.deepEqual(await readBooks(house, sent), { charged: [4.59], orders: [paid, paid] });
});

flow('What has run out or costs more since a guest chose it, she hears before she pays', async house => {
  const kiosk = await openKiosk(house);
  await visit(kiosk, 'Gil');
  await script(kiosk, {});
  await choose(kiosk, 'Espresso');
  await kiosk.press('customer-order-sale-search-open');
  await kiosk.type('customer-order-sale-search-input', 'Butter Croissant');
  await choose(kiosk, 'Butter Croissant');
  await kiosk.press('customer-order-sale-cart');
  // Taken off sale while it lies in the cart, so the kiosk can only learn of it when the order is
  // sent.
  house.editItem('Butter Croissant', { status: 'inactive' });
  await kiosk.press('kiosk-cart-pay');
  await kiosk.sees('out of your order: Butter Croissant');
  // Being on sale again does not bring it back into her cart. The espresso alone remains: 3.25 and
  // 8 percent tax make 3.51.
  house.editItem('Butter Croissant', { status: 'active' });
  await kiosk.press('order-sending-back');
  await kiosk.press('customer-order-sale-cart');
  await kiosk.at('kiosk-cart-total').getByText('$3.51').waitFor();
  house.editItem('Espresso', { price: 4 });
  await kiosk.press('kiosk-cart-pay');
  await kiosk.sees('The price has changed');
  // The price falls again after she was told of the higher one, and she pays what she agreed to: 4
  // × 1.08 = 4.32, not 3.51.
  house.editItem('Espresso', { price: 3.25 });
  await kiosk.press('kiosk-payment-card');
  await kiosk.press('tip-no-tip');
  await kiosk.sees('Thank you, Gil!');
  const { ledger } = await askTerminal(house, 'state');
  assert.deepEqual(
    ledger.map((entry: { approvedAmount: number }) => entry.approvedAmount),
    [4.32],
  );
});

flow('The display beside a kiosk takes one card after the other, and the kiosk tells the numbers', async house => {
  const { display, till: kiosk } = await openDisplay(house, 'Side', 'internet', { mode: 'instant-card' });
  await kiosk.start();
  // With this setting the kiosk sends its guest to the display, which is why the tip is chosen
  // there and not on the kiosk.
  await makeKiosk(kiosk, 'forceCustomerDisplayPayment');
  await visit(kiosk, 'Lea');
  const sent = await order(kiosk, 'pay');
  await kiosk.sees('Pay at the screen beside this one');
  await display.press('tip-no-tip');
  await kiosk.sees('Thank you, Lea!');
  // The next one is quicker than the thanks to her.
  await kiosk.press('kiosk-payment-done');
  await visit(kiosk, 'Max');
  await order(kiosk, 'pay');
  await display.press('tip-no-tip');
  await kiosk.sees('Thank you, Max!');
  const paid = ['completed', 4.59];
  // Two orders and two charges, none lost or doubled by the quick change of guests.
  assert.deepEqual(await readBooks(house, sent), { charged: [4.59, 4.59], orders: [paid, paid] });
});

flow('Whoever leaves a kiosk that does not know whether her order has arrived leaves no order behind', async house => {
  const kiosk = await openKiosk(house);
  await visit(kiosk, 'Uma');
  // True lets the order arrive while its answer is held back. Waiting for that moment before the
  // network is cut makes sure that there is an order which could be left behind.
  const arrived = hold(kiosk.context, '**/orders?hydrate=full', true);
  await choose(kiosk, 'Espresso');
  await kiosk.press('customer-order-sale-cart');
  await kiosk.press('kiosk-cart-pay');
  await arrived;
  await kiosk.network(false);
  await kiosk.press('order-sending-back');
  await kiosk.press('customer-order-sale-leave');
  await kiosk.press('dialog-positive');
  await kiosk.at('customer-kiosk-main-screen').waitFor();
  await kiosk.network(true);
  const { businessId } = await house.membershipOf('Elena');
  // The kiosk never got an answer with an id, so `readBooks` has nothing to count from, and the
  // first order of the list is looked at instead.
  const isCanceled = async () => {
    const { orders } = await house.ask('Elena', 'GET', 'ORDER_BUSINESS_ADVANCED_SEARCH', { businessId });
    return orders[0].orderStatus === 'canceled';
  };
  // The cancellation can reach the cloud only after the network is back, and no screen tells when
  // it has. The loop has no limit of its own.
  while (!(await isCanceled())) await sleep(100);
});

flow('A kiosk that is left alone forgets its customer, and calls off what she has not paid', async house => {
  const kiosk = await openKiosk(house);
  await kiosk.page.clock.install();
  await visit(kiosk, 'Iris');
  await script(kiosk, { answer: 'declined' });
  const sent = await order(kiosk, 'pay');
  await kiosk.press('tip-no-tip');
  await kiosk.press('service-payment-action-set-tender-card-leave');
  await kiosk.at('kiosk-payment-total').waitFor();
  // She has left the card payment and touches nothing more, so a whole visit passes without her.
  await kiosk.page.clock.runFor(VISIT_MS);
  await kiosk.at('customer-kiosk-main-screen').waitFor();
  // The first pair is her order, and its first value the status.
  while ((await readBooks(house, sent)).orders[0][0] !== 'canceled') await sleep(100);
  await visit(kiosk, 'Ben');
  // A cart button would mean that Ben had inherited the croissant Iris left.
  assert.equal(await kiosk.at('customer-order-sale-cart').count(), 0);
});
