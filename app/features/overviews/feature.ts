import { Screens } from '@/shell/navigation/Screens';

const order = () => import('./OrderDetailView/OrderDetailView');

/** Pages that show a customer or an order with everything that belongs to them. */
export const overviews = {
  screens: {
    customer: { [Screens.ORDER_DETAIL]: order },
    business: {
      [Screens.CUSTOMER_SUMMARY]: () => import('./CustomerSummaryView/CustomerSummaryView'),
      [Screens.ORDER_DETAIL]: order,
      [Screens.TABLE_SESSION_MANAGER]: () => import('./TableSessionManagerView/TableSessionManagerView'),
    },
  },
};
