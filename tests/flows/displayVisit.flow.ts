/*
 * Follows a customer at the display beyond the payment itself, through tip, receipt and loyalty
 * points. Each flow switches on the setting it needs before the display is opened and takes it
 * back at the end. The till is done as soon as the card is paid, while the customer goes on at the
 * display until its main screen returns.
 */
import assert from 'node:assert/strict';
import { flow } from './harness';
import { openDisplay } from './openDisplay';
import { handOver, payment, paymentsOf } from './sell';

flow(
  'A customer gives a tip, pays and chooses her receipt at the display, and the till hears each step',
  async house => {
    house.choose({ askHowToReceiveReceipt: true });
    const { display, till } = await openDisplay(house, 'Bench', 'internet');
    await till.start();
    const orderId = await handOver(till, 'Bench');
    await display.press(payment('card'));
    await till.sees('The customer is choosing a tip.');
    await display.press('tip-rate-2');
    await till.sees('The customer is presenting the card.');
    // The till need not wait for her receipt.
    await till.at('action-result').waitFor();
    await display.press('customer-display-receipt-sent');
    await display.type('receipt-customer-email', 'ida@example.com');
    await display.press('receipt-customer-send');
    await display.at('customer-display-main-device').waitFor();
    // The tip is part of the one payment: 9.18 + 1.53 = 10.71.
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
    // Sets 10 points, and a purchase of 9.18 then earns 91.8.
    const { id: loyaltyId } = await house.ask(
      'Elena',
      'POST',
      'LOYALTY_BUSINESS_CREATE',
      { businessId },
      { pointsTotal: 10 },
    );
    const { display, till } = await openDisplay(house, 'Sill', 'internet');
    const collected: number[] = [];
    // Both visits give the same phone number, and the first one makes the customer known.
    for (let visit = 0; visit < 2; visit++) {
      await till.start();
      const orderId = await handOver(till, 'Sill');
      await display.press(payment('card'));
      await display.press('tip-no-tip');
      await till.at('action-result').waitFor();
      await display.type('customer-display-points-phone', '2075559930');
      await display.press('customer-display-points-collect');
      // Holds for the second visit too, because the message tells what this purchase earned and
      // not the 183.6 of both.
      await display.sees('You have earned 91.8 points');
      const order = await house.ask('Elena', 'GET', 'ORDER_RETRIEVE', { userId: 'me', orderId });
      collected.push(order.requestCustomerId);
      await display.press('customer-display-receipt-none');
      // The display must be back at its main screen before the next order is handed to it.
      await display.at('customer-display-main-device').waitFor();
    }
    // The same customer on both orders means that the second visit found her and did not create
    // another.
    assert.equal(collected[0], collected[1]);
    await house.ask('Elena', 'DELETE', 'LOYALTY_BUSINESS_DELETE', { businessId, loyaltyId });
    house.choose({ loyaltyPopup: false });
  },
);
