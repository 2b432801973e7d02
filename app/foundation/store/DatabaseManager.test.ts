/*
 * Drives the store through the two database files that it opens itself, and upsets them on
 * purpose: by closing handles, dropping tables or planting what earlier builds left. Every test
 * starts with deleted files, a new manager that opens on first use, and cleared reporting mocks.
 * What failed is then told by which mock was called: `record` and `crash` stand for two separate
 * ways out, and the log database may use only the second.
 */
import { deleteDatabaseAsync, openDatabaseAsync } from 'expo-sqlite';
import { provideReporting, type Reporting } from '../logs/reporting';
import { ApplicationPreference } from './ApplicationPreference';
import { DatabaseManager, MAX_PENDING_LOG_DATA_CHARS } from './DatabaseManager';

const reporting = { record: jest.fn(), crash: jest.fn() } satisfies Reporting;
let store: DatabaseManager;

beforeEach(async () => {
  await deleteDatabaseAsync('tandrel.db');
  await deleteDatabaseAsync('tandrel-logs.db');
  // Not `getInstance()`: the shared manager would carry its open handles over to the next test,
  // past the deletion of the files.
  store = new DatabaseManager();
  reporting.record.mockClear();
  reporting.crash.mockClear();
  provideReporting(reporting);
});

const row = (date: string, data = '{}') => ({
  date,
  deviceId: 'd1',
  appVersion: '1.0.0',
  buildNumber: '7',
  businessId: '',
  terminalId: '',
  mode: 'professional',
  focus: 'pos',
  serialNumber: '',
  action: 'general',
  data,
});
/**
 * Preferences are stored as text, so versions are compared as text.
 */
const CURRENT = String(DatabaseManager.CURRENT_VERSION);
const HOUR = 3_600_000;
const hoursAgo = (hours: number) => new Date(Date.now() - hours * HOUR).toISOString();

