/*
 * Loads both notification screens on demand, with the same map for customers and businesses.
 */
import { Screens } from '@/shell/navigation/Screens';

const bell = {
  [Screens.NOTIFICATION_LIST]: () => import('./NotificationView'),
  [Screens.NOTIFICATION_SETTINGS]: () => import('./NotificationSettingsView'),
};

export const notifications = { screens: { customer: bell, business: bell } };
