import { MediaAdStatus } from '@/models/media/MediaAd';
import { WorkstationType } from '@/models/workstations/Workstation';
import type { Call } from '../../rest/call';
import type { Records, Row } from '../../rest/records';
import { tellDevice } from '../displays/devices';
import { shareStation } from '../workstations/live';

const DAY_MS = 24 * 60 * 60 * 1000;

const isReached = (count: unknown, most: number | null) => typeof most === 'number' && Number(count ?? 0) >= most;

/** What an ad does now, by its period and its limits, unless somebody has stopped it. */
export function statusOf({ status, startAt, endAt, views, clicks, maxViews, maxClicks }: Row): MediaAdStatus {
  if (status === MediaAdStatus.INACTIVE) return status;
  const now = Date.now();
  // The last day counts.
  const isOver = endAt && now >= Date.parse(endAt) + DAY_MS;
  if (isOver || isReached(views, maxViews) || isReached(clicks, maxClicks)) return MediaAdStatus.COMPLETED;
  return startAt && now < Date.parse(startAt) ? MediaAdStatus.PENDING : MediaAdStatus.ACTIVE;
}

/** With the record of its file, which says what it is. */
export const mediaOf = (records: Records, media: Row | null) =>
  media && { ...media, resource: records.get('resources', media.resourceId) };

export const adOf = (records: Records, ad: Row): Row => ({
  ...ad,
  status: statusOf(ad),
  media: mediaOf(records, records.get('medias', ad.mediaId)),
});

/** Screens that customers see fetch their ads anew. */
export function tellScreens(call: Call) {
  const { records, owner } = call;
  const adsChangedAt = new Date().toISOString();
  for (const kind of ['customer-displays', 'payment-devices'] as const)
    for (const device of records.list(kind, owner)) tellDevice(call, kind, device, { adsChangedAt });
  for (const station of records.list('workstations', owner, { type: WorkstationType.KIOSK_DISPLAY }))
    shareStation(records, { ...station, adsChangedAt });
}

const COUNTERS = { view: 'views', click: 'clicks' } as const;
export type Counted = keyof typeof COUNTERS;

/** Counts what has happened on a screen. Whatever ad is gone by then is counted nowhere. */
export function countEvents({ records, owner }: Call, events: readonly { mediaAdId?: unknown; type?: unknown }[]) {
  const ads = new Map<number, Row>();
  for (const { mediaAdId, type } of events) {
    const counter = COUNTERS[type as Counted];
    const id = Number(mediaAdId);
    const ad = ads.get(id) ?? records.getOwn(owner, 'media-ads', id);
    if (ad && counter) ads.set(id, { ...ad, [counter]: (ad[counter] ?? 0) + 1 });
  }
  for (const { id, views, clicks } of ads.values()) records.update(records.get('media-ads', id)!, { views, clicks });
}
