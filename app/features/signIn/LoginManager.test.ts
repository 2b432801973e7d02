/*
 * Runs the real LoginManager against a mocked backend and mocked provider kits, and checks what a
 * caller gets back and which backend calls were made. The local `signIn` turns each outcome into a
 * plain value, so that success and failure are compared in the same way. The default answers are
 * set before each test, and a test then overrides just the calls that its case is about.
 */
import { CredentialError } from '@/foundation/logs/ServerError';
import { backend } from '@/platform/backend';
import { identity } from '@/platform/identity';
import { LoginManager } from './LoginManager';
import { type LinkingCredentials, LoginError, LoginProvider } from './LoginProvider';

// The nonce and its digest are fixed and readable, so the Facebook test can tell which of the two
// reached the kit and which reached the credential.
jest.mock('expo-crypto', () => ({
  CryptoDigestAlgorithm: { SHA256: 'SHA-256' },
  randomUUID: () => 'raw',
  digestStringAsync: async (_: string, text: string) => `digest of ${text}`,
}));
jest.mock('@/platform/backend', () => ({
  backend: {
    recordError: () => {},
    auth: {
      currentUser: jest.fn(),
      // Keeps all its arguments in `proof`, in their order, so that a test can look into a
      // credential that would otherwise be opaque.
      credential: (...proof: string[]) => ({ providerId: proof[0], proof }),
      signInMethods: jest.fn(),
      ...Object.fromEntries(
        ['signInWithPassword', 'createUser', 'signInWithCredential', 'link', 'updateEmail', 'idToken', 'signOut'].map(
          name => [name, jest.fn()],
        ),
      ),
    },
  },
}));
// `apple: null` plays a provider that is not set up, and `limited: true` sends Facebook down the
// path that uses a nonce.
jest.mock('@/platform/identity', () => ({
  identity: {
    google: { signIn: jest.fn() },
    apple: null,
    facebook: { limited: true, logIn: jest.fn(), logOut: jest.fn(), token: jest.fn(), email: jest.fn() },
  },
}));

const auth = jest.mocked(backend.auth);
const google = jest.mocked(identity.google!);
const facebook = jest.mocked(identity.facebook!);
/**
 * An Error with a `code`, the shape that `codeOf` in LoginManager reads. An Error without one
 * takes the general path there.
 */
const refusal = (code: string) => Object.assign(new Error(code), { code });
/**
 * Resolves in both cases: to 'in', or to whatever was thrown. Bare codes are strings, so `toBe`
 * can compare them.
 */
const signIn = (request: LinkingCredentials) =>
  LoginManager.getInstance()
    .signInOrLinkWithProvider(request)
    .then(() => 'in')
    .catch(failure => failure);

const nora = { provider: LoginProvider.CREDENTIAL, email: 'nora@quay.example', password: 'seven gulls at noon' };

beforeEach(() => {
  // This also drops the return values given by earlier tests, so the defaults must follow it. A
  // mock that gets none returns undefined, which counts as success where the result is not used,
  // as with `link`.
  jest.resetAllMocks();
  google.signIn.mockResolvedValue({ token: 'from google', email: 'nora@quay.example' });
  facebook.logIn.mockResolvedValue({ isCancelled: false });
  facebook.token.mockResolvedValue('from facebook');
  // The blanks are there on purpose: a later test expects the address without them.
  facebook.email.mockResolvedValue(' nora@quay.example ');
  auth.signInMethods.mockResolvedValue([]);
});

describe('with a password', () => {
  test('a newcomer gets an account, and only when she asked for one', async () => {
    auth.signInWithPassword.mockRejectedValue(refusal(LoginError.USER_NOT_FOUND));
    expect(await signIn(nora)).toBe(LoginError.USER_NOT_FOUND);
    expect(auth.createUser).not.toHaveBeenCalled();
    // The password is refused again, as the rejection holds for both calls; only the flag differs.
    // The empty list of methods then leads to `createUser`.
    expect(await signIn({ ...nora, createUserIfNotExists: true })).toBe('in');
    expect(auth.createUser).toHaveBeenCalledWith(nora.email, nora.password);
  });

  test('somebody who has an account gets no second one for another password', async () => {
    auth.signInWithPassword.mockRejectedValue(refusal(LoginError.INVALID_AUTH_CREDENTIALS));
    auth.signInMethods.mockResolvedValue(['password']);
    expect(await signIn({ ...nora, createUserIfNotExists: true })).toBe(LoginError.INVALID_AUTH_CREDENTIALS);
    expect(auth.createUser).not.toHaveBeenCalled();
  });

  test('where nobody is told which e-mails have an account, another password is still a wrong one', async () => {
    auth.signInWithPassword.mockRejectedValue(refusal(LoginError.INVALID_AUTH_CREDENTIALS));
    // The list of methods is empty by default, so an account is tried. Its refusal shows that the
    // address is taken, and the code of the first refusal comes back instead.
    auth.createUser.mockRejectedValue(refusal(LoginError.EMAIL_ALREADY_IN_USE));
    expect(await signIn({ ...nora, createUserIfNotExists: true })).toBe(LoginError.INVALID_AUTH_CREDENTIALS);
  });

  test('blanks do not make a password long enough', async () => {
    // Ten characters as typed, but five after trimming, which is below the eight that LoginManager
    // asks for.
    expect(await signIn({ ...nora, password: '  short   ' })).toBe(LoginError.INVALID_CREDENTIALS);
    expect(auth.signInWithPassword).not.toHaveBeenCalled();
  });
});

