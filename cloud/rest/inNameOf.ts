/*
 * Builds a call from an owner's path alone, with an empty POST as its exchange. The user found for
 * that path supplies the memberships, the language and the access as staff.
 */
import { Access } from './Access';
import { type Call, missing, type Tools } from './call';
import { languageAt } from './language';
import { type OwnerPath, ownerFields } from './records';

/** Nobody stands at a till: what happens then, happens in the name of whoever answers for the shop. */
export function inNameOf(tools: Tools, owner: OwnerPath): Call {
  const { records } = tools;
  const [kind, id] = owner.split('/');
  const [manager] = records.list('business-users', owner, { role: 'administrator', status: 'active' });
  // `users/7` gives user 7 directly; any other kind of owner goes through an active administrator.
  const user = records.get('users', kind === 'users' ? Number(id) : manager?.userId);
  if (!user) throw missing();
  const caller = { user, memberships: records.list('business-users', null, { userId: user.id }) };
  // Her own language comes first, then that of the country; `languageOf` later reads it from the
  // header.
  const language = user.userDetail?.language ?? languageAt(records, ownerFields(owner).businessId) ?? '';
  const query = new URLSearchParams();
  const sent = {
    method: 'POST',
    path: '',
    query,
    headers: { 'accept-language': language },
    body: Buffer.alloc(0),
    json: () => ({}),
  };
  const exchange = { ...sent, isFromHere: true, address: '', home: '' };
  const access = new Access(records, caller, { to: 'staff' });
  return { ...tools, exchange, params: {}, within: null, query, body: {}, file: null, caller, owner, access };
}
