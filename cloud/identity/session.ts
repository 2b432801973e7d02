/*
 * Signs people in and decides who may act as whom. AUTHORIZE and TOKEN_REFRESH end in open, which
 * starts a session; the PIN rules and IMPERSONATE give out a custom token instead and open no
 * session themselves. authenticate turns a session token back into a caller with her memberships,
 * on which the other rules base their decisions. A PIN works only on a device that was made known
 * before, which takes a call of DEVICE_PROFILE_PREFERENCES from a member's session.
 */
import { createHash, randomBytes } from 'node:crypto';
import type { UrlKey } from '@/api/urls/ConnectionUrl';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../http';
import { type Call, type Caller, forbidden, membership, missing, type Rules } from '../rest/call';
import type { Records, Row } from '../rest/records';
import type { Identity } from './Identities';
import type { Pins } from './pins';
import type { Tokens } from './tokens';

const SESSION_SECONDS = 60 * 60;
const EXTERNAL_TOKEN_SECONDS = 5 * 60;
/**
 * Counted from the first use of a refresh token, not from the latest.
 */
const REFRESH_GRACE_MS = 60_000;

/** What may be called before anybody is signed in. */
export const openKeys: readonly UrlKey[] = [
  'AUTHORIZE',
  'SERIAL_LOGIN',
  'TOKEN_REFRESH',
  'ACCESS_PIN',
  'OPERATION_PIN_LOGIN',
  'DEVICE_PROFILE_REGISTER',
  'SYSTEM_TERMINAL_USAGE',
  'USER_PASSWORD_RECOVERY',
  'ORDER_QUICK_LOOK',
];

/** What devices tell about themselves, before anybody has signed in. */
const DEVICE_FIELDS = ['identifier', 'os', 'appVersion', 'appBuild', 'serialNumber', 'focus', 'brand', 'model'];

/**
 * Copies only the listed fields, cut to 100 characters, so a body cannot slip in others such as
 * userId or preferences. Empty values are left out.
 */
function deviceProfile(body: Record<string, unknown>) {
  const identifier = String(body.identifier ?? '').slice(0, 100);
  if (!identifier) throw new Refusal(400, 'device/identifier_missing', 'A device needs an identifier');
  const told = DEVICE_FIELDS.filter(field => body[field]).map(field => [field, String(body[field]).slice(0, 100)]);
  return { ...Object.fromEntries(told), identifier, lastAccess: new Date().toISOString() };
}

const digest = (token: string) => createHash('sha256').update(token).digest('hex');
/**
 * The same answer for an unknown device, a wrong PIN and a member who is not active, so that it
 * does not tell which of them it was.
 */
const unknownPin = () => new Refusal(403, ErrorReferences.AUTH_UNAUTHORIZED, 'This PIN is not known here');
/**
 * Without the header this is an empty string, which the callers treat as no device.
 */
const deviceOf = ({ exchange }: Call) => String(exchange.headers['x-tandrel-device-id'] ?? '');

/**
 * One business in which the other person works: the caller's role there, undefined if she has
 * none, and the other's.
 */
interface Roles {
  own: string | undefined;
  theirs: string;
}

