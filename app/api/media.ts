/*
 * Uploads, lists and deletes the media of a business, manages the advertisements that use them,
 * and reports how often those were seen or touched. Files leave as a form, advertisements as a
 * record made by `adRecord`, and the reports as small bodies whose answer is not read. An
 * advertisement refers to its picture or film by `mediaId`, so the file has to be uploaded before
 * an advertisement can name it. Nothing is stored between calls.
 */
import { buildQueryString } from '@/foundation/requests';
import { Media, type MediaType } from '@/models/media/Media';
import { MediaAd, type MediaAdTargetType } from '@/models/media/MediaAd';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { listOrNone, nothing, one } from './core/answers';
import { form, type Upload } from './core/forms';
import { pick } from './core/wire';
import { url } from './urls/media';

/** Somebody has seen an advertisement, or touched it. */
export interface MediaAdEvent {
  mediaAdId: number;
  type: 'view' | 'click'; // assumed
}

/**
 * Shared by the full list and by the rail, so both yield the same kind of objects.
 */
const ads = listOrNone(MediaAd, 'mediaAds');

/**
 * The devices count only while `filtered` is exactly true. With `filtered` false and `deviceIds`
 * [3, 4] null is sent, so a choice left over from earlier does not travel along.
 */
const adRecord = (ad: MediaAd) => ({
  ...pick(ad, 'mediaId', 'mediaTargetType', 'filtered', 'startAt', 'endAt', 'maxViews', 'maxClicks', 'status'),
  deviceIds: ad.filtered === true ? ad.deviceIds : null,
});

/** The pictures and films of a business, and where they advertise. */
export class MediaApi extends ApiCore {
  retrieveMedias(userId: Id, businessId: Id) {
    return this.get(atOwner(url.MEDIA_BUSINESS_RETRIEVE, { userId, businessId }), listOrNone(Media, 'medias'));
  }

  /** `still`: a picture of a film, as JPEG in base 64. */
  createMedia(userId: Id, businessId: Id, file: Upload, type: MediaType, still: string | null = null) {
    const address = atOwner(url.MEDIA_BUSINESS_CREATE, { userId, businessId });
    // `still` is part of the form even when there is none; it is null then.
    return this.post(address, form({ file, type, still }), one(Media));
  }

  deleteMedia(userId: Id, businessId: Id, mediaId: Id) {
    return this.delete(atOwner(url.MEDIA_BUSINESS_DELETE, { userId, businessId, mediaId }), nothing);
  }

  // Advertisements -----------------------------------------------------------------------------------------------------

  retrieveMediaAds(userId: Id, businessId: Id) {
    return this.get(atOwner(url.MEDIA_AD_BUSINESS_RETRIEVE, { userId, businessId }), ads);
  }

  /** What this device shows now. */
  retrieveMediaAdsRail(userId: Id, businessId: Id, targetType: MediaAdTargetType | null, deviceId?: Id) {
    // `||` turns an undefined, empty or 0 device id into null, so none of these passes for a real
    // device. `targetType` goes in as it is, null included.
    const query = buildQueryString({ deviceId: deviceId || null, targetType });
    return this.get(atOwner(url.MEDIA_AD_BUSINESS_RAIL, { userId, businessId }), ads, { query });
  }

  retrieveMediaAd(userId: Id, businessId: Id, mediaAdId: Id) {
    return this.get(atOwner(url.MEDIA_AD_BUSINESS_GET, { userId, businessId, mediaAdId }), one(MediaAd));
  }

  createMediaAd(userId: Id, businessId: Id, ad: MediaAd) {
    return this.post(atOwner(url.MEDIA_AD_BUSINESS_CREATE, { userId, businessId }), adRecord(ad), one(MediaAd));
  }

  updateMediaAd(userId: Id, businessId: Id, mediaAdId: Id, ad: MediaAd) {
    const address = atOwner(url.MEDIA_AD_BUSINESS_UPDATE, { userId, businessId, mediaAdId });
    return this.put(address, adRecord(ad), one(MediaAd));
  }

  deleteMediaAd(userId: Id, businessId: Id, mediaAdId: Id) {
    return this.delete(atOwner(url.MEDIA_AD_BUSINESS_DELETE, { userId, businessId, mediaAdId }), nothing);
  }

  incrementMediaAdView(userId: Id, businessId: Id, mediaAdId: Id) {
    // Counts a single view, with an empty body because the address names the advertisement.
    // `incrementMediaAdBatch` reports several events in one request.
    return this.post(atOwner(url.MEDIA_AD_BUSINESS_VIEW, { userId, businessId, mediaAdId }), {}, nothing);
  }

  incrementMediaAdClick(userId: Id, businessId: Id, mediaAdId: Id) {
    return this.post(atOwner(url.MEDIA_AD_BUSINESS_CLICK, { userId, businessId, mediaAdId }), {}, nothing);
  }

  /** Everything that has happened since the last time, in one go. */
  incrementMediaAdBatch(userId: Id, businessId: Id, items: readonly MediaAdEvent[]) {
    return this.post(atOwner(url.MEDIA_AD_BUSINESS_BATCH, { userId, businessId }), { items }, nothing);
  }
}
