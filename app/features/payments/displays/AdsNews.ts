import { EventManager, EventType } from '@/foundation/EventManager';

/** Somebody has changed the ads, or asks a screen to fetch them anew: its record says since when. */
export class AdsNews {
  /** Unknown before the first record; whatever plays by then is new. */
  private changedAt: unknown;
  private hasBegun = false;

  hear(changedAt: unknown) {
    const isNew = this.hasBegun && !!changedAt && changedAt !== this.changedAt;
    this.hasBegun = true;
    this.changedAt = changedAt ?? this.changedAt;
    if (isNew) EventManager.getInstance().dispatchEvent(EventType.MEDIA_AD_RAIL_CHANGED);
  }
}
