/*
 * Records a device's registration for push messages: its token, its user, and the system and
 * environment it runs in.
 */
import { Model, type OneOf } from '../Model';

export const DeviceEnvironment = {
  DEVELOMENT: 'development',
  PRODUCTION: 'production',
} as const;
export type DeviceEnvironment = OneOf<typeof DeviceEnvironment>;

export const DeviceOs = {
  IOS: 'ios',
  ANDROID: 'android',
} as const;
export type DeviceOs = OneOf<typeof DeviceOs>;

export const DeviceStatus = {
  ACTIVE: 'active',
  INACTIVE: 'inactive',
} as const;
export type DeviceStatus = OneOf<typeof DeviceStatus>;

/** A device registered for push messages. */
export class Device extends Model {
  id: number | null = null;
  userId: number | null = null;
  token: string | null = null;
  environment: DeviceEnvironment | null = null;
  os: DeviceOs | null = null;
  status: DeviceStatus | null = null;
  /**
   * Stays a text, as the class lists no `dates`; convert it before comparing it with a `Date`.
   */
  createdAt: string | null = null;
}
