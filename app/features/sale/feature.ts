/*
 * Ties the business screens of sales to dynamic imports, so a view's module loads only when its
 * function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const sale = {
  screens: {
    business: {
      [Screens.ORDER_SALE]: () => import('./OrderSaleView/OrderSaleView'),
      [Screens.POS_SETTINGS]: () => import('./settings/PosSettingsView'),
      [Screens.ORDER_SEQUENCE_SETTINGS]: () => import('./settings/OrderSequenceSettingsView'),
    },
  },
};
