import { newUuid } from '@/foundation/uuid';
import { Item } from '../catalog/Item';
import type { ItemMeasure, ItemUnits } from '../catalog/ItemUnits';
import { Model, type OneOf, twinOf } from '../Model';
import { InventoryBin } from './InventoryBin';
import { InventoryLot } from './InventoryLot';
import { Warehouse } from './Warehouse';

export const InventoryMovementType = {
  /** More of it. */
  IN: 'in',
  OUT: 'out',
} as const;
export type InventoryMovementType = OneOf<typeof InventoryMovementType>;

/** A line of an inventory document: so much of one item, into or out of one place. */
export class InventoryMovement extends Model {
  static override nested = {
    item: () => Item,
    warehouse: () => Warehouse,
    inventoryBin: () => InventoryBin,
    inventoryLot: () => InventoryLot,
  };
  static override dates = ['createdAt'];
  id: number | null = null;
  /** Made by the device, so that a line is known before it is saved. */
  reference: string | null = null;
  inventoryId: number | null = null;
  warehouseId: number | null = null;
  itemId: number | null = null;
  inventoryLotId: number | null = null;
  inventoryBinId: number | null = null;
  /** None for what was counted. */
  type: InventoryMovementType | null = null;
  /** In the unit of the item's stock, as `measure` and `unit` say. */
  quantity: number | null = null;
  measure: ItemMeasure | null = null;
  unit: ItemUnits | null = null;
  /** As somebody entered it. */
  originalQuantity: number | null = null;
  originalMeasure: ItemMeasure | null = null;
  originalUnit: ItemUnits | null = null;
  /** What was sold, when this line is one of its ingredients. */
  sourceItemId: number | null = null;
  sourceOrderProductId: number | null = null;
  /** What was counted, which the stock becomes. */
  balanceQuantity: number | null = null;
  cost: number | null = null;
  /** The same on the two lines of one transfer. */
  transferReference: string | null = null;
  createdAt: Date | null = null;
  item: Item | null = null;
  warehouse: Warehouse | null = null;
  inventoryBin: InventoryBin | null = null;
  inventoryLot: InventoryLot | null = null;

  /** One piece of an item. */
  loadFromItem(item: object) {
    this.item = new Item().deserialize(item);
    this.itemId = this.item.id;
    this.quantity = 1;
    this.reference ??= newUuid();
    return this;
  }

  getSerialized() {
    return new InventoryMovementSerialized(JSON.stringify(this));
  }
}
export class InventoryMovementSerialized extends twinOf(() => InventoryMovement) {}
