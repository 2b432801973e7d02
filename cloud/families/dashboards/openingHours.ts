import { dayIn } from '@/foundation/format/clock';
import { ScheduleAdjustmentType } from '@/models/schedules/ScheduleAdjustment';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { timeZoneOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { hoursOn, isDuring, weekdayOf } from '../team/hours';

/** A member's own hours in the business, else those of the business, with the clocks by which they are meant. */
export function hoursOf(records: Records, owner: OwnerPath, userId: number): Row | null {
  const schedules = records.list('schedules', owner);
  const hours = schedules.find(one => one.userId === userId) ?? schedules.find(one => !one.userId);
  return hours ? { ...hours, timezone: hours.timezone ?? timeZoneOf(records, owner) } : null;
}

/**
 * The days that differ for a member of the business, or for the business itself. Its closed days hold for everybody. A
 * member who keeps no hours of her own has her exceptions to those of the business.
 */
export function exceptionsOf(records: Records, owner: OwnerPath, userId: number | null): Row[] {
  const schedules = records.list('schedules', owner);
  const ofSchedule = (whose: number | null) => {
    const schedule = schedules.find(one => (one.userId ?? null) === whose);
    if (!schedule) return [];
    const rows = records.list('schedule-adjustments', owner, { scheduleId: schedule.id });
    return rows.map(row => ({ ...row, userId: row.userId ?? whose }));
  };
  const ofBusiness = ofSchedule(null).filter(one => one.userId === null || one.userId === userId);
  if (userId === null || !schedules.some(one => one.userId === userId)) return ofBusiness;
  // Longer hours of the business are not hers.
  const isClosed = ({ type }: Row) => type === ScheduleAdjustmentType.UNAVAILABLE;
  return [...ofSchedule(userId), ...ofBusiness.filter(isClosed)];
}

/**
 * The hours of today, or those of yesterday while they last, and whether the moment is within them. Whoever keeps none is
 * neither at work nor away.
 */
export function todayOf(records: Records, owner: OwnerPath, userId: number, now = new Date()) {
  const schedule = hoursOf(records, owner, userId);
  const worksOn = (day: string) => !!schedule?.[`${day}Start`] && !!schedule[`${day}End`];
  const workingDays = WEEK_DAYS.filter(worksOn);
  if (!schedule || !workingDays.length) return { status: 'unknown', start: null, end: null, workingDays };
  const place = schedule.timezone;
  const today = dayIn(place, now);
  const [yesterdays, todays] = [today - 1, today].map(day => {
    const name = weekdayOf(day);
    const [start, end] = [schedule[`${name}Start`], schedule[`${name}End`]];
    return worksOn(name) ? hoursOn(place, day, { start, end }) : null;
  });
  const hours = yesterdays && isDuring(yesterdays, now) ? yesterdays : todays;
  const status = hours && isDuring(hours, now) ? 'available' : 'unavailable';
  return { status, start: hours?.start.toISOString() ?? null, end: hours?.end.toISOString() ?? null, workingDays };
}
