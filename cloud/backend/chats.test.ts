/*
 * Runs the client's chat functions against the backend's documents part, with an in-memory store
 * and no network between them. `CloudDocuments` sends its requests to `ask`, which hands them
 * straight to `part.answer` in the name of whoever the session holds, so `signInAs` changes who
 * asks from one call to the next. The tests check the results through `read` and `cloud.get`,
 * which go to the store directly and not through the rights of the person signed in. One store
 * serves all tests, and each of them starts a chat of its own.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import {
  ChatsApi,
  deleteChat,
  reactiveChat,
  sendMessage,
  setArchive,
  setFlag,
  startChatWithMembers,
  startSupportChat,
  updateMemberDate,
} from '@/api/chats';
import { provideSession, session } from '@/foundation/session';
import { User } from '@/models/accounts/User';
import { Chat } from '@/models/chats/Chat';
import { ChatMessage } from '@/models/chats/ChatMessage';
import { backend } from '@/platform/backend';
import { CloudDocuments } from '@/platform/backend/cloud/CloudDocuments';
import { decode, encode } from '@/platform/backend/values';
import type { Refusal } from '../http';
import { openStore } from '../store';
import { backendPart } from './backendPart';
import { Documents } from './documents';

/**
 * The index gives Ana the id 1 and Ben the id 2, the numbers that the tests later expect in the
 * calls of `push`.
 */
const [ana, ben] = ['ana', 'ben'].map((firebaseId, index) =>
  new User().deserialize({ id: index + 1, firebaseId, firstName: firebaseId }),
);
const signInAs = (user: User) => provideSession({ ...session(), getUser: () => user });

const store = openStore(':memory:');
const cloud = new Documents(store);
/** Whoever is signed in on this device asks. */
const identity: any = { verifyIdToken: (uid: string) => ({ uid }), deviceOf: () => null };
const part = backendPart(store, cloud, { identity, isMember: () => false, mayWriteTo: () => true });
const ask = async (path: string, body: unknown) => {
  const headers = { authorization: `Bearer ${session().getUser()?.firebaseId}` };
  const exchange: any = { method: 'POST', path: `/backend/${path}`, headers, body: encode(body), json: () => body };
  try {
    return decode(String((await part.answer(exchange)).body));
  } catch (refusal) {
    // The refusal carries its name in `reference`, while the tests below look for it in `code`, as
    // on a device.
    throw Object.assign(refusal as Refusal, { code: (refusal as Refusal).reference });
  }
};
const push = jest.spyOn(ConnectionManager.getInstance(ChatsApi), 'notificationSendChat');

beforeAll(() => {
  Object.assign(backend, { documents: new CloudDocuments(ask, null as never) });
});
beforeEach(() => {
  signInAs(ana);
  // Telling fails in every test, so a message has to be stored and counted although its
  // notification is rejected. The reset also empties the calls of the test before.
  push.mockReset().mockRejectedValue(new Error('nobody can be told now'));
});
afterAll(() => {
  provideSession(null);
  store.close();
});

/** The chat as the store has it now, for whoever is signed in. */
const read = ({ id }: Chat) => new Chat().deserialize(cloud.get(`chats/${id}`).document.data);
/**
 * The receivers come from the caller's copy of the chat, not from the store. The message is handed
 * back so that a test can find it by its id or send it again.
 */
const write = (chat: Chat, text: string) => {
  const message = ChatMessage.createTextMessage(text, chat.getAllMembers());
  return sendMessage(chat, message).then(() => message);
};

test('a message brings the chat back to somebody who had deleted it, and counts once when it is sent twice', async () => {
  const chat = await startChatWithMembers(ana, ben);
  signInAs(ben);
  await deleteChat(chat);
  expect(read(chat).getSender()).toMatchObject({ active: false, unread: 0 });

  signInAs(ana); // whose copy still calls Ben active
  const message = await write(chat, 'Ten o’clock?');
  // The same message with the same id goes out again: Ben's unread count must stay at 1, not rise
  // to 2.
  await sendMessage(chat, message);
  const { members, lastMessage } = read(chat);
  expect(members).toMatchObject({ ana: { unread: 0 }, ben: { active: true, unread: 1 } });
  expect(lastMessage?.text).toBe('Ten o’clock?');
  expect(cloud.get(`chats/${chat.id}/messages/${message.id}`).document.data).toMatchObject({
    chatId: chat.id,
    receptorType: 'user',
    senderFirebaseId: 'ana',
    receivers: ['ana', 'ben'],
    createdAt: lastMessage?.createdAt,
  });
  expect(push).toHaveBeenCalledWith(1, 2, 'Ten o’clock?', chat.id, expect.any(String), null);
});

