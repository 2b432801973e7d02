/*
 * Maps the inventory screens for businesses to functions that import their views. A view's module
 * is requested only when its function is called, so reading this map loads none of them.
 */
import { Screens } from '@/shell/navigation/Screens';

export const inventory = {
  screens: {
    business: {
      // The arrow matters: a bare import() would start loading as soon as this object is built.
      [Screens.INVENTORY_MANAGEMENT]: () => import('./InventoryManagementView'),
      [Screens.INVENTORY_STOCK]: () => import('./StockTrayListView'),
      [Screens.INVENTORY_MOVEMENT_LIST]: () => import('./InventoryTrayListView'),
      [Screens.INVENTORY_MOVEMENT_SUMMARY]: () => import('./InventorySummaryView'),
      [Screens.INVENTORY_MOVEMENT_DETAIL]: () => import('./InventoryMovementView'),
      [Screens.INVENTORY_FROM_FILE_SUMMARY]: () => import('./InventoryFromFileSummaryView'),
      [Screens.ITEM_INVENTORY_MOVEMENTS]: () => import('./ItemInventoryMovementsListView'),
      [Screens.INVENTORY_LOT_MANAGER]: () => import('./InventoryLotManagerView'),
      [Screens.INVENTORY_LOT_DETAIL]: () => import('./InventoryLotDetailView'),
      [Screens.WAREHOUSE_MANAGER]: () => import('./WarehouseManagerView'),
      [Screens.WAREHOUSE_SUMMARY]: () => import('./WarehouseSummaryView'),
      [Screens.WAREHOUSE_DETAIL]: () => import('./WarehouseDetailView'),
      [Screens.INVENTORY_BIN_DETAIL]: () => import('./InventoryBinDetailView'),
    },
  },
};
