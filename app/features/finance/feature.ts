/*
 * Ties the finance screens of the business area to functions that import their views. Importing
 * this table loads none of those views by itself; a view's module is fetched when its function is
 * called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const finance = {
  screens: {
    business: {
      // The path stands as a literal inside its own function because bundlers find dynamic imports
      // by reading the source. A path put together from the screen's key at run time could not be
      // resolved that way.
      [Screens.FINANCIAL_ACCOUNT_MANAGER]: () => import('./accounts/FinancialAccountManagerView'),
      [Screens.FINANCIAL_ACCOUNT_DETAIL]: () => import('./accounts/FinancialAccountDetailView'),
      [Screens.FINANCIAL_ACCOUNT_SUMMARY]: () => import('./accounts/FinancialAccountSummaryView'),
      [Screens.FINANCIAL_MOVEMENT_DETAIL]: () => import('./accounts/FinancialMovementDetailView'),
      [Screens.DIZIZOV_CONNECTION]: () => import('./bank/DizizovConnectionView'),
      [Screens.DIZIZOV_ACTIVITY]: () => import('./bank/DizizovActivityView'),
      [Screens.DIZIZOV_TRANSACTION_DETAIL]: () => import('./bank/DizizovTransactionDetailView'),
      [Screens.DIZIZOV_RECONCILIATION]: () => import('./bank/DizizovReconciliationView'),
      [Screens.FINANCIAL_SUMMARY]: () => import('./FinancialSummaryView'),
      [Screens.FINANCIAL_PAYOUT]: () => import('./payouts/FinancialPayoutView'),
      [Screens.FINANCIAL_PAYOUT_SETTLE]: () => import('./payouts/FinancialPayoutSettleView'),
      [Screens.FINANCIAL_PAYOUT_HISTORY]: () => import('./payouts/FinancialPayoutHistoryView'),
      [Screens.COMMISSION_MANAGE_MEMBER]: () => import('./commissions/ComissionManageMemberView'),
      [Screens.COMMISSION_MANAGE_CONFIGURATION]: () => import('./commissions/CommissionManageConfigurationView'),
      [Screens.COMMISSION_MANAGE_CONFIGURATION_DETAIL]: () =>
        import('./commissions/CommissionManageConfigurationDetailView'),
    },
  },
};
