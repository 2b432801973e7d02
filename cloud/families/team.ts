/*
 * Keeps who belongs to a business: how people are invited, ask, accept, are changed and leave, and
 * what others may read of them. A membership is a `business-users` row whose status decides what
 * is possible. Newcomers pass through `join` and changes through `changeMember`; both end in
 * `takeIn`, which gives new providers their services and tells open devices, while `shutOut` ends
 * the access of those who stop working here. The `team` family at the end ties each route to its
 * answer and to the callers it admits. Finer rights, such as those over an administrator, are
 * checked inside the answers.
 */
import { randomUUID } from 'node:crypto';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { UserRole, UserStatus } from '@/models/accounts/User';
import { BusinessRole } from '@/models/team/BusinessRole';
import { BusinessUser, BusinessUserRole, BusinessUserStatus } from '@/models/team/BusinessUser';
import { Commission } from '@/models/team/Commission';
import { Shift } from '@/models/team/Shift';
import { Refusal } from '../http';
import { personOfEmail, takePlaceOf } from '../identity/addresses';
import {
  colleague,
  fullNameOf,
  hasAgreed,
  memberView,
  personFields,
  publicPerson,
  servicePlacesOf,
} from '../identity/people';
import {
  type Call,
  forbidden,
  hasRight,
  membership,
  missing,
  ownRecord,
  requireManager,
  requireNamed,
} from '../rest/call';
import type { Family } from '../rest/family';
import { announce, forgetFeed } from '../rest/feed';
import { readAs } from '../rest/fields';
import { emailOf, forgetNotices, peopleOf } from '../rest/notices';
import type { OwnerPath, Records, Row } from '../rest/records';
import { listOf, type Resource } from '../rest/resources';
import { pick, shown } from '../rest/shown';
import { type Answer, atDoor, byCustomerToo, byManager, byStaff } from '../rest/who';
import { countryById } from './accounts/references';
import { admit, isBeingSetUp } from './business/openBusiness';
import { addServices } from './catalog/editing';
import { noteTeamOfDevices } from './displays/devices';
import { takesAppointments } from './orders/booking';
import { handWorkBack } from './orders/fulfillments';
import { tellOfInvitation, tellOfMembership, tellOfNewcomer } from './team/notices';
import { noteLeft } from './team/pastColleagues';
import { shiftRecords, shiftRules } from './team/shifts';
import { noteTeamChange } from './workstations/live';

const { ADMINISTRATOR, PROFESSIONAL } = BusinessUserRole;
const { ACTIVE, DECLINED, INACTIVE, INVITED, REQUESTED } = BusinessUserStatus;

/**
 * `businesses/7` gives 7. It makes sense only where the owner of the call is a business.
 */
const businessOf = ({ owner }: Call) => Number(owner.split('/')[1]);

/**
 * Gives memberships of any status unless `where` says otherwise, so lists for people must leave
 * out those who declined.
 */
const membersOf = ({ records, owner }: Call, where = {}) => records.list('business-users', owner, where);

/**
 * The id may come from an address as text, hence `Number`. Counts on one row for each person in a
 * business, which `join` keeps up by using a known row again.
 */
function memberOf(call: Call, userId: unknown): Row {
  const [member] = membersOf(call, { userId: Number(userId) });
  if (!member) throw missing();
  return member;
}

const isAdministrator = ({ caller }: Call, businessId: number) =>
  membership(caller, businessId)?.role === ADMINISTRATOR;

/** Managers keep the team, but only an administrator makes, changes or unmakes another. */
function requireRightOver(call: Call, member: Row | null, role: unknown) {
  requireManager(call);
  // No role at all is fine and means that it stays as it is.
  if (role && !(Object.values(BusinessUserRole) as unknown[]).includes(role))
    throw new Refusal(400, 'business_user/role', 'There is no such role');
  // Both the role she has and the one she would get count: a manager can neither demote an
  // administrator nor appoint one.
  const concernsAdministrator = member?.role === ADMINISTRATOR || role === ADMINISTRATOR;
  if (concernsAdministrator && !isAdministrator(call, businessOf(call))) throw forbidden();
}

