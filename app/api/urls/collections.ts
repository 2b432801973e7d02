/**
 * Paths for insights, immediate invoicing and uninvoiced work, with a user and a business version
 * of each. The owner id sits in the path, and the uninvoiced-customer pair alone adds a query
 * parameter, customerId, to narrow to one customer.
 */
export const url = {
  COLLECTIONS_BUSINESS_INSIGHTS: 'v1/businesses/:businessId/collections/insights',
  COLLECTIONS_USER_INSIGHTS: 'v1/users/:userId/collections/insights',
  COLLECTIONS_BUSINESS_INVOICE_NOW: 'v1/businesses/:businessId/collections/invoice-now',
  COLLECTIONS_USER_INVOICE_NOW: 'v1/users/:userId/collections/invoice-now',
  COLLECTIONS_BUSINESS_UNINVOICED: 'v1/businesses/:businessId/collections/uninvoiced',
  COLLECTIONS_USER_UNINVOICED: 'v1/users/:userId/collections/uninvoiced',
  COLLECTIONS_BUSINESS_UNINVOICED_CUSTOMER:
    'v1/businesses/:businessId/collections/uninvoiced-customer?customerId=:customerId',
  COLLECTIONS_USER_UNINVOICED_CUSTOMER: 'v1/users/:userId/collections/uninvoiced-customer?customerId=:customerId',
} as const;
