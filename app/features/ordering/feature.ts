/*
 * Tells which views serve the ordering screens, in one table for customers and one for the kiosk.
 * The entries are functions around dynamic imports, so a view's module is requested when its
 * function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

/** How customers book, order and pay by themselves. */
export const ordering = {
  screens: {
    customer: {
      [Screens.CUSTOMER_ORDER_SALE]: () => import('./CustomerOrderSaleView'),
      [Screens.ORDER_SERVICE_ITEMS]: () => import('./OrderServiceItemsView'),
      [Screens.ORDER_REQUEST]: () => import('./OrderSummaryView'),
      [Screens.ORDER_CONFIRMATION]: () => import('./OrderConfirmationView'),
      [Screens.ORDER_SENDING]: () => import('./OrderSendingView'),
      [Screens.CUSTOMER_ADDRESS_DETAIL]: () => import('./CustomerAddressView'),
      [Screens.SUBSCRIPTION_ENROLL]: () => import('./SubscriptionEnrollView'),
      [Screens.SUBSCRIPTION_SUBSCRIBE]: () => import('./SubscriptionUserSubscribeView'),
      [Screens.SUBSCRIPTION_RECOVERY_REQUEST]: () => import('./SubscriptionRecoverySubscribeView'),
    },
    kiosk: {
      // Both tables load the same sale and sending views, so a change to either view reaches
      // customers and kiosk alike.
      [Screens.CUSTOMER_ORDER_SALE]: () => import('./CustomerOrderSaleView'),
      [Screens.ORDER_SENDING]: () => import('./OrderSendingView'),
      [Screens.CUSTOMER_KIOSK_CART]: () => import('./kiosk/CustomerKioskCartView'),
    },
  },
};
