/*
 * Checks reservations from the free times of a space to the last step of a booking. The first
 * tests call freeTimes directly on fixed dates in Madrid, and the later ones go through the REST
 * routes with dates counted from the real clock. All share one store, opened once, so each test
 * opens a space of its own to keep bookings apart. ask gives the body of an answer, while send
 * gives the whole response where its status matters.
 */
import { dayIn } from '@/foundation/format/clock';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { freeTimes } from './reservations/freeTimes';

const MADRID = 'Europe/Madrid';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
beforeAll(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
});
afterAll(() => rest.store.close());
// nightOf stops the clock on a date in 2027, and tomorrow needs the real one again.
afterEach(() => jest.useRealTimers());

const path = (rest_: string) => `v1/businesses/${rest.cafe.id}/${rest_}`;
const ask = (method: string, address: string, body: object = {}) => rest.ask(elena, method, path(address), body);
const send = (method: string, address: string, body: object = {}) => rest.send(elena, method, path(address), body);

/**
 * Gives monStart, monEnd and so on for the week. An end earlier than its start means that the
 * house closes on the following day.
 */
const evenings = Object.fromEntries(
  ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'].flatMap(day => [
    [`${day}Start`, '19:00'],
    [`${day}End`, '02:00'],
  ]),
);
const openSpace = (more: object = {}) =>
  ask('POST', 'reservation-spaces', {
    name: 'Long table',
    capacity: 8,
    defaultDurationMinutes: 60,
    slotIntervalMinutes: 60,
    schedule: { timezone: MADRID, ...evenings },
    ...more,
  });

/** Starts of one night, from the evening of this day until the house closes, as the clocks there show them. */
function nightOf(space: Row, evening: string) {
  // The date stands on the morning before the night in question, so all its starts are still
  // ahead. The timers named here stay real.
  jest.useFakeTimers({ now: new Date(`${evening}T08:00:00Z`), doNotFake: ['setTimeout', 'nextTick', 'setImmediate'] });
  const first = dayIn(MADRID, new Date(`${evening}T12:00:00Z`));
  const times = [first, first + 1].flatMap(day =>
    freeTimes(rest.records, rest.owner, space, { day, partySize: 2, minutes: 60 }),
  );
  // Two days are read because the night runs past midnight, so the next evening comes along.
  // Starts are an hour apart within a night, and the first gap of more than four hours marks where
  // it ends.
  const ends = times.findIndex(({ start }, at) => at > 0 && +start - +times[at - 1].start > 4 * 3_600_000);
  return (ends < 0 ? times : times.slice(0, ends)).map(({ start }) => start.toISOString().slice(8, 16));
}

// Times are in UTC. In March the clocks go forward as the house closes, so 18:00 to 01:00 makes 7
// hours. In October the hour from 02:00 comes twice and the house closes at the second 02:00: from
// 17:00 to 01:00, 8 hours.
test.each([
  ['2027-03-27', 7, '27T18:00', '28T00:00'],
  ['2027-10-30', 8, '30T17:00', '31T00:00'],
  ['2027-06-12', 7, '12T17:00', '12T23:00'],
])('in the night of %s a house open from 19:00 to 02:00 is open %i real hours', async (day, hours, first, last) => {
  const times = nightOf(rest.records.get('reservation-spaces', (await openSpace()).id)!, day);
  expect([times.length, times[0], times.at(-1)]).toEqual([hours, first, last]);
});

test('guests come when the house is open: not in its break, also on a day that it opens for them', async () => {
  const { records, owner } = rest;
  // Clears away the hours of the house but leaves those of single users, so that only the week
  // below counts. The space is opened with no schedule and follows it.
  for (const one of records.list('schedules', owner)) if (!one.userId) records.remove(one.id);
  const week = { timezone: MADRID, friStart: '13:00', friEnd: '23:30' };
  const { id: scheduleId } = await ask('POST', 'schedules', week);
  const differ = (type: string, frequency: string, startAt: string, endAt: string) =>
    ask('POST', `schedule-adjustments?scheduleId=${scheduleId}`, { type, frequency, startAt, endAt });
  await differ('unavailable', 'daily', '2027-06-01T14:30:00Z', '2027-06-01T18:30:00Z');
  await differ('available', 'none', '2027-06-12T16:00:00Z', '2027-06-12T20:00:00Z');
  const space = records.get('reservation-spaces', (await openSpace({ schedule: null })).id)!;
  const on = (date: string) =>
    freeTimes(records, owner, space, { day: dayIn(MADRID, new Date(date)), partySize: 2, minutes: 60 }).map(
      ({ start }) => start.toISOString().slice(11, 16),
    );
  // Friday is open from 11:00 to 21:30 UTC with a break from 14:30 to 18:30. A start at 14:00
  // would run into the break, and after it the starts count from 18:30.
  expect(on('2027-06-11')).toEqual(['11:00', '12:00', '13:00', '18:30', '19:30', '20:30']);
  // Saturday opens only for this once, from 16:00 to 20:00, and the daily break covers it until
  // 18:30. An hour from 19:30 would end too late.
  expect(on('2027-06-12')).toEqual(['18:30']);
  expect(on('2027-06-13')).toEqual([]);
});

