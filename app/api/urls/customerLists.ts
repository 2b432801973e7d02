/**
 * Paths for credit profiles, customers, searches and statistics, scoped mostly to a user or a
 * business. A template holds no HTTP method, so several keys share one string: creating and
 * listing a user's credit profiles both use v1/users/:userId/credit-profiles, and retrieving and
 * updating one both append :creditProfileId. The caller's method is what tells them apart.
 * Business context for user statistics goes in the query, as ownerBusinessId for customers and
 * subscriptions but as currentBusinessId for operations, so the two names are not interchangeable.
 */
export const url = {
  CREDIT_PROFILE_USER_CREATE: 'v1/users/:userId/credit-profiles',
  CREDIT_PROFILE_BUSINESS_CREATE: 'v1/businesses/:businessId/credit-profiles',
  SEARCH_RECENT_CREATE: 'v1/users/:userId/search-recents',
  SEARCH_ADVANCED: 'v1/search',
  BUSINESS_STATS_CUSTOMERS: 'v1/businesses/:businessId/stats/customers',
  CUSTOMER_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/customers',
  BUSINESS_STATS_OPERATIONS:
    'v1/businesses/:businessId/stats/operations?segment=:segment&dateFrom=:dateFrom&dateTo=:dateTo',
  BUSINESS_PROFESSIONAL_STATS_OPERATIONS:
    'v1/businesses/:businessId/users/:professionalUserId/stats/operations?segment=:segment&dateFrom=:dateFrom&dateTo=:dateTo',
  BUSINESS_STATS_SUBSCRIPTIONS: 'v1/businesses/:businessId/stats/subscriptions',
  CREDIT_PROFILE_USER_RETRIEVE: 'v1/users/:userId/credit-profiles/:creditProfileId',
  CREDIT_PROFILE_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/credit-profiles/:creditProfileId',
  CREDIT_PROFILE_USER_LIST: 'v1/users/:userId/credit-profiles',
  CREDIT_PROFILE_BUSINESS_LIST: 'v1/businesses/:businessId/credit-profiles',
  USER_STATS_CUSTOMER: 'v1/users/:userId/stats/customer',
  CUSTOMER_RETRIEVE: 'v1/users/:userId/customers?ownerType=:ownerType',
  USER_EXPLORE_CUSTOMER: 'v1/users/:userId/explore-customer',
  SEARCH_RECENT_RETRIEVE: 'v1/users/:userId/search-recents',
  USER_STATS_CUSTOMERS: 'v1/users/:userId/stats/customers?ownerBusinessId=:ownerBusinessId',
  USER_STATS_OPERATIONS:
    'v1/users/:userId/stats/operations?segment=:segment&currentBusinessId=:currentBusinessId&dateFrom=:dateFrom&dateTo=:dateTo',
  USER_STATS_SUBSCRIPTIONS: 'v1/users/:userId/stats/subscriptions?ownerBusinessId=:ownerBusinessId',
  CREDIT_PROFILE_USER_UPDATE: 'v1/users/:userId/credit-profiles/:creditProfileId',
  CREDIT_PROFILE_BUSINESS_UPDATE: 'v1/businesses/:businessId/credit-profiles/:creditProfileId',
} as const;
