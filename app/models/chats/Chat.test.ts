/*
 * Checks what a chat shows the signed-in person and when a message counts as read. The session is
 * replaced for the whole run, since `Chat` finds its own member by the session's `firebaseId` at
 * each call: `ana` is the sender, everybody else a receiver.
 */
import { provideSession, session } from '@/foundation/session';
import { User } from '../accounts/User';
import { Chat } from './Chat';
import { ChatMessage } from './ChatMessage';

const sent = new Date('2026-05-12T10:00:00.000Z');
/**
 * One millisecond is the smallest step of a `Date`, so the two times test both sides of each
 * comparison.
 */
const after = new Date(sent.getTime() + 1);

beforeAll(() => {
  const user = new User().deserialize({ id: 1, firebaseId: 'ana' });
  provideSession({ ...session(), getUser: () => user });
});
afterAll(() => provideSession(null));

const chat = (own: object) =>
  new Chat().deserialize({
    id: 'c1',
    lastMessage: { text: 'See you at ten', createdAt: sent },
    members: { ana: { firebaseId: 'ana', active: true, ...own }, ben: { firebaseId: 'ben' } },
  });

test('who came back after the last message does not see it', () => {
  // Equal times still show the text, as only a strictly later `activeAt` hides it. Null is read as
  // now, so the third case needs a clock that is past `sent`.
  const texts = [sent, after, null].map(activeAt => chat({ activeAt }).getLastMessageText());
  expect(texts).toEqual(['See you at ten', null, null]);
});

test('dates and members come back from the text that screens hand on', () => {
  // The time goes in as the store's seconds and nanoseconds and comes back from JSON as text, so
  // `normalize` has to read both.
  const copy = chat({ activeAt: { seconds: sent.getTime() / 1000, nanoseconds: 0 } })
    .getSerialized()
    .deserialize();
  expect(copy.getSender()?.activeAt).toEqual(sent);
  expect(copy.getReceiver()?.firebaseId).toBe('ben');
  expect(copy.getAllReceivers()).toHaveLength(1);
  expect([copy.isChatActive(), chat({ active: false }).isChatActive()]).toEqual([true, false]);
});

test('whoever answers for the support sees who has asked, and she the first who answers', () => {
  const agent = (firebaseId: string) => [firebaseId, { firebaseId, agent: true }];
  const others = (...members: unknown[][]) =>
    new Chat().deserialize({ members: Object.fromEntries([['ana', { firebaseId: 'ana' }], ...members]) });
  const asking = ['zoe', { firebaseId: 'zoe', agent: false }];
  // `ben` comes first but is an agent, so the search passes over him.
  expect(others(agent('ben'), asking).getReceiver()?.firebaseId).toBe('zoe');
  // With agents only, the first member in insertion order is taken.
  expect(others(agent('ben'), agent('cleo')).getReceiver()?.firebaseId).toBe('ben');
});

test('a message is read once its receiver has looked at that time or later', () => {
  const message = new ChatMessage().deserialize({ createdAt: after });
  expect([after, sent, null].map(lookedAt => message.isRead(lookedAt))).toEqual([true, false, false]);
});
