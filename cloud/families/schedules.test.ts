/*
 * Tries weekly hours, days that differ, the calendar and free times against one test server that
 * is opened once for all tests. What a test stores stays for the next: the calendar test finds the
 * hours and the dentist's visit that the first one left with Aisha, and the last one replaces
 * those hours. The order of the tests therefore matters. Elena acts as the manager, Aisha and Tom
 * as members of her team, and many checks ask the same thing as two of them to compare what each
 * may see or change.
 */
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let aisha: Row;
let tom: Row;
let shop: string;
let here: object;

beforeAll(async () => {
  rest = await openTestRest();
  [elena, aisha, tom] = ['Elena', 'Aisha', 'Tom'].map(rest.member);
  shop = `v1/businesses/${rest.cafe.id}`;
  // Addresses under `users/me` name no business, so this header says for which one the hours are
  // meant.
  here = { 'x-tandrel-business-id': String(rest.cafe.id) };
});

/**
 * Tuesday has a start and no end on purpose: such a day is stored as free, with both hours null.
 */
const hours = { monStart: '09:00', monEnd: '17:00', tueStart: '22:00', tueEnd: null, timezone: 'Europe/Madrid' };
const holiday = {
  type: 'unavailable',
  frequency: 'none',
  reason: 'Dentist',
  startAt: '2027-03-29T08:00:00.000Z',
  endAt: '2027-03-29T10:00:00.000Z',
  finalizeAt: null,
};

test('a professional keeps her own hours, which are those that her manager sees', async () => {
  // Nobody has set her hours yet, and those of the shop do not stand in for them here.
  expect(await rest.send(aisha, 'GET', 'v1/users/me/schedules', {}, here)).toMatchObject({ status: 404 });
  const own = await rest.ask(aisha, 'POST', 'v1/users/me/schedules', hours, here);
  expect(own).toMatchObject({ userId: aisha.id, businessId: rest.cafe.id, monEnd: '17:00', tueStart: null });
  const address = `${shop}/users/${aisha.id}/schedules`;
  // The exception is sent along with the hours only to show that it is ignored; the check for
  // `undefined` below depends on that.
  const sent = { ...own, monEnd: '18:00', scheduleAdjustments: [holiday] };
  await rest.ask(elena, 'PUT', `${address}/${own.id}`, sent);
  const kept = await rest.ask(aisha, 'GET', 'v1/users/me/schedules', {}, here);
  expect(kept).toMatchObject({ id: own.id, monEnd: '18:00' });
  expect(kept.scheduleAdjustments).toBeUndefined();

  const days = `schedule-adjustments?scheduleId=${own.id}`;
  await rest.ask(aisha, 'POST', `v1/users/me/${days}`, holiday, here);
  const read = async (by: Row) =>
    (await rest.ask(by, 'GET', `${shop}/users/${aisha.id}/${days}`)).scheduleAdjustments.map((one: Row) => one.reason);
  // Tom learns that Aisha is away, but neither manages the shop nor is Aisha, so the reason
  // reaches him as null.
  expect([await read(elena), await read(tom)]).toEqual([['Dentist'], [null]]);

  // The last message to Tom comes from the new exception. It carries the id of the schedule alone,
  // and his device has to ask for the rest.
  const [{ data: told }] = rest.documents
    .find({ collection: `users/${tom.firebaseId}/syncs`, where: [['entity', '==', 'schedule']] })
    .slice(-1);
  expect(told).toMatchObject({ entityId: own.id, payload: { id: own.id } });
  expect(JSON.stringify(told)).not.toContain('Dentist');

  // The right to change is checked before the body is read, so weekly hours will do as a body for
  // the exception too.
  for (const [method, path] of [
    ['PUT', `schedules/${own.id}`],
    ['POST', days],
  ])
    expect(await rest.send(tom, method, `${shop}/users/${aisha.id}/${path}`, hours)).toMatchObject({ status: 403 });
  // The schedule without a `userId` holds the opening hours of the shop, which a member of the
  // team may not change.
  const [ofShop] = rest.records.list('schedules', rest.owner).filter(one => !one.userId);
  expect(await rest.send(aisha, 'PUT', `${shop}/schedules/${ofShop.id}`, hours)).toMatchObject({ status: 403 });
});

// Elena may change all of this, so each 400 is due to the body: '9:00' lacks its leading zero,
// '25:00' is past 23:59, and 07:00 lies before the start at 08:00.
test.each([
  ['hours that no clock shows', 'schedules', { monStart: '9:00', monEnd: '25:00' }],
  ['a time zone that does not exist', 'schedules', { timezone: 'Europe/Atlantis' }],
  ['a night that ends before it began', 'schedule-adjustments', { ...holiday, endAt: '2027-03-29T07:00:00.000Z' }],
  ['an exception of an unknown kind', 'schedule-adjustments', { ...holiday, type: 'perhaps' }],
])('refuses %s', async (_, path, body) => {
  expect(await rest.send(elena, 'POST', `${shop}/${path}`, body)).toMatchObject({ status: 400 });
});

