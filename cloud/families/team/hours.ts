import { momentIn } from '@/foundation/format/clock';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';

const MINUTE = 60_000;
const DAY = 1440 * MINUTE;

export interface Hours {
  start: Date;
  end: Date;
}

/** The first day of the count was a Thursday. */
export const weekdayOf = (day: number) => WEEK_DAYS[(day + 3) % 7];

/** From when to when "22:00" to "06:00" lasts that begins on this day: into the next one. */
export function hoursOn(timeZone: string, day: number, { start, end }: Record<'start' | 'end', string>): Hours {
  const at = (one: number, time: string) => {
    const [hours, minutes] = time.split(':').map(Number);
    return momentIn(timeZone, one * DAY + (hours * 60 + minutes) * MINUTE);
  };
  return { start: at(day, start), end: at(end > start ? day : day + 1, end) };
}

export const isDuring = ({ start, end }: Hours, moment: Date) => start <= moment && moment < end;
