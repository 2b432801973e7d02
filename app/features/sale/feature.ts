import { Screens } from '@/shell/navigation/Screens';

export const sale = {
  screens: {
    business: {
      [Screens.ORDER_SALE]: () => import('./OrderSaleView/OrderSaleView'),
    },
  },
};
