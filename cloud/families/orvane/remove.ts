import { OrvaneMembershipRole as Role } from '@/models/orvane/OrvaneMembership';
import type { Records, Row } from '../../rest/records';
import { activeOf, BROADCASTS, MEMBERSHIPS, NODES } from './organization';

/** With the last one who leaves, it is over. */
export function removeOrganization(records: Records, organizationId: number) {
  for (const collection of [NODES, MEMBERSHIPS, BROADCASTS])
    for (const { id } of records.list(collection, 'system', { organizationId })) records.remove(id);
  records.remove(organizationId);
  for (const path of ['', '-managers']) records.share(`organizations/${organizationId}${path}`, null);
}

/** Whoever deletes her account leaves all of them. Where nobody manages one any more, the longest member does. */
export function leaveOrganizations(records: Records, user: Row) {
  for (const member of records.list(MEMBERSHIPS, 'system', { userId: user.id })) {
    records.remove(member.id);
    const others = activeOf(records, member.organizationId);
    if (!others.length) removeOrganization(records, member.organizationId);
    else if (!others.some(({ role }) => role === Role.MANAGER)) records.update(others[0], { role: Role.MANAGER });
  }
}
