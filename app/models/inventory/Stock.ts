import { Item } from '../catalog/Item';
import { Model } from '../Model';
import { InventoryBin } from './InventoryBin';
import { InventoryLot } from './InventoryLot';
import { Warehouse } from './Warehouse';

/** How much of an item there is in one place. */
export class Stock extends Model {
  static override nested = {
    item: () => Item,
    warehouse: () => Warehouse,
    inventoryBin: () => InventoryBin,
    inventoryLot: () => InventoryLot,
  };
  static override dates = ['createdAt'];
  id: number | null = null;
  itemId: number | null = null;
  warehouseId: number | null = null;
  inventoryBinId: number | null = null;
  inventoryLotId: number | null = null;
  /** In the unit of the item's stock. */
  quantity: number | null = null;
  createdAt: Date | null = null;
  item: Item | null = null;
  warehouse: Warehouse | null = null;
  inventoryBin: InventoryBin | null = null;
  inventoryLot: InventoryLot | null = null;
}
