import { createNavigationContainerRef } from '@react-navigation/native';
import * as ScreenOrientation from 'expo-screen-orientation';
import React from 'react';
import { AppState, type AppStateStatus, Linking, Platform } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { LogManager } from '@/foundation/logs/LogManager';
import { LogAction } from '@/foundation/logs/opsLog';
import { sleep } from '@/foundation/requests';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import type { Message } from '@/models/notifications/Message';
import { device } from '@/platform/device';
import { fetchForSale, getManagers, openBusiness } from '../business';
import { getRoutes, openCompanion } from '../features';
import { DeepLink } from '../navigation/DeepLink';
import { NavigationState } from '../navigation/NavigationState';
import { getActiveRouteNameFromNavigationState, type NavigationTree } from '../navigation/navigationTree';
import { Screens } from '../navigation/Screens';
import { fetchScreen } from '../navigation/screenFiles';
import { followWayBack } from '../navigation/wayBack';
import { ApplicationManager } from '../session/ApplicationManager';
import { isOrvaneApp } from '../session/build';
import { syncKeepScreenOn } from '../session/keepScreenOn';
import { StateManager } from '../session/StateManager';
import { startSession } from '../session/startSession';
import { openToScripts } from './openToScripts';
import RootView from './RootView';

/** What it takes to sell. */
const TILL = [
  Screens.HOME_PROFESSIONAL,
  Screens.ORDER_SALE,
  Screens.SERVICE_PAYMENT_ACTION,
  Screens.ORDER_CUSTOMER,
  Screens.CUSTOMER_DETAIL,
];
/** Taps and typing go first. Devices and Safari know no idle time. */
const rest = () => new Promise<unknown>(resolve => (globalThis.requestIdleCallback ?? setTimeout)(resolve));

interface State {
  navigationState: NavigationState;
  /** Counts the sign-outs that have reached the screens: no screen of one person stays open for the next. */
  session: number;
  /** The page still shows its own picture, which looks like the splash. */
  patient: boolean;
}

/** Only whoever waits longer, or in vain, needs the real splash. */
const PATIENCE_MS = 1500;

/** The root of both editions: starts what works beside the screens, and shows those of the moment. */
export default class App extends React.Component<object, State> {
  override state: State = { navigationState: NavigationState.INITIALIZING, session: 0, patient: Platform.OS === 'web' };
  private currentAppState = AppState.currentState;
  private subscriptions: (Subscriber | { unsubscribe(): void })[] = [];
  private logouts = 0;
  private isLost = false;
  private announced: NavigationState = NavigationState.INITIALIZING;
  private isReady = false;
  /** What has to wait until the splash makes room. */
  private waiting: (() => unknown)[] = [];
  private notificationComponent = React.createRef<{ present(notice: Message): void }>();
  private navigationRef = createNavigationContainerRef();
  private wayBack = followWayBack({
    depth: () => this.navigationRef.getRootState()?.index ?? 0,
    goBack: () => this.navigationRef.canGoBack() && this.navigationRef.goBack(),
  });

  override componentDidMount() {
    const events = EventManager.getInstance();
    const appState = AppState.addEventListener('change', this.handleAppStateChange);
    this.subscriptions = [
      { unsubscribe: () => appState.remove() },
      events.subscribeEvent(EventType.NAVIGATION_STATE_CHANGED, state =>
        this.handleNavigationStateChanged(state as NavigationState),
      ),
      events.subscribeEvent(EventType.MESSAGE_ALERT, message => this.notificationComponent.current?.present(message)),
      events.subscribeEvent(EventType.USER_LOGOUT, () => {
        this.logouts++;
      }),
      events.subscribeEvent(EventType.USER_SESSION_LOST, () => {
        this.isLost = true;
      }),
    ];
    this.start();
    if (process.env.EXPO_PUBLIC_SIMULATOR === '1') openToScripts(this.navigationRef);
  }

  /** One part that fails to start is reported and keeps none of the others from starting. */
  private attempt = async (step: () => unknown) => {
    try {
      await step();
    } catch (failure) {
      error('App/initialize', failure);
    }
  };

  /** What the first screen most probably needs travels while the session starts; it is asked for again when needed. */
  private async fetchAhead() {
    // Where nothing is known at once, most probably nobody is signed in.
    const session = await Promise.race([ConnectionManager.getInstance().getSession(), sleep(0)]);
    const home = isOrvaneApp() ? NavigationState.ORVANE_MAIN : NavigationState.PROFESSIONAL;
    const first = session ? home : NavigationState.WELCOME;
    await Promise.all([session && openBusiness(), fetchScreen(getRoutes().getFirstScreen(first))]);
  }

