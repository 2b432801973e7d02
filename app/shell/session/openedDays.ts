import { resolveSummaryDateRangeFromRouteParams } from '@/foundation/format/periods';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import type { Range } from '@/ui/controls/DateRange';
import { isInitialMonday } from './options';

/** With which days a page is opened: by name, or by their first and last moment. */
export interface OpenedWith {
  scheduleSegment?: ScheduleSegment | null;
  dateFromMs?: number;
  dateToMs?: number;
}

/** The days that a page begins with: without any given, those of the named period, else this week. */
export function openedDays(params?: OpenedWith, otherwise: ScheduleSegment = ScheduleSegment.WEEK): Range {
  const opened = { ...params, scheduleSegment: params?.scheduleSegment ?? otherwise };
  const { dateFrom, dateTo } = resolveSummaryDateRangeFromRouteParams(opened, isInitialMonday());
  return { from: dateFrom, to: dateTo };
}
