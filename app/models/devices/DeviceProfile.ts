import type { ApplicationFocus } from '../accounts/ApplicationFocus';
import { Model, type OneOf } from '../Model';

export const DeviceProfileOs = {
  IOS: 'ios',
  ANDROID: 'android',
  WEB: 'web',
} as const;
export type DeviceProfileOs = OneOf<typeof DeviceProfileOs>;

/** A device on which a user or business works. */
export class DeviceProfile extends Model {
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
  /** The job that it does in the business, and what stands beside it there. */
  focus: ApplicationFocus | null = null;
  displayId: number | null = null;
  terminalId: number | null = null;
  printerName: string | null = null;

  private getBrandAndModel() {
    return [this.brand, this.model].filter(Boolean).join(' ').trim();
  }

  getNameLabel() {
    return this.getBrandAndModel() || this.getOsLabel() || `Device ${this.id ?? ''}`.trim();
  }

  getDisplayName() {
    return this.getBrandAndModel() && this.os ? `${this.getBrandAndModel()} (${this.os})` : this.getNameLabel();
  }

  getSerialOrIdentifierLabel() {
    return readLabel(this.serialNumber) || readLabel(this.identifier);
  }

  getOsLabel() {
    return (this.os ?? '').toUpperCase();
  }
}

/** What devices report in place of a number that they do not know. */
const PLACEHOLDERS = [
  ...['unknown', 'null', 'undefined', 'n/a', 'na', 'none', 'nil'],
  ...['-', '--', 'not available', 'unavailable'],
];

const readLabel = (text: string | null) => {
  const label = (text ?? '').trim();
  return PLACEHOLDERS.includes(label.toLowerCase()) ? '' : label;
};
