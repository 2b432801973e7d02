import { Screens } from '@/shell/navigation/Screens';

export const notifications = {
  screens: {
    business: {
      [Screens.NOTIFICATION_LIST]: () => import('./NotificationView'),
      [Screens.NOTIFICATION_SETTINGS]: () => import('./NotificationSettingsView'),
    },
  },
};
