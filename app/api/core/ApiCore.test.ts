/*
 * Checks how requests behave around sessions, lost networks, kept answers, shared reads, copied
 * preferences, addresses, refusals and named writes. The real API classes run on top of axios,
 * whose adapter is replaced: it records a request in `sent` and lets the current `server` function
 * answer it. Tests drive one shared `client`, then compare what it returned with what was
 * recorded. Before each test the record is emptied and a fresh session set, but `server` stays as
 * the last test left it, so a test that sends something sets its own first.
 */
import axios, { AxiosError, type InternalAxiosRequestConfig } from 'axios';
import { EventManager, EventType } from '@/foundation/EventManager';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { Session } from '@/models/accounts/Session';
import { TaxSetting } from '@/models/prices/TaxSetting';
import { ConnectionManager } from '../ConnectionManager';
import { CatalogApi } from '../catalog';
import { DiscountsApi } from '../discounts';
import { TaxesApi } from '../taxes';
import { TerminalsApi } from '../terminals';
import { url as accountsUrl } from '../urls/accounts';
import { url as discountsUrl } from '../urls/discounts';
import { url as sessionUrl } from '../urls/session';
import { at, atOwner } from './address';
import { buildException } from './failures';
import { nameWrite } from './nameWrite';

/**
 * Has the bare path beside the axios config, so that tests compare addresses without host or
 * query.
 */
type Sent = InternalAxiosRequestConfig & { path: string };
/** The server of these tests: each answers `[status, body]`, at once or later. */
type Server = (sent: Sent) => [number, unknown] | Promise<[number, unknown]>;

const sent: Sent[] = [];
/**
 * Looked up at each request, which lets a test exchange it halfway.
 */
let server: Server;
/**
 * A function, so that its return type can describe `client` before an instance exists.
 */
const open = () => ConnectionManager.getInstance(CatalogApi, DiscountsApi, TaxesApi, TerminalsApi);
let client: ReturnType<typeof open>;

/**
 * A negative lifetime makes a session that has already run out: -1 lies one millisecond in the
 * past.
 */
const session = (token: string, expiresInMs = 60_000) =>
  new Session().deserialize({ token, refreshToken: `${token}-refresh`, expiresAt: Date.now() + expiresInMs });
/**
 * A request without the header gives an empty string, not the text "undefined".
 */
const tokenOf = ({ headers }: Sent) => String(headers.Authorization ?? '').replace('Bearer ', '');
/**
 * Compares the end of the path, so `/taxes` is counted under whichever business, but `/taxes/7` is
 * not.
 */
const countOf = (path: string) => sent.filter(one => one.path.endsWith(path)).length;
/**
 * A promise that the test settles from outside, to hold an answer back until something else has
 * happened.
 */
const later = <T>() => {
  let resolve!: (value: T) => void;
  const promise = new Promise<T>(done => {
    resolve = done;
  });
  // The executor has run by now, so `resolve` is set; the compiler cannot see that, hence the `!`
  // above.
  return { promise, resolve };
};

beforeAll(async () => {
  axios.defaults.adapter = async config => {
    const request = { ...config, path: new URL(axios.getUri(config)).pathname };
    // Recorded before the server is asked, so a server function already finds its own request in
    // `sent`: the first one sees a length of 1.
    sent.push(request);
    const [status, data] = await server(request);
    const response = { data, status, statusText: '', headers: {}, config };
    // Axios leaves judging the status to the adapter, so this one has to raise the error for 400
    // and above itself.
    if (status < 400) return response;
    throw new AxiosError(`Request failed with status code ${status}`, 'ERR', config, {}, response);
  };
  client = open();
});
beforeEach(async () => {
  // Emptied in place, since the helpers and the adapter hold this very array.
  sent.length = 0;
  await client.setSession(session('anna'));
});

test('an expired session is renewed once for everybody who waits, and each request repeated', async () => {
  server = one => {
    if (one.path.endsWith('/auth/refresh')) return [200, { ...session('anna-2'), expiresAt: '2999-01-01' }];
    // One body serves both reads, each picking its own list. The old token gets 401, which is what
    // sets the renewal off.
    return tokenOf(one) === 'anna-2' ? [200, { taxes: [], discounts: [] }] : [401, {}];
  };
  const answers = await Promise.all([client.retrieveTaxes(null, 1), client.retrieveDiscounts(null, 1)]);
  expect(answers).toEqual([[], []]);
  // Both reads go out as `anna` and are refused, one renewal follows, and both go out again as
  // `anna-2`: one, two and two.
  expect([countOf('/auth/refresh'), countOf('/taxes'), countOf('/discounts')]).toEqual([1, 2, 2]);
  expect((await client.getSession())?.token).toBe('anna-2');
  // Now the renewal is refused as well, and the caller hears of that failure rather than of the
  // first 401.
  server = () => [401, {}];
  await expect(client.retrieveTaxes(null, 1)).rejects.toThrow('api_session_refresh');
});

