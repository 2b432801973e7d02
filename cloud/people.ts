import type { Records, Row } from './rest/records';

/** What customers may see of a person. */
export const publicPerson = (user: Row | null): Row | null =>
  user && {
    id: user.id,
    code: user.code,
    type: user.type,
    firstName: user.firstName,
    lastName: user.lastName,
    resourceUrl: user.resourceUrl,
    userBrand: user.userBrand,
    businessCategory: user.businessCategory,
  };

/** What the team may see of one of its own. */
const colleague = (user: Row | null) =>
  user && {
    ...publicPerson(user),
    email: user.email,
    status: user.status,
    createdAt: user.createdAt,
    userDetail: { phoneNumber: user.userDetail?.phoneNumber ?? null },
  };

export const roleOf = (records: Records, member: Row) =>
  member.customRoleId ? records.get('roles', member.customRoleId) : null;

/** A member as the team's lists show it, with the person behind it. */
export const memberView = (records: Records, member: Row): Row => ({
  ...member,
  user: colleague(records.get('users', member.userId)),
  customRole: roleOf(records, member),
});
