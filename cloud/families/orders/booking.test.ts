/*
 * These tests drive the booking of appointments through the REST interface, as customers,
 * professionals and managers would, and then read the records to see what was kept. One test
 * instance is opened before the first test and shared by them all, so whatever a test changes in
 * the shop is there for the next one. Each appointment gets its day from a clock that only moves
 * forward, which keeps the tests out of each other's calendars. Tests that change opening hours or
 * options of the shop mostly put them back themselves.
 */
import { addDays, isMonday, setHours, startOfDay } from 'date-fns';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let aisha: Row;
let tom: Row;
let guest: Row;

beforeAll(async () => {
  rest = await openTestRest();
  [elena, aisha, tom] = ['Elena', 'Aisha', 'Tom'].map(rest.member);
  // The guest is inserted as a plain user, not through member like the other three, so the shop
  // treats him as a customer from outside.
  guest = rest.records.insert('users', 'system', { firstName: 'Gus', code: 'gus' });
});

/**
 * Shared by the whole run: each call of nextDay moves it on, so two calls never give the same day.
 */
let lastDay = new Date();
/** Another day for each test, at an hour when the café is open. It closes on Mondays. */
const nextDay = () => {
  const tomorrow = addDays(lastDay, 1);
  // From a Sunday the next day would be Monday, so the result is Tuesday at 11:00. Going through
  // the start of the day clears minutes and seconds, which would otherwise come from the moment
  // the run began.
  lastDay = setHours(startOfDay(isMonday(tomorrow) ? addDays(tomorrow, 1) : tomorrow), 11);
  return lastDay;
};
/**
 * The result is an ISO string, where nextDay gives a Date. With 0 minutes it merely converts,
 * which lets a test compare times with what the records hold.
 */
const later = (date: Date, minutes: number) => new Date(date.getTime() + minutes * 60_000).toISOString();

/**
 * The fields come last and therefore win over the defaults, so a test can send another status or
 * type.
 */
const visit = (professional: Row, at: Date | string, fields: object = {}) => ({
  reference: `visit ${at} ${professional.id}`,
  status: 'scheduled',
  professionalUserId: professional.id,
  reservationDate: at,
  serviceItems: [rest.itemOf('Coffee Tasting')],
  ...fields,
});
const order = (...services: object[]) => ({ businessId: rest.cafe.id, behavior: 'appointment', services });
const book = (by: Row, ...services: object[]) => rest.ask(by, 'POST', 'v1/users/me/orders', order(...services));
/**
 * Sends the same request as book, but hands back the answer with its status, for bookings that may
 * be refused; book gives the saved order itself.
 */
const tryToBook = (by: Row, ...services: object[]) => rest.send(by, 'POST', 'v1/users/me/orders', order(...services));
const step = (by: Row, { id }: Row, word: string, body: object = {}) =>
  rest.send(by, 'PUT', `v1/users/me/services/${id}/${word}`, body);

test('of two tills that book the same quarter of an hour one is refused, and its order with it', async () => {
  const at = nextDay();
  const count = () => rest.records.list('orders', rest.owner).length;
  await book(tom, visit(aisha, at));
  const before = count();
  const { duration } = rest.records.get('items', rest.itemOf('Coffee Tasting').itemId)!;
  // The second visit begins 15 minutes before the first ends. If the tasting took 60 minutes, that
  // would be minute 45, and only the last quarter of an hour would overlap.
  expect(await tryToBook(elena, visit(aisha, later(at, duration - 15)))).toMatchObject({ status: 409 });
  // The count is the same as before the attempt: a refused appointment must not leave an order
  // without services behind.
  expect(count()).toBe(before);
  // A visit may begin at the very minute the one before it ends, and another professional is free
  // at the same hour.
  await book(elena, visit(aisha, later(at, duration)), visit(tom, at));
});

