/*
 * Maps the loyalty screens of a business to functions that import their views when called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const loyalty = {
  screens: {
    business: {
      [Screens.LOYALTY_MANAGER]: () => import('./LoyaltyManagerView'),
      [Screens.LOYALTY_DETAIL]: () => import('./LoyaltyDetailView'),
      [Screens.LOYALTY_REWARD_DETAIL]: () => import('./LoyaltyRewardDetailView'),
    },
  },
};
