/** What the server names its refusals, in one table for the client and for every server that stands in for it. */
export const ErrorReferences = {
  ORDER_PAYMENT_LINK_EXISTS: 'order/payment_link_exists',
  INVOICE_PAYMENT_LINK_EXISTS: 'invoice/payment_link_exists',
  BANK_ACCOUNT_INVALID: 'bank_account/invalid',
  PAYMENT_DISPLAY_NOT_FOUND: 'payment/display_not_found',
  /** The device that was asked has moved no money. */
  PAYMENT_REMOTE_CANCELED: 'payment/remote_canceled',
  /** Its key has named another request before. */
  REQUEST_KEY_USED: 'request/key_used',
  GENERAL_REQUEST_UNATTENDED: 'general/request_unattended',
  GENERAL_SERVER_ERROR: 'general/server_error',
  GENERAL_NETWORK_ERROR: 'general/network_error',
  // The texts from here on are assumed, after the pattern of those above.
  ORDER_SERVICE_RUNNING: 'order/service_running',
  ORDER_SERVICE_OVERLAP_ERROR: 'order/service_overlap_error',
  ORDER_SERVICE_STATUS: 'order/service_status', // assumed
  ORDER_SERVICE_PRIORITY: 'order/service_priority',
  ORDER_SAME_USER_ERROR: 'order/same_user_error',
  /** Or it is there, and not for whoever asks. */
  NOT_FOUND: 'request/not_found',
  ORDER_NOT_EDITABLE: 'order/not_editable',
  ORDER_CANCELED: 'order/canceled',
  /** It was saved elsewhere since this device read it. */
  ORDER_CHANGED_MEANWHILE: 'order/changed_meanwhile',
  /** Chosen at a kiosk, and run out since. */
  ORDER_SOLD_OUT: 'order/sold_out',
  /** Somebody has paid for what would be taken off. */
  ORDER_LINES_PAID: 'order/lines_paid',
  /** A gift card or coupon that was bought with it. */
  GIFT_CARD_USED: 'platform_card/used', // assumed
  GIFT_CARD_BALANCE: 'platform_card/insufficient_balance',
  LOYALTY_POINTS: 'loyalty/points',
  /** What was paid before counts for the first bill, which is less. */
  ORDER_SPLIT_PAID: 'order/split_paid',
  ORDER_HAS_SUCCESSFUL_TRANSACTIONS: 'order/has_successful_transactions',
  ITEM_DISCOUNT_MAX_REACHED: 'item/discount_max_reached',
  /** The party has left its table. */
  TABLE_SESSION_CLOSED: 'table/session_closed',
  CUSTOMER_DUPLICATED: 'customer/duplicated',
  TERMINAL_NOT_FOUND: 'terminal/not_found',
  SCHEDULE_NOT_FOUND: 'schedule/not_found',
  PAYMENT_AUTHORIZATION_FAILED: 'payment/authorization_failed',
  PAYMENT_COMPLETION_FAILED: 'payment/completion_failed',
  PAYMENT_COLLECT_ORDER_REFUNDED: 'payment/collect_order_refunded',
  PAYMENT_REFUND_ORDER_NOT_COMPLETED: 'payment/refund_order_not_completed',
  PAYMENT_METHOD_MISSING_CVV: 'payment_method/missing_cvv',
  PAYMENT_METHOD_MISSING_CARD_DATA: 'payment_method/missing_card_data',
  PAYMENT_COLLECTOR_NOT_FOUND: 'payment_collector/not_found',
  PROCESSOR_TERMINAL_NOT_FOUND: 'processor_terminal/not_found',
  PROCESSOR_MERCHANT_STRIPE_ALREADY_EXIST: 'processor_merchant/stripe_already_exist',
  CASH_DISCOUNT_NOT_FOUND: 'cash_discount/not_found',
  CASH_COUNTED: 'cash_reconciliation/counted',
  USER_MISSING_LOCATION: 'user/missing_location',
  SUBSCRIPTION_SUBSCRIBER_NOT_FOUND: 'subscription_subscriber/not_found',
  SUBSCRIPTION_SUBSCRIBER_SUBSCRIBED: 'subscription_subscriber/subscribed',
  /** Nothing is due: somebody else has just taken the payment. */
  SUBSCRIPTION_SUBSCRIBER_PAID: 'subscription_subscriber/paid',
  GENERAL_RECORD_NOT_FOUND: 'general/record_not_found',
  GENERAL_RESOURCE_NOT_FOUND: 'general/resource_not_found',
  WEB_PRESENCE_NOT_FOUND: 'web_presence/not_found',
  BUSINESS_USER_ADMINISTRATOR: 'business_user/administrator',
  INVENTORY_NEGATIVE_STOCK_NOT_ALLOWED: 'inventory/negative_stock_not_allowed',
  AUTH_UNAUTHORIZED: 'auth/unauthorized',
  AUTH_EXPIRE: 'auth/expire',
  /** The person has no right to do that. */
  AUTH_FORBIDDEN: 'auth/forbidden',
  /** Nobody works at the device that asks. */
  AUTH_PIN_REQUIRED: 'auth/pin_required',
} as const;
export type ErrorReferences = (typeof ErrorReferences)[keyof typeof ErrorReferences];
