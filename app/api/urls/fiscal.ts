/**
 * VeriFactu status paths, one for a business and one for a user.
 */
export const url = {
  BUSINESS_VERIFACTU_STATUS: 'v1/businesses/:businessId/verifactu/status',
  USER_VERIFACTU_STATUS: 'v1/users/:userId/verifactu/status',
} as const;
