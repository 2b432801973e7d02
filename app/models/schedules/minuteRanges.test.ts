/** @jest-environment ./tests/support/inNewYork.js */

import { mergeMinuteRanges, subtractMinuteRanges, unavailableRangesForDay } from './minuteRanges';
import { Schedule } from './Schedule';

/**
 * With a time, the text is read as local; a date alone would be midnight in UTC, which is still
 * the evening before in New York.
 */
const day = (date: string) => new Date(`${date}T00:00`);
/**
 * The end of the day, minute 1440, is written as 24:00 and not as 00:00.
 */
const clock = (minute: number) =>
  [Math.floor(minute / 60), minute % 60].map(part => String(part).padStart(2, '0')).join(':');

/** "00:00-09:00 17:00-24:00" */
const written = (ranges: ReturnType<typeof unavailableRangesForDay>) =>
  ranges.map(({ start, end }) => `${clock(start)}-${clock(end)}`).join(' ');

/** What is shaded on a date. The hours are the same on every day of the week. */
const shaded = (date: string, hours: [string, string] | null, ...adjustments: object[]) => {
  const week = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];
  // The id is needed, since a schedule without one shades nothing. With null for the hours, every
  // day is a day off.
  const schedule = new Schedule().deserialize({
    id: 1,
    ...Object.fromEntries(
      week.flatMap(name => [
        [`${name}Start`, hours?.[0]],
        [`${name}End`, hours?.[1]],
      ]),
    ),
    scheduleAdjustments: adjustments,
  });
  // The afternoon hour shows that any moment stands for its whole day.
  return written(unavailableRangesForDay(schedule, new Date(`${date}T15:20`)));
};
/** Times without a zone are those of the clock on the wall. */
const adjustment = (type: string, frequency: string, startAt: string, endAt: string, finalizeAt?: string) => ({
  type,
  frequency,
  startAt,
  endAt,
  finalizeAt: finalizeAt ?? null,
});
/**
 * An end that is not after its start means the next midnight, so 00:00 to 00:00 is a day worked
 * throughout, and whatever is shaded comes from an absence.
 */
const [NINE_TO_FIVE, ALL_DAY] = [['09:00', '17:00'] as [string, string], ['00:00', '00:00'] as [string, string]];

test('joins ranges that touch and leaves the given ones as they were', () => {
  const ranges = [
    { start: 30, end: 90 },
    { start: 0, end: 40 },
    { start: 90, end: 100 },
    { start: 1400, end: 1500 },
    { start: -20, end: 0 },
  ];
  // Joining widens the last range in place, so it must work on copies; the snapshot would reveal a
  // change to the given ones.
  const before = structuredClone(ranges);
  // 1500 is cut to 1440, and the range from -20 to 0 vanishes because nothing of it lies in the
  // day.
  expect(mergeMinuteRanges(ranges)).toEqual([
    { start: 0, end: 100 },
    { start: 1400, end: 1440 },
  ]);
  expect(ranges).toEqual(before);
});

test.each([
  [120, 180, [[0, 120]]],
  [
    30,
    60,
    [
      [0, 30],
      [60, 120],
    ],
  ],
  [0, 120, []],
])('two hours without %i to %i leave %j', (start, end, left) => {
  const rest = subtractMinuteRanges([{ start: 0, end: 120 }], [{ start, end }]);
  expect(rest.map(range => [range.start, range.end])).toEqual(left);
});

test('shades what is not worked, and nothing for somebody without a saved schedule', () => {
  expect(shaded('2026-05-12', NINE_TO_FIVE)).toBe('00:00-09:00 17:00-24:00');
  expect(shaded('2026-05-12', ['09:00', '00:00'])).toBe('00:00-09:00');
  expect(shaded('2026-05-12', null)).toBe('00:00-24:00');
  // A new schedule has no id yet, which differs from a saved one without hours: that is shaded all
  // day.
  expect(unavailableRangesForDay(new Schedule(), day('2026-05-12'))).toEqual([]);
  expect(unavailableRangesForDay(null, day('2026-05-12'))).toEqual([]);
});