test('without a network a till has what it was told last, and nobody else has', async () => {
  // Only the middle part of the token is filled; its `sub` tells person 1 from person 2.
  const tokenFor = (sub: number) => `.${btoa(JSON.stringify({ sub }))}.`;
  // An error without a response, as axios reports it when no server could be reached.
  const gone = () => {
    throw new AxiosError('Network Error', 'ERR_NETWORK');
  };
  await client.setSession(session(tokenFor(1)));
  server = () => [200, { taxes: [{ id: 7 }] }];
  await client.retrieveTaxes(null, 1);
  server = gone;
  expect(await client.retrieveTaxes(null, 1)).toMatchObject([{ id: 7 }]);
  // The key may run out meanwhile, which is no other failure.
  await client.setSession(session(tokenFor(1), -1));
  expect(await client.retrieveTaxes(null, 1)).toMatchObject([{ id: 7 }]);
  await client.setSession(session(tokenFor(2)));
  // Person 2 gets the network error and not the taxes that person 1 was told.
  await expect(client.retrieveTaxes(null, 1)).rejects.toThrow('Network Error');
  // Clearing the session also drops what was kept: the same person 1 signs in again and finds
  // nothing.
  await client.clearSession();
  await client.setSession(session(tokenFor(1)));
  await expect(client.retrieveTaxes(null, 1)).rejects.toThrow('Network Error');
});

test('whoever opens the application has what the device knew at once, and hears whether it has changed', async () => {
  server = () => [200, { taxes: [{ id: 7 }] }];
  await client.retrieveTaxes(null, 1);
  // The first round brings the same tax 7 and so no news; the second brings tax 8. Both begin with
  // 7 kept.
  for (const [id, isNews] of [
    [7, false],
    [8, true],
  ]) {
    const answer = later<[number, unknown]>();
    // Held back, so that `recall` can only finish with what the device knew.
    server = () => answer.promise;
    let seen: unknown;
    const hasNews = await client.recall(async () => {
      seen = await client.retrieveTaxes(null, 1);
    });
    expect(seen).toMatchObject([{ id: 7 }]);
    // Has to come before `hasNews` is awaited, which waits for this very answer.
    answer.resolve([200, { taxes: [{ id }] }]);
    expect(await hasNews()).toBe(isNews);
  }
  expect(await client.retrieveTaxes(null, 1)).toMatchObject([{ id: 8 }]);
});

test('a till that opened without a network hears what has changed once that is back', async () => {
  server = () => [200, { taxes: [{ id: 7 }] }];
  await client.retrieveTaxes(null, 1);
  server = () => {
    throw new AxiosError('Network Error', 'ERR_NETWORK');
  };
  // Set before the recall, so that waits begun from here on run on the false clock.
  jest.useFakeTimers();
  const hasNews = await client.recall(() => client.retrieveTaxes(null, 1));
  // Not awaited yet: it stays open while the network is gone, and the clock below would never
  // move.
  const isNews = hasNews();
  // Twenty seconds pass without a network, then twenty with one, in which a new attempt finds tax
  // 8.
  await jest.advanceTimersByTimeAsync(20_000);
  server = () => [200, { taxes: [{ id: 8 }] }];
  await jest.advanceTimersByTimeAsync(20_000);
  jest.useRealTimers();
  expect(await isNews).toBe(true);
});

test('where the network swallows requests, a till soon goes on with what it knows, and learns the rest later', async () => {
  server = () => [200, { taxes: [{ id: 7 }] }];
  await client.retrieveTaxes(null, 1);
  const answer = later<[number, unknown]>();
  // The request neither fails nor ends, unlike the tests above where the network error comes at
  // once.
  server = () => answer.promise;
  jest.useFakeTimers();
  const asked = client.retrieveTaxes(null, 1);
  // Within these five seconds the read gives up waiting and returns the kept tax 7.
  await jest.advanceTimersByTimeAsync(5_000);
  jest.useRealTimers();
  expect(await asked).toMatchObject([{ id: 7 }]);
  // Subscribed before the answer is let go, or the event could pass unheard.
  const news = new Promise(resolve =>
    EventManager.getInstance().subscribeEvent(EventType.KEPT_ANSWER_CHANGED, resolve),
  );
  answer.resolve([200, { taxes: [{ id: 8 }] }]);
  expect(await news).toBe('taxes 1');
  expect(await client.retrieveTaxes(null, 1)).toMatchObject([{ id: 8 }]);
});

