/*
 * Turns named periods such as a week or a month into ranges of moments, and into the labels shown
 * for them. Calendar days are worked out first, from the day that it is in the shop; only then are
 * they stretched to the end of the last day and moved to the shop's time zone. Labels of ranges go
 * the reverse way, from moments back to days. Callers say whether weeks begin on Monday.
 */
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { textsOf } from '../texts/Localization';
import { stats } from '../texts/stats';
import { dayDifference, endOfDay, formatCompactDateRange, getPrettyDateSmallDayMonth, startOfDay } from './dates';
import { daysFromShop, daysInShop, todayInShop } from './shopDays';

const texts = textsOf(stats);

export interface DateRange {
  dateFrom: Date;
  dateTo: Date;
}

// Weeks ---------------------------------------------------------------------------------------------------------------

/** Days from the first day of the date's week to the date. */
export const weekDayOffset = (date: Date, mondayFirst: boolean) => (date.getDay() + (mondayFirst ? 6 : 0)) % 7;

export const getDateWeekBoundaries = (date: Date, mondayFirst: boolean) => {
  const startDate = startOfDay(date, -weekDayOffset(date, mondayFirst));
  return { startDate, endDate: endOfDay(startOfDay(startDate, 6)) };
};

/** Every day from the first to the last, both included. */
export const getDatesInBoundary = (first: Date, last: Date) =>
  startOfDay(first) > last
    ? []
    : Array.from({ length: (dayDifference(first, last) ?? 0) + 1 }, (_, day) => startOfDay(first, day));

// The periods of reports and summaries, in days of the shop ------------------------------------------------------------

type Segment = ScheduleSegment | string | null | undefined;

/** The first and the last day of a period that has a name. */
export const daysOfSegment = (segment: Segment, mondayFirst: boolean, today: Date): [Date, Date] => {
  const [year, month] = [today.getFullYear(), today.getMonth()];
  const week = getDateWeekBoundaries(today, mondayFirst).startDate;
  switch (segment) {
    case ScheduleSegment.WEEK:
      return [week, startOfDay(week, 6)];
    case ScheduleSegment.NEXT_WEEK:
      return [startOfDay(week, 7), startOfDay(week, 13)];
    // Day 0 is the last one of the month before.
    case ScheduleSegment.MONTH:
      // In December month + 1 is 12, which rolls over into January, and day 0 then gives 31
      // December.
      return [new Date(year, month, 1), new Date(year, month + 1, 0)];
    case ScheduleSegment.NEXT_MONTH:
      // Built from the first of the month, as 31 January moved on by a month would land in March.
      return [new Date(year, month + 1, 1), new Date(year, month + 2, 0)];
    case ScheduleSegment.YEAR:
      return [new Date(year, 0, 1), today];
    case ScheduleSegment.ALL:
      return [new Date(year - 100, month, today.getDate()), today];
    default:
      // Today, and also a segment that is missing or unknown.
      return [today, today];
  }
};

/**
 * The end of the day is taken before the shift to the shop. For a shop in Tokyo, 1 to 31 March
 * 2026 becomes 28 February 15:00 to 31 March 14:59:59.999 in UTC; taken afterwards, the end would
 * follow the midnight of the device.
 */
const wholeDays = (first: Date, last: Date): DateRange => {
  const { from, to } = daysInShop({ from: first, to: endOfDay(last) });
  return { dateFrom: from, dateTo: to };
};

export const getDateRangeForScheduleSegment = (segment: Segment, mondayFirst: boolean): DateRange =>
  wholeDays(...daysOfSegment(segment, mondayFirst, todayInShop()));

const lastMonths = (count: number): DateRange => {
  const today = todayInShop();
  const [year, month] = [today.getFullYear(), today.getMonth()];
  // First month of the current block, counted from 0: June is 5, and 5 - 5 % 3 = 3 is April.
  // Blocks line up with the year only if count divides 12.
  const end = month - (month % count);
  // In January the first month is negative, and Date goes back into the year before: -3 is
  // October.
  return wholeDays(new Date(year, end - count, 1), new Date(year, end, 0));
};

/** What people look at once a month is over. */
export const getLastMonth = () => lastMonths(1);
export const getLastQuarter = () => lastMonths(3);

interface SummaryParams {
  dateFromMs?: number | null;
  dateToMs?: number | null;
  scheduleSegment?: Segment;
}
/** The range a summary was opened for: two moments, a period, or just now. */
export const resolveSummaryDateRangeFromRouteParams = (
  params: SummaryParams | null | undefined,
  mondayFirst: boolean,
): DateRange => {
  const { dateFromMs, dateToMs, scheduleSegment } = params ?? {};
  // Compared with null because 0 is a valid moment. The two are used as they are, not widened to
  // whole days.
  if (dateFromMs != null && dateToMs != null) return { dateFrom: new Date(dateFromMs), dateTo: new Date(dateToMs) };
  return scheduleSegment
    ? getDateRangeForScheduleSegment(scheduleSegment, mondayFirst)
    : { dateFrom: new Date(), dateTo: new Date() };
};

/** Lists opened without a period start with this week. */
export const resolveListViewDateRangeFromRouteParams = (segment: Segment, mondayFirst: boolean) =>
  getDateRangeForScheduleSegment(segment || ScheduleSegment.WEEK, mondayFirst);

export const getPrettyScheduleSegment = (segment: Segment) => {
  switch (segment) {
    case ScheduleSegment.TODAY:
      return texts.stats_today;
    case ScheduleSegment.WEEK:
      return texts.stats_week;
    case ScheduleSegment.MONTH:
      return texts.stats_month;
    case ScheduleSegment.NEXT_WEEK:
      return texts.stats_next_week;
    case ScheduleSegment.NEXT_MONTH:
      return texts.stats_next_month;
    case ScheduleSegment.YEAR:
      return texts.stats_all;
    default:
      return texts.stats_volume;
  }
};

export const getPrettyScheduleSegmentDateRange = (segment: Segment, mondayFirst: boolean) => {
  const { dateFrom, dateTo } = getDateRangeForScheduleSegment(segment, mondayFirst);
  const { from, to } = daysFromShop({ from: dateFrom, to: dateTo });
  // A difference of 0 means a single day, shown as one date instead of a range.
  return dayDifference(from, to) ? formatCompactDateRange(from, to) : getPrettyDateSmallDayMonth(from);
};