/** Only she herself can agree to belong to the team: no invitation becomes a membership by decree. */
function requireConsent(member: Row, status: unknown) {
  // Before she has agreed, others can only set her to declined. Sending the present status again
  // passes, because devices send whole memberships: `invited` to `invited` is no change, `invited`
  // to `active` is forbidden.
  const open: unknown[] = hasAgreed(member) ? [ACTIVE, INACTIVE, DECLINED] : [DECLINED];
  if (status && status !== member.status && !open.includes(status)) throw forbidden();
}

/** A business without an administrator could not be changed by anybody. */
function requireOtherAdministrator(call: Call, member: Row) {
  // Only active administrators count as others; one who is invited could not yet act. For members
  // with another role the check passes whatever it finds.
  const others = membersOf(call, { role: ADMINISTRATOR, status: ACTIVE }).filter(one => one.id !== member.id);
  if (member.role === ADMINISTRATOR && !others.length)
    throw new Refusal(409, ErrorReferences.BUSINESS_USER_ADMINISTRATOR, 'The business needs its administrator');
}

// Members -----------------------------------------------------------------------------------------------------------

/** Those who have left or declined stay on record, and out of the lists. */
const listMembers =
  (isWanted: (member: Row) => boolean = () => true): Answer =>
  call => ({
    businessUsers: membersOf(call)
      .filter(member => member.status !== DECLINED && isWanted(member))
      .map(member => memberView(call, member)),
  });

/** Whoever stands before a till reads no more of the team than she needs to find herself. */
const atTheDoor = shown('id userId businessId role status seller hasPin', {
  user: shown('id firstName lastName resourceUrl'),
});

/**
 * Adds whether each has a PIN for the till, which the other lists leave out. At the door the
 * answer is cut down last, from the same full view that colleagues get.
 */
const listColleagues: Answer = call => {
  const { pins, owner, caller } = call;
  const members = membersOf(call)
    .filter(member => member.status !== DECLINED)
    .map(member => ({ ...memberView(call, member), hasPin: pins.has('till', owner, member.userId) }));
  return { businessUsers: caller.atDoor ? pick(atTheDoor, members) : members };
};

/**
 * The fields of a membership that a request can touch. `changeMember` copies these and ignores the
 * rest of the body; `changeMemberOrOneself` compares the same ones, so a new field here falls
 * under both rules.
 */
const MEMBER_FIELDS = [
  'role',
  'provider',
  'seller',
  'tip',
  'commission',
  'depositDuty',
  'businessPercent',
  'status',
  'customRoleId',
  'shiftId',
];

/** Whoever has a calendar or the team open sees at once who works here, and who would like to. */
function tellColleagues(call: Call, { id, businessId }: Row) {
  // The owner is taken from the membership, since the caller may stand outside the business, as
  // when she accepts an invitation. Only the id is sent along.
  announce({ ...call, owner: `businesses/${businessId}` }, 'business-user', 'updated', { id });
}

const isServing = (member: Row | null) => member?.status === ACTIVE && member.provider === true;

/** Somebody's place here is new, or has changed. */
function takeIn(call: Call, before: Row | null, member: Row) {
  // Services are added when somebody starts to serve, not at each save. An invited provider gets
  // them on accepting, and a member when `provider` is switched on.
  if (isServing(member) && !isServing(before)) addServices(call, `businesses/${member.businessId}`, member.userId);
  tellColleagues(call, member);
}

/** Whoever works here no more keeps nothing of it open. */
function shutOut(call: Call, { userId, businessId }: Row) {
  // Whoever leaves by herself stays signed in, as the request that she is making runs in her own
  // session. For others the sessions end.
  if (userId !== call.caller.user.id) call.sessions.end(userId);
  forgetFeed(call.records, userId);
  forgetNotices(call.records, businessId, userId);
}

/**
 * Checks everything first and writes afterwards, so a refused change leaves the membership as it
 * was. The row from before is kept beside the new one, because messages and services depend on
 * what differs.
 */
