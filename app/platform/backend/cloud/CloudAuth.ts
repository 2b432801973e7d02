/*
 * Signs users in through the cloud, keeps the sign-in on the device and hands out short-lived id
 * tokens. Answers to signing in, linking, changing the email and renewing pass through `#accept`,
 * which stores the token in memory and gives the rest to `#keep`; that one writes to the keeper
 * and reports a change of user. After a restart `#resume` brings back the refresh token but no id
 * token, so the first `idToken` call asks the cloud.
 */
import type { Credential, HostedAuth, HostedUser, ProviderId } from '../contract';
import { failure } from '../failure';
import type { Post } from './request';

/** Where the device keeps its sign-in over restarts. */
export interface Keeper {
  read(): string | null;
  /** What takes longer to find, where the other way knows nothing. */
  recall?(): Promise<string | null>;
  write(text: string | null): void;
}

interface SignIn extends HostedUser {
  refreshToken: string;
}

/** By it the cloud knows a device on which somebody has signed in before, also when she has left. */
interface Kept extends Partial<SignIn> {
  knownDevice?: string;
}

/** Private fields keep the proof out of logs and JSON. */
class Proof implements Credential {
  readonly #proof: string;
  readonly #second: string;

  constructor(
    readonly providerId: ProviderId,
    proof: string,
    second = '',
  ) {
    this.#proof = proof;
    this.#second = second;
  }

  /** The local cloud cannot ask Google, Facebook or Apple whether a proof is genuine, so it takes passwords only. */
  static password(credential: Credential) {
    if (!(credential instanceof Proof) || credential.providerId !== 'password')
      throw failure('auth/operation-not-allowed', 'This way to sign in is not available here');
    return { email: credential.#proof, password: credential.#second };
  }
}

const RENEW_BEFORE_MS = 5 * 60 * 1000;

export class CloudAuth implements HostedAuth {
  #signIn: SignIn | null = null;
  #knownDevice: string | undefined;
  #token = { value: '', renewAt: 0 };
  #renewal: Promise<string> | null = null;
  onUserChange = () => {};

  constructor(
    private readonly post: Post,
    private readonly keeper: Keeper,
  ) {
    const known = keeper.read();
    // Until the slower search ends, `currentUser` gives null; a sign-in found then is announced
    // through `onUserChange`.
    if (known === null) keeper.recall?.().then(text => this.#resume(text));
    else this.#resume(known);
  }

  #resume(text: string | null) {
    try {
      const { knownDevice, ...signIn }: Kept = JSON.parse(text ?? '{}');
      this.#knownDevice ??= knownDevice;
      // Kept text may name only the device, which signs nobody in. Somebody who signed in while
      // `recall` was running is not replaced.
      if (!signIn.refreshToken || this.#signIn) return;
      this.#signIn = signIn as SignIn;
      this.onUserChange();
    } catch {}
  }

  currentUser() {
    return this.#signIn && { uid: this.#signIn.uid, email: this.#signIn.email };
  }

  async signInWithPassword(email: string, password: string) {
    this.#accept(await this.post('auth/sign-in', { email, password, knownDevice: this.#knownDevice }));
  }

  async createUser(email: string, password: string) {
    this.#accept(await this.post('auth/sign-up', { email, password }));
  }

  async signInMethods(email: string): Promise<string[]> {
    return (await this.post('auth/methods', { email })).methods;
  }

  credential(provider: ProviderId, proof: string, secondProof?: string): Credential {
    return new Proof(provider, proof, secondProof);
  }

  async signInWithCredential(credential: Credential) {
    const { email, password } = Proof.password(credential);
    await this.signInWithPassword(email, password);
  }

  async signInWithCustomToken(token: string) {
    this.#accept(await this.post('auth/custom-token', { token }));
  }

  async link(credential: Credential) {
    this.#accept(await this.post('auth/link', Proof.password(credential), await this.idToken()));
  }

  async updateEmail(email: string) {
    this.#accept(await this.post('auth/email', { email }, await this.idToken()));
  }

  async idToken(forceRefresh = false) {
    if (!this.#signIn) throw failure('auth/no-current-user', 'Nobody is signed in');
    if (!forceRefresh && Date.now() < this.#token.renewAt) return this.#token.value;
    // Callers that come during a renewal share it, so the refresh token is sent once. This holds
    // for forced calls too.
    if (this.#renewal) return this.#renewal;
    const renewal = this.#renew(this.#signIn).finally(() => {
      // A change of user may have let a newer renewal take the place, which must not be cleared
      // here.
      if (this.#renewal === renewal) this.#renewal = null;
    });
    this.#renewal = renewal;
    return renewal;
  }

  async signOut() {
    // Held on to because `#keep` clears it, and the cloud still needs its refresh token.
    const left = this.#signIn;
    this.#keep(null);
    // The device is signed out whether or not the cloud hears of it.
    if (left) await this.post('auth/sign-out', { refreshToken: left.refreshToken }).catch(() => {});
  }

  async #renew(signIn: SignIn) {
    try {
      const answer = await this.post('auth/refresh', { refreshToken: signIn.refreshToken });
      // The user may have left or changed during the request; a late answer must not sign the old
      // one in again.
      if (this.#signIn?.refreshToken === signIn.refreshToken) this.#accept(answer);
      return answer.idToken as string;
    } catch (error) {
      const ended = (error as { code?: string }).code === 'auth/user-token-expired';
      // Only an expired sign-in ends here. After other failures, such as a lost connection, it
      // stays and a later call can try again.
      if (ended && this.#signIn?.refreshToken === signIn.refreshToken) this.#keep(null);
      throw error;
    }
  }

  #accept(answer: SignIn & { idToken: string; expiresInMs: number; knownDevice?: string }) {
    this.#knownDevice = answer.knownDevice ?? this.#knownDevice;
    // Set before `#keep`, whose listener may ask for the token at once. With 3,600,000 ms to live
    // it is renewed after 55 minutes; with five minutes or less, at the next call.
    this.#token = { value: answer.idToken, renewAt: Date.now() + answer.expiresInMs - RENEW_BEFORE_MS };
    this.#keep({ uid: answer.uid, email: answer.email, refreshToken: answer.refreshToken });
  }

  #keep(signIn: SignIn | null) {
    // Compares users, not tokens: a renewal for the same uid is written down but not announced.
    const changed = signIn?.uid !== this.#signIn?.uid;
    this.#signIn = signIn;
    const kept: Kept = { ...signIn, knownDevice: this.#knownDevice };
    // After signing out the known device is still written, without the user; null goes out only
    // when neither is there.
    this.keeper.write(kept.refreshToken || kept.knownDevice ? JSON.stringify(kept) : null);
    if (!changed) return;
    this.#renewal = null; // it would bring the token of the one who left
    this.onUserChange();
  }
}
