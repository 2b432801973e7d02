/*
 * Declares who may reach the stock of a business and in what form it is read and written.
 * Warehouses, bins and lots are plain resources for managers, while documents of movements are
 * written by staff through the rules at the top. Those rules hand over to functions that keep
 * documents and quantities in step, which is why inventories and stocks are read-only as
 * resources. Rows in stocks point at a warehouse, bin or lot through the columns that neededBy
 * names, and a place that still holds something cannot be deleted.
 */
import { Inventory } from '@/models/inventory/Inventory';
import { InventoryBin } from '@/models/inventory/InventoryBin';
import { InventoryLot } from '@/models/inventory/InventoryLot';
import { Stock } from '@/models/inventory/Stock';
import { Warehouse } from '@/models/inventory/Warehouse';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import type { Call } from '../rest/call';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { byManager, byStaff, inLauncher } from '../rest/who';
import { changeDocument, createDocument, deleteDocument, documentComposer, placeComposer } from './inventory/documents';
import { readFile } from './inventory/fromFile';
import { readStats } from './inventory/stats';

/**
 * Asked for wherever stock is read: the statistics, the documents and the quantities by place.
 */
const inStock = [Permission.LAUNCHER_INVENTORY];

/**
 * Takes the call first and then one warehouse at a time, and answers with a copy that carries its
 * bins, so the stored row stays without them.
 */
const withBins =
  ({ records, owner }: Call) =>
  (warehouse: Row) => ({ ...warehouse, inventoryBins: records.list('bins', owner, { warehouseId: warehouse.id }) });

/** Where goods lie, and what has come and gone. `inventory/book.ts` alone changes what there is. */
export const inventory: Family = {
  rules: {
    'POST INVENTORY_BUSINESS_INVENTORY_CREATE': byStaff(createDocument),
    'PUT INVENTORY_BUSINESS_INVENTORY_UPDATE': byStaff(changeDocument),
    'DELETE INVENTORY_BUSINESS_INVENTORY_DELETE': byStaff(deleteDocument),
    'POST INVENTORY_BUSINESS_INVENTORY_FROM_FILE': byStaff(readFile),
    'GET INVENTORY_BUSINESS_STATS': inLauncher(inStock, byStaff(readStats)),
  },
  resources: {
    warehouses: byManager({
      model: Warehouse,
      list: 'warehouses',
      neededBy: { stocks: 'warehouseId' },
      compose: withBins,
    }),
    bins: byManager({
      model: InventoryBin,
      list: 'inventoryBins',
      parent: 'warehouseId',
      refs: { warehouseId: 'warehouses' },
      neededBy: { stocks: 'inventoryBinId' },
    }),
    lots: byManager({
      model: InventoryLot,
      list: 'inventoryLots',
      unnamed: true,
      parent: 'itemId',
      refs: { itemId: 'items' },
      links: ['itemId'],
      neededBy: { stocks: 'inventoryLotId' },
    }),
    inventories: inLauncher(
      inStock,
      byStaff({
        model: Inventory,
        list: 'inventories',
        readOnly: true,
        filters: ['type', 'createdAt', 'reference', 'inventoryMovements[].itemId as itemId'],
        order: ['-createdAt'],
        page: 25,
        links: ['orderId', 'orderRefundId', 'expenseId', 'invoiceId', 'firstReference'],
        compose: documentComposer,
      }),
    ),
    stocks: inLauncher(
      inStock,
      byStaff({
        model: Stock,
        list: 'stocks',
        readOnly: true,
        filters: ['warehouseId', 'itemId'],
        links: ['itemId'],
        compose: placeComposer,
      }),
    ),
  },
};
