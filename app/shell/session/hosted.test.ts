/*
 * Checks what the device concludes from two hosted documents, the required version and the debug
 * list, with the reading and the device profile replaced by mocks.
 */
import { backend } from '@/platform/backend';
import { device } from '@/platform/device';
import { retrieveServerState, retrieveServerVersion } from './hosted';
import { state } from './state';

const document = jest.spyOn(backend, 'getDocument');
/**
 * Taken before the spy is set, so that the rows vary a real profile.
 */
const own = device.profile();
const profile = jest.spyOn(device, 'profile');

// Only a true boolean counts as required, while the number may come as text. Without a build
// number the answer is no.
test.each([
  ['1199', { current: 1200, required: true }, true],
  ['1200', { current: '1200', required: true }, false],
  ['1199', { current: 1200, required: 'true' }, false],
  ['1199', null, false],
  ['', { current: 1200, required: true }, false],
])('build %j with %j on record must update: %s', async (buildNumber, version, requireUpdate) => {
  profile.mockReturnValue({ ...own, buildNumber });
  document.mockResolvedValue(version);
  expect(await retrieveServerVersion()).toEqual({ requireUpdate });
});

test('nobody is locked out, and everybody can be helped, while the documents cannot be read', async () => {
  jest.useFakeTimers();
  profile.mockReturnValue({ ...own, buildNumber: '1' });
  document.mockReturnValue(new Promise(() => {}));
  const answers = Promise.all([retrieveServerVersion(), retrieveServerState()]);
  // Both reads start together, so one step of 5,000 ms exhausts the patience of both.
  await jest.advanceTimersByTimeAsync(5_000);
  jest.useRealTimers();
  expect(await answers).toEqual([{ requireUpdate: false }, { debug: true }]);
});

// Even 'all' needs a signed-in person with an id.
test.each([
  [['all'], 'f7', true],
  [['f7'], 'f7', true],
  [['f8'], 'f7', false],
  [['all'], null, false],
  [[], 'f7', false],
])('debug for %j shows to %j: %s', async (users, firebaseId, debug) => {
  state.user = firebaseId ? ({ firebaseId } as typeof state.user) : null;
  document.mockResolvedValue({ users });
  expect(await retrieveServerState()).toEqual({ debug });
});
