/*
 * Runs the connected calendars through a test server: feeds read in, events turned into orders,
 * the right to connect, and the published feed. The fetch of feeds is mocked, and feed() sets what
 * later reads will get. The server and its data are opened once for all tests, so calendars and
 * events of one test are still there in the next. The first test compares Aisha's whole list of
 * events and therefore has to run before others add to it.
 */
import { fetchPublicText } from '../publicFetch';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { publishedCalendarsPart } from './connectedCalendars';

// Without this the example addresses below would really be fetched.
jest.mock('../publicFetch');

let rest: Awaited<ReturnType<typeof openTestRest>>;
let aisha: Row;
beforeAll(async () => {
  rest = await openTestRest();
  aisha = rest.member('Aisha');
});

/**
 * Writes a moment the way iCalendar does, in UTC: 2030-05-01T09:00:00.000Z becomes
 * 20300501T090000Z.
 */
const stamp = (date: Date) => `${date.toISOString().slice(0, 19).replace(/[-:]/g, '')}Z`;
/**
 * Days count from now, which keeps the events within the stretch that synchronising asks for. Full
 * hours matter too: stamp drops the milliseconds, and the times must still be equal after the
 * round trip.
 */
const inDays = (days: number, hour: number) => {
  const date = new Date(Date.now() + days * 86_400_000);
  return new Date(date.setUTCHours(hour, 0, 0, 0));
};
/**
 * Each event lasts one hour. Further properties, such as a repetition or a status, go in as whole
 * lines.
 */
const event = (uid: string, start: Date, title: string, ...more: string[]) =>
  [
    'BEGIN:VEVENT',
    `UID:${uid}`,
    `DTSTART:${stamp(start)}`,
    `DTEND:${stamp(new Date(start.getTime() + 3_600_000))}`,
    `SUMMARY:${title}`,
    ...more,
    'END:VEVENT',
  ].join('\r\n');
/**
 * The answer holds for every later fetch until the next call of feed or a mocked failure replaces
 * it.
 */
const feed = (...events: string[]) =>
  jest.mocked(fetchPublicText).mockResolvedValue(['BEGIN:VCALENDAR', ...events, 'END:VCALENDAR'].join('\r\n'));

const calendars = 'v1/users/me/calendars';
const eventsOf = async (by: Row) => (await rest.ask(by, 'GET', 'v1/users/me/calendar-events?source=external')).data;

it('reads a calendar kept elsewhere, again and again, and knows its events by then', async () => {
  const [first, tasting] = [inDays(1, 9), inDays(2, 15)];
  // Three weekly repetitions give days 1, 8 and 15; the tasting on day 2 sorts between them in the
  // expected list.
  const weekly = event('gym', first, 'Gym', 'RRULE:FREQ=WEEKLY;COUNT=3');
  // "Coffee Tasting" is a service, so what is left of the title, " - Ana", loses its punctuation
  // and becomes the client. Gym matches no service and stays unknown, and the cancelled event must
  // not appear at all.
  feed(weekly, event('ana', tasting, 'Coffee Tasting - Ana'), event('off', first, 'Called off', 'STATUS:CANCELLED'));
  const scope = { businessId: rest.cafe.id, professionalUserId: aisha.id };
  const body = { ...scope, name: 'Home', direction: 'inbound', feedUrl: 'https://calendar.example/aisha.ics' };
  const calendar = await rest.ask(aisha, 'POST', calendars, body);
  const before = await eventsOf(aisha);
  expect(before.map(({ title, startAt, status, clientName }: Row) => [title, startAt, status, clientName])).toEqual([
    ['Gym', first.toISOString(), 'unknown', null],
    ['Coffee Tasting - Ana', tasting.toISOString(), 'appointment', 'Ana'],
    ['Gym', inDays(8, 9).toISOString(), 'unknown', null],
    ['Gym', inDays(15, 9).toISOString(), 'unknown', null],
  ]);

  // The same UID comes back a day later, so the known row moves and keeps its id, while the Gym
  // events, now absent from the feed, are removed.
  feed(event('ana', inDays(3, 15), 'Coffee Tasting - Ana'));
  await rest.ask(aisha, 'POST', `${calendars}/${calendar.id}/sync`);
  expect(await eventsOf(aisha)).toMatchObject([{ id: before[1].id, startAt: inDays(3, 15).toISOString() }]);

  // A failed fetch is noted in the calendar and must not cost the events already read: the one
  // from before is still there.
  jest.mocked(fetchPublicText).mockRejectedValue(new Error('The address answered 404'));
  const failed = await rest.ask(aisha, 'POST', `${calendars}/${calendar.id}/sync`);
  expect(failed).toMatchObject({ status: 'error', lastError: 'The address answered 404' });
  expect(await eventsOf(aisha)).toHaveLength(1);
  expect(await eventsOf(rest.member('Tom'))).toEqual([]);
});

