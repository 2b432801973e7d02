/*
 * Checks how loose loyalty terms are read: '30' becomes 30, null days become 365 but 0 stays 0,
 * and '1' does not switch credit on.
 */
import { Loyalty } from './Loyalty';

test.each([
  [{}, 365, false],
  [{ pointsExpirationDays: null, pointsCreditEnabled: 0 }, 365, false],
  [{ pointsExpirationDays: '30', pointsCreditEnabled: 1 }, 30, true],
  [{ pointsExpirationDays: 0, pointsCreditEnabled: '1' }, 0, false],
])('%j: points last %p days and turn into credit: %p', (json, days, credit) => {
  expect(new Loyalty().deserialize(json)).toMatchObject({ pointsExpirationDays: days, pointsCreditEnabled: credit });
});
