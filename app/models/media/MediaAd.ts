import { Model, type OneOf, twinOf } from '../Model';
import { Media } from './Media';

export const MediaAdStatus = {
  PENDING: 'pending',
  ACTIVE: 'active',
  COMPLETED: 'completed',
  INACTIVE: 'inactive',
} as const;
export type MediaAdStatus = OneOf<typeof MediaAdStatus>;

/** How the screen is held for which the ad is made; a device plays those of its own. */
export const MediaAdTargetType = {
  LANDSCAPE: 'landscape',
  PORTRAIT: 'portrait',
} as const;
export type MediaAdTargetType = OneOf<typeof MediaAdTargetType>;

export const MediaAdDeviceType = {
  KIOSK_DISPLAY: 'kiosk-display',
  CUSTOMER_DISPLAY: 'customer-display',
  PAYMENT_DEVICE: 'payment-device',
  OPERATION_DISPLAY: 'operation-display',
} as const;
export type MediaAdDeviceType = OneOf<typeof MediaAdDeviceType>;

export interface MediaAdDevice {
  /** Of an operation display, the terminal's serial number. */
  id: string;
  type: MediaAdDeviceType;
  name: string;
}

/** A picture or video that plays on the devices that customers see. */
export class MediaAd extends Model {
  static override nested = { media: () => Media };
  static override dates = ['startAt', 'endAt', 'createdAt'];
  id: number | null = null;
  mediaId: number | null = null;
  media: Media | null = null;
  mediaTargetType: MediaAdTargetType | null = null;
  /** Plays only on the devices named; on all of the business otherwise. */
  filtered: boolean | null = null;
  deviceIds: MediaAdDevice[] | null = null;
  startAt: Date | null = null;
  endAt: Date | null = null;
  /** How often it was shown and touched, and how often it may be. */
  views: number | null = null;
  clicks: number | null = null;
  maxViews: number | null = null;
  maxClicks: number | null = null;
  status: MediaAdStatus | null = null;
  createdAt: Date | null = null;

  protected override normalize() {
    this.deviceIds = Array.isArray(this.deviceIds)
      ? this.deviceIds.filter(Boolean).map(({ id, type, name }) => ({ id: String(id), type, name: String(name ?? '') }))
      : null;
  }

  getSerialized() {
    return new MediaAdSerialized(JSON.stringify(this));
  }
}
export class MediaAdSerialized extends twinOf(() => MediaAd) {}
