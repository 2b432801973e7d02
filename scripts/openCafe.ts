/*
 * Starts a cloud with its data in memory on a free port, and hands back its members together with
 * its origin, the id of the first business listed and signIn. A caller picks a team member by
 * index and gets a function that sends requests under that member's token.
 */
import { ConnectionUrl } from '@/api/urls/ConnectionUrl';
import { startCloud } from '../cloud/startCloud';

const PASSWORD = 'measured in thousands';

/** A café's cloud in this process, for measurements, and its team. */
export async function openCafe() {
  const cloud = await startCloud({ host: '127.0.0.1', port: 0, dataDirectory: ':memory:', demoPassword: PASSWORD });
  const origin = `http://localhost:${cloud.port}`;

  async function ask(token: string, method: string, path: string, body?: object): Promise<string> {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` };
    const response = await fetch(`${origin}/${path}`, { method, headers, body: body && JSON.stringify(body) });
    if (!response.ok) throw new Error(`${path} answered ${response.status}`);
    // The text stays unparsed, so callers read the JSON themselves, as signIn does.
    return response.text();
  }

  /** Asks as a member of the team. */
  async function signIn(member: number) {
    const { email } = cloud.signIns[member];
    const signedIn = await ask('', 'POST', 'backend/auth/sign-in', { email, password: PASSWORD });
    // The idToken serves for this exchange alone; later requests carry the session's token.
    const session = await ask('', 'POST', ConnectionUrl.AUTHORIZE, { token: JSON.parse(signedIn).idToken });
    const { token } = JSON.parse(session);
    return (method: string, path: string, body?: object) => ask(token, method, path, body);
  }

  const [{ id }] = cloud.records.list('businesses', 'system');
  return { ...cloud, origin, businessId: id, signIn };
}
