import type { OwnerPath, Records } from '../rest/records';

/** Guests who left their name; every third one also a birthday. */
const people = `
Olivia Bennett, Noah Caldwell, Emma Thibodeau, Liam Ouellette, Sophia Marchetti, Ethan Brooks, Ava Pelletier,
Lucas Donovan, Mia Castellanos, Henry Whitcomb, Isabella Fournier, Jack Haskell, Charlotte Nguyen, Owen Libby,
Amelia Rosen, Caleb Turner, Harper Sullivan, Wyatt Emerson, Evelyn Cho, Samuel Ortiz, Abigail Frost, Julian Reyes,
Ella Lindqvist, Isaac Merrill, Grace Okafor, Leo Santoro, Chloe Winslow, Adam Kowalski, Nora Flaherty, Miles Greenberg,
Hazel Dupont, Felix Andersen, Lucy Tran, Oscar Hollis, Stella Moreau, Simon Pratt, Ruby Castillo, Theo Bishop,
Clara Jensen, Max Abbott, Ivy Rosenthal, George Stanton, Maya Desai, Peter Haley, Alice Monroe, Victor Lam,
June Sanborn, Walter Pike, Zoe Hartley, Daniel Cormier, Rosa Delgado, Martin Kehoe, Irene Volkova, Paul Sewall,
Naomi Fisher
`
  .split(',')
  .map(name => name.trim());

const companies = [
  { fullName: 'Casco Bay Rowing Club', contact: 'Dana Holt', taxId: '01-4410982' },
  { fullName: 'Lighthouse Design Studio', contact: 'Priya Raman', taxId: '01-5527310' },
  { fullName: 'Old Port Books', contact: 'Stephen Wells', taxId: '01-3382045' },
  { fullName: 'Eastern Promenade Events', contact: 'Luis Ferrer', taxId: '01-6619427' },
];

const notes: Record<string, string> = {
  'Emma Thibodeau': 'Allergic to tree nuts',
  'Henry Whitcomb': 'Window table when it is free',
  'Nora Flaherty': 'Oat milk, always',
  'Casco Bay Rowing Club': 'Breakfast for twelve on the first Saturday of the month',
};

const emailOf = (name: string) => `${name.toLowerCase().replace(/[^a-z]+/g, '.')}@mail.example`;

/** The general customer of sales that name nobody, the regulars and the companies that order in. */
export function createCustomers(records: Records, owner: OwnerPath, country: object) {
  const createdAt = new Date().toISOString();
  const guests = people.map((fullName, at) => ({
    fullName,
    type: 'person',
    dateOfBirth: at % 3 ? null : `${1960 + at}-${String((at % 12) + 1).padStart(2, '0')}-14T00:00:00.000Z`,
  }));
  [...guests, ...companies.map(company => ({ ...company, type: 'business' }))].forEach((customer, at) => {
    const { fullName } = customer;
    records.insert('customers', owner, {
      ...customer,
      email: emailOf(fullName),
      // Numbers that are set aside for fiction.
      phoneNumber: { country, digits: `207555${String(100 + at).padStart(4, '0')}` },
      notes: notes[fullName] ?? null,
      ownerType: 'professional',
      ownerBusinessId: Number(owner.split('/')[1]),
      createdAt,
    });
  });
  records.insert('customers', owner, {
    fullName: 'Guest',
    type: 'person',
    default: true,
    ownerType: 'professional',
    ownerBusinessId: Number(owner.split('/')[1]),
    createdAt,
  });
}
