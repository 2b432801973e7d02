import type { Family } from '../rest/family';
import { byManager, byStaff } from '../rest/who';

/** The business's devices with one job. */
export const workstations: Family = {
  resources: {
    workstations: byManager({ list: 'workstations' }),
    'workstation-tasks': byStaff({ list: 'tasks', unnamed: true, readOnly: true }),
  },
};
