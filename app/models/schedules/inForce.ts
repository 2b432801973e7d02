import { twoDigits } from '@/foundation/format/clock';
import { startOfDay } from '@/foundation/format/dates';
import { readDay } from '@/foundation/format/readDate';

/** When a menu, a discount or a special price holds. What is left out limits nothing. */
interface Validity {
  startedAt?: Date | string | null;
  endedAt?: Date | string | null;
  /** Weekdays as a bit mask. */
  days?: number | null;
  dayStartHour?: string | null;
  dayEndHour?: string | null;
}

/** Whether its hours have come. The last day counts whole; hours that end before they begin run past midnight. */
export function isInForce({ startedAt, endedAt, days, dayStartHour: start, dayEndHour }: Validity, now: Date): boolean {
  const hour = `${twoDigits(now.getHours())}:${twoDigits(now.getMinutes())}`;
  // So people write the end of the day.
  const end = dayEndHour === '23:59' ? '24:00' : dayEndHour;
  const isOvernight = !!start && !!end && end <= start;
  // What began yesterday evening belongs to yesterday.
  const day = startOfDay(now, isOvernight && hour < end ? -1 : 0);
  const [first, last] = [readDay(startedAt), readDay(endedAt)];
  if ((first && day < first) || (last && day > last)) return false;
  if (days && !(days & (1 << day.getDay()))) return false;
  if (isOvernight) return hour >= start || hour < end;
  return (!start || hour >= start) && (!end || hour < end);
}
