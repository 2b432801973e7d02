import { Model, twinOf } from '../Model';
import { InventoryBin } from './InventoryBin';

/** A place where stock is kept. */
export class Warehouse extends Model {
  static override nested = { inventoryBins: () => InventoryBin };
  static override dates = ['createdAt'];
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  reference: string | null = null;
  name: string | null = null;
  priority: number | null = null;
  createdAt: Date | null = null;
  inventoryBins: InventoryBin[] | null = null;

  getSerialized() {
    return new WarehouseSerialized(JSON.stringify(this));
  }
}
export class WarehouseSerialized extends twinOf(() => Warehouse) {}

/** The warehouse or bin to use unless somebody chooses: the highest priority, and of equals the first. */
export const getDefaultPlace = <Place extends { id: number | null; priority: number | null }>(
  places: readonly Place[] | null,
) => {
  const rank = (place: Place) => place.priority ?? Number.NEGATIVE_INFINITY;
  const higher = (best: Place | null, place: Place) => (best && rank(place) <= rank(best) ? best : place);
  return (places ?? []).filter(({ id }) => id).reduce<Place | null>(higher, null);
};
