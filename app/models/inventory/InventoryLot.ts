/*
 * Holds the fields of one lot and copies them by way of JSON into a twin. Expiry and production
 * are declared as whole days, apart from the moment in `createdAt`.
 */
import { Model, twinOf } from '../Model';

export class InventoryLot extends Model {
  static override dates = ['createdAt'];
  static override wholeDays = ['expirationDate', 'productionDate'];
  id: number | null = null;
  itemId: number | null = null;
  lotNumber: string | null = null;
  expirationDate: Date | null = null;
  productionDate: Date | null = null;
  priority: number | null = null;
  createdAt: Date | null = null;

  getSerialized() {
    return new InventoryLotSerialized(JSON.stringify(this));
  }
}
export class InventoryLotSerialized extends twinOf(() => InventoryLot) {}