describe('with another account', () => {
  const withGoogle = { provider: LoginProvider.GOOGLE };

  test('a refused credential comes back with its e-mail, so that it can be added', async () => {
    auth.signInWithCredential.mockRejectedValue(refusal(LoginError.EXISTS_WITH_DIFFERENT_CREDENTIALS));
    const collision = await signIn(withGoogle);
    expect(collision).toBeInstanceOf(CredentialError);
    expect(collision).toMatchObject({ email: nora.email, credential: { providerId: 'google' } });
  });

  // The first row differs from the held address only in its capital N, so it also shows that case
  // is ignored.
  test.each([
    ['is added to the account it was refused for', 'Nora@quay.example', 'in'],
    ['opens no other account', 'tom@harbor.example', LoginError.LINK_TO_ANOTHER],
  ])('a held credential %s', async (_, signedIn, outcome) => {
    auth.currentUser.mockReturnValue({ uid: 'x', email: signedIn });
    const previous = { credential: { providerId: 'facebook' }, email: nora.email };
    expect(await signIn({ ...withGoogle, previous })).toBe(outcome);
    expect(auth.link).toHaveBeenCalledTimes(outcome === 'in' ? 1 : 0);
    expect(auth.signOut).toHaveBeenCalledTimes(outcome === 'in' ? 0 : 1);
  });

  test('a held credential is added after a password, too, and whoever gave that is in if it cannot be', async () => {
    auth.currentUser.mockReturnValue({ uid: 'x', email: nora.email });
    const previous = { credential: { providerId: 'facebook' }, email: nora.email };
    expect(await signIn({ ...nora, previous })).toBe('in');
    expect(auth.link).toHaveBeenCalledWith(previous.credential);
    // Only the link fails here. It is logged and swallowed, because the password itself was
    // accepted.
    auth.link.mockRejectedValue(refusal('auth/credential-already-in-use'));
    expect(await signIn({ ...nora, previous })).toBe('in');
  });

  test('a closed window is no sign-in, and a provider without a key neither', async () => {
    // Without a `code` the failure becomes the provider's general one.
    google.signIn.mockRejectedValue(new Error('The window was closed'));
    expect(await signIn(withGoogle)).toBe(LoginError.SIGN_IN_GOOGLE);
    expect(await signIn({ provider: LoginProvider.APPLE })).toBe(LoginError.APPLE_NOT_AUTHORIZED);
  });
});

describe('with Facebook', () => {
  const withFacebook = { provider: LoginProvider.FACEBOOK };

  test('one retry follows when the kit remembers somebody else', async () => {
    // Rejects once only; the second call falls back to the answer set in `beforeEach`.
    facebook.logIn.mockRejectedValueOnce(new Error('User logged in as different Facebook user.'));
    expect(await signIn(withFacebook)).toBe('in');
    // Both attempts carry the same digest, while the credential below gets the raw nonce.
    expect(facebook.logIn.mock.calls).toEqual(Array(2).fill([['public_profile', 'email'], 'digest of raw']));
    expect(auth.signInWithCredential).toHaveBeenCalledWith({
      providerId: 'facebook',
      proof: ['facebook', 'from facebook', 'raw'],
    });
  });

  test('an account without an e-mail gets the one that Facebook knows, if that works', async () => {
    auth.currentUser.mockReturnValue({ uid: 'x', email: null });
    // The refusal must not reach the caller: the sign-in before it has already succeeded.
    auth.updateEmail.mockRejectedValue(refusal('auth/requires-recent-login'));
    expect(await signIn(withFacebook)).toBe('in');
    expect(auth.updateEmail).toHaveBeenCalledWith(nora.email);
  });
});
