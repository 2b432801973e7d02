import { firstMatches } from '@/foundation/firstMatches';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { finder } from '../business/finder';
import { offeredPlaces } from '../presence/storeTerms';
import { nearest, openShops, placeIn, professionalsAt, professionalView, shopViews } from './shops';

const FOUND = 25;

const tradeOf = ({ businessCategory }: Row) => [businessCategory?.nameEn, businessCategory?.nameEs];

function placesAt({ records }: Call, { id }: Row) {
  const members = records.list('business-users', `businesses/${id}`, { status: 'active' });
  return members.map(({ userId }) => offeredPlaces(records, userId, `businesses/${id}`));
}

/**
 * Shops by their names and trades, people by theirs, the nearest first. What is not asked for limits nothing; from nowhere
 * in particular, what lies in the country of the device is of use, and all others only where there is nothing.
 */
export const search: Answer = call => {
  const { records, query } = call;
  const { isMeant, isNamed } = finder(query.get('term'));
  const [categoryId, countryId] = ['categoryId', 'countryId'].map(name => Number(query.get(name)));
  const serviceType = query.get('serviceType');
  const isAt = (places: Record<string, unknown>) =>
    !serviceType || places[serviceType === 'on-site' ? 'allowedServiceTypeOnsite' : 'allowedServiceTypeLocal'] === true;
  const shops = openShops(records).filter(shop => !categoryId || shop.businessCategory?.id === categoryId);
  const findAmong = (some: Row[]) => {
    const near = nearest(placeIn(query), some, isNamed);
    const found = firstMatches(
      near,
      shop => isMeant(shop.name, ...tradeOf(shop)) && (!serviceType || placesAt(call, shop).some(isAt)),
      FOUND,
    );
    const people = firstMatches(
      professionalsAt(records, near),
      ({ user }) => isMeant(user.firstName, user.lastName, user.userBrand?.name) && isAt(user.entityMeta),
      FOUND,
    );
    return { businesses: shopViews(records, found), users: people.map(professionalView) };
  };
  const inCountry = findAmong(shops.filter(shop => shop.businessDetail?.address?.country?.id === countryId));
  return inCountry.businesses.length + inCountry.users.length ? inCountry : findAmong(shops);
};
