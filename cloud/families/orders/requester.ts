import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { type Call, hasRight } from '../../rest/call';
import type { Row } from '../../rest/records';
import { worksFor } from './booking';

const REQUESTER = Symbol('requester');
/** Whoever has ordered may call it off, so nothing else says who that is. */
export const requester = { requestUserId: REQUESTER };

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