describe('preferences', () => {
  it('keeps the last value of each over a restart and tells who listens', async () => {
    const changed: number[] = [];
    DatabaseManager.onPreferenceChanged = id => changed.push(id);
    await store.setPreference(ApplicationPreference.BUSINESS, '7');
    await store.setPreference(ApplicationPreference.BUSINESS, '42');
    // Closes the handles, so that the second manager has to open the file and find the value
    // there.
    await store.release();
    // The listener is static and would go on hearing the writes of other managers.
    DatabaseManager.onPreferenceChanged = null;

    const restarted = new DatabaseManager();
    expect(await restarted.getPreference(ApplicationPreference.BUSINESS)).toBe('42');
    expect(await restarted.getAllPreferences()).toContainEqual({ id: ApplicationPreference.BUSINESS, value: '42' });
    // Two writes, two calls. The filter is needed because opening a new database writes VERSION,
    // which is announced as well.
    expect(changed.filter(id => id === ApplicationPreference.BUSINESS)).toHaveLength(2);

    await restarted.removePreference(ApplicationPreference.BUSINESS);
    expect(await restarted.getPreference(ApplicationPreference.BUSINESS)).toBeNull();
  });

  it('forgets the session at sign-out, but not the money that nobody has reported yet', async () => {
    const { BADGE_CACHED, PAYMENT_TRANSACTIONS_PENDING, LITE_FAILED_CHECKOUTS, MODE_TYPE, BUSINESS } =
      ApplicationPreference;
    for (const id of [BADGE_CACHED, PAYMENT_TRANSACTIONS_PENDING, LITE_FAILED_CHECKOUTS, MODE_TYPE, BUSINESS])
      await store.setPreference(id, 'x');
    await store.logoutRemovePreferences();
    const left = (await store.getAllPreferences()).map(({ id }) => ApplicationPreference[id]);
    // VERSION was not set above: the first write opened the database, and `initialize` recorded
    // it. The names are sorted because the query promises no order.
    expect(left.sort()).toEqual(['LITE_FAILED_CHECKOUTS', 'MODE_TYPE', 'PAYMENT_TRANSACTIONS_PENDING', 'VERSION']);
  });

  // A missing version counts as 0 and starts with step 1, '3' starts with step 4, and '99' returns
  // before anything is written, so a later version is not set back.
  it.each([
    ['a new database', null, CURRENT],
    ['one of version 3', '3', CURRENT],
    ['one of this version', CURRENT, CURRENT],
    ['one of a later version, which has only more', '99', '99'],
  ])('brings %s to the form of this build', async (_, recorded, version) => {
    const { VERSION } = ApplicationPreference;
    // Opening has already run `initialize` once, so the recorded version is replaced before the
    // second run below.
    const database = await store.getDatabase();
    if (recorded) await store.setPreference(VERSION, recorded);
    else await store.removePreference(VERSION);
    await store.initialize(database);
    expect(await store.getPreference(VERSION)).toBe(version);
  });

  it('takes along what the cloud has yet to hear of the kitchen, but not what earlier builds kept there', async () => {
    const { VERSION, KITCHEN_TICKETS, KITCHEN_MESSAGES } = ApplicationPreference;
    const message = { orderId: 7, dropped: 'ticket' };
    const carried = async (kept: string) => {
      await store.setPreference(VERSION, '5');
      await store.setPreference(KITCHEN_TICKETS, kept);
      // Otherwise the messages of an earlier call could pass for the result of this one.
      await store.removePreference(KITCHEN_MESSAGES);
      await store.initialize(await store.getDatabase());
      return JSON.parse((await store.getPreference(KITCHEN_MESSAGES)) ?? 'null');
    };
    // Both entries belong to order 7, but only the one with `dropped` is a message for the cloud;
    // the ticket with its printer and details stays behind.
    expect(await carried(JSON.stringify([{ order: 7, printer: 'Kitchen', details: [] }, message]))).toEqual([message]);
    // Text that cannot be parsed must not make `initialize` fail, or the preferences could not be
    // opened at all.
    expect(await carried('[{')).toBeNull();
  });

  it('opens anew when the handle has become invalid', async () => {
    await store.setPreference(ApplicationPreference.BUSINESS, '42');
    // Closed behind the store's back: it still remembers this handle and finds out only when the
    // next read fails.
    await (await store.getDatabase()).close();
    expect(await store.getPreference(ApplicationPreference.BUSINESS)).toBe('42');
    // `with` reports the dead handle, opens another and repeats the read, so there is a single
    // report and the caller notices nothing.
    expect(reporting.crash).toHaveBeenCalledTimes(1);
  });

  it('reports a write that failed and goes on', async () => {
    const changed = jest.fn();
    const database = await store.getDatabase();
    // The handle itself stays valid, so the store does not reopen, which would create the table
    // again.
    await database.run('DROP TABLE Preferences');
    DatabaseManager.onPreferenceChanged = changed;
    await store.setPreference(ApplicationPreference.BUSINESS, '42');
    DatabaseManager.onPreferenceChanged = null;
    // The listener is called after the write has succeeded, so it never hears of a value that was
    // not stored.
    expect(changed).not.toHaveBeenCalled();
    expect(reporting.record).toHaveBeenCalledWith('general', expect.objectContaining({ tag: 'setPreference' }));
    expect(await store.getAllPreferences()).toEqual([]);
    // Unlike `getAllPreferences`, which reports and returns an empty list, a single read passes
    // the failure on; null is left to mean that there is no value.
    await expect(store.getPreference(ApplicationPreference.BUSINESS)).rejects.toThrow();
  });

  it('lets nobody into a transaction that is not theirs', async () => {
    const database = await store.getDatabase();
    const { BUSINESS, APP_FOCUS } = ApplicationPreference;
    let outside = Promise.resolve();
    const inside = database.transaction(async sql => {
      await store.setPreference(BUSINESS, '1', sql);
      // Asked for without `sql` while the transaction is open. Had it slipped in, the rollback
      // would take 'pos' along with the '1' written above.
      outside = store.setPreference(APP_FOCUS, 'pos');
      throw new Error('changed my mind');
    });
    await expect(inside).rejects.toThrow('changed my mind');
    // Settled before the reads below, so that they see its result.
    await outside;
    expect(await store.getPreference(BUSINESS)).toBeNull();
    expect(await store.getPreference(APP_FOCUS)).toBe('pos');
  });
});

