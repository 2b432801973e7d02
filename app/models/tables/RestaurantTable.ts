/*
 * Describes a restaurant table, with its status, its seats, its floor plan and the session now at
 * it, and builds its public link. Table and session import each other, so `nested` names classes
 * through functions, which look them up only when called.
 */
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { sanitizeContent } from '@/foundation/format/names';
import { Model, type OneOf } from '../Model';
import { FloorPlan } from './FloorPlan';
import { RestaurantTableSession } from './RestaurantTableSession';

export const RestaurantTableStatus = {
  AVAILABLE: 'available',
  RESERVED: 'reserved',
  IN_PROGRESS: 'in-progress',
  /** Waiting to be cleaned. */
  DIRTY: 'dirty',
} as const;
export type RestaurantTableStatus = OneOf<typeof RestaurantTableStatus>;

export class RestaurantTable extends Model {
  static override nested = { currentSession: () => RestaurantTableSession, floorPlan: () => FloorPlan };
  id: number | null = null;
  restaurantFloorplanId: number | null = null;
  status: RestaurantTableStatus | null = null;
  label: string | null = null;
  code: string | null = null;
  seats: number | null = null;
  currentSessionId: number | null = null;
  /**
   * Can point back to this table; the session's own `getSerialized` copes with that circle.
   */
  currentSession: RestaurantTableSession | null = null;
  floorPlan: FloorPlan | null = null;
  createdAt: string | null = null;
  updatedAt: string | null = null;

  generateShareLink() {
    // Encoding comes last, so that 'a/b?c' ends up as the single segment 'a%2Fb%3Fc'.
    return `${DeveloperConstants.TANDREL_SHOP}/tables/${encodeURIComponent(sanitizeContent(this.code ?? ''))}`;
  }
}