const changeMember: Answer = call => {
  const { body, records } = call;
  const member = memberOf(call, body.userId);
  requireRightOver(call, member, body.role);
  requireConsent(member, body.status);
  // Zero and 100 are both allowed. A missing share passes, since comparing `undefined` gives
  // false.
  if (body.businessPercent < 0 || body.businessPercent > 100)
    throw new Refusal(400, 'business_user/share_wrong', 'Nobody can keep more than all of it, or less than nothing');
  if (body.customRoleId) ownRecord(call, 'roles', body.customRoleId);
  // The present shift goes along, so that a membership whose shift was deleted meanwhile can still
  // be saved with it.
  requireNamed(call, 'shifts', body.shiftId, member.shiftId);
  // What the body leaves out does not take the office away: a missing role is read from the row, a
  // missing status as active. For a member who never was administrator this is false too, but
  // `requireOtherAdministrator` then lets her pass.
  const isStillAdministrator = (body.role ?? member.role) === ADMINISTRATOR && (body.status ?? ACTIVE) === ACTIVE;
  if (!isStillAdministrator) requireOtherAdministrator(call, member);
  // `undefined` means not sent and keeps the old value. Null is written: `shiftId: null` takes her
  // off her shift.
  const change = Object.fromEntries(
    MEMBER_FIELDS.filter(field => body[field] !== undefined).map(field => [field, body[field]]),
  );
  // Until today she was not expected.
  if (body.shiftId && body.shiftId !== member.shiftId) change.shiftSince = new Date().toISOString();
  const { role, status } = member;
  // Only the step out of active work shuts her out. From `requested` to `declined` there is no
  // access to end, and a missing status counts as no step.
  if (status === ACTIVE && (body.status ?? ACTIVE) !== ACTIVE) {
    shutOut(call, member);
    noteLeft(records, call.owner, member);
  }
  // Role and status are set once more because `change` may carry a null for them, which would wipe
  // them out. Here null, like a missing value, keeps what was there.
  const changed = records.update(member, { ...change, role: body.role ?? role, status: body.status ?? status });
  tellOfMembership(call, member, changed);
  // Compares both rows: a member made active again who is a provider gets her services as a
  // newcomer would.
  takeIn(call, member, changed);
  return memberView(call, changed);
};

/** Without rights over the team, people say of themselves what they do, and nothing else. */
const changeMemberOrOneself: Answer = call => {
  // With rights over the team this is `changeMember` and nothing else. Without them she must be
  // the member herself, and whatever she sends apart from `seller` and `provider` must match what
  // is on record.
  const { records, caller, owner, body } = call;
  if (hasRight(records, caller, owner)) return changeMember(call);
  const member = memberOf(call, body.userId);
  if (member.userId !== caller.user.id) throw forbidden();
  const { seller, provider, ...others } = readAs(BusinessUser, body);
  // Devices send the whole membership.
  const isSame = (field: string) => (others[field] ?? false) === (member[field] ?? false);
  // `seller` and `provider` were taken out of `others` and so count as not sent. Missing, null and
  // false are taken as equal: a device that sends `tip: false` for a row without `tip` changes
  // nothing.
  if (!MEMBER_FIELDS.every(field => others[field] === undefined || isSame(field))) throw forbidden();
  const changed = records.update(member, { seller: seller ?? member.seller, provider: provider ?? member.provider });
  takeIn(call, member, changed);
  return memberView(call, changed);
};

/** Says whether somebody works here, and leaves her the role that she has. */
const decide: Answer = call => changeMember({ ...call, body: { ...call.body, role: undefined } });

/**
 * The one way in for created, invited and asking people. Somebody who declined or is inactive gets
 * her old row back with the new role and status, which keeps its id; one who is active, invited or
 * waiting is refused.
 */
function join(call: Call, userId: number, member: object): Row {
  const { records, owner } = call;
  const [known] = records.list('business-users', owner, { userId });
  if (known && ![DECLINED, INACTIVE].includes(known.status))
    throw new Refusal(409, 'business_user/exists', 'This person belongs to the team already');
  const joined = known ? records.update(known, member) : admit(records, owner, userId, member);
  if (joined.status === INVITED) tellOfInvitation(call, joined);
  // Passes null even for a row that was known, so one who comes back active as a provider gets
  // services again.
  takeIn(call, null, joined);
  return joined;
}

