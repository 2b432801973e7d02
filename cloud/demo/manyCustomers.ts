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

/** Everybody who ever came to a chain of shops, for measurements. */
export function createManyCustomers(records: Records, owner: OwnerPath, count: number) {
  const createdAt = new Date().toISOString();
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
        createdAt,
      });
    }
  });
}
