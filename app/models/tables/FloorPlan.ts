/*
 * Holds the floor plan of a business or a user, with its drawing untyped, and hands it on as JSON
 * text through its twin.
 */
import { Model, twinOf } from '../Model';

export class FloorPlan extends Model {
  id: number | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  name: string | null = null;
  description: string | null = null;
  /** The drawing, as the floor-plan editor saves it. */
  layout: unknown = null;
  /**
   * Typed as text and not listed in any `dates` here.
   */
  createdAt: string | null = null;
  updatedAt: string | null = null;

  getSerialized() {
    return new FloorPlanSerialized(JSON.stringify(this));
  }
}
export class FloorPlanSerialized extends twinOf(() => FloorPlan) {}
