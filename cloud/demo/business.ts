import type { Identity } from '../identity';
import { countryOf } from '../references';
import type { Records } from '../rest/records';
import { createCatalog } from './catalog';
import { createCustomers } from './customers';
import { createTeam } from './team';
import { createTill } from './till';

/** Harbor Café, open for business. */
export async function createDemoBusiness(records: Records, identity: Identity, password: string) {
  const owner = await createTeam(records, identity, password);
  records.atomically(() => {
    createTill(records, owner, createCatalog(records, owner));
    createCustomers(records, owner, countryOf('us'));
  });
}
