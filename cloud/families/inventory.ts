import type { Family } from '../rest/family';
import { byManager } from '../rest/who';

/** Where goods lie. What comes and goes is written down by rules that keep the stock. */
export const inventory: Family = {
  resources: {
    warehouses: byManager({ list: 'warehouses' }),
    bins: byManager({ list: 'inventoryBins', parent: 'warehouseId', refs: { warehouseId: 'warehouses' } }),
    lots: byManager({
      list: 'inventoryLots',
      unnamed: true,
      parent: 'itemId',
      refs: { itemId: 'items' },
      links: ['itemId'],
    }),
    inventories: byManager({
      list: 'inventories',
      readOnly: true,
      filters: ['type', 'createdAt', 'warehouseId'],
      order: ['-createdAt'],
      page: 25,
    }),
  },
};
