import type { Family } from '../rest/family';
import { byManager } from '../rest/who';

/** The business's devices with one job. */
export const workstations: Family = {
  resources: { workstations: byManager({ list: 'workstations' }) },
};
