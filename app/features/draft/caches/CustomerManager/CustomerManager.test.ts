/*
 * Runs the shared CustomerManager against a small server kept in memory: the mocked api methods
 * change `server`, and `keys` collects what withKey is given. Calls on the manager start on this
 * device, receive plays a change announced by the server, and syncOffline or syncAll brings the
 * two sides together. While isReachable is false, additions and updates still reach the server and
 * only their answer is lost; a refusal, by contrast, arrives as a ServerError. The manager and its
 * customers outlive a test, so beforeEach empties both sides.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi, type Part } from '@/api/customerLists';
import { CustomersApi } from '@/api/customers';
import { SyncManager } from '@/features/customers/SyncManager';
import { ServerError } from '@/foundation/logs/ServerError';
import { provideSession, session } from '@/foundation/session';
import { Customer } from '@/models/customers/Customer';
import { sessionSteps } from '@/shell/session/steps';
import { CustomerManager } from './CustomerManager';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

const manager = CustomerManager.getInstance();
const api = ConnectionManager.getInstance(CustomersApi);
const country = { id: 1, phoneCode: '1' };
const build = (record: object) => new Customer().deserialize(record);
const named = (fullName: string, more: object = {}) => build({ fullName, ...more });
/**
 * Business 7 is the one that beforeEach signs in, so these customers belong to the current owner.
 */
const ofShop = (id: number, fullName: string, more: object = {}) =>
  named(fullName, { id, ownerBusinessId: 7, ...more });
const noAnswer = () => new Error('AxiosError: Network Error');

/** What the server keeps, and the keys under which it was asked. */
let server: Customer[];
let keys: string[];
let isReachable: boolean;

/**
 * Stores first and throws afterwards: the server then knows a customer whose id the device never
 * heard. Throwing first would only play a request that did not arrive.
 */
const answer = (customer: Customer, id: number) => {
  const kept = build({ ...customer.toJSON(), localId: null, id });
  server = [...server.filter(one => one.id !== id), kept];
  if (!isReachable) throw noAnswer();
  return kept;
};

beforeEach(async () => {
  provideSession({ ...session(), getOwner: () => ({ userId: null, businessId: 7 }) });
  await manager.setup();
  // Deletes by localId alone, which also covers customers without a server id. The limit is enough
  // because the long lists at the end of this file empty themselves.
  for (const { localId } of await manager.retrieveCustomers({ limit: 1000 }))
    await manager.deleteCustomer(build({ localId }));
  server = [];
  keys = [];
  isReachable = true;
  // The same key gets the same customer back, so a repeated request adds nobody. For the first key
  // the map is empty when the id is built, giving 100; afterwards its size is 1, so 100 + 1 - 1
  // names the same id.
  const known = new Map<string, Customer>();
  jest.spyOn(api, 'withKey').mockImplementation(key => {
    keys.push(key);
    // Everything but createCustomer is inherited from api, so the spies set on api below also work
    // through this object.
    return Object.create(api, {
      createCustomer: {
        value: async (_user: number, _business: number, customer: Customer) => {
          const earlier = known.get(key);
          if (earlier) return earlier;
          const added = customer.copyWith({ creationKey: key });
          known.set(key, build({ ...added.toJSON(), localId: null, id: 100 + known.size }));
          return answer(added, 100 + known.size - 1);
        },
      },
    });
  });
  jest
    .spyOn(api, 'updateCustomer')
    .mockImplementation(async (_user, _business, customer) => answer(customer, customer.id!));
  // Unlike answer, this fails before it changes anything: a deletion without a connection leaves
  // the customer on the server.
  jest.spyOn(api, 'deleteCustomer').mockImplementation(async (_user, _business, id) => {
    if (!isReachable) throw noAnswer();
    server = server.filter(one => one.id !== id);
  });
});

const names = async (search?: string) => (await manager.retrieveCustomers({ search })).map(one => one.getFullName());
const receive = (customer: Customer, action = 'updated', key: string | null = null) =>
  manager.processSyncDocument({ action, entityId: customer.id, payload: customer.toJSON(), key } as never);

test('customers are found by whatever people say of themselves', async () => {
  const phoneNumber = { digits: '2075550148', country };
  await receive(ofShop(1, 'Álvaro Núñez', { phoneNumber, taxId: '54-7654321' }));
  await receive(ofShop(2, 'Zoe 100%', { email: 'Zoe@Mail.example', licensePlates: ['ABC 1234'] }));
  await receive(ofShop(3, 'Bo_b', { phoneNumber: { digits: '2071005555', country } }));
  expect(await names()).toEqual(['Álvaro Núñez', 'Bo_b', 'Zoe 100%']);
  // Accents, the order of names, punctuation, the country code and the dash of the tax id make no
  // difference, and the start of a phone number is enough.
  for (const words of ['alvaro nu', 'nunez alvaro', '(207) 555-01', '+1 207 5550148', '547654321'])
    expect([words, await names(words)]).toEqual([words, ['Álvaro Núñez']]);
  // Bo_b has 100 in his phone number, yet '100%' finds only Zoe: the sign counts as a character of
  // its own and is neither dropped nor taken as a wildcard.
  for (const words of ['abc-1234', 'zoe@mail', '100%'])
    expect([words, await names(words)]).toEqual([words, ['Zoe 100%']]);
  for (const digits of ['2075550148', '12075550148'])
    expect(await manager.retrieveCustomerByPhone(digits)).toHaveLength(1);
  // Looking up by phone needs the whole number, with or without the country code; a part of it
  // finds nobody.
  expect(await manager.retrieveCustomerByPhone('5550148')).toEqual([]);
});

