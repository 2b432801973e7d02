import { runWithIncreasingRetry, within } from '@/foundation/attempts';
import { newUuid } from '@/foundation/uuid';
import type { User } from '@/models/accounts/User';
import { Chat, type ChatMember, ChatMode, ChatReceptorType, type Flag } from '@/models/chats/Chat';
import { ChatMessage } from '@/models/chats/ChatMessage';
import { backend } from '@/platform/backend';
import type { Condition, HostedDocument, Query } from '@/platform/backend/contract';
import { ConnectionManager } from './ConnectionManager';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { nothing } from './core/answers';
import { followDocument, followQuery } from './follow';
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
  // A newcomer has no name yet.
  fullName: user.getFullName() || (user.email ?? ''),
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

// Reading ------------------------------------------------------------------------------------------------------------

const read = <T>(tag: string, work: () => Promise<T>) =>
  runWithIncreasingRetry(tag, () => within(tag, PATIENCE_MS, work));

const asChat = ({ data }: HostedDocument) => new Chat().deserialize(data);
const asMessage = ({ data }: HostedDocument) => new ChatMessage().deserialize(data);

/** Null where there is no such chat, or where it is none of hers. */
export async function retrieveChat(id: string): Promise<Chat | null> {
  const found = await read('ChatView/initializeChat/byChatId', () => backend.documents.get(`chats/${id}`));
  return found.data && asChat(found);
}

/** What two people have written to each other; begun where they never have, and brought back where she has deleted it. */
export async function openConversation(user: User, other: User): Promise<Chat | null> {
  const where = [user, other].map(
    ({ firebaseId }): Condition => [`members.${firebaseId}.firebaseId`, '==', firebaseId],
  );
  const mode: Condition = ['mode', '==', ChatMode.CONVERSATION];
  const [known] = await read('ChatView/initializeChat/byReceiverId', () =>
    backend.documents.find({ collection: 'chats', where: [...where, mode] }),
  );
  // The clock of the store says from when on she reads.
  if (!known) return retrieveChat((await startChatWithMembers(user, other)).id!);
  const chat = asChat(known);
  if (!chat.isChatActive()) await reactiveChat(chat);
  return chat;
}

/** The support has answered after she had closed the chat: there she goes on. Else she begins a new one. */
export async function openSupportChat(user: User): Promise<Chat | null> {
  const own = (field: keyof ChatMember) => new Chat().getMemberField(String(user.firebaseId), field);
  const where: Condition[] = [
    [own('active'), '==', true],
    ['mode', '==', ChatMode.SUPPORT],
    [own('agent'), '==', false],
  ];
  const found = await read('SupportChatView/initializeChat', () =>
    backend.documents.find({ collection: 'chats', where }),
  );
  // Asked for here: no store has an index for a range of what one person has not read.
  const answered = found.map(asChat).find(chat => chat.getSender()?.unread);
  // Who answers has joined it by then.
  return answered ?? retrieveChat((await startSupportChat(user)).id!);
}

const MOST_MESSAGES = 50;

/** Those that the signed-in person sees, from a moment on. */
const messagesOf = (chat: Chat, since: Date | null): Query => ({
  collection: `${addressOf(chat)}/messages`,
  where: [
    ...(since ? [['createdAt', '>=', since] as Condition] : []),
    ['receivers', 'array-contains', chat.getCurrentFirebaseId()],
  ],
  orderBy: ['createdAt', 'desc'],
});

/** An answer of the support that brings a chat back stands under the question. */
const seenSince = (chat: Chat) => (chat.mode === ChatMode.SUPPORT ? null : (chat.getSender()?.activeAt ?? null));

/** The newest, the oldest of them first. */
export async function retrieveMessages(chat: Chat): Promise<ChatMessage[]> {
  const query = { ...messagesOf(chat, seenSince(chat)), limit: MOST_MESSAGES };
  const found = await read('ChatView/retrieveInitialMessages', () => backend.documents.find(query));
  return found.map(asMessage).reverse();
}

export const followChat = (chat: Chat, tell: (chat: Chat) => void) =>
  followDocument('ChatView/chatSubscription', addressOf(chat), found => found.data && tell(asChat(found)));

/** Tells all that were written since, the oldest first, at each new one. */
export const followMessages = (chat: Chat, since: () => Date | null, tell: (messages: ChatMessage[]) => void) =>
  followQuery(
    'ChatView/messageSubscription',
    () => messagesOf(chat, since()),
    found => tell(found.map(asMessage).reverse()),
  );

/** The chats in which she takes part and for which the conditions hold. */
export function followChats(tag: string, where: Condition[], tell: (chats: Chat[]) => void) {
  const field = (name: keyof ChatMember) => new Chat().getMemberField(new Chat().getCurrentFirebaseId(), name);
  const query: Query = { collection: 'chats', where: [[field('active'), '==', true], ...where] };
  return followQuery(
    tag,
    () => query,
    found => tell(found.map(asChat)),
  );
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
