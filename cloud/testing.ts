import './testPage';
import { ConnectionManager } from '@/api/ConnectionManager';
import { backend } from '@/platform/backend';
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
  const client = ConnectionManager.getInstance();
  const signIn = async (as: string) => {
    await backend.auth.signInWithPassword(as, DEMO_PASSWORD);
    return client.login(await backend.auth.idToken());
  };
  const user = await signIn(email);
  return { backend, user, signIn, records: cloud.records, origin: location.origin, close: cloud.close };
}
