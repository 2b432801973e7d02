import { ChatMode } from '@/models/chats/Chat';
import type { Fields } from '@/platform/backend/contract';
import { isSameBut } from './queries';
import type { Asker, Rule } from './rules';

// Chats belong to whoever takes part in them. Their devices write them, and no rule of the cloud does.

type Members = Record<string, Fields>;

const membersOf = (chat: Fields | null) => (chat?.members ?? {}) as Members;
const takesPart = ({ uid }: Asker, chat: Fields | null) => !!uid && Object.hasOwn(membersOf(chat), uid);

/** What people do with a chat on their own side. */
const OWN = ['active', 'activeAt', 'updatedAt', 'unread', 'flag', 'archive'];
/**
 * What a message does on the side of the others: it counts, and brings the chat back to somebody who has deleted it. She
 * sees what was written since then, so nobody else moves that time.
 */
const hasReceived = (before: Fields, after: Fields) =>
  isSameBut(before.active === true ? ['unread'] : ['active', 'activeAt', 'unread'], before, after) &&
  after.active === true &&
  after.unread === Number(before.unread) + 1;

/** Everybody may turn to the support; what people write to customers is a matter of their role. */
const mayWrite = (asker: Asker, chat: Fields | null) =>
  chat?.mode === ChatMode.SUPPORT || asker.mayWriteTo(Object.keys(membersOf(chat)).filter(uid => uid !== asker.uid));

/** Nobody makes herself an agent of the support. */
const isBegun = (chat: Fields) =>
  chat.lastMessage === null && Object.values(membersOf(chat)).every(({ agent }) => agent === false);

function isChanged({ uid }: Asker, before: Fields, after: Fields, withMessage: boolean) {
  const [members, next] = [membersOf(before), membersOf(after)];
  const others = Object.keys({ ...members, ...next }).filter(one => one !== uid);
  return (
    isSameBut(withMessage ? ['members', 'lastMessage'] : ['members'], before, after) &&
    isSameBut(OWN, members[uid!], next[uid!]) &&
    (withMessage
      ? others.every(one => members[one] && next[one] && hasReceived(members[one], next[one]))
      : isSameBut([uid!], members, next))
  );
}

export const chatRule: Pick<Rule, 'read' | 'write'> = {
  read: (asker, data) => !data || takesPart(asker, data),
  write(asker, before, after, { path, together }) {
    if (!after || !takesPart(asker, after)) return false;
    if (!before) return path === `chats/${after.id}` && isBegun(after) && mayWrite(asker, after);
    const withMessage = together.some(one => !one.before && one.path.startsWith(`${path}/messages/`));
    return takesPart(asker, before) && isChanged(asker, before, after, withMessage);
  },
};

/** What is sent stays as it is, for whoever took part in the chat at that time. */
export const chatMessageRule: Pick<Rule, 'read' | 'write'> = {
  read: ({ uid }, data) => !data || (!!uid && Array.isArray(data.receivers) && data.receivers.includes(uid)),
  write(asker, before, after, { above }) {
    const chat = above();
    return !before && after?.senderFirebaseId === asker.uid && takesPart(asker, chat) && mayWrite(asker, chat);
  },
};
