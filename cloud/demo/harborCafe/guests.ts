import type { Guest } from '../Shop';

/** Guests who left their name. */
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

/** Every third person also left a birthday. */
const birthdayOf = (at: number) => (at % 3 ? null : `${1960 + at}-${String((at % 12) + 1).padStart(2, '0')}-14`);

export const guests: Guest[] = [
  ...people.map((fullName, at) => ({ fullName, dateOfBirth: birthdayOf(at) })),
  ...companies.map(company => ({ ...company, type: 'business' as const })),
].map(guest => ({ ...guest, notes: notes[guest.fullName] ?? null }));
