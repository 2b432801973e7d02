/*
 * Plays two booking stories against real screens. In the first, a tablet and a phone under one
 * login want overlapping times with the same barber, and the visit of the loser is then carried
 * through a move, the service, the payment and the rating. In the second, one tablet books a later
 * visit from within an open sale and must find that sale unchanged. The helpers take the prefix of
 * the test ids, as the same week strip and slots stand on several screens.
 */
import type { Device } from './Device';
import { flow } from './harness';

/** Tuesday of next week, when the barber's shop is open. */
async function chooseTuesday(device: Device, booking: string) {
  // The week is turned first, so the chosen day lies ahead on whichever day the flow runs.
  // Counting starts at zero, so nth(1) is the second day, which is Tuesday only while the strip
  // begins with Monday.
  await device.press(`${booking}-week-next`);
  await device.at(`${booking}-week-day`).nth(1).click();
}

const choose = (device: Device, booking: string, time: string) =>
  device.at(`${booking}-slot`).filter({ hasText: time }).click();

/** Draws the knob to the other end, as a finger does. */
async function swipe(device: Device) {
  // Hovering waits until the knob stands still and leaves the pointer on it, which is where
  // mouse.down() then takes hold.
  await device.at('service-detail-step-knob').hover();
  const track = await device.at('service-detail-step').boundingBox();
  const { mouse } = device.page;
  await mouse.down();
  // The pointer stops 10 pixels short of the right end: on a track at x 20 that is 350 wide, at
  // 360. The eight steps give the knob moves to follow instead of one jump.
  await mouse.move(track!.x + track!.width - 10, track!.y + 20, { steps: 8 });
  await mouse.up();
}

flow(
  'of two tills that book the same time one is refused, and the visit is moved, served, paid and rated',
  async house => {
    house.choose({ showServiceSurvey: true }, 'Barbería Olmedo');
    const tablet = await house.open({ as: 'Iker', on: 'tablet' });
    await tablet.press('home-sale');
    await tablet.pick('Corte degradado');
    await tablet.press('order-sale-line-book');
    await chooseTuesday(tablet, 'order-sale-booking');
    await choose(tablet, 'order-sale-booking', '11:00 am');
    await tablet.at('order-sale-booking-customer').filter({ hasText: 'Cliente de paso' }).waitFor();
    await tablet.press('order-sale-booking-confirm');
    await tablet.sees(/Iker Olmedo · .*11:00 am/);

    const phone = await house.open({ as: 'Iker' });
    await phone.role('button', 'New appointment').click();
    await phone.at('order-customer-customer').first().filter({ hasText: 'Cliente de paso' }).waitFor();
    await phone.page.getByText('Bruno Salas').filter({ visible: true }).click();
    await phone.page.getByText('Corte y barba', { exact: true }).filter({ visible: true }).click();
    await phone.page.getByText('Iker Olmedo').filter({ visible: true }).click();
    await chooseTuesday(phone, 'service-when');
    await choose(phone, 'service-when', '11:15 am');

    // The phone chose 11:15 while the tablet's 11:00 was still a line of an unsent sale. The
    // tablet must be back at its home screen before the phone books, or either of them could win.
    await tablet.press('order-sale-control-11');
    await tablet.at('home-sale').waitFor();
    await phone.press('service-when-book');
    await phone.sees('That time has just been taken.');
    await phone.page.keyboard.press('Escape');
    // A taken slot has a test id of its own, so this proves that the refusal has also renewed the
    // list.
    await phone.at('service-when-slot-taken').filter({ hasText: '11:15 am' }).waitFor();
    await choose(phone, 'service-when', '12:00 pm');
    await phone.press('service-when-book');
    await phone.sees('12:00 pm - 01:00 pm (1 hour)');

    await phone.press('service-detail-reschedule');
    // No day is chosen here, since the sheet opens on the day of the visit.
    await choose(phone, 'service-detail-reschedule', '04:00 pm');
    await phone.press('service-detail-reschedule-confirm');
    await phone.sees('04:00 pm - 05:00 pm (1 hour)');
    await swipe(phone);
    // The first swipe starts the visit, and as that lies in the coming week the application asks
    // first. The second swipe leads to the payment.
    await phone.sees(/This appointment is for Tue/);
    await phone.press('dialog-positive');
    await phone.sees('In progress');
    await swipe(phone);
    await phone.press('service-payment-action-cash-1');
    await phone.press('action-result-close');

    // The device is turned to the customer.
    await phone.at('rating-star').last().click();
    await phone.press('rating-send');
    await phone.sees('Thank you for your rating');
    await phone.press('service-detail-to-calendar');
    await phone.at('calendar-view-service').first().waitFor();
  },
);

flow('somebody books his next visit while he pays, and the sale goes on as it was', async house => {
  const tablet = await house.open({ as: 'Iker', on: 'tablet' });
  await tablet.press('home-sale');
  await tablet.pick('Corte degradado');
  await tablet.pick('Cera mate');
  await tablet.press('order-sale-customer');
  await tablet.page.getByText('Bruno Salas').filter({ visible: true }).click();
  // With a customer chosen, the same control opens him instead of the list to choose from.
  await tablet.press('order-sale-customer');
  await tablet.press('customer-appointments-add');
  await tablet.pick('Corte y barba', 'service-when-picker');
  await chooseTuesday(tablet, 'service-when');
  await choose(tablet, 'service-when', '01:15 pm');
  await tablet.press('service-when-book');
  await tablet.sees('01:15 pm - 02:15 pm (1 hour)');

  await tablet.page.goBack();
  await tablet.sees('Corte y barba');
  await tablet.page.goBack();
  for (const name of ['Corte degradado', 'Cera mate'])
    await tablet.at('order-sale-line').filter({ hasText: name }).waitFor();
  // No third line may be there: the visit must not have slipped into the sale. The two lines are
  // awaited before, so an empty screen cannot pass.
  await tablet.at('order-sale-line').nth(2).waitFor({ state: 'detached' });
  await tablet.press('order-sale-control-15');
  await tablet.role('button', 'Iker Olmedo').click();
  await tablet.press('service-payment-action-cash-1');
});