test('extra hours open the day, absences close it, and an absence wins whatever comes first', () => {
  const evening = adjustment('available', 'none', '2026-05-12T18:00', '2026-05-12T20:00');
  const lunch = adjustment('unavailable', 'none', '2026-05-12T12:00', '2026-05-12T13:00');
  // The same hour as lunch but available: absences are subtracted after all the open hours are
  // joined, so 12:00 to 13:00 stays shaded in either order.
  const noon = { ...lunch, type: 'available' };
  const expected = '00:00-09:00 12:00-13:00 17:00-18:00 20:00-24:00';
  expect(shaded('2026-05-12', NINE_TO_FIVE, evening, lunch, noon)).toBe(expected);
  // The type 'later' is neither available nor unavailable, so it changes nothing.
  expect(shaded('2026-05-12', NINE_TO_FIVE, noon, lunch, evening, { ...lunch, type: 'later' })).toBe(expected);
  // An absence that is not repeated is clipped to each day it touches: from 16:00 on the first,
  // the whole second, and until 10:00 on the third.
  const holiday = adjustment('unavailable', 'none', '2026-05-11T16:00', '2026-05-13T10:00');
  expect(['2026-05-11', '2026-05-12', '2026-05-13'].map(date => shaded(date, NINE_TO_FIVE, holiday))).toEqual([
    '00:00-09:00 16:00-24:00',
    '00:00-24:00',
    '00:00-10:00 17:00-24:00',
  ]);
});

test.each([
  ['weekly', '2026-05-12', ['2026-05-19', '2026-06-02'], ['2026-05-05', '2026-05-13']],
  ['monthly', '2026-01-31', ['2026-02-28', '2026-03-31', '2026-04-30', '2028-02-29'], ['2026-03-28', '2028-02-28']],
  ['yearly', '2024-02-29', ['2025-02-28', '2028-02-29'], ['2025-03-29', '2028-02-28', '2023-02-28']],
  ['daily', '2026-05-12', ['2026-05-13', '2027-01-01'], ['2026-05-11']],
])('a %s absence since %s returns on %j, not on %j', (frequency, first, on, off) => {
  // A first time on the 31st falls on 28 February in 2026 and on the 29th in 2028, but not on 28
  // March, as that month has a 31st. Days before the first time stay free, even when the pattern
  // would match.
  const absence = adjustment('unavailable', frequency, `${first}T12:00`, `${first}T13:00`);
  expect(on.map(date => shaded(date, ALL_DAY, absence))).toEqual(on.map(() => '12:00-13:00'));
  expect(off.map(date => shaded(date, ALL_DAY, absence))).toEqual(off.map(() => ''));
});

test('a repeated absence ends for good at its last moment', () => {
  // The last moment cuts the occurrence of its own day: 12:00 to 14:00 becomes 12:00 to 13:30.
  // When it equals the start nothing is left, and the next midnight is already past it.
  const until = (last: string) => adjustment('unavailable', 'daily', '2026-05-12T12:00', '2026-05-12T14:00', last);
  expect(shaded('2026-05-14', ALL_DAY, until('2026-05-14T13:30'))).toBe('12:00-13:30');
  expect(shaded('2026-05-14', ALL_DAY, until('2026-05-14T12:00'))).toBe('');
  expect(shaded('2026-05-15', ALL_DAY, until('2026-05-14T13:30'))).toBe('');
});

/** The clocks go forward on 8 March 2026 and back on 1 November. */
describe.each(['2026-03-08', '2026-11-01'])('on %s, when the clocks change,', date => {
  test('hours stand where the clock shows them', () => {
    // The day lasts 23 or 25 hours here, yet 09:00 must stay minute 540, so minutes are taken from
    // the clock and not from the time gone by.
    expect(shaded(date, NINE_TO_FIVE)).toBe('00:00-09:00 17:00-24:00');
    expect(shaded(date, ['09:00', '00:00'])).toBe('00:00-09:00');
    const away = adjustment('unavailable', 'none', `${date}T12:00`, `${date}T13:00`);
    expect(shaded(date, ALL_DAY, away)).toBe('12:00-13:00');
  });

  test('a repeated night ends at its usual hour, also when it began that night', () => {
    // From 00:30 to 06:00 is 330 minutes on the clock, but 270 or 390 really pass in these nights.
    // Repeating the real length of the March night would end the one in December at 05:00.
    const night = (first: string) => adjustment('unavailable', 'daily', `${first}T00:30`, `${first}T06:00`);
    expect(shaded(date, ALL_DAY, night('2026-01-05'))).toBe('00:30-06:00');
    expect(shaded('2026-12-20', ALL_DAY, night(date))).toBe('00:30-06:00');
  });
});

test.each([
  ['2026-05-12', '00:00-03:00 11:00-24:00'],
  // Summer time has begun here, and not yet there.
  ['2026-03-17', '00:00-04:00 12:00-24:00'],
])('hours of a shop in Madrid on %s, seen from New York', (date, expected) => {
  const hours = { id: 1, timezone: 'Europe/Madrid', tueStart: '09:00', tueEnd: '17:00' };
  // Madrid is six hours ahead in May, so 09:00 to 17:00 becomes 03:00 to 11:00, and five hours
  // ahead on 17 March. Both dates are Tuesdays; the days on either side are looked at too, but
  // have no hours.
  expect(written(unavailableRangesForDay(new Schedule().deserialize(hours), day(date)))).toBe(expected);
});