// Both cases must wait for the server: one has just deleted the tax that is kept, the other asks
// through `anew()`.
test.each<[string, () => Promise<unknown>]>([
  ['has changed it', () => client.deleteTax(null, 1, 7).then(() => client.retrieveTaxes(null, 1))],
  ['wants to see what counts now', () => client.anew().retrieveTaxes(null, 1)],
])('however slow the network, nobody gets an answer from before who %s', async (_, ask) => {
  server = () => [200, { taxes: [{ id: 7 }] }];
  await client.retrieveTaxes(null, 1);
  const answer = later<[number, unknown]>();
  // Only reads are held back, so the deletion goes through and the read after it is the one that
  // waits.
  server = ({ method }) => (method === 'get' ? answer.promise : [200, {}]);
  jest.useFakeTimers();
  const asked = ask();
  // Longer than the five seconds after which the test before this one already had its kept answer.
  await jest.advanceTimersByTimeAsync(6_000);
  jest.useRealTimers();
  answer.resolve([200, { taxes: [] }]);
  // Tax 7 here would mean that the kept answer had been handed out.
  expect(await asked).toEqual([]);
});

test('what was asked by somebody who has left is kept for nobody', async () => {
  const tokenFor = (sub: number) => `.${btoa(JSON.stringify({ sub }))}.`;
  const [arrived, answer] = [later<void>(), later<[number, unknown]>()];
  await client.setSession(session(tokenFor(1)));
  server = () => {
    arrived.resolve();
    return answer.promise;
  };
  const asked = client.retrieveTaxes(null, 1);
  // The request must have left as person 1 before the session changes; otherwise it might go out
  // as person 2.
  await arrived.promise;
  await client.setSession(session(tokenFor(2)));
  answer.resolve([200, { taxes: [{ id: 7 }] }]);
  // Once this read has ended, its answer has had its chance to be kept, and the check below means
  // something.
  await asked;
  server = () => {
    throw new AxiosError('Network Error', 'ERR_NETWORK');
  };
  await expect(client.retrieveTaxes(null, 1)).rejects.toThrow('Network Error');
});

test('a refused renewal ends the session once; only signing in goes out until the next one', async () => {
  let lost = 0;
  const subscription = EventManager.getInstance().subscribeEvent(EventType.USER_SESSION_LOST, () => {
    lost++;
  });
  server = () => [401, {}];
  // Both reads reject, so `allSettled` waits for the two of them; a second event would be counted
  // by then.
  await Promise.allSettled([client.retrieveTaxes(null, 1), client.retrieveDiscounts(null, 1)]);
  expect(lost).toBe(1);
  sent.length = 0;
  // A different failure from a refused renewal: there is no session left to send the read with.
  await expect(client.retrieveTaxes(null, 1)).rejects.toThrow('api_session_token');
  // The server refuses this too, which does not matter here: it only has to go out.
  await client.establishSession('id-token').catch(() => undefined);
  // The read before it is missing from the record, so it never reached the server.
  expect(sent.map(one => one.path)).toEqual(['/v1/auth/session']);
  await client.setSession(session('anna'));
  server = () => [200, { taxes: [] }];
  expect(await client.retrieveTaxes(null, 1)).toEqual([]);
  // The event manager is shared, and the counter would go on listening during later tests.
  subscription.unsubscribe();
});

test.each([
  ['granted', [200, session('anna-late')]],
  ['refused', [401, {}]],
] as [string, [number, unknown]][])(
  'a renewal %s after somebody else has signed in changes nothing for her',
  async (_, answer) => {
    const renewal = later<[number, unknown]>();
    const asked = later<void>();
    // Whatever is not a renewal is refused, so the write starts one, and `asked` tells when it is
    // under way.
    server = one => {
      if (!one.path.endsWith('/auth/refresh')) return [401, {}];
      asked.resolve();
      return renewal.promise;
    };
    const dispatched = jest.spyOn(EventManager.getInstance(), 'dispatchEvent');
    const write = client.createItemsCategories(null, 1, 'Anna’s', 1);
    await asked.promise;
    // Somebody else signs in while the renewal for `anna` is still open; only then does its answer
    // arrive.
    await client.setSession(session('berta'));
    renewal.resolve(answer);
    // Matches part of the message, so it covers whichever session failure the two cases end in.
    await expect(write).rejects.toThrow('api_session');
    expect((await client.getSession())?.token).toBe('berta');
    expect(dispatched).not.toHaveBeenCalledWith(EventType.USER_SESSION_LOST);
    // Repeating the write with the new token would create the category in the name of the wrong
    // person.
    expect(sent.filter(one => one.method === 'post' && tokenOf(one) === 'berta')).toEqual([]);
    dispatched.mockRestore();
  },
);

