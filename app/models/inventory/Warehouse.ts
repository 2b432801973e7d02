import { Model, twinOf } from '../Model';

/** A place where stock is kept. */
export class Warehouse extends Model {
  static override dates = ['createdAt'];
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  reference: string | null = null;
  name: string | null = null;
  /** The highest is where lines are taken from unless somebody chooses. */
  priority: number | null = null;
  createdAt: Date | null = null;

  getSerialized() {
    return new WarehouseSerialized(JSON.stringify(this));
  }
}
export class WarehouseSerialized extends twinOf(() => Warehouse) {}
