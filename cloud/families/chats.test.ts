/*
 * Tests chats from both sides: the documents that hold members and messages, and the REST answers
 * for the bell, the push, the search for people and the right to write. One backend serves all the
 * tests, and they build on each other. The inbox test expects the chat c1 from the first one, and
 * the search test needs Ada, who is inserted in the support test. Elena, Aisha and Tom are members
 * of the same business throughout.
 */
import type { Fields } from '@/platform/backend/contract';
import type { Row } from '../rest/records';
import { openTestRest } from '../rest/testing';
import { mayWriteTo } from './chats';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
let aisha: Row;
let tom: Row;

beforeAll(async () => {
  rest = await openTestRest();
  [elena, aisha, tom] = ['Elena', 'Aisha', 'Tom'].map(rest.member);
});

/**
 * Members are keyed by firebaseId, so a path such as members.ada.unread reaches the counter of one
 * person.
 */
const member = (person: Row, fields: object = {}) => ({
  [person.firebaseId]: { firebaseId: person.firebaseId, active: true, unread: 0, agent: false, ...fields },
});
const begin = (id: string, mode: string, ...people: Row[]) =>
  rest.documents.set(`chats/${id}`, { id, mode, members: Object.assign({}, ...people.map(one => member(one))) });
/**
 * Stores a message and marks it unread for its receiver in one commit. The text also serves as the
 * id of the message, so the same text twice in a chat would overwrite the first. The counter is
 * set to 1, not raised, however many messages there are.
 */
const write = (chatId: string, text: string, from: Row, to: Row, receptorType = 'user') => {
  const receivers = [from.firebaseId, to.firebaseId];
  const message = { chatId, text, receptorType, receivers, senderFirebaseId: from.firebaseId };
  const unread = `members.${to.firebaseId}.unread`;
  rest.documents.commit([
    { kind: 'set', path: `chats/${chatId}/messages/${text}`, data: message },
    { kind: 'update', path: `chats/${chatId}`, data: { [unread]: 1 } },
  ]);
};
/**
 * Gives a pair: the lines behind the bell as "title: content", and the counts by kind.
 */
const bellOf = async (person: Row) => {
  const { messages } = await rest.ask(person, 'GET', 'v1/users/me/messages?from=0&limit=25');
  const { counts } = await rest.ask(person, 'GET', 'v1/users/me/messages/counts');
  return [messages.map(({ title, content }: Row) => `${title}: ${content}`), counts];
};

test('a chat stands behind the bell once, with its newest message, until it is read', async () => {
  begin('c1', 'conversation', elena, aisha);
  write('c1', 'Hello', aisha, elena);
  write('c1', 'Are you there?', aisha, elena);
  // Two messages make one entry, which shows the newer text under the name of its sender.
  expect(await bellOf(elena)).toEqual([['Aisha Khan: Are you there?'], { chat: 1 }]);
  expect(await bellOf(aisha)).toEqual([[], {}]);
  const push = { userId: elena.id, entityId: 'c1' };
  expect(await rest.send(aisha, 'POST', 'v1/users/me/chat-push', push)).toMatchObject({ status: 200 });
  // Tom is not a member of c1, so for him the chat does not exist.
  expect(await rest.send(tom, 'POST', 'v1/users/me/chat-push', push)).toMatchObject({ status: 404 });
  // Setting the counter back is all that reading takes; the messages stay where they are.
  rest.documents.update('chats/c1', { [`members.${elena.firebaseId}.unread`]: 0 });
  expect((await bellOf(elena))[1]).toEqual({});
});

test('whoever answers for the platform joins each new support chat, and is told what is asked there', async () => {
  const fields = { firstName: 'Ada', lastName: 'Berg', firebaseId: 'ada', code: 'ada', role: 'admin' };
  // Ada has to exist before the chat begins, since she is expected among its members from the
  // start.
  const ada = rest.records.insert('users', 'system', fields);
  begin('s1', 'support', tom);
  // Only Tom was given as a member, so Ada's entry can only have been added by the backend.
  const { members } = rest.documents.get('chats/s1').document.data as Fields & { members: Record<string, Fields> };
  expect(members.ada).toMatchObject({ agent: true, active: true, fullName: 'Ada Berg' });
  write('s1', 'How do I close?', tom, ada, 'unknown');
  write('s1', 'Press the lock.', ada, tom, 'unknown');
  expect(await bellOf(ada)).toEqual([['Tom Silva: How do I close?'], { chat: 1 }]);
  // Tom's counter was set to 1 by the answer as well, yet his bell stays empty.
  expect(await bellOf(tom)).toEqual([[], {}]);
});

test('a role without that right writes to colleagues only', () => {
  const { records, owner } = rest;
  // Gus has a user row but no membership in the business, which makes him a stranger to Tom, while
  // Aisha is a colleague.
  const gus = records.insert('users', 'system', { firstName: 'Gus', firebaseId: 'gus', code: 'gus' });
  const writesTo = (other: Row) => mayWriteTo(records, tom.firebaseId, [other.firebaseId]);
  const [membership] = records.list('business-users', owner, { userId: tom.id });
  // Each call inserts another role and points Tom's membership to it, so the permissions replace
  // the earlier ones and do not add up.
  const setRole = (permissions: number[]) => {
    const rolePermissions = permissions.map(id => ({ id, permissionId: id }));
    const role = records.insert('roles', owner, { name: 'Bar', rolePermissions });
    records.update(membership, { customRoleId: role.id });
  };
  // Before a custom role is set, Tom may write to Gus; the role with no permissions takes that
  // away.
  expect(writesTo(gus)).toBe(true);
  setRole([]);
  expect([writesTo(gus), writesTo(aisha)]).toEqual([false, true]);
  setRole([8]);
  expect(writesTo(gus)).toBe(true);
});

test('an inbox finds its chats among those of everybody', () => {
  // Twenty chats without Elena surround c1, so a search that ignored the filter on members would
  // return them too.
  for (let at = 0; at < 20; at++) begin(`other${at}`, 'conversation', aisha, tom);
  const mine = { collection: 'chats', where: [[`members.${elena.firebaseId}.active`, '==', true]] as any };
  expect(rest.documents.find(mine).map(({ id }) => id)).toEqual(['c1']);
});

test('only whoever answers for the platform finds everybody', async () => {
  const find = async (person: Row) => (await rest.ask(person, 'GET', 'v1/users/me/people?search=')).users;
  // The search text is empty, which matches everybody for Ada and still gives Elena an empty list.
  expect(await find(elena)).toEqual([]);
  const ada = rest.records.list('users', 'system', { firebaseId: 'ada' })[0];
  expect((await find(ada)).find(({ id }: Row) => id === elena.id)).toMatchObject({ email: 'elena@harbor.example' });
});

test('a customer writes to whoever serves her, and to the administrator where nobody else would read it', async () => {
  const { records, owner } = rest;
  const clara = records.insert('users', 'system', { firstName: 'Clara', firebaseId: 'clara', code: 'clara' });
  // The visit ties the two together: Tom serves it and Clara asked for it.
  const visit = { professionalUserId: tom.id, requestUserId: clara.id };
  const { id } = records.insert('services', owner, visit);
  const people = async () => {
    const { users } = await rest.ask(clara, 'GET', `v1/users/me/services/${id}/chat-users`);
    return users.map(({ firstName }: Row) => firstName);
  };
  expect(await people()).toEqual(['Tom', 'Clara']);
  // With his email unverified Tom no longer counts as somebody who would read the chat, and Elena
  // takes his place.
  records.update(tom, { emailVerified: false });
  expect(await people()).toEqual(['Elena', 'Clara']);
});
