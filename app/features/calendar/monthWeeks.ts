import { startOfDay } from '@/foundation/format/dates';
import { getDatesInBoundary, weekDayOffset } from '@/foundation/format/periods';

/** The month so many after the present one, by its first day. */
export const getMonthStartFromOffset = (offset: number, now = new Date()) =>
  new Date(now.getFullYear(), now.getMonth() + offset, 1);

export const getMonthOffsetFromDate = (date: Date, now = new Date()) =>
  (date.getFullYear() - now.getFullYear()) * 12 + date.getMonth() - now.getMonth();

/** Whole weeks, from the one of the first day to that of the last. */
export function getMonthGridWeeks(date: Date, mondayFirst: boolean): Date[][] {
  const first = new Date(date.getFullYear(), date.getMonth(), 1);
  const last = new Date(date.getFullYear(), date.getMonth() + 1, 0);
  const days = getDatesInBoundary(
    startOfDay(first, -weekDayOffset(first, mondayFirst)),
    startOfDay(last, 6 - weekDayOffset(last, mondayFirst)),
  );
  return Array.from({ length: days.length / 7 }, (_, week) => days.slice(week * 7, week * 7 + 7));
}

export const CARD_PITCH = 47;
/** Above and below the entries of a day. */
const CELL_PADDING = 8;
const MORE_BUTTON = 44;

/** How many entries of a day its cell shows; the rest are behind the button that counts them. */
export function getMonthDayEventLayout(count: number, height: number) {
  const room = height - CELL_PADDING;
  const fitting = Math.floor(room / CARD_PITCH);
  if (fitting <= 0 || count <= fitting) return { visible: count, more: 0 };
  const visible = Math.max(1, Math.floor((room - MORE_BUTTON) / CARD_PITCH));
  return { visible, more: count - visible };
}
