/*
 * Signs people in by identity token, refresh token or PIN, and keeps what the cloud knows of their
 * devices. The returned authenticate turns a session token into a caller, while rules holds the
 * handlers by method and key. AUTHORIZE and TOKEN_REFRESH end in a new session; PIN login and
 * impersonation end in a custom token of the identity service instead. A PIN counts only on a
 * device that DEVICE_PROFILE_PREFERENCES has recorded for that business, so a signed-in member has
 * to send that call first. Wrong PINs are counted in memory, shared by both PIN handlers.
 */
import { createHash, randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import type { UrlKey } from '@/api/urls';
import { ErrorReferences } from '@/foundation/ErrorReferences';
import { Refusal } from './http';
import type { Identity } from './identity';
import { type Call, type Caller, forbidden, manages, membership, missing, type Rules } from './rest/call';
import type { Records, Row } from './rest/records';
import type { Tokens } from './tokens';

const SESSION_SECONDS = 60 * 60;
const EXTERNAL_TOKEN_SECONDS = 5 * 60;
const PIN = /^\d{4,8}$/;
const PIN_TRIES = 5;
const PIN_PAUSE_MS = 60_000;

/** What may be called before anybody is signed in. */
export const openKeys: readonly UrlKey[] = [
  'AUTHORIZE',
  'TOKEN_REFRESH',
  'ACCESS_PIN',
  'OPERATION_PIN_LOGIN',
  'DEVICE_PROFILE_REGISTER',
  'SYSTEM_TERMINAL_USAGE',
];

/**
 * A plain hash is enough for 32 random bytes, and as it has no salt, the same token gives the same
 * digest, by which its session is looked up.
 */
const digest = (token: string) => createHash('sha256').update(token).digest('hex');
/**
 * Slow and salted, because 4 to 8 digits leave few values to try. With a salt in each row a PIN
 * cannot be looked up by its hash; rows have to be tried one after the other.
 */
const hashPin = (pin: string, salt: string) => scryptSync(pin, salt, 32).toString('hex');
const deviceOf = ({ exchange }: Call) => String(exchange.headers['x-tandrel-device-id'] ?? '');
/**
 * timingSafeEqual throws on unequal lengths; both sides are 64 hex characters as long as the
 * stored hash was made by hashPin.
 */
const isPin = (pin: string, { hash, salt }: Row) => timingSafeEqual(Buffer.from(hashPin(pin, salt)), Buffer.from(hash));

export function createSessions(records: Records, identity: Identity, tokens: Tokens) {
  /** Tries of wrong PINs by device and business; a restart forgives them. */
  const failures = new Map<string, { count: number; until: number }>();

  function open(userId: number) {
    // The refresh token itself leaves only in this answer; the record keeps its digest.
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
        type: 'consumer',
        role: 'client',
        status: 'active',
        state: 'normal',
        userDetail: { language },
        createdAt: new Date().toISOString(),
      })
    );
  }

  // The token carries just the user's id. Person and memberships are read again on each call, so a
  // token whose user is gone ends in the same 401 as a bad one.
  function authenticate(token: string | undefined): Caller {
    const claims = tokens.verify('session', token);
    const user = claims && records.get('users', Number(claims.sub));
    if (!user) throw new Refusal(401, ErrorReferences.AUTH_EXPIRE, 'Sign in again');
    return { user, memberships: records.list('business-users', null, { userId: user.id }) };
  }

  /** Finds the member of a business by PIN; only on a device that a member has used, and not too often. */
  function memberByPin(call: Call, businessId: number, pin: unknown, userId?: number): Row {
    const device = deviceOf(call);
    const key = `${businessId}/${device}`;
    const failed = failures.get(key);
    // An unknown device, a wrong PIN and an inactive member get the same answer, which does not
    // tell them apart.
    const refuse = () => new Refusal(403, ErrorReferences.AUTH_UNAUTHORIZED, 'This PIN is not known here');
    // Stands before the counting, so devices unknown to the business leave no entry in failures.
    if (!device || !records.list('known-devices', `businesses/${businessId}`, { device }).length) throw refuse();
    if (failed && failed.count >= PIN_TRIES && failed.until > Date.now())
      throw new Refusal(429, 'auth/too_many_tries', 'Too many wrong PINs: wait a minute');
    // Without a userId each PIN of the business is tried, at the cost of one scrypt run per row.
    // The first match is enough, since BUSINESS_USERS_PIN_CREATE refuses a PIN that another member
    // has.
    const found = records
      .list('pins', `businesses/${businessId}`, userId ? { userId } : {})
      .find(row => isPin(String(pin), row));
    const member = found && records.list('business-users', `businesses/${businessId}`, { userId: found.userId })[0];
    if (member?.status !== 'active') {
      // Each wrong try sets the pause to end 60 seconds from now, and the count goes on only while
      // the former pause still runs. Five wrong PINs, each within a minute of the last, bring
      // count to 5, and the next call gets a 429, even with the right PIN. That refusal does not
      // lengthen the pause; once it is over, a wrong PIN counts as 1 again.
      const count = failed && failed.until > Date.now() ? failed.count + 1 : 1;
      failures.set(key, { count, until: Date.now() + PIN_PAUSE_MS });
      throw refuse();
    }
    failures.delete(key);
    return records.get('users', member.userId)!;
  }

  const customToken = (user: Row) => ({ token: identity.createCustomToken(user.firebaseId) });

  const rules: Rules = {
    'POST AUTHORIZE': ({ body }) => open(personOf(body.token, body.language).id),

    'POST TOKEN_REFRESH': ({ body }) => {
      const [session] = records.list('sessions', 'system', { digest: digest(String(body.token)) });
      if (!session) throw new Refusal(401, ErrorReferences.AUTH_UNAUTHORIZED, 'Sign in again');
      // Removing the old session and opening the new one belong together: a refresh token serves
      // once, and its successor comes in the same step.
      return records.atomically(() => {
        records.remove(session.id);
        return open(session.userId);
      });
    },

    'POST ACCESS_PIN': call => {
      const { businessId, userId, pin } = call.body;
      return customToken(memberByPin(call, Number(businessId), pin, Number(userId)));
    },
    'POST OPERATION_PIN_LOGIN': call => customToken(memberByPin(call, Number(call.body.businessId), call.body.pin)),

    /** An administrator may look through a member's eyes, nobody else. */
    'POST IMPERSONATE': ({ body, caller }) => {
      const target = records.get('users', Number(body.userId));
      if (!target) throw missing();
      // The caller has to be administrator of a business the target belongs to; holding that role
      // elsewhere does not count.
      const shared = records
        .list('business-users', null, { userId: target.id })
        .some(({ businessId }) => membership(caller, businessId)?.role === 'administrator');
      if (!shared) throw forbidden();
      return customToken(target);
    },

    'POST BUSINESS_USERS_PIN_CREATE': ({ owner, body, caller }) => {
      // The owner is a path: "businesses/12" gives 12.
      const businessId = Number(owner.split('/')[1]);
      const userId = Number(body.userId);
      // Members may set their own PIN; for somebody else's the caller has to manage the business.
      if (caller.user.id !== userId && !manages(caller, businessId)) throw forbidden();
      if (!PIN.test(String(body.pin))) throw new Refusal(400, 'pin/invalid', 'A PIN has 4 to 8 digits');
      const [member] = records.list('business-users', owner, { userId });
      if (!member) throw missing();
      return records.atomically(() => {
        const pins = records.list('pins', owner);
        // The member's own row is left out, so choosing the same PIN again is no conflict.
        if (pins.some(one => one.userId !== userId && isPin(String(body.pin), one)))
          throw new Refusal(409, 'pin/taken', 'Choose another PIN');
        // Old rows go before the new one comes, which leaves one PIN per member.
        for (const old of pins.filter(one => one.userId === userId)) records.remove(old.id);
        const salt = randomBytes(16).toString('hex');
        records.insert('pins', owner, { userId, salt, hash: hashPin(String(body.pin), salt) });
        records.update(member, { hasOperationPin: true });
        return { action: 'updated' };
      });
    },

    'POST EXTERNAL_TOKEN_CREATE': ({ body, caller }) => {
      // Without a business the token is bound to the person alone, and no membership is asked for.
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
      const [known] = records.list('device-profiles', 'system', { identifier: String(body.identifier) });
      const profile = { ...body, lastAccess: new Date().toISOString() };
      if (known) records.update(known, profile);
      else records.insert('device-profiles', 'system', profile);
    },

    /** The snapshot comes with a session, which makes the device known to the business it works for. */
    'POST DEVICE_PROFILE_PREFERENCES': call => {
      const { body, caller, exchange } = call;
      const { preferences, ...profile } = body;
      const businessId = Number(exchange.headers['x-tandrel-business-id']);
      // Where the caller is no member of the business in the header, the profile is still saved,
      // but the device does not become known.
      const owner = membership(caller, businessId) ? (`businesses/${businessId}` as const) : null;
      const [known] = records.list('device-profiles', 'system', { identifier: String(body.identifier) });
      const change = { ...profile, preferences, userId: caller.user.id, lastAccess: new Date().toISOString() };
      if (known) records.update(known, change);
      else records.insert('device-profiles', 'system', change);
      const device = deviceOf(call);
      if (owner && device && !records.list('known-devices', owner, { device }).length)
        records.insert('known-devices', owner, { device, identifier: String(body.identifier) });
    },

    'GET DEVICE_BUSINESS_LIST': ({ owner }) => {
      // Known devices and profiles are joined by identifier, not by the device id from the header.
      const identifiers = new Set(records.list('known-devices', owner).map(one => one.identifier));
      const devices = records.list('device-profiles', 'system').filter(one => identifiers.has(one.identifier));
      return { devices: devices.map(({ preferences, userId, ...device }) => device) };
    },
  };

  return { authenticate, rules };
}
