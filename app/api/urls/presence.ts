/**
 * Paths for web presences and their buttons, paired for user and business owners. A button is
 * addressed by its own id in the path and names its parent through webPresenceId in the query.
 * Updating and deleting a button share one template, as do creating and updating a name, so the
 * HTTP method decides the operation. The name paths carry no presence id, just the owner's.
 */
export const url = {
  PRESENCES_USERS_BUTTON_CREATE: 'v1/users/:userId/web-presence-buttons?webPresenceId=:webPresenceId',
  PRESENCES_BUSINESS_BUTTON_CREATE: 'v1/businesses/:businessId/web-presence-buttons?webPresenceId=:webPresenceId',
  PRESENCES_USERS_CREATE_NAME: 'v1/users/:userId/web-presences/name',
  PRESENCES_BUSINESS_CREATE_NAME: 'v1/businesses/:businessId/web-presences/name',
  PRESENCES_USERS_BUTTON_DELETE:
    'v1/users/:userId/web-presence-buttons/:webPresenceButtonId?webPresenceId=:webPresenceId',
  PRESENCES_BUSINESS_BUTTON_DELETE:
    'v1/businesses/:businessId/web-presence-buttons/:webPresenceButtonId?webPresenceId=:webPresenceId',
  PRESENCES_USERS_RETRIEVE: 'v1/users/:userId/web-presences',
  PRESENCES_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/web-presences',
  PRESENCES_USERS_UPDATE: 'v1/users/:userId/web-presences/:webPresenceId',
  PRESENCES_BUSINESS_UPDATE: 'v1/businesses/:businessId/web-presences/:webPresenceId',
  PRESENCES_USERS_BUTTON_UPDATE:
    'v1/users/:userId/web-presence-buttons/:webPresenceButtonId?webPresenceId=:webPresenceId',
  PRESENCES_BUSINESS_BUTTON_UPDATE:
    'v1/businesses/:businessId/web-presence-buttons/:webPresenceButtonId?webPresenceId=:webPresenceId',
  PRESENCES_USERS_UPDATE_NAME: 'v1/users/:userId/web-presences/name',
  PRESENCES_BUSINESS_UPDATE_NAME: 'v1/businesses/:businessId/web-presences/name',
} as const;
