/**
 * Relative v1 paths for unregistering push devices and recovering passwords by key.
 */
export const url = {
  NOTIFICATION_DEVICE_UNREGISTER: 'v1/users/:userId/push-devices/unregister',
  USER_PASSWORD_RECOVERY: 'v1/public/password-recovery?key=:key',
} as const;
