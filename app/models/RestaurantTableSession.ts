/*
 * Describes a party's stay at a table, from which its orders and the table are built as records,
 * and lets the whole travel as text.
 */
import { Model, twinOf } from './Model';
import { Order } from './Order';
import { RestaurantTable } from './RestaurantTable';

/** One party at a table, with its orders; open while `closedAt` is null. */
export class RestaurantTableSession extends Model {
  static override nested = { orders: () => Order, restaurantTable: () => RestaurantTable };
  id: number | null = null;
  restaurantTableId: number | null = null;
  customersCount: number | null = null;
  customerId: number | null = null;
  customerLabel: string | null = null;
  serverUserId: number | null = null;
  /**
   * The times of a session are not in `dates` and stay texts, while those of its orders become
   * Dates; convert before comparing the two.
   */
  openedAt: string | null = null;
  closedAt: string | null = null;
  ordersCount: number | null = null;
  orders: Order[] | null = null;
  restaurantTable: RestaurantTable | null = null;
  createdAt: string | null = null;
  updatedAt: string | null = null;
}
export class RestaurantTableSessionSerialized extends twinOf(() => RestaurantTableSession) {}
