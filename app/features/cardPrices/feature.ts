/*
 * Maps the two card price screens to views that are imported only when needed.
 */
import { Screens } from '@/shell/navigation/Screens';

export const cardPrices = {
  screens: {
    business: {
      [Screens.CASH_DISCOUNT_SETTINGS]: () => import('./CashDiscountConfigurationDetailsView'),
      [Screens.SURCHARGE_SETTINGS]: () => import('./SurchargeConfigurationDetailsView'),
    },
  },
};
