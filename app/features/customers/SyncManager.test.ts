/*
 * Runs the SyncManager against stubbed customers, counters, preferences and feed, and checks how
 * often it loads everybody and which version it stores. The stubs share `kept`, the stored
 * progress text, and `deliver`, the callback that the manager gave to the feed. The stages build
 * on each other, so their order matters: call counts and the stored version carry over from one to
 * the next.
 */
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { provideSession, session } from '@/foundation/session';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { backend } from '@/platform/backend';
import type { HostedDocument } from '@/platform/backend/contract';
import { SyncManager } from './SyncManager';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));
jest.mock('@/foundation/logs/opsLog', () => ({ ...jest.requireActual('@/foundation/logs/opsLog'), opsLog: jest.fn() }));

const manager = SyncManager.getInstance();
afterEach(() => {
  manager.release();
  provideSession(null);
  jest.useRealTimers();
});

test('a change that cannot be applied has everybody read anew, and later changes are followed', async () => {
  jest.useFakeTimers();
  let kept = '';
  const database = DatabaseManager.getInstance();
  jest.spyOn(database, 'getPreference').mockImplementation(async () => kept);
  jest.spyOn(database, 'setPreference').mockImplementation(async (_, text) => void (kept = String(text)));
  const customers = CustomerManager.getInstance();
  jest.spyOn(customers, 'setup').mockResolvedValue();
  jest.spyOn(customers, 'syncOffline').mockResolvedValue(true);
  const load = jest.spyOn(customers, 'syncAll').mockResolvedValue(true);
  const apply = jest.spyOn(customers, 'processSyncDocument').mockResolvedValue(undefined);
  const counters = jest.spyOn(ConnectionManager.getInstance(AssistanceApi), 'retrieveCounters').mockResolvedValue(4);
  let deliver: (documents: HostedDocument[]) => void = () => {};
  jest.spyOn(backend.documents, 'listenToQuery').mockImplementation((_, onChanges) => {
    deliver = onChanges;
    return () => {};
  });
  provideSession({
    ...session(),
    getUser: () => ({ id: 1, firebaseId: 'elena' }) as never,
    getOwner: () => ({ userId: null, businessId: 7 }),
  });
  const change = (version: number) => ({ id: `${version}`, path: '', data: { version, entity: 'customer' } });

  manager.initialize();
  // Advancing by zero lets the queued promises run without reaching the retry after 30 seconds.
  await jest.advanceTimersByTimeAsync(0);
  expect([load.mock.calls.length, kept]).toEqual([1, 'businesses/7 4']);

  // Two rejections, because each change is tried twice. Change 5 uses up both and clears the
  // progress, so change 6 is skipped without a call. The retry after 30 seconds then loads
  // everybody and stores the counter, 6.
  apply.mockRejectedValueOnce(new Error('busy')).mockRejectedValueOnce(new Error('busy'));
  counters.mockResolvedValue(6);
  deliver([change(5), change(6)]);
  await jest.advanceTimersByTimeAsync(60_000);
  expect([load.mock.calls.length, kept]).toEqual([2, 'businesses/7 6']);
  // Versions 5 and 6 are not above the stored 6, so only 7 is applied: the third call in all.
  deliver([change(5), change(6), change(7)]);
  await jest.advanceTimersByTimeAsync(0);
  expect([apply.mock.calls.length, kept]).toEqual([3, 'businesses/7 7']);

  // A device that was away for long is told so in the place of the changes that it has missed.
  counters.mockResolvedValue(90);
  // The first entry starts a new load at once and ends the batch, so 90 comes from the counter and
  // not from the change behind it.
  deliver([{ id: 'missed', path: '', data: { version: 80, entity: 'customer', action: 'missed' } }, change(90)]);
  await jest.advanceTimersByTimeAsync(0);
  expect([load.mock.calls.length, kept]).toEqual([3, 'businesses/7 90']);
});
