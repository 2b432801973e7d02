/*
 * Plays the native side with a fake debug module and checks what the relay records and which
 * endings it reports as crashes. `hear` is the listener that the relay registers, so a test calls
 * it to speak as the device does.
 */
import type { DebugModule, ExitReason } from '@/platform/debug/contract';
import { NativeRelay } from './NativeRelay';
import { provideReporting } from './reporting';

let mockExit: ExitReason | null = null;
let hear: (message: unknown) => void = () => {};
const mockModule: DebugModule = {
  getLastExitReason: async () => mockExit,
  listen: listener => {
    hear = listener;
    return () => {
      // After unsubscribing, messages go nowhere, as from a real module.
      hear = () => {};
    };
  },
};
jest.mock('@/platform/debug', () => ({
  get debugModule() {
    return mockModule;
  },
}));

const reporting = { record: jest.fn(), crash: jest.fn() };
const records: unknown[] = [];
const relay = new NativeRelay((_, data) => records.push(data));

beforeEach(() => {
  records.length = 0;
  reporting.crash.mockClear();
  provideReporting(reporting);
});
afterEach(() => relay.stop());

it('takes over the lines of the native side', () => {
  relay.start();
  // Text is wrapped as a message, a record keeps its own type, and null is dropped.
  for (const message of ['usb attached', { type: 'usb', port: 1 }, null]) hear(message);
  relay.stop();
  hear('too late');
  // The first record is the relay's own note that it is starting.
  expect(records.slice(1)).toEqual([
    { type: 'native_debug', message: 'usb attached' },
    { type: 'usb', port: 1 },
  ]);
});

// Both endings are recorded, but only the ANR counts as a crash.
it.each([
  ['ANR', [new Error('Previous app exit: ANR (status=6) frozen\nmain')]],
  ['USER_REQUESTED', []],
])('tells that the previous run ended by %s', async (reasonName, crashes) => {
  mockExit = { reasonName, status: 6, description: 'frozen', trace: 'main' };
  await relay.reportLastExitReason();
  expect(records).toEqual([expect.objectContaining({ type: 'previous_app_exit', reason: reasonName, status: 6 })]);
  expect(reporting.crash.mock.calls.flat()).toEqual(crashes);
});
