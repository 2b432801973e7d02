import { ScheduleDay } from '@/models/schedules/ScheduleDay';
import { getDayOfWeekByIndex } from './dates';
import { capitalize } from './names';

/** Sets of weekdays in one number, a bit for each day. Lists and names go from Monday to Sunday. */

const { SUNDAY, MONDAY, TUESDAY, WEDNESDAY, THURSDAY, FRIDAY, SATURDAY } = ScheduleDay;
const WEEK = [MONDAY, TUESDAY, WEDNESDAY, THURSDAY, FRIDAY, SATURDAY, SUNDAY];

/** Places in the week: 0 is Monday. */
export const indexesFromWeekdaysBitwise = (mask: number) => WEEK.flatMap((day, index) => (mask & day ? [index] : []));

export const daysBitwiseIndexesFromWeek = (indexes: readonly number[]) =>
  indexes.reduce((mask, index) => mask | (WEEK[index] ?? 0), 0);

export const nameFromWeekdaysBitwise = (mask: number) =>
  indexesFromWeekdaysBitwise(mask).map(index => getDayOfWeekByIndex((index + 1) % 7));

/** One day as it stands alone, on a button or before a switch. */
export const titleOfWeekday = (day: number) => capitalize(nameFromWeekdaysBitwise(day)[0]);
