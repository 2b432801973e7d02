import { act, render, waitFor } from '@testing-library/react';
import { createElement } from 'react';
import { type AppStateStatus, Linking } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
import { device } from '@/platform/device';
import { type Business, getManagers, MANAGERS, type Manager, openBusiness, provideBusiness } from '../business';
import { provideFeatures } from '../features';
import { NavigationState } from '../navigation/NavigationState';
import App from './App';

jest.mock('@/api/ConnectionManager', () => ({
  ConnectionManager: { getInstance: () => ({ registerDeviceProfile: async () => {}, getSession: async () => null }) },
}));
// App holds its waiting steps back until `onReady` is called, so this replacement has to call it,
// or no manager would start.
jest.mock('./RootView', () => ({ onReady }: { onReady(): void }) => {
  // Jest lifts mock factories above the imports, so React is fetched in here and not taken from
  // the top of the module.
  jest.requireActual<typeof import('react')>('react').useEffect(onReady, [onReady]);
  return null;
});
jest.mock('../session/ApplicationManager', () => ({
  ApplicationManager: { getInstance: () => ({ initialize: async () => {}, release: () => {} }) },
}));

/**
 * The payment manager looks this function up at each call, so a test can exchange it after
 * `beforeEach` has built the managers.
 */
const guard = { isPaymentGuardActive: () => false };
const said: string[] = [];
const managerOf = (name: string): Manager => ({
  initialize: () => {
    said.push(`${name} starts`);
    // The start is noted before it throws, so even the failing scanner appears in `said`.
    if (name === 'scanner') throw new Error('There is no scanner');
  },
  release: () => said.push(`${name} ends`),
});

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  said.length = 0;
  guard.isPaymentGuardActive = () => false;
  const managers = Object.fromEntries(MANAGERS.map(name => [name, managerOf(name)])) as Business['managers'];
  managers.payment = {
    ...managerOf('payment'),
    isPaymentGuardActive: () => guard.isPaymentGuardActive(),
    registerNavigationForRecovery: () => {},
  };
  provideBusiness(async () => ({ managers, overlays: [] }));
});

/**
 * App subscribes when it mounts, so the event has to come after `render`. Leaving the splash
 * queues `fetchBehind`, which opens the business, and only then does `getManagers().sync` exist.
 */
const openApp = async () => {
  const app = render(createElement(App));
  EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_CHANGED, NavigationState.WELCOME);
  await waitFor(() => expect(getManagers().sync).toBeDefined());
  return app;
};

it('starts every manager behind the first screen, though one fails, and lets all of them go', async () => {
  const app = await openApp();
  expect(said).toEqual(MANAGERS.map(name => `${name} starts`));
  // Emptied so that the next comparison sees the endings alone. Both sides are sorted because the
  // order of release is left open, and the scanner has to be released too although its start
  // failed.
  said.length = 0;
  app.unmount();
  await waitFor(() => expect(said.sort()).toEqual(MANAGERS.map(name => `${name} ends`).sort()));
});

it('keeps the link that opened it until there are screens besides the splash', async () => {
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue('tandrel://paid');
  const openLink = jest.fn(async () => true);
  provideFeatures({ some: { openLink } });
  const app = render(createElement(App));
  await waitFor(() => expect(Linking.getInitialURL).toHaveBeenCalled());
  // Gives the promise of `getInitialURL` time to settle. Without it the next line would pass
  // merely because the link had not been handled yet.
  await act(async () => {});
  expect(openLink).not.toHaveBeenCalled();
  EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_CHANGED, NavigationState.WELCOME);
  await waitFor(() => expect(openLink).toHaveBeenCalledWith('tandrel://paid'));
  app.unmount();
});

it('starts nothing for payments and paper in the companion edition', async () => {
  // The spy still calls the real `profile` while its argument is being built, so everything but
  // `applicationId` stays as it was.
  jest.spyOn(device, 'profile').mockReturnValue({ ...device.profile(), applicationId: 'app.tandrel.orvane' });
  const app = await openApp();
  expect(said).toEqual(['shift starts', 'notification starts', 'chats starts', 'sync starts']);
  app.unmount();
  jest.restoreAllMocks();
});

// From active to inactive the application closes and the order is let go; from inactive to
// background nothing is said, as it was away already; back to active it opens. With a payment
// under way the closing is suppressed, and only 'opened' remains.
it.each<[string, string[], AppStateStatus[], boolean]>([
  [
    'goes to the back in two steps and returns',
    ['closed', 'no order', 'opened'],
    ['inactive', 'background', 'active'],
    false,
  ],
  ['gives way to the card terminal and returns', ['opened'], ['background', 'active'], true],
])('when the application %s, the features hear %j', async (_, heard, states, paying) => {
  guard.isPaymentGuardActive = () => paying;
  const events = EventManager.getInstance();
  const subscriptions = [
    events.subscribeEvent(EventType.APPLICATION_CLOSED, () => said.push('closed')),
    events.subscribeEvent(EventType.ORDER_INTERACTION_CHANGED, order => said.push(order ? 'an order' : 'no order')),
    events.subscribeEvent(EventType.APPLICATION_OPENNED, () => said.push('opened')),
  ];
  // Without an open business there is no payment manager to ask for its guard. The starts this
  // writes into `said` are dropped on the next line.
  await openBusiness();
  said.length = 0;
  const app = new App({});
  // The leading 'active' makes sure that the state after it is seen as leaving the application.
  for (const state of ['active', ...states] as const) app.handleAppStateChange(state);
  expect(said).toEqual(heard);
  // The EventManager is shared, so listeners left behind would write into `said` during later
  // tests.
  for (const subscription of subscriptions) subscription.unsubscribe();
});
