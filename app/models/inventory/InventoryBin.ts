/*
 * Holds the fields of one bin, null until filled, and copies them by way of JSON into a twin;
 * `createdAt` stays text here.
 */
import { Model, twinOf } from '../Model';

/** A shelf or drawer of a warehouse. */
export class InventoryBin extends Model {
  id: number | null = null;
  warehouseId: number | null = null;
  reference: string | null = null;
  name: string | null = null;
  priority: number | null = null;
  createdAt: string | null = null;

  getSerialized() {
    return new InventoryBinSerialized(JSON.stringify(this));
  }
}
export class InventoryBinSerialized extends twinOf(() => InventoryBin) {}
