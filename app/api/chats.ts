import { runWithIncreasingRetry, within } from '@/foundation/attempts';
import { newUuid } from '@/foundation/uuid';
import type { User } from '@/models/accounts/User';
import { Chat, type ChatMember, ChatMode, ChatReceptorType, type Flag } from '@/models/chats/Chat';
import type { ChatMessage } from '@/models/chats/ChatMessage';
import { backend } from '@/platform/backend';
import { ConnectionManager } from './ConnectionManager';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { nothing } from './core/answers';
import { url } from './urls/chats';

/**
 * Chats are documents that the devices of their members share, and nobody else writes them. Each writes single fields,
 * so that what two people do at once stays; the store's clock sets the times.
 */

const PATIENCE_MS = 15_000;

const addressOf = (chat: Chat) => `chats/${chat.id}`;
const command = <T>(operation: string, work: () => Promise<T>) => within(`Chat/${operation}`, PATIENCE_MS, work);

// Beginning one ------------------------------------------------------------------------------------------------------

const memberFrom = (user: User) => ({
  userId: user.id,
  firebaseId: user.firebaseId,
  fullName: user.getFullName(),
  image: user.getImage(),
  active: true,
  activeAt: backend.documents.serverTime(),
  updatedAt: backend.documents.serverTime(),
  unread: 0,
  flag: null,
  archive: false,
  agent: false,
});

async function start(operation: string, users: User[], mode: ChatMode, receptorType: ChatReceptorType) {
  const { documents } = backend;
  const id = documents.newId();
  const members = Object.fromEntries(users.map(user => [user.firebaseId, memberFrom(user)]));
  const data = { id, mode, receptorType, members, lastMessage: null, createdAt: documents.serverTime() };
  await command(operation, () => documents.set(`chats/${id}`, data));
  return new Chat().deserialize(data);
}

export const startChatWithMembers = (sender: User, receiver: User) =>
  start('startChatWithMembers', [sender, receiver], ChatMode.CONVERSATION, ChatReceptorType.USER);

/** The agents join it from their side. */
export const startSupportChat = (user: User) =>
  start('startSupportChat', [user], ChatMode.SUPPORT, ChatReceptorType.UNKNOWN);

// What the signed-in person does with it -----------------------------------------------------------------------------

type Changes = { [Field in keyof ChatMember]?: unknown };

const changeOwn = (operation: string, chat: Chat, changes: Changes) => {
  const own = chat.getCurrentFirebaseId();
  const fields = Object.entries(changes).map(([field, value]) => [
    chat.getMemberField(own, field as keyof ChatMember),
    value,
  ]);
  return command(operation, () => backend.documents.update(addressOf(chat), Object.fromEntries(fields)));
};

/** Marks everything as read. */
export const updateMemberDate = (chat: Chat) =>
  changeOwn('updateMemberDate', chat, { updatedAt: backend.documents.serverTime(), unread: 0 });

export const setFlag = (chat: Chat, flag: Flag | null) => changeOwn('setFlag', chat, { flag });

export const setArchive = (chat: Chat, archive: boolean) => changeOwn('setArchive', chat, { archive });

/** Hides it from this person; the others keep it. */
export const deleteChat = (chat: Chat) => changeOwn('deleteChat', chat, { active: false, activeAt: null });

/** Brings a deleted chat back, without what was written before. */
export async function reactiveChat(chat: Chat) {
  if (!chat.getSender()) return;
  await changeOwn('reactiveChat/update', chat, { active: true, activeAt: backend.documents.serverTime() });
  const read = () => within('Chat/reactiveChat/read', PATIENCE_MS, () => backend.documents.get(addressOf(chat)));
  const { data } = await runWithIncreasingRetry('Chat/reactiveChat/read', read);
  if (data) chat.deserialize(data);
}

// Messages -----------------------------------------------------------------------------------------------------------

/**
 * Sends a message and has its receivers told. The shared chat says who they are, since the copy on this device may be
 * old. A message that is sent again because its answer was lost counts once.
 */
export async function sendMessage(chat: Chat, message: ChatMessage) {
  message.chatId = chat.id;
  message.receptorType = chat.receptorType;
  const address = addressOf(chat);
  const { documents } = backend;
  const receivers = await command('sendMessage', () =>
    documents.transaction(async transaction => {
      const current = new Chat().deserialize((await transaction.get(address)).data);
      const sent = await transaction.get(`${address}/messages/${message.id}`);
      const others = current.getAllReceivers();
      if (sent.data) return others;
      const now = documents.serverTime();
      transaction.set(sent.path, { ...message.toJSON(), createdAt: now });
      const changes = others.flatMap(({ firebaseId, active, unread }) => [
        [current.getMemberField(firebaseId, 'unread'), (unread || 0) + 1],
        ...(active === true
          ? []
          : [
              [current.getMemberField(firebaseId, 'active'), true],
              [current.getMemberField(firebaseId, 'activeAt'), now],
            ]),
      ]);
      const lastMessage = { text: message.text, createdAt: now };
      if (others.length) transaction.update(address, { lastMessage, ...Object.fromEntries(changes) });
      return others;
    }),
  );
  const client = ConnectionManager.getInstance(ChatsApi);
  const sender = chat.getSender()?.userId ?? null;
  for (const { userId, agent } of receivers)
    if (chat.mode !== ChatMode.SUPPORT || agent)
      // Whoever is not told sees the message on opening the chat.
      client.notificationSendChat(sender, userId, message.text, chat.id, newUuid(), null).catch(() => {});
}

export class ChatsApi extends ApiCore {
  /** Has the server tell somebody, who may not be looking at the chat, what was written there. */
  notificationSendChat(
    userId: Id,
    receiverUserId: Id,
    content: string | null,
    entityId: string | null,
    reference: string,
    extra: string | null,
  ) {
    const body = { userId: receiverUserId, content, entityId, reference, extra };
    return this.post(at(url.NOTIFICATION_CHAT_PUSH, { userId }), body, nothing);
  }
}
