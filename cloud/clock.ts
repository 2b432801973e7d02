import type { OwnerPath, Records } from './rest/records';

/** No two clocks agree to the second. */
const TOLERANCE_MS = 5 * 60 * 1000;

/** Whether a shop has sold at a time that is yet to come, by the clock of this machine: what is sold now looks older. */
export function isClockLate(records: Records, owner: OwnerPath): boolean {
  const [newest] = records.find('orders', owner, { order: '-createdAt', limit: 1 });
  return !!newest && Date.parse(newest.createdAt) > Date.now() + TOLERANCE_MS;
}
