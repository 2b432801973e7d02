/**
 * Paths for calendars, transaction figures and the home screens, seen from a user, a business or a
 * user within a business. Transaction summaries and breakdowns come in two shapes, one bounded by
 * dateFrom and dateTo and one selected by segment. Most home paths end in ?:query, where one
 * placeholder stands for the whole query string, so its value must already be joined as name=value
 * pairs; the two sales paths have no query. The public calendar is addressed by businessCode and
 * userCode instead of ids. Some keys containing BUSINESS_USER, such as the transaction summaries,
 * take no :userId.
 */
export const url = {
  USER_CALENDARS: 'v1/users/:userId/calendars',
  USER_CALENDAR: 'v1/users/:userId/calendars/:calendarId',
  USER_CALENDAR_EVENTS: 'v1/users/:userId/calendar-events',
  BUSINESS_USER_CALENDAR_BUSINESS: 'v1/businesses/:businessId/users/:userId/calendar-view/business',
  BUSINESS_USER_TRANSACTIONS_SUMMARY:
    'v1/businesses/:businessId/transactions/summary?dateFrom=:dateFrom&dateTo=:dateTo',
  BUSINESS_USER_TRANSACTIONS_SUMMARY_SEGMENT: 'v1/businesses/:businessId/transactions/summary-segment?segment=:segment',
  BUSINESS_USER_TRANSACTIONS_PROFESSIONAL: 'v1/businesses/:businessId/transactions/earnings?segment=:segment',
  PAYMENT_BUSINESS_TRANSACTIONS_BREAKDOWN_RETRIEVE:
    'v1/businesses/:businessId/transactions/breakdown?dateFrom=:dateFrom&dateTo=:dateTo',
  PAYMENT_BUSINESS_TRANSACTIONS_BREAKDOWN_SEGMENT_RETRIEVE:
    'v1/businesses/:businessId/transactions/breakdown-segment?segment=:segment',
  PAYMENT_BUSINESS_PAYOUT_PROFESSIONAL_DETAILS:
    'v1/businesses/:businessId/users/:professionalUserId/payment-payout-professional-details?dateFrom=:dateFrom&dateTo=:dateTo',
  PAYMENT_BUSINESS_TRANSACTIONS_PROFESSIONAL_EXTENDED:
    'v1/businesses/:businessId/users/:professionalUserId/transactions/professional-extended?dateFrom=:dateFrom&dateTo=:dateTo',
  BUSINESS_USER_CALENDAR_PROFESSIONAL: 'v1/businesses/:businessId/users/:userId/calendar-view',
  USER_CALENDAR_PROFESSIONAL: 'v1/users/:userId/calendar-view',
  BUSINESS_USER_CALENDAR_PROFESSIONAL_PUBLIC: 'v1/public/businesses/:businessCode/users/:userCode/calendar-view',
  USER_BUSINESS_HOME_CALENDAR_SUMMARY: 'v1/businesses/:businessId/users/:userId/home/calendar-summary?:query',
  USER_HOME_CALENDAR_SUMMARY: 'v1/users/:userId/home/calendar-summary?:query',
  USER_BUSINESS_HOME_PROFESSIONAL: 'v1/businesses/:businessId/users/:userId/home/professional?:query',
  USER_HOME_PROFESSIONAL: 'v1/users/:userId/home/professional?:query',
  USER_BUSINESS_HOME_DASHBOARD: 'v1/businesses/:businessId/users/:userId/home/dashboard?:query',
  USER_HOME_DASHBOARD: 'v1/users/:userId/home/dashboard?:query',
  USER_BUSINESS_HOME_SALES: 'v1/businesses/:businessId/users/:userId/home/sales',
  USER_HOME_SALES: 'v1/users/:userId/home/sales',
  USER_TRANSACTIONS_PROFESSIONAL:
    'v1/users/:userId/transactions/earnings?segment=:segment&currentBusinessId=:currentBusinessId',
  PAYMENT_USER_TRANSACTIONS_BREAKDOWN_RETRIEVE:
    'v1/users/:userId/transactions/breakdown?dateFrom=:dateFrom&dateTo=:dateTo',
  PAYMENT_USER_TRANSACTIONS_BREAKDOWN_SEGMENT_RETRIEVE:
    'v1/users/:userId/transactions/breakdown-segment?segment=:segment',
  USER_CALENDAR_SYNC: 'v1/users/:userId/calendars/:calendarId/sync',
  USER_CALENDARS_VALIDATE: 'v1/users/:userId/calendars/validate',
} as const;
