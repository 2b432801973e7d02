/*
 * Answers sign-in requests and one callable function over HTTP, from accounts kept in memory for
 * as long as the server lives. A request's path decides who answers: paths under the project's id
 * go to the function, others to the account book by their last part. Tokens carry the account's id
 * in their payload, and later requests are matched to an account by reading it back. Refusals are
 * thrown as faults and become answers with status 400.
 */
import { randomUUID } from 'node:crypto';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { json, text } from 'node:stream/consumers';

// What devices ask of Firebase's sign-in and of its callable functions, in the words of the service. The emulator that
// Google offers is larger than all of Tandrel's other packages for tests: start it by hand and name it in
// FIREBASE_AUTH_EMULATOR_HOST, and the same tests ask that one.

interface Account {
  /**
   * Serves as the refresh token, too.
   */
  localId: string;
  email?: string;
  password?: string;
  /**
   * Comes with a custom token and is copied into each id token made for the account.
   */
  claims?: object;
}

const HOUR = 3600;
const EMAIL = /^[^@\s]+@[^@\s]+$/;

/**
 * A refusal that the client should receive; its message is the service's error code. Other errors
 * are not turned into answers.
 */
class Fault extends Error {}

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url');
/**
 * Header and payload, then a dot with no signature behind it. The claims are spread last, so they
 * could replace the times.
 */
const tokenOf = (claims: object) => {
  const iat = Math.floor(Date.now() / 1000);
  return `${encode({ alg: 'none', typ: 'JWT' })}.${encode({ iat, exp: iat + HOUR, ...claims })}.`;
};
const read = (token: string) => {
  try {
    return JSON.parse(Buffer.from(token.split('.')[1], 'base64url').toString());
  } catch {
    throw new Fault('INVALID_CUSTOM_TOKEN');
  }
};

function accountBook() {
  const accounts: Account[] = [];
  // Only the address asked for is put in lower case, which works because signUp stores it that
  // way.
  const byEmail = (email: string) => accounts.find(one => one.email === email.toLowerCase());
  const byToken = (token: string) => {
    const found = accounts.find(({ localId }) => localId === read(token).user_id);
    if (!found) throw new Fault('USER_NOT_FOUND');
    return found;
  };
  const enter = ({ localId, email, claims }: Account) => ({
    ...{ localId, email, refreshToken: localId, expiresIn: String(HOUR) },
    idToken: tokenOf({ user_id: localId, sub: localId, email, ...claims }),
  });

  /** By the names of the service's addresses. */
  return {
    'accounts:signUp'({ idToken, email, password }: Record<string, string>) {
      // All checks come before the book is touched, so a refused request leaves no half-made
      // account.
      if (!EMAIL.test(email)) throw new Fault('INVALID_EMAIL');
      // The client splits this at " : " into a code and an explanation.
      if (password.length < 6) throw new Fault('WEAK_PASSWORD : Password should be at least 6 characters');
      if (byEmail(email)) throw new Fault('EMAIL_EXISTS');
      // With a token, the address and password are added to the account already signed in, which
      // keeps its id and claims. Without one, a new account is made.
      const account: Account = idToken ? byToken(idToken) : { localId: randomUUID() };
      if (!idToken) accounts.push(account);
      return enter(Object.assign(account, { email: email.toLowerCase(), password }));
    },
    'accounts:signInWithPassword'({ email, password }: Record<string, string>) {
      const account = byEmail(email);
      // An unknown address, an account without a password and a wrong password all get the same
      // answer.
      if (!account?.password || account.password !== password) throw new Fault('INVALID_LOGIN_CREDENTIALS');
      return enter(account);
    },
    'accounts:signInWithCustomToken'({ token }: Record<string, string>) {
      const { uid, claims } = read(token);
      // The token's uid becomes the account's id. Signing in twice as "device-7" finds one
      // account, and the later claims replace the earlier ones.
      const known = accounts.find(({ localId }) => localId === uid) ?? { localId: uid };
      if (!accounts.includes(known)) accounts.push(known);
      return enter(Object.assign(known, { claims }));
    },
    'accounts:lookup'({ idToken }: Record<string, string>) {
      const { localId, email, password } = byToken(idToken);
      // Accounts that came by a custom token have no password, and so no provider.
      const providerUserInfo = password ? [{ providerId: 'password', email, federatedId: email, rawId: email }] : [];
      return { users: [{ localId, email, providerUserInfo }] };
    },
    /** Protected e-mail addresses tell nothing. */
    'accounts:createAuthUri': () => ({ registered: false }),
    // The answer is built from the account as it is now, so a refreshed token carries its current
    // claims. This call names its fields with underscores, unlike the others.
    token({ refresh_token }: Record<string, string>) {
      const account = accounts.find(({ localId }) => localId === refresh_token);
      if (!account) throw new Fault('INVALID_REFRESH_TOKEN');
      const { idToken, refreshToken, expiresIn } = enter(account);
      return { access_token: idToken, id_token: idToken, refresh_token: refreshToken, expires_in: expiresIn };
    },
  } satisfies Record<string, (body: any) => object>;
}

/** Takes what signed-in devices send, under the one name that it knows. */
function callFunction(name: string, token: string | undefined, { data }: { data: unknown }) {
  if (name !== 'us-east1/tandrelFunctionMobileAppLogBatch') return { status: 404, body: {} };
  if (!token) return { status: 401, body: { error: { status: 'UNAUTHENTICATED', message: 'Sign in first' } } };
  // Callable functions receive their input under data and answer under result. Three events give
  // stored: 3, and nothing is kept.
  return { status: 200, body: { result: { stored: (data as { events: unknown[] }).events.length } } };
}

export async function openSignIn(projectId: string) {
  const book: Record<string, (body: any) => object> = accountBook();

  function answer(path: string, token: string | undefined, body: any) {
    // Cuts off the id and the slashes around it: "/demo-tandrel/us-east1/name" leaves
    // "us-east1/name".
    if (path.startsWith(`/${projectId}/`)) return callFunction(path.slice(projectId.length + 2), token, body);
    try {
      return { status: 200, body: book[path.split('/').at(-1)!](body) };
    } catch (failure) {
      // An error in this code, or a name that the book lacks, must not look like a refusal.
      if (!(failure instanceof Fault)) throw failure;
      return { status: 400, body: { error: { code: 400, message: failure.message } } };
    }
  }

  const server = createServer(async (request, response) => {
    const path = new URL(request.url!, 'http://any').pathname;
    const isForm = request.headers['content-type']?.startsWith('application/x-www-form-urlencoded');
    // Token refreshes arrive as a form, the other requests as JSON.
    const sent = isForm ? Object.fromEntries(new URLSearchParams(await text(request))) : await json(request);
    const { status, body } = answer(path, request.headers.authorization, sent);
    response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(body));
  });
  // The system picks the port, so it can be read only once the server listens.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  const { port } = server.address() as AddressInfo;
  return {
    port,
    address: `http://${process.env.FIREBASE_AUTH_EMULATOR_HOST ?? `127.0.0.1:${port}`}`,
    /** As the business's server hands them out; here nobody signs them. */
    customToken: (uid: string, claims?: object) =>
      tokenOf({
        uid,
        claims,
        aud: 'https://identitytoolkit.googleapis.com/google.identity.identitytoolkit.v1.IdentityToolkit',
      }),
    close: () => {
      // Clients keep connections open, and close would wait for them.
      server.closeAllConnections();
      return new Promise(resolve => server.close(resolve));
    },
  };
}