test('a refused sign-in says why, and neither renews nor repeats anything', async () => {
  server = () => [401, { reference: 'auth/invalid-id-token', message: 'Sign in again' }];
  await expect(client.establishSession('old')).rejects.toMatchObject({ reference: 'auth/invalid-id-token' });
  // Elsewhere a 401 leads to a renewal and a second attempt; a sign-in must leave this single
  // request.
  expect(sent).toHaveLength(1);
});

test('a terminal has no open batch when the server finds none, however it says so', async () => {
  // The body is plain text and not JSON, so the status alone has to be enough for null.
  server = () => [404, 'Not found'];
  expect(await client.retrieveCurrentOpenTerminalBatch(null, 1, 2, 3)).toBeNull();
});

test('equal reads in flight cost one exchange, and never cross from one person to the next', async () => {
  const answers = [later<[number, unknown]>(), later<[number, unknown]>()];
  // The request is already recorded, so the first takes answer 0 and the next answer 1; a third
  // would find none and fail.
  server = () => answers[sent.length - 1].promise;
  const [first, second] = [client.retrieveUserSummary(), client.retrieveUserSummary()];
  // Gives the first request time to leave under the old session before the next person signs in.
  await new Promise(resolve => setTimeout(resolve));
  await client.setSession(session('berta'));
  const third = client.retrieveUserSummary();
  answers[0].resolve([200, { firstName: 'Anna' }]);
  answers[1].resolve([200, { firstName: 'Berta' }]);
  expect((await Promise.all([first, second, third])).map(user => user.firstName)).toEqual(['Anna', 'Anna', 'Berta']);
  // They share the exchange but not the object, so a caller who changes its own copy does not
  // alter the other.
  expect(await first).not.toBe(await second);
  expect(sent).toHaveLength(2);
});

test.each<[string, () => unknown]>([
  ['a write', () => client.deleteTax(null, 1, 7)],
  ['news', () => EventManager.getInstance().dispatchEvent(EventType.TAX_RECEIPT_CERTIFICATE_UPDATED)],
])('who reads after %s sees how things are now, also while an earlier answer is on its way', async (_, happen) => {
  const early = later<[number, unknown]>();
  const arrived = later<void>();
  // Only the first read is held. A later one finds a count above 1 and gets the empty list at
  // once.
  server = one => {
    if (one.method !== 'get' || countOf('/taxes') > 1) return [200, { taxes: [] }];
    arrived.resolve();
    return early.promise;
  };
  const before = client.retrieveTaxes(null, 1);
  await arrived.promise;
  await happen();
  // Joining the read still in flight would hang here, since `early` is not resolved yet; a request
  // of its own is needed.
  expect(await client.retrieveTaxes(null, 1)).toEqual([]);
  early.resolve([200, { taxes: [{ id: 7 }] }]);
  // Whoever asked earlier still receives the earlier answer; it just must not replace the newer
  // one that is kept.
  expect(await before).toMatchObject([{ id: 7 }]);
  // Nor does the earlier one stay for a time without a network.
  server = () => {
    throw new AxiosError('Network Error', 'ERR_NETWORK');
  };
  expect(await client.retrieveTaxes(null, 1)).toEqual([]);
});

test('a burst of settings sends one copy, without what must stay on the device', async () => {
  server = () => [200, {}];
  const store = DatabaseManager.getInstance();
  const { KEEP_SCREEN_ON, PRINTER_DRAWER, PAYMENT_TRANSACTIONS_PENDING } = ApplicationPreference;
  await store.setPreference(KEEP_SCREEN_ON, 'false');
  jest.useFakeTimers();
  // Two values within one burst: only the last, `true`, may show up in the copy.
  for (const value of ['false', 'true']) await store.setPreference(KEEP_SCREEN_ON, value);
  await store.setPreference(PRINTER_DRAWER, 'x'.repeat(1_000_000));
  jest.advanceTimersByTime(1_500);
  // A payment under way neither travels nor holds the others up.
  await store.setPreference(PAYMENT_TRANSACTIONS_PENDING, '[{"amount":5}]');
  // Together 2,000 ms since the last ordinary setting. Had the payment started the wait anew, only
  // 500 of them would count.
  jest.advanceTimersByTime(500);
  jest.useRealTimers();
  // Copies go out one after the other: this one waits for the first.
  await client.syncDevicePreferences();
  // One copy comes from the burst and one from the explicit call. Neither contains the drawer or
  // the payment.
  expect(sent.map(one => JSON.parse(one.data).preferences)).toEqual([
    { KEEP_SCREEN_ON: 'true' },
    { KEEP_SCREEN_ON: 'true' },
  ]);
});

