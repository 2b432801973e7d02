/*
 * Takes in pictures and films, chooses the ads for a screen and counts their views and clicks. An
 * upload is read and reduced to a thumbnail first, and only then are its files and its record
 * stored together. Single events and batches end in the same counting function, and ads get the
 * same form in the rail as in the managed list. Changes to stored records run a follow-up step: a
 * removed media takes its files along, and a changed ad is announced to the screens.
 */
import { Media, MediaType } from '@/models/media/Media';
import { MediaAd, MediaAdStatus } from '@/models/media/MediaAd';
import { Refusal } from '../http';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { ownerFields, type Row } from '../rest/records';
import { type Answer, atDoor, byManager, byStaff } from '../rest/who';
import { adOf, type Counted, countEvents, mediaOf, statusOf, tellScreens } from './media/ads';
import { readShown, type Shown, stillOf, thumbnailOf } from './media/upload';

const addMedia: Answer = async call => {
  const { records, files, owner } = call;
  const shown = await readShown(call, { films: true });
  // A still sent along with the upload is preferred as the source of the thumbnail. Without one
  // the upload itself is used.
  const thumbnail = await thumbnailOf(stillOf(shown, call.body.still) ?? shown);
  const keep = (one: Shown) => files.write(owner, one.body, one);
  // The callback does not wait for anything, so the slow reading and scaling has to be finished
  // above. If there is no thumbnail, its two fields are left out of the record.
  return records.atomically(() => {
    const { id: resourceId, url: resourceUrl } = keep(shown);
    const small = thumbnail && keep(thumbnail);
    const media = records.insert('medias', owner, {
      ...ownerFields(owner),
      type: MediaType.USER,
      resourceId,
      resourceUrl,
      ...(small && { thumbnailResourceId: small.id, thumbnailResourceUrl: small.url }),
      createdAt: new Date().toISOString(),
    });
    return mediaOf(records, media);
  });
};

/** What the screen that asks has to show now. */
const rail: Answer = ({ records, owner, query }) => {
  const [deviceId, targetType] = [query.get('deviceId'), query.get('targetType')];
  // Without a targetType ads of every format fit. A filtered ad needs the asking device on its
  // list, and the ids are compared strictly as strings; a request without a deviceId therefore
  // gets unfiltered ads only.
  const isFor = ({ filtered, deviceIds, mediaTargetType }: Row) =>
    (!targetType || mediaTargetType === targetType) &&
    (!filtered || (deviceIds ?? []).some((one: { id: string }) => one.id === deviceId));
  // The status is worked out at the time of asking, since a period can begin or end without the
  // stored ad being touched.
  const ads = records.list('media-ads', owner).filter(ad => statusOf(ad) === MediaAdStatus.ACTIVE && isFor(ad));
  // Whoever has just made one sees it at once.
  return { mediaAds: ads.reverse().map(ad => adOf(records, ad)) };
};

/**
 * Builds the answer for one kind of event, so that views and clicks differ only in the type they
 * pass on. The ad comes from the path and is handed over as a batch of one.
 */
const countOne =
  (type: Counted): Answer =>
  call => {
    const { id: mediaAdId } = ownRecord(call, 'media-ads', call.params.mediaAdId);
    countEvents(call, [{ mediaAdId, type }]);
  };

const countBatch: Answer = call => {
  // Anything but an array is refused with 400 before counting starts. An empty array is passed on.
  if (!Array.isArray(call.body.items)) throw new Refusal(400, 'request/invalid', 'There is nothing to count');
  countEvents(call, call.body.items);
};

function removeFiles({ records, files }: Call, { id, resourceId, thumbnailResourceId }: Row) {
  // This runs after a media has changed in any way. If the record can still be found it was not
  // deleted, and its files must stay.
  if (records.get('medias', id)) return;
  for (const file of [resourceId, thumbnailResourceId]) files.remove(file);
}

/** Pictures and films, and where they advertise. Screens ask also while nobody is signed in there. */
export const media: Family = {
  rules: {
    'POST MEDIA_BUSINESS_CREATE': byManager(addMedia),
    'GET MEDIA_AD_BUSINESS_RAIL': atDoor(byStaff(rail)),
    'POST MEDIA_AD_BUSINESS_VIEW': atDoor(byStaff(countOne('view'))),
    'POST MEDIA_AD_BUSINESS_CLICK': atDoor(byStaff(countOne('click'))),
    'POST MEDIA_AD_BUSINESS_BATCH': atDoor(byStaff(countBatch)),
  },
  resources: {
    medias: byManager({
      model: Media,
      list: 'medias',
      unnamed: true,
      fields: 'itemId',
      order: ['-createdAt'],
      neededBy: { 'media-ads': 'mediaId' },
      // An upload is answered through mediaOf as well, so a media reads the same later as it did
      // when it was added.
      compose:
        ({ records }) =>
        row =>
          mediaOf(records, row)!,
      changed: removeFiles,
    }),
    'media-ads': byManager({
      model: MediaAd,
      list: 'mediaAds',
      unnamed: true,
      fields: 'mediaId mediaTargetType filtered deviceIds startAt endAt maxViews maxClicks status',
      refs: { mediaId: 'medias' },
      order: ['-createdAt'],
      defaults: { views: 0, clicks: 0 },
      // What follows from period and limits is not kept: it changes by itself.
      prepare: (_, ad) => ({ ...ad, status: ad.status === MediaAdStatus.INACTIVE ? ad.status : null }),
      // At most the inactive status is stored, so whether an ad is active or completed has to be
      // worked out each time it is read.
      compose:
        ({ records }) =>
        row =>
          adOf(records, row),
      changed: tellScreens,
    }),
  },
};
