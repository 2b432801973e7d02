/*
 * Covers the people of a business, from joining and invitations to roles, commissions and shifts.
 * Methods fill an address with `at`, send a body where something changes, and read members through
 * `members`, other people through `people`, and single records through `one`. Joining takes two
 * steps from either side: a request is answered by `businessUserDecision`, an invitation by
 * `businessUserInviteDecision`. Roles, commissions and shifts go out through builders that
 * creation and update share, so both send the same fields.
 */
import { buildQueryString } from '@/foundation/requests';
import { User } from '@/models/accounts/User';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { WEEK_DAYS } from '@/models/schedules/WeeklyHours';
import { BusinessRole } from '@/models/team/BusinessRole';
import { BusinessUser, type BusinessUserRole, type BusinessUserStatus } from '@/models/team/BusinessUser';
import { Commission } from '@/models/team/Commission';
import { Shift, type ShiftEntry } from '@/models/team/Shift';
import { ShiftRecord } from '@/models/team/ShiftRecord';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { at } from './core/address';
import { list, nothing, one } from './core/answers';
import { phoneRecord } from './core/wire';
import { url } from './urls/team';

/**
 * Shared by the plain list of members and its three variants with more detail, tips or
 * commissions.
 */
const members = list(BusinessUser, 'businessUsers');
/**
 * Reads accounts and not memberships, so what it yields has no role or status in the business.
 */
const people = list(User, 'users');

/**
 * The server gets permissions by id only: permissions with the ids 3 and 8 become `permissionsIds:
 * [3, 8]`. A role without any sends an empty list.
 */
const roleRecord = ({ name, roleType, rolePermissions }: BusinessRole) => ({
  name,
  roleType,
  permissionsIds: (rolePermissions ?? []).map(permission => permission.id),
});

/**
 * The commission's id is left out, because `updateBusinessCommission` puts it into the address.
 * The member it belongs to is named there as well.
 */
const commissionRecord = ({ itemId, itemCategoryId, value, rate }: Commission) => ({
  itemId,
  itemCategoryId,
  value,
  rate,
});

/** The people of a business: members, invitations, roles, commissions, shifts and who came when. */
export class TeamApi extends ApiCore {
  // Members ------------------------------------------------------------------------------------------------------------

  retrieveBusinessUsers(businessId: Id) {
    // Only this plain list is kept, under a key of its own for each business. The variants below
    // use the same reader but name no key.
    return this.get(at(url.BUSINESS_USERS_RETRIEVE, { businessId }), members, { keep: `members ${businessId}` });
  }

  retrieveBusinessUsersExtended(businessId: Id) {
    return this.get(at(url.BUSINESS_USERS_EXTENDED_RETRIEVE, { businessId }), members);
  }

  retrieveBusinessUsersTips(businessId: Id) {
    return this.get(at(url.BUSINESS_USERS_TIPS_RETRIEVE, { businessId }), members);
  }

  retrieveBusinessUsersCommissions(businessId: Id) {
    return this.get(at(url.BUSINESS_USERS_COMMISSION_RETRIEVE, { businessId }), members);
  }

  /** Whether she has an account already: then she is invited, and has yet to accept. */
  async createUserInBusiness(
    businessId: Id,
    firstName: string,
    lastName: string,
    email: string,
    phoneNumber: PhoneNumber,
    role: BusinessUserRole,
    provider: boolean,
    customRoleId: number | null = null,
  ) {
    // The phone number has to pass through `phoneRecord`; the other values go out as given.
    // Without a custom role null is sent.
    const body = { firstName, lastName, email, role, provider, customRoleId, phoneNumber: phoneRecord(phoneNumber) };
    return this.post(at(url.BUSINESS_USERS_CREATE, { businessId }), body, one(BusinessUser));
  }

  /** The signed-in person asks to join. */
  businessUserRequest(businessId: Id) {
    // The template takes no values: the business is in the body, and the person is not named at
    // all. An invitation, below, names the business in the address and the person in the body.
    return this.post(at(url.BUSINESS_USERS_REQUEST, {}), { businessId }, one(BusinessUser));
  }

