import { Resource } from '../business/Resource';
import { Item } from '../catalog/Item';
import { type Json, Model, type OneOf } from '../Model';

/** Who brought it: the platform, or the user or business themselves. */
export const MediaType = {
  SYSTEM: 'system',
  USER: 'user',
} as const;
export type MediaType = OneOf<typeof MediaType>;

/** A picture or video of the library from which ads are made. */
export class Media extends Model {
  static override nested = { resource: () => Resource, thumbnailResource: () => Resource, item: () => Item };
  static override dates = ['createdAt', 'updatedAt'];
  id: number | null = null;
  costTierId: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  /** The item that it shows. */
  itemId: number | null = null;
  item: Item | null = null;
  resourceId: number | null = null;
  resource: Resource | null = null;
  resourceUrl: string | null = null;
  thumbnailResourceId: number | null = null;
  thumbnailResource: Resource | null = null;
  thumbnailResourceUrl: string | null = null;
  partnerPath: string | null = null;
  type: MediaType | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;

  getPlaybackUrl() {
    return this.resourceUrl || this.resource?.url || null;
  }

  /** A video without a thumbnail has no picture. */
  getImageUrl() {
    const thumbnail = this.thumbnailResourceUrl || this.thumbnailResource?.url;
    return thumbnail || (this.isVideo() ? null : this.getPlaybackUrl());
  }

  getMimeType() {
    return this.resource?.mimeType ?? null;
  }

  isVideo() {
    const mimeType = this.getMimeType();
    return mimeType ? mimeType.startsWith('video/') : /^[^?]*\.(mp4|m4v)(\?|$)/i.test(this.getPlaybackUrl() ?? '');
  }

  /** A plain copy: media travel inside their ads. */
  getSerialized(): Json {
    return JSON.parse(JSON.stringify(this));
  }
}
