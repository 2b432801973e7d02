import { OrvaneMembershipRole as Role, OrvaneMembershipStatus as Status } from '@/models/orvane/OrvaneMembership';
import { BROADCASTS, MEMBERSHIPS, NODES } from '../../families/orvane/organization';
import { found } from '../../families/orvane/organizations';
import { Tree } from '../../families/orvane/tree';
import type { Tools } from '../../rest/call';
import type { Row } from '../../rest/records';
import { signAddress } from '../../signs';
import { organization as demo, type Groups } from '../organization';

const HOUR_MS = 60 * 60 * 1000;

/** With its groups, its people and what they have told each other. */
export function createOrganization({ records }: Tools) {
  const createdAt = new Date().toISOString();
  const colleague = ([name, face]: [string, string]) => {
    const [firstName, lastName] = name.split(' ');
    const who = { firstName, lastName, code: name.replace(' ', '-').toLowerCase(), resourceUrl: signAddress(face) };
    const kind = { type: 'consumer', role: 'client', status: 'active', state: 'normal', userDetail: {} };
    return records.insert('users', 'system', { ...who, ...kind, createdAt });
  };
  const people = [
    ...[...demo.managers, ...demo.team].map(firstName => records.list('users', 'system', { firstName })[0]),
    ...Object.entries(demo.colleagues).map(colleague),
  ];
  const idOf = (name: string): number => people.find(({ firstName }) => firstName === name)!.id;

  const { organization, membership } = found(records, people[0], demo);
  const of = { organizationId: organization.id, createdAt };
  const member = (more: object) =>
    records.insert(MEMBERSHIPS, 'system', { ...of, email: null, role: Role.MEMBER, nodeIds: [], ...more });
  const members = [membership];
  for (const { id: userId, firstName } of people.slice(1)) {
    const role = demo.managers.includes(firstName) ? Role.MANAGER : Role.MEMBER;
    members.push(member({ userId, role, status: Status.ACTIVE }));
  }
  member({ userId: null, email: demo.invited, status: Status.INVITED });

  const place = (groups: Groups, parentId: number) => {
    for (const [name, { people: inIt = [], groups: inner = {} }] of Object.entries(groups)) {
      const node = records.insert(NODES, 'system', { ...of, parentId, name, description: null });
      for (const userId of inIt.map(idOf)) {
        const at = members.findIndex(one => one.userId === userId);
        members[at] = records.update(members[at], { nodeIds: [...members[at].nodeIds, node.id] });
      }
      place(inner, node.id);
    }
  };
  place(demo.groups, records.list(NODES, 'system', { organizationId: organization.id })[0].id);

  const tree = new Tree(records, organization.id);
  for (const { by, hoursAgo, to, readBy, ...words } of demo.messages) {
    const publishedAt = new Date(Date.now() - hoursAgo * HOUR_MS);
    const readAt = new Date(+publishedAt + HOUR_MS).toISOString();
    const nodes = to.map(name => tree.nodes.find(node => node.name === name)!);
    const readers = readBy.map(idOf);
    const receivers = tree.peopleBelow(nodes).filter(({ userId }) => userId !== idOf(by));
    records.insert(BROADCASTS, 'system', {
      ...{ ...of, ...words, authorUserId: idOf(by), status: 'published' },
      deliveries: receivers.map(({ userId }: Row) => ({ userId, readAt: readers.includes(userId) ? readAt : null })),
      targets: nodes.map(({ id }) => ({ nodeId: id })),
      publishedAt: publishedAt.toISOString(),
    });
  }
}
