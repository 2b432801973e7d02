/*
 * Tests the permission sheet from its mounting to the answer, with the permission service mocked
 * and the preference store replaced by a Map. `open` mounts it, waits until the lookup has
 * reported and returns what the tests work with. A test then starts a request, presses Continue or
 * Escape, lets promises and timers run, and reads the answer from the promise.
 */
import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { permissions } from '@/platform/permissions';
import type { PermissionAnswer } from '@/platform/permissions/contract';
import AppearanceProvider from '../base/AppearanceContext';
import { SheetHost } from '../sheets/SheetHost';
import { provideNotificationPermission } from './notificationPermission';
import PermissionRequestComponent, { Permissions } from './PermissionRequestComponent';

jest.mock('@/platform/permissions');
jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));
const service = jest.mocked(permissions);
/**
 * Outlives a mount, so a second `open` in the same test finds what the first one stored. It is
 * emptied before each test.
 */
const preferences = new Map<number, string>();

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'log').mockImplementation(() => {});
  preferences.clear();
  jest.spyOn(DatabaseManager, 'getInstance').mockReturnValue({
    getPreference: async (id: number) => preferences.get(id) ?? null,
    setPreference: async (id: number, value: string) => void preferences.set(id, value),
  } as never);
  // By default one name is needed and it is denied, so there is something to request.
  service.needed.mockReturnValue(['the camera']);
  service.check.mockResolvedValue('denied');
});
afterEach(() => jest.useRealTimers());
/**
 * The async variant lets promises resolve between the timers, as the lookup and the answers depend
 * on promises and the sheet on time.
 */
const settle = () => act(async () => void (await jest.advanceTimersByTimeAsync(500)));

const open = async (permission: Permissions = Permissions.CAMERA) => {
  const ref = React.createRef<InstanceType<typeof PermissionRequestComponent>>();
  const onPermissionLoaded = jest.fn();
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <PermissionRequestComponent ref={ref} permission={permission} onPermissionLoaded={onPermissionLoaded} />
      </SheetHost>
    </AppearanceProvider>,
  );
  await settle();
  expect(onPermissionLoaded).toHaveBeenCalledTimes(1);
  // Gives back the promise without awaiting it, since it settles only after a press or a closing
  // that the test has yet to make.
  const request = () => {
    let answer: Promise<boolean>;
    // `request` assigns the promise synchronously, so `answer` is set by the time `act` returns.
    act(() => void (answer = ref.current!.request()));
    return answer!;
  };
  return {
    ...view,
    needed: ref.current!.needPermission(),
    request,
    allow: () => fireEvent.click(view.getByText('Continue')),
  };
};

// The two flags differ for "limited": it is not missing, yet it is no grant either.
it.each<[PermissionAnswer, boolean, boolean]>([
  ['granted', false, true],
  ['limited', false, false],
  ['unavailable', false, false],
  ['denied', true, false],
  ['blocked', true, false],
])('takes "%s" as missing %s, and as an answer for granted %s', async (answer, missing, granted) => {
  service.check.mockResolvedValue(answer);
  service.request.mockResolvedValue(answer);
  const { needed, request, allow } = await open();
  expect(needed).toBe(missing);
  // What is not missing is not requested, so these rows end with the lookup.
  if (!missing) return;
  const answered = request();
  allow();
  await settle();
  expect(await answered).toBe(granted);
});

it('answers no when the sheet is closed, and can be asked again at once', async () => {
  service.request.mockResolvedValue('granted');
  const { request, allow } = await open();
  const first = request();
  fireEvent.keyDown(document.body, { key: 'Escape' });
  await settle();
  // Continue was not pressed: the closing of the sheet alone gave this answer.
  expect(await first).toBe(false);
  const second = request();
  // This lets promises run but no time pass, so the sheet is still closing when the third request
  // comes.
  await act(async () => allow());
  expect(await second).toBe(true);
  const third = request(); // while the sheet still closes
  await settle();
  allow();
  await settle();
  expect(await third).toBe(true);
});

it('does not hand a late answer to the request that came after it', async () => {
  let decide = (_: PermissionAnswer) => {};
  // The promise stays open until the test calls `decide`, like a system question that nobody has
  // answered yet.
  service.request.mockReturnValueOnce(new Promise(resolve => (decide = resolve)));
  const { request, allow } = await open();
  const first = request();
  allow();
  fireEvent.keyDown(document.body, { key: 'Escape' });
  await settle();
  expect(await first).toBe(false);
  const second = request();
  // The first press resumes here and finds another request in place of its own. Without that
  // comparison it would answer the second one with true.
  await act(async () => decide('granted'));
  fireEvent.keyDown(document.body, { key: 'Escape' });
  await settle();
  expect(await second).toBe(false);
});

it('answers no when the service fails', async () => {
  // The error is caught and logged by the component, and the request still gets its answer.
  service.request.mockRejectedValue(new Error('no such service'));
  const { request, allow } = await open();
  const answer = request();
  allow();
  await settle();
  expect(await answer).toBe(false);
});

it('offers notifications once on a device, whatever the answer was', async () => {
  // Answers no, to show that a refusal is remembered just as a grant would be.
  provideNotificationPermission(async () => false);
  const { needed, request, allow, unmount } = await open(Permissions.NOTIFICATIONS);
  expect(needed).toBe(true);
  const answer = request();
  allow();
  await settle();
  expect(await answer).toBe(false);
  expect(preferences.get(ApplicationPreference.NOTIFICATION_PERMISSION)).toBe('true');
  unmount();
  // A new mount looks again and finds the stored "true", so nothing is missing any more.
  expect((await open(Permissions.NOTIFICATIONS)).needed).toBe(false);
});
