import { type Call, hasRight } from '../rest/call';
import type { OwnerPath, Records, Row } from '../rest/records';
import { pick, shown } from '../rest/shown';

const country = shown('id name isoCode2 phoneCode');
export const phoneNumberFields = shown('id digits', { country });
export const addressFields = shown(
  'id firstLine secondLine city state postalCode sublocalities formatted latitude longitude accuracy',
  { country },
);
const businessCategory = shown(
  'id nameEs nameEn color resourceUrl businessIndustryId professionalRequired vehicleRequired petRequired mcc',
);

/** What customers may see of a person. */
export const personFields = shown('id code type firstName lastName resourceUrl', {
  userBrand: shown('id name resourceUrl', { address: addressFields, customerServicePhoneNumber: phoneNumberFields }),
  businessCategory,
});

/** What anybody with a receipt may know of a business. */
export const businessFields = shown('id code name type resourceUrl', {
  businessDetail: shown('id businessId structure currency taxId url descriptor resourceUrl receiptResourceUrl', {
    address: addressFields,
    commercialAddress: addressFields,
    phoneNumber: phoneNumberFields,
    customerServicePhoneNumber: phoneNumberFields,
  }),
  businessCategory,
  entityMeta: shown(
    'highlighted serviceProvider allowedServiceTypeLocal allowedServiceTypeOnsite allowedCardPayment allowedSubscriptions',
  ),
});

/** Nothing for whoever has not said it, and for nobody. */
export const fullNameOf = (person: Row | null | undefined) =>
  [person?.firstName, person?.lastName].filter(Boolean).join(' ');

/** As others know her. */
export const nameOf = (person: Row): string => fullNameOf(person) || (person.email ?? '');

export const publicPerson = (user: Row | null) => user && (pick(personFields, user) as Row);
export const publicBusiness = (business: Row | null) => business && (pick(businessFields, business) as Row);

/** What the team may see of one of its own. */
export const colleague = (user: Row | null) =>
  user && {
    ...publicPerson(user),
    // By it colleagues write to each other.
    firebaseId: user.firebaseId,
    email: user.email,
    status: user.status,
    createdAt: user.createdAt,
    userDetail: { phoneNumber: user.userDetail?.phoneNumber ?? null },
  };

export const roleOf = (records: Records, member: Row) =>
  member.customRoleId ? records.get('roles', member.customRoleId) : null;

/** Belongs to the team or has asked to; whoever was only invited has agreed to nothing. */
export const hasAgreed = ({ status }: Row) => status !== 'invited' && status !== 'declined';

/**
 * A member as the team's lists show her, with the person behind it. What a colleague earns is between her and the managers.
 */
export function memberView({ records, caller }: Pick<Call, 'records' | 'caller'>, member: Row): Row {
  const user = records.get('users', member.userId);
  const seen = hasAgreed(member) ? colleague(user) : publicPerson(user);
  const isToldAll = member.userId === caller.user.id || hasRight(records, caller, `businesses/${member.businessId}`);
  const { businessPercent, depositDuty, ...known } = member;
  return { ...(isToldAll ? member : known), user: seen, customRole: roleOf(records, member) } as Row;
}

/** Where somebody performs what she offers: at the business, at the customer's, or both. */
export function servicePlacesOf(records: Records, userId: number, owner: OwnerPath | null = null) {
  const offered = records.list('item-assignations', owner, { userId });
  return {
    allowedServiceTypeLocal: offered.some(one => one.allowedServiceTypeLocal === true),
    allowedServiceTypeOnsite: offered.some(one => one.allowedServiceTypeOnSite === true),
  };
}
