/**
 * Path templates for a business's bank connection, account activity, transactions and
 * reconciliation, all rooted at one :businessId. Colon-prefixed names mark the values that vary,
 * and they must be matched exactly: activity and its sync take the account as :financialAccountId,
 * while the balance refresh takes it as :accountId. Activity also carries its date range and
 * paging in the query string. Confirm and reject address a single reconciliation link through
 * :linkId, whereas rescan hangs off the reconciliation path and needs no link.
 */
export const url = {
  DIZIZOV_BUSINESS_CONNECTION: 'v1/businesses/:businessId/bank-connection',
  DIZIZOV_BUSINESS_CONNECT_CONFLICT_CHECK: 'v1/businesses/:businessId/bank-connection/conflicts',
  DIZIZOV_BUSINESS_PRACTICE_LINK: 'v1/businesses/:businessId/bank-connection/practice',
  DIZIZOV_BUSINESS_SUMMARY: 'v1/businesses/:businessId/bank-summary?period=:period',
  DIZIZOV_BUSINESS_ACTIVITY:
    'v1/businesses/:businessId/bank-accounts/:financialAccountId/activity?dateFrom=:dateFrom&dateTo=:dateTo&page=:page&limit=:limit',
  DIZIZOV_BUSINESS_ACTIVITY_SYNC: 'v1/businesses/:businessId/bank-accounts/:financialAccountId/activity-sync',
  DIZIZOV_BUSINESS_BALANCE_REFRESH: 'v1/businesses/:businessId/bank-accounts/:accountId/balance-refresh',
  DIZIZOV_BUSINESS_TRANSACTION: 'v1/businesses/:businessId/bank-transactions/:transactionId',
  DIZIZOV_BUSINESS_TRANSACTION_EXPENSE_CANDIDATES:
    'v1/businesses/:businessId/bank-transactions/:transactionId/expense-candidates',
  DIZIZOV_BUSINESS_TRANSACTION_IGNORE: 'v1/businesses/:businessId/bank-transactions/:transactionId/ignore',
  DIZIZOV_BUSINESS_TRANSACTION_RECONCILE_EXPENSE:
    'v1/businesses/:businessId/bank-transactions/:transactionId/reconcile-expense',
  DIZIZOV_BUSINESS_RECONCILIATION: 'v1/businesses/:businessId/bank-reconciliation',
  DIZIZOV_BUSINESS_RECONCILIATION_RESCAN: 'v1/businesses/:businessId/bank-reconciliation/rescan',
  DIZIZOV_BUSINESS_RECONCILIATION_CONFIRM: 'v1/businesses/:businessId/bank-reconciliation/:linkId/confirm',
  DIZIZOV_BUSINESS_RECONCILIATION_REJECT: 'v1/businesses/:businessId/bank-reconciliation/:linkId/reject',
} as const;
