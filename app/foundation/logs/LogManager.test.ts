/*
 * Runs the log manager against the database store, with a mocked backend, and follows records from
 * the call that makes them to the batch that sends them. Both managers are singletons shared by
 * all tests, so the database is wiped before each one. Nobody is signed in at first, which keeps
 * records in the store, where they can be read back; tests of sending sign in once the store is
 * filled. Console output is silenced, because the manager reports its own failures there.
 */
import { deleteDatabaseAsync } from 'expo-sqlite';
import { provideSession, session } from '../session';
import { DatabaseManager, MAX_PENDING_LOG_DATA_CHARS } from '../store/DatabaseManager';
import { formatDevConsoleMessage } from './formatDevConsoleMessage';
import { LogAction, LogManager, opsLog } from './LogManager';

const mockBackend = {
  auth: { currentUser: jest.fn((): { uid: string } | null => ({ uid: 'signed-in' })) },
  call: jest.fn(),
  recordError: jest.fn(),
};
jest.mock('@/platform/backend', () => ({
  // A getter, because jest lifts the mock above the constants: `mockBackend` is read only when a
  // call needs it, after it has its value.
  get backend() {
    return mockBackend;
  },
}));

const log = LogManager.getInstance();
const store = DatabaseManager.getInstance();
/**
 * The events of each batch, taken from the third argument of the backend call.
 */
const sent = () => mockBackend.call.mock.calls.map(([, , { events }]) => events);
const stored = async () => (await store.getPendingLogs(500)).map(row => JSON.parse(row.data));
/** `opsLog` returns before the record is stored; a later record is stored after it. */
const settled = () => log.addLog(LogAction.GENERAL, { type: 'settled' });

beforeEach(async () => {
  // An open database cannot be deleted, so the store lets go of it first.
  await store.release();
  await deleteDatabaseAsync('tandrel-logs.db');
  mockBackend.call.mockReset().mockResolvedValue(null);
  mockBackend.auth.currentUser.mockReturnValue(null);
  jest.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => provideSession(null));

const signIn = () => mockBackend.auth.currentUser.mockReturnValue({ uid: 'signed-in' });

// A `type` in the data wins over the name of the event. Anything that is not a plain record, null
// and lists included, goes under `message`.
it('builds each record from the event and what is told about it', async () => {
  opsLog(LogAction.ORDER, 'created', { orderId: 5, type: 'x' });
  opsLog(LogAction.ORDER, 'created');
  opsLog(LogAction.ORDER, 'created', 'ok');
  opsLog(LogAction.ORDER, 'created', null);
  opsLog(LogAction.ORDER, 'created', [1]);
  await settled();
  // The last record is the one from `settled`, which only marks that the others are stored.
  expect((await stored()).slice(0, -1)).toEqual([
    { type: 'x', orderId: 5 },
    { type: 'created' },
    { type: 'created', message: 'ok' },
    { type: 'created', message: null },
    { type: 'created', message: [1] },
  ]);
});

it('hears of what nobody has caught', async () => {
  const [failure, reason] = [new Error('no such screen'), new Error('no such order')];
  // Without a failure of its own, an event is one of those with which browsers talk about themselves.
  window.dispatchEvent(new ErrorEvent('error', { message: 'ResizeObserver loop completed' }));
  window.dispatchEvent(new ErrorEvent('error', { error: failure }));
  // The listener reads nothing but `reason`, so a plain event that carries one will do.
  window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }));
  await settled();
  // Two failures and the record from `settled`: the event without an error has left no trace.
  expect((await stored()).map(({ tag, message }) => [tag, message])).toEqual([
    ['uncaught', 'no such screen'],
    ['uncaught', 'no such order'],
    [undefined, undefined],
  ]);
  expect(mockBackend.recordError.mock.calls).toEqual([[failure], [reason]]);
});

it('goes on after a write that failed', async () => {
  // The batch leaves the queue before it is written, so a failed write loses its records. The loop
  // catches the failure, and later records are still stored.
  jest.spyOn(store, 'insertPendingLog').mockRejectedValueOnce(new Error('disk full'));
  await log.addLog(LogAction.GENERAL, { type: 'lost' });
  await log.addLog(LogAction.GENERAL, { type: 'kept' });
  expect(await stored()).toEqual([{ type: 'kept' }]);
});

it('stamps it with who, where and on which device', async () => {
  // Whatever is not replaced here keeps its default; there is no terminal, which is stored as an
  // empty text.
  provideSession({
    ...session(),
    getUser: () => ({ id: 3, firebaseId: 'auth-3' }) as never,
    getBusiness: () => ({ id: 8 }) as never,
    getApplicationFocus: () => 'pos',
    getSerialNumber: () => 'SN1',
  });
  await log.addLog(LogAction.USER_INFO, { type: 'x' });
  // The user is known by `firebaseId`, not by the numeric id, and the business id 8 is stored as
  // the text '8'.
  expect((await store.getPendingLogs(1))[0]).toMatchObject({
    date: expect.stringMatching(/^\d{4}-\d\d-\d\dT[\d:]{8}\.\d{3}Z$/),
    deviceId: localStorage.getItem('tandrel.device-id'),
    appVersion: '1.0.0',
    businessId: '8',
    terminalId: '',
    userId: 'auth-3',
    focus: 'pos',
    serialNumber: 'SN1',
    action: 'user_info',
  });
});

