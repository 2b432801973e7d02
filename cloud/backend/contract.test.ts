/*
 * Runs one set of tests against two services, the local cloud and a Firebase project, so that both
 * keep the same contract towards devices. Each opener returns the same handles: one makes devices,
 * others write past the devices' rights, hand out tokens and keys, or disturb the line between
 * device and service. The service and Ana's account are made once for each run and shared by its
 * tests, which therefore use documents of their own and rely on number 99 never existing.
 * Listeners are collected by `ear` and stopped after each test.
 */
import { WebSocket } from 'ws';
import { cloudBackend } from '@/platform/backend/cloud/cloudBackend';
import type { Condition, HostedBackend, HostedDocument } from '@/platform/backend/contract';
import { openFirebaseProject } from '../../tests/support/firebase/firebaseProject';
import { openLine } from '../../tests/support/line';
import { Identity } from '../identity/Identities';
import { Tokens } from '../identity/tokens';
import { Vault } from '../identity/Vault';
import { serve } from '../server';
import { openStore } from '../store';
import { backendPart } from './backendPart';
import { Documents } from './documents';

// What every hosted backend must be able to do, whichever a build uses.

const PASSWORD = 'correct horse 7';

/**
 * Starts a complete server on an in-memory store and returns what the tests need of it. The return
 * type also sets the shape that the Firebase opener has to match.
 */
async function openLocalCloud() {
  const store = openStore(':memory:');
  const identity = new Identity(store, new Tokens(store, new Vault(store)));
  const documents = new Documents(store);
  const part = backendPart(store, documents, { identity, isMember: () => false, mayWriteTo: () => false });
  // Port 0 lets the system choose a free port, so that runs beside each other do not collide.
  const server = await serve([part], { host: '127.0.0.1', port: 0 });
  const line = await openLine(server.port);
  // Devices are given the port of the line, not of the server, so everything they send passes the
  // place where a test can cut it.
  const address = `http://127.0.0.1:${line.port}`;
  // A browser adds the origin of its page to a socket by itself; the `ws` client sends one only
  // when told to.
  globalThis.WebSocket = class extends WebSocket {
    constructor(url: string) {
      super(url, { origin: address });
    }
  } as never;
  return {
    line,
    // The map is the device's storage. Passing the same map to a second call plays a restart of
    // that device, while the default is a new device on which nobody has signed in.
    device: (kept = new Map<string, unknown>()) =>
      cloudBackend(address, {
        read: () => (kept.get('sign-in') ?? null) as string | null,
        write: text => void kept.set('sign-in', text),
      }),
    customToken: (uid: string) => identity.createCustomToken(uid),
    deviceKey: (id: number) => identity.createDeviceKey(id),
    // Goes straight to the documents, so it works for any person and also while the line is down.
    write: async (path: string, data: object) => documents.set(path, { ...data }),
    async close() {
      // The order matters: the line goes first, then the server, and the store last, because the
      // server may use it until it has closed.
      line.close();
      await server.close();
      store.close();
    },
  };
}

