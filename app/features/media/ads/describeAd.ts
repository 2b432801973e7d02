/*
 * Puts the fields of an ad into words for the screens that show it. The functions keep no state
 * and cover missing values: an unknown status reads as pending, a period without dates as always,
 * and a count without a maximum as the bare number.
 */
import { formatDateYear } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { media } from '@/foundation/texts/media';
import { type MediaAd, MediaAdDeviceType, MediaAdStatus, MediaAdTargetType } from '@/models/media/MediaAd';

const texts = textsOf(media);

/**
 * The texts are wrapped in functions so that they are looked up when a status is described, not
 * when the module loads. The satisfies clause checks the colour names against the palette before
 * the cast widens the keys to any string.
 */
const statuses = {
  [MediaAdStatus.PENDING]: [() => texts.media_ad_status_pending, 'secondaryText'],
  [MediaAdStatus.ACTIVE]: [() => texts.media_ad_status_active, 'positive'],
  [MediaAdStatus.COMPLETED]: [() => texts.media_ad_status_completed, 'primaryAccent'],
  [MediaAdStatus.INACTIVE]: [() => texts.media_ad_status_inactive, 'destructive'],
} satisfies Record<string, [() => string, keyof Palette]> as Record<string, [() => string, keyof Palette]>;

export function describeStatus({ status }: MediaAd, colors: Palette) {
  // A null status looks up the empty string, finds no entry and falls back to pending, as does a
  // status that the table does not know.
  const [text, color] = statuses[status ?? ''] ?? statuses[MediaAdStatus.PENDING];
  return { text: text(), color: colors[color] };
}

export const describeTarget = ({ mediaTargetType }: MediaAd) =>
  mediaTargetType === MediaAdTargetType.PORTRAIT ? texts.media_ad_portrait_screens : texts.media_ad_landscape_screens;

/**
 * Each end is turned into the shop's day before it is formatted, so that the date shown does not
 * hang on the time zone of the device.
 */
export function describePeriod({ startAt, endAt }: MediaAd) {
  const parts = [
    startAt && fillText(texts.media_ad_from, { date: formatDateYear(inShop(startAt)) }),
    endAt && fillText(texts.media_ad_until, { date: formatDateYear(inShop(endAt)) }),
  ];
  // Ends that are not set drop out here. With both, the two parts are joined by a dot; with only
  // an end date, just the until part remains; with neither, the empty result gives way to the text
  // for always.
  return parts.filter(Boolean).join(' · ') || texts.media_ad_always;
}

/** How often, and how often at most. */
export const describeCount = (count: number | null, most: number | null) =>
  most === null
    ? String(count ?? 0)
    : fillText(texts.media_ad_count_of, { count: String(count ?? 0), most: String(most) });

export const describeDevice = (type: MediaAdDeviceType): string =>
  (
    ({
      [MediaAdDeviceType.PAYMENT_DEVICE]: texts.media_ad_payment_device,
      [MediaAdDeviceType.CUSTOMER_DISPLAY]: texts.media_ad_customer_display,
      [MediaAdDeviceType.KIOSK_DISPLAY]: texts.media_ad_kiosk_display,
      [MediaAdDeviceType.OPERATION_DISPLAY]: texts.media_ad_operation_display,
    }) as Record<string, string>
  )[type];