test('two devices that write at once both count', async () => {
  const chat = await startChatWithMembers(ana, ben);
  // All three start before any has finished. If each read the count 0 and wrote back 1, two
  // messages would be lost from it.
  await Promise.all(['One', 'Two', 'Three'].map(text => write(chat, text)));
  expect(read(chat).members?.ben.unread).toBe(3);
});

test("what one member does with a chat leaves the other's side alone", async () => {
  const chat = await startChatWithMembers(ana, ben);
  await write(chat, 'Hello');
  signInAs(ben);
  await setFlag(chat, 'green');
  await setArchive(chat, true);
  await updateMemberDate(chat);
  const { ana: first, ben: second } = read(chat).members!;
  // The message had raised Ben's count; after his three calls it is 0 again, and none of them has
  // touched Ana's entry.
  expect(second).toMatchObject({ flag: 'green', archive: true, unread: 0 });
  expect(first).toMatchObject({ flag: null, archive: false });

  await deleteChat(chat);
  expect(read(chat).isChatActive()).toBe(false);
  await reactiveChat(chat);
  expect(chat.isChatActive()).toBe(true);
  expect(chat.lastMessage?.text).toBe('Hello'); // this copy was read again
});

test('nobody reads or changes a chat of others, or what others have in hers', async () => {
  const chat = await startChatWithMembers(ana, ben);
  const message = await write(chat, 'Between us');
  const [path, sent] = [`chats/${chat.id}`, `chats/${chat.id}/messages/${message.id}`];
  const { documents } = backend;
  // A copy of Ana's message under a new id, with Eva among the receivers. It names Ana as sender
  // until a case overrides that.
  const forged = { ...message.toJSON(), id: 'new', receivers: ['ana', 'eva'] };
  // Waits for all changes before it judges them, so that no later rejection stays unhandled. A
  // change that went through gives 'fulfilled' and fails the comparison.
  const refused = async (changes: Promise<unknown>[]) => {
    for (const { status, reason } of (await Promise.allSettled(changes)) as any[])
      expect([status, reason?.code]).toEqual(['rejected', 'documents/permission-denied']);
  };
  signInAs(new User().deserialize({ id: 3, firebaseId: 'eva' }));
  await refused([
    documents.get(path),
    documents.get(sent),
    documents.find({ collection: `${path}/messages` }),
    documents.update(path, { 'members.eva': { firebaseId: 'eva', agent: false } }),
    documents.set(`${path}/messages/new`, { ...forged, senderFirebaseId: 'eva' }),
  ]);
  // Ben is a member, so being a stranger cannot be the reason here: the refusals must come from
  // what he tries to change.
  signInAs(ben);
  await refused([
    documents.set(`${path}/messages/new`, forged), // in Ana's name
    documents.update(sent, { text: 'Something else' }),
    documents.update(path, { 'members.ben.agent': true }),
    documents.update(path, { 'members.ana.archive': true }),
    documents.update(path, { lastMessage: { text: 'Never sent', createdAt: new Date() } }),
    documents.transaction(async transaction => {
      transaction.set(`${path}/messages/new`, { ...forged, senderFirebaseId: 'ben' });
      transaction.update(path, { 'members.ana.unread': 1, 'members.ana.activeAt': new Date() }); // hides the older ones
    }),
    documents.delete(path),
  ]);
});

test('only agents are told of messages to the support', async () => {
  const chat = await startSupportChat(ana);
  // Ana is alone in this chat. Her message is stored, yet the chat itself gets no last message
  // from it.
  const alone = await write(chat, 'Is anybody there?');
  expect(cloud.get(`chats/${chat.id}/messages/${alone.id}`).document.data).not.toBeNull();
  expect(read(chat).lastMessage).toBeNull();

  // Written through `cloud` and not through `backend`, because adding members this way skips the
  // check that a device's write must pass. The dotted names add entries beside Ana's instead of
  // replacing `members`.
  const others = { 'members.eva': { firebaseId: 'eva', userId: 3, agent: true, active: true, unread: 0 } };
  cloud.update(`chats/${chat.id}`, { ...others, 'members.ben': { firebaseId: 'ben', userId: 2, unread: 0 } });
  await write(chat, 'Hello?');
  // The second argument of each call is the receiver's id. Only Eva, with id 3, was told; Ben has
  // no `agent` field, and the first message told nobody.
  expect(push.mock.calls.map(([, receiver]) => receiver)).toEqual([3]);
});
