import type { Records, Row } from '../rest/records';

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

/** What anybody with a receipt may know of a business. */
export const publicBusiness = (business: Row | null): Row | null => {
  if (!business) return null;
  const { bankAccount, ...businessDetail } = business.businessDetail ?? {};
  return { ...business, businessDetail };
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

/** Belongs to the team or has asked to; whoever was only invited has agreed to nothing. */
export const hasAgreed = ({ status }: Row) => status !== 'invited' && status !== 'declined';

/** A member as the team's lists show it, with the person behind it. */
export function memberView(records: Records, member: Row): Row {
  const user = records.get('users', member.userId);
  const shown = hasAgreed(member) ? colleague(user) : publicPerson(user);
  return { ...member, user: shown, customRole: roleOf(records, member) };
}
