/*
 * Checks that data stored by earlier releases survives the upgrade, and that the store answers a
 * locked folder, a damaged file, a later form and a full disk as it should. Most tests unpack a
 * stored day as `cloud.sqlite` into a folder of their own, open it, which takes the steps still
 * due, and then look at the outcome. An open store locks its file for itself alone, so each test
 * closes one connection before it opens the next on the same data.
 */
import { copyFileSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';
import Database from 'better-sqlite3';
import { openTestRest } from './rest/testing';
import { startCloud } from './startCloud';
import { STEPS } from './steps';
import { openStore, type Store } from './store';

let directory: string;
beforeEach(() => {
  directory = mkdtempSync(join(tmpdir(), 'tandrel-store-'));
});
afterEach(() => rmSync(directory, { recursive: true }));

const at = (name: string) => join(directory, name);
/**
 * Has to run before anything opens the folder, as it writes the whole database file at once.
 */
const unpack = (day: string) =>
  writeFileSync(at('cloud.sqlite'), brotliDecompressSync(readFileSync(join(__dirname, `storedDays/${day}.sqlite.br`))));
/** By the steps that were taken then, or the commit where nobody counted them. None is ever changed. */
const days = readdirSync(join(__dirname, 'storedDays')).map(name => name.replace('.sqlite.br', ''));

// Nine steps ask for a day named `9`. Whoever adds a tenth sees this fail until that day is stored
// too.
test('there is a day of the newest form: `scripts/storeDay.ts` stores it', () => {
  expect(days).toContain(`${STEPS.length}`);
});

test.each(days)('day %s at the café, as the release of that time has stored it, goes on', async day => {
  unpack(day);
  const { store, ask, member, cafe, itemOf } = await openTestRest({}, directory);
  const elena = member('Elena');
  // `pluck` gives the bare first column instead of row objects. Elena's session has to be there
  // under her `firebaseId`, so that she stays signed in.
  const signedIn = store.prepare("SELECT owner FROM opened WHERE use = 'session'").pluck().all();
  expect(signedIn).toContain(elena.firebaseId);
  expect(store.prepare('SELECT count(*) FROM pins WHERE userId = ?').pluck().get(elena.id)).toBe(1);
  const { orders } = await ask(elena, 'GET', `v1/businesses/${cafe.id}/orders`);
  const sums = async ({ id, total, paid }: Record<string, number>) => {
    const { transactions } = await ask(elena, 'GET', `v1/users/me/orders/${id}/transactions`);
    return [total, paid, ...transactions.map(({ type, amount }: Record<string, unknown>) => `${type} ${amount}`)];
  };
  // `sort` without a function compares the lists as text, hence 10.53 before 3.51. That makes the
  // result independent of the order in which the shop lists its orders. A refund leaves `paid` as
  // it is: 15.39 stays after 3 went back.
  expect((await Promise.all(orders.map(sums))).sort()).toEqual([
    [10.53, 4, 'sale 4'],
    [15.39, 15.39, 'sale 15.39', 'partial-refund 3'],
    [3.51, 0],
    [9.18, 9.18, 'sale 9.18'],
  ]);

  const open = orders.find(({ paymentStatus }: Record<string, unknown>) => paymentStatus === 'partial');
  // 10.53 less the 4 already paid leaves 6.53, which settles the order.
  const rest = { tenders: [{ type: 'cash', amount: 6.53 }] };
  expect(await ask(elena, 'POST', `v1/users/me/orders/${open.id}/pay-cash`, rest)).toMatchObject({ paid: 10.53 });
  // Reading old orders is not enough: a new sale shows that the upgraded tables take further
  // records.
  const sale = { businessId: cafe.id, products: [itemOf('Latte')] };
  expect(await ask(elena, 'POST', 'v1/users/me/orders', sale)).toMatchObject({ total: 5.4 });
  // Other records of such a shop have the numbers of these permissions.
  await ask(elena, 'POST', `v1/businesses/${cafe.id}/roles`, { name: 'Night', permissionsIds: [210, 300] });
  store.close();
});

test('what is on the gift cards of older shops becomes their first movement', () => {
  // Seven steps are done in this day, so opening it runs `giveCardsBalances`, the eighth, and the
  // one after it.
  unpack('7');
  const before = new Database(at('cloud.sqlite'));
  // This connection does not come from `openStore`, so it has to know by itself the functions that
  // indexes call. SQLite accepts only deterministic ones there, and `varargs` allows any number of
  // arguments.
  for (const name of ['plain', 'inside']) before.function(name, { deterministic: true, varargs: true }, () => null);
  const card = { type: 'gift', balance: { amount: 12.5, currency: 'usd' }, createdAt: '2026-03-01T10:00:00.000Z' };
  before
    .prepare("INSERT INTO records (collection, owner, json) VALUES ('platform-cards', 'businesses/1', ?)")
    .run(JSON.stringify(card));
  before.close();
  const store = openStore(directory);
  // Takes the first row it gets, which suits collections with a single record.
  const read = (collection: string) =>
    JSON.parse(store.prepare('SELECT json FROM records WHERE collection = ?').pluck().get(collection) as string);
  const balance = read('balances');
  expect(read('platform-cards').balance).toEqual({ id: balance.id, amount: 12.5, currency: 'usd' });
  // The movement bears the date of the card, not that of the upgrade.
  expect(read('balance-details')).toMatchObject({ balanceId: balance.id, amount: 12.5, createdAt: card.createdAt });
  store.close();
});

test('tables that were drawn before can be reserved, unless the shop has said itself what can', () => {
  // With eight steps done only `offerDrawnTables` is due. The table has to be drawn before the
  // store opens, since the step runs once.
  unpack('8');
  const before = new Database(at('cloud.sqlite'));
  for (const name of ['plain', 'inside']) before.function(name, { deterministic: true, varargs: true }, () => null);
  const insert = before.prepare('INSERT INTO records (collection, owner, json) VALUES (?, ?, ?)');
  const add = (collection: string, owner: string, fields: object) =>
    insert.run(collection, owner, JSON.stringify(fields));
  const { lastInsertRowid: shop } = add('businesses', 'system', { name: 'La Talaia' });
  const { lastInsertRowid: room } = add('floor-plans', `businesses/${shop}`, { name: 'Terraza' });
  const drawn = { label: '7', seats: 4, restaurantFloorplanId: room };
  const { lastInsertRowid: table } = add('tables', `businesses/${shop}`, drawn);
  const spaces = () => before.prepare("SELECT owner, json FROM records WHERE collection = 'reservation-spaces'").all();
  const known = spaces();
  before.close();
  // Opening takes the step, and closing releases the file for the next connection.
  openStore(directory).close();
  const after = new Database(at('cloud.sqlite'));
  const added = after.prepare("SELECT owner, json FROM records WHERE collection = 'reservation-spaces'").all() as any[];
  after.close();
  // Exactly one space is new, and those the day held before are unchanged.
  expect(added.slice(0, -1)).toEqual(known);
  expect(added.at(-1).owner).toBe(`businesses/${shop}`);
  expect(JSON.parse(added.at(-1).json)).toMatchObject({ name: 'Terraza 7', capacity: 4, restaurantTableId: table });
});

test('what a later release has written is refused, and the copy from before its steps takes its place', () => {
  // This day has no step number, so its upgrade begins with step 1 and leaves the copy
  // `before-1.sqlite`.
  unpack('2be6615');
  openStore(directory).close();
  const database = new Database(at('cloud.sqlite'));
  // One more than the steps known here is what a later release would have written. The store
  // refuses it before it copies or changes anything.
  database.pragma(`user_version = ${STEPS.length + 1}`);
  database.close();
  expect(() => openStore(directory)).toThrow(/A later release .* name before-1.sqlite cloud.sqlite/);

  // Follows the advice of the message. The last connection to close has already merged and removed
  // the log, so only the main file has to go.
  rmSync(at('cloud.sqlite'));
  renameSync(at('before-1.sqlite'), at('cloud.sqlite'));
  const store = openStore(directory);
  expect(store.prepare("SELECT count(*) FROM records WHERE collection = 'orders'").pluck().get()).toBe(4);
  store.close();
});

test('devices take nothing that they have seen after a copy for what it holds', async () => {
  unpack('2be6615');
  const open = () => openTestRest({}, directory);
  // Opens the cloud, notes what a device would remember of it, and closes it again. The inserted
  // note uses up one number each time, which shows where the numbering goes on.
  const look = async ({ store, records, documents, owner, ask, member, cafe }: Awaited<ReturnType<typeof open>>) => {
    const elena = member('Elena');
    const { value: counter } = await ask(elena, 'GET', `v1/businesses/${cafe.id}/counters`);
    const [missed] = documents.find({ collection: `users/${elena.firebaseId}/syncs` });
    const seen = { version: records.versionOf(['items'], owner), counter, missed: missed?.data?.version };
    const { id } = records.insert('notes', owner, {});
    store.close();
    return { ...seen, id };
  };
  await look(await open());
  // The first look has upgraded the day and closed it, so this one file holds everything.
  copyFileSync(at('cloud.sqlite'), at('copy'));
  const before = await look(await open());
  // A mere restart changes none of the remembered values; only the number of the note moves on by
  // one.
  expect(await look(await open())).toEqual({ ...before, id: before.id + 1 });

  // From here the cloud knows nothing of the last two looks, though devices may have seen them.
  renameSync(at('copy'), at('cloud.sqlite'));
  const after = await look(await open());
  expect(after.version).not.toBe(before.version);
  expect(after.counter).toBeGreaterThan(before.counter);
  expect(after.missed).toBe(after.counter);
  // Had the first look been given 100, the next two got 101 and 102. The copy by itself would go
  // on with 101, a number already seen, so the new one must lie above 102.
  expect(after.id).toBeGreaterThan(before.id + 1);
});

test('says what is wrong with the folder', () => {
  const store = openStore(directory);
  // The second opening waits a second for the lock before it gives up, and the first store stays
  // open meanwhile.
  expect(() => openStore(directory)).toThrow('Another cloud uses this folder');
  store.close();
  writeFileSync(at('cloud.sqlite'), 'no database at all, but a text that somebody has put there');
  expect(() => openStore(directory)).toThrow('is damaged');
});

test('says that the disk is full with a status that tills take for no answer', async () => {
  const cloud = await startCloud({ host: '127.0.0.1', port: 0, dataDirectory: directory, demoPassword: 'a password' });
  // SQLite never sets this limit below the present size, so 1 means that the file cannot grow. The
  // 20,000 characters of the report need new pages and hit the limit.
  (Reflect.get(cloud.records, 'store') as Store).pragma('max_page_count = 1'); // as many as it has
  const body = JSON.stringify({ message: 'x'.repeat(20_000) });
  const { status } = await fetch(`http://127.0.0.1:${cloud.port}/backend/crashes/report`, { method: 'POST', body });
  // Closes before the check, so that a failed one leaves no server running.
  await cloud.close();
  expect(status).toBe(507);
});
