/*
 * Maps the cash reconciliation screens to functions that import their views, so a view is asked
 * for only when its function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const cash = {
  screens: {
    business: {
      [Screens.CASH_RECONCILIATION_MANAGER]: () => import('./CashReconciliationManagerView'),
      [Screens.CASH_RECONCILIATION_DETAIL]: () => import('./CashReconciliationDetailView'),
      [Screens.CASH_RECONCILIATION_SUMMARY]: () => import('./CashReconciliationSummaryView'),
      [Screens.CASH_RECONCILIATION_SETTINGS]: () => import('./CashReconciliationSettingsView'),
    },
  },
};
