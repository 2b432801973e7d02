import { countryOf } from '../families/accounts/references';
import type { OwnerPath, Records } from '../rest/records';

const FIRST =
  'Ana Ben Carla David Elisa Farid Grace Hugo Iris Jamal Karin Luca Mona Nils Olga Pablo Rosa Sven Tara Ugo'.split(' ');
const LAST =
  'Abbott Brandt Castillo Dubois Evans Ferrer Gómez Haddad Ibarra Jensen Kim López Moreau Núñez Okafor'.split(' ');

/** Gives the business as many customers as a city has, for measurements. */
export function createManyCustomers(records: Records, owner: OwnerPath, count: number) {
  const country = countryOf('us');
  const ownership = { ownerType: 'professional', ownerBusinessId: Number(owner.split('/')[1]) };
  const createdAt = new Date().toISOString();
  records.atomically(() => {
    for (let at = 0; at < count; at++)
      records.insert('customers', owner, {
        type: 'person',
        fullName: `${FIRST[at % FIRST.length]} ${LAST[(at * 7) % LAST.length]} ${at}`,
        email: `customer.${at}@mail.example`,
        phoneNumber: { country, digits: String(2_080_000_000 + at) },
        ...ownership,
        createdAt,
      });
  });
}
