/**
 * Paths for taking payment on an order, applying recovered transactions and reading or changing
 * tip, cost and cash discount settings. Each payment kind has its own pay- endpoint under the
 * order; keys that say ORDER_SERVICE still take :orderId there, whereas the tip takes :serviceId.
 * Card payment and card recovery also need terminalId in the query. Settings exist once per owner
 * kind, user or business.
 */
export const url = {
  ORDER_SERVICE_TIP: 'v1/users/:userId/services/:serviceId/tip',
  PAYMENTS_USER_TRANSACTION_APPLY_RECOVERED: 'v1/users/:userId/transactions/:transactionId/apply-recovered',
  PAYMENTS_BUSINESS_TRANSACTION_APPLY_RECOVERED:
    'v1/businesses/:businessId/transactions/:transactionId/apply-recovered',
  ORDER_SERVICE_CARD_PAYMENT_RECEIVE: 'v1/users/:userId/orders/:orderId/pay-card?terminalId=:terminalId',
  ORDER_SERVICE_CASH_PAYMENT_RECEIVE: 'v1/users/:userId/orders/:orderId/pay-cash',
  ORDER_SERVICE_CLIENT_CREDIT_PAYMENT_RECEIVE: 'v1/users/:userId/orders/:orderId/pay-client-credit',
  ORDER_SERVICE_GIFT_CARD_PAYMENT_RECEIVE: 'v1/users/:userId/orders/:orderId/pay-gift-card',
  ORDER_SERVICE_LOYALTY_CREDIT_PAYMENT_RECEIVE: 'v1/users/:userId/orders/:orderId/pay-loyalty-credit',
  ORDER_PAYMENT_CAPTURE: 'v1/users/:userId/orders/:orderId/pay-online',
  ORDER_SERVICE_CARD_PAYMENT_RECOVER_HISTORY: 'v1/users/:userId/orders/:orderId/recover-card?terminalId=:terminalId',
  ORDER_CASH_DISCOUNT_BUSINESS: 'v1/businesses/:businessId/cash-discount-settings',
  ORDER_CASH_DISCOUNT_USER: 'v1/users/:userId/cash-discount-settings',
  ORDER_COSTS_BUSINESS: 'v1/businesses/:businessId/cost-tier',
  ORDER_COSTS_USER: 'v1/users/:userId/cost-tier',
  ORDER_TIP_SETTING_BUSINESS: 'v1/businesses/:businessId/tip-settings',
  ORDER_TIP_SETTING_USER: 'v1/users/:userId/tip-settings',
} as const;
