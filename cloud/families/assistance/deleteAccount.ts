import { randomBytes } from 'node:crypto';
import { former } from '@/foundation/texts/former';
import { textsOf } from '@/foundation/texts/Localization';
import { UserStatus } from '@/models/accounts/User';
import { BusinessUserRole, BusinessUserStatus } from '@/models/team/BusinessUser';
import { Refusal } from '../../http';
import { isSameEmail } from '../../identity/addresses';
import { type Call, MANAGING } from '../../rest/call';
import { announce } from '../../rest/feed';
import { inLanguageOf } from '../../rest/language';
import type { OwnerPath, Row } from '../../rest/records';
import { isBeingSetUp } from '../business/openBusiness';
import { owedBy } from '../collections/credit';
import { callOffOpen } from '../orders/closing';
import { leaveOrganizations } from '../orvane/remove';
import { endMembership } from '../subscriptions/enrolment';
import { leaveTeam } from '../team';
import { tellOfMembership } from '../team/notices';

const texts = textsOf(former);

const { ADMINISTRATOR } = BusinessUserRole;

/** What is hers alone where the rest of her own account are the books of whoever works without a business. */
const PRIVATE = [
  ...['payment-methods', 'addresses', 'vehicles', 'bank-account', 'messages', 'message-settings', 'search-recents'],
  ...['verification-codes', 'onboardings', 'device-profiles', 'connected-calendars', 'calendar-events'],
];
const BOOKS = ['orders', 'transactions', 'invoices', 'expenses'];

/** Nobody can sell there any more: no customer waits or is charged, and no page promises that somebody is there. */
function close(call: Call, owner: OwnerPath) {
  const { records } = call;
  callOffOpen({ ...call, owner });
  for (const member of records.list('subscribers', owner)) endMembership(records, owner, member);
  for (const collection of ['web-presences', 'web-presence-buttons', 'former-web-names'])
    for (const { id } of records.list(collection, owner)) records.remove(id);
}

interface Place {
  member: Row;
  owner: OwnerPath;
  /** Who works there besides her. */
  others: Row[];
}

const isAdministrator = ({ role }: Row) => role === ADMINISTRATOR;

function findPlaces({ records, caller }: Call): Place[] {
  return caller.memberships.map(member => {
    const owner = `businesses/${member.businessId}` as const;
    const team = records.list('business-users', owner, { status: BusinessUserStatus.ACTIVE });
    return { member, owner, others: team.filter(({ userId }) => userId !== caller.user.id) };
  });
}

/** A business in which others work never stands without somebody who manages it. */
function requireSuccessors({ records }: Call, places: Place[]) {
  const stuck = places.find(
    ({ member, others }) =>
      member.status === BusinessUserStatus.ACTIVE &&
      others.length > 0 &&
      !others.some(({ role }) => MANAGING.includes(role)),
  );
  if (!stuck) return;
  const { name } = records.get('businesses', stuck.member.businessId)!;
  throw new Refusal(409, 'account/only_manager', `Somebody else has to manage ${name} first`, { name });
}

function leave(call: Call, { member, owner, others }: Place) {
  const { records } = call;
  const isActive = member.status === BusinessUserStatus.ACTIVE;
  if (isActive && !others.length) {
    if (isBeingSetUp(records, owner)) return records.removeAccount(owner);
    close(call, owner);
  }
  // Only an administrator can make another: the manager who has been there longest becomes one.
  const heir = others.some(isAdministrator) ? null : others.find(({ role }) => MANAGING.includes(role));
  if (isActive && heir && isAdministrator(member))
    tellOfMembership({ ...call, owner }, heir, records.update(heir, { role: ADMINISTRATOR }));
  leaveTeam({ ...call, owner }, member);
}

/** Shops keep their customer for as long as she owes them something; her account leads to none of them any more. */
function leaveShops(call: Call, name: string) {
  const { records, caller } = call;
  for (const member of records.list('subscribers', null, { userId: caller.user.id }))
    endMembership(records, records.ownerOf(member.id)!, member);
  for (const customer of records.list('customers', null, { referenceUserId: caller.user.id })) {
    const owner = records.ownerOf(customer.id)!;
    const isFree = owedBy(records, owner, customer.id) <= 0;
    const unknown = {
      fullName: name,
      email: null,
      phoneNumber: null,
      dateOfBirth: null,
      resourceUrl: null,
      notes: null,
    };
    const changed = records.update(customer, { referenceUserId: null, ...(isFree && unknown) });
    announce({ ...call, owner }, 'customer', 'updated', changed);
  }
}

/** Her books stay, if she has sold anything by herself; all else of her own account goes. */
function clearOwn(call: Call, user: Row) {
  const { records, files } = call;
  const own = `users/${user.id}` as const;
  for (const { resourceUrl } of [user, user.userBrand ?? {}])
    for (const { id } of resourceUrl ? records.list('resources', null, { url: resourceUrl }) : []) files.remove(id);
  close(call, own);
  if (!BOOKS.some(collection => records.count(collection, own))) return records.removeAccount(own);
  for (const collection of PRIVATE) for (const { id } of records.list(collection, own)) records.remove(id);
  records.remove(user.id);
}

/**
 * Takes away what tells who she is and all by which she comes in. What she has sold, earned and bought stays where it was,
 * under a name that is nobody's.
 */
export function deleteAccount(call: Call) {
  const { records, identity, sessions, caller, body } = call;
  const user = records.get('users', caller.user.id)!;
  const email = identity.emailOf(user.firebaseId) ?? user.email;
  if (!email || !isSameEmail(email, body.email))
    throw new Refusal(400, 'account/email', 'This is not the e-mail of this account');
  const places = findPlaces(call);
  requireSuccessors(call, places);
  const name = inLanguageOf(call, () => texts.former_account);
  for (const place of places) leave(call, place);
  leaveShops(call, name);
  leaveOrganizations(records, user);
  records.forgetInChats(user.firebaseId, name);
  sessions.end(user.id);
  identity.deleteAccount(user.firebaseId);
  clearOwn(call, user);
  records.place('users', 'system', user.id, {
    ...{ id: user.id, firstName: name, lastName: null, email: null, emailVerified: false, phoneVerified: false },
    ...{ firebaseId: null, code: randomBytes(6).toString('hex'), type: user.type, role: 'client', state: 'normal' },
    ...{ status: UserStatus.INACTIVE, createdAt: user.createdAt, userDetail: {} },
  });
  return { action: 'deleted' };
}