it('masks secrets at any depth and leaves the caller its own data', async () => {
  // Names are matched by their exact case, so `Password` stays readable while `password` does not.
  const data = { password: 'p', Password: 'kept', cards: [{ cardNumber: 4, maskedPan: '1', at: new Date(0) }] };
  await log.addLog(LogAction.PAYMENT, data);
  expect(await stored()).toEqual([
    {
      password: '****',
      Password: 'kept',
      cards: [{ cardNumber: '****', maskedPan: '****', at: '1970-01-01T00:00:00.000Z' }],
    },
  ]);
  // Masking works on a copy: the caller goes on using the card number after logging it.
  expect(data.cards[0].cardNumber).toBe(4);
});

it('clips what is too long, and names its keys when even that is too much', async () => {
  // One character over the limit is enough to have the record clipped: long texts are cut at 1024
  // characters and nested values emptied.
  const long = 'x'.repeat(MAX_PENDING_LOG_DATA_CHARS + 1);
  await log.addLog(LogAction.GENERAL, { id: 1, long, nested: { a: 1 }, list: [1] });
  await log.addLog(LogAction.GENERAL, long);
  // Each text of 1000 characters escapes the cut at 1024, yet 60 of them are too much together.
  // What remains is a summary with the first 50 keys.
  const wide = Object.fromEntries(Array.from({ length: 60 }, (_, index) => [`key${index}`, 'y'.repeat(1000)]));
  await log.addLog(LogAction.GENERAL, wide);
  const circle: Record<string, unknown> = {};
  // An object that contains itself cannot become JSON; a record of that failure is stored in its
  // place.
  circle.self = circle;
  await log.addLog(LogAction.GENERAL, circle);
  const [clipped, text, summary, failed] = await stored();
  expect(clipped).toEqual({ id: 1, long: `${'x'.repeat(1024)}…[truncated]`, nested: {}, list: [], truncated: true });
  expect(text).toEqual({ truncated: true, value: `${'x'.repeat(MAX_PENDING_LOG_DATA_CHARS - 64)}…[truncated]` });
  expect(summary).toEqual({
    truncated: true,
    type: 'oversized',
    keys: Object.keys(wide).slice(0, 50),
    originalLength: JSON.stringify(wide).length,
  });
  expect(failed.type).toBe('sanitize_failed');
});

/**
 * Each record is awaited and carries its index, so order and gaps show up after sending.
 */
const fill = async (count: number) => {
  for (let index = 0; index < count; index++) await log.addLog(LogAction.GENERAL, { index });
};

it('waits for a sign-in, then sends everything in order, a hundred at a time', async () => {
  await fill(250);
  // Nobody is signed in, so nothing is sent and the records stay where they are.
  await log.flush();
  expect(mockBackend.call).not.toHaveBeenCalled();
  signIn();
  // The second call finds a drain under way and returns at once, so no record is sent twice. The
  // 250 records go as 100, 100 and 50.
  await Promise.all([log.flush(), log.flush()]);
  expect(sent().map(events => events.length)).toEqual([100, 100, 50]);
  expect(
    sent()
      .flat()
      .map(({ data }) => data.index),
  ).toEqual(Array.from({ length: 250 }, (_, index) => index));
  // These records were stored without a user; the one signed in at the time of sending is filled
  // in.
  expect(sent()[0][0]).toMatchObject({ userId: 'signed-in', action: 'general' });
  expect(mockBackend.call).toHaveBeenCalledWith('tandrelFunctionMobileAppLogBatch', 'us-east1', expect.anything());
  expect(await store.countPendingLogs()).toBe(0);
});

it('keeps what the server did not take, and rests until the next drain', async () => {
  await fill(250);
  signIn();
  // The first batch of 100 is taken and the second refused. Rows are deleted only after their
  // batch has gone through, so 250 - 100 = 150 remain.
  mockBackend.call.mockResolvedValueOnce(null).mockRejectedValue(new Error('offline'));
  await log.flush();
  expect(await store.countPendingLogs()).toBe(150);
  await fill(3);
  // With more than 100 records waiting, each new one would start a drain, but the refusal has put
  // the manager to rest. The count stays at the two calls from before.
  expect(mockBackend.call).toHaveBeenCalledTimes(2);
  mockBackend.call.mockResolvedValue(null);
  // An explicit flush ignores the rest and ends it.
  await log.flush();
  expect(await store.countPendingLogs()).toBe(0);
});

it.each([
  [
    { type: 'charge', amount: 10, orderId: 7 },
    '[PAYMENT] | charge | total=10 | orderId=7 | {"type":"charge","amount":10,"orderId":7}',
  ],
  ['hello', '[PAYMENT] hello'],
  [null, '[PAYMENT]'],
])('writes a console line for %j', (data, line) => {
  // The amount of a charge is shown as `total`, ahead of the full data; a text stands alone, and
  // null leaves just the action.
  expect(formatDevConsoleMessage(LogAction.PAYMENT, data)).toBe(line);
});