test('a customer whose answer was lost exists once, with what was typed since', async () => {
  isReachable = false;
  const ana = await manager.createCustomer(named('Ana'));
  expect(ana).toMatchObject({ id: null, localId: expect.any(String), ownerBusinessId: 7 });
  await manager.updateCustomer(ana.copyWith({ notes: 'Window seat' }));
  isReachable = true;
  // The server tells everybody of her, this device too.
  await receive(server[0], 'created', keys[0]);
  expect(await manager.retrieveCustomers()).toHaveLength(1);
  expect(await manager.syncOffline()).toBe(true);
  // All attempts used one key. A second key would have made the server add another customer, with
  // id 101.
  expect(new Set(keys).size).toBe(1);
  expect(server).toMatchObject([{ id: 100, notes: 'Window seat' }]);
  expect(await manager.retrieveCustomers()).toMatchObject([{ id: 100, localId: ana.localId, notes: 'Window seat' }]);
});

test('a device that somebody signs out of keeps only whom the server does not know yet', async () => {
  await receive(ofShop(1, 'Álvaro'));
  isReachable = false;
  // The answer is lost, so Ana has no server id on this device and stays. Álvaro came with id 1
  // and can be read again, so signing out removes him.
  await manager.createCustomer(named('Ana'));
  const sync = SyncManager.getInstance();
  sync.initialize();
  await sessionSteps.logout.runAll('test');
  await sync.performInitialSync();
  expect(await names()).toEqual(['Ana']);
});

test('a customer whose answer was lost is not there twice after all have been read', async () => {
  isReachable = false;
  const ana = await manager.createCustomer(named('Ana'));
  const readAll = jest.spyOn(ConnectionManager.getInstance(CustomerListsApi), 'retrieveBusinessCustomers');
  // The list brings Ana with id 100 and the creationKey of her request, while her record here
  // still has no id. Both must become one, under the localId she already had.
  readAll.mockResolvedValueOnce(server);
  await manager.syncAll(null, 7);
  expect(await manager.retrieveCustomers()).toMatchObject([{ id: 100, localId: ana.localId }]);
});

test('what was typed while an earlier change was on its way is sent too', async () => {
  await receive(ofShop(5, 'Ana'));
  // Filled in further down, because it needs ana, who is read only after the mock is set.
  let typeOn = async () => {};
  jest.mocked(api.updateCustomer).mockImplementationOnce(async (_user, _business, customer) => {
    await typeOn();
    return answer(customer, 5);
  });
  const ana = (await manager.getById(5))!;
  let second: Promise<unknown> | null = null;
  typeOn = async () => {
    // Not awaited here: if the second change waits for the first, and the first waits in this
    // mock, neither would end. The short pause lets the second one begin before the first is
    // answered.
    second = manager.updateCustomer(ana.copyWith({ fullName: 'Ana Soler' }));
    await new Promise(resolve => setTimeout(resolve, 5));
  };
  await manager.updateCustomer(ana.copyWith({ fullName: 'Ana S.' }));
  await second;
  expect(server).toMatchObject([{ fullName: 'Ana Soler' }]);
  expect(await names()).toEqual(['Ana Soler']);
});

test('whom this device has not read yet can be corrected and deleted', async () => {
  server = [ofShop(31, 'Ana'), ofShop(32, 'Leo')];
  // Neither id is on this device, so the manager needs a way to read them from the server before
  // it changes them.
  jest
    .spyOn(api, 'retrieveCustomerExtended')
    .mockImplementation(async (_user, _business, id) => ({ customer: server.find(one => one.id === id)! }) as never);
  await manager.updateCustomer(ofShop(31, 'Ana Soler'));
  await manager.deleteCustomer(ofShop(32, 'Leo'));
  expect(server).toMatchObject([{ id: 31, fullName: 'Ana Soler' }]);
  expect(await names()).toEqual(['Ana Soler']);
});

test('a refusal reaches whoever asked, and leaves things as they were', async () => {
  // A status makes this an answer and not a lost connection, so the change is not kept for later:
  // the caller gets this very error and the name stays Ana.
  const refusal = Object.assign(new ServerError('request/no', 'request/no', 'No'), { status: 409 });
  await receive(ofShop(11, 'Ana'));
  jest.mocked(api.updateCustomer).mockRejectedValueOnce(refusal);
  jest.mocked(api.deleteCustomer).mockRejectedValueOnce(refusal);
  const ana = (await manager.getById(11))!;
  await expect(manager.updateCustomer(ana.copyWith({ fullName: 'Eva' }))).rejects.toBe(refusal);
  await expect(manager.deleteCustomer(ana)).rejects.toBe(refusal);
  expect(await names()).toEqual(['Ana']);
});

