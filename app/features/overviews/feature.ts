import { Screens } from '@/shell/navigation/Screens';

/** Pages that show a customer or an order with everything that belongs to them. */
export const overviews = {
  screens: {
    business: {
      [Screens.CUSTOMER_SUMMARY]: () => import('./CustomerSummaryView/CustomerSummaryView'),
      [Screens.ORDER_DETAIL]: () => import('./OrderDetailView/OrderDetailView'),
      [Screens.TABLE_SESSION_MANAGER]: () => import('./TableSessionManagerView/TableSessionManagerView'),
    },
  },
};
