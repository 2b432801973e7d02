import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { type Call, hasRight } from '../../rest/call';
import { announce } from '../../rest/feed';
import { type OwnerPath, ownerFields, type Row } from '../../rest/records';
import { worksFor } from './booking';

const REQUESTER = Symbol('requester');
/** Whoever has ordered may call it off, so nothing else says who that is. */
export const requester = { requestUserId: REQUESTER };

/**
 * Somebody for whom a customer books besides herself. The shop gets to know her by name, and keeps her as one of its own:
 * the customer's list of people is hers. Whoever is named otherwise is nobody, unless she stands in the visit already.
 */
export function personServed(call: Call, owner: OwnerPath, id: unknown, known: Row | undefined): number | null {
  const { records, caller } = call;
  const own = id ? records.getOwn(`users/${caller.user.id}`, 'customers', id) : null;
  if (!own) return id && known?.relatedPersonCustomerId === Number(id) ? Number(id) : null;
  const creationKey = `person ${own.id}`;
  const [met] = records.list('customers', owner, { creationKey });
  const { fullName } = own;
  if (met?.fullName === fullName) return met.id;
  const customer = met
    ? records.update(met, { fullName })
    : records.insert('customers', owner, {
        ...{ type: 'person', ownerType: 'professional', ownerBusinessId: ownerFields(owner).businessId ?? null },
        ...{ fullName, creationKey, createdAt: new Date().toISOString() },
      });
  announce({ ...call, owner }, 'customer', met ? 'updated' : 'created', customer);
  return customer.id;
}

/**
 * Says who has ordered. Whoever may not cancel orders herself names nobody of the team, and so not herself: that right
 * would stay when she leaves.
 */
export function nameRequester({ records, caller }: Call, order: Row, userId: unknown): Row {
  const owner = records.ownerOf(order.id)!;
  const isOfTeam = !!userId && worksFor(records, owner, Number(userId));
  const isGiven = !isOfTeam || hasRight(records, caller, owner, Permission.ORDER_CANCEL);
  const requestUserId = isGiven ? userId || null : null;
  return requestUserId === (order.requestUserId ?? null) ? order : records.update(order, { requestUserId }, REQUESTER);
}