describe.each([
  ['the local cloud', openLocalCloud],
  ['a Firebase project', openFirebaseProject],
])('%s', (_, open) => {
  let service: Awaited<ReturnType<typeof openLocalCloud>>;
  let ana: HostedBackend;
  let uid: string;
  let people = 0;

  // The counter gives each person an e-mail that is not in use yet. A caller that wants to restart
  // the device later passes one with its own map.
  async function newPerson(device = service.device()) {
    await device.auth.createUser(`person${++people}@harbor.example`, PASSWORD);
    return device;
  }

  /** Another device of Ana. */
  async function signedIn() {
    // Starts with empty storage, so this is a separate device with the same uid as `ana`.
    const device = service.device();
    await device.auth.signInWithPassword('ana@harbor.example', PASSWORD);
    return device;
  }

  beforeAll(async () => {
    service = await open();
    ana = service.device();
    await ana.auth.createUser('ana@harbor.example', PASSWORD);
    uid = ana.auth.currentUser()!.uid;
  });
  afterAll(() => service.close());

  const stops: (() => void)[] = [];
  afterEach(() => {
    // `splice(0)` empties the list while handing over its content, so no listener is stopped again
    // after the next test.
    for (const stop of stops.splice(0)) stop();
    // Also runs when a test has failed while the network was away, so that the next one does not
    // begin without it.
    service.line.comeBack();
  });
  /** Collects what a listener tells; `until` waits for something of it. */
  function ear<T>(listen: (tell: (value: T) => void, fail: (failure: { code: string }) => void) => () => void) {
    const heard: T[] = [];
    // Holds the resolver of one waiter only, so wait with one `until` at a time for each ear.
    let wake = () => {};
    let lost: unknown;
    stops.push(
      listen(
        value => {
          heard.push(value);
          wake();
        },
        failure => {
          lost = failure;
          wake();
        },
      ),
    );
    const until = async (isIt: (value: T) => boolean) => {
      // Looks at everything heard so far, so a value that came before the call counts too. Nothing
      // can slip in between this check and the new `wake`, because the promise sets it without a
      // pause.
      while (!heard.some(isIt)) {
        // Without this, a listener that has failed would leave the test waiting until its time
        // runs out.
        if (lost) throw lost;
        await new Promise<void>(resolve => (wake = resolve));
      }
    };
    return { heard, until };
  }

  /** A document that Ana's devices may change. */
  const share = (path: string, data: object = {}) => service.write(path, { memberIds: [uid], ...data });

  // Sign-in --------------------------------------------------------------------------------------------------------------

  test('a new account signs in with its password only, until it signs out, also after a restart', async () => {
    const kept = new Map<string, unknown>();
    const { auth } = service.device(kept);
    await auth.createUser(' Eva@Shop.example ', PASSWORD);
    const eva = auth.currentUser()!;
    // The e-mail was given with blanks and capitals; the account holds it trimmed and in small
    // letters.
    expect(eva.email).toBe('eva@shop.example');
    await expect(service.device().auth.signInWithPassword('eva@shop.example', 'something else')).rejects.toMatchObject({
      code: 'auth/invalid-credential',
    });

    // The same storage without a password: whoever was signed in before the restart must still be.
    const { auth: restarted } = service.device(kept);
    expect(await restarted.idToken()).toEqual(expect.any(String));
    expect(await restarted.idToken(true)).toEqual(expect.any(String));
    expect(restarted.currentUser()).toEqual(eva);
    await restarted.signOut();
    expect(restarted.currentUser()).toBeNull();
    // The second device starts from the same storage. It shows that signing out clears what is
    // kept and not just what is in memory.
    for (const left of [restarted, service.device(kept).auth])
      await expect(left.idToken()).rejects.toMatchObject({ code: 'auth/no-current-user' });
  });

  // Each row breaks one rule. The first relies on Ana's account from `beforeAll`.
  test.each([
    ['ana@harbor.example', PASSWORD, 'auth/email-already-in-use'],
    ['new@harbor.example', 'short', 'auth/weak-password'],
    ['harbor.example', PASSWORD, 'auth/invalid-email'],
  ])('%s with "%s" makes no account: %s', async (email, password, code) => {
    const { auth } = service.device();
    await expect(auth.createUser(email, password)).rejects.toMatchObject({ code });
    expect(auth.currentUser()).toBeNull();
  });

  test('whoever came by a custom token can be given a password, but not the e-mail of another', async () => {
    const { auth } = service.device();
    await auth.signInWithCustomToken(service.customToken('walk-in'));
    expect(auth.currentUser()).toEqual({ uid: 'walk-in', email: null });
    await expect(auth.signInWithCustomToken('no token')).rejects.toMatchObject({ code: 'auth/invalid-custom-token' });
    await expect(auth.link(auth.credential('password', 'ana@harbor.example', PASSWORD))).rejects.toMatchObject({
      code: 'auth/email-already-in-use',
    });
    const credential = auth.credential('password', 'walk@in.example', PASSWORD);
    // Text made from a credential shows neither e-mail nor password, so neither ends up in a log
    // that way.
    expect(JSON.stringify(credential)).toBe('{"providerId":"password"}');
    await auth.link(credential);
    expect(auth.currentUser()).toEqual({ uid: 'walk-in', email: 'walk@in.example' });
    const { auth: other } = service.device();
    // A different device signs in with the linked password and gets the same uid, so the link is
    // known to the service and not just to the first device.
    await other.signInWithCredential(credential);
    expect(other.currentUser()?.uid).toBe('walk-in');
  });

  test('a device with a key of its own reads its documents beside the person, and after a restart', async () => {
    await service.write('proxyDevices/8', { id: 8, name: 'Kitchen' });
    const kept = new Map<string, unknown>();
    const person = await newPerson(service.device(kept));
    const key = service.deviceKey(8);
    const read = async (device: HostedBackend) => (await device.documentsWith(key).get('proxyDevices/8')).data;
    expect(await read(person)).toMatchObject({ name: 'Kitchen' });
    expect(await read(service.device(kept))).toMatchObject({ name: 'Kitchen' });
    // Reading with the device's key must not replace the person who is signed in beside it.
    expect(person.auth.currentUser()?.email).toMatch(/^person/);
  });

  // Documents ------------------------------------------------------------------------------------------------------------

  test('a query filters, orders and limits the documents of one collection', async () => {
    const collection = 'customerDisplays/5/requests';
    const at = (minute: number) => new Date(2024, 0, 1, 12, minute);
    // The ids are written out of order, so a result in the order of ids cannot come from the order
    // of writing. Only 'd' does not belong to Ana.
    for (const [id, status, memberIds, minute] of [
      ['c', 'pending', [uid], 3],
      ['a', 'none', [uid, 'other'], 1],
      ['b', 'completed', [uid], 2],
      ['d', 'none', ['other'], 4],
      ['e', 'none', [uid], 5],
    ] as const)
      await service.write(`${collection}/${id}`, { status, memberIds, at: at(minute), tip: { rate: minute } });
    // Would fit the queries by member and status, but lies under another display. It shows up if a
    // query looks at all collections called 'requests'.
    await share('customerDisplays/6/requests/x', { status: 'none', at: at(0) });

    const mine: Condition = ['memberIds', 'array-contains', uid];
    const open: Condition = ['status', 'in', ['none', 'pending']];
    const ids = async (query: object) =>
      (await ana.documents.find({ collection, ...query })).map(({ id }) => id).join('');
    // Hers and open are a, c and e, at the minutes 1, 3 and 5. The latest first gives e, c, a, and
    // the limit leaves 'ec'.
    expect(await ids({ where: [mine, open], orderBy: ['at', 'desc'], limit: 2 })).toBe('ec');
    expect(await ids({ where: [mine, ['tip.rate', '==', 2]] })).toBe('b');
    expect(await ids({ where: [mine, ['at', '>=', at(2)]] })).toBe('bce');
    // A document without the field to order by is left out instead of being put first or last.
    expect(await ids({ where: [mine], orderBy: ['missing', 'asc'] })).toBe('');
    // Without an order the ids decide: a, b, c and e fit, and the first two remain.
    expect(await ids({ where: [mine], limit: 2 })).toBe('ab');
    await expect(ids({ where: [['status', 'in', []]] })).rejects.toMatchObject({ code: 'documents/invalid-argument' });
    // `after` excludes the id it names, so the page behind 'b' starts with 'c'.
    expect(await ids({ where: [mine], after: 'b', limit: 2 })).toBe('ce');
  });

  test('an update changes the named fields only, and the server sets one time for all', async () => {
    const path = 'customerDisplays/1';
    const { documents } = ana;
    await share(path, { order: { id: 5, lines: [1, 2], at: new Date(7) } });
    // This is a mark and not yet a time. It stands in two fields below, and both must get the same
    // moment when the server fills it in.
    const now = documents.serverTime();
    // A dotted name reaches into a map: the list is replaced as a whole, `seen` is created on the
    // way, and `id` and `at` stay as they were.
    await documents.update(path, { 'order.lines': [3], 'order.seen.at': now, language: now });
    const { order, language } = (await documents.get(path)).data as any;
    expect(order).toEqual({ id: 5, lines: [3], at: new Date(7), seen: { at: language } });
    expect(Math.abs(language.getTime() - Date.now())).toBeLessThan(5000);
    // Both codes will do, since a service may check the rights to a missing document before it
    // finds that there is none.
    await expect(documents.update('customerDisplays/99', { state: 'x' })).rejects.toMatchObject({
      code: expect.stringMatching(/^documents\/(not-found|permission-denied)$/),
    });
  });

  class Sale {
    total = 5;
  }
  // The values are functions because this table is built before `beforeAll` has set `ana`.
  test.each([
    ['nothing', () => undefined],
    ['a model', () => new Sale()],
    ['a list in a list', () => [[1]]],
    ['the server’s time in a list', () => [ana.documents.serverTime()]],
  ])('%s is no value of a field', async (_, value) => {
    const path = 'customerDisplays/2';
    await share(path);
    const refused = { code: 'documents/invalid-argument' };
    await expect(ana.documents.update(path, { order: value() })).rejects.toMatchObject(refused);
    // The same value one level deeper, so that a check of the outermost fields alone is not
    // enough.
    await expect(ana.documents.update(path, { order: { about: value() } })).rejects.toMatchObject(refused);
  });

  test('devices hear each other, and again after a lost connection', async () => {
    const path = 'customerDisplays/3';
    await share(path, { state: 'available' });
    const other = await signedIn();
    const one = ear<HostedDocument>((tell, fail) => other.documents.listen(path, tell, fail));
    const many = ear<HostedDocument[]>((tell, fail) =>
      other.documents.listenToQuery(
        { collection: `${path}/requests`, where: [['memberIds', 'array-contains', uid]] },
        tell,
        fail,
      ),
    );
    const states = () => one.heard.map(({ data }) => data?.state);
    // Waits for the first state before the next write; otherwise the listener might hear only
    // 'ordering' and the list at the end would differ.
    await one.until(({ data }) => data?.state === 'available');
    await ana.documents.update(path, { state: 'ordering' });
    await one.until(({ data }) => data?.state === 'ordering');

    // Nobody calls `comeBack` in this test, so the device has to connect again by itself and then
    // learn what was written meanwhile.
    service.line.cut();
    await share(path, { state: 'paying' });
    await share(`${path}/requests/late`, { status: 'none' });
    await one.until(({ data }) => data?.state === 'paying');
    await many.until(found => found.some(({ id }) => id === 'late'));

    // The oldest entry belongs to `one`, which began to listen first. Taking it out of the list
    // keeps `afterEach` from stopping it twice.
    stops.shift()!();
    await share(path, { state: 'available' });
    // A full round trip after the write gives news time to arrive that would wrongly still go to
    // the stopped listener.
    await other.documents.get(path);
    expect(states()).toEqual(['available', 'ordering', 'paying']);
  });

  test('a listener to many is told what comes, changes and goes, in the order that it asked for', async () => {
    const collection = 'workstations/4/tasks';
    const task = (id: string, at: number, status = 'pending') => share(`${collection}/${id}`, { at, status });
    await task('a', 2);
    await task('b', 1);
    const { heard, until } = ear<HostedDocument[]>((tell, fail) =>
      ana.documents.listenToQuery(
        { collection, where: [['status', '==', 'pending']], orderBy: ['at', 'asc'] },
        tell,
        fail,
      ),
    );
    // Each row holds the list expected before its change, then the change. With a at 2 and b at 1
    // the first is 'ba'; c at 0 makes 'cba', b moved to 3 makes 'cab', and completing a leaves
    // 'cb'.
    const steps = [
      ['ba', () => task('c', 0)],
      ['cba', () => task('b', 3)],
      ['cab', () => task('a', 2, 'completed')],
      ['cb', () => task('d', 4, 'completed')],
    ] as const;
    const ids = (found: HostedDocument[]) => found.map(({ id }) => id).join('');
    for (const [expected, next] of steps) {
      await until(found => ids(found) === expected);
      await next();
    }
    // Compares all lists, so one told twice or out of turn fails as well. The last change adds a
    // completed task, which never fits the query and has no list of its own.
    expect(heard.map(ids)).toEqual(steps.map(([expected]) => expected));
  });

  test('ten transactions of two devices on one document lose no change', async () => {
    const path = 'customerDisplays/7';
    await share(path, { orderTips: 0 });
    const other = await signedIn();
    const add = (_: unknown, index: number) =>
      [ana, other][index % 2].documents.transaction(async transaction => {
        // The read has to go through the transaction, so that the write depends on it. If two
        // devices both read 3, one of them must start over, or both would write 4. The function
        // can therefore run more than once.
        const { data } = await transaction.get(path);
        transaction.update(path, { orderTips: Number(data!.orderTips) + 1 });
      });
    await Promise.all(Array.from({ length: 10 }, add));
    expect((await ana.documents.get(path)).data!.orderTips).toBe(10);
  });

  test('a transaction with one refused write changes nothing', async () => {
    const path = 'customerDisplays/9';
    await share(path, { state: 'available' });
    const both = ana.documents.transaction(async transaction => {
      transaction.update(path, { state: 'paying' });
      // This document does not exist, so the write is refused, and the valid one before it must
      // not remain either.
      transaction.update('customerDisplays/99', { state: 'paying' });
    });
    await expect(both).rejects.toThrow();
    expect((await ana.documents.get(path)).data!.state).toBe('available');
  });

  // Functions ------------------------------------------------------------------------------------------------------------

  test('a function answers signed-in devices, and one that nobody knows is no function', async () => {
    const call = (device: HostedBackend, name = 'tandrelFunctionMobileAppLogBatch') =>
      device.call(name, 'us-east1', { events: [{ action: 'SYNC' }] });
    expect(await call(ana)).toEqual({ stored: 1 });
    await expect(call(service.device())).rejects.toMatchObject({ code: 'functions/unauthenticated' });
    // Every plain object inherits `toString`, so looking the name up without care would find a
    // function here.
    await expect(call(ana, 'toString')).rejects.toMatchObject({ code: 'functions/not-found' });
  });

  // The last one: it takes a while until devices find the network again.
  test('while the network is away, listeners are told so and nothing is called deleted, and what is written fails', async () => {
    const path = 'customerDisplays/4';
    await share(path, { state: 'available' });
    const far = await signedIn();
    const known = ear<HostedDocument>((tell, fail) => far.documents.listen(path, tell, fail));
    const line = ear<boolean>(tell => far.documents.watchConnection(tell));
    // Both must have been heard before the network goes, since the last check counts on one
    // document and on `true` as the first state of the line.
    await Promise.all([known.until(({ data }) => !!data), line.until(isConnected => isConnected)]);

    service.line.goDown();
    // This document exists from an earlier test. Without a network the listener must stay silent,
    // because an empty answer would look like a deletion.
    const unknown = ear<HostedDocument>((tell, fail) => far.documents.listen('customerDisplays/3', tell, fail));
    const lost = { code: 'documents/network-request-failed' };
    await Promise.all([
      line.until(isConnected => !isConnected),
      expect(far.documents.update(path, { state: 'paying' })).rejects.toMatchObject(lost),
      expect(far.documents.get('customerDisplays/3')).rejects.toMatchObject(lost),
    ]);
    // The known document was told once and not again, the unknown one not at all, and the line
    // first as connected and then as lost.
    expect([known.heard.length, unknown.heard, line.heard]).toEqual([1, [], [true, false]]);
  });
});
