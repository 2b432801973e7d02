import { randomBytes } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { UserRole } from '@/models/accounts/User';
import { BusinessUserRole } from '@/models/team/BusinessUser';
import { Refusal } from '../http';
import type { Person } from '../identity/Identities';
import type { PinUse } from '../identity/pins';
import { type Call, type Caller, forbidden, membership, missing } from '../rest/call';
import type { Family } from '../rest/family';
import type { Records, Row } from '../rest/records';
import { shown } from '../rest/shown';
import { type Answer, atDoor, byAnybody, byCustomerToo, byStaff } from '../rest/who';
import { askNewcomer } from './accounts';
import { deviceOf, noteSignIn } from './deviceProfile';

const { PROFESSIONAL } = BusinessUserRole;

const openedSession = shown('token refreshToken expiresAt atDoor');
const customToken = shown('token');

const unknownPin = () => new Refusal(403, ErrorReferences.AUTH_UNAUTHORIZED, 'This PIN is not known here');

/** The person behind an identity; the first sign-in of a new one makes her record. */
function personOf({ records, body }: Call, { uid, email }: Person): Row {
  const [known] = records.list('users', 'system', { firebaseId: uid });
  if (known) return known;
  const user = records.insert('users', 'system', {
    firebaseId: uid,
    email,
    emailVerified: false,
    phoneVerified: false,
    code: randomBytes(6).toString('hex'),
    type: 'consumer',
    role: 'client',
    status: 'active',
    state: 'normal',
    userDetail: { language: body.language },
    createdAt: new Date().toISOString(),
  });
  askNewcomer(records, user.id);
  return user;
}

/** The member of a business by PIN, only on a device that the team has used. */
async function memberByPin(use: PinUse, call: Call): Promise<Row> {
  const { records, pins, body } = call;
  const device = deviceOf(call);
  const owner = `businesses/${Number(body.businessId)}` as const;
  const isKnown = device && records.list('known-devices', owner, { device }).length > 0;
  const userId = isKnown ? await pins.find(use, owner, device, body.pin) : null;
  const [member] = userId ? records.list('business-users', owner, { userId, status: 'active' }) : [];
  if (!member) throw unknownPin();
  return records.get('users', member.userId)!;
}

/**
 * Whoever sets a PIN can sign in with it: a manager must not become the administrator that way, and the passcode, which
 * many may know, makes nobody a manager.
 */
const setPin =
  (use: PinUse): Answer =>
  async ({ records, pins, owner, body, caller }) => {
    const [member] = records.list('business-users', owner, { userId: Number(body.userId), status: 'active' });
    if (!member) throw missing();
    const isAbove = ({ own, theirs }: Roles) =>
      own === 'administrator' || (own === 'manager' && theirs !== 'administrator');
    // Before a till stands anybody, whoever used it last.
    if (caller.atDoor) {
      if (!rolesOver(records, caller, member.userId).every(({ own, theirs }) => own && theirs === PROFESSIONAL))
        throw new Refusal(403, 'pin/manager', 'This PIN is set in the back office');
      await pins.checkPasscode(owner, 'door', body.passcode);
    } else if (caller.user.id !== member.userId && !rolesOver(records, caller, member.userId).every(isAbove))
      throw forbidden();
    await pins.set(use, owner, member, body.pin);
    return { action: 'updated' };
  };

const signInAs = ({ identity }: Call, user: Row) => ({ token: identity.createCustomToken(user.firebaseId) });

interface Roles {
  own: string | undefined;
  theirs: string;
}

/**
 * Whoever signs in as somebody may do all that she may, in each of the businesses she works for. Over whoever answers for
 * the platform itself no business has a say.
 */
const rolesOver = (records: Records, caller: Caller, userId: number): Roles[] => [
  ...(records.get('users', userId)?.role === UserRole.ADMIN ? [{ own: undefined, theirs: UserRole.ADMIN }] : []),
  ...records
    .list('business-users', null, { userId, status: 'active' })
    .map(({ businessId, role }) => ({ own: membership(caller, businessId)?.role, theirs: role })),
];

export const session: Family = {
  rules: {
    'POST AUTHORIZE': byAnybody(openedSession, call => {
      const person = call.identity.verifyIdToken(String(call.body.token));
      const { id } = personOf(call, person);
      noteSignIn(call, id);
      return call.sessions.open(id, person);
    }),
    'POST TOKEN_REFRESH': byAnybody(openedSession, ({ sessions, body }) => sessions.renew(body.token)),
    'POST SESSION_LEAVE': byAnybody(openedSession, ({ sessions, body, exchange }) =>
      sessions.leave(body.token, Number(exchange.headers['x-tandrel-business-id']) || null),
    ),

    /** Of one's own, or a colleague's. */
    'DELETE REQUEST_WITHDRAW': byStaff(({ requests, access, params, caller }) => {
      access.enter(`users/${caller.user.id}`);
      return requests.withdraw(params.key, caller);
    }),

    'POST ACCESS_PIN': byAnybody(customToken, async call => {
      const user = await memberByPin('till', call);
      if (user.id !== Number(call.body.userId)) throw unknownPin();
      return signInAs(call, user);
    }),
    'POST OPERATION_PIN_LOGIN': byAnybody(customToken, async call =>
      signInAs(call, await memberByPin('launcher', call)),
    ),

    'POST EXTERNAL_LOGIN': byAnybody(customToken, call => signInAs(call, call.sessions.recognise(call.body.token))),

    /** Whoever reads the sticker on a terminal would be in. */
    'POST SERIAL_LOGIN': byAnybody(customToken, () => {
      throw new Refusal(403, ErrorReferences.AUTH_UNAUTHORIZED, 'A serial number alone signs nobody in');
    }),

    /** An administrator may look through a member's eyes, nobody else. */
    'POST IMPERSONATE': byCustomerToo(customToken, call => {
      const { records, body, caller } = call;
      const target = records.get('users', Number(body.userId));
      if (!target) throw missing();
      const roles = rolesOver(records, caller, target.id);
      if (!roles.length || !roles.every(({ own }) => own === 'administrator')) throw forbidden();
      return signInAs(call, target);
    }),

    'POST EXTERNAL_TOKEN_CREATE': byCustomerToo(shown('token userId businessId'), ({ body, caller, sessions }) => {
      const businessId = body.businessId ? Number(body.businessId) : null;
      if (businessId && !membership(caller, businessId)) throw forbidden();
      return sessions.introduce(caller.user, businessId, body.origin ?? null);
    }),

    'POST BUSINESS_USERS_PIN_CREATE': atDoor(byStaff(setPin('till'))),
    'POST BUSINESS_USERS_OPERATION_PIN_CREATE': byStaff(setPin('launcher')),
  },
};
