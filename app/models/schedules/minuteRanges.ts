import { sameTimeIn } from '@/foundation/format/clock';
import { startOfDay } from '@/foundation/format/dates';
import { inShop, shownInShop, zoneOfShop } from '@/foundation/format/shopDays';
import type { Schedule } from './Schedule';
import { type ScheduleAdjustment, ScheduleAdjustmentType, ScheduleFrequency } from './ScheduleAdjustment';

/** Which minutes of a day somebody does not work, by the clocks of the shop: what the calendar shades. */

/** Minutes from midnight as the clock shows them; the end is not part of the range. */
export interface MinuteRange {
  start: number;
  end: number;
}
type MinuteRanges = readonly MinuteRange[];

/** The clock shows 24 hours even on the days that summer time makes an hour shorter or longer. */
export const DAY_END_MINUTE = 24 * 60;

// Ranges -------------------------------------------------------------------------------------------------------------

/** The part of the range that lies in the day; null when there is none. */
export const clampMinuteRange = (range: MinuteRange): MinuteRange | null => {
  const [start, end] = [Math.max(range.start, 0), Math.min(range.end, DAY_END_MINUTE)];
  return start < end ? { start, end } : null;
};

/** In order, with those that overlap or touch made one. */
export const joinRanges = (ranges: MinuteRanges): MinuteRange[] => {
  const joined: MinuteRange[] = [];
  for (const { start, end } of [...ranges].sort((one, other) => one.start - other.start)) {
    const last = joined.at(-1);
    if (last && start <= last.end) last.end = Math.max(last.end, end);
    else joined.push({ start, end });
  }
  return joined;
};

/** Those of one day. */
export const mergeMinuteRanges = (ranges: MinuteRanges) =>
  joinRanges(ranges.flatMap(range => clampMinuteRange(range) ?? []));

/** What is left of the ranges without the cuts. */
export const subtractMinuteRanges = (ranges: MinuteRanges, cuts: MinuteRanges): MinuteRanges =>
  cuts.reduce(
    (pieces, cut) =>
      pieces.flatMap(piece => {
        if (cut.end <= piece.start || piece.end <= cut.start) return piece;
        const sides = [
          { start: piece.start, end: cut.start },
          { start: cut.end, end: piece.end },
        ];
        return sides.filter(({ start, end }) => start < end);
      }),
    ranges,
  );

/** The rest of the day. */
export const complementMinuteRanges = (ranges: MinuteRanges) =>
  subtractMinuteRanges([{ start: 0, end: DAY_END_MINUTE }], ranges);

// Dates on the clock -------------------------------------------------------------------------------------------------

/** The minutes between two of these are what the clock moved, not what went by: 9 o'clock is always 540. */
const clockMinute = (date: Date) => Math.floor(date.getTime() / 60_000) - date.getTimezoneOffset();

/** The part of the time from `start` to `end` that falls on the day. */
export const clipRangeToDay = (start: Date, end: Date, day: Date) => {
  const midnight = Math.floor(clockMinute(day) / DAY_END_MINUTE) * DAY_END_MINUTE;
  return clampMinuteRange({ start: clockMinute(start) - midnight, end: clockMinute(end) - midnight });
};

// Adjustments --------------------------------------------------------------------------------------------------------

/** The last day of a month stands in for those that it lacks. */
const isDayOfMonth = (first: Date, day: Date) => {
  const daysInMonth = new Date(day.getFullYear(), day.getMonth() + 1, 0).getDate();
  return day.getDate() === Math.min(first.getDate(), daysInMonth);
};

const recursOn: Record<string, (first: Date, day: Date) => boolean> = {
  [ScheduleFrequency.WEEKLY]: (first, day) => day.getDay() === first.getDay(),
  [ScheduleFrequency.MONTHLY]: isDayOfMonth,
  [ScheduleFrequency.YEARLY]: (first, day) => day.getMonth() === first.getMonth() && isDayOfMonth(first, day),
};

/** When a repeated adjustment applies on the day, from and until the same hours of the clock as the first time. */
const recurringAdjustmentOnDay = (adjustment: ScheduleAdjustment, day: Date) => {
  const { startAt, endAt, finalizeAt, frequency } = adjustment;
  if (!startAt || !endAt || day < startOfDay(startAt) || (finalizeAt && day > finalizeAt)) return null;
  if (recursOn[frequency ?? '']?.(startAt, day) === false) return null;
  const at = (minute: number) => new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, minute);
  const first = startAt.getHours() * 60 + startAt.getMinutes();
  const start = at(first);
  const planned = at(first + clockMinute(endAt) - clockMinute(startAt));
  const end = finalizeAt && finalizeAt < planned ? finalizeAt : planned;
  return start < end ? { start, end } : null;
};

/** What runs past midnight is not carried into the next day, unless the adjustment is not repeated. */
export const adjustmentRangeOnDay = (adjustment: ScheduleAdjustment, day: Date) => {
  const [startAt, endAt, finalizeAt] = [adjustment.startAt, adjustment.endAt, adjustment.finalizeAt].map(inShop);
  if (!startAt || !endAt) return null;
  if (!adjustment.isRepeated()) return clipRangeToDay(startAt, endAt, day);
  const occurrence = recurringAdjustmentOnDay(adjustment.copyWith({ startAt, endAt, finalizeAt }), day);
  return occurrence && clipRangeToDay(occurrence.start, occurrence.end, day);
};

// Schedules ----------------------------------------------------------------------------------------------------------

const scheduleWindowForDay = (schedule: Schedule, day: Date) => {
  const hours = workOn(schedule, day);
  return hours && clipRangeToDay(hours.start, hours.end, day);
};

/** An end that is not after its start means midnight. */
const workOn = (schedule: Schedule, day: Date) => {
  const hours = schedule.getCurrentSchedule(day);
  return hours && (hours.end > hours.start ? hours : { start: hours.start, end: startOfDay(day, 1) });
};

/** Who keeps hours by other clocks than the shop may have parts of two working days on one of its days. */
const windowsOn = (schedule: Schedule, day: Date) => {
  const { timezone } = schedule;
  if (!timezone || timezone === zoneOfShop()) return scheduleWindowForDay(schedule, day) ?? [];
  const shown = (date: Date) => shownInShop(sameTimeIn(timezone, date));
  return [-1, 0, 1].flatMap(away => {
    const hours = workOn(schedule, startOfDay(day, away));
    return (hours && clipRangeToDay(shown(hours.start), shown(hours.end), day)) ?? [];
  });
};

/** Nothing is shaded for somebody without a saved schedule. Whoever is unavailable is not made available elsewhere. */
export const unavailableRangesForDay = (schedule: Schedule | null, date: Date): MinuteRanges => {
  if (schedule?.id == null) return [];
  const day = startOfDay(date);
  const adjusted = (type: ScheduleAdjustmentType) =>
    (schedule.scheduleAdjustments ?? [])
      .filter(adjustment => adjustment.type === type)
      .flatMap(adjustment => adjustmentRangeOnDay(adjustment, day) ?? []);
  const available = [windowsOn(schedule, day), adjusted(ScheduleAdjustmentType.AVAILABLE)].flat();
  const unavailable = adjusted(ScheduleAdjustmentType.UNAVAILABLE);
  return complementMinuteRanges(subtractMinuteRanges(mergeMinuteRanges(available), mergeMinuteRanges(unavailable)));
};
