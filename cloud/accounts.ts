/*
 * Puts together nested views of people and businesses from single rows of the records. `userView`
 * starts from the caller's memberships and builds a `businessView` for each active one. Both views
 * add the same account rows and send members through `memberView`, and the rows themselves are
 * copied, not changed.
 */
import type { Call } from './rest/call';
import type { OwnerPath, Records, Row } from './rest/records';

/** The settings that an account starts with. */
export const initialOptions = { cardPayment: true, cashExact: true, customCardPayment: true, showCustomTip: true };

/**
 * Null where the owner has no such row.
 */
const first = (records: Records, collection: string, owner: OwnerPath) => records.list(collection, owner)[0] ?? null;

function account(records: Records, owner: OwnerPath) {
  return {
    entityMeta: first(records, 'entity-meta', owner),
    entityOption: first(records, 'entity-options', owner),
    paymentCollectors: records.list('payment-collectors', owner),
    onboardings: records.list('onboardings', owner),
  };
}

export function businessView(records: Records, businessId: number): Row | null {
  const business = records.get('businesses', businessId);
  const owner: OwnerPath = `businesses/${businessId}`;
  const businessUsers = records.list('business-users', owner).map(member => memberView(records, member));
  // An unknown business gives null, and its account rows are not read.
  return business && { ...business, ...account(records, owner), owners: [], businessUsers };
}

/** A member as the team's lists show it, with the person behind it. */
export function memberView(records: Records, member: Row): Row {
  const user = records.get('users', member.userId);
  const customRole = member.customRoleId ? records.get('roles', member.customRoleId) : null;
  return { ...member, user, customRole };
}

/** The signed-in person with the businesses she works for. */
export function userView({ records, caller: { user, memberships } }: Call): Row {
  // Only active memberships bring their business along, yet all of them stay in `businessUsers`:
  // one active and one of another status give two members and one business.
  const working = memberships.filter(one => one.status === 'active');
  return {
    ...user,
    ...account(records, `users/${user.id}`),
    businessUsers: memberships.map(one => memberView(records, one)).map(({ user: _, ...member }) => member),
    businesses: working.map(one => businessView(records, one.businessId)),
  };
}
