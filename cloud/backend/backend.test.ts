/*
 * Starts the backend part on a local server with a store in memory, then talks to it through the
 * devices' own client or with plain requests. One server, one store and the two accounts serve the
 * whole run, so what a test writes stays for those after it; the display document is set again
 * before each test, and listeners and mocks are cleared after it. Tests lay out documents with
 * `shared`, which asks no rule, and then look at what devices may do with them.
 */
import { WebSocket } from 'ws';
import { cloudBackend } from '@/platform/backend/cloud/cloudBackend';
import type { HostedDocument } from '@/platform/backend/contract';
import { Identity } from '../identity/Identities';
import { Tokens } from '../identity/tokens';
import { Vault } from '../identity/Vault';
import { serve } from '../server';
import { openStore } from '../store';
import { backendPart } from './backendPart';
import { Documents } from './documents';
import { readLogEntries } from './functions';
import { rules } from './rules';

const PASSWORD = 'correct horse 7';
const store = openStore(':memory:');
const identity = new Identity(store, new Tokens(store, new Vault(store)));
/** Elena works for business 1; Tom has an account and nothing else. */
const members: Record<string, number[]> = {};
/**
 * The part and the tests hold the same object, so what a test sets here is found by devices, and
 * `watch` hears what devices write.
 */
const shared = new Documents(store);
const cloud = backendPart(store, shared, {
  identity,
  // Looks into `members` at each call, since Elena is entered there only after the part has been
  // made. Somebody without an entry, such as Tom, is a member of nothing.
  isMember: (uid, id) => !!members[uid]?.includes(id),
  mayWriteTo: () => false,
});
let server: Awaited<ReturnType<typeof serve>>;
let address: string;
let elena: string;

/** A device with its own place to keep the sign-in. */
function device(kept: { text: string | null } = { text: null }) {
  // Reads and writes through the object `kept`, so a second device that gets the same object
  // starts with the sign-in of the first, as after a reload.
  const keeper = { read: () => kept.text, write: (text: string | null) => void (kept.text = text) };
  return Object.assign(cloudBackend(address, keeper), { kept });
}

async function signedIn(email: string) {
  const backend = device();
  await backend.auth.signInWithPassword(email, PASSWORD);
  return backend;
}

/**
 * Ends of the listeners begun by `ear`, so that a test that fails halfway leaves none open.
 */
const opened: (() => void)[] = [];
/** Collects what a listener hears; `until` waits for a state. */
function ear<T>(listen: (onChange: (value: T) => void, onError: (error: { code: string }) => void) => () => void) {
  // Values and error codes share this list in the order they came; a test tells them apart by
  // their type, since a code is a string.
  const heard: (T | string)[] = [];
  let wake = () => {};
  const take = (value: T | string) => {
    heard.push(value);
    wake();
  };
  const stop = listen(take, error => take(error.code));
  opened.push(stop);
  const until = async (isIt: (value: T | string) => boolean) => {
    // Looks through everything heard so far, so a value that came before the wait counts too.
    // Nothing can come in between the look and the setting of `wake`, as both run without a pause.
    // Only one wait at a time works, because a second would overwrite `wake`.
    while (!heard.some(isIt)) await new Promise<void>(resolve => (wake = resolve));
  };
  return { heard, stop, until };
}

beforeAll(async () => {
  // Port 0 lets the system pick a free one, so the address is known only after the server has
  // started.
  server = await serve([cloud], { host: '127.0.0.1', port: 0 });
  address = `http://127.0.0.1:${server.port}`;
  // A browser names the origin of a socket by itself, while `ws` sends one only when told to.
  globalThis.WebSocket = class extends WebSocket {
    constructor(url: string) {
      super(url, { origin: address });
    }
  } as any;
  elena = await identity.createAccount('elena@harbor.example', PASSWORD);
  members[elena] = [1];
  await identity.createAccount('tom@harbor.example', PASSWORD);
});

beforeEach(() => {
  shared.set('customerDisplays/7', { id: 7, name: 'Counter', businessId: 1, state: 'available' });
});

afterEach(() => {
  // `splice(0)` empties the list as it hands out the entries, so no listener is stopped again
  // after the next test.
  for (const stop of opened.splice(0)) stop();
  // Brings back the real clock and `fetch`; a clock left in the future would make the tokens of
  // later tests expire.
  jest.restoreAllMocks();
});

afterAll(async () => {
  // The server goes first, so that no request meets a closed store.
  await server.close();
  store.close();
});

