import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../http';
import type { Caller } from '../rest/call';
import type { Records, Row } from '../rest/records';
import { REST_MS } from './Identities';
import type { Opened, Tokens } from './tokens';

const SESSION_SECONDS = 60 * 60;
const INTRODUCTION_MS = 5 * 60 * 1000;
/** What an introduction is for that opens the whole account. Pages outside are given others. */
const SIGN_IN = 'sign-in';
/** And one for a floor plan. */
const DRAWING = 'floor-plan';
const DRAWING_MS = 60 * 60 * 1000;
/** And one for the page that takes the certificate of a shop. */
const CERTIFICATE = 'verifactu';
const CERTIFICATE_MS = 15 * 60 * 1000;

interface Opening {
  /** The sign-in that it was opened with: it ends with that. */
  signIn?: number | null;
  /** The session that it takes the place of. */
  renewed?: number | null;
  atDoor?: boolean;
  /** Whose till it is that waits at the door. */
  businessId?: number | null;
}

const refuse = () => new Refusal(401, ErrorReferences.AUTH_EXPIRE, 'Sign in again');
/** Whoever has never signed in by herself is known by her number. */
const identityOf = ({ id, firebaseId }: Row): string => firebaseId ?? `person ${id}`;
/** A till that waits belongs to its business. */
const ownerOf = (user: Row, businessId?: number | null) => (businessId ? `businesses/${businessId}` : identityOf(user));

/** Who is signed in to the REST API. Devices hold a token for an hour, and a longer one that renews it. */
export class Sessions {
  constructor(
    private readonly records: Records,
    private readonly tokens: Tokens,
  ) {}

  open(userId: number, { signIn = null, renewed = null, atDoor = false, businessId = null }: Opening = {}) {
    const owner = ownerOf(this.records.get('users', userId)!, businessId);
    const more = { userId, signIn, renewed, atDoor, businessId };
    const { row, secret } = this.tokens.open('session', owner, REST_MS, more);
    return {
      token: this.tokens.sign(row, String(userId), SESSION_SECONDS),
      refreshToken: secret,
      atDoor,
      expiresAt: new Date(Date.now() + SESSION_SECONDS * 1000).toISOString(),
    };
  }

  /**
   * A token is spent when its successor is used: only that proves that the answer has arrived. Until then a device that
   * missed it may ask again, however much later.
   */
  renew(refreshToken: unknown) {
    const session = this.find(refreshToken);
    const { userId, signIn, renewed, atDoor, businessId } = this.require(session).more;
    if (renewed) this.tokens.close(renewed);
    if (signIn) this.tokens.prolong(signIn, REST_MS);
    return this.open(userId, { signIn, renewed: session.id, atDoor, businessId });
  }

  /**
   * Somebody leaves a till, which stays with its business whatever becomes of her: her session ends, and the device gets
   * one that is good for letting the next person in, and for nothing else.
   */
  leave(refreshToken: unknown, named: number | null = null) {
    const { id, more } = this.find(refreshToken);
    for (const ended of [id, more.renewed]) if (ended) this.tokens.close(ended);
    const works = this.records.list('business-users', null, { userId: more.userId, status: 'active' });
    const place = works.find(one => one.businessId === named) ?? (works.length === 1 ? works[0] : null);
    return this.open(more.userId, { atDoor: true, businessId: place?.businessId });
  }

  /** Somebody was sent away: whatever she has opened is closed. Tills that wait for the next person go on waiting. */
  end(userId: number) {
    const user = this.records.get('users', userId);
    if (user) this.tokens.endAll(identityOf(user));
  }

  private find(refreshToken: unknown): Opened {
    const session = this.tokens.find('session', refreshToken);
    if (!session) throw refuse();
    return session;
  }

  /** Whoever has signed out may still leave the till behind her, and do no more. */
  private require(session: Opened | null | undefined): Opened {
    if (!session || (session.more.signIn && !this.tokens.stands(session.more.signIn))) throw refuse();
    return session;
  }

  /** For a page outside, which shows it once to prove on whose behalf it was opened. */
  introduce(user: Row, businessId: number | null, origin: string | null) {
    const { secret } =
      origin === CERTIFICATE
        ? this.openUpload(user, businessId)
        : this.tokens.open('introduction', identityOf(user), INTRODUCTION_MS, { userId: user.id, origin });
    return { token: secret, userId: user.id, businessId };
  }

  /** It stands on a screen for everybody to see: it takes one certificate, and the next one ends it. */
  private openUpload(user: Row, businessId: number | null) {
    this.tokens.closeAll('certificate', identityOf(user));
    return this.tokens.open('certificate', identityOf(user), CERTIFICATE_MS, { userId: user.id, businessId });
  }

  /** Who sends a certificate with this key, and for which shop; null once it was used or has run out. */
  findUpload(key: unknown): { caller: Caller; businessId: number } | null {
    const opened = this.tokens.find('certificate', key);
    const user = opened && this.records.get('users', opened.more.userId);
    return user ? { caller: this.callerOf(user), businessId: Number(opened.more.businessId) } : null;
  }

  endUpload(key: unknown) {
    this.tokens.spend('certificate', key);
  }

  /** The person who has shown such an introduction on one of her devices, to sign in on another one. It serves once. */
  recognise(introduction: unknown): Row {
    const shown = this.tokens.find('introduction', introduction);
    const user = shown?.more.origin === SIGN_IN ? this.records.get('users', shown.more.userId) : null;
    if (!user) throw new Refusal(404, 'auth/unknown_code', 'This code was used or has run out');
    this.tokens.close(shown!.id);
    return user;
  }

  /**
   * A page outside draws one floor plan for somebody, and may do nothing else in her name: it gives the introduction for a
   * key to that.
   */
  openDrawing(introduction: unknown, planId: number): string {
    const shown = this.tokens.spend('introduction', introduction);
    if (shown?.more.origin !== DRAWING) throw refuse();
    return this.tokens.open('drawing', shown.owner, DRAWING_MS, { userId: shown.more.userId, planId }).secret;
  }

  /** Who draws with this key, and which plan. It lasts for as long as she goes on. */
  findDrawing(key: unknown): { caller: Caller; planId: number } {
    const opened = this.tokens.find('drawing', key);
    const user = opened && this.records.get('users', opened.more.userId);
    if (!user) throw refuse();
    this.tokens.prolong(opened.id, DRAWING_MS);
    return { caller: this.callerOf(user), planId: opened.more.planId };
  }

  private callerOf = (user: Row): Caller => ({
    user,
    memberships: this.records.list('business-users', null, { userId: user.id }),
  });

  /** Who has sent this token; refuses one that is unknown, has expired or was ended. */
  authenticate(token: string | undefined): Caller {
    const { userId, businessId, atDoor } = this.require(this.tokens.verify('session', token)?.opened).more;
    const user = this.records.get('users', userId);
    if (!user) throw refuse();
    const memberships = businessId
      ? [{ id: 0, userId: user.id, businessId, role: 'professional', status: 'active' }]
      : this.records.list('business-users', null, { userId: user.id });
    return { user, memberships, atDoor: atDoor === true };
  }
}
