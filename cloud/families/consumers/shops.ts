import { type Degrees, earthDistanceKm } from '@/models/places/distance';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { publicPerson } from '../../identity/people';
import type { Records, Row } from '../../rest/records';
import { isBeingSetUp } from '../business/openBusiness';
import { takesAppointments } from '../orders/booking';
import { offeredPlaces, publicShop } from '../presence/storeTerms';

/** Where somebody looks from. */
export interface Place {
  latitude: Degrees;
  longitude: Degrees;
}

export const placeIn = (query: URLSearchParams): Place => ({
  latitude: query.get('latitude'),
  longitude: query.get('longitude'),
});

/** Whoever is still being set up is found by nobody. */
export const isOpen = (records: Records, businessId: number) =>
  !!records.get('businesses', businessId) && !isBeingSetUp(records, `businesses/${businessId}`);
export const openShops = (records: Records): Row[] =>
  records.list('businesses', 'system').filter(({ id }) => !isBeingSetUp(records, `businesses/${id}`));

/** Somebody who can be found: all others are nobody's business. */
export const isProfessional = (records: Records, userId: number) =>
  records
    .list('business-users', null, { userId, status: BusinessUserStatus.ACTIVE })
    .some(({ provider, businessId }) => provider === true && isOpen(records, businessId));

function distanceTo({ latitude, longitude }: Place, { businessDetail }: Row) {
  // Where customers find it, which is not always where it is registered.
  const place = businessDetail?.commercialAddress ?? businessDetail?.address;
  return earthDistanceKm(latitude, longitude, place?.latitude, place?.longitude);
}

/**
 * The nearest first. Of those whose place is not known the ones that are called by name come before all others, the rest
 * last, in the order in which they have opened.
 */
export function nearest(place: Place, shops: readonly Row[], isNamed = (_: unknown) => false): Row[] {
  const unknown = ({ name }: Row) => (isNamed(name) ? 0 : Number.MAX_VALUE);
  const far = new Map(shops.map(shop => [shop.id, distanceTo(place, shop) ?? unknown(shop)]));
  return [...shops].sort((one, other) => far.get(one.id)! - far.get(other.id)!);
}

/** Who can be booked at these shops, each with the shop at which she works. */
export function* professionalsAt(records: Records, shops: readonly Row[]): Iterable<{ user: Row; member: Row }> {
  for (const { id } of shops.filter(shop => takesAppointments(records, `businesses/${shop.id}`)))
    for (const member of records.list('business-users', `businesses/${id}`, { status: BusinessUserStatus.ACTIVE })) {
      const user = member.provider === true && records.get('users', member.userId);
      const places = user && offeredPlaces(records, user.id, `businesses/${id}`);
      if (user && places && (places.allowedServiceTypeLocal || places.allowedServiceTypeOnsite))
        yield { user: { ...user, entityMeta: places }, member };
    }
}

/** As customers see them: whoever works for a shop is booked there. */
export const professionalView = ({ user, member }: { user: Row; member: Row }): Row => {
  const { id, userId, businessId, role, status } = member;
  return {
    ...publicPerson(user)!,
    entityMeta: user.entityMeta,
    businessUsers: [{ id, userId, businessId, role, status }],
  };
};

export const shopViews = (records: Records, shops: readonly Row[]) => shops.map(shop => publicShop(records, shop)!);
