import { ConnectionManager } from '@/api/ConnectionManager';
import { type MediaAdEvent, MediaApi } from '@/api/media';
import { error } from '@/foundation/logs/errors';
import type { MediaAd, MediaAdTargetType } from '@/models/media/MediaAd';
import { AdBatch } from './AdBatch';

/** Whose ads, and for which screen. */
export interface RailScope {
  userId: number | null;
  businessId: number | null;
  targetType: MediaAdTargetType;
  deviceId: string | null;
}

const ROTATION_MS = 10_000;
const STALE_MS = 10 * 60_000;
/** One finger may be told twice, and a nervous one counts once. */
const TOUCH_MS = 1_000;

/** The ads of this device's screen, one after the other, and how often each was seen. */
export class MediaAdRailManager {
  private static instance: MediaAdRailManager | null = null;
  static getInstance() {
    MediaAdRailManager.instance ??= new MediaAdRailManager();
    return MediaAdRailManager.instance;
  }

  private readonly batch = new AdBatch();
  private mediaAds: MediaAd[] = [];
  private currentIndex = 0;
  private lastLoadTime = 0;
  private loading: Promise<void> | null = null;
  private isReloadOwed = false;
  private displayed: MediaAd | null = null;
  private touchedAt = 0;
  /** Null while no screen shows ads. */
  scope: RailScope | null = null;

  async initialize(
    userId: number | null,
    businessId: number | null,
    targetType: MediaAdTargetType,
    deviceId?: string | number | null,
  ) {
    const scope = { userId, businessId, targetType, deviceId: deviceId ? String(deviceId) : null };
    this.scope = scope;
    await this.loadMediaAds(true);
    void this.batch.checkAndSendBatch(scope);
  }

  /** One load at a time. What has changed since it began is asked for once more. */
  async loadMediaAds(isForced = false): Promise<void> {
    if (this.loading) {
      this.isReloadOwed ||= isForced;
      return this.loading;
    }
    this.loading = this.load();
    await this.loading;
  }

  private async load() {
    do {
      this.isReloadOwed = false;
      await this.fetch();
    } while (this.isReloadOwed);
    this.loading = null;
  }

  private async fetch() {
    const { scope } = this;
    if (!scope) return;
    const { userId, businessId, targetType, deviceId } = scope;
    try {
      const client = ConnectionManager.getInstance(MediaApi);
      const mediaAds = await client.retrieveMediaAdsRail(userId, businessId, targetType, deviceId);
      if (this.scope !== scope) return;
      this.mediaAds = mediaAds;
      this.currentIndex = 0;
      this.lastLoadTime = Date.now();
    } catch (failure) {
      error('MediaAdRailManager/loadMediaAds', failure);
    }
  }

  reloadAdsFromServer = () => this.loadMediaAds(true);

  /** Whether the server has said what there is to show. */
  isKnown = () => this.lastLoadTime > 0;
  getAdsCount = () => this.mediaAds.length;
  getRotationIntervalMs = () => ROTATION_MS;
  shouldReloadAds = () => Date.now() - this.lastLoadTime >= STALE_MS;
  /** The ad that comes next; nobody has seen it yet. */
  getUpcomingAd = (): MediaAd | null => this.mediaAds[this.currentIndex] ?? null;

  /** Hands out the next ad, which is seen from now on. */
  async confirmDisplayedAd(): Promise<MediaAd | null> {
    if (!this.scope) return null;
    if (!this.mediaAds.length && this.shouldReloadAds()) await this.loadMediaAds();
    const ad = this.getUpcomingAd();
    if (!ad) return null;
    const isLast = this.currentIndex === this.mediaAds.length - 1;
    this.currentIndex = isLast ? 0 : this.currentIndex + 1;
    // While the last one is on screen the next round arrives.
    if (isLast && this.mediaAds.length > 1 && this.shouldReloadAds()) void this.loadMediaAds();
    this.displayed = ad;
    void this.count('view');
    return ad;
  }

  /** Somebody has touched the ad that she sees. */
  noteTouch = () => {
    const now = Date.now();
    if (now - this.touchedAt < TOUCH_MS) return;
    this.touchedAt = now;
    void this.count('click');
  };

  private async count(type: MediaAdEvent['type']) {
    const { displayed, scope } = this;
    if (!scope || !displayed?.id) return;
    await this.batch.addToBatch({ mediaAdId: displayed.id, type });
    await this.batch.checkAndSendBatch(scope);
  }

  /** A screen shows no ads any more. Another one that has begun meanwhile goes on. */
  async release(scope: RailScope | null) {
    if (!scope) return;
    if (this.scope === scope) {
      this.scope = null;
      this.mediaAds = [];
      this.displayed = null;
      this.currentIndex = 0;
      this.lastLoadTime = 0;
    }
    await this.batch.forceSendBatch(scope);
  }
}
