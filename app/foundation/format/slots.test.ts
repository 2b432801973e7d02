/** @jest-environment ./tests/support/inNewYork.js */

import { formatDate24Hour } from './dates';
import { getMaxExtraDate, getNextExtraDate, retrieveSlotsFromDates } from './slots';

/**
 * Without an offset the text is read as local time, here that of New York.
 */
const at = (time: string, day = '2026-05-12') => new Date(`${day}T${time}`);
const QUARTER = 15 * 60_000;

afterEach(() => jest.useRealTimers());

// The start goes back to its quarter and the end is exclusive: from 10:00 to 10:40 are 40 minutes,
// rounded up to three slots. An end before the start still leaves one.
test.each([
  ['10:07:30', '10:40', ['10:00', '10:15', '10:30']],
  ['10:00', '10:00', ['10:00']],
  ['10:00', '10:30', ['10:00', '10:15']],
  ['10:20', '09:00', ['10:15']],
])('an appointment from %s to %s occupies %j', (start, end, slots) => {
  expect(retrieveSlotsFromDates(at(start), at(end)).map(formatDate24Hour)).toEqual(slots);
});

test('an appointment over the change of the clocks occupies the time that really passes', () => {
  // Only half an hour passes between 01:45 and 03:15, because the clocks skip from 02:00 to 03:00.
  const spring = retrieveSlotsFromDates(at('01:45', '2026-03-08'), at('03:15', '2026-03-08'));
  expect(spring.map(formatDate24Hour)).toEqual(['01:45', '03:00']);
  // 1:37 in winter time, the second one of that night.
  const start = new Date('2026-11-01T01:37:00-05:00');
  // Rounding works on the timestamp, so the start stays in the second 1:30 of that night and does
  // not jump back to the first.
  const autumn = retrieveSlotsFromDates(start, new Date(start.getTime() + QUARTER));
  expect(autumn).toEqual([new Date('2026-11-01T01:30:00-05:00'), new Date('2026-11-01T01:45:00-05:00')]);
});

test.each([
  ['after the last slot', '09:10', ['17:45', '18:00'], '18:15'],
  ['never on the next day', '09:10', ['23:45'], null],
  ['today from the next quarter on', '09:10', [], '09:15'],
  ['today no more when its last quarter has begun', '23:50', [], null],
])('extra time begins %s', (_, now, listed, expected) => {
  // At 23:50 the next quarter belongs to tomorrow, so the start falls on the end of today, which
  // is no longer before the limit.
  jest.useFakeTimers({ now: at(now) });
  const slots = listed.map(time => ({ date: at(time) }));
  expect(getNextExtraDate(slots, at('00:00'))).toEqual(expected && at(expected));
  expect(getMaxExtraDate(slots, at('00:00'))).toEqual(at('23:59:59.999'));
});

test('extra time of a coming day off begins at midnight', () => {
  jest.useFakeTimers({ now: at('09:10') });
  const selected = at('16:20', '2026-05-14');
  expect(getNextExtraDate(null, selected)).toEqual(at('00:00', '2026-05-14'));
  // The date that was passed in must keep its time.
  expect(selected).toEqual(at('16:20', '2026-05-14'));
});