  businessUserInvitationRequest(businessId: Id, userId: Id) {
    return this.post(at(url.BUSINESS_USERS_INVITE_REQUEST, { businessId }), { userId }, one(BusinessUser));
  }

  /**
   * As above, but the business is known by its code. The person is still named by id.
   */
  businessUserInvitationRequestPublic(businessCode: Code, userId: Id) {
    return this.post(at(url.BUSINESS_USERS_INVITE_REQUEST_PUBLIC, { businessCode }), { userId }, one(BusinessUser));
  }

  /** The signed-in person answers an invitation. */
  businessUserInviteDecision(businessId: Id, status: BusinessUserStatus) {
    // Here, too, the business goes into the body and the address takes no values.
    return this.post(at(url.BUSINESS_USERS_INVITE_DECISION, {}), { businessId, status }, one(BusinessUser));
  }

  /** The business answers a request to join. */
  businessUserDecision(
    businessId: Id,
    userId: Id,
    role: BusinessUserRole | null,
    provider: boolean | null,
    depositDuty: unknown,
    businessPercent: number | null,
    status: BusinessUserStatus | null,
  ) {
    // Each term may be null and is sent as null, not left out.
    const body = { userId, role, provider, depositDuty, businessPercent, status };
    return this.post(at(url.BUSINESS_USERS_DECISION, { businessId }), body, one(BusinessUser));
  }

  /**
   * Expects the id of the membership, not the id of the person or the business.
   */
  businessUserDetails(businessUserId: Id) {
    return this.get(at(url.BUSINESS_USER_DETAIL, { businessUserId }), one(BusinessUser));
  }

  /**
   * Reads one member and not a list.
   */
  businessUserAdmin(businessId: Id) {
    return this.get(at(url.BUSINESS_USERS_ADMIN_RETRIEVE, { businessId }), one(BusinessUser));
  }

  /**
   * Finds the membership by person and business together, for callers that do not know its own id.
   */
  retrieveCurrentBusinessUser(userId: Id, businessId: Id) {
    return this.get(at(url.BUSINESS_USERS_MEMBER, { userId, businessId }), one(BusinessUser));
  }

  /**
   * Changes the percentage without touching the other terms, which `businessUserUpdate` would send
   * along.
   */
  businessUserUpdatePercentage(userId: Id, businessId: Id, businessPercent: number) {
    const address = at(url.BUSINESS_USERS_UPDATE_PERCENTAGE, { businessId });
    return this.put(address, { userId, businessPercent }, one(BusinessUser));
  }

  /**
   * All terms go out on each call, null included. Several neighbours share a type, `seller`, `tip`
   * and `commission` among them, so the compiler won't notice when two are swapped: keep to the
   * order.
   */
  businessUserUpdate(
    businessId: Id,
    userId: Id,
    role: BusinessUserRole | null,
    provider: boolean | null,
    depositDuty: unknown,
    businessPercent: number | null,
    status: BusinessUserStatus | null,
    customRoleId: number | null,
    seller: boolean | null,
    tip: boolean | null,
    commission: boolean | null,
    shiftId: number | null,
  ) {
    const terms = { role, provider, depositDuty, businessPercent, status, customRoleId, seller, tip, commission };
    // The spread keeps the body flat: `userId` and `shiftId` stand beside the terms and not around
    // them.
    const body = { userId, ...terms, shiftId };
    return this.put(at(url.BUSINESS_USERS_UPDATE, { businessId }), body, one(BusinessUser));
  }

  /**
   * The address names only the business, so the person must travel in the body of the delete
   * request, which is passed through the options.
   */
  businessUserDelete(businessId: Id, userId: Id) {
    return this.delete(at(url.BUSINESS_USERS_DELETE, { businessId }), nothing, { body: { userId } });
  }

  /**
   * Another address than `businessUserDelete`: both ids are in it, and no body is sent.
   */
  businessUserDeleteMembership(businessId: Id, userId: Id) {
    return this.delete(at(url.BUSINESS_USERS_DELETE_MEMBERSHIP, { businessId, userId }), nothing);
  }

