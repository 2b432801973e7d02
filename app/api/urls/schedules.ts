export const url = {
  SCHEDULE_USER_CREATE: 'v1/users/:userId/schedules',
  SCHEDULE_BUSINESS_CREATE: 'v1/businesses/:businessId/schedules',
  SCHEDULE_BUSINESS_PROFESSIONAL_CREATE: 'v1/businesses/:businessId/users/:professionalUserId/schedules',
  SCHEDULE_USER_ADJUSTMENT_CREATE: 'v1/users/:userId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_ADJUSTMENT_CREATE: 'v1/businesses/:businessId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_ADJUSTMENT_CREATE:
    'v1/businesses/:businessId/users/:professionalUserId/schedule-adjustments?scheduleId=:scheduleId',
  PRESENCES_USERS_BUTTON_CREATE: 'v1/users/:userId/web-presence-buttons?webPresenceId=:webPresenceId',
  PRESENCES_BUSINESS_BUTTON_CREATE: 'v1/businesses/:businessId/web-presence-buttons?webPresenceId=:webPresenceId',
  PRESENCES_USERS_CREATE_NAME: 'v1/users/:userId/web-presences/name',
  PRESENCES_BUSINESS_CREATE_NAME: 'v1/businesses/:businessId/web-presences/name',
  SCHEDULE_USER_DELETE: 'v1/users/:userId/schedules/:scheduleId',
  SCHEDULE_BUSINESS_DELETE: 'v1/businesses/:businessId/schedules/:scheduleId',
  SCHEDULE_USER_ADJUSTMENT_DELETE: 'v1/users/:userId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_ADJUSTMENT_DELETE:
    'v1/businesses/:businessId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_ADJUSTMENT_DELETE:
    'v1/businesses/:businessId/users/:professionalUserId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  PRESENCES_USERS_BUTTON_DELETE:
    'v1/users/:userId/web-presence-buttons/:webPresenceButtonId?webPresenceId=:webPresenceId',
  PRESENCES_BUSINESS_BUTTON_DELETE:
    'v1/businesses/:businessId/web-presence-buttons/:webPresenceButtonId?webPresenceId=:webPresenceId',
  SCHEDULE_USER_RETRIEVE: 'v1/users/:userId/schedules',
  SCHEDULE_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/schedules',
  SCHEDULE_BUSINESS_PROFESSIONAL_RETRIEVE: 'v1/businesses/:businessId/users/:professionalUserId/schedules',
  SCHEDULE_USER_ADJUSTMENT_RETRIEVE: 'v1/users/:userId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_ADJUSTMENT_RETRIEVE: 'v1/businesses/:businessId/schedule-adjustments?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_ADJUSTMENT_RETRIEVE:
    'v1/businesses/:businessId/users/:professionalUserId/schedule-adjustments?scheduleId=:scheduleId',
  PRESENCES_USERS_RETRIEVE: 'v1/users/:userId/web-presences',
  PRESENCES_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/web-presences',
  SCHEDULE_USER_UPDATE: 'v1/users/:userId/schedules/:scheduleId',
  SCHEDULE_BUSINESS_UPDATE: 'v1/businesses/:businessId/schedules/:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_UPDATE: 'v1/businesses/:businessId/users/:professionalUserId/schedules/:scheduleId',
  SCHEDULE_USER_ADJUSTMENT_UPDATE: 'v1/users/:userId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_ADJUSTMENT_UPDATE:
    'v1/businesses/:businessId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  SCHEDULE_BUSINESS_PROFESSIONAL_ADJUSTMENT_UPDATE:
    'v1/businesses/:businessId/users/:professionalUserId/schedule-adjustments/:scheduleAdjustmentId?scheduleId=:scheduleId',
  PRESENCES_USERS_UPDATE: 'v1/users/:userId/web-presences/:webPresenceId',
  PRESENCES_BUSINESS_UPDATE: 'v1/businesses/:businessId/web-presences/:webPresenceId',
  PRESENCES_USERS_BUTTON_UPDATE:
    'v1/users/:userId/web-presence-buttons/:webPresenceButtonId?webPresenceId=:webPresenceId',
  PRESENCES_BUSINESS_BUTTON_UPDATE:
    'v1/businesses/:businessId/web-presence-buttons/:webPresenceButtonId?webPresenceId=:webPresenceId',
  PRESENCES_USERS_UPDATE_NAME: 'v1/users/:userId/web-presences/name',
  PRESENCES_BUSINESS_UPDATE_NAME: 'v1/businesses/:businessId/web-presences/name',
} as const;
