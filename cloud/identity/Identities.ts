import { createHash, randomBytes, randomUUID, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from '../http';
import type { Store } from '../store';
import { Tokens } from './tokens';
import { Tries } from './tries';

export interface Person {
  uid: string;
  email: string | null;
}

/** What a signed-in device keeps: the short ID token proves who it is, the other one fetches the next. */
export interface SignIn extends Person {
  idToken: string;
  expiresInMs: number;
  refreshToken: string;
}

const ID_TOKEN_SECONDS = 60 * 60;
const RECOVERY_SECONDS = 60 * 60;
const CUSTOM_TOKEN_MS = 5 * 60 * 1000;
/** A device that nobody has used for so long asks for the password again. */
export const REST_MS = 60 * 24 * 60 * 60 * 1000;
const SCRYPT = { N: 2 ** 15, r: 8, p: 1, maxmem: 64 * 1024 * 1024 };

const derive = promisify<string, Buffer, number, typeof SCRYPT, Buffer>(scrypt);
const refuse = (status: number, reason: string, message: string) => new Refusal(status, `auth/${reason}`, message);
/** Only digests of long-lived tokens are kept, so a copy of the database signs nobody in. */
const digest = (token: string) => createHash('sha256').update(token).digest('hex');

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

/** The accounts of the hosted backend. Everything is in the store, so any share of the cloud may open its own. */
export class Identity {
  readonly #tokens: Tokens;
  readonly #passwords = new Tries(10, 60_000);

  constructor(private readonly store: Store) {
    this.#tokens = new Tokens(store);
    store.exec(`
      CREATE TABLE IF NOT EXISTS accounts (uid TEXT PRIMARY KEY, email TEXT UNIQUE, password TEXT) WITHOUT ROWID;
      CREATE TABLE IF NOT EXISTS account_tokens (
        digest TEXT PRIMARY KEY, kind TEXT NOT NULL, uid TEXT NOT NULL, expires_at INTEGER) WITHOUT ROWID;
    `);
    store
      .prepare("UPDATE account_tokens SET expires_at = ? WHERE kind = 'refresh' AND expires_at IS NULL")
      .run(Date.now() + REST_MS);
  }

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
    const uid = this.store
      .prepare<[string], string>('SELECT uid FROM accounts WHERE email = ?')
      .pluck()
      .get(readEmail(email));
    if (!uid) return this.createAccount(email, password);
    const hash = await hashPassword(readPassword(password));
    this.store.prepare('UPDATE accounts SET password = ? WHERE uid = ?').run(hash, uid);
    return uid;
  }

  /** Lets whoever reads the mail of this account choose a new password, within the hour and once. */
  startRecovery(email: unknown): string | null {
    const account = this.#accountOf(readEmail(email));
    if (!account?.password) return null;
    return this.#tokens.sign('recovery', account.uid, RECOVERY_SECONDS, { of: digest(account.password) });
  }

  /** All devices that are signed in ask for the new password. */
  async recover(token: string, password: unknown) {
    const hash = await hashPassword(readPassword(password));
    const claims = this.#tokens.verify('recovery', token);
    const old = claims && this.store.prepare('SELECT password FROM accounts WHERE uid = ?').pluck().get(claims.sub);
    if (!old || digest(String(old)) !== claims.of)
      throw refuse(401, 'expired-action-code', 'This link was used or has expired');
    this.store.prepare('UPDATE accounts SET password = ? WHERE uid = ?').run(hash, claims.sub);
    this.store.prepare('DELETE FROM account_tokens WHERE uid = ?').run(claims.sub);
  }

  /** Who sent this token; refuses a forged or expired one. */
  verifyIdToken(token: string): Person {
    const claims = this.#tokens.verify('identity', token);
    if (!claims) throw refuse(401, 'invalid-id-token', 'Sign in again');
    return { uid: claims.sub, email: claims.email as string | null };
  }

  /** Signs one device in as this person, once and within minutes. */
  createCustomToken(uid: string): string {
    return this.#keepToken('custom', uid, Date.now() + CUSTOM_TOKEN_MS);
  }

  async signInWithPassword(email: string, password: string): Promise<SignIn> {
    const address = readEmail(email);
    this.#passwords.count(address);
    const account = this.#accountOf(address);
    if (!account?.password || !(await isPassword(String(password), account.password)))
      throw refuse(401, 'invalid-credential', 'The e-mail or the password is wrong');
    this.#passwords.forgive(address);
    return this.#signIn(account.uid);
  }

  signInWithCustomToken(token: string): SignIn {
    const uid = this.#uidOf('custom', token);
    if (!uid) throw refuse(401, 'invalid-custom-token', 'This token was used or has expired');
    this.store.prepare('DELETE FROM account_tokens WHERE digest = ?').run(digest(token));
    this.store.prepare('INSERT OR IGNORE INTO accounts (uid) VALUES (?)').run(uid);
    return this.#signIn(uid);
  }

  refresh(refreshToken: string): SignIn {
    const uid = this.#uidOf('refresh', refreshToken);
    if (!uid) throw refuse(401, 'user-token-expired', 'Sign in again');
    this.store
      .prepare('UPDATE account_tokens SET expires_at = ? WHERE digest = ?')
      .run(Date.now() + REST_MS, digest(refreshToken));
    return this.#issue(uid, refreshToken);
  }

  signOut(refreshToken: string) {
    this.store.prepare('DELETE FROM account_tokens WHERE digest = ?').run(digest(String(refreshToken)));
  }

  signInMethods(email: string): string[] {
    const password = this.store.prepare('SELECT password FROM accounts WHERE email = ?').pluck().get(readEmail(email));
    return password ? ['password'] : [];
  }

  /** Gives an account that came by a custom token an e-mail and a password of its own. */
  async linkPassword(uid: string, email: string, password: string) {
    const hash = await hashPassword(readPassword(password));
    if (this.store.prepare('SELECT password FROM accounts WHERE uid = ?').pluck().get(uid))
      throw refuse(409, 'provider-already-linked', 'This account has a password');
    this.updateEmail(uid, email);
    this.store.prepare('UPDATE accounts SET password = ? WHERE uid = ?').run(hash, uid);
  }

  updateEmail(uid: string, email: string) {
    const { changes } = this.store
      .prepare('UPDATE OR IGNORE accounts SET email = ? WHERE uid = ?')
      .run(readEmail(email), uid);
    if (!changes) throw refuse(409, 'email-already-in-use', 'This e-mail has an account');
  }

  #accountOf(email: string) {
    return this.store
      .prepare<[string], { uid: string; password: string | null }>('SELECT uid, password FROM accounts WHERE email = ?')
      .get(email);
  }

  #signIn(uid: string) {
    return this.#issue(uid, this.#keepToken('refresh', uid, Date.now() + REST_MS));
  }

  #issue(uid: string, refreshToken: string): SignIn {
    const email = this.store
      .prepare<[string], string | null>('SELECT email FROM accounts WHERE uid = ?')
      .pluck()
      .get(uid);
    const idToken = this.#tokens.sign('identity', uid, ID_TOKEN_SECONDS, { email: email ?? null });
    return { uid, email: email ?? null, idToken, expiresInMs: ID_TOKEN_SECONDS * 1000, refreshToken };
  }

  #keepToken(kind: 'custom' | 'refresh', uid: string, expiresAt: number) {
    const token = randomBytes(32).toString('base64url');
    this.store.prepare('DELETE FROM account_tokens WHERE expires_at < ?').run(Date.now());
    this.store.prepare('INSERT INTO account_tokens VALUES (?, ?, ?, ?)').run(digest(token), kind, uid, expiresAt);
    return token;
  }

  #uidOf(kind: 'custom' | 'refresh', token: unknown) {
    return this.store
      .prepare<[string, string, number], string>(
        'SELECT uid FROM account_tokens WHERE digest = ? AND kind = ? AND expires_at > ?',
      )
      .pluck()
      .get(digest(String(token)), kind, Date.now());
  }
}
