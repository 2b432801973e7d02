/*
 * Checks both directions of calendar exchange, which start from the same settings screen. The
 * first flow adds an outside feed by its address, picks one of its events out of the API's answer
 * and saves it as an order. The second publishes appointments, and fetches their address once
 * while the calendar exists and once after it is deleted.
 */
import { flow } from './harness';

const PRACTICE = 'https://practice-calendar.invalid/week.ics';

flow(
  'a professional connects her own calendar and makes an appointment of what a guest has asked there',
  async house => {
    const phone = await house.open({ as: 'Aisha' });
    await phone.show('calendar_sync_settings');
    await phone.press('calendar-sync-empty-add');
    await phone.role('button', 'Read a calendar').click();
    await phone.type('calendar-sync-detail-name', 'Home');
    await phone.type('calendar-sync-detail-feedUrl', PRACTICE);
    await phone.press('calendar-sync-detail-save');
    await phone.at('calendar-sync-calendar').filter({ hasText: 'Read:' }).waitFor();

    // Asked only after the screen has said that the calendar was read, since the event comes out
    // of that feed.
    const { data } = await house.ask('Aisha', 'GET', 'USER_CALENDAR_EVENTS', { userId: 'me' });
    const event = data.find(({ title }: { title: string }) => title === 'Coffee Tasting');
    await phone.show('calendar_event_convert', { event });
    await phone.sees('Nora Flaherty');
    await phone.press('calendar-event-convert-save');
    await phone.at('order-detail-back').waitFor();
  },
);

flow('appointments are published for other calendars until somebody ends that', async house => {
  const phone = await house.open({ as: 'Marcus' });
  await phone.show('calendar_sync_settings');
  await phone.press('calendar-sync-empty-add');
  await phone.role('button', 'Publish appointments').click();
  await phone.type('calendar-sync-detail-name', 'Work');
  await phone.press('calendar-sync-detail-save');
  await phone.at('calendar-sync-calendar').filter({ hasText: 'Work' }).click();
  const address = await phone.at('calendar-sync-detail-publishUrl').inputValue();
  // Keeps only the path, so that the request goes to the origin that served the page: an address
  // ending in /a.ics on whatever host is fetched as /a.ics. The function runs inside the browser,
  // where it cannot see this scope, and so gets the address as an argument.
  const read = () => phone.page.evaluate(async url => (await fetch(new URL(url).pathname)).text(), address);
  if (!(await read()).startsWith('BEGIN:VCALENDAR')) throw new Error('Nothing is published there.');
  await phone.press('calendar-sync-detail-menu');
  await phone.role('button', 'Delete').click();
  await phone.press('dialog-positive');
  await phone.at('calendar-sync-empty-add').waitFor();
  if ((await read()).startsWith('BEGIN:VCALENDAR')) throw new Error('It is still published.');
});
