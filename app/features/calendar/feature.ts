import { Screens } from '@/shell/navigation/Screens';

export const calendar = {
  screens: {
    business: {
      [Screens.APPOINTMENT_SETTINGS]: () => import('./AppointmentSettingsView'),
      [Screens.CALENDAR_EVENT_CONVERT]: () => import('./outside/CalendarEventConvertView'),
      [Screens.CALENDAR_SYNC_DETAIL]: () => import('./outside/CalendarSyncDetailView'),
      [Screens.CALENDAR_SYNC_SETTINGS]: () => import('./outside/CalendarSyncSettingsView'),
      [Screens.CALENDAR]: () => import('./CalendarView/CalendarView'),
    },
  },
};
