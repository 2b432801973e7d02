/*
 * Checks that a calendar shows the same visit on devices whose clocks stand in other zones,
 * through a restart without network and through being dragged. The long flow books on a phone,
 * closes that day on a tablet and then carries the visit there by hand, with the phone looking on.
 * The short one fills a week and looks at it before and after a single day was opened. The long
 * flow rests on one open day, worked out once at load, and on a calendar that starts at today.
 */
import type { Device } from './Device';
import { flow } from './harness';

const openDay = new Date();
/**
 * Read before the date is changed below, since turnToOpenDay needs to know what today is and not
 * what the open day is.
 */
const isSaturday = openDay.getDay() === 6;
// Tomorrow, but Monday if today is Saturday, so the day is never a Sunday. Past the end of a month
// setDate goes on into the next.
openDay.setDate(openDay.getDate() + (isSaturday ? 2 : 1));

/**
 * Counts from today, so the calendar must stand there: one press as a rule, two on a Saturday to
 * pass over Sunday.
 */
async function turnToOpenDay(device: Device) {
  await device.press('calendar-view-calendar-period-change-next');
  if (isSaturday) await device.press('calendar-view-calendar-period-change-next');
}

flow(
  'a barber books in a free time, and the visit is carried to another hour though the day is closed',
  async house => {
    // Neither device shows the clocks of the shop, by which all of this goes.
    const phone = await house.open({ as: 'Rubén', zone: 'America/Los_Angeles' });
    await phone.press('tab-calendar');
    await turnToOpenDay(phone);
    await phone.press('calendar-view-free');
    await phone.page.getByText('Bruno Salas').filter({ visible: true }).click();
    await phone.page.getByText('Corte clásico', { exact: true }).filter({ visible: true }).click();
    // The time was never typed: 10:00 comes from the free gap that was pressed.
    await phone.at('service-when-book').filter({ hasText: '10:00 am' }).click();
    // The pattern wants the name of a time zone after the hours, as the phone's own zone is
    // another.
    await phone.sees(/^10:00 am - 10:30 am, .* time \(30 minutes\)$/);
    await phone.page.goBack();
    const visitAt = (time: string) => phone.at('calendar-view-service').filter({ hasText: time });
    await visitAt('10:00 am').waitFor();

    // Whoever looks at that day means it.
    await phone.press('calendar-view-add-order');
    await phone.page.getByText('Bruno Salas').filter({ visible: true }).click();
    await phone.page.getByText('Corte clásico', { exact: true }).filter({ visible: true }).click();
    const chosen = phone.page.locator('[data-testid=service-when-week-day][aria-pressed=true]');
    // Only the day of the month is compared, within the one week that the strip shows.
    await chosen.getByText(`${openDay.getDate()}`, { exact: true }).waitFor();
    await phone.page.goBack();
    await visitAt('10:00 am').waitFor();

    // Switched on while the network is gone, the phone still knows who comes.
    const openAgain = async () => {
      // A start puts the calendar back to today, so the day has to be turned to again.
      await phone.start();
      await phone.press('tab-calendar');
      await turnToOpenDay(phone);
      await visitAt('10:00 am').waitFor();
    };
    await openAgain();
    // While she looks at it, the calendar is put down on the disk.
    await visitAt('10:00 am').click();
    await phone.sees(/^10:00 am - 10:30 am, .* time \(30 minutes\)$/);
    await phone.page.goBack();
    await visitAt('10:00 am').waitFor();
    await phone.loseCloud();
    await openAgain();
    await phone.regainCloud();
    await openAgain();

    const tablet = await house.open({ as: 'Iker', on: 'tablet', zone: 'Asia/Tokyo' });
    await tablet.press('tab-calendar');
    await tablet.press('calendar-view-control-5');
    await tablet.role('button', 'Holidays and changes').click();
    await tablet.press('schedule-adjustments-empty-add');
    await tablet.press('schedule-adjustments-kind-option-0');
    await tablet.press('schedule-adjustments-detail-whole-days');
    await tablet.type(
      'schedule-adjustments-detail-date',
      openDay.toLocaleDateString('en-US', { year: 'numeric', month: '2-digit', day: '2-digit' }),
    );
    await tablet.press('schedule-adjustments-detail-save');
    // The closure covers the visit booked above, so the tablet must warn of exactly one.
    await tablet.sees(/Appointments booked in these hours: 1/);
    await tablet.press('dialog-positive');
    await tablet.at('schedule-adjustments-row').waitFor();
    // The phone is not touched here: the closure has to reach it by itself.
    await phone.sees('Outside working hours');
    await tablet.press('schedule-adjustments-back');

    await turnToOpenDay(tablet);
    const card = tablet.at('calendar-view-service');
    // A trial click presses nothing but waits until the card is still and uncovered, so the box
    // measured next is the one the mouse will meet.
    await card.click({ trial: true });
    const { x, y } = (await card.boundingBox())!;
    const { mouse } = tablet.page;
    await mouse.move(x + 20, y + 10);
    await mouse.down();
    await tablet.at('calendar-view-held').waitFor();
    // The card is only carried once it is held. 144 pixels take it from 10:00 to 11:30, so an hour
    // is about 96 pixels high and a quarter about 24.
    await mouse.move(x + 20, y + 10 + 144, { steps: 5 });
    await tablet.at('calendar-view-held').filter({ hasText: '11:30 am' }).waitFor();
    await mouse.up();
    await tablet.sees(/to 11:30 am\? That is outside the working hours/);
    await tablet.press('dialog-positive');
    await tablet.sees('Appointment moved');
    await visitAt('11:30 am').waitFor();

    // Once neither the question nor the word about it lies over the card.
    await card.click({ trial: true });
    // The card has moved since it was first measured, so its old box would miss it.
    const moved = (await card.boundingBox())!;
    await mouse.move(moved.x + 20, moved.y + 10);
    await mouse.down();
    await tablet.at('calendar-view-held').waitFor();
    await mouse.move(moved.x + 20, 680, { steps: 5 });
    // What lies below comes to the hand that waits at the edge.
    await tablet.at('calendar-view-held').filter({ hasText: '11:45 pm' }).waitFor();
    await mouse.up();
  },
);

flow('a week stands in the calendar from its first day to its last, whichever people look at first', async house => {
  const now = new Date();
  // Monday of next week. (getDay() + 6) % 7 counts the days since Monday, 0 for Monday and 6 for
  // Sunday: on Wednesday the 15th it is 2, and 15 - 2 + 7 gives the 20th. Days past the end of a
  // month are carried over by the Date constructor.
  const monday = now.getDate() - ((now.getDay() + 6) % 7) + 7;
  const days = [0, 1, 2, 3, 4, 5];
  for (const day of days)
    await house.book('Iker', 'Corte clásico', new Date(now.getFullYear(), now.getMonth(), monday + day, 11));
  const tablet = await house.open({ as: 'Iker', on: 'tablet' });
  await tablet.press('tab-calendar');
  const showWeek = async () => {
    await tablet.press('calendar-view-view-type');
    await tablet.role('button', 'Week').click();
  };
  await showWeek();
  await tablet.press('calendar-view-calendar-period-change-next');
  // Opening the sixth day shows the people of that day alone; the week after it must still hold
  // the visits of all six days.
  await tablet.at('calendar-view-day-title').nth(5).click();
  await tablet.at('calendar-view-person').first().waitFor();
  await showWeek();
  // nth(day) up to 5 is met only when at least six visits are drawn.
  for (const day of days) await tablet.at('calendar-view-service').nth(day).waitFor();
});
