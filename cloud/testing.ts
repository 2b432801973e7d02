import './testPage';
import { startCloud } from './startCloud';

export const DEMO_PASSWORD = 'a demo password';

/** A cloud of its own for one test file, and the application's client signed in to it as the person named. */
export async function openTestCloud(email = 'elena@harbor.example') {
  const cloud = await startCloud({
    host: '127.0.0.1',
    port: Number(location.port),
    dataDirectory: ':memory:',
    demoPassword: DEMO_PASSWORD,
  });
  const entries = new Map<string, string>();
  const localStorage = {
    getItem: (key: string) => entries.get(key) ?? null,
    setItem: (key: string, value: string) => entries.set(key, value),
    removeItem: (key: string) => entries.delete(key),
  };
  const page = {
    localStorage,
    window: globalThis,
    navigator: { language: 'en-US', onLine: true, userAgent: '', vendor: '', platform: '' },
    screen: { width: 1280, height: 800 },
  };
  for (const [name, value] of Object.entries(page))
    Object.defineProperty(globalThis, name, { value, configurable: true });

  const { ConnectionManager } = await import('@/api/ConnectionManager');
  const client = ConnectionManager.getInstance();
  const { backend } = await import('@/platform/backend');
  const signIn = async (as: string) => {
    await backend.auth.signInWithPassword(as, DEMO_PASSWORD);
    return client.login(await backend.auth.idToken());
  };
  const user = await signIn(email);
  return { client, backend, user, signIn, records: cloud.records, origin: location.origin, close: cloud.close };
}
