import type { Family } from '../rest/family';
import { byManager } from '../rest/who';

export const inventory: Family = {
  resources: {
    warehouses: byManager({ list: 'warehouses' }),
  },
};
