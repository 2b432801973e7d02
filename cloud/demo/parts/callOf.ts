import type { Call, Tools } from '../../rest/call';
import { languageAt } from '../../rest/language';
import { type OwnerPath, ownerFields } from '../../rest/records';

/** The administrator at work, as a call of her own would be. */
export function callOf(tools: Tools, owner: OwnerPath): Call {
  const { records } = tools;
  const memberships = records.list('business-users', owner);
  const { userId } = memberships.find(({ role }) => role === 'administrator')!;
  return {
    ...tools,
    exchange: {
      headers: { 'accept-language': languageAt(records, ownerFields(owner).businessId) },
    } as unknown as Call['exchange'],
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
