/**
 * Bank account paths for a business or user. Retrieve and update share one template, so the HTTP
 * method distinguishes them; Stripe updates use a subpath.
 */
export const url = {
  BUSINESS_BANK_ACCOUNT_RETRIEVE: 'v1/businesses/:businessId/bank-account',
  BUSINESS_BANK_ACCOUNT_STRIPE_UPDATE: 'v1/businesses/:businessId/bank-account/stripe',
  BUSINESS_BANK_ACCOUNT_UPDATE: 'v1/businesses/:businessId/bank-account',
  USER_BANK_ACCOUNT_RETRIEVE: 'v1/users/:userId/bank-account',
  USER_BANK_ACCOUNT_STRIPE_UPDATE: 'v1/users/:userId/bank-account/stripe',
  USER_BANK_ACCOUNT_UPDATE: 'v1/users/:userId/bank-account',
} as const;
