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
 * in particular, only what lies in the country of the device is of use.
 */
export const search: Answer = call => {
  const { records, query } = call;
  const { isMeant } = finder(query.get('term'));
  const [categoryId, countryId] = ['categoryId', 'countryId'].map(name => Number(query.get(name)));
  const serviceType = query.get('serviceType');
  const isAt = (places: Record<string, unknown>) =>
    !serviceType || places[serviceType === 'on-site' ? 'allowedServiceTypeOnsite' : 'allowedServiceTypeLocal'] === true;
  const shops = openShops(records).filter(
    ({ businessCategory, businessDetail }) =>
      (!categoryId || businessCategory?.id === categoryId) &&
      (!countryId || businessDetail?.address?.country?.id === countryId),
  );
  const near = nearest(placeIn(query), shops);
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
