import { countryOf } from '../families/accounts/references';
import type { OwnerPath, Records } from '../rest/records';

const FIRST = ['Ada', 'Björn', 'Carmen', 'Dmitri', 'Élodie', 'Fatima', 'Gus', 'Hana', 'Ivo', 'Jaya', 'Kofi', 'Lucía'];
const LAST = [
  'Abbott',
  'Baptiste',
  'Cruz',
  'Duarte',
  'Eriksen',
  'Fofana',
  'Grant',
  'Hoang',
  'Ibáñez',
  'Jansen',
  'Kaur',
];

const YEAR_MS = 365 * 24 * 60 * 60 * 1000;

/** Everybody who came to a chain of shops within a year, for measurements. */
export function createManyCustomers(records: Records, owner: OwnerPath, count: number) {
  const now = Date.now();
  const country = countryOf('us');
  const ownerBusinessId = Number(owner.split('/')[1]);
  records.atomically(() => {
    for (let at = 0; at < count; at++) {
      const name = `${FIRST[at % FIRST.length]} ${LAST[at % LAST.length]}`;
      records.insert('customers', owner, {
        type: 'person',
        fullName: `${name} ${at + 1}`,
        email: `guest.${at + 1}@mail.example`,
        phoneNumber: { country, digits: String(3_050_000_000 + at) },
        notes: null,
        dateOfBirth: null,
        ownerType: 'professional',
        ownerBusinessId,
        createdAt: new Date(now - YEAR_MS * (1 - at / count)).toISOString(),
      });
    }
  });
}
