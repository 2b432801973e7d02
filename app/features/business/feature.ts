/*
 * Maps two screen names to functions that import their views when called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const business = {
  screens: {
    business: {
      [Screens.REVENUE_CENTER_MANAGER]: () => import('./RevenueCenterManagerView'),
      [Screens.REVENUE_CENTER_DETAIL]: () => import('./RevenueCenterDetailView'),
    },
  },
};