test('what opens doors is written safely into addresses, and not into logs', () => {
  // The two nulls end differently: without a user the address starts at the business, while the
  // subscription is written out as `null`.
  const values = { userId: null, businessId: 3, code: 'A&B/ü', type: 'order', subscriptionId: null };
  const coupon = atOwner(discountsUrl.ITEM_USER_COUPON_CODE_GET, values);
  // Unencoded, the `&` in the code would begin another parameter and the `/` would look like a
  // path.
  expect(coupon.url).toMatch(/\/v1\/businesses\/3\/coupons\/code\?code=A%26B%2F%C3%BC&type=order&subscriptionId=null$/);
  // `url` is what gets requested; `shown` is the same address with the code masked.
  expect(coupon.shown).toMatch(/code\?code=\*{4}&type=order/);
  expect(at(accountsUrl.SYSTEM_TERMINAL_USAGE, { key: 'application-key' }).shown).toMatch(/key=\*{4}$/);
  // A value that looks like a placeholder itself is encoded like any other, its colon becoming
  // `%3A`.
  expect(at(sessionUrl.USER_SUMMARY, { userId: ':userId' }).url).toMatch(/users\/%3AuserId\/profile/);
});

// The message ends in one full stop whether or not the server sent it, and a missing message
// leaves just that. Details are appended, as text or as JSON, but only an object is also handed to
// the caller. A customer's name is masked in the message and kept in the details.
test.each([
  [{ reference: 'order/canceled', message: 'Too late' }, 'Too late.', undefined],
  [{ reference: 'order/canceled', message: 'Too late.' }, 'Too late.', undefined],
  [{ reference: 'order/canceled' }, '.', undefined],
  [{ reference: 'order/canceled', message: 'No', details: 'Ask first' }, 'No. Ask first', undefined],
  [{ reference: 'item/x', message: 'No', details: { id: 4 } }, 'No. {"id":4}', { id: 4 }],
  [
    { reference: 'order/service_running', message: 'No', details: { customerName: 'Ana' } },
    'No. {"customerName":"****"}',
    { customerName: 'Ana' },
  ],
])('a refusal %j reads %j', (data, message, details) => {
  const response = { data, status: 409 } as AxiosError['response'];
  const refusal = buildException(new AxiosError('Request failed', 'ERR', undefined, {}, response));
  expect(refusal).toMatchObject({ name: 'ServerError', message, reference: data.reference, status: 409 });
  expect((refusal as { details?: unknown }).details).toEqual(details);
  // An operation that awaits another wraps its failure once more.
  expect(buildException(refusal)).toMatchObject({ name: 'Error', message: `ServerError: ${message}` });
});

test('whom a customer is confused with is told to the caller, not to the logs', () => {
  const details = { email: 'ana@mail.example', phoneNumber: '2075550100' };
  const data = { reference: 'customer/duplicated', message: 'Known', details };
  const response = { data, status: 409 } as AxiosError['response'];
  const refusal = buildException(new AxiosError('Request failed', 'ERR', undefined, {}, response));
  expect(refusal).toMatchObject({ details });
  // Looks for a piece of each value, so a message that hid only part of the address or number
  // would still fail.
  expect(refusal.message).not.toMatch(/ana@|555/);
});

test('a write that is named goes under its key, and what it reads or sends after that does not', async () => {
  server = () => [200, { discount: { id: 1 } }];
  const keys = () => sent.map(({ headers }) => headers['X-Tandrel-Idempotency-Key']);
  // Two writes run under one name, but only the first may take the key: with the same key on both,
  // the second could pass for a repetition.
  await nameWrite('one', async () => {
    await client.createTax(null, 1, new TaxSetting());
    await client.createTax(null, 1, new TaxSetting());
  });
  await client.createTax(null, 1, new TaxSetting());
  expect(keys().filter(key => key === 'one')).toEqual(['one']);
  // Three writes, three keys: `one` and two others. If the later two had no key, both would read
  // as undefined and the size would be 2.
  expect(new Set(keys()).size).toBe(3);
});
