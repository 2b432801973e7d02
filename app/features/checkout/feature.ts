import { Screens } from '@/shell/navigation/Screens';

export const checkout = {
  screens: {
    business: {
      [Screens.SERVICE_PAYMENT_ACTION]: () => import('./ServicePaymentActionView/ServicePaymentActionView'),
    },
  },
};