describe('accounts', () => {
  test('a new account signs in with its password only, and its ID token names it', async () => {
    const first = device();
    await first.auth.createUser(' Ana@Shop.example ', PASSWORD);
    const { uid } = first.auth.currentUser()!;
    expect(identity.verifyIdToken(await first.auth.idToken())).toMatchObject({ uid, email: 'ana@shop.example' });

    const second = device();
    await expect(second.auth.signInWithPassword('ana@shop.example', 'something else')).rejects.toMatchObject({
      code: 'auth/invalid-credential',
    });
    await second.auth.signInWithPassword('ana@shop.example', PASSWORD);
    expect(second.auth.currentUser()).toEqual({ uid, email: 'ana@shop.example' });
    expect(await second.auth.signInMethods('ANA@shop.example')).toEqual(['password']);
    expect(await second.auth.signInMethods('nobody@shop.example')).toEqual([]);
  });

  test('an ID token ends after an hour; the sign-in outlives it and a reload, until signing out', async () => {
    const { auth, kept } = await signedIn('elena@harbor.example');
    const token = await auth.idToken();
    // One minute past the hour. Client and server run in this process, so the changed clock holds
    // for both.
    const later = Date.now() + 61 * 60 * 1000;
    jest.spyOn(Date, 'now').mockImplementation(() => later);
    expect(() => identity.verifyIdToken(token)).toThrow('Sign in again');

    const reloaded = device(kept).auth;
    expect(reloaded.currentUser()).toEqual({ uid: elena, email: 'elena@harbor.example' });
    expect(identity.verifyIdToken(await reloaded.idToken()).uid).toBe(elena);

    // The copy has to be taken before signing out, which rewrites `kept.text`. It still holds the
    // refresh token, so the refusal below shows that the server has ended the sign-in and not
    // merely that the device forgot it.
    const stolen = { ...kept };
    await reloaded.signOut();
    expect(reloaded.currentUser()).toBeNull();
    expect(JSON.parse(kept.text!)).not.toHaveProperty('refreshToken');
    const thief = device(stolen).auth;
    await expect(thief.idToken()).rejects.toMatchObject({ code: 'auth/user-token-expired' });
    // A refused renewal also signs the device out, so it no longer shows a user.
    expect(thief.currentUser()).toBeNull();
  });

  test('strangers who guess a password do not lock out its owner where she has signed in before', async () => {
    // What remains in `kept` after signing out is what sets this device apart from a new one
    // further down.
    const { auth, kept } = await signedIn('elena@harbor.example');
    await auth.signOut();
    const guess = () => device().auth.signInWithPassword('elena@harbor.example', 'a wrong guess');
    // Twelve new devices guess at the same time, and each failure is turned into its code. Some
    // may hear that the password is wrong; at least two must hear that there were too many
    // attempts.
    const codes = await Promise.all(Array.from({ length: 12 }, () => guess().catch(({ code }) => code)));
    expect(codes.filter(code => code === 'auth/too-many-requests').length).toBeGreaterThan(1);
    // The right password works on the device known from before, while the next line gives the same
    // password on a new device and is still refused.
    await device(kept).auth.signInWithPassword('elena@harbor.example', PASSWORD);
    await expect(signedIn('elena@harbor.example')).rejects.toMatchObject({ code: 'auth/too-many-requests' });
    // After 61 seconds the new device gets in as well. The inner `Date.now()` still gives the real
    // time, because a spy passes calls on until it has a value of its own.
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000);
    await signedIn('elena@harbor.example');
  });

  test('a device that nobody uses for months asks for the password again', async () => {
    const { auth } = await signedIn('elena@harbor.example');
    const start = Date.now();
    // Counts from `start` and not from the previous jump, so the device rests for 50, 50 and then
    // 61 days.
    const pass = (days: number) => jest.spyOn(Date, 'now').mockReturnValue(start + days * 24 * 60 * 60 * 1000);
    pass(50);
    expect(await auth.idToken()).toEqual(expect.any(String));
    // A hundred days after the sign-in but only 50 after the last use: using the device must have
    // prolonged the sign-in.
    pass(100);
    expect(await auth.idToken()).toEqual(expect.any(String));
    pass(161);
    await expect(auth.idToken()).rejects.toMatchObject({ code: 'auth/user-token-expired' });
  });

  test('a custom token signs in once, and not after five minutes', async () => {
    const { auth } = device();
    const token = identity.createCustomToken(elena);
    await auth.signInWithCustomToken(token);
    expect(auth.currentUser()?.uid).toBe(elena);
    const used = { code: 'auth/invalid-custom-token' };
    // The token is still fresh here, so only its earlier use can be the reason for the refusal.
    await expect(auth.signInWithCustomToken(token)).rejects.toMatchObject(used);

    // Made before the clock moves and never used, so only its age, one millisecond over five
    // minutes, can be the reason.
    const old = identity.createCustomToken(elena);
    const later = Date.now() + 5 * 60 * 1000 + 1;
    jest.spyOn(Date, 'now').mockImplementation(() => later);
    await expect(auth.signInWithCustomToken(old)).rejects.toMatchObject(used);
  });

  test('a renewal that ends after a change of user brings back neither the old user nor their token', async () => {
    const { auth } = await signedIn('elena@harbor.example');
    // Taken before the spy replaces it, since the replacement needs the real one to pass requests
    // on.
    const send = globalThis.fetch;
    let release = () => {};
    const held = new Promise<void>(resolve => (release = resolve));
    jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
      // Holds back the renewal alone; the sign-in of the other user has to get through while it
      // waits.
      if (String(url).endsWith('/refresh')) await held;
      return send(url, init);
    });
    // Not awaited, because it cannot end before `release` is called.
    const renewal = auth.idToken(true);
    await auth.signInWithPassword('tom@harbor.example', PASSWORD);
    expect(identity.verifyIdToken(await auth.idToken()).email).toBe('tom@harbor.example');
    release();
    // The late answer must have been dealt with before the last two checks, or they would pass
    // without testing anything.
    await renewal;
    expect(auth.currentUser()?.email).toBe('tom@harbor.example');
    expect(identity.verifyIdToken(await auth.idToken()).email).toBe('tom@harbor.example');
  });

  test('no password or token lies readable in the store', async () => {
    const { kept } = await signedIn('elena@harbor.example');
    const custom = identity.createCustomToken(elena);
    // Takes whole rows, so a secret would be noticed in a text column under whatever name.
    const rows = JSON.stringify(['accounts', 'opened'].map(table => store.prepare(`SELECT * FROM ${table}`).all()));
    for (const secret of [PASSWORD, custom, JSON.parse(kept.text!).refreshToken]) expect(rows).not.toContain(secret);
  });
});

