import { Screens } from '@/shell/navigation/Screens';

export const calendar = {
  screens: {
    business: {
      [Screens.CALENDAR]: () => import('./CalendarView/CalendarView'),
    },
  },
};
