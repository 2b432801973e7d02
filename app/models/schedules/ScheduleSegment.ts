import type { OneOf } from '../Model';

/** The periods that summaries and statistics are asked for. */
export const ScheduleSegment = {
  TODAY: 'today',
  WEEK: 'week',
  MONTH: 'month',
  NEXT_WEEK: 'next-week',
  NEXT_MONTH: 'next-month',
  YEAR: 'year',
  ALL: 'all', // assumed
} as const;
export type ScheduleSegment = OneOf<typeof ScheduleSegment>;