test('whoever was added without a connection stays when her menu is gone by the time she is sent', async () => {
  // This 404 answers a creation and concerns menu 9. Taking it as a sign that Ana was deleted
  // would lose the only record of her.
  const gone = Object.assign(new ServerError('request/not_found', 'request/not_found', 'No'), { status: 404 });
  isReachable = false;
  await manager.createCustomer(named('Ana', { catalogMenuId: 9 }));
  const refuse = { createCustomer: { value: () => Promise.reject(gone) } };
  jest.mocked(api.withKey).mockImplementationOnce(() => Object.create(api, refuse));
  await manager.syncOffline();
  expect(await names()).toEqual(['Ana']);
});

test('nobody is added twice unless it is meant', async () => {
  const phoneNumber = { digits: '2075550148', country };
  await manager.createCustomer(named('Ana', { email: 'ana@mail.example', phoneNumber }));
  // The email differs by a leading space and by capitals and still counts as the same. The name of
  // the other customer may appear in the details but not in the message.
  const duplicates: [string, object][] = [
    ['email', { email: ' ANA@mail.example' }],
    ['phone', { phoneNumber }],
  ];
  for (const [field, same] of duplicates)
    await expect(manager.createCustomer(named('Eva', same))).rejects.toMatchObject({
      message: expect.not.stringContaining('Ana'),
      details: { customerDuplication: { field, existingCustomerName: 'Ana' } },
    });
  const [ana] = await manager.retrieveCustomers();
  // Ana's own email and phone must not count as duplicates of herself. Once she is deleted her
  // number is free for Eva, and the last argument lets Leo share it on purpose.
  await manager.updateCustomer(ana.copyWith({ notes: 'Keeps her own address' }));
  await manager.deleteCustomer(ana);
  await manager.createCustomer(named('Eva', { phoneNumber }));
  await manager.createCustomer(named('Leo', { phoneNumber }), null, true);
  expect(await names()).toEqual(['Eva', 'Leo']);
});

test('a new full load keeps what the server does not have yet, and the places of all others', async () => {
  await receive(ofShop(21, 'Ana'));
  await receive(ofShop(22, 'Gone'));
  const ana = await manager.getById(21);
  isReachable = false;
  await manager.createCustomer(named('New'));
  const load = jest.spyOn(ConnectionManager.getInstance(CustomerListsApi), 'retrieveBusinessCustomers');
  // Gone has a server id that the list lacks, so she is dropped. New has no server id yet, so her
  // absence from the list means nothing and she stays.
  load.mockResolvedValue([ofShop(21, 'Ana Soler'), ofShop(23, 'Leo')]);
  await manager.syncAll(null, 7);
  expect(await names()).toEqual(['Ana Soler', 'Leo', 'New']);
  expect((await manager.getById(21))?.localId).toBe(ana?.localId);
  // A load that fails must not be taken for an empty list: all three customers are still there.
  load.mockRejectedValue(noAnswer());
  await expect(manager.syncAll(null, 7)).rejects.toThrow();
  expect(await names()).toHaveLength(3);
});

test.each([
  ['in parts', (all: Customer[], { after, limit }: Part) => all.filter(({ id }) => id! > after).slice(0, limit)],
  ['all at once, by a server that knows no parts', (all: Customer[]) => [...all].reverse()],
])('a long list that arrives %s goes on where it was interrupted', async (_, answer) => {
  await receive(ofShop(2500, 'Gone'));
  // Ids run from 1001 to 3300; without 2500 that makes 2299. Gone sits in the middle of that
  // range, where only a later part can show that the server no longer has her.
  const all = Array.from({ length: 2300 }, (_, at) => ofShop(at + 1001, `Guest ${at}`)).filter(({ id }) => id !== 2500);
  const load = jest.spyOn(ConnectionManager.getInstance(CustomerListsApi), 'retrieveBusinessCustomers');
  load.mockImplementation(async (_businessId, part) => answer(all, part!));
  let reached = { list: 0, after: 0 };
  // Returning false stops the load after the part just stored, and `reached` remembers where to go
  // on.
  const keep = async (now: typeof reached) => {
    reached = now;
    return false;
  };
  expect(await manager.syncAll(null, 7, reached, keep)).toBe(false);
  // The 500 customers of the first part and Gone, whose id lies beyond it and is not judged yet.
  expect(await manager.count()).toMatchObject({ customers: 501 });
  expect(await manager.syncAll(null, 7, reached)).toBe(true);
  expect(await manager.count()).toMatchObject({ customers: 2299 });
  expect(await names('gone')).toEqual([]);
  // An empty list that did arrive is an answer like any other and removes everybody.
  load.mockResolvedValue([]);
  await manager.syncAll(null, 7);
  expect(await names()).toEqual([]);
});
