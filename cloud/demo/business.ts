import { countryOf } from '../families/accounts/references';
import type { Identity } from '../identity/Identities';
import type { Pins } from '../identity/pins';
import type { Records } from '../rest/records';
import { createCatalog } from './catalog';
import { createCustomers } from './customers';
import { createMenus } from './menus';
import { createTeam, demoSignIns } from './team';
import { createTill } from './till';

/** Harbor Café, open for business. */
export async function createDemoBusiness(records: Records, identity: Identity, pins: Pins, password: string) {
  const accounts = await Promise.all(demoSignIns.map(({ email }) => identity.setPassword(email, password)));
  const owner = records.atomically(() => {
    const business = createTeam(records, accounts);
    createTill(records, business, createCatalog(records, business));
    createCustomers(records, business, countryOf('us'));
    createMenus(records, business);
    return business;
  });
  const members = records.list('business-users', owner);
  for (const [at, { pin }] of demoSignIns.entries()) await pins.set(owner, members[at], pin);
}
