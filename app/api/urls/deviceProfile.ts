/**
 * Device paths, of which the list alone is scoped to a business.
 */
export const url = {
  DEVICE_BUSINESS_LIST: 'v1/businesses/:businessId/devices',
  DEVICE_PROFILE_REGISTER: 'v1/devices/register',
  DEVICE_PROFILE_PREFERENCES: 'v1/devices/preferences',
} as const;
