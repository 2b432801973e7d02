import { type Json, Model, twinOf } from '../Model';
import { Order } from '../orders/Order';
import { RestaurantTable } from './RestaurantTable';

/**
 * One party at a table, with its orders; open while `closedAt` is null.
 * The table may hold the session in turn, so copy a session only through its twin.
 */
export class RestaurantTableSession extends Model {
  static override nested = { orders: () => Order, restaurantTable: () => RestaurantTable };
  id: number | null = null;
  restaurantTableId: number | null = null;
  customersCount: number | null = null;
  customerId: number | null = null;
  customerLabel: string | null = null;
  serverUserId: number | null = null;
  openedAt: string | null = null;
  closedAt: string | null = null;
  ordersCount: number | null = null;
  orders: Order[] | null = null;
  restaurantTable: RestaurantTable | null = null;
  createdAt: string | null = null;
  updatedAt: string | null = null;

  /** Writes each record once: what leads back to the session, its table or its orders is left out. */
  getSerialized() {
    const written = new Set<unknown>();
    const text = JSON.stringify(this, function (this: Json, key, value) {
      const record = this[key];
      if (!record || typeof record !== 'object' || record instanceof Date) return value;
      if (written.has(record)) return undefined;
      written.add(record);
      return value;
    });
    return new RestaurantTableSessionSerialized(text);
  }
}
export class RestaurantTableSessionSerialized extends twinOf(() => RestaurantTableSession) {}
