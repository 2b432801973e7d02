/*
 * Ties the business screens of checkout to functions that import each only when called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const checkout = {
  screens: {
    business: {
      [Screens.ORDER_SPLIT]: () => import('./OrderSplitView/OrderSplitView'),
      [Screens.SERVICE_PAYMENT_ACTION]: () => import('./ServicePaymentActionView/ServicePaymentActionView'),
    },
  },
};