/** A person who has an account is invited; a new one gets an account that her PIN opens. */
const createMember: Answer = call => {
  const { records, body } = call;
  // There is no member yet, so only the wanted role counts: a manager cannot create an
  // administrator.
  requireRightOver(call, null, body.role);
  const { firstName, lastName, email, role, provider, customRoleId, phoneNumber } = body;
  if (!firstName || !role) throw new Refusal(400, 'business_user/incomplete', 'A member needs a name and a role');
  if (customRoleId) ownRecord(call, 'roles', customRoleId);
  // Looks at the plain address of each member's account. `personOfEmail` below counts only proven
  // addresses, and without this check a colleague with an unproven one would get a second account.
  if (email && membersOf(call).some(({ userId }) => records.get('users', userId)?.email === email))
    throw new Refusal(409, 'business_user/exists', 'This person belongs to the team already');
  const known = personOfEmail(records, email);
  const country = countryById(phoneNumber?.countryId);
  // The new account starts with an unproven address, so `personOfEmail` will not find it by that
  // address until this changes. It gets an identity of its own from a random UUID without hyphens.
  const user =
    known ??
    records.insert('users', 'system', {
      firstName,
      lastName,
      email,
      emailVerified: false,
      firebaseId: randomUUID().replaceAll('-', ''),
      code: randomUUID().slice(0, 8),
      type: 'professional',
      role: 'client',
      status: 'active',
      state: 'normal',
      userDetail: { language: null, phoneNumber: { country, digits: phoneNumber?.digits } },
      createdAt: new Date().toISOString(),
    });
  // An existing person must agree first and is only invited. A new account has nobody to ask, so
  // its membership starts as active.
  return memberView(call, join(call, user.id, { role, provider, customRoleId, status: known ? INVITED : ACTIVE }));
};

/**
 * Takes nothing but the person from the body. The invitation is for a professional; any other role
 * has to go through `changeMember` and its checks.
 */
const invite: Answer = call => {
  const { records, body } = call;
  const user = records.get('users', Number(body.userId));
  if (!user) throw missing();
  return memberView(call, join(call, user.id, { role: PROFESSIONAL, status: INVITED }));
};

/**
 * The caller does not belong to the business, so the owner comes from the body and is put in place
 * of her own when she joins.
 */
const requestToJoin: Answer = call => {
  const { records, body, caller } = call;
  const business = records.get('businesses', Number(body.businessId));
  // A business that is still being set up answers as if it did not exist.
  if (!business || isBeingSetUp(records, `businesses/${business.id}`)) throw missing();
  const [asked] = records.list('business-users', `businesses/${business.id}`, { userId: caller.user.id });
  // Asking again gives back the same row instead of the conflict that `join` would raise. Whoever
  // was invited meanwhile sees the invitation and can accept it.
  if (asked && [REQUESTED, INVITED].includes(asked.status)) return memberView(call, asked);
  const request = { role: PROFESSIONAL, status: REQUESTED };
  const member = join({ ...call, owner: `businesses/${business.id}` }, caller.user.id, request);
  tellOfNewcomer(call, member, 'join_request');
  return memberView(call, member);
};

/** Only whom the business has invited may accept, and nobody accepts for somebody else. A request can be withdrawn. */
const answerInvitation: Answer = call => {
  const { records, body, caller } = call;
  // Anything other than `active` counts as a no.
  const status = body.status === ACTIVE ? ACTIVE : DECLINED;
  const open = status === ACTIVE ? [INVITED] : [INVITED, REQUESTED];
  // Searches only the caller's own memberships, so an answer for somebody else finds nothing. An
  // active member finds nothing either: leaving goes through `removeMember`.
  const member = caller.memberships.find(
    one => one.businessId === Number(body.businessId) && open.includes(one.status),
  );
  if (!member) throw missing();
  // A membership that was kept in place of another user is handed over by `takePlaceOf`, which may
  // come back empty. The team is not told of a newcomer then, as it is after a plain yes.
  const isOther = status === ACTIVE && member.inPlaceOfUserId;
  const joined = isOther ? takePlaceOf(call, member) : records.update(member, { status });
  if (!joined) throw missing();
  takeIn(call, member, joined);
  if (status === ACTIVE && !isOther) tellOfNewcomer(call, joined, 'joined');
  return memberView(call, joined);
};

