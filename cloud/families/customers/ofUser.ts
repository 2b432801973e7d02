/*
 * Finds the customer record that stands for a user at one seller, by `referenceUserId`, and
 * inserts one when there is none. A record that is found goes back as it stands, without newer
 * details of the user.
 */
import { fullNameOf } from '../../identity/people';
import type { Call } from '../../rest/call';
import { announce } from '../../rest/feed';
import { type OwnerPath, ownerFields, type Row } from '../../rest/records';

/** The person as the seller knows her; whoever is no customer yet becomes one. */
export function customerOf(call: Call, owner: OwnerPath, user: Row): Row {
  const { records } = call;
  const [known] = records.list('customers', owner, { referenceUserId: user.id });
  if (known) return known;
  const customer = records.insert('customers', owner, {
    type: 'person',
    ownerType: 'professional',
    ownerBusinessId: ownerFields(owner).businessId ?? null,
    fullName: fullNameOf(user),
    email: user.email ?? null,
    phoneNumber: user.userDetail?.phoneNumber ?? null,
    referenceUserId: user.id,
    createdAt: new Date().toISOString(),
  });
  // The feed gets the `owner` of the new record, which need not be that of the call.
  announce({ ...call, owner }, 'customer', 'created', customer);
  return customer;
}
