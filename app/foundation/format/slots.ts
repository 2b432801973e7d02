import { DeveloperConstants } from '../DeveloperConstants';
import { dayDifference, endOfDay, startOfDay } from './dates';

/** The quarter hours in which appointments are booked. */

const { MINUTES_DIFFERENCE: SLOT } = DeveloperConstants;
const MINUTE = 60_000;

/** A start that is offered, as the booking screens list them for one day. */
interface Slot {
  date: Date;
}
type Slots = readonly Slot[] | null | undefined;

/**
 * The starts that the time from `start` to `end` occupies, at least one. Counted in elapsed time: the hour that comes
 * twice when summer time ends has eight quarters.
 */
export const retrieveSlotsFromDates = (start: Date, end: Date) => {
  const surplus = start.getMinutes() % 15;
  const first = surplus ? (Math.floor(start.getTime() / MINUTE) - surplus) * MINUTE : start.getTime();
  const count = Math.max(Math.ceil((end.getTime() - first) / SLOT), 1);
  return Array.from({ length: count }, (_, index) => new Date(first + index * SLOT));
};

/** Where a day without slots begins: today at the next quarter, any other day at midnight. */
export const getCurrentSelectedDate = (selected: Date) => {
  const next = new Date(Math.ceil(Date.now() / SLOT) * SLOT);
  if (dayDifference(selected, new Date())) return startOfDay(selected);
  return dayDifference(selected, next) ? endOfDay(selected) : next;
};

/** Until when a professional may add starts to the day. */
export const getMaxExtraDate = (slots: Slots, selected: Date) =>
  endOfDay(slots?.at(-1)?.date ?? getCurrentSelectedDate(selected));

/** The first start after those that are listed; null when the day has none left. */
export const getNextExtraDate = (slots: Slots, selected: Date) => {
  const last = slots?.at(-1)?.date;
  const next = last ? new Date(last.getTime() + SLOT) : getCurrentSelectedDate(selected);
  const isListed = slots?.some(({ date }) => date.getTime() === next.getTime());
  return next < getMaxExtraDate(slots, selected) && !isListed ? next : null;
};
