/*
 * Evaluates the text of firestore.rules against made-up requests and compares each verdict with an
 * expected one. `may` is built once from that text; every test hands it a way, a path and the
 * situation: who asks, the document before and after, and other documents that a rule may look up.
 * Tables of allowed and refused rows come first, then a sweep over the `rules` of the local cloud,
 * and last the chats, whose sides need finer cases. The samples are shared by the tests, so
 * variations are made as copies.
 */
import { readFileSync } from 'node:fs';
import { type Asked, NOW, readRules } from '../../tests/support/firebase/readRules';
import { rules } from './rules';

/**
 * The path is relative to the working directory, so the tests have to be started from the folder
 * that contains `firebase`.
 */
const may = readRules(readFileSync('firebase/firestore.rules', 'utf8'));

const people = {
  nobody: null,
  ana: { uid: 'ana', token: {} },
  eva: { uid: 'eva', token: {} },
  /** Works for business 1. */
  rosa: { uid: 'rosa', token: { businessIds: [1] } },
  /** Nobody is signed in there, but it may print. */
  printer: { uid: 'device-8', token: { deviceId: 8 } },
  /** Has asked for a card to be read. */
  reading: { uid: 'request-8', token: { requestId: 8 } },
} satisfies Record<string, Asked['auth']>;
/**
 * `satisfies` leaves the keys of `people` as they are, so a row that names somebody else does not
 * compile.
 */
type Person = keyof typeof people;

const display = { memberIds: ['ana'], state: 'available', name: 'Counter' };
const station = { businessId: 1, name: 'Stove' };
/**
 * A task names neither a business nor members. Whether somebody may touch it has to follow from
 * the workstation above it.
 */
const task = { status: 'pending', quantity: 2 };
const print = { memberIds: ['ana'], status: 'none', requestPayload: 'a ticket' };
/**
 * Without a business it belongs to the two people named. Rosa may move it to business 1, which her
 * token lists; Ana may not, though she is named too.
 */
const terminal = { memberIds: ['ana', 'rosa'], businessId: null, terminalId: 3 };
const travel = { travelerId: 'rosa', businessId: 1, memberIds: ['rosa', 'ana'], latitude: 1 };

/**
 * A null `before` means that there is no such document. A null `change` means that nothing is
 * written, as in reads and deletions.
 */
type Row = [who: Person, way: Parameters<typeof may>[0], path: string, before: object | null, change: object | null];
const allowed: Row[] = [
  ['nobody', 'get', 'general/version', {}, null],
  ['ana', 'get', 'customerDisplays/7', display, null],
  ['ana', 'get', 'customerDisplays/7', null, null],
  ['ana', 'update', 'customerDisplays/7', display, { state: 'ordering' }],
  ['rosa', 'update', 'workstations/3', station, { status: 'inactive' }],
  ['rosa', 'list', 'workstations/3/tasks/9', task, null],
  ['rosa', 'update', 'workstations/3/tasks/9', task, { status: 'canceled', silent: true }],
  ['rosa', 'list', 'tables/4', { businessId: 1 }, null],
  ['ana', 'list', 'proxyDevices/8/requests/a', print, null],
  ['printer', 'list', 'proxyDevices/8/requests/a', print, null],
  ['printer', 'update', 'proxyDevices/8/requests/a', print, { status: 'pending' }],
  ['reading', 'get', 'paymentRequests/8', { status: 'paid' }, null],
  ['rosa', 'update', 'paymentDevices/6', terminal, { terminalId: 4, businessId: 1 }],
  ['ana', 'update', 'paymentDevices/6', { ...terminal, businessId: 1 }, { terminalId: null }],
  ['rosa', 'update', 'travels/5', travel, { latitude: 2 }],
  ['ana', 'get', 'travels/5', travel, null],
  ['ana', 'list', 'users/ana/syncs/1', {}, null],
];
/**
 * Many of these rows differ from an allowed one in a single point: Ana may read the travel but not
 * move it, since Rosa is the traveler.
 */
const refused: Row[] = [
  ['ana', 'update', 'general/version', {}, { current: 1 }],
  ['ana', 'get', 'secrets/1', {}, null],
  ['eva', 'get', 'customerDisplays/7', display, null],
  ['nobody', 'get', 'customerDisplays/7', display, null],
  ['ana', 'update', 'customerDisplays/7', display, { name: 'Bar' }],
  ['ana', 'delete', 'customerDisplays/7', display, null],
  ['ana', 'create', 'customerDisplays/9', null, display],
  ['eva', 'list', 'workstations/3/tasks/9', task, null],
  ['rosa', 'update', 'workstations/3/tasks/9', task, { status: 'completed' }],
  ['rosa', 'update', 'workstations/3/tasks/9', task, { quantity: 1 }],
  ['printer', 'get', 'proxyDevices/9', station, null],
  ['printer', 'update', 'proxyDevices/8/requests/a', print, { requestPayload: '' }],
  ['reading', 'list', 'proxyDevices/8/requests/a', print, null],
  ['printer', 'get', 'paymentRequests/8', { status: 'paid' }, null],
  ['ana', 'update', 'paymentDevices/6', terminal, { businessId: 1 }],
  ['ana', 'update', 'travels/5', travel, { latitude: 2 }],
  ['eva', 'list', 'users/ana/notifications/1', {}, null],
  ['ana', 'get', 'users/ana/secrets/1', {}, null],
];
test.each([...allowed.map(row => [...row, true] as const), ...refused.map(row => [...row, false] as const)])(
  '%s may %s %s, which is %j, and make it %j: %s',
  (who, way, path, before, change, answer) => {
    const others = { 'workstations/3': station };
    // The change is laid over the old document, so a row lists only the fields that differ: `{
    // latitude: 2 }` leaves the traveler and the members of the travel in place. A null change
    // stays null.
    const asked = { auth: people[who], before, after: change && { ...before, ...change }, others };
    expect(may(way, path, asked as Asked)).toBe(answer);
  },
);

