/** @jest-environment ./tests/support/inSantiago.js */
import { getDatesInBoundary, getDateWeekBoundaries } from './periods';

test('only the day on which the clocks skip midnight begins an hour late', () => {
  const sunday = new Date(2024, 8, 8, 12);
  // Month 8 is September. The week that starts on Sunday opens on the 8th, whose first hour is
  // missing; the one from Monday opens on the 2nd.
  expect(getDateWeekBoundaries(sunday, false).startDate.getHours()).toBe(1);
  expect(getDateWeekBoundaries(sunday, true).startDate).toEqual(new Date(2024, 8, 2, 0));
  expect(getDatesInBoundary(sunday, new Date(2024, 8, 9, 12))).toEqual([new Date(2024, 8, 8, 1), new Date(2024, 8, 9)]);
});
