/*
 * Maps each refund screen's key to a function that imports its view, so that reading this map does
 * not in itself load any of the views.
 */
import { Screens } from '@/shell/navigation/Screens';

export const refunds = {
  screens: {
    business: {
      [Screens.REFUND_SELECT_PRODUCTS]: () => import('./RefundSelectProductsView'),
      [Screens.REFUND_BY_ITEM]: () => import('./RefundByItemView'),
      [Screens.REFUND_METHOD]: () => import('./RefundMethodView'),
      [Screens.ORDER_REFUND_DETAIL]: () => import('./OrderRefundDetailView'),
      [Screens.ORDER_REFUND_TRAY]: () => import('./OrderRefundTrayView'),
      [Screens.UNREFERENCED_REFUND]: () => import('./UnreferencedRefundView'),
    },
  },
};
