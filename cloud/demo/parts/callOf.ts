import type { Call, Tools } from '../../rest/call';
import { type OwnerPath, ownerFields } from '../../rest/records';

/** In which the people of a shop read the application. */
export const languageIn = (country: string) => (country === 'us' ? 'en' : 'es');

/** The administrator at work, as a call of her own would be. */
export function callOf(tools: Tools, owner: OwnerPath): Call {
  const { records } = tools;
  const memberships = records.list('business-users', owner);
  const { userId } = memberships.find(({ role }) => role === 'administrator')!;
  const { country } = records.get('businesses', ownerFields(owner).businessId!)!.businessDetail.address;
  return {
    ...tools,
    exchange: { headers: { 'accept-language': languageIn(country.isoCode2) } } as unknown as Call['exchange'],
    params: {},
    within: null,
    query: new URLSearchParams(),
    body: {},
    file: null,
    caller: { user: records.get('users', userId)!, memberships },
    owner,
    access: { enter: () => true } as unknown as Call['access'],
  };
}
