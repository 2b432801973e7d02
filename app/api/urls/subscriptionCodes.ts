/**
 * Paths for subscriptions seen from both sides, plus their shares and payment recoveries. Actions
 * under subscribers, such as pause and resume, and those under subscribed, such as cancel and
 * request-payment, all identify the record by :subscriptionSubscriberId, so the path segment
 * carries the difference in role. Shares belong to a subscriber passed in the query, except for
 * the confirm and subscribed paths, which take just the user. The requested and pending recovery
 * lists occupy the segment where a single recovery has its id. Updating and deleting a subscriber
 * share one template and differ by HTTP method.
 */
export const url = {
  SUBSCRIPTION_USER_SUBSCRIBEB_CANCEL: 'v1/users/:userId/subscribed/:subscriptionSubscriberId/cancel',
  SUBSCRIPTION_USER_RECOVERY_SUBSCRIPTION:
    'v1/users/:userId/subscription-recoveries/:subscriptionRecoveryId/subscription',
  SUBSCRIPTION_BUSINESS_RECOVERY_SUBSCRIPTION:
    'v1/businesses/:businessId/subscription-recoveries/:subscriptionRecoveryId/subscription',
  SUBSCRIPTION_USER_RECOVERY: 'v1/users/:userId/subscription-recoveries',
  SUBSCRIPTION_USER_RECOVERY_DECLINE: 'v1/users/:userId/subscription-recoveries/:subscriptionRecoveryId/decline',
  SUBSCRIPTION_BUSINESS_RECOVERY_DECLINE:
    'v1/businesses/:businessId/subscription-recoveries/:subscriptionRecoveryId/decline',
  SUBSCRIPTION_USER_SUBSCRIBER_DELETE: 'v1/users/:userId/subscribers/:subscriptionSubscriberId',
  SUBSCRIPTION_BUSINESS_SUBSCRIBER_DELETE: 'v1/businesses/:businessId/subscribers/:subscriptionSubscriberId',
  SUBSCRIPTION_USER_SUBSCRIBER_CODE: 'v1/users/:userId/subscribers/:subscriptionSubscriberId/code',
  SUBSCRIPTION_SHARE_GENERATE:
    'v1/users/:userId/subscription-shares/generate?subscriptionSubscriberId=:subscriptionSubscriberId',
  SUBSCRIPTION_USER_REQUEST_PAYMENT: 'v1/users/:userId/subscribed/:subscriptionSubscriberId/request-payment',
  SUBSCRIPTION_USER_RECOVERY_REQUESTED: 'v1/users/:userId/subscription-recoveries/requested',
  SUBSCRIPTION_USER_RECOVERY_PENDING: 'v1/users/:userId/subscription-recoveries/pending',
  SUBSCRIPTION_BUSINESS_RECOVERY_PENDING: 'v1/businesses/:businessId/subscription-recoveries/pending',
  SUBSCRIPTION_USER_RECOVERY_DETAIL: 'v1/users/:userId/subscription-recoveries/:subscriptionRecoveryId',
  SUBSCRIPTION_BUSINESS_RECOVERY_DETAIL: 'v1/businesses/:businessId/subscription-recoveries/:subscriptionRecoveryId',
  SUBSCRIPTION_SHARE_RETRIEVE:
    'v1/users/:userId/subscription-shares?subscriptionSubscriberId=:subscriptionSubscriberId',
  SUBSCRIPTION_SHARE_SUBSCRIBED: 'v1/users/:userId/subscription-shares/subscribed',
  SUBSCRIPTION_USER_SUBSCRIBE_PREVIEW: 'v1/users/:userId/subscriptions/:subscriptionId/subscribe-preview',
  SUBSCRIPTION_SHARE_CONFIRM: 'v1/users/:userId/subscription-shares/confirm',
  SUBSCRIPTION_SHARE_UPDATE:
    'v1/users/:userId/subscription-shares/:shareId?subscriptionSubscriberId=:subscriptionSubscriberId',
  SUBSCRIPTION_USER_SUBSCRIBER_UPDATE: 'v1/users/:userId/subscribers/:subscriptionSubscriberId',
  SUBSCRIPTION_BUSINESS_SUBSCRIBER_UPDATE: 'v1/businesses/:businessId/subscribers/:subscriptionSubscriberId',
  SUBSCRIPTION_USER_SUBSCRIBER_PAUSE: 'v1/users/:userId/subscribers/:subscriptionSubscriberId/pause',
  SUBSCRIPTION_BUSINESS_SUBSCRIBER_PAUSE: 'v1/businesses/:businessId/subscribers/:subscriptionSubscriberId/pause',
  SUBSCRIPTION_USER_SUBSCRIBER_RESUME: 'v1/users/:userId/subscribers/:subscriptionSubscriberId/resume',
  SUBSCRIPTION_BUSINESS_SUBSCRIBER_RESUME: 'v1/businesses/:businessId/subscribers/:subscriptionSubscriberId/resume',
  SUBSCRIPTION_USER_UPDATE_PAYMENT_METHOD: 'v1/users/:userId/subscribed/:subscriptionSubscriberId/payment-method',
} as const;
