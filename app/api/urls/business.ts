export const url = {
  BUSINESS_TAX_DETAIL: 'v1/businesses/:businessId/tax-detail',
} as const;
