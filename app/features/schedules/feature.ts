/*
 * Ties the schedule screens to views that are imported only when asked for, with one map serving
 * both screen groups.
 */
import { Screens } from '@/shell/navigation/Screens';

/** Also before the business opens. */
const hours = {
  [Screens.SCHEDULE]: () => import('./ScheduleView'),
  [Screens.SCHEDULE_DETAIL]: () => import('./ScheduleDetailView'),
  [Screens.SCHEDULE_ADJUSTMENTS]: () => import('./ScheduleAdjustmentsView'),
  [Screens.SCHEDULE_ADJUSTMENTS_DETAIL]: () => import('./ScheduleAdjustmentDetailView'),
};

export const schedules = { screens: { business: hours, opening: hours } };
