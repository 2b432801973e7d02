import { toFiniteNumber } from '../amounts';
import { Model, twinOf } from '../Model';

/** A named cost, such as packaging, that items can include in theirs. */
export class CostElement extends Model {
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  name: string | null = null;
  cost: number | null = null;

  protected override normalize() {
    if (this.cost !== null) this.cost = toFiniteNumber(this.cost) ?? 0;
  }

  getSerialized() {
    return new CostElementSerialized(JSON.stringify(this));
  }
}
export class CostElementSerialized extends twinOf(() => CostElement) {}