const removeMember = (call: Call, userId: unknown) => {
  const member = memberOf(call, userId);
  // Nobody needs rights over the team to leave it. The rule about the last administrator holds in
  // both cases.
  if (call.caller.user.id !== member.userId) requireRightOver(call, member, null);
  requireOtherAdministrator(call, member);
  leaveTeam(call, member);
};

/** She works here no more; what she has done stays. */
export function leaveTeam(call: Call, member: Row) {
  // Checks no rights and not whether an administrator remains: callers do that first. `call.owner`
  // must be the business, since PINs, assignments and open work are looked up under it.
  const { records, owner, pins } = call;
  shutOut(call, member);
  pins.forget(owner, member.userId);
  // Without these rows she no longer counts as performing any item here.
  for (const own of records.list('item-assignations', owner, { userId: member.userId })) records.remove(own.id);
  // The row is deleted, unlike with a change to inactive, so a later `join` starts afresh. The
  // steps below work with the copy in `member`.
  records.remove(member.id);
  noteLeft(records, owner, member);
  handWorkBack(records, owner, member.userId);
  tellOfMembership(call, member, null);
  tellColleagues(call, member);
  noteTeamChange(records, owner);
  noteTeamOfDevices(call);
}

/** What somebody reads of her membership before she works there. */
const ownMembership = shown('id userId businessId role status', { user: personFields });

// Professionals -----------------------------------------------------------------------------------------------------

/** The members who perform services: all of these items, when some are named. */
const listProfessionals: Answer = call => {
  const { records, owner, query } = call;
  // `3,5` gives 3 and 5. Empty pieces go first, because `Number('')` is 0 and nobody could be
  // found who performs item 0.
  const itemIds = (query.get('itemIds') ?? '').split(',').filter(Boolean).map(Number);
  const performs = ({ userId }: Row) => {
    // She needs an assignment for each item asked for: with 3 and 5 wanted, having 3 alone is not
    // enough.
    const own = new Set(records.list('item-assignations', owner, { userId }).map(one => one.itemId));
    return itemIds.every(id => own.has(id));
  };
  // When no items are named, each active provider is listed, even one without assignments.
  const members = membersOf(call, { status: ACTIVE }).filter(one => one.provider && (!itemIds.length || performs(one)));
  return {
    users: members.map(member => ({
      ...publicPerson(records.get('users', member.userId)),
      entityMeta: servicePlacesOf(records, member.userId, owner),
      businessUsers: [pick(ownMembership, member)],
    })),
  };
};

/** Those whom customers can book. */
const listBookable: Answer = call =>
  takesAppointments(call.records, call.owner) ? listProfessionals(call) : { users: [] };

/** Has not deleted her account. */
const isHere = ({ status }: Row) => status !== UserStatus.INACTIVE;

/**
 * People by name or e-mail: only as much of each as everybody may see. An address counts once it is proven, or whoever
 * gives that of a new colleague would be let in for her.
 */
const findPeople: Answer = ({ records, query, caller, owner, access }) => {
  const words = (query.get('search') ?? query.get('term') ?? '').trim().toLowerCase();
  // Whoever answers for the platform finds everybody.
  if (caller.user.role === UserRole.ADMIN && access.enter(owner)) {
    // Missing, negative or unreadable numbers become 0, and fractions are cut off.
    const [from, limit] = ['from', 'limit'].map(name => Math.max(0, Math.trunc(Number(query.get(name))) || 0));
    const isMeant = (user: Row) => `${fullNameOf(user)} ${user.email}`.toLowerCase().includes(words);
    const found = records.list('users', 'system').filter(isHere).filter(isMeant).reverse();
    // A limit of 0 or none means 25, and more than 100 is cut to 100: from 50 with limit 500 gives
    // the places 50 to 149.
    return { users: found.slice(from, from + (Math.min(limit, 100) || 25)).map(colleague) };
  }
  // A single letter would match nearly everybody, so the search begins with two.
  if (words.length < 2) return { users: [] };
  // An address must be given whole and finds at most its one owner, while a part of a name is
  // enough. So nobody can feel her way to an address piece by piece.
  const known = personOfEmail(records, words);
  const isMeant = (user: Row) => user.id === known?.id || fullNameOf(user).toLowerCase().includes(words);
  return { users: records.list('users', 'system').filter(isHere).filter(isMeant).slice(0, 25).map(publicPerson) };
};