export function createSessions(records: Records, identity: Identity, tokens: Tokens, pins: Pins) {
  // The refresh token leaves here in plain form once; the record keeps its digest, so a later
  // lookup has to hash what it is given.
  function open(userId: number) {
    const refreshToken = randomBytes(32).toString('base64url');
    records.insert('sessions', 'system', { digest: digest(refreshToken), userId });
    return {
      token: tokens.sign('session', String(userId), SESSION_SECONDS),
      refreshToken,
      expiresAt: new Date(Date.now() + SESSION_SECONDS * 1000).toISOString(),
    };
  }

  /** The person behind an identity; the first sign-in of a new one makes her record. */
  function personOf(token: unknown, language: unknown): Row {
    const { uid, email } = identity.verifyIdToken(String(token));
    const [known] = records.list('users', 'system', { firebaseId: uid });
    return (
      known ??
      records.insert('users', 'system', {
        firebaseId: uid,
        email,
        code: randomBytes(6).toString('hex'),
        type: 'consumer',
        role: 'client',
        status: 'active',
        state: 'normal',
        userDetail: { language },
        createdAt: new Date().toISOString(),
      })
    );
  }

  // User and memberships are read anew at each call, so a changed role counts at once, even with
  // an older token. A token whose user is gone is refused like an expired one.
  function authenticate(token: string | undefined): Caller {
    const claims = tokens.verify('session', token);
    const user = claims && records.get('users', Number(claims.sub));
    if (!user) throw new Refusal(401, ErrorReferences.AUTH_EXPIRE, 'Sign in again');
    return { user, memberships: records.list('business-users', null, { userId: user.id }) };
  }

  /** The member of a business by PIN, only on a device that the team has used. */
  async function memberByPin(call: Call, businessId: number, pin: unknown): Promise<Row> {
    const device = deviceOf(call);
    const owner = `businesses/${businessId}` as const;
    // On an unknown device the PIN is not even looked up, so the answer cannot depend on whether
    // it was right.
    const isKnown = device && records.list('known-devices', owner, { device }).length > 0;
    const userId = isKnown ? await pins.find(owner, device, pin) : null;
    const [member] = userId ? records.list('business-users', owner, { userId, status: 'active' }) : [];
    if (!member) throw unknownPin();
    return records.get('users', member.userId)!;
  }

  /** Whoever signs in as somebody may do all that she may, in each of the businesses she works for. */
  const rolesOver = (caller: Caller, userId: number): Roles[] =>
    records
      .list('business-users', null, { userId, status: 'active' })
      .map(({ businessId, role }) => ({ own: membership(caller, businessId)?.role, theirs: role }));

  // Keeps one record for each identifier: a device that reports again updates its own.
  function keepDevice(profile: { identifier: string }) {
    const [known] = records.list('device-profiles', 'system', { identifier: profile.identifier });
    if (known) records.update(known, profile);
    else records.insert('device-profiles', 'system', profile);
  }

  const customToken = (user: Row) => ({ token: identity.createCustomToken(user.firebaseId) });

  const rules: Rules = {
    'POST AUTHORIZE': ({ body }) => open(personOf(body.token, body.language).id),

    /** Each refresh token serves once; when its answer was lost on the way, once more within a minute. */
    'POST TOKEN_REFRESH': ({ body }) => {
      const [session] = records.list('sessions', 'system', { digest: digest(String(body.token)) });
      // A token first used at 12:00:00 still serves at 12:00:59 and is refused at 12:01:01. One
      // that was never used has no usedAt and is not spent.
      const isSpent = session?.usedAt && session.usedAt < Date.now() - REFRESH_GRACE_MS;
      if (!session || isSpent) throw new Refusal(401, ErrorReferences.AUTH_UNAUTHORIZED, 'Sign in again');
      // Clears away this person's sessions whose minute is over. Their tokens were refused
      // already, so nobody loses anything by it.
      for (const old of records.list('sessions', 'system', { userId: session.userId }))
        if (old.usedAt && old.usedAt < Date.now() - REFRESH_GRACE_MS) records.remove(old.id);
      // Set at the first use only; setting it again would let a token live on by being repeated
      // within the minute.
      if (!session.usedAt) records.update(session, { usedAt: Date.now() });
      return open(session.userId);
    },

    'POST ACCESS_PIN': async call => {
      const { businessId, userId, pin } = call.body;
      const user = await memberByPin(call, Number(businessId), pin);
      // The PIN must belong to the person named in the request; a colleague's valid PIN gets the
      // same refusal as a wrong one.
      if (user.id !== Number(userId)) throw unknownPin();
      return customToken(user);
    },
    'POST OPERATION_PIN_LOGIN': async call =>
      customToken(await memberByPin(call, Number(call.body.businessId), call.body.pin)),

    /** Whoever reads the sticker on a terminal would be in. */
    'POST SERIAL_LOGIN': () => {
      throw new Refusal(403, ErrorReferences.AUTH_UNAUTHORIZED, 'A serial number alone signs nobody in');
    },

    /** An administrator may look through a member's eyes, nobody else. */
    'POST IMPERSONATE': ({ body, caller }) => {
      const target = records.get('users', Number(body.userId));
      if (!target) throw missing();
      const roles = rolesOver(caller, target.id);
      // The length is asked first because every is true for an empty list: without it, anybody
      // could impersonate a person with no active membership.
      if (!roles.length || !roles.every(({ own }) => own === 'administrator')) throw forbidden();
      return customToken(target);
    },

    'POST BUSINESS_USERS_PIN_CREATE': async ({ owner, body, caller }) => {
      const [member] = records.list('business-users', owner, { userId: Number(body.userId), status: 'active' });
      if (!member) throw missing();
      // Whoever sets a PIN can sign in with it: a manager must not become the administrator that way.
      const isAbove = ({ own, theirs }: Roles) =>
        own === 'administrator' || (own === 'manager' && theirs !== 'administrator');
      // Her own PIN needs no rank. For somebody else, isAbove must hold in each business where she
      // is active: a manager may set it for a professional here, but not if that professional is
      // an administrator elsewhere.
      if (caller.user.id !== member.userId && !rolesOver(caller, member.userId).every(isAbove)) throw forbidden();
      await pins.set(owner, member, body.pin);
      return { action: 'updated' };
    },

    'POST EXTERNAL_TOKEN_CREATE': ({ body, caller }) => {
      // Without a business the token is made out for none, and no membership is asked for.
      const businessId = body.businessId ? Number(body.businessId) : null;
      if (businessId && !membership(caller, businessId)) throw forbidden();
      const token = tokens.sign('external', String(caller.user.id), EXTERNAL_TOKEN_SECONDS, {
        businessId,
        origin: body.origin ?? null,
        once: randomBytes(12).toString('base64url'),
      });
      return { token, userId: caller.user.id, businessId };
    },

    'POST DEVICE_PROFILE_REGISTER': ({ body }) => {
      // This writes a profile but no known device, so registering before sign-in does not open the
      // way to PINs.
      keepDevice(deviceProfile(body));
    },

    /** The snapshot comes with a session, which makes the device known to the business it works for. */
    'POST DEVICE_PROFILE_PREFERENCES': call => {
      const { body, caller, exchange } = call;
      const profile = deviceProfile(body);
      const businessId = Number(exchange.headers['x-tandrel-business-id']);
      // For a business she does not belong to, owner is null: the profile is still kept, but the
      // device becomes known nowhere.
      const owner = membership(caller, businessId) ? (`businesses/${businessId}` as const) : null;
      keepDevice({ ...profile, preferences: body.preferences, userId: caller.user.id });
      const device = deviceOf(call);
      // memberByPin searches by the device from the header, while the device list below joins
      // profiles by identifier, so both are kept. The length check prevents a second record for
      // the same device.
      if (owner && device && !records.list('known-devices', owner, { device }).length)
        records.insert('known-devices', owner, { device, identifier: profile.identifier });
    },

    'GET DEVICE_BUSINESS_LIST': ({ owner }) => {
      const identifiers = new Set(records.list('known-devices', owner).map(one => one.identifier));
      const devices = records.list('device-profiles', 'system').filter(one => identifiers.has(one.identifier));
      // Preferences and the last user stay behind; colleagues see only what the device told about
      // itself.
      return { devices: devices.map(({ preferences, userId, ...device }) => device) };
    },
  };

  return { authenticate, rules };
}
