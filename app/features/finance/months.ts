import { getMonthOfDate, getShortMonthOfDate } from '@/foundation/format/dates';

const dateOf = (key: string) => {
  const [year, month] = key.split('-').map(Number);
  return new Date(year, month - 1, 1);
};

/** 2026-03 is "Mar" below a chart, and "March" in a sentence. */
export const monthLabel = (key: string) => getShortMonthOfDate(dateOf(key));
export const monthName = (key: string) => getMonthOfDate(dateOf(key));
