import type { Call } from '../rest/call';
import type { Records, Row } from '../rest/records';

// Anybody can type any e-mail or phone number: it identifies nobody until she has proven that it is hers.

/** However it was typed. */
export const isSameEmail = (one: unknown, other: unknown) =>
  String(one ?? '')
    .trim()
    .toLowerCase() ===
  String(other ?? '')
    .trim()
    .toLowerCase();

const whoSays = (records: Records, email: string): Row[] =>
  records.find('users', 'system', { where: { email: { part: email } } }).filter(user => isSameEmail(user.email, email));

/** Whose e-mail it is, if anybody has proven that. */
export const personOfEmail = (records: Records, email: unknown): Row | undefined =>
  isSameEmail(email, '') ? undefined : whoSays(records, String(email).trim()).find(one => one.emailVerified === true);

/**
 * From now on it is hers alone. A manager may have added her under this address before she had an account: whoever then
 * works there with a PIN only is she, if she agrees.
 */
export function proveEmail({ records, identity, caller }: Call, email: string) {
  const userId = caller.user.id;
  records.update(records.get('users', userId)!, { email, emailVerified: true });
  for (const other of whoSays(records, email)) {
    if (other.id === userId) continue;
    if (other.emailVerified) records.update(other, { emailVerified: false });
    if (identity.emailOf(other.firebaseId)) continue;
    for (const { businessId, role } of records.list('business-users', null, { userId: other.id, status: 'active' })) {
      const owner = `businesses/${businessId}` as const;
      const [known] = records.list('business-users', owner, { userId });
      const invitation = { userId, businessId, role, status: 'invited', inPlaceOfUserId: other.id };
      if (!known) records.insert('business-users', owner, invitation);
      else if (known.status !== 'active') records.update(known, invitation);
    }
  }
}

/** She has agreed: what the other has done there, she has done. Answers her membership. */
export function takePlaceOf({ records, pins, sessions, caller }: Call, invitation: Row): Row | null {
  const { id: userId } = caller.user;
  const { inPlaceOfUserId: other, businessId } = invitation;
  const owner = `businesses/${businessId}` as const;
  const [member] = records.list('business-users', owner, { userId: other, status: 'active' });
  records.remove(invitation.id);
  if (!member) return null;
  sessions.end(other);
  pins.hand(owner, other, userId);
  records.takePlace(userId, other);
  records.remove(other);
  return records.get('business-users', member.id);
}
