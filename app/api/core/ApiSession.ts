import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { Session } from '@/models/accounts/Session';
import { secureStore } from '@/platform/secureStore';
import { ConnectionError } from './ConnectionError';

const ENTRY = 'session';

async function load() {
  const text = await secureStore.read(ENTRY);
  return text ? new Session().deserialize(JSON.parse(text)) : null;
}

/** Asks the server for a new session, keeps it and answers its token. One that leaves is good for little. */
type Renew = (refreshToken: string | null, leaves: boolean) => Promise<string | null>;

/**
 * The one API session of this device. Every sign-in counts up: an answer that belongs to an earlier
 * one must neither replace the newer session nor end it.
 */
export class ApiSession {
  lost = false;
  signIns = 0;
  private refreshing: Promise<string> | null = null;
  /** The person has left, whether or not the server has heard of it. */
  private hasLeft = false;
  private current: Promise<Session | null> | null = null;
  /** One change of the device's store after the other, or the older session could be the one that is kept. */
  private saved: Promise<void> = Promise.resolve();

  constructor(private readonly renew: Renew) {}

  /** From the device's store the first time, then as this client knows it. */
  read(): Promise<Session | null> {
    this.current ??= load().catch(failure => {
      this.current = null;
      throw failure;
    });
    return this.current;
  }

  /** Stores the session of a person who has just signed in. */
  async begin(session: Session) {
    this.signIns++;
    this.refreshing = null;
    this.hasLeft = false;
    const before = await this.read().catch(() => null);
    await this.store(Object.assign(session, { door: before?.atDoor ? before.refreshToken : null }));
  }

  /** The server has ended the session of whoever works at a till. Answers whether it can still let the next one in. */
  async returnToDoor(): Promise<boolean> {
    const refreshToken = (await this.read())?.door;
    if (refreshToken) await this.begin(new Session().deserialize({ refreshToken, atDoor: true }));
    return !!refreshToken;
  }

  /** Keeps a renewed session, unless somebody else has signed in while the server renewed it. */
  async renewed(session: Session, signIn: number) {
    const before = await this.read();
    if (signIn !== this.signIns) throw new Error(ConnectionError.API_SESSION_TOKEN);
    await this.store(Object.assign(session, { door: session.atDoor ? null : (before?.door ?? null) }));
  }

  async clear() {
    this.signIns++;
    this.refreshing = null;
    this.current = Promise.resolve(null);
    await this.save(() => secureStore.remove(ENTRY));
  }

  async token(): Promise<string> {
    const session = await this.require();
    return this.isUsable(session) ? session.token! : this.refresh();
  }

  /** One refresh at a time; whoever needs a token meanwhile waits for the same one. */
  refresh(force = false): Promise<string> {
    if (this.lost) return Promise.reject(new Error(ConnectionError.API_SESSION_TOKEN));
    if (this.refreshing) {
      opsLog(LogAction.NETWORK, 'refresh_single_flight_join');
      return this.refreshing;
    }
    return this.start(this.renewStored(force));
  }

  /**
   * Trades the session for one that does no more than let the next person in. Whoever needs a token from now on gets the
   * new one, or none: without a network the trade waits for the next call.
   */
  async leave() {
    this.hasLeft = true;
    await this.refreshing?.catch(() => {});
    const session = await this.read();
    if (session && this.mustLeave(session) && !this.lost) await this.start(this.renewStored(true));
  }

  private mustLeave = (session: Session) => this.hasLeft && !session.atDoor;
  private isUsable = (session: Session) => !session.isExpired() && !!session.token && !this.mustLeave(session);

  private start(renewal: Promise<string>): Promise<string> {
    const started: Promise<string> = renewal.finally(() => {
      if (this.refreshing === started) this.refreshing = null;
    });
    this.refreshing = started;
    return started;
  }

  private async renewStored(force: boolean): Promise<string> {
    const session = await this.require();
    if (!force && this.isUsable(session)) return session.token!;
    opsLog(LogAction.NETWORK, force ? 'forcerefreshtoken' : 'token_is_expired_refreshing');
    const token = await this.renew(session.refreshToken, this.mustLeave(session));
    if (!token) throw new Error(ConnectionError.API_SESSION_REFRESH);
    return token;
  }

  private async require(): Promise<Session> {
    const session = this.lost ? null : await this.read();
    if (!session) throw new Error(ConnectionError.API_SESSION_TOKEN);
    return session;
  }

  private async store(session: Session) {
    this.current = Promise.resolve(session);
    this.lost = false;
    await this.save(() => secureStore.write(ENTRY, JSON.stringify(session)));
  }

  private save(change: () => Promise<void>) {
    this.saved = this.saved.then(change, change);
    return this.saved;
  }
}
