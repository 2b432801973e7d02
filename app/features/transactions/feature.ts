/*
 * Maps the transaction screens of the business area to functions that import their views, so this
 * module loads none of them before such a function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const transactions = {
  screens: {
    business: {
      [Screens.TRANSACTION_DETAIL]: () => import('./TransactionDetailView/TransactionDetailView'),
      [Screens.TRANSACTION_LIST]: () => import('./list/TransactionListView'),
      [Screens.TRANSACTION_LIST_TENDER]: () => import('./list/TransactionListTenderView'),
      [Screens.PAYMENT_BREAKDOWN_LIST]: () => import('./list/PaymentBreakdownListView'),
      [Screens.PROFESSIONAL_SUMMARY_LIST]: () => import('./list/ProfessionalSummaryListView'),
    },
  },
};
