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
import { list, nothing, one } from './core/answers';
import { phoneRecord } from './core/wire';

const members = list(BusinessUser, 'businessUsers');
const people = list(User, 'users');

const roleRecord = ({ name, roleType, rolePermissions }: BusinessRole) => ({
  name,
  roleType,
  permissionsIds: (rolePermissions ?? []).map(permission => permission.id),
});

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
    return this.call('BUSINESS_USERS_RETRIEVE', { businessId }, {}, members);
  }

  retrieveBusinessUsersExtended(businessId: Id) {
    return this.call('BUSINESS_USERS_EXTENDED_RETRIEVE', { businessId }, {}, members);
  }

  retrieveBusinessUsersTips(businessId: Id) {
    return this.call('BUSINESS_USERS_TIPS_RETRIEVE', { businessId }, {}, members);
  }

  retrieveBusinessUsersCommissions(businessId: Id) {
    return this.call('BUSINESS_USERS_COMMISSION_RETRIEVE', { businessId }, {}, members);
  }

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
    const body = { firstName, lastName, email, role, provider, customRoleId, phoneNumber: phoneRecord(phoneNumber) };
    return this.call('BUSINESS_USERS_CREATE', { businessId }, { method: 'POST', body }, nothing);
  }

  /** The signed-in person asks to join. */
  businessUserRequest(businessId: Id) {
    return this.call('BUSINESS_USERS_REQUEST', {}, { method: 'POST', body: { businessId } }, one(BusinessUser));
  }

  businessUserInvitationRequest(businessId: Id, userId: Id) {
    const call = { method: 'POST', body: { userId } } as const;
    return this.call('BUSINESS_USERS_INVITE_REQUEST', { businessId }, call, one(BusinessUser));
  }

  businessUserInvitationRequestPublic(businessCode: Code, userId: Id) {
    const call = { method: 'POST', body: { userId } } as const;
    return this.call('BUSINESS_USERS_INVITE_REQUEST_PUBLIC', { businessCode }, call, one(BusinessUser));
  }

  /** The signed-in person answers an invitation. */
  businessUserInviteDecision(businessId: Id, status: BusinessUserStatus) {
    const call = { method: 'POST', body: { businessId, status } } as const;
    return this.call('BUSINESS_USERS_INVITE_DECISION', {}, call, one(BusinessUser));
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
    const body = { userId, role, provider, depositDuty, businessPercent, status };
    return this.call('BUSINESS_USERS_DECISION', { businessId }, { method: 'POST', body }, one(BusinessUser));
  }

  businessUserDetails(businessUserId: Id) {
    return this.call('BUSINESS_USER_DETAIL', { businessUserId }, {}, one(BusinessUser));
  }

  businessUserAdmin(businessId: Id) {
    return this.call('BUSINESS_USERS_ADMIN_RETRIEVE', { businessId }, {}, one(BusinessUser));
  }

  retrieveCurrentBusinessUser(userId: Id, businessId: Id) {
    return this.call('BUSINESS_USERS_MEMBER', { userId, businessId }, {}, one(BusinessUser));
  }

  businessUserUpdatePercentage(userId: Id, businessId: Id, businessPercent: number) {
    const call = { method: 'PUT', body: { userId, businessPercent } } as const;
    return this.call('BUSINESS_USERS_UPDATE_PERCENTAGE', { businessId }, call, one(BusinessUser));
  }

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
    const body = { userId, ...terms, shiftId };
    return this.call('BUSINESS_USERS_UPDATE', { businessId }, { method: 'PUT', body }, one(BusinessUser));
  }

  businessUserDelete(businessId: Id, userId: Id) {
    return this.call('BUSINESS_USERS_DELETE', { businessId }, { method: 'DELETE', body: { userId } }, nothing);
  }

  businessUserDeleteMembership(businessId: Id, userId: Id) {
    return this.call('BUSINESS_USERS_DELETE_MEMBERSHIP', { businessId, userId }, { method: 'DELETE' }, nothing);
  }

  // Professionals and other people -------------------------------------------------------------------------------------

  retrieveProfessionalsAvailableUsers(businessId: Id) {
    const call = { share: `professionalsAvailable:${businessId}` };
    return this.call('BUSINESS_PROFESSIONALS_AVAILABLE', { businessId }, call, people);
  }

  retrieveProfessionalsAvailableUsersPublic(businessCode: Code) {
    const call = { share: `professionalsAvailablePublic:${businessCode}` };
    return this.call('BUSINESS_PROFESSIONALS_AVAILABLE_PUBLIC', { businessCode }, call, people);
  }

  /** Those who perform all of the items. */
  retrieveProfessionalsAvailableUsersItems(businessId: Id, itemIds: number[]) {
    const values = { businessId, itemIds: itemIds.join() };
    return this.call('BUSINESS_PROFESSIONALS_AVAILABLE_ITEMS', values, {}, people);
  }

  retrieveProfessionalsAvailableUsersItemsPublic(businessCode: Code, itemIds: number[]) {
    const call = { query: `itemIds=${itemIds.join()}` };
    return this.call('BUSINESS_PROFESSIONALS_AVAILABLE_ITEMS_PUBLIC', { businessCode }, call, people);
  }

  retrieveServiceUserChat(userId: Id, serviceId: Id) {
    return this.call('ORDER_SERVICE_USERS_CHAT', { userId, serviceId }, {}, people);
  }

  retrieveUsers(userId: Id, filter: object) {
    return this.call('USER_RETRIEVE', { userId, query: buildQueryString(filter) }, {}, people);
  }

  // Roles and commissions ----------------------------------------------------------------------------------------------

  retrieveBusinessRoles(businessId: Id) {
    return this.call('BUSINESS_ROLE_RETRIEVE', { businessId }, {}, list(BusinessRole, 'roles'));
  }

  createBusinessRole(businessId: Id, role: BusinessRole) {
    const call = { method: 'POST', body: roleRecord(role) } as const;
    return this.call('BUSINESS_ROLE_CREATE', { businessId }, call, one(BusinessRole));
  }

  updateBusinessRole(businessId: Id, businessRoleId: Id, role: BusinessRole) {
    const call = { method: 'PUT', body: roleRecord(role) } as const;
    return this.call('BUSINESS_ROLE_UPDATE', { businessId, businessRoleId }, call, one(BusinessRole));
  }

  deleteBusinessRole(businessId: Id, businessRoleId: Id) {
    return this.call('BUSINESS_ROLE_DELETE', { businessId, businessRoleId }, { method: 'DELETE' }, nothing);
  }

  retrieveBusinessCommissions(businessId: Id, businessUserId: Id) {
    const read = list(Commission, 'commissions');
    return this.call('BUSINESS_COMMISSION_RETRIEVE', { businessId, businessUserId }, {}, read);
  }

  createBusinessCommission(businessId: Id, businessUserId: Id, commission: Commission) {
    const call = { method: 'POST', body: commissionRecord(commission) } as const;
    return this.call('BUSINESS_COMMISSION_CREATE', { businessId, businessUserId }, call, one(Commission));
  }

  updateBusinessCommission(businessId: Id, businessUserId: Id, commission: Commission) {
    const values = { businessId, businessUserId, commissionId: commission.id };
    const call = { method: 'PUT', body: commissionRecord(commission) } as const;
    return this.call('BUSINESS_COMMISSION_UPDATE', values, call, one(Commission));
  }

  deleteBusinessCommission(businessId: Id, businessUserId: Id, commissionId: Id) {
    const values = { businessId, businessUserId, commissionId };
    return this.call('BUSINESS_COMMISSION_DELETE', values, { method: 'DELETE' }, nothing);
  }

  // Shifts -------------------------------------------------------------------------------------------------------------

  retrieveBusinessShifts(businessId: Id) {
    return this.call('SHIFT_BUSINESS_RETRIEVE', { businessId }, {}, list(Shift, 'shifts'));
  }

  retrieveBusinessShift(businessId: Id, shiftId: Id) {
    return this.call('SHIFT_BUSINESS_GET', { businessId, shiftId }, {}, one(Shift));
  }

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
    const call = { method: 'POST', body: this.buildShiftPayload(shift) } as const;
    return this.call('SHIFT_BUSINESS_CREATE', { businessId }, call, one(Shift));
  }

  updateBusinessShift(businessId: Id, shiftId: Id, shift: Shift) {
    const call = { method: 'PUT', body: this.buildShiftPayload(shift) } as const;
    return this.call('SHIFT_BUSINESS_UPDATE', { businessId, shiftId }, call, one(Shift));
  }

  deleteBusinessShift(businessId: Id, shiftId: Id) {
    return this.call('SHIFT_BUSINESS_DELETE', { businessId, shiftId }, { method: 'DELETE' }, nothing);
  }

  retrieveBusinessShiftRecord(businessId: Id, userId: Id) {
    return this.call('SHIFT_BUSINESS_RECORD', { businessId, userId }, {}, one(ShiftRecord));
  }

  /** Clocks the member in, or out when she is in. */
  processShiftRecord(businessId: Id, userId: Id, scheduleEntry?: ShiftEntry | null) {
    const call = { method: 'POST', body: scheduleEntry ? { scheduleEntry } : {} } as const;
    return this.call('SHIFT_BUSINESS_RECORD', { businessId, userId }, call, nothing);
  }

  retrieveShiftRecords(businessId: Id, userId: Id, filter: object) {
    const values = { businessId, userId, query: buildQueryString(filter) };
    return this.call('SHIFT_RECORD_LIST_RETRIEVE', values, {}, list(ShiftRecord, 'shiftRecords'));
  }
}
