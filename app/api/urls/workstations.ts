export const url = {
  WORKSTATIONS_BUSINESS_RETRIEVE: 'v1/businesses/:businessId/workstations',
} as const;
