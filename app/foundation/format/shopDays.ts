import type { Range } from '@/ui/controls/DateRange';
import { cloudNow } from '../cloudTime';
import { session } from '../session';
import { getTimeZone, is24HourClock, sameTimeIn, shownIn, twoDigits, wholeDaysIn } from './clock';
import { formatCompactDateRange, startOfDay, startOfWork } from './dates';
import { type DateInput, toDate } from './readDate';

// Whoever is away looks at the days of her shop, whose clocks may show another time than those of her device. A period is
// the first and the last moment of such days. Only what shows or asks for days turns it into those of the device.

export const zoneOfShop = () => session().getBusiness()?.timezone ?? getTimeZone();

const change = (read: (zone: string, moment: Date) => Date) => (moment: Date) => {
  const zone = zoneOfShop();
  // What somebody is still typing is no moment yet.
  return zone === getTimeZone() || Number.isNaN(+moment) ? moment : read(zone, moment);
};

/** What the clocks of the shop show at a moment. */
export const shownInShop = change(shownIn);
/** The same of a moment in any form, for whoever writes down when something has happened. */
export const inShop = (value: DateInput) => {
  const moment = toDate(value);
  return moment && shownInShop(moment);
};
export const nowInShop = () => shownInShop(cloudNow());
/** The reverse: when they show it. */
export const momentInShop = change(sameTimeIn);

/** When the days that somebody has chosen here begin and end in the shop. */
export const daysInShop = ({ from, to }: Range): Range => ({ from: momentInShop(from), to: momentInShop(to) });

/** The reverse: days as they are chosen here, of moments in the shop. */
export const daysFromShop = ({ from, to }: Range): Range => ({ from: shownInShop(from), to: shownInShop(to) });

/** Some days of the shop, counted from the one that it is there: -1 is yesterday. */
export const shopDays = (first = 0, last = 0): Range => wholeDaysIn(zoneOfShop(), cloudNow(), first, last);

/** The day that it is in the shop, as days without a time are kept here. */
export const todayInShop = () => startOfDay(nowInShop());

/** The days of this month up to today. */
export const monthSoFar = () => shopDays(1 - todayInShop().getDate());

/** When work has begun in the shop: whoever is still there after midnight came the day before. */
export const startOfWorkInShop = () => momentInShop(startOfWork(nowInShop()));

/** The days of a period in words. */
export const formatShopDays = (period: Range) => {
  const { from, to } = daysFromShop(period);
  return formatCompactDateRange(from, to);
};

/** Label of an hour in a chart: the cloud counts in universal time, and the chart shows the day of the shop. */
export const formatHourBucketText = (dayText: string | null | undefined, hour: number) => {
  const day = (dayText ?? '').length >= 10 ? (dayText ?? '').slice(0, 10) : '1970-01-01';
  const bucket = Math.min(Math.max(Math.floor(hour) || 0, 0), 23);
  const hours = shownInShop(new Date(`${day}T${twoDigits(bucket)}:00Z`)).getHours();
  return is24HourClock() ? twoDigits(hours) : `${twoDigits(hours % 12 || 12)}${hours < 12 ? 'am' : 'pm'}`;
};