it('makes one appointment of an event, however often it is asked for', async () => {
  feed(event('tasting', inDays(6, 15), 'Coffee Tasting'));
  const scope = { businessId: rest.cafe.id, professionalUserId: aisha.id };
  const feedUrl = 'https://calendar.example/guests.ics';
  const { id: calendarId } = await rest.ask(aisha, 'POST', calendars, { ...scope, direction: 'inbound', feedUrl });
  // Events of the first test are still in the list, so this one is found by its calendar.
  const known = (await eventsOf(aisha)).find((one: Row) => one.calendarId === calendarId);
  const serviceItems = [{ ...rest.itemOf('Coffee Tasting'), duration: 60 }];
  const visit = { reference: 'visit', status: 'scheduled', professionalUserId: aisha.id, serviceItems };
  const order = { businessId: rest.cafe.id, services: [{ ...visit, reservationDate: known.startAt }] };
  const convert = () => rest.ask(aisha, 'POST', `v1/users/me/orders?calendarEventId=${known.id}`, order);
  const { id } = await convert();
  // The second request must answer with the order of the first instead of booking the event twice.
  expect(await convert()).toMatchObject({ id });
  const [service] = rest.records.list('services', rest.owner, { orderId: id });
  expect((await eventsOf(aisha)).find((one: Row) => one.id === known.id)).toMatchObject({ serviceId: service.id });
});

it('is about nobody who does not work there', async () => {
  const { records } = rest;
  const eve = records.insert('users', 'system', { firstName: 'Eve' });
  const { id: businessId } = records.insert('businesses', 'system', { name: 'Other' });
  const member = { userId: eve.id, businessId, role: 'administrator', status: 'active' };
  records.insert('business-users', `businesses/${businessId}`, member);
  feed(event('all day', inDays(5, 9), 'Busy'));
  const body = { direction: 'inbound', feedUrl: 'https://calendar.example/eve.ics', businessId };
  const connect = (userId: number) => rest.send(eve, 'POST', calendars, { ...body, professionalUserId: userId });
  // Eve administers her own business, but Aisha does not work there, so the role does not help.
  // The refusal comes before the calendar is inserted, which is why the same feed address can be
  // used again below.
  expect(await connect(aisha.id)).toMatchObject({ status: 403 });
  expect(await connect(eve.id)).toMatchObject({ status: 200 });
});

it('publishes appointments to whoever may see them, for as long as she works there', async () => {
  const { records, owner, cafe } = rest;
  const item = rest.itemOf('Coffee Tasting');
  const visit = { professionalUserId: aisha.id, status: 'scheduled', serviceItems: [{ ...item, duration: 45 }] };
  records.insert('services', owner, { ...visit, reservationDate: inDays(4, 10).toISOString() });
  const body = { name: 'Work', direction: 'outbound', businessId: cafe.id };
  // Without a professional the calendar would cover the whole business, which takes the right to
  // view all appointments. Naming herself, as below, is enough for her own.
  expect(await rest.send(aisha, 'POST', calendars, body)).toMatchObject({ status: 403 });

  const { publishUrl } = await rest.ask(aisha, 'POST', calendars, { ...body, professionalUserId: aisha.id });
  // Asks the part directly, without a server, and anew on each call, so a change of the membership
  // shows in the next read.
  const read = () =>
    String(
      (publishedCalendarsPart(records).answer({ method: 'GET', path: new URL(publishUrl).pathname } as never) as Row)
        .body,
    );
  expect(read()).toContain(`DTSTART:${stamp(inDays(4, 10))}`);
  expect(read()).toContain('SUMMARY:Coffee Tasting');
  records.update(records.list('business-users', owner, { userId: aisha.id })[0], { status: 'inactive' });
  // The address itself has not changed; the membership is checked at each read, and an inactive
  // one is answered as if the calendar did not exist.
  expect(read).toThrow('no such record');
});
