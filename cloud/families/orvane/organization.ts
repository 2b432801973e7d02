import { OrvaneMembershipRole as Role, OrvaneMembershipStatus as Status } from '@/models/orvane/OrvaneMembership';
import { nameOf } from '../../identity/people';
import { type Call, forbidden, missing } from '../../rest/call';
import { emailOf } from '../../rest/notices';
import type { Records, Row } from '../../rest/records';

export const ORGANIZATIONS = 'orvane-organizations';
export const NODES = 'orvane-nodes';
export const MEMBERSHIPS = 'orvane-memberships';
export const BROADCASTS = 'orvane-broadcasts';

/** Whoever asks, in the organization that she asks about. */
export interface Visit {
  organization: Row;
  own: Row;
  isManager: boolean;
}

export const membersOf = (records: Records, organizationId: number): Row[] =>
  records.list(MEMBERSHIPS, 'system', { organizationId });
export const activeOf = (records: Records, organizationId: number) =>
  membersOf(records, organizationId).filter(({ status }) => status === Status.ACTIVE);

/** For those who do not belong there, it is not there. */
export function enter({ records, caller }: Call, organizationId: unknown): Visit {
  const organization = records.get(ORGANIZATIONS, Number(organizationId));
  const own = organization && activeOf(records, organization.id).find(({ userId }) => userId === caller.user.id);
  if (!own) throw missing();
  return { organization, own, isManager: own.role === Role.MANAGER };
}

export function manage(call: Call, organizationId: unknown): Visit {
  const visit = enter(call, organizationId);
  if (!visit.isManager) throw forbidden();
  return visit;
}

/** Something of an organization, by its number. */
export function find({ records }: Call, collection: string, id: unknown): Row {
  const row = records.get(collection, Number(id));
  if (!row) throw missing();
  return row;
}

/** As her colleagues see her. */
export function personOf(records: Records, userId: number) {
  const user = records.get('users', userId);
  return { name: user ? nameOf(user) : '', resourceUrl: user?.resourceUrl ?? null };
}

/** An invitation is hers if it went to the address that she has proven. */
export function invitationsOf({ records, caller }: Call): Row[] {
  const email = emailOf(caller.user)?.toLowerCase();
  return email ? records.list(MEMBERSHIPS, 'system', { email, status: Status.INVITED }) : [];
}

/** The devices of everybody there, or of its managers, look again. */
export function spread({ records }: Call, organizationId: number, { toManagers = false } = {}) {
  const members = activeOf(records, organizationId).filter(({ role }) => !toManagers || role === Role.MANAGER);
  const memberIds = members.flatMap(({ userId }) => records.get('users', userId)?.firebaseId ?? []);
  const path = `organizations/${organizationId}${toManagers ? '-managers' : ''}`;
  records.share(path, { memberIds, changedAt: new Date() });
}
