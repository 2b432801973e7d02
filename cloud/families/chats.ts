import { UserRole } from '@/models/accounts/User';
import { ChatMode, ChatReceptorType } from '@/models/chats/Chat';
import { MessageType } from '@/models/notifications/Message';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { nameOf } from '../identity/people';
import { type Call, findsEntry, missing } from '../rest/call';
import type { Family, Heard } from '../rest/family';
import { MESSAGES, markRead, notify } from '../rest/notices';
import type { OwnerPath, Records, Row } from '../rest/records';
import { byStaff } from '../rest/who';

// Chats are written by the devices of their members. What follows from that is here.

const personOf = (records: Records, firebaseId: string): Row | undefined =>
  records.list('users', 'system', { firebaseId })[0];

/** A role may keep its members from writing to customers; colleagues write to each other all the same. */
export function mayWriteTo(records: Records, uid: string, others: readonly string[]): boolean {
  const user = personOf(records, uid);
  if (!user) return false;
  const memberships = records.list('business-users', null, { userId: user.id, status: 'active' });
  const businesses = memberships.map(({ businessId }) => `businesses/${businessId}` as const);
  const mayAll = (owner: OwnerPath) => findsEntry(records, { user, memberships }, owner, Permission.CUSTOMER_CHATS);
  const isColleague = (other: string) => {
    const userId = personOf(records, other)?.id ?? 0;
    return businesses.some(owner => records.list('business-users', owner, { userId, status: 'active' }).length);
  };
  return !businesses.length || businesses.some(mayAll) || others.every(isColleague);
}

const isAgent = ({ role }: Row) => role === UserRole.ADMIN;

/** Those who answer for the platform, as members of a chat. */
function agentsFor(records: Records, { members, createdAt }: Record<string, any>) {
  const agents = records.find('users', 'system', { where: { role: UserRole.ADMIN } });
  const asMember = (agent: Row) => ({
    userId: agent.id,
    firebaseId: agent.firebaseId,
    fullName: nameOf(agent),
    image: agent.resourceUrl || null,
    ...{
      active: true,
      activeAt: createdAt,
      updatedAt: new Date(0),
      unread: 0,
      flag: null,
      archive: false,
      agent: true,
    },
  });
  return Object.fromEntries(
    agents.flatMap(agent =>
      agent.firebaseId && !Object.hasOwn(members, agent.firebaseId) ? [[agent.firebaseId, asMember(agent)]] : [],
    ),
  );
}

const heard: Heard = {
  chats(records, chat) {
    const { id, mode, members } = chat;
    const everybody = Object.values<Row>(members);
    if (mode === ChatMode.SUPPORT && !everybody.some(({ agent }) => agent)) {
      const agents = agentsFor(records, chat);
      if (Object.keys(agents).length) records.share(`chats/${id}`, { ...chat, members: { ...members, ...agents } });
    }
    // Whoever has read a chat finds nothing of it behind her bell.
    for (const { firebaseId, unread } of everybody) {
      const person = unread === 0 && personOf(records, String(firebaseId));
      if (person) markRead(records, person, { type: MessageType.CHAT, entityId: id });
    }
  },

  /** Each chat stands behind the bell once, with its newest message. */
  'chats/messages'(records, { chatId, receptorType, receivers, senderFirebaseId, text }) {
    const sender = personOf(records, senderFirebaseId);
    if (!sender) return;
    const people = receivers.flatMap((firebaseId: string) =>
      firebaseId === senderFirebaseId ? [] : (personOf(records, firebaseId) ?? []),
    );
    // Whoever has asked the support finds the answer where she has asked.
    const told: Row[] = receptorType === ChatReceptorType.USER ? people : people.filter(isAgent);
    for (const { id } of told)
      for (const before of records.list(MESSAGES, `users/${id}`, { type: MessageType.CHAT, entityId: chatId }))
        records.remove(before.id);
    notify(
      records,
      sender.id,
      told.map(({ id }) => id),
      { type: MessageType.CHAT, entityId: chatId, words: () => ({ title: nameOf(sender), content: text ?? '' }) },
    );
  },
};

/** Whether the caller's message stands behind the bell of whom she names. */
const isTold = ({ records, caller, body }: Call): boolean =>
  records
    .list(MESSAGES, `users/${Number(body.userId)}`, { type: MessageType.CHAT, entityId: String(body.entityId) })
    .some(({ by }) => by === caller.user.id);

/** What people write to each other. */
export const chats: Family = {
  rules: {
    // A message tells its receivers by itself, as it comes here with whoever has sent it: this only says whether it has.
    'POST NOTIFICATION_CHAT_PUSH': byStaff(call => {
      if (!isTold(call)) throw missing();
    }),
  },
  heard,
};