test('an appointment is in the hands of its professional and the managers, however a colleague tries', async () => {
  const at = nextDay();
  const saved = await book(elena, visit(aisha, at, { status: 'requested' }));
  const [service] = saved.services;
  const moved = { professionalUserId: tom.id, reservationDate: later(at, 60) };
  const attempts: [string, object?][] = [['scheduled'], ['started'], ['canceled'], ['reschedule', moved]];
  for (const [word, body] of attempts) expect(await step(tom, service, word, body)).toMatchObject({ status: 403 });
  // The order goes back as a whole with another list of services, so an appointment missing from
  // the list counts as taken off. That is why the empty list below has to be refused as well.
  const edit = (by: Row, services: object[]) =>
    rest.send(by, 'PUT', `v1/users/me/orders/${saved.id}`, { ...saved, updatedAt: null, services });
  expect(await edit(tom, [{ ...service, ...moved }])).toMatchObject({ status: 403 });
  expect(await edit(tom, [])).toMatchObject({ status: 403 });
  expect(await rest.send(tom, 'PUT', `v1/users/me/orders/${saved.id}/canceled`)).toMatchObject({ status: 403 });
  // He may still sell a coffee on the same order.
  expect(await edit(tom, [service])).toMatchObject({ status: 200 });
  expect(await step(aisha, service, 'scheduled')).toMatchObject({ status: 200 });
  expect(await step(elena, service, 'reschedule', moved)).toMatchObject({ status: 200 });
  // The visit now belongs to Tom at the new hour, and the status that Aisha gave it has survived
  // the move.
  expect(rest.records.get('services', service.id)).toMatchObject({ ...moved, status: 'scheduled' });
});

test('of appointments that make room for each other all move, or none', async () => {
  const at = nextDay();
  // The three are booked at the same time, yet Promise.all keeps their order: first stands at
  // minute 0, second at 60, third at 120.
  const [first, second, third] = await Promise.all(
    [0, 60, 120].map(async minutes => (await book(elena, visit(aisha, later(at, minutes)))).services[0]),
  );
  const to = ({ id }: Row, minutes: number) => ({
    id,
    professionalUserId: aisha.id,
    reservationDate: later(at, minutes),
  });
  const times = () => [first, second, third].map(({ id }) => rest.records.get('services', id)!.reservationDate);
  const before = times();
  const onto = { ...to(first, 0), others: [to(second, 90)] };
  // First would go to 30 and second to 90, as far apart as they were. What stands in the way is
  // third, which stays at 120 and is not part of the move.
  expect(await step(elena, first, 'reschedule', { ...onto, reservationDate: later(at, 30) })).toMatchObject({
    status: 409,
  });
  // First could not keep its new time either: one collision undoes the whole request.
  expect(times()).toEqual(before);
  // Each takes the time that the next one leaves, also in a ring.
  const ring = { ...to(third, 0), others: [to(first, 60), to(second, 120)] };
  // Every target is still occupied when the request arrives, so no sequence of single moves would
  // do. The new times have to be checked against each other, leaving out the old ones of all
  // three.
  expect(await step(elena, third, 'reschedule', ring)).toMatchObject({ status: 200 });
  expect(times()).toEqual([60, 120, 0].map(minutes => later(at, minutes)));
});

test('a customer pays for what she asks for, whatever she says has become of it', async () => {
  const { total, services } = await book(guest, visit(aisha, nextDay(), { status: 'canceled' }));
  // The canceled status sent by the guest is replaced by requested, and the price counts in full.
  expect([total, services[0].status]).toEqual([35, 'requested']);
});

test('until a shop has opening hours its team books, and no customer', async () => {
  const { records, owner } = rest;
  const schedules = records.list('schedules', owner);
  for (const { id } of schedules) records.remove(id);
  const at = nextDay();
  const period = { userId: aisha.id, businessId: rest.cafe.id, startAt: at, endAt: later(at, 60) };
  const offered = (by: Row) => rest.ask(by, 'POST', 'v1/availabilities', period);
  const free = [await offered(guest), await offered(tom)].map(({ availabilities }) => availabilities.length);
  // The guest asks first and is refused, so the hour is still free when Tom asks for it.
  const booked = [await tryToBook(guest, visit(aisha, at)), await tryToBook(tom, visit(aisha, at))];
  // The hours come back before anything is checked, so a failed expectation does not leave the
  // shop closed for later tests. They are inserted without their former ids.
  for (const { id, ...hours } of schedules) records.insert('schedules', owner, hours);
  expect([free, booked.map(({ status }) => status)]).toEqual([
    [0, 4],
    [409, 200],
  ]);
});

