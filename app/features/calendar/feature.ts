import { Screens } from '@/shell/navigation/Screens';

export const calendar = {
  screens: {
    business: {
      [Screens.APPOINTMENT_SETTINGS]: () => import('./AppointmentSettingsView'),
      [Screens.CALENDAR]: () => import('./CalendarView/CalendarView'),
    },
  },
};
