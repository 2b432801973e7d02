/**
 * Paths for schedules and their adjustments, for three kinds of owner: a user, a business, or a
 * professional within a business. The professional versions need both :businessId and
 * :professionalUserId. Adjustments are siblings of schedules, so the parent goes in the query:
 * adjustment 9 of schedule 5 for professional 3 in business 7 is
 * v1/businesses/7/users/3/schedule-adjustments/9?scheduleId=5. Create and retrieve share the
 * collection template, and adjustment update and delete share the single-item one, leaving the
 * HTTP method to separate them. Changing a shared path therefore means changing each key that
 * repeats it.
 */
export const url = {
  SCHEDULE_USER_CREATE: 'v1/users/:userId/schedules',
  SCHEDULE_BUSINESS_CREATE: 'v1/businesses/:businessId/schedules',
  SCHEDULE_BUSINESS_PROFESSIONAL_CREATE: 'v1/businesses/:businessId/users/:professionalUserId/schedules',
  SCHEDULE_USER_ADJUSTMENT_CREATE: 'v1/users/:userId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_ADJUSTMENT_CREATE: 'v1/businesses/:businessId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_ADJUSTMENT_CREATE:
    'v1/businesses/:businessId/users/:professionalUserId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_USER_DELETE: 'v1/users/:userId/schedules/:scheduleId',
  SCHEDULE_BUSINESS_DELETE: 'v1/businesses/:businessId/schedules/:scheduleId',
  SCHEDULE_USER_ADJUSTMENT_DELETE: 'v1/users/:userId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_ADJUSTMENT_DELETE:
    'v1/businesses/:businessId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_ADJUSTMENT_DELETE:
    'v1/businesses/:businessId/users/:professionalUserId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  SCHEDULE_USER_RETRIEVE: 'v1/users/:userId/schedules',
  SCHEDULE_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/schedules',
  SCHEDULE_BUSINESS_PROFESSIONAL_RETRIEVE: 'v1/businesses/:businessId/users/:professionalUserId/schedules',
  SCHEDULE_USER_ADJUSTMENT_RETRIEVE: 'v1/users/:userId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_ADJUSTMENT_RETRIEVE: 'v1/businesses/:businessId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_ADJUSTMENT_RETRIEVE:
    'v1/businesses/:businessId/users/:professionalUserId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_USER_UPDATE: 'v1/users/:userId/schedules/:scheduleId',
  SCHEDULE_BUSINESS_UPDATE: 'v1/businesses/:businessId/schedules/:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_UPDATE: 'v1/businesses/:businessId/users/:professionalUserId/schedules/:scheduleId',
  SCHEDULE_USER_ADJUSTMENT_UPDATE: 'v1/users/:userId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_ADJUSTMENT_UPDATE:
    'v1/businesses/:businessId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_ADJUSTMENT_UPDATE:
    'v1/businesses/:businessId/users/:professionalUserId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
} as const;
