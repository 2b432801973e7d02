/*
 * Sets up discounts and coupons on the screens of a manager and checks what comes of them at the
 * till. The first flow also runs into the refusals of the forms, one after the other, before it
 * fills in what they ask for. The last one sells a coupon as an item, reads its code from the
 * order and spends it twice, to see that it counts once.
 */
import { flow } from './harness';

flow('a manager takes something off one item by itself, and a coupon gives another discount', async house => {
  const phone = await house.open({ as: 'Elena' });
  await phone.show('discount_manager');
  await phone.press('discount-manager-add');
  await phone.type('discount-detail-name', 'Baker’s Hour');
  // Only the name is there, so the form points at its fields. With the rate filled in, the next
  // attempt gets further and is refused for want of items.
  await phone.press('discount-detail-save');
  await phone.sees('Check the marked fields.');
  await phone.role('button', 'OK').click();
  await phone.type('discount-detail-rate', '29');
  await phone.press('discount-detail-type-right');
  await phone.press('discount-detail-general-right');
  await phone.press('discount-detail-save');
  await phone.sees('Choose the items or categories that get it');
  await phone.role('button', 'OK').click();
  await phone.press('discount-detail-item-add');
  await phone.type('catalog-item-selector-input', 'Butter');
  await phone.press('catalog-item-selector-Butter Croissant');
  await phone.press('catalog-item-selector-confirm');
  await phone.press('discount-detail-scheduled');
  await phone.press('discount-detail-save');
  // The sign in front of 29 is a real minus and not a hyphen, and the text has to match it.
  await phone.at('discount-summary-terms').filter({ hasText: '−29%' }).waitFor();
  await phone.sees('No end');

  await phone.show('coupon_manager');
  await phone.press('coupon-manager-add');
  await phone.type('coupon-detail-name', 'Spring Letter');
  await phone.type('coupon-detail-code', 'SPRING');
  await phone.press('coupon-detail-save');
  await phone.sees('Choose the discount that it gives');
  await phone.role('button', 'OK').click();
  await phone.press('coupon-detail-discount');
  await phone.role('button', /Our Mistake/).click();
  await phone.type('coupon-detail-maxUse', '1');
  await phone.press('coupon-detail-save');
  await phone.at('coupon-summary-uses').filter({ hasText: '1' }).waitFor();
  await phone.sees('No limit');

  const till = await house.open({ as: 'Marcus', on: 'tablet' });
  await till.press('home-sale');
  await till.pick('Butter Croissant');
  // Nobody chose a discount at this till: it comes with the croissant by itself, and the total
  // already has it taken off.
  await till.at('order-sale-discount').filter({ hasText: 'Baker’s Hour' }).waitFor();
  await till.at('order-sale-total-amount').filter({ hasText: '$3.26' }).waitFor();

  // What a coupon gives stays while there is the coupon.
  await phone.show('discount_manager');
  await phone.role('button', /Our Mistake/).click();
  await phone.press('discount-summary-edit');
  await phone.press('discount-detail-menu');
  await phone.press('discount-detail-menu-sheet-option-0');
  // Confirming the deletion is not enough. The coupon made above still gives this discount, so it
  // is refused.
  await phone.press('dialog-positive');
  await phone.sees('A coupon or a reward gives this discount. Change or delete that first.');
});

flow('a free muffin is one muffin, however many somebody takes', async house => {
  const phone = await house.open({ as: 'Elena' });
  await phone.show('discount_detail');
  await phone.type('discount-detail-name', 'Free muffin');
  await phone.type('discount-detail-rate', '100');
  await phone.press('discount-detail-general-right');
  await phone.press('discount-detail-item-add');
  await phone.type('catalog-item-selector-input', 'Blueberry');
  await phone.press('catalog-item-selector-Blueberry Muffin');
  await phone.press('catalog-item-selector-confirm');
  // No limit was entered anywhere. The summary has to show one per sale all the same.
  await phone.press('discount-detail-save');
  await phone.sees('−100% · Up to 1 per sale');
});

flow('whoever has bought a coupon pays less with its code, once', async house => {
  // This first sale serves to learn what the tart costs in full, so that the next one can be paid
  // to the cent.
  const { total, businessId } = await house.sell('Elena', 'Lemon Tart');
  const { coupons } = await house.ask('Elena', 'GET', 'ITEM_BUSINESS_COUPON_RETRIEVE', { businessId });
  // From here on the same item is sold as a coupon, which is why the order after it carries a
  // code.
  house.editItem('Lemon Tart', { type: 'coupon', couponId: coupons[0].id });
  const sold = await house.sell('Elena', 'Lemon Tart', [{ type: 'cash', amount: total }]);
  const till = await house.open({ as: 'Elena', on: 'tablet' });
  await till.show('order_detail', { orderId: sold.id });
  const card = await till.at('order-card').textContent();
  // Two groups of four, from capital letters and the digits 2 to 9, as in "AB2C 9XYZ". If the card
  // shows no such code, the flow ends here with an error.
  const code = /[A-Z2-9]{4} [A-Z2-9]{4}/.exec(card ?? '')![0];

  // Goes from the start of the till to the payment with the code entered. It waits for the coupon
  // in the sale, so the second use is accepted there as well and is turned down only after the
  // last press.
  const ringUp = async () => {
    await till.start();
    await till.press('home-sale');
    await till.pick('Butter Croissant');
    await till.press('order-sale-add-discount');
    await till.press('search-discount-coupon');
    await till.type('coupon-input', code);
    await till.press('coupon-confirm');
    await till.at('order-sale-coupon').waitFor();
    await till.press('order-sale-control-15');
  };
  await ringUp();
  // Takes the first visible cash button, whatever amount it stands for.
  await till.page.locator('[data-testid^="service-payment-action-cash-"]').filter({ visible: true }).first().click();
  await till.sees('Payment received');
  await ringUp();
  await till.sees('This coupon has been used up.');
});
