import { getMonthOfDate, getShortMonthOfDate } from '@/foundation/format/dates';

const dateOf = (key: string) => {
  const [year, month] = key.split('-').map(Number);
  return new Date(year, month - 1, 1);
};

/** 2026-03 is "Mar" below a chart, and "March" in a sentence. */
export const monthLabel = (key: string) => getShortMonthOfDate(dateOf(key));
export const monthName = (key: string) => getMonthOfDate(dateOf(key));

/** Short enough for the edge of a chart: 18.4k. */
export const thousands = (value: number) =>
  Math.abs(value) < 1000 ? String(Math.round(value)) : `${Number((value / 1000).toFixed(1))}k`;