  // Professionals and other people -------------------------------------------------------------------------------------

  retrieveProfessionalsAvailableUsers(businessId: Id) {
    const address = at(url.BUSINESS_PROFESSIONALS_AVAILABLE, { businessId });
    // Kept per business under a key that differs from the one for members, so the two lists do not
    // overwrite each other.
    return this.get(address, people, { keep: `professionals ${businessId}` });
  }

  retrieveProfessionalsAvailableUsersPublic(businessCode: Code) {
    const address = at(url.BUSINESS_PROFESSIONALS_AVAILABLE_PUBLIC, { businessCode });
    return this.get(address, people);
  }

  /** Those who perform all of the items. */
  retrieveProfessionalsAvailableUsersItems(businessId: Id, itemIds: number[]) {
    // The ids fill a place in the template as one text: 4 and 9 become `4,9`.
    return this.get(at(url.BUSINESS_PROFESSIONALS_AVAILABLE_ITEMS, { businessId, itemIds: itemIds.join() }), people);
  }

  retrieveProfessionalsAvailableUsersItemsPublic(businessCode: Code, itemIds: number[]) {
    const address = at(url.BUSINESS_PROFESSIONALS_AVAILABLE_ITEMS_PUBLIC, { businessCode });
    // The public address has no place for the items, so they are added as a query: 4 and 9 become
    // `itemIds=4,9`.
    return this.get(address, people, { query: `itemIds=${itemIds.join()}` });
  }

  /**
   * The people who belong to the chat of one service.
   */
  retrieveServiceUserChat(userId: Id, serviceId: Id) {
    return this.get(at(url.ORDER_SERVICE_USERS_CHAT, { userId, serviceId }), people);
  }

  retrieveUsers(userId: Id, filter: object) {
    // The filter becomes a query string that fills the `query` place of the template.
    return this.get(at(url.USER_RETRIEVE, { userId, query: buildQueryString(filter) }), people);
  }

  // Roles and commissions ----------------------------------------------------------------------------------------------

  retrieveBusinessRoles(businessId: Id) {
    return this.get(at(url.BUSINESS_ROLE_RETRIEVE, { businessId }), list(BusinessRole, 'roles'));
  }

  /**
   * Only the name, the type and the ids of the permissions are sent.
   */
  createBusinessRole(businessId: Id, role: BusinessRole) {
    return this.post(at(url.BUSINESS_ROLE_CREATE, { businessId }), roleRecord(role), one(BusinessRole));
  }

  /**
   * The id is a separate argument; one inside `role` is ignored. Permissions go out as a full
   * list, so a role passed without them sends an empty one.
   */
  updateBusinessRole(businessId: Id, businessRoleId: Id, role: BusinessRole) {
    return this.put(at(url.BUSINESS_ROLE_UPDATE, { businessId, businessRoleId }), roleRecord(role), one(BusinessRole));
  }

  deleteBusinessRole(businessId: Id, businessRoleId: Id) {
    return this.delete(at(url.BUSINESS_ROLE_DELETE, { businessId, businessRoleId }), nothing);
  }

  /**
   * Commissions belong to one member, so `businessUserId` is needed beside the business here and
   * in the three methods below.
   */
  retrieveBusinessCommissions(businessId: Id, businessUserId: Id) {
    const read = list(Commission, 'commissions');
    return this.get(at(url.BUSINESS_COMMISSION_RETRIEVE, { businessId, businessUserId }), read);
  }

  createBusinessCommission(businessId: Id, businessUserId: Id, commission: Commission) {
    const address = at(url.BUSINESS_COMMISSION_CREATE, { businessId, businessUserId });
    return this.post(address, commissionRecord(commission), one(Commission));
  }

  updateBusinessCommission(businessId: Id, businessUserId: Id, commission: Commission) {
    // Unlike a role's, the id is taken from the object, so the commission must have been saved
    // before.
    const address = at(url.BUSINESS_COMMISSION_UPDATE, { businessId, businessUserId, commissionId: commission.id });
    return this.put(address, commissionRecord(commission), one(Commission));
  }