/** By what people write to each other. */
const chatPartner = { ...personFields, firebaseId: true as const };

/** Whoever has left the team, or only has a PIN there, reads no message: the administrators do. */
function readersFor(records: Records, owner: OwnerPath, professionalId: number): number[] {
  // She must still be found in the team and have an address to be reached at. Otherwise the
  // messages of her customers would stay unread.
  const isReading = ({ userId }: Row) => userId === professionalId && !!emailOf(records.get('users', userId)!);
  const found = peopleOf(records, owner, isReading);
  return found.length ? found : peopleOf(records, owner, ({ role }) => role === ADMINISTRATOR);
}

/** Who takes part in the chat of an appointment: its professional and its customer. */
const listChatPeople: Answer = ({ records, params, caller, access }) => {
  const service = records.get('services', Number(params.serviceId));
  if (!service) throw missing();
  const owner = records.ownerOf(service.id)!;
  const own = [service.professionalUserId, service.requestUserId];
  // Strangers get the same answer as for an appointment that does not exist, and so do not learn
  // that there is one.
  if (!access.enter(owner) && !own.includes(caller.user.id)) throw missing();
  // The customer may be missing, for instance when no account stands behind the appointment; such
  // empty ids are dropped before people are looked up.
  const people = [...readersFor(records, owner, service.professionalUserId), service.requestUserId].filter(Boolean);
  return { users: people.map(id => pick(chatPartner, records.get('users', id))) };
};

const readMembership: Answer = call => {
  const { records, caller, params, access } = call;
  const member = records.get('business-users', Number(params.businessUserId));
  if (!member) throw missing();
  // The id can name a membership in any business, so the owner to check comes from the row and not
  // from the call. She may read her own even before she can enter there.
  const owner = `businesses/${member.businessId}` as const;
  if (!access.enter(owner) && member.userId !== caller.user.id) throw missing();
  return memberView(call, member);
};

const readAdministrator: Answer = call => {
  // When several are active, the first on record stands for the business.
  const [administrator] = membersOf(call, { role: ADMINISTRATOR, status: ACTIVE });
  if (!administrator) throw missing();
  return memberView(call, administrator);
};

/** For each member one rule for everything, and one for each item or category; nobody earns more than was sold. */
function requireSaneRule({ records, owner }: Call, rule: Record<string, any>) {
  // Missing targets become null, so a rule that leaves out `itemId` equals one that says null.
  // With both null it is the member's rule for everything.
  const { id, businessUserId, itemId = null, itemCategoryId = null, value = null, rate = null } = rule;
  if (itemId && itemCategoryId)
    throw new Refusal(400, 'commission/target', 'A commission is for an item or for a category');
  // A rate is a fraction: 0.1 is a tenth of what was sold, 1 all of it. Null passes these
  // comparisons, so a rule may give only `value` or only `rate`.
  if (value < 0 || rate < 0 || rate > 1)
    throw new Refusal(400, 'commission/rate', 'A commission is between nothing and all of it');
  // Same target, other rule. Leaving out its own id lets a rule be saved again with a new rate.
  const isSame = (one: Row) =>
    one.id !== id && (one.itemId ?? null) === itemId && (one.itemCategoryId ?? null) === itemCategoryId;
  if (records.list('commissions', owner, { businessUserId }).some(isSame))
    throw new Refusal(409, 'commission/exists', 'There is a commission for this already');
  return rule;
}

const commissions: Resource = {
  model: Commission,
  list: 'commissions',
  unnamed: true,
  secret: true,
  parent: 'businessUserId',
  refs: { businessUserId: 'business-users', itemId: 'items', itemCategoryId: 'item-categories' },
  prepare: requireSaneRule,
  // Item and category are looked up at each reading and not stored with the rule, so a renamed
  // category shows its present name.
  compose:
    ({ records, owner }) =>
    row => ({
      ...row,
      item: records.getOwn(owner, 'items', row.itemId),
      itemCategory: records.getOwn(owner, 'item-categories', row.itemCategoryId),
    }),
};

