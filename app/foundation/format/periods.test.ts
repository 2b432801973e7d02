/** @jest-environment ./tests/support/inNewYork.js */
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import {
  getDateRangeForScheduleSegment,
  getDatesInBoundary,
  getLastMonth,
  getLastQuarter,
  getPrettyScheduleSegment,
  getPrettyScheduleSegmentDateRange,
  resolveSummaryDateRangeFromRouteParams,
  weekDayOffset,
} from './periods';

// Without this the fixed clock of one test would still hold in the next.
afterEach(() => jest.useRealTimers());

// Weeks begin on Monday here, so 31 January 2024 has two days of its week behind it: the week runs
// from 29 January to 4 February, the next one from 5 to 11 February. The year and the whole volume
// end today, not with December.
test.each([
  // A Wednesday, on a day whose number the next month lacks.
  [ScheduleSegment.TODAY, [2024, 0, 31], [2024, 0, 31]],
  [ScheduleSegment.WEEK, [2024, 0, 29], [2024, 1, 4]],
  [ScheduleSegment.MONTH, [2024, 0, 1], [2024, 0, 31]],
  [ScheduleSegment.NEXT_WEEK, [2024, 1, 5], [2024, 1, 11]],
  [ScheduleSegment.NEXT_MONTH, [2024, 1, 1], [2024, 1, 29]],
  [ScheduleSegment.YEAR, [2024, 0, 1], [2024, 0, 31]],
  [ScheduleSegment.ALL, [1924, 0, 31], [2024, 0, 31]],
] as const)('the period "%s" covers whole days', (segment, [year, month, day], [lastYear, lastMonth, lastDay]) => {
  jest.useFakeTimers({ now: new Date(2024, 0, 31, 14, 30) });
  expect(getDateRangeForScheduleSegment(segment, true)).toEqual({
    dateFrom: new Date(year, month, day),
    dateTo: new Date(lastYear, lastMonth, lastDay, 23, 59, 59, 999),
  });
});

// Both go by whole calendar blocks. On 30 June the month index 5 falls back to 3, which gives
// January to March; on 2 January it is 0, and the three months before it lie in the old year.
test.each([
  ['month', new Date(2024, 0, 2), getLastMonth, new Date(2023, 11, 1), new Date(2023, 11, 31, 23, 59, 59, 999)],
  ['month', new Date(2024, 2, 31), getLastMonth, new Date(2024, 1, 1), new Date(2024, 1, 29, 23, 59, 59, 999)],
  ['quarter', new Date(2024, 0, 2), getLastQuarter, new Date(2023, 9, 1), new Date(2023, 11, 31, 23, 59, 59, 999)],
  ['quarter', new Date(2024, 5, 30), getLastQuarter, new Date(2024, 0, 1), new Date(2024, 2, 31, 23, 59, 59, 999)],
])('the %s before that of %s is whole', (_, now, getLast, dateFrom, dateTo) => {
  jest.useFakeTimers({ now });
  expect(getLast()).toEqual({ dateFrom, dateTo });
});

// Clocks in New York go forward on 10 March 2024, so that Sunday has only 23 hours, and counting
// days in steps of 24 hours could slip.
test('a week that starts on Monday ends with its Sunday, also when the clocks change on it', () => {
  const sunday = new Date(2024, 2, 10, 12);
  jest.useFakeTimers({ now: sunday });
  expect(getDateRangeForScheduleSegment('week', true).dateFrom).toEqual(new Date(2024, 2, 4));
  expect(getDateRangeForScheduleSegment('week', false).dateFrom).toEqual(new Date(2024, 2, 10));
  expect([weekDayOffset(sunday, true), weekDayOffset(sunday, false)]).toEqual([6, 0]);
  expect(getDatesInBoundary(sunday, new Date(2024, 2, 12, 1))).toEqual([10, 11, 12].map(day => new Date(2024, 2, day)));
  // The last moment is earlier than the first but on the same day, which still counts as one.
  expect(getDatesInBoundary(sunday, new Date(2024, 2, 10, 9))).toEqual([new Date(2024, 2, 10)]);
  expect(getPrettyScheduleSegmentDateRange('week', true)).toBe('Mon 04 - Sun 10 Mar');
});

test('a summary opens for two moments, a period or just now', () => {
  const now = new Date(2024, 0, 31, 14, 30);
  jest.useFakeTimers({ now });
  const resolve = (params: Parameters<typeof resolveSummaryDateRangeFromRouteParams>[0]) =>
    resolveSummaryDateRangeFromRouteParams(params, true);
  // Zero is a moment like any other, and two moments win over the period.
  expect(resolve({ dateFromMs: 0, dateToMs: 5, scheduleSegment: 'week' })).toEqual({
    dateFrom: new Date(0),
    dateTo: new Date(5),
  });
  // One moment alone is no range, so the period decides.
  expect(resolve({ dateFromMs: 0, scheduleSegment: 'today' }).dateFrom).toEqual(new Date(2024, 0, 31));
  expect(resolve(null)).toEqual({ dateFrom: now, dateTo: now });
});

test('the year so far is labelled as the year', () =>
  expect([getPrettyScheduleSegment('year'), getPrettyScheduleSegment('all')]).toEqual(['This year', 'Total volume']));
