import { dayName, type WeekDay } from '@/features/schedules/ScheduleCopySelectorComponent';
import { shownHour } from '@/foundation/format/clock';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import type { Shift, ShiftEntry } from '@/models/team/Shift';

/** The hours of a shift on each day, Monday first; a fixed shift has one span a day at most. */
export const hoursOf = (shift: Shift, day: WeekDay): ShiftEntry[] => {
  if (shift.isRotating()) return shift.scheduleEntries?.[day] ?? [];
  const [start, end] = [shift[`${day}Start`], shift[`${day}End`]];
  return start && end ? [{ start, end }] : [];
};

/** Only days with hours are named. */
export const toEntries = (hours: (day: WeekDay) => ShiftEntry[]) =>
  Object.fromEntries(WEEK_DAYS.map(day => [day, hours(day)]).filter(([, entries]) => entries.length));

/** Each day keeps its first span. */
export const toFixed = (hours: (day: WeekDay) => ShiftEntry[]) =>
  Object.fromEntries(
    WEEK_DAYS.flatMap(day => [
      [`${day}Start`, hours(day)[0]?.start ?? null],
      [`${day}End`, hours(day)[0]?.end ?? null],
    ]),
  );

export const spellHours = ({ start, end }: ShiftEntry) => `${shownHour(start)} – ${shownHour(end)}`;

/** Days in a row with the same hours stand together: "Monday – Friday", "09:00 – 17:00". */
export function describeWeek(shift: Shift): { days: string; hours: string }[] {
  const lines: { from: WeekDay; to: WeekDay; hours: string }[] = [];
  let before = '';
  for (const day of WEEK_DAYS) {
    const hours = hoursOf(shift, day).map(spellHours).join(', ');
    if (hours && hours === before) lines[lines.length - 1].to = day;
    else if (hours) lines.push({ from: day, to: day, hours });
    before = hours;
  }
  return lines.map(({ from, to, hours }) => ({
    days: from === to ? dayName(from) : `${dayName(from)} – ${dayName(to)}`,
    hours,
  }));
}
