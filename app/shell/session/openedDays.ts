import { resolveListViewDateRangeFromRouteParams } from '@/foundation/format/periods';
import type { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import type { Range } from '@/ui/controls/DateRange';
import { isInitialMonday } from './options';

/** With which days a page is opened: by name, or by their first and last moment. */
export interface OpenedWith {
  scheduleSegment?: ScheduleSegment | null;
  dateFromMs?: number;
  dateToMs?: number;
}

/** The days that a page begins with: without any given, those of the named period, else this week. */
export function openedDays(params?: OpenedWith, otherwise?: ScheduleSegment): Range {
  const { scheduleSegment = null, dateFromMs, dateToMs } = params ?? {};
  if (dateFromMs && dateToMs) return { from: new Date(dateFromMs), to: new Date(dateToMs) };
  const named = resolveListViewDateRangeFromRouteParams(scheduleSegment ?? otherwise, isInitialMonday());
  return { from: named.dateFrom, to: named.dateTo };
}