test('a calendar has the appointments of its period: of everybody for those who may see them', async () => {
  const book = (professional: Row, reservationDate: string) =>
    rest.ask(elena, 'POST', 'v1/users/me/orders', {
      businessId: rest.cafe.id,
      behavior: 'appointment',
      services: [
        {
          reference: reservationDate,
          status: 'scheduled',
          professionalUserId: professional.id,
          reservationDate,
          serviceItems: [rest.itemOf('Coffee Tasting')],
        },
      ],
    });
  await book(aisha, '2027-03-29T09:00:00.000Z');
  await book(tom, '2027-03-29T09:00:00.000Z');
  // Lies outside the period below and must not appear in the calendar of that week.
  await book(tom, '2027-04-29T09:00:00.000Z');
  // A week from Monday to Sunday in Madrid, where summer time is two hours ahead: 22:00 UTC on 28
  // March is midnight on the 29th.
  const period = 'from=2027-03-28T22:00:00.000Z&to=2027-04-04T21:59:59.999Z';
  const view = (by: Row, more = '') =>
    rest.ask(by, 'GET', `${shop}/users/me/calendar-view?${period}${more}`) as Promise<Row>;
  const own = await view(tom);
  // An array has to match in length too, so this also proves that Aisha's booking and Tom's later
  // one are left out.
  expect(own.services).toMatchObject([
    { professionalUser: { id: tom.id }, serviceItems: [{ name: 'Coffee Tasting' }] },
  ]);
  const alone = await rest.ask(tom, 'GET', `v1/users/me/calendar-view?${period}`);
  expect(alone.services.map(({ id }: Row) => id)).toEqual(own.services.map(({ id }: Row) => id));
  const team = await view(elena, '&allBusiness=true');
  expect(team.services).toHaveLength(2);
  const ofAisha = team.memberSchedules.find(({ userId }: Row) => userId === aisha.id);
  expect(ofAisha.schedule).toMatchObject({ monEnd: '18:00', scheduleAdjustments: [{ reason: 'Dentist' }] });
  const refused = await rest.send(tom, 'GET', `${shop}/users/me/calendar-view?${period}&allBusiness=true`);
  expect(refused).toMatchObject({ status: 403 });

  const summary = await rest.ask(
    elena,
    'GET',
    `${shop}/users/me/home/calendar-summary?allBusiness=true&status=canceled`,
  );
  // The filter for canceled ones empties the list, while the counts still give the three bookings
  // made above.
  expect(summary).toMatchObject({ services: [], counts: { total: 3, types: [{ status: 'scheduled', quantity: 3 }] } });
});

test('on a holiday of the shop nobody can be booked, and one of the team is away without hours of her own', async () => {
  // Months count from 0, so this is 10 May, a Monday; `day(1)` to `day(3)` are Tuesday to
  // Thursday.
  const monday = new Date(2027, 4, 10);
  const day = (away: number) => new Date(2027, 4, 10 + away).toISOString();
  const [ofShop] = rest.records.list('schedules', rest.owner).filter(one => !one.userId);
  const free = async (who: Row, away: number) => {
    const asked = { userId: who.id, businessId: rest.cafe.id, startAt: day(away), endAt: day(away + 1) };
    return (await rest.ask(elena, 'POST', 'v1/availabilities', asked)).availabilities.length;
  };
  const closed = (away: number) => ({ ...holiday, reason: 'Away', startAt: day(away), endAt: day(away + 1) });
  const days = `schedule-adjustments?scheduleId=${ofShop.id}`;
  const hours = Object.fromEntries(
    ['tue', 'wed', 'thu'].flatMap(one => [
      [`${one}Start`, '11:00'],
      [`${one}End`, '15:00'],
    ]),
  );
  // Aisha has hours since the first test, so this changes them: Monday, which is not sent, becomes
  // free.
  await rest.ask(elena, 'POST', `${shop}/users/${aisha.id}/schedules`, hours);
  // Four hours from 11:00 to 15:00 give 16 free times, four an hour. Tom has no hours of his own
  // and follows the longer ones of the shop.
  expect([monday.getDay(), await free(aisha, 1), (await free(tom, 1)) > 16]).toEqual([1, 16, true]);

  await rest.ask(elena, 'POST', `${shop}/${days}`, closed(1));
  // Tom's day off names the schedule of the shop, because he has none himself yet.
  await rest.ask(elena, 'POST', `${shop}/users/${tom.id}/${days}`, closed(2));
  // The holiday on Tuesday closes the day for both, while Wednesday is lost to Tom alone.
  expect([await free(aisha, 1), await free(tom, 1), await free(aisha, 2), await free(tom, 2)]).toEqual([0, 0, 16, 0]);
  expect(await free(tom, 3)).toBeGreaterThan(16);

  const listed = async (by: Row, path: string) =>
    (await rest.ask(by, 'GET', `${shop}${path}/${days}`)).scheduleAdjustments.map((one: Row) => [
      one.userId,
      one.reason,
    ]);
  expect([await listed(elena, ''), await listed(aisha, `/users/${tom.id}`)]).toEqual([
    [[null, 'Away']],
    [[tom.id, null]],
  ]);
  // Hours of his own take the days along on which he is away.
  const own = await rest.ask(tom, 'POST', 'v1/users/me/schedules', hours, here);
  expect([await free(tom, 2), await free(tom, 3)]).toEqual([0, 16]);
  // Only his own day off moves to the new schedule; the holiday stays with the shop.
  expect(rest.records.list('schedule-adjustments', rest.owner, { scheduleId: own.id })).toHaveLength(1);
});