/** Tomorrow at this hour in Madrid, which is open then. */
async function tomorrow(space: Row, partySize = 2) {
  // 36 hours on is one or two dates ahead in UTC, never today, so no start has passed yet.
  const day = new Date(Date.now() + 36 * 3_600_000).toISOString().slice(0, 10);
  const query = `reservationsSpaceId=${space.id}&date=${day}&partySize=${partySize}&durationMinutes=60`;
  const { slots } = await ask('GET', `reservations/availability?${query}`);
  return slots.map(({ start }: { start: string }) => start) as string[];
}
const party = { partySize: 2, durationMinutes: 60, guestName: 'Noor' };

test('a table is never reserved twice, and a party may move into its own time', async () => {
  const space = await openSpace({ slotIntervalMinutes: 30 });
  const free = await tomorrow(space);
  // Starts are 30 minutes apart and a stay takes 60, so the first overlaps the second but ends
  // just as the third begins. Once moved to the second, the booking overlaps the third.
  const [first, second, third] = free.slice(-3);
  const book = (reservedAt: string) =>
    send('POST', 'reservations', { ...party, reservationsSpaceId: space.id, reservedAt });
  const booked = await book(first);
  expect(booked.status).toBe(200);
  const { id, status, confirmationCode } = JSON.parse(booked.text);
  expect([status, confirmationCode]).toEqual(['confirmed', expect.stringMatching(/^\w{6}$/)]);
  expect((await book(second)).status).toBe(409);
  expect((await tomorrow(space)).slice(-1)).toEqual([third]);
  expect(await ask('PATCH', `reservations/${id}`, { reservedAt: second })).toMatchObject({ reservedAt: second });
  expect((await book(third)).status).toBe(409);
});

test.each([
  ['more guests than there are seats', { partySize: 9 }, 409],
  ['nobody', { partySize: 0 }, 400],
  ['a stay of no length', { durationMinutes: 0 }, 400],
  ['guests without a name', { guestName: ' ' }, 400],
  ['a time between two others', { shift: 7 }, 409],
  ['a house that is closed', { shift: 12 * 60 }, 409],
])('refuses %s', async (_, { shift = 0, ...more }: { shift?: number } & object, status) => {
  const space = await openSpace();
  // The shift counts from the last free start: 7 minutes fall off the hourly grid, and 12 hours
  // lead from the night into the closed daytime.
  const at = Date.parse((await tomorrow(space)).at(-1)!) + shift * 60_000;
  const sent = { ...party, reservationsSpaceId: space.id, reservedAt: new Date(at).toISOString(), ...more };
  expect((await send('POST', 'reservations', sent)).status).toBe(status);
});

test('a reservation takes one step after the other, and what it owes follows its party', async () => {
  const deposit = { depositRequired: true, depositAmount: 12.5, depositPercent: 10, requireStaffConfirm: true };
  const space = await openSpace(deposit);
  const reservedAt = (await tomorrow(space)).at(-1)!;
  // The status and the deposit sent here must not stick: the answer below is pending and owes 3.
  const sent = { ...party, reservationsSpaceId: space.id, reservedAt, status: 'completed', depositAmount: 0 };
  const { id, ...made } = await ask('POST', 'reservations', sent);
  expect(made).toMatchObject({ status: 'pending', depositAmount: 3 });
  const step = async (action: string) => (await send('POST', `reservations/${id}/action?action=${action}`)).status;
  // The steps run from left to right, each on the state that the one before has left, so their
  // sequence is part of the test.
  expect([await step('check-in'), await step('confirm'), await step('confirm')]).toEqual([409, 200, 409]);
  expect([await step('check-in'), await step('check-in'), await step('cancel')]).toEqual([200, 409, 409]);
  expect(await step('complete')).toBe(200);
  expect((await send('PATCH', `reservations/${id}`, { partySize: 4 })).status).toBe(409);
  expect(await ask('PATCH', `reservations/${id}`, { notes: 'Left a scarf' })).toMatchObject({ status: 'completed' });
});

test('what was promised is not called off at the last minute, what still waits for an answer is', async () => {
  // The limit of three days is longer than the way to any start that tomorrow returns, so a
  // confirmed booking is already past its time for cancelling.
  const space = await openSpace({ requireStaffConfirm: true, cancelCutoffMinutes: 3 * 24 * 60 });
  const [first, second] = await tomorrow(space);
  const book = (reservedAt: string) =>
    ask('POST', 'reservations', { ...party, reservationsSpaceId: space.id, reservedAt });
  const step = async ({ id }: Row, action: string) =>
    (await send('POST', `reservations/${id}/action?action=${action}`)).status;
  const [promised, open] = [await book(first), await book(second)];
  expect([await step(promised, 'confirm'), await step(promised, 'cancel'), await step(open, 'cancel')]).toEqual([
    200, 409, 200,
  ]);
  // The refused cancel has left the booking standing, so it can still be marked as a no-show.
  expect(await step(promised, 'no-show')).toBe(200);
});
