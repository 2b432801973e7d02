/*
 * Reads and writes floor plans and their tables, and follows the parties that sit at them. The
 * list of floor plans is read under a `keep` key, and the calls that create, update or delete a
 * plan name the same key as `changes`, which ties them to that list. A party is handled through
 * its session: opening one returns it, and its id is then needed to read, update, transfer or
 * close it. Transfers answer with a session id alone, while the other session calls give the whole
 * session.
 */
import { SimpleActionResponse } from '@/models/SimpleActionResponse';
import { FloorPlan } from '@/models/tables/FloorPlan';
import { RestaurantTable } from '@/models/tables/RestaurantTable';
import { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { list, one } from './core/answers';
import { hydrated } from './orderRecord';
import { url } from './urls/tables';

/** Where a party, or one of its orders, has gone. */
interface Moved {
  /**
   * The session to go on with after the move.
   */
  sessionId: number;
}
/**
 * Serves as the reader of both transfers. It copies the id and drops whatever else the answer
 * holds. The answer has to be an object, since taking null apart throws.
 */
const moved = ({ sessionId }: Moved): Moved => ({ sessionId });

/** The rooms and tables of a restaurant, and the parties that sit there. */
export class TablesApi extends ApiCore {
  // Floor plans ----------------------------------------------------------------------------------------------------------

  retrieveFloorPlans(userId: Id, businessId: Id) {
    const address = atOwner(url.FLOOR_PLANS_USERS_RETRIEVE, { userId, businessId });
    // The key uses the business where there is one and the person otherwise: business 5 with user
    // 9 gives `floor-plans 5`, no business gives `floor-plans 9`. The three methods that change
    // plans build the same text, so alter all four together.
    return this.get(address, list(FloorPlan, 'restaurantFloorplans'), { keep: `floor-plans ${businessId ?? userId}` });
  }

  retrieveFloorPlan(userId: Id, businessId: Id, id: Id) {
    return this.get(atOwner(url.FLOOR_PLANS_USERS_GET, { userId, businessId, id }), one(FloorPlan));
  }

  /**
   * Only the three named fields are sent; an id on the plan given is ignored.
   */
  createFloorPlan(userId: Id, businessId: Id, { name, description, layout }: FloorPlan) {
    const address = atOwner(url.FLOOR_PLANS_USERS_CREATE, { userId, businessId });
    const changes = `floor-plans ${businessId ?? userId}`;
    return this.post(address, { name, description, layout }, one(FloorPlan), { changes });
  }

  /**
   * The id comes from the plan itself and goes into the address, so the plan must have been saved
   * before.
   */
  updateFloorPlan(userId: Id, businessId: Id, { id, name, description, layout }: FloorPlan) {
    const address = atOwner(url.FLOOR_PLANS_USERS_UPDATE, { userId, businessId, id });
    const changes = `floor-plans ${businessId ?? userId}`;
    return this.put(address, { name, description, layout }, one(FloorPlan), { changes });
  }

  deleteFloorPlan(userId: Id, businessId: Id, id: Id) {
    const address = atOwner(url.FLOOR_PLANS_USERS_DELETE, { userId, businessId, id });
    return this.delete(address, one(SimpleActionResponse), { changes: `floor-plans ${businessId ?? userId}` });
  }

  retrieveFloorPlanTables(userId: Id, businessId: Id, floorplanId: Id) {
    const address = atOwner(url.FLOOR_PLAN_TABLES_USERS_RETRIEVE, { userId, businessId, floorplanId });
    // Keyed by the floor plan alone, so each plan has its own list of tables.
    return this.get(address, list(RestaurantTable, 'restaurantTables'), { keep: `tables ${floorplanId}` });
  }

  // Tables and their guests ----------------------------------------------------------------------------------------------

  /** Whoever comes second gets the party that a colleague has seated there. */
  openTableSession(
    userId: Id,
    businessId: Id,
    restaurantTableId: Id,
    customersCount: number | null,
    customerLabel: string | null,
  ) {
    // The table goes into the body, as there is no session yet that an address could name.
    const address = atOwner(url.TABLE_SESSION_USERS_OPEN, { userId, businessId });
    return this.post(address, { restaurantTableId, customersCount, customerLabel }, one(RestaurantTableSession));
  }

  getTableSession(userId: Id, businessId: Id, sessionId: Id) {
    const address = atOwner(url.TABLE_SESSION_USERS_GET, { userId, businessId, sessionId });
    // `hydrated` is the query that `updateTableSession` sends, too, so a session is asked for in
    // the same form after reading and after updating. Opening and closing do without it.
    return this.get(address, one(RestaurantTableSession), { query: hydrated });
  }

  /**
   * Both values are sent each time. To change one, pass the other as it stands, since null goes
   * out as null.
   */
  updateTableSession(
    userId: Id,
    businessId: Id,
    sessionId: Id,
    customersCount: number | null,
    customerLabel: string | null,
  ) {
    const address = atOwner(url.TABLE_SESSION_USERS_UPDATE, { userId, businessId, sessionId });
    return this.put(address, { customersCount, customerLabel }, one(RestaurantTableSession), { query: hydrated });
  }

  closeTableSession(userId: Id, businessId: Id, sessionId: Id) {
    const address = atOwner(url.TABLE_SESSION_USERS_CLOSE, { userId, businessId, sessionId });
    // The address says everything, so the body is an empty object.
    return this.put(address, {}, one(RestaurantTableSession));
  }

  /**
   * `tableId` is the table the party goes to; the table it leaves follows from the session. Use
   * the id in the answer afterwards, not the one passed in.
   */
  transferTableSession(userId: Id, businessId: Id, sessionId: Id, tableId: Id) {
    const address = atOwner(url.TABLE_SESSION_USERS_TRANSFER, { userId, businessId, sessionId });
    return this.put(address, { tableId }, moved);
  }

  /**
   * Moves a single order, so the address names the order as well as its session. The answer tells
   * which session holds it now.
   */
  transferOrder(userId: Id, businessId: Id, sessionId: Id, orderId: Id, tableId: Id) {
    const address = atOwner(url.TABLE_SESSION_ORDER_USERS_TRANSFER, { userId, businessId, sessionId, orderId });
    return this.put(address, { tableId }, moved);
  }

  /**
   * Returns the table as the server answers it, so the caller can replace its own copy.
   */
  setTableDirty(userId: Id, businessId: Id, tableId: Id) {
    return this.put(atOwner(url.TABLE_USERS_DIRTY, { userId, businessId, tableId }), {}, one(RestaurantTable));
  }

  setTableAvailable(userId: Id, businessId: Id, tableId: Id) {
    return this.put(atOwner(url.TABLE_USERS_AVAILABLE, { userId, businessId, tableId }), {}, one(RestaurantTable));
  }

  /** Without the table that a party leaves. */
  getAvailableTables(userId: Id, businessId: Id, excludeTableId?: Id) {
    const address = atOwner(url.TABLE_USERS_AVAILABLE_LIST, { userId, businessId });
    // The test is for truth, so undefined, null and 0 all drop the query altogether, while 12
    // gives `{ excludeTableId: 12 }`.
    const query = excludeTableId ? { excludeTableId } : undefined;
    return this.get(address, list(RestaurantTable, 'restaurantTables'), { query });
  }
}