  private async start() {
    await this.attempt(() => ApplicationManager.getInstance().initialize());
    if (isOrvaneApp()) await this.attempt(openCompanion);
    for (const part of [StateManager.getInstance, LogManager.getInstance]) this.attempt(() => part().initialize());
    this.fetchAhead().catch(() => {});
    if (this.state.patient) {
      const showSplash = () => this.setState({ patient: false });
      startSession().catch(showSplash);
      setTimeout(showSplash, PATIENCE_MS);
    }
    this.attempt(this.initializeLinking);
    this.attempt(this.resolveOrientationCapabilities);
    this.afterSplash(() => ConnectionManager.getInstance().registerDeviceProfile());
  }

  /** Whoever can sell when a first screen opens can still do so when the network has gone since. */
  private fetchBehind = async () => {
    await rest();
    await openBusiness();
    if (isOrvaneApp()) return;
    for (const screen of TILL) {
      await rest();
      await fetchScreen(screen);
    }
    await rest();
    if (ApplicationManager.getInstance().isLogged()) await fetchForSale();
  };

  private afterSplash(step: () => unknown) {
    this.waiting.push(step);
    this.goOn();
  }

  private handleOnReady = () => {
    this.isReady = true;
    this.goOn();
  };

  private goOn = () => {
    if (!this.isReady || this.state.navigationState === NavigationState.INITIALIZING) return;
    // The first screen is painted before anything else begins.
    for (const step of this.waiting.splice(0)) setTimeout(() => this.attempt(step));
  };

  /** Links come while the application runs, and one may have opened it. */
  initializeLinking = async () => {
    const links = Linking.addEventListener('url', this.handleLinkingListener);
    this.subscriptions.push({ unsubscribe: () => links.remove() });
    const url = await Linking.getInitialURL().catch(failure => error('Linking.getInitialLink()', failure));
    if (url) this.handleLinkingListener({ url });
  };

  /** The splash has no screens that a link could open. */
  handleLinkingListener = ({ url }: { url: string }) =>
    this.afterSplash(() => DeepLink.handleLinkAndNavigate(this.navigationRef, url));

  override componentWillUnmount() {
    for (const subscription of this.subscriptions) subscription.unsubscribe();
    this.wayBack.release();
    // First whoever works beside the screens, then what they all lean on.
    const parts = [
      ...Object.values(getManagers()),
      ApplicationManager.getInstance(),
      LogManager.getInstance(),
      StateManager.getInstance(),
      DatabaseManager.getInstance(),
    ];
    for (const part of parts) this.attempt(() => part?.release());
  }

  handleAppStateChange = (next: AppStateStatus) => {
    const previous = this.currentAppState;
    this.currentAppState = next;
    if (next === 'active') syncKeepScreenOn();
    const events = EventManager.getInstance();
    const isAway = (state: AppStateStatus) => state === 'inactive' || state === 'background';
    if (isAway(previous) && next === 'active') events.dispatchEvent(EventType.APPLICATION_OPENNED);
    if (previous !== 'active' || !isAway(next)) return;
    // A card terminal comes to the front for its payment: the application has not been left then.
    if (getManagers().payment?.isPaymentGuardActive()) {
      console.log('App/handleAppStateChange suppressed APPLICATION_CLOSED (payment guard)');
      return;
    }
    events.dispatchEvent(EventType.APPLICATION_CLOSED);
    events.dispatchEvent(EventType.ORDER_INTERACTION_CHANGED);
  };

  /** The screens change once the file of the first one is here; until then the present ones stay. */
  handleNavigationStateChanged = async (navigationState: NavigationState) => {
    if (navigationState === this.announced && this.logouts === this.state.session) return;
    this.announced = navigationState;
    await this.attempt(() => fetchScreen(getRoutes().getFirstScreen(navigationState)));
    if (navigationState === this.announced) this.setState({ navigationState, session: this.logouts }, this.begin);
  };

  /** Whatever screen comes first, people are led from it to card payments that were interrupted. */
  private begin = () => {
    this.goOn();
    this.afterSplash(this.fetchBehind);
    this.attempt(() => getManagers().payment?.registerNavigationForRecovery(this.navigationRef));
  };

  handleNavigationTreeChanged = (tree?: NavigationTree) => {
    const screen = getActiveRouteNameFromNavigationState(tree);
    this.wayBack.follow(screen === Screens.ORDER_QUICK_LOOK);
    ApplicationManager.getInstance().updateNavigationRoutes(tree ?? null);
    if (!screen) return;
    LogManager.getInstance().log(LogAction.NAVIGATION, { screen });
    EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_SCREEN_CHANGED, { screen });
  };

  /** A window of a browser turns with its device. */
  resolveOrientationCapabilities = () => {
    if (Platform.OS === 'web') return;
    if (device.profile().tablet) return ScreenOrientation.unlockAsync();
    return ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP);
  };

  override render() {
    const { patient, ...state } = this.state;
    if (patient && state.navigationState === NavigationState.INITIALIZING) return null;
    return (
      <RootView
        navigationRef={this.navigationRef}
        notificationRef={this.notificationComponent}
        onStateChange={this.handleNavigationTreeChanged}
        onReady={this.handleOnReady}
        isLost={this.isLost}
        {...state}
      />
    );
  }
}
