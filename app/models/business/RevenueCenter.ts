/*
 * Holds the fields of a revenue center and makes sure on reading that `archived` is a real
 * boolean.
 */
import { Model, twinOf } from '../Model';

/** A part of a business under which sales are grouped. */
export class RevenueCenter extends Model {
  id: number | null = null;
  businessId: number | null = null;
  name: string | null = null;
  startDate: string | null = null;
  endDate: string | null = null;
  archived: boolean | null = null;
  createdAt: string | null = null;

  protected override normalize() {
    const archived: unknown = this.archived;
    // 1 and true become true, 0 becomes false. Null stays null, so "not known" remains distinct
    // from "not archived".
    if (archived !== null) this.archived = archived === true || archived === 1;
  }

  getSerialized() {
    return new RevenueCenterSerialized(JSON.stringify(this));
  }
}
export class RevenueCenterSerialized extends twinOf(() => RevenueCenter) {}