describe('documents', () => {
  const display = 'customerDisplays/7';

  test('rules let members in and keep strangers, record fields and unnamed collections out', async () => {
    const [member, stranger] = [await signedIn('elena@harbor.example'), await signedIn('tom@harbor.example')];
    const denied = { code: 'documents/permission-denied' };
    shared.set('general/version', { current: 1200, required: true });
    expect(await device().getDocument('general', 'version')).toEqual({ current: 1200, required: true });
    expect(await device().getDocument('general', 'debug')).toBeNull();
    await expect(member.documents.set('general/version', {})).rejects.toMatchObject(denied);

    await member.documents.update(display, { state: 'ordering' });
    expect(await member.getDocument('customerDisplays', '7')).toMatchObject({ state: 'ordering' });
    await expect(member.documents.update(display, { businessId: 2 })).rejects.toMatchObject(denied);
    await expect(member.documents.delete(display)).rejects.toMatchObject(denied);
    await expect(member.documents.get('secrets/1')).rejects.toMatchObject(denied);
    // Plain objects inherit the name `constructor`, so a careless lookup among the rules would
    // find something there. It must be refused like `secrets`, which has no rule.
    await expect(member.documents.set('constructor/1', {})).rejects.toMatchObject(denied);

    shared.set(`users/${elena}/syncs/1`, { entity: 'customer', memberIds: [elena] });
    expect(await member.documents.find({ collection: `users/${elena}/syncs` })).toHaveLength(1);
    // One is signed in without belonging to the business, the other has no user at all; both must
    // get the same refusal.
    for (const { documents } of [stranger, device()]) {
      await expect(documents.find({ collection: `users/${elena}/syncs` })).rejects.toMatchObject(denied);
      await expect(documents.get(display)).rejects.toMatchObject(denied);
      await expect(documents.update(display, { state: 'ordering' })).rejects.toMatchObject(denied);
      await expect(documents.find({ collection: 'customerDisplays' })).rejects.toMatchObject(denied);
    }
  });

  test('no device makes a document, whomever that names', async () => {
    const tom = await signedIn('tom@harbor.example');
    // The nulls are there on purpose: a device without a user has the uid null, and a rule that
    // merely compares the two would let it in. Tom's own uid tries the same for somebody signed
    // in.
    const data = { memberIds: [null, tom.auth.currentUser()!.uid], travelerId: null, businessId: null };
    // Goes through the rules themselves, so a collection added later is tested too.
    for (const kind of Object.keys(rules)) {
      // Puts an id between the two parts of a nested kind: 'a/b' becomes 'a/1/b/new', and a plain
      // 'a' becomes 'a/new'.
      const path = `${kind.replace('/', '/1/')}/new`;
      for (const { documents } of [tom, device()])
        await expect(documents.set(path, data)).rejects.toMatchObject({ code: 'documents/permission-denied' });
    }
  });

  test('with its own key a device reads and answers what it is to print, and opens nothing else', async () => {
    const print = { businessId: null, memberIds: [elena], status: 'none', requestPayload: 'a ticket' };
    shared.set('proxyDevices/8', { id: 8, businessId: 1, name: 'Kitchen' });
    shared.set('proxyDevices/8/requests/a', { ...print, id: 'a', proxyId: 8 });
    shared.set('proxyDevices/9/requests/b', { ...print, id: 'b', proxyId: 9 });
    // The second key takes the place of this one, which is kept to show below that it no longer
    // opens anything.
    const replaced = identity.createDeviceKey(8);
    const key = identity.createDeviceKey(8);
    const documents = device().documentsWith(key);
    expect((await documents.get('proxyDevices/8')).data).toMatchObject({ name: 'Kitchen' });
    await documents.update('proxyDevices/8/requests/a', { status: 'failed', paper: 'unsure' });
    expect((await documents.get('proxyDevices/8/requests/a')).data).toMatchObject({ paper: 'unsure' });

    const denied = { code: 'documents/permission-denied' };
    // The device may answer with `status` and `paper`, but not alter what it was asked to print.
    await expect(documents.update('proxyDevices/8/requests/a', { requestPayload: '' })).rejects.toMatchObject(denied);
    await expect(documents.update('proxyDevices/8', { name: 'Bar' })).rejects.toMatchObject(denied);
    for (const path of ['proxyDevices/9/requests/b', 'customerDisplays/7'])
      await expect(documents.get(path)).rejects.toMatchObject(denied);
    // A device key is no ID token, so it cannot stand in for a person.
    for (const token of [key, replaced]) expect(() => identity.verifyIdToken(token)).toThrow('Sign in again');
    await expect(device().documentsWith(replaced).get('proxyDevices/8')).rejects.toMatchObject({
      code: 'auth/invalid-id-token',
    });
  });

  test('only whoever is on the way moves her place, which her customer sees', async () => {
    const [rosa, customer] = [await signedIn('elena@harbor.example'), await signedIn('tom@harbor.example')];
    const memberIds = [elena, customer.auth.currentUser()!.uid];
    shared.set('travels/5', { latitude: 1, businessId: null, travelerId: elena, memberIds });
    await rosa.documents.update('travels/5', { latitude: 2, at: rosa.documents.serverTime() });
    expect(await customer.getDocument('travels', '5')).toMatchObject({ latitude: 2 });
    // Functions and not promises, so that each change starts only when its refusal is awaited;
    // otherwise a later one could fail with nobody listening.
    for (const change of [
      () => customer.documents.update('travels/5', { latitude: 3 }),
      () => rosa.documents.update('travels/5', { memberIds: [elena] }),
      () => rosa.documents.delete('travels/5'),
    ])
      await expect(change()).rejects.toMatchObject({ code: 'documents/permission-denied' });
  });

  test('an update changes the named fields only, and the server sets the time', async () => {
    const { documents } = await signedIn('elena@harbor.example');
    // The note looks like a mark for the server's time but is text that somebody typed, and must
    // come back unchanged.
    await documents.update(display, { order: { id: 5, lines: [1, 2], note: '{"$serverTime":true}' } });
    // A dotted name reaches into `order`: `lines` is replaced as a whole, `seen` is made on the
    // way to `at`, and `id` and `note` stay. The name with `__proto__` must not reach the
    // prototype that all objects share.
    await documents.update(display, {
      'order.lines': [3],
      'order.seen.at': documents.serverTime(),
      'order.__proto__.x': 1,
    });
    const { order } = (await documents.get(display)).data as any;
    expect(order).toMatchObject({ id: 5, lines: [3], note: '{"$serverTime":true}' });
    expect(Math.abs(order.seen.at.getTime() - Date.now())).toBeLessThan(5000);
    expect(({} as any).x).toBeUndefined();
    await expect(documents.update('customerDisplays/99', { state: 'x' })).rejects.toMatchObject({
      code: 'documents/not-found',
    });
  });

  test('a kitchen gives its tasks up and changes nothing else of them, and what is known already wakes nobody', async () => {
    const path = 'workstations/3/tasks/9';
    shared.set(path, { businessId: 1, status: 'pending', quantity: 2, changed: true });
    const { documents } = await signedIn('elena@harbor.example');
    const told: string[] = [];
    const unwatch = shared.watch(news => void (news.has(path) && told.push(path)));
    for (const refused of [{ quantity: 1 }, { status: 'completed' }])
      await expect(documents.update(path, refused)).rejects.toMatchObject({ code: 'documents/permission-denied' });
    await documents.update(path, { changed: false });
    // Repeats the line above. The document stays the same, so the write gives no change and nobody
    // is told.
    await documents.update(path, { changed: false });
    await documents.update(path, { status: 'canceled', silent: true });
    unwatch();
    // Three accepted updates but two pieces of news: the first `changed: false` and the
    // cancellation.
    expect(told).toEqual([path, path]);
  });

  test('a listener ends with an error when its user leaves', async () => {
    const { auth, documents } = await signedIn('elena@harbor.example');
    const { until } = ear<HostedDocument>((change, error) => documents.listen(display, change, error));
    // Waits for the document itself, so the listener is surely at work before its user leaves.
    await until(value => typeof value === 'object');
    await auth.signOut();
    await until(value => value === 'documents/permission-denied');
  });
});

