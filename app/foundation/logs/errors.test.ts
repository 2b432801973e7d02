/*
 * Follows a failure from error() to the two receivers behind the reporting port, which are
 * replaced by mocks here. The crash reporter gets the failure itself or an Error made of its
 * masked text, and the log gets a flat record with type, tag and description. The tests share this
 * one port, which lives in the module, so it is set anew before each of them.
 */
import { error, serializeErrorForLog } from './errors';
import { provideReporting } from './reporting';
import { CredentialError, ServerError } from './ServerError';

const reporting = { record: jest.fn(), crash: jest.fn() };
beforeEach(() => {
  // Both mocks outlive a test, and record() reads the first call, so calls left from an earlier
  // test would be read instead.
  jest.clearAllMocks();
  // Some tests below put in a port that throws, or none at all.
  provideReporting(reporting);
});
const record = () => reporting.record.mock.calls[0][1];

// The code is an empty string here, and describeError drops empty fields, so the record has no
// code.
it('tells the crash reporter and the log, each in its own way', () => {
  const refused = new ServerError('', 'order/canceled', 'Too late', { orderId: 7 });
  error('OrderView/save', refused);
  expect(reporting.crash.mock.calls[0][0]).toBe(refused);
  expect(record()).toEqual({
    type: 'error',
    tag: 'OrderView/save',
    name: 'ServerError',
    message: 'Too late',
    stack: expect.stringContaining('errors.test'),
    reference: 'order/canceled',
    details: { orderId: 7 },
  });
  expect(`${refused}`).toBe('ServerError: Too late');
});

// Each row is recognised by another mark: the start of the message, a TypeError that speaks of
// fetching, and the end of the code.
it.each([
  new Error('AxiosError: Network Error'),
  new TypeError('Failed to fetch'),
  Object.assign(new Error('The backend cannot be reached'), { code: 'documents/network-request-failed' }),
])('tells the log alone that there was no network: %s', failure => {
  error('HomeView/load', failure);
  expect(reporting.crash).not.toHaveBeenCalled();
  expect(record().message).toBe(failure.message);
});

// What was thrown is no Error, so reportCrash wraps its masked text in one. It has no message
// either, so the log uses the same text as its message.
it('masks a failure before it turns into text', () => {
  error('LoginView/login', { token: 'abc', nested: [{ password: 'p' }] });
  expect(reporting.crash.mock.calls[0][0].message).toBe('{"token":"****","nested":[{"password":"****"}]}');
  expect(record().message).toBe('{"token":"****","nested":[{"password":"****"}]}');
});

const circle: Record<string, unknown> = {};
// Masking follows this reference until the stack overflows. The error is caught, and
// String(failure) gives "[object Object]".
circle.self = circle;

it.each([
  ['a text', 'no paper', { message: 'no paper' }],
  ['nothing', null, { message: 'null' }],
  ['an empty record', {}, { message: 'empty_error_object' }],
  ['a record without message', { x: 1 }, { message: '{"x":1}' }],
  [
    'a record with one',
    { message: 'm', code: 3, x: 1 },
    { message: 'm', code: 3, data: { message: 'm', code: 3, x: 1 } },
  ],
  ['a record that holds itself', circle, { message: '[object Object]' }],
])('describes %s', (_, failure, description) => {
  expect(serializeErrorForLog(failure)).toEqual(description);
});

it('never fails itself', () => {
  provideReporting({
    record: () => {
      throw new Error('no log');
    },
    crash: () => {
      throw new Error('no reporter');
    },
  });
  // The circle makes the masking fail as well, on top of both receivers.
  expect(() => error('anywhere', circle)).not.toThrow();
});

it('keeps what happened before the log was there to hear of it', () => {
  // Without a port, report() queues what it is given, and the next port receives the queue in
  // order.
  provideReporting(null);
  error('ApplicationManager/initialize', 'too early');
  provideReporting(reporting);
  expect(record()).toMatchObject({ tag: 'ApplicationManager/initialize', message: 'too early' });
});

it('carries what linking two accounts needs', () => {
  const credential = { providerId: 'google' };
  expect(new CredentialError('auth/x', credential, 'ana@example.com')).toMatchObject({
    credential,
    email: 'ana@example.com',
  });
});
