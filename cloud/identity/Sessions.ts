import { createHash, randomBytes } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../http';
import type { Caller } from '../rest/call';
import type { Records, Row } from '../rest/records';
import { REST_MS } from './Identities';
import type { Tokens } from './tokens';

const SESSION_SECONDS = 60 * 60;
const INTRODUCTION_SECONDS = 5 * 60;
/** What an introduction is for that opens the whole account. Pages outside are given others. */
const SIGN_IN = 'sign-in';

interface Opening {
  renewed?: number | null;
  atDoor?: boolean;
  /** Whose till it is that waits at the door. */
  businessId?: number | null;
}

const digest = (token: string) => createHash('sha256').update(token).digest('hex');

/** Who is signed in to the REST API. Devices hold a token for an hour, and a longer one that renews it. */
export class Sessions {
  constructor(
    private readonly records: Records,
    private readonly tokens: Tokens,
  ) {}

  open(userId: number, { renewed = null, atDoor = false, businessId = null }: Opening = {}) {
    const refreshToken = randomBytes(32).toString('base64url');
    const endsAt = Date.now() + REST_MS;
    const row = { digest: digest(refreshToken), userId, renewed, atDoor, businessId, endsAt };
    const { id: session } = this.records.insert('sessions', 'system', row);
    return {
      token: this.tokens.sign('session', String(userId), SESSION_SECONDS, { session, atDoor }),
      refreshToken,
      atDoor,
      expiresAt: new Date(Date.now() + SESSION_SECONDS * 1000).toISOString(),
    };
  }

  /**
   * A token is spent when its successor is used: only that proves that the answer has arrived. Until then a device that
   * missed it may ask again, however much later.
   */
  renew(refreshToken: unknown) {
    const { records } = this;
    const session = this.find(refreshToken);
    for (const old of records.list('sessions', 'system', { userId: session.userId }))
      if (old.id === session.renewed || !(old.endsAt > Date.now())) records.remove(old.id);
    const { id, userId, atDoor, businessId } = session;
    return this.open(userId, { renewed: id, atDoor, businessId });
  }

  /**
   * Somebody leaves a till, which stays with its business whatever becomes of her: her session ends, and the device gets
   * one that is good for letting the next person in, and for nothing else.
   */
  leave(refreshToken: unknown, named: number | null = null) {
    const { records } = this;
    const session = this.find(refreshToken);
    const earlier = session.renewed ? records.get('sessions', session.renewed) : null;
    // Known until the last of its tokens has run out.
    const end = { hasLeft: true, endsAt: Date.now() + SESSION_SECONDS * 1000 };
    for (const ended of [session, earlier]) if (ended) records.update(ended, end);
    const { userId } = session;
    const works = records.list('business-users', null, { userId, status: 'active' });
    const place = works.find(one => one.businessId === named) ?? (works.length === 1 ? works[0] : null);
    return this.open(userId, { atDoor: true, businessId: place?.businessId });
  }

  /** Somebody was sent away: whatever she has opened is closed. Tills that wait for the next person go on waiting. */
  end(userId: number) {
    const end = { hasLeft: true, endsAt: Date.now() + SESSION_SECONDS * 1000 };
    for (const session of this.records.list('sessions', 'system', { userId }))
      if (!session.businessId) this.records.update(session, end);
  }

  private find(refreshToken: unknown): Row {
    const [session] = this.records.list('sessions', 'system', { digest: digest(String(refreshToken)) });
    if (!session || session.hasLeft || !(session.endsAt > Date.now()))
      throw new Refusal(401, ErrorReferences.AUTH_UNAUTHORIZED, 'Sign in again');
    return session;
  }

  /** For a page outside, which shows it once to prove on whose behalf it was opened. */
  introduce(userId: number, businessId: number | null, origin: string | null) {
    const more = { businessId, origin, once: randomBytes(12).toString('base64url') };
    return { token: this.tokens.sign('external', String(userId), INTRODUCTION_SECONDS, more), userId, businessId };
  }

  /** The person who has shown such an introduction on one of her devices, to sign in on another one. It serves once. */
  recognise(introduction: unknown): Row {
    const { records } = this;
    const claims = this.tokens.verify('external', introduction);
    const user = claims?.origin === SIGN_IN ? records.get('users', Number(claims.sub)) : null;
    const once = String(claims?.once);
    if (!user || records.list('spent-introductions', 'system', { once }).length)
      throw new Refusal(404, 'auth/unknown_code', 'This code was used or has run out');
    records.insert('spent-introductions', 'system', { once });
    return user;
  }

  /** Who has sent this token; refuses one that is unknown or has expired. */
  authenticate(token: string | undefined): Caller {
    const claims = this.tokens.verify('session', token);
    const session = claims && this.records.get('sessions', Number(claims.session));
    const user = claims && this.records.get('users', session?.userId ?? Number(claims.sub));
    if (!user || session?.hasLeft) throw new Refusal(401, ErrorReferences.AUTH_EXPIRE, 'Sign in again');
    const businessId = session?.businessId;
    const memberships = businessId
      ? [{ id: 0, userId: user.id, businessId, role: 'professional', status: 'active' }]
      : this.records.list('business-users', null, { userId: user.id });
    return { user, memberships, atDoor: claims.atDoor === true };
  }
}
