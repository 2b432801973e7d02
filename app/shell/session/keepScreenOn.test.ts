import { ApplicationFocus as Focus } from '@/models/accounts/ApplicationFocus';
import { isKeepScreenOnToggleVisible, shouldKeepScreenOn, syncKeepScreenOn } from './keepScreenOn';
import { state } from './state';

/** As the browser's: it throws when it lets go of what it does not hold, and what is asked for twice stays for good. */
const mockLocks: string[] = [];
// Jest lifts this call above the imports and lets it use outer variables only when their names
// start with `mock`.
jest.mock('expo-keep-awake', () => ({
  activateKeepAwakeAsync: async (tag: string) => void mockLocks.push(tag),
  deactivateKeepAwake: async (tag: string) => {
    // An empty list pops undefined, so letting go without holding throws here.
    if (mockLocks.pop() !== tag) throw new Error('never activated');
  },
}));

test.each([
  [Focus.WORKSTATION_KITCHEN, false, false, true, false],
  [Focus.CUSTOMER_DISPLAY, true, false, true, false],
  [Focus.POS, true, true, true, true],
  [Focus.NONE, true, false, false, true],
  [Focus.NONE, false, true, false, false],
  [Focus.LITE, true, true, false, false],
])('%s: professional %s, chosen %s', (focus, professional, preferenceOn, stays, hasChoice) => {
  expect(shouldKeepScreenOn({ focus, professional, preferenceOn })).toBe(stays);
  expect(isKeepScreenOnToggleVisible(professional, focus)).toBe(hasChoice);
});

test('it asks anew whenever it is called, and lets go of everything at the end', async () => {
  // The sync returns nothing to wait for, so the test gives its queue a moment.
  const settle = () => new Promise(resolve => setTimeout(resolve, 5));
  state.keepScreenOnEnabled = true;
  syncKeepScreenOn();
  syncKeepScreenOn();
  await settle();
  // The second call let go before asking again; otherwise two locks would remain.
  expect(mockLocks).toHaveLength(1);
  state.keepScreenOnEnabled = false;
  syncKeepScreenOn();
  await settle();
  expect(mockLocks).toHaveLength(0);
});
