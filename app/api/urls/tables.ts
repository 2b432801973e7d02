/**
 * Path templates for reading one table session or floor plan, under a user or a business.
 */
export const url = {
  TABLE_SESSION_USERS_GET: 'v1/users/:userId/table-sessions/:sessionId',
  TABLE_SESSION_BUSINESS_GET: 'v1/businesses/:businessId/table-sessions/:sessionId',
  FLOOR_PLANS_USERS_GET: 'v1/users/:userId/floor-plans/:id',
  FLOOR_PLANS_BUSINESS_GET: 'v1/businesses/:businessId/floor-plans/:id',
} as const;
