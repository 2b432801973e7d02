/*
 * Checks work that one device passes to another: card payments that a till hands to a payment
 * device, and a receipt that is printed at a tablet. In the payment flows the order's id ties the
 * screens together, and the amounts booked for it are read through the house and not from a
 * screen, so that a double payment would show. Restarts, a payment taken back and a colleague's
 * hand-over come in between. Each flow gives its device a name of its own, by which the till
 * offers it or reports on it.
 */
import assert from 'node:assert/strict';
import { askTerminal, TILL, untilTerminal } from './cardTill';
import type { House } from './House';
import { flow } from './harness';
import { handOver, payment, paymentsOf, sell } from './sell';

/** Elena makes a device with a terminal inside take the payments of the tills. */
async function openPaymentDevice(house: House, name: string) {
  await askTerminal(house, 'clear', {});
  const device = await house.open({ as: 'Elena', on: 'small', device: { ...TILL, tablet: false } });
  await device.openSetting('devices', 'device_mode');
  await device.role('button', /^Payment device/).click();
  await device.press('dialog-positive');
  await device.type('payment-device-detail-name', name);
  await device.press('payment-device-detail-save');
  // The flows hand over a payment soon after this returns, so the device has to be ready by then.
  await device.sees('Ready to take payments');
  return device;
}

flow(
  'A till hands a card payment to another device, waits for it also over a restart, and nobody pays twice',
  async house => {
    const device = await openPaymentDevice(house, 'Terrace');
    const till = await house.open({ as: 'Aisha', on: 'tablet' });
    const orderId = await handOver(till, 'Terrace');
    await device.at(payment('card')).waitFor();
    // Both sides restart while the payment is open. The device must come back to the same payment,
    // and the till must still say where the order is being paid.
    await device.start();
    await device.at(payment('card')).waitFor();
    await till.start();
    await till.at('home').waitFor();
    await till.show('ORDER_DETAIL', { orderId });
    await till.press('order-detail-pay');
    await till.sees('Being paid at Terrace');
    // As long as the payment lies with the other device the till may not offer cash, or the
    // customer could pay in both places.
    assert.equal(await till.at(payment('cash-exact')).count(), 0);

    await device.press(payment('card'));
    await untilTerminal(house, 'charged');
    await till.at('action-result').waitFor();
    // The list is compared, not a sum: a second charge would give [9.18, 9.18] and fail here.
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
  // Two ways out are walked one after the other: first the till takes the payment back, then,
  // after a second hand-over, the device itself gives it up. Only then is cash taken.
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
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);
});

flow('A till that had the payment open before a colleague handed it over takes no cash for it', async house => {
  const device = await openPaymentDevice(house, 'Patio');
  const till = await house.open({ as: 'Aisha', on: 'tablet' });
  // Sold but not handed over: this till has its own payment screen open, with the cash button on
  // it, before the second tablet passes the same order on.
  const orderId = await sell(till);
  await till.at(payment('cash-exact')).waitFor();

  const other = await house.open({ as: 'Elena', on: 'tablet' });
  await other.show('ORDER_DETAIL', { orderId });
  await other.press('order-detail-pay');
  await other.role('button', 'Patio').click();
  await other.sees('Being paid at Patio');
  // The button is still on the screen from before the hand-over. Pressing it must lead to the
  // notice, and the empty list below shows that no cash was booked.
  await till.press(payment('cash-exact'));
  await till.sees('Being paid at Patio');
  assert.deepEqual(await paymentsOf(house, orderId), []);
  // The refused cash must leave the hand-over as it was: the device can still charge, and the till
  // still gets the result.
  await device.press(payment('card'));
  await till.at('action-result').waitFor();
  assert.deepEqual(await paymentsOf(house, orderId), [9.18]);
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
  // The tablet is entered among the printers of the business by a reference to its device: an id
  // of 7 gives PX:7.
  const printer = { name: 'Bar tablet', type: 'proxy-device', reference: `PX:${proxyDevices[0].id}`, size: 48 };
  await house.ask('Elena', 'POST', 'PRINTERS_BUSINESS_CREATE', { businessId }, printer);
  // With its page closed the tablet is off, so the receipt is asked for while nobody can print it.
  await bar.page.close();

  const till = await house.open({ as: 'Elena', on: 'tablet' });
  await till.show('printer_manage');
  await till.press('printer-manager-printer-Bar tablet');
  // The till restarts next, so the printer has to be shown as chosen before that.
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
  // Nothing may be printed while the tablet is off. Without this check, the receipt found later
  // could have come from the till itself.
  assert.equal(await till.role('img', /TOTAL/).count(), 0);
  await bar.start();
  await till.role('img', /TOTAL \$9\.18/).waitFor();
  assert.equal(await till.role('img', /TOTAL \$9\.18/).count(), 1);
});
