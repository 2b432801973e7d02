import { flow } from './harness';

flow('a car wash without gift cards puts one on sale, and the till sells it', async house => {
  const phone = await house.open({ as: 'Denise' });
  await phone.show('gift_card_summary');
  await phone.press('gift-card-summary-products');
  await phone.press('gift-card-products-empty-add');
  await phone.type('item-category-selector-input', 'Gifts');
  await phone.press('item-category-selector-add-named');
  await phone.press('item-service-category-detail-save');
  await phone.type('item-service-detail-name', 'Gift of Shine');
  await phone.type('item-service-detail-price', '25');
  await phone.type('item-service-detail-amount', '25');
  await phone.press('item-service-detail-save');
  await phone.at('item-service-detail-save').waitFor({ state: 'hidden' });

  const till = await house.open({ as: 'Luis', on: 'tablet' });
  await till.show('order_sale');
  await till.pick('Gift of Shine');
  await till.at('order-sale-total-amount').filter({ hasText: '$25.00' }).waitFor();
  await till.press('order-sale-control-15');
  await till.press('service-payment-action-cash-exact');
  await till.sees('Payment received');
  await phone.show('gift_card_list');
  await phone.at('gift-card-list-card').filter({ hasText: '$25.00' }).click();
  const orders = await house.ordersOf('Luis');
  await phone.sees(`Sold with order ${orders[0].sequence}`);
});

flow('a manager makes a gift card for a guest, and blocks it when it is lost', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.show('gift_card_summary');
  await tablet.press('gift-card-summary-add');
  await tablet.type('gift-card-generate-amount', '50');
  await tablet.press('gift-card-generate-button');
  await tablet.at('gift-card-summary-card').filter({ hasText: '$50.00' }).first().click();
  await tablet.at('balance-movements-balance').filter({ hasText: '$50.00' }).waitFor();
  await tablet.at('balance-movements-movement').filter({ hasText: '+$50.00' }).waitFor();

  await tablet.press('balance-movements-bind-customer');
  await tablet.type('customer-picker-input', 'Nora');
  await tablet.sees('Nora Flaherty');
  await tablet.role('button', /Nora Flaherty/).click();
  await tablet.at('balance-movements-clear-customer').waitFor();
  await tablet.press('balance-movements-menu');
  await tablet.role('button', 'Block').click();
  await tablet.press('dialog-positive');
  await tablet.sees('Blocked');

  // Whoever answers for no money reads how the number ends.
  const phone = await house.open({ as: 'Marcus' });
  await phone.show('gift_card_list');
  await phone.at('gift-card-list-card').filter({ hasText: 'Nora Flaherty' }).filter({ hasText: 'Blocked' }).waitFor();
});

flow('a till whose guest has spent from her card elsewhere reads what is left, and takes that', async house => {
  const phone = await house.open({ as: 'Elena' });
  const order = await house.sell('Elena', 'Sourdough Loaf');
  const { businessId } = order;
  const wanted = { amount: 12, quantity: 1 };
  const made = await house.ask('Elena', 'POST', 'PLATFORM_CARD_GIFT_GENERATE_BUSINESS', { businessId }, wanted);
  const [card] = made.platformCards;
  await phone.show('service_payment_action', { orderSerialized: { payload: JSON.stringify(order) } });
  await phone.press('service-payment-action-gift-card');
  await phone.type('code-verifier-barcode', card.cardNumber);
  await phone.press('code-verifier-continue');
  await phone.at('service-payment-action-set-tender-continue').waitFor();

  const { id: orderId } = await house.sell('Marcus', 'Sourdough Loaf');
  const spent = { amount: 9.18, platformCardId: card.id };
  await house.ask('Marcus', 'POST', 'ORDER_SERVICE_GIFT_CARD_PAYMENT_RECEIVE', { userId: 'me', orderId }, spent);
  await phone.press('service-payment-action-set-tender-continue');
  await phone.sees('$2.82 is left on the card');
  await phone.press('dialog-positive');
  await phone.press('service-payment-action-set-tender-continue');
  await phone.at('service-payment-action-pending').filter({ hasText: '$6.36' }).waitFor();
});
