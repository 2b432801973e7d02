import { Inventory } from '@/models/inventory/Inventory';
import { InventoryBin } from '@/models/inventory/InventoryBin';
import { InventoryLot } from '@/models/inventory/InventoryLot';
import { Warehouse } from '@/models/inventory/Warehouse';
import type { Family } from '../rest/family';
import { byManager } from '../rest/who';

/** Where goods lie. What comes and goes is written down by rules that keep the stock. */
export const inventory: Family = {
  resources: {
    warehouses: byManager({ model: Warehouse, list: 'warehouses' }),
    bins: byManager({
      model: InventoryBin,
      list: 'inventoryBins',
      parent: 'warehouseId',
      refs: { warehouseId: 'warehouses' },
    }),
    lots: byManager({
      model: InventoryLot,
      list: 'inventoryLots',
      unnamed: true,
      parent: 'itemId',
      refs: { itemId: 'items' },
      links: ['itemId'],
    }),
    inventories: byManager({
      model: Inventory,
      list: 'inventories',
      readOnly: true,
      filters: ['type', 'createdAt', 'warehouseId'],
      order: ['-createdAt'],
      page: 25,
    }),
  },
};
