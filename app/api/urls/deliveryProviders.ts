/**
 * Paths for listing external delivery providers and for connecting, deactivating and syncing Uber
 * Eats, each in a business and a user version. The owner id is the sole placeholder throughout, so
 * no provider or menu id travels in the URL. Sync and sync-push are separate endpoints despite
 * their close names.
 */
export const url = {
  EXTERNAL_PROVIDERS_BUSINESS: 'v1/businesses/:businessId/external-providers',
  EXTERNAL_PROVIDERS_USER: 'v1/users/:userId/external-providers',
  UBER_EATS_BUSINESS_AUTHORIZE_URL: 'v1/businesses/:businessId/uber-eats/authorize-url',
  UBER_EATS_USER_AUTHORIZE_URL: 'v1/users/:userId/uber-eats/authorize-url',
  UBER_EATS_BUSINESS_DEACTIVATE: 'v1/businesses/:businessId/uber-eats/deactivate',
  UBER_EATS_USER_DEACTIVATE: 'v1/users/:userId/uber-eats/deactivate',
  UBER_EATS_BUSINESS_MENU: 'v1/businesses/:businessId/uber-eats/menu',
  UBER_EATS_USER_MENU: 'v1/users/:userId/uber-eats/menu',
  UBER_EATS_BUSINESS_SYNC: 'v1/businesses/:businessId/uber-eats/sync',
  UBER_EATS_USER_SYNC: 'v1/users/:userId/uber-eats/sync',
  UBER_EATS_BUSINESS_SYNC_PUSH: 'v1/businesses/:businessId/uber-eats/sync-push',
  UBER_EATS_USER_SYNC_PUSH: 'v1/users/:userId/uber-eats/sync-push',
} as const;
