import type { Credential, HostedAuth, ProviderId } from '../contract';
import { failure } from '../failure';
import { withFailures } from './failures';
import {
  type Auth,
  type AuthCredential,
  createUserWithEmailAndPassword,
  EmailAuthProvider,
  FacebookAuthProvider,
  fetchSignInMethodsForEmail,
  GoogleAuthProvider,
  getIdToken,
  linkWithCredential,
  OAuthProvider,
  signInWithCredential,
  signInWithCustomToken,
  signInWithEmailAndPassword,
  signOut,
  verifyBeforeUpdateEmail,
} from './packages';

/** Private fields keep the proof out of logs and JSON. */
class Proof implements Credential {
  readonly #credential: AuthCredential;

  constructor(
    readonly providerId: ProviderId,
    credential: AuthCredential,
  ) {
    this.#credential = credential;
  }

  static read(credential: Credential) {
    return (credential as Proof).#credential;
  }
}

const makeCredential: Record<ProviderId, (proof: string, second?: string) => AuthCredential> = {
  password: (email, password = '') => EmailAuthProvider.credential(email, password),
  google: idToken => GoogleAuthProvider.credential(idToken),
  apple: (idToken, rawNonce) => new OAuthProvider('apple.com').credential({ idToken, rawNonce }),
  // With a nonce it comes from a sign-in without tracking, which hands out another kind of token.
  facebook: (token, rawNonce) =>
    rawNonce
      ? new OAuthProvider('facebook.com').credential({ idToken: token, rawNonce })
      : FacebookAuthProvider.credential(token),
};

export class FirebaseAuth implements HostedAuth {
  constructor(private readonly auth: Auth) {}

  currentUser() {
    const user = this.auth.currentUser;
    return user && { uid: user.uid, email: user.email };
  }

  async signInWithPassword(email: string, password: string) {
    await this.#ask(() => signInWithEmailAndPassword(this.auth, email.trim(), password));
  }

  async createUser(email: string, password: string) {
    await this.#ask(() => createUserWithEmailAndPassword(this.auth, email.trim(), password));
  }

  /** Projects that protect e-mail addresses tell nobody: there it is always empty. */
  signInMethods(email: string): Promise<string[]> {
    return this.#ask(() => fetchSignInMethodsForEmail(this.auth, email.trim()));
  }

  credential(provider: ProviderId, proof: string, secondProof?: string): Credential {
    return new Proof(provider, makeCredential[provider](proof, secondProof));
  }

  async signInWithCredential(credential: Credential) {
    await this.#ask(() => signInWithCredential(this.auth, Proof.read(credential)));
  }

  async signInWithCustomToken(token: string) {
    await this.#ask(() => signInWithCustomToken(this.auth, token));
  }

  async link(credential: Credential) {
    await this.#ask(() => linkWithCredential(this.#user(), Proof.read(credential)));
  }

  /** It is hers once she has opened the link that is sent there. */
  updateEmail(email: string) {
    return this.#ask(() => verifyBeforeUpdateEmail(this.#user(), email.trim()));
  }

  idToken(forceRefresh = false) {
    return this.#ask(() => getIdToken(this.#user(), forceRefresh));
  }

  async signOut() {
    await this.#ask(async () => this.auth.currentUser && signOut(this.auth));
  }

  #user() {
    if (!this.auth.currentUser) throw failure('auth/no-current-user', 'Nobody is signed in');
    return this.auth.currentUser;
  }

  /** In the first moments after a start nobody seems to be signed in. */
  #ask<T>(work: () => Promise<T>): Promise<T> {
    return withFailures('auth', async () => {
      await this.auth.authStateReady();
      return work();
    });
  }
}
