import { Screens } from '@/shell/navigation/Screens';

export const schedules = {
  screens: {
    business: {
      [Screens.SCHEDULE]: () => import('./ScheduleView'),
      [Screens.SCHEDULE_DETAIL]: () => import('./ScheduleDetailView'),
      [Screens.SCHEDULE_ADJUSTMENTS]: () => import('./ScheduleAdjustmentsView'),
      [Screens.SCHEDULE_ADJUSTMENTS_DETAIL]: () => import('./ScheduleAdjustmentDetailView'),
    },
  },
};
