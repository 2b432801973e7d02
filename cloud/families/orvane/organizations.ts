/*
 * Founds organizations, lets people into them and shows each one as far as the asker's membership
 * allows. foundOrJoin leads to found or to join, and the result of either passes through view, as
 * do the answers of list, get and update. A membership row ties a user to an organization; its
 * status and role decide whether view adds the root node, the head count and the code. found
 * writes the organization, its root node and the founder's membership together, and view and
 * update rely on that root being there.
 */
import { OrvaneMembershipRole as Role, OrvaneMembershipStatus as Status } from '@/models/orvane/OrvaneMembership';
import { OrvaneOrganization } from '@/models/orvane/OrvaneOrganization';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import { findByCode, randomCode } from '../../rest/codes';
import { readAs } from '../../rest/fields';
import type { Records, Row } from '../../rest/records';
import { requireName } from '../../rest/resources';
import {
  activeOf,
  enter,
  invitationsOf,
  MEMBERSHIPS,
  manage,
  membersOf,
  NODES,
  ORGANIZATIONS,
  spread,
} from './organization';

/**
 * Only capitals and digits may occur in a code, since plainCode strips everything else before join
 * looks it up: 'ab3-k 9x' is searched as 'AB3K9X'.
 */
const newCode = () => randomCode(8);
/** However it was typed. */
const plainCode = (code: unknown) =>
  String(code)
    .toUpperCase()
    .replace(/[^A-Z\d]/g, '');

/** As somebody sees it who belongs there or is asked to. */
export function view({ records }: Pick<Call, 'records'>, organization: Row, membership: Row) {
  // Taken out first, so that only the last spread below can give it back, to an active manager.
  const { code, ...known } = organization;
  const isJoined = membership.status === Status.ACTIVE;
  // There has to be a node: with an empty list this destructuring throws, even for an invitation,
  // which is not shown the root.
  const { id: rootNodeId } = records.list(NODES, 'system', { organizationId: organization.id })[0];
  return {
    ...known,
    membership,
    ...(isJoined && { rootNodeId, peopleCount: activeOf(records, organization.id).length }),
    ...(isJoined && membership.role === Role.MANAGER && { code }),
  };
}

/** Those that somebody belongs to, and those that ask her to. */
export function list(call: Call) {
  const { records, caller } = call;
  // No row comes twice, since one list holds ACTIVE rows and the other INVITED ones.
  const joined = records.list(MEMBERSHIPS, 'system', { userId: caller.user.id, status: Status.ACTIVE });
  return {
    items: [...joined, ...invitationsOf(call)].map(membership =>
      view(call, records.get(ORGANIZATIONS, membership.organizationId)!, membership),
    ),
  };
}

const readNames = ({ body }: Call) => {
  const { name, description } = readAs(OrvaneOrganization, body);
  requireName({ name });
  return { name: String(name).trim(), description: description ?? null };
};

export function found(records: Records, founder: Row, names: { name: string; description: string | null }) {
  const createdAt = new Date().toISOString();
  const organization = records.insert(ORGANIZATIONS, 'system', { ...names, code: newCode(), createdAt });
  const of = { organizationId: organization.id, createdAt };
  records.insert(NODES, 'system', { ...of, parentId: null, name: names.name, description: null });
  // nodeIds may stay empty, because Tree counts every active member into the group without a
  // parent.
  const own = { userId: founder.id, email: null, role: Role.MANAGER, status: Status.ACTIVE, nodeIds: [] };
  return { organization, membership: records.insert(MEMBERSHIPS, 'system', { ...of, ...own }) };
}

function join(call: Call) {
  const { records, caller, body } = call;
  const userId = caller.user.id;
  const organization = findByCode(call, 'organization', 'system', () =>
    records.list(ORGANIZATIONS, 'system', { code: plainCode(body.code) }).at(0),
  );
  // Searched whatever its status, so that an earlier membership is taken up again and no second
  // row arises.
  const known = membersOf(records, organization.id).find(member => member.userId === userId);
  // Whoever was sent away still knows the code.
  if (known?.status === Status.INACTIVE)
    throw new Refusal(403, 'organization/left', 'Ask a manager of this organization for an invitation');
  const invitation = invitationsOf(call).find(({ organizationId }) => organizationId === organization.id);
  const joined = { organizationId: organization.id, userId, status: Status.ACTIVE };
  // For a new row and for a declined one; a pending invitation keeps the role and the groups that
  // it offered.
  const fresh = { email: null, role: Role.MEMBER, nodeIds: [], createdAt: new Date().toISOString() };
  const before = known ?? invitation;
  // With an invitation that she has declined, the role that it offered is gone.
  const isLapsed = known?.status === Status.DECLINED;
  const membership = before
    ? records.update(before, { ...(isLapsed && fresh), ...joined })
    : records.insert(MEMBERSHIPS, 'system', { ...fresh, ...joined });
  // After the write, so that activeOf already counts the newcomer and her devices are told too.
  spread(call, organization.id);
  return view(call, organization, membership);
}

/** A new one with a name, or one that exists with its code. */
export function foundOrJoin(call: Call) {
  if (call.body.code) return join(call);
  const { organization, membership } = found(call.records, call.caller.user, readNames(call));
  return view(call, organization, membership);
}

export function get(call: Call) {
  const { organization, own } = enter(call, call.params.organizationId);
  return view(call, organization, own);
}

/** Its outermost group bears its name. A new code shuts out whoever has only heard of the old one. */
export function update(call: Call) {
  const { records, body } = call;
  const { organization, own } = manage(call, call.params.organizationId);
  // Without a name in the body, the description stays as it is as well.
  const names = body.name === undefined ? {} : readNames(call);
  const changed = records.update(organization, { ...names, ...(body.renewCode === true && { code: newCode() }) });
  const [root] = records.list(NODES, 'system', { organizationId: organization.id });
  records.update(root, { name: changed.name });
  spread(call, organization.id);
  return view(call, changed, own);
}
