/*
 * Drives a shop's tablet through the earning and spending of loyalty points. The first flow sets
 * the rules, sells a loaf to a new customer and spends her balance on a second one, so its later
 * figures depend on the rates typed at the start. The second flow puts a customer on an order that
 * is already paid.
 */
import { flow } from './harness';

flow('a house gives points, and a regular spends hers on what she buys', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('loyalty_manager');
  await tablet.press('loyalty-manager-empty-add');
  // Ten points for each dollar paid, tax included: the loaf below costs $9.18 and earns 91.8.
  await tablet.type('loyalty-detail-pointsTotal', '10');
  await tablet.press('loyalty-detail-pointsCreditEnabled');
  // These two fields make one rate, 100 points for $5.00, so a point is worth $0.05 as credit.
  await tablet.type('loyalty-detail-pointsCreditPoints', '100');
  await tablet.type('loyalty-detail-pointsCreditAmount', '5');
  await tablet.press('loyalty-detail-save');
  await tablet.at('loyalty-manager-total').filter({ hasText: '10' }).waitFor();
  await tablet.press('loyalty-manager-add-reward');
  await tablet.type('loyalty-reward-detail-name', 'Five Off');
  await tablet.type('loyalty-reward-detail-pointsRequired', '50');
  await tablet.press('loyalty-reward-detail-discount');
  await tablet.role('button', /Our Mistake/).click();
  await tablet.press('loyalty-reward-detail-save');
  await tablet.at('loyalty-manager-reward').filter({ hasText: 'Five Off' }).waitFor();

  await tablet.press('loyalty-manager-tell');

  // Somebody whom nobody knows yet buys a loaf, and would like its 92 points.
  await tablet.show('order_sale');
  await tablet.pick('Sourdough Loaf');
  await tablet.press('order-sale-control-15');
  await tablet.role('button', 'Cash: $10.00').click();
  // Whoever waits for her change is asked about points meanwhile.
  await tablet.at('loyalty-earned-change').filter({ hasText: '$0.82' }).waitFor();
  await tablet.type('loyalty-earned-phone', '2075559871');
  await tablet.press('loyalty-earned-find');
  await tablet.type('loyalty-earned-name', 'Abe Quist');
  await tablet.press('loyalty-earned-create');
  await tablet.at('loyalty-earned-balance').filter({ hasText: '91.8' }).waitFor();
  await tablet.press('loyalty-earned-sms');
  await tablet.at('loyalty-earned-message').filter({ hasText: 'on its way' }).waitFor();
  await tablet.press('loyalty-earned-qr');
  await tablet.at('loyalty-earned-code').waitFor();
  await tablet.press('loyalty-earned-done');
  await tablet.press('action-result-button');

  await tablet.pick('Sourdough Loaf');
  await tablet.press('order-sale-customer');
  await tablet.role('button', /Abe Quist/).click();
  await tablet.at('order-sale-customer').filter({ hasText: 'Abe Quist' }).waitFor();
  await tablet.press('order-sale-control-15');
  // Waits for the balance before choosing, because the second call is right only when the first
  // has taken its 50 points: 91.8 becomes 41.8.
  const spend = async (points: string, on: string) => {
    await tablet.press('service-payment-action-points');
    await tablet.at('loyalty-rewards-balance').filter({ hasText: points }).waitFor();
    await tablet.press(`loyalty-rewards-${on}`);
  };
  await spend('91.8', 'reward');
  // The reward comes off before tax: $8.50 less $5.00 is $3.50, and $3.78 with 8%.
  await tablet.at('service-payment-action-pending').filter({ hasText: '$3.78' }).waitFor();
  await spend('41.8', 'credit');
  // Credit comes off the taxed amount instead: 41.8 × $0.05 is $2.09, and $3.78 less $2.09 leaves
  // $1.69.
  await tablet.at('service-payment-action-pending').filter({ hasText: '$1.69' }).waitFor();
});

flow('whoever says only after she has paid who she is has the purchase on her name', async house => {
  // The cash covers the whole $9.18, so nothing is left to pay when the customer is chosen.
  const { id: orderId } = await house.sell('Elena', 'Sourdough Loaf', [{ type: 'cash', amount: 9.18 }]);
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('order_detail', { orderId });
  await tablet.press('order-customer');
  await tablet.type('customer-picker-input', 'Zoe');
  await tablet.role('button', /Zoe Hartley/).click();
  await tablet.at('order-customer').filter({ hasText: 'Zoe Hartley' }).waitFor();
});