describe('pending log records', () => {
  const dates = async () => (await store.getPendingLogs(9)).map(({ date }) => date);

  it('come back in the order of their arrival', async () => {
    await store.insertPendingLog({ ...row(hoursAgo(2), '{"type":"first"}'), userId: 'u1' });
    await store.insertPendingLog(row(hoursAgo(1), '{"type":"second"}'));
    const [first, second] = await store.getPendingLogs(10);
    expect(first).toMatchObject({ userId: 'u1', data: '{"type":"first"}' });
    // A record inserted without a `userId` reads back with an empty text, and ids follow the order
    // of insertion.
    expect(second).toMatchObject({ userId: '', id: first.id + 1 });
    expect(await store.getPendingLogs(1)).toEqual([first]);
  });

  // Only the front record is ever examined. With a limit of 48 hours, those of 50 and 60 hours go
  // and the young one stops the pass, although another of 50 hours waits behind it.
  it('leave from the oldest on, when they are too old or too many', async () => {
    const [old, older, young] = [hoursAgo(50), hoursAgo(60), hoursAgo(1)];
    for (const date of [old, older, young, 'no date', old]) await store.insertPendingLog(row(date));
    await store.enforcePendingLogCaps(50, 48 * HOUR);
    expect(await dates()).toEqual([young, 'no date', old]);
    // Three records against a cap of 2: the young one goes for number, not age. 'no date' is then
    // in front, but its age compares as false and two are allowed.
    await store.enforcePendingLogCaps(2, 48 * HOUR);
    expect(await dates()).toEqual(['no date', old]);
    // Two against 1 drops 'no date'; the last one is within the cap but 50 hours old, so it goes
    // too.
    await store.enforcePendingLogCaps(1, 48 * HOUR);
    expect(await dates()).toEqual([]);
  });

  it('move over from the preferences of an older installation', async () => {
    // Opened past the store, to plant the old table before the store sees the file. It has no
    // `userId` column, hence the empty text expected below.
    const old = await openDatabaseAsync('tandrel.db');
    await old.execAsync(
      'CREATE TABLE PendingLogs (id INTEGER PRIMARY KEY, date TEXT, action TEXT, data TEXT, deviceId TEXT, appVersion TEXT, buildNumber TEXT, businessId TEXT, terminalId TEXT, mode TEXT, focus TEXT, serialNumber TEXT)',
    );
    const insert = 'INSERT INTO PendingLogs (date, data) VALUES (?, ?)';
    for (let index = 0; index < 45; index++) await old.runAsync(insert, [hoursAgo(1), `${index}`]);
    // One character over the limit: it is missing from what arrives, and must not hold up the
    // others.
    await old.runAsync(insert, [hoursAgo(1), 'x'.repeat(MAX_PENDING_LOG_DATA_CHARS + 1)]);

    // The first use of the log database opens it, and opening moves the old records before this
    // insert runs; so 'new' comes last.
    await store.insertPendingLog(row(hoursAgo(0), 'new'));
    const moved = await store.getPendingLogs(100);
    expect(moved.map(({ data }) => data)).toEqual([...Array.from({ length: 45 }, (_, index) => `${index}`), 'new']);
    expect(moved[0].userId).toBe('');
    expect(await old.getAllAsync("SELECT name FROM sqlite_master WHERE name = 'PendingLogs'")).toEqual([]);
    expect(reporting.crash).not.toHaveBeenCalled();
  });

  it('never write about their own broken table', async () => {
    // Dropped only after opening, since opening would create the table again.
    await (await store.getLogsDatabase()).run('DROP TABLE PendingLogs');
    // Counting swallows the failure and says 0, inserting passes it on, and trimming below ends
    // quietly. All three have gone through `reportCrash` by then.
    expect(await store.countPendingLogs()).toBe(0);
    await expect(store.insertPendingLog(row(hoursAgo(0)))).rejects.toThrow();
    await store.enforcePendingLogCaps(1, 1);
    expect(reporting.crash).toHaveBeenCalled();
    expect(reporting.record).not.toHaveBeenCalled();
  });
});
