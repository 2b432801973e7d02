/*
 * Services that take place at a set time are followed here from the customer's phone and the
 * shop's device together. Clara books, pays, rates and tips; she moves and cancels a lesson and is
 * booked again; and she puts two services into one visit. What one side does is then awaited on
 * the other, so the order of steps across the two devices matters.
 */
import { flow } from './harness';
import { swipe, typeCard } from './orderOnline';

flow('Clara books a lesson for Mia, and after it her card pays Tom and thanks him', async house => {
  const phone = await house.open();
  await phone.signIn({ email: 'clara@mail.example', password: house.password });
  await phone.press('home-customer-shop-harbor-cafe');
  await phone.press('business-profile-person-tom-harbor');
  await phone.press('service-type-local');
  await phone.page.getByText('Home Brewing Lesson').filter({ visible: true }).first().click();
  await phone.press('professional-profile-continue');
  await phone.at('service-when-slot').first().click();
  await phone.press('service-when-continue');
  await phone.press('order-request-person');
  await phone.press('order-request-person-choice-option-1');
  await phone.type('person-detail-fullName', 'Mia Whitfield');
  await phone.press('person-detail-save');
  // The card is entered with the booking, and the tip at the end is paid without typing it again.
  await typeCard(phone);
  await swipe(phone);
  await phone.press('order-confirmation-confirm');
  await phone.sees('Requested');

  const till = await house.open({ as: 'Tom', on: 'tablet' });
  await till.press('tab-order_tray');
  await till.page.getByText('Clara Whitfield').filter({ visible: true }).first().click();
  await till.sees('Mia Whitfield');
  await till.press('order-detail-accept');
  await phone.sees('Scheduled');
  // The same button moves the lesson on by one step at a time. The wait for Finish between the two
  // presses keeps the second from landing before the first has taken effect.
  await till.press('order-detail-service-step');
  await till.sees('Finish');
  await till.press('order-detail-service-step');

  // She is asked as soon as it is over.
  await phone.at('rating-star').nth(4).click();
  await phone.press('rating-send');
  await phone.press('tip-rate-2');
  await phone.press('tip-confirmation-confirm');
  await phone.sees('Thank you!');
  await till.sees('$53.10');
});

flow('Clara moves her lesson to another hour, cancels it, and is booked again', async house => {
  // The lesson is at 11:00 tomorrow, or a day later if that is a Monday: starting on a Sunday, the
  // loop steps twice and ends on Tuesday.
  const day = new Date();
  day.setHours(11, 0, 0, 0);
  // The café rests on Mondays.
  do day.setDate(day.getDate() + 1);
  while (day.getDay() === 1);
  const { services } = await house.book('Tom', 'Latte Art Class', day, 'Clara');
  const phone = await house.open({ as: 'Clara' });
  await phone.show('service_detail', { serviceId: services[0].id });
  await phone.sees(/11:00 am - 12:30 pm/);
  await phone.press('service-detail-reschedule');
  // The lesson keeps its ninety minutes, so choosing 02:00 pm has to end at 03:30 pm.
  await phone.at('service-detail-reschedule-slot').filter({ hasText: '02:00 pm' }).click();
  await phone.press('service-detail-reschedule-confirm');
  await phone.sees(/02:00 pm - 03:30 pm/);

  await phone.press('service-detail-cancel');
  await phone.press('dialog-positive');
  await phone.sees('Canceled');
  const till = await house.open({ as: 'Tom' });
  await till.show('service_detail', { serviceId: services[0].id });
  await till.sees('Changed by the customer');

  // She comes after all.
  await till.press('service-detail-again');
  await till.sees('Latte Art Class');
  await till.at('service-when-slot').first().click();
  await till.press('service-when-book');
  await till.sees('Scheduled');
  await till.sees('Clara Whitfield');

  // Where the shop calls off what was paid ahead, it says at once what is hers.
  day.setHours(17);
  const paidAhead = await house.book('Tom', 'Latte Art Class', day);
  await till.show('service_detail', { serviceId: paidAhead.services[0].id });
  // The order is paid in cash before it is canceled; without that there would be nothing to give
  // back.
  await till.press('service-detail-finish');
  await till.press('service-payment-action-cash-exact');
  await till.press('action-result-button');
  await till.press('service-detail-cancel');
  await till.press('dialog-positive');
  // The anchors ask for the whole sentence, while the amount is left open.
  await till.sees(/^Give \$[\d.]+ back to the customer$/);
});

flow('Clara adds a beard trim to a haircut, and gets a time that is long enough for both', async house => {
  const phone = await house.open({ as: 'Clara' });
  await phone.press('home-customer-shop-barberia-olmedo');
  await phone.press('business-profile-order');
  await phone.pick('Corte clásico', 'customer-order-sale');
  // Times are on offer for the haircut alone by now; the second service is added before one is
  // chosen, so that the slot taken below is picked for both.
  await phone.at('service-when-slot').first().waitFor();
  await phone.press('service-when-add-item');
  await phone.pick('Arreglo de barba', 'order-service-items');
  await phone.press('order-service-items-continue');
  await phone.sees('Arreglo de barba');
  await phone.at('service-when-slot').first().click();
  await phone.press('service-when-continue');
  await phone.sees('27,00 €');
});
