/**
 * Paths for saved payment methods, both the user's own and those of a customer. Customer paths
 * keep :userId in the path and add customerId in the query, so both ids are required. Create and
 * retrieve share a template, as do update and delete.
 */
export const url = {
  CUSTOMER_PAYMENT_METHOD_DELETE: 'v1/users/:userId/customer-payment-methods/:paymentMethodId?customerId=:customerId',
  CUSTOMER_PAYMENT_METHOD_RETRIEVE: 'v1/users/:userId/customer-payment-methods?customerId=:customerId',
  CUSTOMER_PAYMENT_METHOD_TERMINAL: 'v1/users/:userId/customer-terminals/save-card?customerId=:customerId',
  CUSTOMER_PAYMENT_METHOD_TERMINALS: 'v1/users/:userId/customer-terminals?customerId=:customerId',
  ORDER_CHECKOUT_CARD: 'v1/users/:userId/checkout-card',
  PAYMENT_METHOD_CREATE: 'v1/users/:userId/payment-methods',
  PAYMENT_METHOD_DELETE: 'v1/users/:userId/payment-methods/:paymentMethodId',
  PAYMENT_METHOD_RETRIEVE: 'v1/users/:userId/payment-methods',
  PAYMENT_METHOD_UPDATE: 'v1/users/:userId/payment-methods/:paymentMethodId',
} as const;
