/** @jest-environment ./tests/support/inNewYork.js */

import { texts } from '../texts/Localization';
import { provideClock } from './clock';
import {
  dayDifference,
  formatCompactDateRange,
  formatDateHour,
  formatOrderDate,
  formatStandardDate,
  getCountTimeDifference,
  getDayOfWeekByIndex,
  getDesfragmentedDate,
  getPrettyDateForTitle,
  getPrettyDuration,
  getPrettyTimeSpan,
  localizedFormat,
  timeDifference,
  timeDifferenceAgo,
  timeDifferenceMinutes,
  timeDifferencePrettyDays,
  timeDifferencePrettyDaysAgo,
  timeDifferencePrettyDaysHour,
} from './dates';

const SECOND = 1000;
const HOUR = 3600 * SECOND;
const DAY = 24 * HOUR;

/** The morning after the clocks went forward: yesterday had 23 hours. */
const now = new Date(2024, 2, 11, 9, 30);
const daysAgo = (days: number) => new Date(2024, 2, 11 - days, 22, 15);

beforeEach(() => {
  jest.useFakeTimers({ now });
  provideClock({ is24Hour: () => true });
  texts.setLanguage('en');
});
afterEach(() => {
  jest.useRealTimers();
  provideClock(null);
  texts.setLanguage('en');
});

test('counts calendar days, whatever their length', () => {
  expect([0, 1, 2, 6, 7, 27, 60].map(days => timeDifferencePrettyDaysAgo(daysAgo(days)))).toEqual([
    'today',
    'yesterday',
    '2 days ago',
    '6 days ago',
    '1 week ago',
    '3 weeks ago',
    '2 months ago',
  ]);
  expect([0, 1, 2, 7].map(days => timeDifferencePrettyDays(daysAgo(days)))).toEqual([
    'today',
    'yesterday',
    'Saturday',
    '03/04/2024',
  ]);
  expect(dayDifference(now, daysAgo(1))).toBe(1);
  expect(dayDifference(daysAgo(30), now)).toBe(30);
  expect([dayDifference(now, null), timeDifferencePrettyDays(null), timeDifferenceAgo(undefined)]).toEqual([
    null,
    null,
    null,
  ]);
});

test("a message of today shows its hour, and the message's date stays as it was", () => {
  const sent = new Date(2024, 2, 11, 8, 5);
  expect(timeDifferencePrettyDaysHour(sent)).toBe('08:05');
  provideClock({ is24Hour: () => false });
  expect([sent, daysAgo(0)].map(timeDifferencePrettyDaysHour)).toEqual(['08:05 am', '10:15 pm']);
  expect(timeDifferencePrettyDaysHour(daysAgo(1))).toBe('yesterday');
  expect(sent).toEqual(new Date(2024, 2, 11, 8, 5));
});

test.each([
  [10 * SECOND, 'now'],
  [11 * SECOND, '11 seconds ago'],
  [HOUR - SECOND, '59 minutes ago'],
  [HOUR, '1 hour ago'],
  [45 * DAY, '1 month ago'],
  [400 * DAY, '1 year ago'],
  [-HOUR, 'now'],
])('%i ms ago is "%s"', (elapsed, text) => expect(timeDifferenceAgo(now.getTime() - elapsed)).toBe(text));

test('writes spans and durations', () => {
  const span = (milliseconds: number) => timeDifference(now, now.getTime() + milliseconds);
  expect([HOUR + 60 * SECOND, 2 * HOUR, 30 * SECOND, -HOUR].map(span)).toEqual([
    '1 hour and 1 minute',
    '2 hours',
    '',
    '',
  ]);
  expect(['0', 59, 60, 61, 150].map(getPrettyDuration)).toEqual([
    '0 minute',
    '59 minutes',
    '1 hour',
    '1 hour 1 minute',
    '2 hours 30 minutes',
  ]);
  expect(getPrettyTimeSpan(now, now.getTime() + HOUR)).toBe('09:30 - 10:30');
  expect(getPrettyTimeSpan(now, now.getTime() + DAY)).toBe('Mar 11, 09:30 - Mar 12, 09:30');
  expect(timeDifferenceMinutes(now, now.getTime() - 90 * SECOND)).toBe(-1);
});

test('counts towards a moment and away from it', () => {
  const first = new Date(2024, 0, 1, 10);
  const second = new Date(2024, 0, 1, 9, 58, 5);
  const digits = { days: '00', hours: '00', minutes: '01', seconds: '55' };
  expect(getCountTimeDifference(first, second)).toEqual({ ...digits, countDown: false });
  expect(getCountTimeDifference(first, second, true)).toEqual({ ...digits, countDown: true });
  expect(getCountTimeDifference(second, first).countDown).toBe(true);
});

test('names months and weekdays in the language of the screen, in English for Chinese readers', () => {
  const texted = ['es', 'ca', 'en', 'zh'].map(language => {
    texts.setLanguage(language);
    return localizedFormat('2024-03-11', 'EEEE, MMMM');
  });
  expect(texted).toEqual(['lunes, marzo', 'dilluns, març', 'Monday, March', 'Monday, March']);
  for (const nothing of [null, '', 'soon']) expect(localizedFormat(nothing, 'EEEE')).toBe('');
});

test('writes the dates of rows, titles, ranges and terminals', () => {
  expect(formatOrderDate(now)).toBe('Mon, Mar 11, 2024');
  expect(formatStandardDate(now)).toBe('2024-03-11 09:30:00');
  expect([getDayOfWeekByIndex(0), getDayOfWeekByIndex(6)]).toEqual(['Sunday', 'Saturday']);
  expect(formatCompactDateRange(now, now)).toBe(getPrettyDateForTitle(now));
  expect(formatCompactDateRange(new Date(2024, 2, 4), now)).toBe('Mon 04 - Mon 11 Mar');
  expect(formatCompactDateRange(new Date(2024, 1, 5), now)).toBe('Mon 05 Feb - Mon 11 Mar');
  expect(formatCompactDateRange(new Date(2023, 11, 31), now)).toBe('Sun 31 Dec 2023 - Mon 11 Mar 2024');
  expect(getDesfragmentedDate('2024-03-05')).toEqual({ day: '05', year: '2024', month: 'March', dayOfWeek: 'Tuesday' });
  expect([formatDateHour(null), getDesfragmentedDate(null).dayOfWeek]).toEqual(['', '']);
});
