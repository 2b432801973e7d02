import { getDateFromDateAndString } from '@/foundation/format/dateFields';
import { isValidDate } from '@/foundation/format/readDate';
import { twinOf } from '../Model';
import { ScheduleAdjustment } from './ScheduleAdjustment';
import { WEEK_DAYS, WeeklyHours } from './WeeklyHours';

/** The weekly hours of a professional, a business, or a professional inside a business, who then has both ids. */
export class Schedule extends WeeklyHours {
  static override nested = { scheduleAdjustments: () => ScheduleAdjustment };

  /** Null until it is saved. */
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  /** The work shift that sets these hours. */
  shiftId: number | null = null; // assumed
  /** They come by a call of their own: null means not asked for yet. */
  scheduleAdjustments: ScheduleAdjustment[] | null = null;

  /** Hours that come from a shift are not edited here. */
  hasShift() {
    return this.shiftId !== null;
  }

  /** The working hours of that date, none on a day off. An end that is not after its start means midnight. */
  getCurrentSchedule(date: Date) {
    const day = WEEK_DAYS[(date.getDay() + 6) % 7];
    const start = getDateFromDateAndString(date, this[`${day}Start`]);
    const end = getDateFromDateAndString(date, this[`${day}End`]);
    return isValidDate(start) && isValidDate(end) ? { start, end } : null;
  }

  getSerialized() {
    return new ScheduleSerialized(JSON.stringify(this));
  }
}
export class ScheduleSerialized extends twinOf(() => Schedule) {}
