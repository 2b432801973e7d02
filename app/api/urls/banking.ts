export const url = {
  DIZIZOV_BUSINESS_TRANSACTION_RECONCILE_EXPENSE:
    'v1/businesses/:businessId/bank-transactions/:transactionId/reconcile-expense',
} as const;
