/**
 * Path templates; the colon-led names mark where ids are filled in.
 */
export const url = {
  SUBSCRIPTION_USER_RETRIEVE: 'v1/users/:userId/subscriptions',
  SUBSCRIPTION_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/subscriptions',
} as const;
