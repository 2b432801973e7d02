import { globalAgent } from 'node:http';
import { DEMO_PASSWORD, openTestCloud } from '@cloud/testing';
import { PATIENCE_MS } from '@/platform/backend/cloud/request';
import type { NavigationState } from '../navigation/NavigationState';

const LONG_MS = 1_000;

const TURN_MS = 20;

/**
 * Whoever waits for seconds waits less from now on: people, hardware and the application's patience with them.
 * Only the cloud keeps its time, since it really works. Answers how to end what still waits.
 *
 * Such a wait is counted in turns, which come late when the machine is busy. So nobody loses patience with work that
 * has hardly had a processor meanwhile.
 */
export function hurry(speed = 50) {
  const wait = globalThis.setTimeout;
  const waits = new Set<NodeJS.Timeout>();
  const waitTurns = (run: () => void, turns: number) => {
    let left = turns;
    const timer = setInterval(() => {
      if (--left > 0) return;
      clearInterval(timer);
      run();
    }, TURN_MS);
    return timer;
  };
  globalThis.setTimeout = ((run: () => void, time = 0) => {
    const isLong = time >= LONG_MS && time !== PATIENCE_MS;
    const timer = isLong ? waitTurns(run, time / speed / TURN_MS) : wait(run, time);
    waits.add(timer);
    return timer;
  }) as typeof setTimeout;
  return () => {
    for (const timer of waits) clearTimeout(timer);
  };
}

type Sqlite = typeof import('expo-sqlite');

/** The application as it stands in memory from one start to the next. */
async function start(sqlite: Sqlite) {
  globalAgent.destroy();
  jest.resetModules();
  jest.doMock('expo-sqlite', () => sqlite);
  // Nothing here has to settle on a screen.
  jest.doMock('@/foundation/requests', () => ({
    ...jest.requireActual('@/foundation/requests'),
    sleep: () => Promise.resolve(),
  }));
  const { ApplicationManager } = await import('./ApplicationManager');
  const { ConnectionManager } = await import('@/api/ConnectionManager');
  const { AccountsApi } = await import('@/api/accounts');
  const { DatabaseManager } = await import('@/foundation/store/DatabaseManager');
  const { EventManager } = await import('@/foundation/EventManager');
  const { ApplicationPreference } = await import('@/foundation/store/ApplicationPreference');
  const { backend } = await import('@/platform/backend');
  const app = ApplicationManager.getInstance();
  const client = ConnectionManager.getInstance(AccountsApi);
  const store = DatabaseManager.getInstance();
  // Tests send the settings themselves, at a moment that they know.
  DatabaseManager.onPreferenceChanged = null;
  const events = EventManager.getInstance();
  const shown: NavigationState[] = [];
  events.subscribeEvent('NAVIGATION_STATE_CHANGED', state => shown.push(state as NavigationState));
  await app.initialize();

  return {
    app,
    client,
    store,
    events,
    backend,
    /** What the roots were told to show. */
    shown,
    preference: (name: keyof typeof ApplicationPreference) => store.getPreference(ApplicationPreference[name]),
    keep: (name: keyof typeof ApplicationPreference, value: string) =>
      store.setPreference(ApplicationPreference[name], value),
    /** What the sign-in screen does. */
    async signIn(email: string) {
      await backend.auth.signInWithPassword(email, DEMO_PASSWORD);
      app.setUser(await client.login(await backend.auth.idToken()));
      await app.initializeSession(false);
    },
    /** Resolves once the event has come. */
    next: (event: 'USER_LOAD_SOFT' | 'NAVIGATION_STATE_CHANGED') =>
      new Promise<void>(resolve => {
        const subscription = events.subscribeEvent(event, () => {
          subscription.unsubscribe();
          resolve();
        });
      }),
  };
}
export type TestDevice = Awaited<ReturnType<typeof start>>;

/** A device and the cloud it talks to. Its storage outlives its restarts. */
export async function openTestDevice() {
  const cloud = await openTestCloud();
  const sqlite: Sqlite = jest.requireActual('expo-sqlite');
  return {
    close: cloud.close,
    records: cloud.records,
    start: () => start(sqlite),
    /** As it comes out of the box. */
    async startNew() {
      for (const name of ['tandrel.db', 'tandrel-logs.db']) await sqlite.deleteDatabaseAsync(name);
      for (const entry of ['tandrel.secure.session', 'tandrel.sign-in']) localStorage.removeItem(entry);
      return start(sqlite);
    },
  };
}
