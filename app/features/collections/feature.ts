/*
 * Maps the four collections screens to dynamic imports, so a view's module is requested only when
 * its loader is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const collections = {
  screens: {
    business: {
      [Screens.CREDIT_PROFILE_DETAIL]: () => import('./CreditProfileDetailView'),
      [Screens.CREDIT_PROFILE_LIST]: () => import('./CreditProfileListView'),
      [Screens.PAYMENTS_TO_COLLECT]: () => import('./PaymentsToCollectView'),
      [Screens.UNINVOICED_ORDERS]: () => import('./UninvoicedOrdersView'),
    },
  },
};