// Compares in one direction only: what the local cloud lets devices do must work here too. It does
// not notice where these rules allow more; the refused rows above are there for that.
test.each(Object.entries(rules))('%s are no less open than in the local cloud', (kind, { own = [] }) => {
  const [collection, inner] = kind.split('/');
  // 'workstations/tasks' becomes 'workstations/1/tasks/1' and 'users/syncs' becomes
  // 'users/ana/syncs/1'. For 'tables' there is no inner collection, so `filter` drops the last two
  // steps and 'tables/1' remains.
  const path = [collection, collection === 'users' ? 'ana' : 1, inner, inner && 1].filter(Boolean).join('/');
  // One caller who meets every kind of condition at once: her uid, business, device and request
  // match the path and the document below.
  const auth = { uid: 'ana', token: { businessIds: [1], deviceId: 1, requestId: 1 } };
  const before = {
    ...{ memberIds: ['ana'], businessId: 1, travelerId: 'ana', status: 'pending' },
    ...{ members: { ana: {} }, receivers: ['ana'] },
  };
  const others = { 'workstations/1': station };
  expect(may('get', path, { auth, before, others })).toBe(true);
  // A field counts as changeable if either value is accepted, because no single one suits all: the
  // local rule lets the status of a task become 'canceled' but not null.
  const mayChange = (field: string) =>
    ['canceled', null].some(value =>
      may('update', path, { auth, before, after: { ...before, [field]: value }, others }),
    );
  // Comparing the list of refused fields with an empty one makes a failure name the fields. Kinds
  // without `own` are only tested for reading.
  expect(own.filter(field => !mayChange(field))).toEqual([]);
});

describe('a chat', () => {
  const side = { active: true, unread: 0, agent: false, archive: false };
  const members = { ana: { ...side, firebaseId: 'ana' }, eva: { ...side, firebaseId: 'eva' } };
  const chat = { id: 'c', mode: 'conversation', lastMessage: null, members };
  // Copies the chat with one side altered, so that the other side and the shared `chat` stay as
  // they were.
  const changed = (who: 'ana' | 'eva', change: object) => ({
    ...chat,
    members: { ...members, [who]: { ...members[who], ...change } },
  });
  const lastMessage = { text: 'Hello', createdAt: NOW };
  // Writing a message also touches the other's side: her unread count goes from 0 to 1 together
  // with the new last message.
  const sent = { ...changed('eva', { unread: 1 }), lastMessage };
  // Differs from `sent` only in `activeAt` on Eva's side. That is refused while she still has the
  // chat, and accepted further down once she has deleted it.
  const hidden = { ...changed('eva', { unread: 1, activeAt: NOW }), lastMessage };

  test.each([
    ['she archives it for herself', 'ana', changed('ana', { archive: true }), true],
    ['she writes a message', 'ana', sent, true],
    ['she hides what was written from the other', 'ana', hidden, false],
    ['she archives it for the other', 'ana', changed('eva', { archive: true }), false],
    ['she makes herself an agent', 'ana', changed('ana', { agent: true }), false],
    ['she makes up an old message', 'ana', { ...sent, lastMessage: { text: 'Hello', createdAt: 0 } }, false],
    ['a stranger joins', 'rosa', { ...chat, members: { ...members, rosa: side } }, false],
  ])('changes when %s (%s)', (_, who, after, answer) => {
    expect(may('update', 'chats/c', { auth: people[who as Person], before: chat, after })).toBe(answer);
  });

  const { ana, eva, rosa, nobody } = people;
  test('comes back with a message to somebody who has deleted it', () => {
    // Eva's side is inactive here, while `hidden` is built from the active one, so the write sets
    // her side active again from NOW on.
    const before = changed('eva', { active: false, activeAt: null });
    expect(may('update', 'chats/c', { auth: ana, before, after: hidden })).toBe(true);
    const forever = { ...hidden, members: { ...members, eva: { ...side, unread: 1, activeAt: 9999 } } };
    expect(may('update', 'chats/c', { auth: ana, before, after: forever })).toBe(false);
  });

  test('is begun and read by whoever takes part in it, and messages are written in nobody else’s name', () => {
    expect(may('create', 'chats/c', { auth: ana, before: null, after: chat })).toBe(true);
    expect(may('create', 'chats/c', { auth: rosa, before: null, after: chat })).toBe(false);
    // Nobody may get by creating a chat what an update refuses, so the agent flag is tried here as
    // well.
    const asAgent = changed('ana', { agent: true });
    expect(may('create', 'chats/c', { auth: ana, before: null, after: asAgent })).toBe(false);
    expect([ana, rosa].map(auth => may('list', 'chats/c', { auth, before: chat }))).toEqual([true, false]);

    // The rule of a message has to find the chat above it, which is why the chat is passed among
    // the other documents.
    const others = { 'chats/c': chat };
    const message = { senderFirebaseId: 'ana', receivers: ['ana', 'eva'], createdAt: NOW };
    const write = (auth: Asked['auth']) =>
      may('create', 'chats/c/messages/m', { auth, before: null, after: message, others });
    // Eva takes part in the chat but is refused, because the message names Ana as its sender.
    expect([write(ana), write(eva), write(rosa)]).toEqual([true, false, false]);
    const read = (auth: Asked['auth']) => may('list', 'chats/c/messages/m', { auth, before: message, others });
    expect([read(eva), read(rosa), read(nobody)]).toEqual([true, false, false]);
  });
});
