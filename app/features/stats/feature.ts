/*
 * Ties three statistics screens of the business side to dynamic imports, so a view loads when its
 * function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const stats = {
  screens: {
    business: {
      [Screens.STATS_PROFESSIONAL]: () => import('./StatsProfessionalView'),
      [Screens.ORDER_ITEM_SUMMARY_LIST]: () => import('./OrderItemSummaryListView'),
      [Screens.ORDER_WASHES_SUMMARY_LIST]: () => import('./OrderWashesSummaryListView'),
    },
  },
};
