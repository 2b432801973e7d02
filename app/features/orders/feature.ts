import { fromBelow } from '@/shell/navigation/routes';
import { Screens } from '@/shell/navigation/Screens';

export const orders = {
  screens: {
    business: {
      [Screens.ORDER_TRAY]: () => import('./OrderTrayListView'),
      [Screens.ORDER_LIST]: () => import('./OrderListView'),
      [Screens.ORDER_MAP]: () => import('./OrderMapView/OrderMapView'),
    },
    /** A link may reach somebody who has never signed in. */
    everybody: {
      [Screens.ORDER_QUICK_LOOK]: fromBelow(() => import('./OrderQuickLookView')),
    },
  },
};
