/** The kinds of permission that screens ask for. */
export const Permissions = {
  CAMERA: 'camera',
  LOCATION: 'location',
  NOTIFICATIONS: 'notifications',
  STORAGE: 'storage',
  CALENDAR: 'calendar',
  BLUETOOTH: 'bluetooth',
} as const;
export type Permissions = (typeof Permissions)[keyof typeof Permissions];

/** `unavailable`: the device lacks the feature. `blocked`: only the system's settings can change it. */
export type PermissionAnswer = 'granted' | 'limited' | 'unavailable' | 'denied' | 'blocked';

export interface PermissionService {
  /** The platform's own names of what a kind needs here; none where everybody may. Notifications are not its matter. */
  needed(kind: Permissions): string[];
  check(name: string): Promise<PermissionAnswer>;
  /** Lets the system ask the person. */
  request(name: string): Promise<PermissionAnswer>;
}
