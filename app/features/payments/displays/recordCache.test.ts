/*
 * Takes a cache through first load, restart and invalidation, with a server that answers once and
 * then fails.
 */
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { RecordCache } from './recordCache';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));
jest.mock('@/foundation/logs/opsLog', () => ({ ...jest.requireActual('@/foundation/logs/opsLog'), opsLog: jest.fn() }));

it('answers with what was known last, also without a network after a restart, and asks anew behind', async () => {
  const retrieve = jest.fn(async (_: number) => [{ id: 1, name: 'Terrace' }]);
  const open = () =>
    new RecordCache({ preference: ApplicationPreference.PAYMENT_DEVICES_CACHE, field: 'devices', retrieve });
  const first = open();
  expect(await first.get(7)).toMatchObject([{ name: 'Terrace' }]);
  // Emptying the returned copy must leave the held list whole.
  (await first.get(7)).pop();
  expect([await first.get(7), retrieve.mock.calls.length]).toEqual([[{ id: 1, name: 'Terrace' }], 1]);

  retrieve.mockRejectedValue(new Error('no network'));
  // Its map starts empty, so the list can only come from the stored preference.
  const restarted = open();
  expect(await restarted.get(7)).toMatchObject([{ name: 'Terrace' }]);
  // With the entry gone, get awaits the failing retrieve and answers with an empty list.
  await restarted.invalidate(7);
  expect(await restarted.get(7)).toEqual([]);
});
