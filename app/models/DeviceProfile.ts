/*
 * Describes a device by its system, its make, the installed application and its last use; null
 * means not known.
 */
import { Model, type OneOf } from './Model';

export const DeviceProfileOs = {
  IOS: 'ios',
  ANDROID: 'android',
  WEB: 'web',
} as const;
export type DeviceProfileOs = OneOf<typeof DeviceProfileOs>;

/** A device on which a user or business works. */
export class DeviceProfile extends Model {
  /**
   * JSON has no dates, so the field that holds one is named here.
   */
  static override dates = ['lastAccess'];

  id: number | null = null;
  identifier: string | null = null;
  os: DeviceProfileOs | null = null;
  serialNumber: string | null = null;
  brand: string | null = null;
  model: string | null = null;
  appVersion: string | null = null;
  appBuild: string | null = null;
  lastAccess: Date | null = null;
}