test('log batches of signed-in devices are kept as sent; unknown functions are refused', async () => {
  // The second entry has neither data nor date, and must be kept without anything being filled in.
  const events = [
    { action: 'AUTH', data: { type: 'initialized' }, date: '2024-01-01T10:00:00.000Z' },
    { action: 'SYNC' },
  ];
  const send = (backend: ReturnType<typeof device>, name = 'tandrelFunctionMobileAppLogBatch') =>
    backend.call(name, 'us-east1', { events });
  await expect(send(device())).rejects.toMatchObject({ code: 'functions/unauthenticated' });
  const backend = await signedIn('elena@harbor.example');
  await expect(send(backend, 'toString')).rejects.toMatchObject({ code: 'functions/not-found' });
  await send(backend);
  expect(readLogEntries(store)).toEqual(events);
});

test('a crash report keeps where it happened, and nothing that hangs on the error', async () => {
  const { recordError } = device();
  // Both extras hang on the error in the same way, but only `code` may reach the report; the
  // credential holds the password.
  recordError(Object.assign(new TypeError('no printer'), { code: 'print/offline', credential: PASSWORD }));
  const reports = () => store.prepare('SELECT report FROM crash_reports').pluck().all() as string[];
  // `recordError` gives nothing to wait for, so the table is asked every five milliseconds until
  // the report is there.
  while (!reports().length) await new Promise(resolve => setTimeout(resolve, 5));
  const report = JSON.parse(reports()[0]);
  expect(report).toMatchObject({ name: 'TypeError', message: 'no printer', code: 'print/offline' });
  // Compares the full list of names, so any further field in a report fails here.
  expect(Object.keys(report).sort()).toEqual(['code', 'message', 'name', 'stack']);
});

test('bad input is answered with its fault', async () => {
  // Sends the body as it is, since these faults lie in the shape of the request itself.
  const ask = async (path: string, body: string) => {
    const response = await fetch(`${address}/backend/${path}`, { method: 'POST', body });
    return [response.status, (await response.json()).reference];
  };
  expect(await ask('documents/commit', '{"writes":[{"kind":"drop"}]}')).toEqual([400, 'documents/invalid-argument']);
  // Valid JSON, but a list and not an object, so it is refused before the operation runs.
  expect(await ask('documents/commit', '[]')).toEqual([400, 'request/invalid_json']);
  expect(await ask('documents/find', '{"query":{"collection":"general","where":[3]}}')).toEqual([
    400,
    'documents/invalid-argument',
  ]);
  // A single name is the path of a collection, not of a document.
  expect(await ask('documents/get', '{"path":"general"}')).toEqual([400, 'documents/invalid-argument']);
  expect(await ask('auth/sign-in', '{}')).toEqual([400, 'auth/invalid-email']);
});
