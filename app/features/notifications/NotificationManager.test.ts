/*
 * Tests how NotificationManager tells of messages that come by live document or by push, using a
 * mocked backend query and real events. The mocked listenToQuery keeps the query it was asked and
 * the callback it was given, so a test can check the one and deliver documents through the other.
 * Every event lands in told as a word and an id, in order. The manager is one shared instance, so
 * each test starts it and releases it afterwards.
 */
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { User } from '@/models/accounts/User';
import { type Message, MessageType } from '@/models/notifications/Message';
import { backend } from '@/platform/backend';
import type { HostedDocument, Query } from '@/platform/backend/contract';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { NotificationManager } from './NotificationManager';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));
// Only opsLog itself is replaced; the rest of the module stays real because the manager also needs
// LogAction from it.
jest.mock('@/foundation/logs/opsLog', () => ({ ...jest.requireActual('@/foundation/logs/opsLog'), opsLog: jest.fn() }));

const manager = NotificationManager.getInstance();
const application = ApplicationManager.getInstance();
const events = EventManager.getInstance();
const told: string[] = [];
let query: Query | undefined;
let deliver: (documents: HostedDocument[]) => void = () => {};
const counts = jest
  .spyOn(ConnectionManager.getInstance(AssistanceApi), 'notificationRetrieveMessagesCounts')
  .mockResolvedValue({});
const find = jest.spyOn(backend.documents, 'find');
/**
 * Waits in real time, long enough for settled promises and for the setTimeout in which
 * loadBadges() does its work.
 */
const flush = () => new Promise(resolve => setTimeout(resolve, 5));

const document = (id: number, fields: object = {}): HostedDocument => ({
  id: `${id}`,
  path: '',
  data: { id, type: MessageType.ORDER, entityId: 7, title: `${id}`, ...fields },
});

beforeAll(() => {
  const listen = (word: string) => (message: Message) => void told.push(`${word} ${message.id}`);
  events.subscribeEvent(EventType.MESSAGE, listen('told'));
  events.subscribeEvent(EventType.MESSAGE_ALERT, listen('alerted'));
  const user = new User().deserialize({ id: 1, firebaseId: 'ana' });
  jest.spyOn(application, 'getUser').mockReturnValue(user);
  jest.spyOn(backend.documents, 'listenToQuery').mockImplementation((asked, onChange) => {
    query = asked;
    deliver = onChange;
    return () => {};
  });
});
beforeEach(async () => {
  // The newest message before the start has id 40, so the manager follows ids above 40.
  find.mockResolvedValue([document(40)]);
  manager.initialize();
  await flush();
  // Emptied in place, since the listeners from beforeAll keep pushing to this same array. The
  // counts are cleared too, because signing in has already loaded them once.
  told.length = 0;
  counts.mockClear();
});
// Releasing also forgets the ids that have come and the focused chat, so nothing carries over to
// the next test.
afterEach(() => manager.release());

test('follows what is new, and tells it once, whichever way it comes', () => {
  expect(query).toMatchObject({ collection: 'users/ana/notifications', where: [['id', '>', 40]] });
  deliver([document(41)]);
  // The same id as the document before it, this time by push: it must add nothing to told.
  manager.onNotification({ notificationId: '41', type: 'order', title: '41', body: '', reference: '' });
  deliver([document(41), document(42)]); // a new connection repeats what it has
  expect(told).toEqual(['told 41', 'alerted 41', 'told 42', 'alerted 42']);
});

test('nobody is alerted of the chat that she reads, of what only changes the counts, or when she wants none', async () => {
  const chat = (id: number, entityId: string) => document(id, { type: MessageType.CHAT, entityId });
  manager.setFocusedEntity('c1', MessageType.CHAT);
  deliver([chat(50, 'c1'), chat(51, 'c2'), document(52, { internal: true })]);
  // 50 belongs to the open chat, so it is told without an alert; 51 is from another chat and gets
  // both; 52 is internal and gets neither.
  expect(told).toEqual(['told 50', 'told 51', 'alerted 51']);
  await flush();
  // One load for each of 50, 51 and 52, as internal messages also refresh the counts.
  expect(counts).toHaveBeenCalledTimes(3);
  const quiet = jest.spyOn(application, 'isNotificationDoNotDisturbEnabled').mockReturnValue(true);
  deliver([document(53)]);
  await flush();
  quiet.mockRestore();
  // With do not disturb on, 53 is still told, but there is no alert and the count of loads stays
  // at 3.
  expect([told.at(-1), counts.mock.calls.length]).toEqual(['told 53', 3]);
});

test('whoever signs in without a network is followed once there is one', async () => {
  // beforeEach has already signed the user in, and a second login of the same user would return at
  // once.
  manager.handleOnUserLogout();
  query = undefined;
  find.mockRejectedValue(new Error('no network'));
  jest.useFakeTimers();
  void manager.handleOnUserLogin();
  // Time for the quick retries to give up. The manager then sets its own timer of 30 seconds,
  // which the second advance runs out.
  await jest.advanceTimersByTimeAsync(5_000);
  expect(query).toBeUndefined();
  find.mockResolvedValue([]);
  await jest.advanceTimersByTimeAsync(30_000);
  jest.useRealTimers();
  // No earlier message was found, so following begins above id 0.
  expect(query).toMatchObject({ where: [['id', '>', 0]] });
});
