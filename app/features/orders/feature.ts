import { Screens } from '@/shell/navigation/Screens';

export const orders = {
  screens: {
    business: {
      [Screens.ORDER_TRAY]: () => import('./OrderTrayListView'),
      [Screens.ORDER_LIST]: () => import('./OrderListView'),
      [Screens.ORDER_DETAIL]: () => import('./OrderDetailView/OrderDetailView'),
    },
  },
};