const listCommissions: Answer = call => {
  // The member must belong to this business. The route is open to staff, so the check that only
  // managers read the commissions of others stands here.
  const member = ownRecord(call, 'business-users', call.query.get('businessUserId'));
  if (member.userId !== call.caller.user.id) requireManager(call);
  return listOf(call, 'commissions', commissions);
};

/** A role carries the numbers of what it allows; the client sends and reads them as ids. */
const withPermissions = (_: Call, { permissionsIds, ...role }: Record<string, any>) =>
  permissionsIds ? { ...role, rolePermissions: permissionsIds.map((id: number) => ({ id, permissionId: id })) } : role;

const people = { users: personFields };
const professionals = {
  users: {
    ...personFields,
    entityMeta: shown('allowedServiceTypeLocal allowedServiceTypeOnsite'),
    businessUsers: shown('id userId businessId role status'),
  },
};

/**
 * The wrapper says who gets in, the answer what she may do. Updating and deleting are open to
 * staff because people may change or remove themselves, and both answers sort out the rest.
 * Customers get `listBookable`, which stays empty where no appointments are taken, while staff see
 * the professionals in any case.
 */
export const team: Family = {
  models: { 'business-users': BusinessUser },
  rules: {
    ...shiftRules,
    'GET BUSINESS_USERS_RETRIEVE': atDoor(byStaff(listColleagues)),
    'GET BUSINESS_USERS_EXTENDED_RETRIEVE': byStaff(listMembers()),
    'GET BUSINESS_USERS_TIPS_RETRIEVE': byStaff(listMembers(member => member.status === ACTIVE && member.tip === true)),
    'GET BUSINESS_USERS_COMMISSION_RETRIEVE': byStaff(listMembers(member => member.status === ACTIVE)),
    'GET BUSINESS_USERS_ADMIN_RETRIEVE': byStaff(readAdministrator),
    'GET BUSINESS_USERS_MEMBER': byStaff(call => memberView(call, memberOf(call, call.params.userId))),
    'GET BUSINESS_USER_DETAIL': byCustomerToo(ownMembership, readMembership),
    'POST BUSINESS_USERS_CREATE': byManager(createMember),
    'POST BUSINESS_USERS_INVITE_REQUEST': byManager(invite),
    'POST BUSINESS_USERS_INVITE_REQUEST_PUBLIC': byManager(invite),
    'POST BUSINESS_USERS_REQUEST': byCustomerToo(ownMembership, requestToJoin),
    'POST BUSINESS_USERS_INVITE_DECISION': byCustomerToo(ownMembership, answerInvitation),
    'POST BUSINESS_USERS_DECISION': byManager(decide),
    'PUT BUSINESS_USERS_UPDATE': byStaff(changeMemberOrOneself),
    'PUT BUSINESS_USERS_UPDATE_PERCENTAGE': byManager(changeMember),
    // Members may leave by themselves.
    'DELETE BUSINESS_USERS_DELETE': byStaff(call => removeMember(call, call.body.userId)),
    'DELETE BUSINESS_USERS_DELETE_MEMBERSHIP': byStaff(call => removeMember(call, call.params.userId)),
    'GET BUSINESS_PROFESSIONALS_AVAILABLE': byStaff(listProfessionals),
    'GET BUSINESS_PROFESSIONALS_AVAILABLE_PUBLIC': byCustomerToo(professionals, listBookable),
    'GET BUSINESS_PROFESSIONALS_AVAILABLE_ITEMS': byStaff(listProfessionals),
    'GET BUSINESS_PROFESSIONALS_AVAILABLE_ITEMS_PUBLIC': byCustomerToo(professionals, listBookable),
    'GET BUSINESS_COMMISSION_RETRIEVE': byStaff(listCommissions),
    'GET ORDER_SERVICE_USERS_CHAT': byCustomerToo({ users: chatPartner }, listChatPeople),
    'GET USER_RETRIEVE': byCustomerToo(people, findPeople),
  },
  resources: {
    roles: byManager({
      model: BusinessRole,
      besides: { permissionsIds: 'numbers' },
      list: 'roles',
      prepare: withPermissions,
      neededBy: { 'business-users': 'customRoleId' },
    }),
    shifts: byManager({ model: Shift, list: 'shifts' }),
    commissions: byManager(commissions),
    'shift-records': byManager(shiftRecords),
  },
};
