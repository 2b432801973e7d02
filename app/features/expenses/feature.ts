/*
 * Ties the screens for expenses and suppliers to functions that import their views. A view is
 * asked for when its function is called, not when this map is read, so keep the imports inside the
 * arrows.
 */
import { Screens } from '@/shell/navigation/Screens';

export const expenses = {
  screens: {
    business: {
      [Screens.EXPENSE_DETAIL]: () => import('./ExpenseDetailView'),
      [Screens.EXPENSE_LIST]: () => import('./ExpenseListView'),
      [Screens.EXPENSE_PAYMENT]: () => import('./ExpensePaymentActionView'),
      [Screens.EXPENSE_SALE]: () => import('./ExpenseSaleView'),
      [Screens.EXPENSE_SEQUENCE_SETTINGS]: () => import('./ExpenseSequenceSettingsView'),
      [Screens.SUPPLIER_DETAIL]: () => import('./suppliers/SupplierDetailView'),
      [Screens.SUPPLIER_MANAGER]: () => import('./suppliers/SupplierManagerView'),
      [Screens.SUPPLIER_SUMMARY]: () => import('./suppliers/SupplierSummaryView'),
    },
  },
};
