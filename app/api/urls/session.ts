/**
 * Sign-in, token, PIN and impersonation paths, mostly fixed strings without placeholders.
 * Withdrawing a request needs :key, and the two profile views need :userId.
 */
export const url = {
  IMPERSONATE_EXTERNAL: 'v1/auth/impersonate-external',
  EXTERNAL_LOGIN: 'v1/auth/external',
  AUTHORIZE: 'v1/auth/session',
  SERIAL_LOGIN: 'v1/auth/serial',
  TOKEN_REFRESH: 'v1/auth/refresh',
  IMPERSONATE: 'v1/auth/impersonate',
  EXTERNAL_TOKEN_CREATE: 'v1/auth/external-token',
  ACCESS_PIN: 'v1/auth/pin',
  OPERATION_PIN_LOGIN: 'v1/auth/operation-pin',
  REQUEST_WITHDRAW: 'v1/requests/:key',
  USER_EXTENDED: 'v1/users/:userId/profile/extended',
  USER_SUMMARY: 'v1/users/:userId/profile/summary',
} as const;