  deleteBusinessCommission(businessId: Id, businessUserId: Id, commissionId: Id) {
    return this.delete(at(url.BUSINESS_COMMISSION_DELETE, { businessId, businessUserId, commissionId }), nothing);
  }

  // Shifts -------------------------------------------------------------------------------------------------------------

  retrieveBusinessShifts(businessId: Id) {
    return this.get(at(url.SHIFT_BUSINESS_RETRIEVE, { businessId }), list(Shift, 'shifts'));
  }

  retrieveBusinessShift(businessId: Id, shiftId: Id) {
    return this.get(at(url.SHIFT_BUSINESS_GET, { businessId, shiftId }), one(Shift));
  }

  /**
   * Builds the body for creating and updating a shift. Its fields are listed by hand, so a new
   * field of `Shift` is not sent until it is added here; the id is left out. The hours of the week
   * are gathered in a loop: each `day` in `WEEK_DAYS` gives two pairs, `${day}Start` and
   * `${day}End`, which `Object.fromEntries` turns into fields beside the others.
   */
  buildShiftPayload(shift: Shift) {
    return {
      name: shift.name,
      clockInClockOut: shift.clockInClockOut,
      killThresholdMinutes: shift.killThresholdMinutes,
      requiresCashReconciliation: shift.requiresCashReconciliation,
      earlyClockInMinutes: shift.earlyClockInMinutes,
      lateClockOutGraceMinutes: shift.lateClockOutGraceMinutes,
      freeTimeMinutes: shift.freeTimeMinutes,
      ...Object.fromEntries(
        WEEK_DAYS.flatMap(day => [
          [`${day}Start`, shift[`${day}Start`]],
          [`${day}End`, shift[`${day}End`]],
        ]),
      ),
      timezone: shift.timezone,
      scheduleType: shift.scheduleType,
      scheduleEntries: shift.scheduleEntries,
    };
  }

  createBusinessShift(businessId: Id, shift: Shift) {
    return this.post(at(url.SHIFT_BUSINESS_CREATE, { businessId }), this.buildShiftPayload(shift), one(Shift));
  }

  /**
   * The id in the address comes from `shiftId`, not from the shift. The whole payload is sent, so
   * pass a complete shift and not just what changed.
   */
  updateBusinessShift(businessId: Id, shiftId: Id, shift: Shift) {
    return this.put(at(url.SHIFT_BUSINESS_UPDATE, { businessId, shiftId }), this.buildShiftPayload(shift), one(Shift));
  }

  deleteBusinessShift(businessId: Id, shiftId: Id) {
    return this.delete(at(url.SHIFT_BUSINESS_DELETE, { businessId, shiftId }), nothing);
  }

  /**
   * Reads where the member stands. `processShiftRecord` posts to the same address.
   */
  retrieveBusinessShiftRecord(businessId: Id, userId: Id) {
    return this.get(at(url.SHIFT_BUSINESS_RECORD, { businessId, userId }), one(ShiftRecord));
  }

  /** Clocks the member in, or out when she is in. */
  processShiftRecord(businessId: Id, userId: Id, scheduleEntry?: ShiftEntry | null) {
    const address = at(url.SHIFT_BUSINESS_RECORD, { businessId, userId });
    // Without an entry the body is an empty object and has no `scheduleEntry` at all, not even
    // null. The answer is not read, so call `retrieveBusinessShiftRecord` afterwards to learn
    // whether she is in or out.
    return this.post(address, scheduleEntry ? { scheduleEntry } : {}, nothing);
  }

  retrieveShiftRecords(businessId: Id, userId: Id, filter: object) {
    // Two ids and the filter's query string fill one template. The result is a list, whereas
    // `retrieveBusinessShiftRecord` gives a single record.
    const address = at(url.SHIFT_RECORD_LIST_RETRIEVE, { businessId, userId, query: buildQueryString(filter) });
    return this.get(address, list(ShiftRecord, 'shiftRecords'));
  }
}
