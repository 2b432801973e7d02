import { aheadOfUtc, getTimeZone } from '@/foundation/format/clock';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import type { OwnerPath, Records, Row } from '../../rest/records';

const DAY = 86_400_000;

/** A member's own hours in the business, else those of the business. */
export function hoursOf(records: Records, owner: OwnerPath, userId: number): Row | null {
  const schedules = records.list('schedules', owner);
  return schedules.find(one => one.userId === userId) ?? schedules.find(one => !one.userId) ?? null;
}

/** The hours of today, and whether the moment is within them. Whoever keeps none is neither at work nor away. */
export function todayOf(records: Records, owner: OwnerPath, userId: number, now = new Date()) {
  const schedule = hoursOf(records, owner, userId);
  const worksOn = (day: string) => !!schedule?.[`${day}Start`] && !!schedule[`${day}End`];
  const workingDays = WEEK_DAYS.filter(worksOn);
  if (!schedule || !workingDays.length) return { status: 'unknown', start: null, end: null, workingDays };
  const ahead = aheadOfUtc(now, schedule.timezone ?? getTimeZone());
  const there = new Date(now.getTime() + ahead);
  const day = WEEK_DAYS[(there.getUTCDay() + 6) % 7];
  if (!worksOn(day)) return { status: 'unavailable', start: null, end: null, workingDays };
  const at = (time: string) => Date.parse(`${there.toISOString().slice(0, 10)}T${time}:00Z`) - ahead;
  const start = at(schedule[`${day}Start`]);
  const until = at(schedule[`${day}End`]);
  const end = until > start ? until : until + DAY;
  const status = now.getTime() >= start && now.getTime() < end ? 'available' : 'unavailable';
  return { status, start: new Date(start).toISOString(), end: new Date(end).toISOString(), workingDays };
}
