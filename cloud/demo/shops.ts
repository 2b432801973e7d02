import { barberiaOlmedo } from './barberiaOlmedo';
import { consumers } from './consumers';
import { harborCafe } from './harborCafe/harborCafe';
import { panaderiaAltagracia } from './panaderiaAltagracia';
import type { Shop } from './Shop';
import { saltmarsh } from './saltmarsh/saltmarsh';
import { tidewaterWash } from './tidewaterWash';

/** The shops of a new cloud, a line for each. The first one is where tests and measurements work. */
export const shops: Shop[] = [harborCafe, barberiaOlmedo, tidewaterWash, saltmarsh, panaderiaAltagracia];

/** Who can sign in, and where. */
export const demoSignIns = [
  ...shops.flatMap(({ name: shop, team }) =>
    team.map(({ firstName, email, role, pin }) => ({ shop, firstName, email, role, pin })),
  ),
  ...consumers.map(({ firstName, email }) => ({ shop: 'the shops', firstName, email, role: 'customer', pin: '' })),
];
