import { independent } from '@/foundation/texts/independent';
import { inLanguage, textsOf } from '@/foundation/texts/Localization';
import { sumOf, toAmount } from '@/models/amounts';
import type { ModifierDetail } from '@/models/orders/OrderLine';
import { earthDistanceKm } from '@/models/places/distance';
import type { OwnerPath, Records } from '../../rest/records';

type Fields = Record<string, any>;

const texts = textsOf(independent);

const isSamePlace = (one: Fields | null, other: Fields | null) =>
  one?.latitude === other?.latitude && one?.longitude === other?.longitude;

/**
 * What somebody who works alone takes for coming to a customer. It was agreed with the visit, and changes only with the
 * place. Null where nobody takes anything for it: businesses have no such prices.
 */
export function costsOfWay(
  records: Records,
  owner: OwnerPath,
  { order, service }: { order: Fields; service: Fields },
  saved: { order: Fields; service: Fields } | null,
): Fields[] | null {
  const [prices] = owner.startsWith('users/') ? records.list('onsite-prices', owner) : [];
  const known: Fields[] = saved?.service.serviceOnsites ?? [];
  if (!prices && !known.length) return null;
  if (service.type !== 'on-site') return [];
  const before = saved && (saved.order.address ?? saved.service.address ?? null);
  const place = order.address ?? service.address ?? before;
  if (saved?.service.type === service.type && isSamePlace(place, before)) return known;
  if (!prices) return [];
  const { latitude, longitude, userId } = prices;
  const kilometres = earthDistanceKm(latitude, longitude, place?.latitude, place?.longitude) ?? 0;
  const onsiteBaseAmount = Math.max(0, toAmount(prices.basePrice));
  const onsiteDistanceAmount = Math.round(Math.max(0, toAmount(prices.distancePrice)) * kilometres * 100) / 100;
  return [{ userId, onsiteBaseAmount, onsiteDistanceAmount, createdAt: new Date().toISOString() }];
}

/** It stands under the first thing that is done there, so that receipts, refunds and taxes know it. */
export function lineOfWay(records: Records, owner: OwnerPath, costs: Fields[] | null): ModifierDetail[] {
  const price = sumOf(costs, cost => toAmount(cost.onsiteBaseAmount) + toAmount(cost.onsiteDistanceAmount));
  if (!price) return [];
  const { language } = records.get('users', Number(owner.split('/')[1]))?.userDetail ?? {};
  return [{ isWay: true, name: inLanguage(language, () => texts.independent_onsite_line), price, quantity: 1 }];
}
