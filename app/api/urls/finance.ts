/**
 * Paths for a business's finance accounts, payouts and summary, all under the same finance prefix.
 * Months, closing and transactions hang off one :accountId. A single transaction is filled in
 * through :movementId, not a name matching its path segment.
 */
export const url = {
  FINANCE_ACCOUNT: 'v1/businesses/:businessId/finance/accounts/:accountId',
  FINANCE_ACCOUNT_CLOSE: 'v1/businesses/:businessId/finance/accounts/:accountId/close',
  FINANCE_ACCOUNT_MONTHS: 'v1/businesses/:businessId/finance/accounts/:accountId/months',
  FINANCE_ACCOUNT_TRANSACTION: 'v1/businesses/:businessId/finance/accounts/:accountId/transactions/:movementId',
  FINANCE_ACCOUNT_TRANSACTIONS: 'v1/businesses/:businessId/finance/accounts/:accountId/transactions',
  FINANCE_ACCOUNTS: 'v1/businesses/:businessId/finance/accounts',
  FINANCE_PAYOUT_HISTORY: 'v1/businesses/:businessId/finance/payouts/history',
  FINANCE_PAYOUT_OVERVIEW: 'v1/businesses/:businessId/finance/payouts/overview',
  FINANCE_PAYOUTS: 'v1/businesses/:businessId/finance/payouts',
  FINANCE_SUMMARY: 'v1/businesses/:businessId/finance/summary',
} as const;
