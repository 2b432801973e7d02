import { randomBytes, randomUUID, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from '../http';
import type { Store } from '../store';
import type { Tokens } from './tokens';
import { Guesses } from './tries';

export interface Person {
  uid: string;
  email: string | null;
}

/** What a signed-in device keeps: the short ID token proves who it is, the other one fetches the next. */
export interface SignIn extends Person {
  idToken: string;
  expiresInMs: number;
  refreshToken: string;
  /** Where she has signed in, strangers' wrong passwords do not lock her out. The device keeps it when she leaves. */
  knownDevice?: string;
}

const ID_TOKEN_SECONDS = 60 * 60;
const RECOVERY_MS = 60 * 60 * 1000;
const CUSTOM_TOKEN_MS = 5 * 60 * 1000;
/** A device that nobody has used for so long asks for the password again. */
export const REST_MS = 60 * 24 * 60 * 60 * 1000;
const KNOWN_MS = 365 * 24 * 60 * 60 * 1000;
/** Devices that print for others stand in kitchens for as long as they work. */
const DEVICE_MS = 10 * KNOWN_MS;
const SCRYPT = { N: 2 ** 15, r: 8, p: 1, maxmem: 64 * 1024 * 1024 };

const derive = promisify<string, Buffer, number, typeof SCRYPT, Buffer>(scrypt);
const refuse = (status: number, reason: string, message: string) => new Refusal(status, `auth/${reason}`, message);
async function hashPassword(password: string) {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await derive(password, salt, 32, SCRYPT)).toString('hex')}`;
}

async function isPassword(password: string, hash: string) {
  const [salt, key] = hash.split(':').map(part => Buffer.from(part, 'hex'));
  return timingSafeEqual(await derive(password, salt, 32, SCRYPT), key);
}

function readEmail(given: unknown) {
  const email = typeof given === 'string' ? given.trim().toLowerCase() : '';
  if (email.length > 254 || !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email))
    throw refuse(400, 'invalid-email', 'This is not an e-mail address');
  return email;
}

function readPassword(given: unknown) {
  if (typeof given !== 'string' || given.length < 8 || given.length > 1000)
    throw refuse(400, 'weak-password', 'A password has at least 8 characters');
  return given;
}

interface Account {
  uid: string;
  email: string | null;
  password: string | null;
}

/** Where somebody tries a password. */
export interface Place {
  /** The address of the device on its network. */
  address: string;
  /** What her last sign-in there has left behind. */
  knownDevice?: unknown;
}

/** The accounts of the hosted backend. Everything is in the store, so any share of the cloud may open its own. */
export class Identity {
  readonly #passwords = new Guesses({ each: 10, all: 100, whileMs: 60_000 });

  constructor(
    private readonly store: Store,
    private readonly tokens: Tokens,
  ) {}

  async createAccount(email: string, password: string): Promise<string> {
    const address = readEmail(email);
    const hash = await hashPassword(readPassword(password));
    const uid = randomUUID().replaceAll('-', '');
    const { changes } = this.store.prepare('INSERT OR IGNORE INTO accounts VALUES (?, ?, ?)').run(uid, address, hash);
    if (!changes) throw refuse(409, 'email-already-in-use', 'This e-mail has an account');
    return uid;
  }

  /** Gives an e-mail this password, with an account when it has none. */
  async setPassword(email: string, password: string): Promise<string> {
    const account = this.#accountOf(readEmail(email));
    if (!account) return this.createAccount(email, password);
    if (!(await this.#isHers(account, password))) await this.#replacePassword(account.uid, password);
    return account.uid;
  }

  /** Lets whoever reads the mail of this account choose a new password, within the hour and once. */
  startRecovery(email: unknown): string | null {
    const account = this.#accountOf(readEmail(email));
    return account?.password ? this.tokens.open('recovery', account.uid, RECOVERY_MS).secret : null;
  }

  async recover(secret: string, password: unknown) {
    readPassword(password);
    const recovery = this.tokens.spend('recovery', secret);
    if (!recovery) throw refuse(401, 'expired-action-code', 'This link was used or has expired');
    await this.#replacePassword(recovery.owner, password);
  }

  /** Who sent this token; refuses a forged or expired one, and one whose sign-in has ended. */
  verifyIdToken(token: string): Person & { signIn: number } {
    const claims = this.tokens.verify('sign-in', token);
    if (!claims) throw refuse(401, 'invalid-id-token', 'Sign in again');
    return { uid: claims.sub, email: claims.email as string | null, signIn: claims.row };
  }

  /** Signs one device in as this person, once and within minutes. */
  createCustomToken = (uid: string): string => this.tokens.open('custom', uid, CUSTOM_TOKEN_MS).secret;

  async signInWithPassword(email: string, password: string, { address, knownDevice }: Place): Promise<SignIn> {
    const account = this.#accountOf(readEmail(email));
    const known = knownDevice ? this.tokens.find('known-device', knownDevice) : null;
    const isKnown = !!account && known?.owner === account.uid;
    const forgive = this.#passwords.count(readEmail(email), isKnown ? `device ${known.id}` : address, isKnown);
    if (!account || !(await this.#isHers(account, password)))
      throw refuse(401, 'invalid-credential', 'The e-mail or the password is wrong');
    forgive();
    if (isKnown) this.tokens.prolong(known.id, KNOWN_MS);
    const signIn = this.#signIn(account.uid);
    return isKnown
      ? signIn
      : { ...signIn, knownDevice: this.tokens.open('known-device', account.uid, KNOWN_MS).secret };
  }

  signInWithCustomToken(token: string): SignIn {
    const custom = this.tokens.spend('custom', token);
    if (!custom) throw refuse(401, 'invalid-custom-token', 'This token was used or has expired');
    this.store.prepare('INSERT OR IGNORE INTO accounts (uid) VALUES (?)').run(custom.owner);
    return this.#signIn(custom.owner);
  }

  refresh(refreshToken: string): SignIn {
    const signIn = this.tokens.find('sign-in', refreshToken);
    if (!signIn) throw refuse(401, 'user-token-expired', 'Sign in again');
    this.tokens.prolong(signIn.id, REST_MS);
    return this.#issue(signIn.owner, signIn.id, refreshToken);
  }

  signOut(refreshToken: string) {
    this.tokens.spend('sign-in', refreshToken);
  }

  /**
   * A key with which a device that prints for others reads and answers what it is asked, whoever is signed in there; or
   * one for a single request, that ends sooner. It is no sign-in and opens nothing else. The newest one counts.
   */
  createDeviceKey(id: number, ms = DEVICE_MS): string {
    this.tokens.endAll(`device ${id}`);
    return this.tokens.open('device', `device ${id}`, ms, { id }).secret;
  }

  /** The device that has sent this key; nothing for what is none. */
  deviceOf = (key: string): number | null => this.tokens.find('device', key)?.more.id ?? null;

  /** With which somebody signs in; what her profile says may be another one. */
  emailOf = (uid: string): string | null => this.#accountBy('uid', uid)?.email ?? null;

  signInMethods = (email: string): string[] => (this.#accountOf(readEmail(email))?.password ? ['password'] : []);

  /** Gives an account that came by a custom token an e-mail and a password of its own. */
  async linkPassword(uid: string, email: string, password: string): Promise<SignIn> {
    readPassword(password);
    if (this.#accountBy('uid', uid)?.password)
      throw refuse(409, 'provider-already-linked', 'This account has a password');
    this.#changeEmail(uid, email);
    await this.#replacePassword(uid, password);
    return this.#signIn(uid);
  }

  /** By its address somebody can get a new password, so whoever changes it shows the old one. */
  async updateEmail(uid: string, email: string, password: unknown): Promise<SignIn> {
    const account = this.#accountBy('uid', uid);
    if (account?.password) {
      const forgive = this.#passwords.count(uid, 'signed in');
      if (!(await this.#isHers(account, password))) throw refuse(401, 'invalid-credential', 'The password is wrong');
      forgive();
    }
    this.#changeEmail(uid, email);
    this.tokens.endAll(uid);
    return this.#signIn(uid);
  }

  /** Its e-mail may begin another one, and nothing that it has opened stays so. */
  deleteAccount(uid: string) {
    this.tokens.endAll(uid);
    this.store.prepare('DELETE FROM accounts WHERE uid = ?').run(uid);
  }

  #changeEmail(uid: string, email: string) {
    const { changes } = this.store
      .prepare('UPDATE OR IGNORE accounts SET email = ? WHERE uid = ?')
      .run(readEmail(email), uid);
    if (!changes) throw refuse(409, 'email-already-in-use', 'This e-mail has an account');
  }

  async #replacePassword(uid: string, password: unknown) {
    const hash = await hashPassword(readPassword(password));
    this.store.prepare('UPDATE accounts SET password = ? WHERE uid = ?').run(hash, uid);
    this.tokens.endAll(uid);
  }

  #isHers = async ({ password: hash }: Account, password: unknown) => !!hash && isPassword(String(password), hash);

  #accountOf = (email: string) => this.#accountBy('email', email);
  #accountBy = (column: 'email' | 'uid', value: string) =>
    this.store.prepare<[string], Account>(`SELECT * FROM accounts WHERE ${column} = ?`).get(value);

  #signIn(uid: string) {
    const { row, secret } = this.tokens.open('sign-in', uid, REST_MS);
    return this.#issue(uid, row, secret);
  }

  #issue(uid: string, row: number, refreshToken: string): SignIn {
    const email = this.emailOf(uid);
    const idToken = this.tokens.sign(row, uid, ID_TOKEN_SECONDS, { email });
    return { uid, email, idToken, expiresInMs: ID_TOKEN_SECONDS * 1000, refreshToken };
  }
}
