/**
 * Relative paths for a business's addresses and tax detail, keyed by :businessId.
 */
export const url = {
  BUSINESS_ADDRESSES: 'v1/businesses/:businessId/addresses',
  BUSINESS_TAX_DETAIL: 'v1/businesses/:businessId/tax-detail',
} as const;