test('a shop that works without appointments is booked by nobody from outside, and its team still serves', async () => {
  const { records, owner, cafe } = rest;
  const [options] = records.list('entity-options', owner);
  const at = nextDay();
  const seenBy = async (by: Row) => {
    const { users } = await rest.ask(by, 'GET', `v1/public/businesses/${cafe.code}/professionals-available`);
    const { quickpicks } = await rest.ask(by, 'GET', 'v1/users/me/home/customer');
    return [users.length > 0, quickpicks.users.length > 0];
  };
  // Both lists have to show somebody first, or their being empty later would prove nothing about
  // the option.
  expect(await seenBy(guest)).toEqual([true, true]);
  records.update(options, { appointmentHide: true });
  const seen = await seenBy(guest);
  const team = await rest.ask(tom, 'GET', `v1/businesses/${cafe.id}/professionals-available`);
  const booked = [await tryToBook(guest, visit(aisha, at)), await tryToBook(tom, visit(aisha, at))];
  // Set back ahead of the expectations, which is why the answers are collected in variables first.
  records.update(options, { appointmentHide: false });
  expect(seen).toEqual([false, false]);
  expect(team.users.length).toBeGreaterThan(0);
  expect(booked.map(({ status }) => status)).toEqual([409, 200]);
});

test('whoever books from outside is asked for her number, and holds her appointment at once, where the shop wants that', async () => {
  const { records, owner } = rest;
  const [meta] = records.list('entity-meta', owner);
  const [options] = records.list('entity-options', owner);
  // Reads the row again for each change, because meta was fetched before the first one.
  const ask = (asked: object) => records.update(records.get('entity-meta', meta.id)!, asked);
  ask({ requirePhoneNumber: true });
  expect(await tryToBook(guest, visit(aisha, nextDay()))).toMatchObject({ status: 409 });
  expect(await tryToBook(elena, visit(aisha, nextDay()))).toMatchObject({ status: 200 });
  records.update(guest, { userDetail: { phoneNumber: { digits: '2075550111' } } });
  expect(await tryToBook(guest, visit(aisha, nextDay()))).toMatchObject({ status: 200 });
  ask({ requirePhoneValidation: true });
  // The number that was enough a moment ago is not any more: nothing has confirmed it yet.
  expect(await tryToBook(guest, visit(aisha, nextDay()))).toMatchObject({ status: 409 });
  ask({ requirePhoneNumber: false, requirePhoneValidation: false });

  const stand = records.insert('workstations', owner, { name: 'Stand', type: 'tunnel-display' });
  const [tag] = records.list('tags', owner, { name: 'Bar' });
  records.update(tag, { workstationId: stand.id });
  // The item carries the tag and the tag names the workstation. Through this chain a booked
  // tasting becomes a task at the stand.
  records.update(records.get('items', rest.itemOf('Coffee Tasting').itemId)!, { itemTagIds: [tag.id] });
  records.update(options, { appointmentExternalAutoApprove: true });
  const { id, orderStatus } = await book(guest, visit(aisha, nextDay()));
  expect([orderStatus, records.list('services', owner, { orderId: id })[0].status]).toEqual([
    'in-progress',
    'scheduled',
  ]);
  // Whoever prepares it hears of it at once.
  expect(records.list('workstation-tasks', owner, { orderId: id })).toHaveLength(1);
  records.update(records.get('entity-options', options.id)!, { appointmentExternalAutoApprove: false });
});

test('nobody starts a second customer, or one before another who is waiting longer', async () => {
  const at = nextDay();
  const [first] = (await book(elena, visit(tom, at))).services;
  const [second] = (await book(elena, visit(tom, later(at, 120)))).services;
  await step(tom, first, 'waiting');
  // Tom has nobody in his chair yet; what holds him back is the first customer, who is already
  // waiting. The text tells this refusal from the next one, as both have status 409.
  expect(await step(tom, second, 'started')).toMatchObject({ status: 409, text: expect.stringMatching('earlier') });
  await step(tom, first, 'started');
  expect(await step(tom, second, 'started')).toMatchObject({ status: 409, text: expect.stringMatching('running') });
  await step(tom, first, 'completed');
  expect(await step(tom, second, 'started')).toMatchObject({ status: 200 });
  // Ends the visit so that Tom has nobody running when the next tests begin.
  await step(tom, second, 'completed');
});

test('where somebody is on her way stands there from that step to the next', async () => {
  const [service] = (await book(elena, visit(tom, nextDay(), { type: 'on-site' }))).services;
  const way = () => rest.documents.get(`travels/${service.id}`).document.data;
  expect(await step(tom, service, 'ontheway', { latitude: 43.6, longitude: -70.2 })).toMatchObject({ status: 200 });
  // The request held only the coordinates; the shop and the traveler are added by the server.
  expect(way()).toMatchObject({ latitude: 43.6, businessId: rest.cafe.id, travelerId: tom.firebaseId });
  await step(tom, service, 'waiting');
  expect(way()).toBeNull();
});

