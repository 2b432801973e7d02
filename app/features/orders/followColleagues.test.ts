/*
 * Plays the feed, the connection and the server's answers by hand, to check what followColleagues
 * tells the screens. Each test delivers changes, which make the feed ask for orders, then settles
 * those requests in an order of its choosing. What comes out is read from the dispatched events
 * and from the calls of readAnew.
 */
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { ServerError } from '@/foundation/logs/ServerError';
import { provideSession, session } from '@/foundation/session';
import { Order } from '@/models/orders/Order';
import { backend } from '@/platform/backend';
import type { HostedDocument } from '@/platform/backend/contract';
import { followColleagues } from './followColleagues';

/**
 * A timer fires only after the promise callbacks already queued, so the feed has handled an answer
 * by then.
 */
const settle = () => new Promise(resolve => setTimeout(resolve));
const orderAt = (minute: number, orderStatus: string) =>
  new Order().deserialize({ id: 3, orderStatus, updatedAt: `2026-03-01T10:0${minute}:00Z` });
const change = (version: number, more = {}) => ({
  id: `${version}`,
  path: '',
  data: { version, entity: 'order', entityId: 3, ...more },
});

let deliver: (documents: HostedDocument[]) => void;
let connect: (isConnected: boolean) => void;
/** Each answer about an order, as the test gives it. */
let answers: { resolve(order: Order): void; reject(failure: Error): void }[];
let seen: unknown[];
let readAnew: jest.Mock;
let stop: () => void;

beforeEach(async () => {
  [answers, seen, readAnew] = [[], [], jest.fn()];
  // Keeps the feed's own callback, so that a test can hand it documents as the backend would.
  jest.spyOn(backend.documents, 'listenToQuery').mockImplementation((_, onChanges) => {
    deliver = onChanges;
    return () => {};
  });
  jest.spyOn(backend.documents, 'watchConnection').mockImplementation(tell => {
    connect = tell;
    // Being connected at first is no return from a cut, so this alone does not call readAnew.
    tell(true);
    return () => {};
  });
  // The feed starts from version 4, so 5 is the first change that counts as fresh.
  jest.spyOn(ConnectionManager.getInstance(AssistanceApi), 'retrieveCounters').mockResolvedValue(4);
  jest
    .spyOn(OrderManager.getInstance(), 'retrieveOrder')
    .mockImplementation(() => new Promise((resolve, reject) => answers.push({ resolve, reject })));
  provideSession({
    ...session(),
    // Without a firebaseId or an owner the feed would never begin to listen.
    getUser: () => ({ id: 1, firebaseId: 'elena' }) as never,
    getOwner: () => ({ userId: null, businessId: 7 }),
  });
  const events = EventManager.getInstance();
  const subscriber = events.subscribeEvent(EventType.ORDER_CHANGED, ({ orderStatus }) => seen.push(orderStatus));
  const end = followColleagues(readAnew);
  // The feed is shared by the whole module: unless it is ended, the next test would inherit its
  // reached version and its change times.
  stop = () => {
    end();
    subscriber.unsubscribe();
  };
  // Listening starts only once the counter has been answered; before that, deliver is not set.
  await settle();
});
afterEach(() => {
  stop();
  provideSession(null);
});

test('an answer that comes late does not undo what was done with an order since', async () => {
  deliver([change(5)]);
  // The feed comes whole each time: 5 is already reached, so only 6 causes a second request, which
  // is answers[1].
  deliver([change(5), change(6)]);
  answers[1].resolve(orderAt(2, 'completed'));
  await settle();
  // Minute 1 is older than minute 2, which was told already, so this answer is dropped.
  answers[0].resolve(orderAt(1, 'in_progress'));
  await settle();
  expect(seen).toEqual(['completed']);

  deliver([change(5), change(6), change(7)]);
  // The feed also notes changes made on this device: minute 4 is recorded here, and the answer
  // from minute 3 loses against it.
  EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, orderAt(4, 'canceled'));
  answers[2].resolve(orderAt(3, 'completed'));
  await settle();
  expect(seen).toEqual(['completed', 'canceled']);
});

test('an order whose answer was lost is asked for again when the connection is back, and the lists with it', async () => {
  deliver([change(5)]);
  answers[0].reject(new Error('AxiosError: Network Error'));
  await settle();
  connect(false);
  expect([answers.length, readAnew.mock.calls.length]).toEqual([1, 0]);
  // The return asks for the missed order at once, without waiting for the retry timer.
  connect(true);
  answers[1].resolve(orderAt(1, 'canceled'));
  await settle();
  expect([seen, readAnew.mock.calls.length]).toEqual([['canceled'], 1]);
});

test('an order that a colleague has paid leaves the lists of whoever sees it no longer', async () => {
  const hidden: number[] = [];
  const subscriber = EventManager.getInstance().subscribeEvent(EventType.ORDER_HIDDEN, ({ id }) => hidden.push(id));
  deliver([change(5)]);
  // A 404 counts as a refusal, so the order is hidden instead of being asked for again.
  answers[0].reject(Object.assign(new ServerError('a', 'a', 'Not found'), { status: 404 }));
  await settle();
  subscriber.unsubscribe();
  expect(hidden).toEqual([3]);
});

test('after a sleep that was longer than changes are kept, all is read anew', () => {
  // Without an entityId there is no order to ask for, so only readAnew is called.
  deliver([change(9, { action: 'missed', entityId: undefined })]);
  expect([answers.length, readAnew.mock.calls.length]).toEqual([0, 1]);
});
