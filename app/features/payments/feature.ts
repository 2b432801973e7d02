/*
 * Maps the business batch screens to loaders, so a view's module is imported when its loader is
 * called.
 */
import { Screens } from '@/shell/navigation/Screens';

const batch = () => import('./batches/BatchTrayListView');

export const payments = {
  screens: {
    business: {
      [Screens.BATCH_TRAY_LIST]: batch,
      [Screens.BATCH_TRAY_LIST_HISTORY]: batch,
      [Screens.BATCH_HISTORY_LIST]: () => import('./batches/BatchHistoryListView'),
    },
  },
};