test('a visit that nobody has started can be over, and one that did not take place says why', async () => {
  const at = nextDay();
  const [first] = (await book(elena, visit(tom, at))).services;
  const [second] = (await book(elena, visit(tom, later(at, 120)))).services;
  await step(tom, first, 'completed');
  // Completed straight from scheduled, the visit has no start or end, and none is made up for it.
  expect(rest.records.get('services', first.id)).toMatchObject({ status: 'completed', startAt: null, endAt: null });
  await step(tom, second, 'canceled', { reason: 'customer-absent' });
  const { status, serviceStatusChanges } = rest.records.get('services', second.id)!;
  expect([status, serviceStatusChanges.at(-1).reason]).toEqual(['canceled', 'customer-absent']);
});

test('customers book and move their appointments within the working hours only', async () => {
  const at = nextDay();
  const night = new Date(at);
  // Changes the date in place, hence the copy: at is still needed for the booking that succeeds.
  night.setHours(3);
  expect(await tryToBook(guest, visit(aisha, night))).toMatchObject({ status: 409 });
  const [service] = (await book(guest, visit(aisha, at))).services;
  expect(rest.records.get('services', service.id)!.serviceStatusChanges[0].reason).toBe('customer-action');
  const move = (date: Date | string) => step(guest, service, 'reschedule', { reservationDate: date });
  expect(await move(night)).toMatchObject({ status: 409 });
  expect(await move(later(at, 30))).toMatchObject({ status: 200 });
  expect(await step(guest, service, 'started')).toMatchObject({ status: 403 });
});

test('what stands in a calendar of her own is taken, for as long as the shop wants that', async () => {
  const { records, owner, cafe } = rest;
  const at = nextDay();
  const event = { professionalUserId: aisha.id, startAt: later(at, 0), endAt: later(at, 60) };
  // The event is stored under Aisha herself and not under the shop, whose option decides whether
  // it counts.
  const { id } = records.insert('calendar-events', `users/${aisha.id}`, event);
  const taken = async (more: object = {}) => {
    const asked = { userId: aisha.id, businessId: cafe.id, startAt: later(at, -60), endAt: later(at, 120), ...more };
    return (await rest.ask(guest, 'POST', 'v1/availabilities', asked)).reservations;
  };
  // The comparison is exact: a customer learns when she is taken and nothing else about the event.
  expect(await taken()).toEqual([{ startAt: event.startAt, endAt: event.endAt }]);
  expect(await tryToBook(guest, visit(aisha, at))).toMatchObject({ status: 409 });
  // Leaving out the event by its id frees its time, since nothing else lies within the three hours
  // asked about.
  expect(await taken({ skipCalendarEventId: id })).toEqual([]);
  records.update(records.list('entity-options', owner)[0], { externalCalendarBlocksSchedule: false });
  expect(await taken()).toEqual([]);
});

test('each side rates a finished appointment once', async () => {
  const saved = await book(guest, visit(aisha, nextDay()));
  const [service] = saved.services;
  const rate = (by: Row, whom: string, value = 5) =>
    rest.send(by, 'POST', `v1/users/me/orders/${saved.id}/rate-${whom}`, { serviceId: service.id, value });
  expect(await rate(guest, 'professional')).toMatchObject({ status: 409 });
  for (const word of ['scheduled', 'started', 'completed']) await step(aisha, service, word);
  const pending = async (by: Row, mode: string) =>
    (await rest.ask(by, 'GET', `v1/users/me/services/pending-ratings?mode=${mode}`)).services.map((one: Row) => one.id);
  // The lists are compared whole, so earlier tests must not leave the guest or Aisha another
  // finished visit to rate.
  expect([await pending(guest, 'customer'), await pending(aisha, 'professional')]).toEqual([
    [service.id],
    [service.id],
  ]);
  expect(await rate(guest, 'professional', 6)).toMatchObject({ status: 400 });
  expect(await rate(tom, 'customer')).toMatchObject({ status: 403 });
  // The attempts refused above have not used up the one rating that the guest may give.
  expect(await rate(guest, 'professional')).toMatchObject({ status: 200 });
  // A value of 1 is within range, so it is the repetition that is refused.
  expect(await rate(guest, 'professional', 1)).toMatchObject({ status: 409 });
  // The two sides are independent: the guest is done, while Aisha can still rate him.
  expect([await pending(guest, 'customer'), await pending(aisha, 'professional')]).toEqual([[], [service.id]]);
});
