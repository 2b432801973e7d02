/*
 * Checks that days, periods, printed times and chart labels follow the clock of the shop, not that
 * of the device. The mocked session places the shop in Tokyo, nine hours ahead of UTC all year, so
 * its day begins at 15:00 UTC on the day before. Most tests fix the device's time, and one also
 * notes a time of the cloud. Expected days are built in local time, as the code under test keeps
 * them.
 */
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { noteCloudTime } from '../cloudTime';
import * as known from '../session';
import { provideClock, sameTimeIn } from './clock';
import { formatPrintDate } from './dateFields';
import { getDateRangeForScheduleSegment, getPrettyScheduleSegmentDateRange } from './periods';
import { daysFromShop, daysInShop, formatHourBucketText, shopDays, startOfWorkInShop, todayInShop } from './shopDays';

const TOKYO = 'Asia/Tokyo';
beforeEach(() => jest.spyOn(known, 'session').mockReturnValue({ getBusiness: () => ({ timezone: TOKYO }) } as never));
afterEach(() => jest.useRealTimers());

test('whoever is away chooses the days of her shop', () => {
  const chosen = { from: new Date(2026, 2, 7), to: new Date(2026, 2, 8, 23, 59, 59, 999) };
  const days = { from: new Date('2026-03-06T15:00:00.000Z'), to: new Date('2026-03-08T14:59:59.999Z') };
  expect(daysInShop(chosen)).toEqual(days);
  expect(daysFromShop(days)).toEqual(chosen);
});

test('periods begin with the day that it is in the shop', () => {
  // There it is Sunday, 1 March, 00:30.
  jest.useFakeTimers({ now: new Date('2026-02-28T15:30:00.000Z') });
  expect(todayInShop()).toEqual(new Date(2026, 2, 1));
  // From yesterday to the end of today, since the last day defaults to 0.
  expect(shopDays(-1)).toEqual({
    from: new Date('2026-02-27T15:00:00.000Z'),
    to: new Date('2026-03-01T14:59:59.999Z'),
  });
  // At 00:30 the work of the day before is still going on, hence 28 February.
  expect(startOfWorkInShop()).toEqual(sameTimeIn(TOKYO, new Date(2026, 1, 28)));
  expect(getDateRangeForScheduleSegment(ScheduleSegment.MONTH, true)).toEqual({
    dateFrom: new Date('2026-02-28T15:00:00.000Z'),
    dateTo: new Date('2026-03-31T14:59:59.999Z'),
  });
  expect(getPrettyScheduleSegmentDateRange(ScheduleSegment.WEEK, true)).toBe('Mon 23 Feb - Sun 01 Mar');
});

test('receipts tell the time of the shop, whichever the till shows', () => {
  expect(formatPrintDate('2026-02-28T15:30:00.000Z')).toBe('03/01/2026 12:30 am');
});

test('a device that is a day off looks at the days of the cloud, and one that is a few minutes off at its own', () => {
  const written = 'Sat, 28 Feb 2026 15:30:00 GMT';
  // A day ahead, a day behind and ten minutes ahead; all three must give 1 March in the shop.
  for (const now of ['2026-03-01T15:30:00.000Z', '2026-02-27T15:30:00.000Z', '2026-02-28T15:40:00.000Z']) {
    jest.useFakeTimers({ now: new Date(now) });
    noteCloudTime(written);
    expect(todayInShop()).toEqual(new Date(2026, 2, 1));
  }
  // Noting the device's own time takes back the correction, which would otherwise reach the tests
  // that follow.
  noteCloudTime(new Date().toUTCString());
});

test('a chart of the day shows the hours of the shop, on the clock that the person reads', () => {
  provideClock({ is24Hour: () => true });
  expect([formatHourBucketText('2026-03-02', 0), formatHourBucketText('2026-03-02', 12)]).toEqual(['09', '21']);
  // Hours are held between 0 and 23, so 25 counts as 23:00 UTC, which is 08:00 in Tokyo.
  expect(formatHourBucketText('2026-03-02', 25)).toBe('08');
  provideClock({ is24Hour: () => false });
  // Without a day 1970-01-01 stands in. 15:00 UTC is hour 0 in Tokyo, which a 12-hour clock writes
  // as 12.
  expect([formatHourBucketText('', 3), formatHourBucketText('', 15)]).toEqual(['12pm', '12am']);
  provideClock(null);
});
