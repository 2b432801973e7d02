/*
 * Creates the café's business, its settings and its four staff members in the records, and lists
 * who can sign in. The business comes first because its id makes the owner path under which the
 * settings and the memberships are stored, while the business and the users themselves belong to
 * `system`. The path is returned for whatever else is to be stored under the café.
 */
import { initialOptions } from '../families/accounts';
import { countryOf } from '../families/accounts/references';
import type { OwnerPath, Records } from '../rest/records';

/**
 * The order matters: the account at the same position in `accounts` becomes the person's
 * `firebaseId`.
 */
const people = [
  { firstName: 'Elena', lastName: 'Ruiz', email: 'elena@harbor.example', role: 'administrator', pin: '1001' },
  { firstName: 'Marcus', lastName: 'Reed', email: 'marcus@harbor.example', role: 'manager', pin: '2002' },
  { firstName: 'Aisha', lastName: 'Khan', email: 'aisha@harbor.example', role: 'professional', pin: '3003' },
  { firstName: 'Tom', lastName: 'Silva', email: 'tom@harbor.example', role: 'professional', pin: '4004' },
];

/**
 * Two people with the same first name would get the same code.
 */
const codeOf = (name: string) => `${name.toLowerCase()}-harbor`;

export const demoSignIns = people.map(({ firstName, email, role, pin }) => ({ firstName, email, role, pin }));

const country = countryOf('us');

/** The café, its settings and a member of each role. */
export function createTeam(records: Records, accounts: string[]): OwnerPath {
  const createdAt = new Date().toISOString();
  const business = records.insert('businesses', 'system', {
    name: 'Harbor Café',
    code: 'harbor-cafe',
    type: 'registered',
    businessDetail: {
      currency: 'usd',
      taxId: '01-2345678',
      url: 'https://harbor.example',
      address: {
        firstLine: '12 Wharf Street',
        city: 'Portland',
        state: 'ME',
        postalCode: '04101',
        formatted: '12 Wharf Street, Portland, ME 04101',
        country,
        latitude: 43.6563,
        longitude: -70.2533,
      },
      phoneNumber: { country, digits: '2075550142' },
      createdAt,
    },
  });
  const owner: OwnerPath = `businesses/${business.id}`;
  // Later keys win, so these two switches override the initial options, and the copy leaves the
  // shared object unchanged.
  const options = { ...initialOptions, saleTip: true, allowCreateCustomItem: true };
  records.insert('entity-options', owner, { ...options, businessId: business.id });
  records.insert('entity-meta', owner, {
    businessId: business.id,
    entityMetaType: 'business',
    allowedCardPayment: true,
    allowedServiceTypeLocal: true,
    serviceProvider: true,
    scheduleInitialized: true,
    onboarded: true,
  });
  // Taking `pin` and `role` out keeps them from being spread into the user. The user's own role is
  // `client` for everybody; the role in the café goes into the membership below, which needs the
  // id of the user just inserted.
  people.forEach(({ pin, role, ...person }, at) => {
    const user = records.insert('users', 'system', {
      ...person,
      code: codeOf(person.firstName),
      firebaseId: accounts[at],
      type: 'professional',
      role: 'client',
      status: 'active',
      state: 'normal',
      userDetail: { language: null },
      createdAt,
    });
    records.insert('business-users', owner, {
      userId: user.id,
      businessId: business.id,
      role,
      status: 'active',
      businessPercent: 100,
      provider: true,
      seller: true,
      tip: true,
      commission: false,
    });
  });
  return owner;
}
