import { aheadOfUtc } from '@/foundation/format/clock';
import { ScheduleAdjustmentType, ScheduleFrequency } from '@/models/schedules/ScheduleAdjustment';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import type { Slot } from './schedule';

type Fields = Record<string, any>;

const MINUTE = 60_000;
const QUARTER = 15;
const DAY = 24 * 60;

/** Minutes as the clocks of a place show them, counted through all days. The end is not part of the time. */
interface Span {
  start: number;
  end: number;
}

/** Reads the clocks of a time zone. Days without a change of the clocks need to look only twice. */
function clockIn(timeZone: string) {
  const known = new Map<number, number | null>();
  return (moment: number) => {
    const day = Math.floor(moment / (DAY * MINUTE));
    if (!known.has(day)) {
      const [first, last] = [day, day + 1].map(one => aheadOfUtc(new Date(one * DAY * MINUTE), timeZone));
      known.set(day, first === last ? first : null);
    }
    return Math.floor((moment + (known.get(day) ?? aheadOfUtc(new Date(moment), timeZone))) / MINUTE);
  };
}

const minutesOf = (time: string) => {
  const [hours, minutes] = time.split(':').map(Number);
  return hours * 60 + minutes;
};

/** An end that is not after its start means midnight. */
function weeklyHours(schedule: Fields, day: number): Span[] {
  const name = WEEK_DAYS[(new Date(day * DAY * MINUTE).getUTCDay() + 6) % 7];
  const [start, end] = [schedule[`${name}Start`], schedule[`${name}End`]];
  if (!start || !end) return [];
  const [from, to] = [minutesOf(start), minutesOf(end)];
  return [{ start: day * DAY + from, end: day * DAY + (to > from ? to : DAY) }];
}

/** The last day of a month stands in for those that it lacks. */
function isDayOfMonth(first: Date, date: Date) {
  const days = new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + 1, 0)).getUTCDate();
  return date.getUTCDate() === Math.min(first.getUTCDate(), days);
}

const recursOn: Record<string, (first: Date, date: Date) => boolean> = {
  [ScheduleFrequency.DAILY]: () => true,
  [ScheduleFrequency.WEEKLY]: (first, date) => first.getUTCDay() === date.getUTCDay(),
  [ScheduleFrequency.MONTHLY]: isDayOfMonth,
  [ScheduleFrequency.YEARLY]: (first, date) => first.getUTCMonth() === date.getUTCMonth() && isDayOfMonth(first, date),
};

/** When an exception holds on that day: at the same hours of the clock each time, and never past midnight. */
export function exceptionOn(
  { startAt, endAt, finalizeAt, frequency }: Fields,
  day: number,
  clock: (moment: number) => number,
) {
  const [start, end] = [clock(Date.parse(startAt)), clock(Date.parse(endAt))];
  const recurs = recursOn[frequency];
  if (!recurs) return { start, end };
  const first = Math.floor(start / DAY);
  if (day < first || !recurs(new Date(first * DAY * MINUTE), new Date(day * DAY * MINUTE))) return null;
  const again = start + (day - first) * DAY;
  const last = finalizeAt ? clock(Date.parse(finalizeAt)) : Number.POSITIVE_INFINITY;
  return { start: again, end: Math.min(again + end - start, (day + 1) * DAY, last) };
}

/**
 * The quarter hours in which somebody works. Hours and their exceptions are meant on the clocks of the schedule's place:
 * nine o'clock is another moment in summer than in winter.
 */
export function workingQuarters(schedule: Fields, exceptions: Fields[], { startAt, endAt }: Slot): Slot[] {
  const clock = clockIn(schedule.timezone);
  const hoursOfDay = new Map<number, { open: Span[]; closed: Span[] }>();
  const hoursOn = (day: number) => {
    const known = hoursOfDay.get(day);
    if (known) return known;
    const adjusted = (type: string) =>
      exceptions.filter(one => one.type === type).flatMap(one => exceptionOn(one, day, clock) ?? []);
    const hours = {
      open: [...weeklyHours(schedule, day), ...adjusted(ScheduleAdjustmentType.AVAILABLE)],
      closed: adjusted(ScheduleAdjustmentType.UNAVAILABLE),
    };
    hoursOfDay.set(day, hours);
    return hours;
  };

  const quarters: Slot[] = [];
  const length = QUARTER * MINUTE;
  for (let at = Math.ceil(startAt.getTime() / length) * length; at + length <= endAt.getTime() + 1; at += length) {
    const from = clock(at);
    const { open, closed } = hoursOn(Math.floor(from / DAY));
    const isOpen = open.some(({ start, end }) => start <= from && from + QUARTER <= end);
    if (isOpen && !closed.some(({ start, end }) => start < from + QUARTER && from < end))
      quarters.push({ startAt: new Date(at), endAt: new Date(at + length) });
  }
  return quarters;
}
