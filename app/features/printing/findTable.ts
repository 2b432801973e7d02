import { ConnectionManager } from '@/api/ConnectionManager';
import { coalesceByKey } from '@/api/core/coalesce';
import { TablesApi } from '@/api/tables';
import { within } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import type { Order } from '@/models/orders/Order';
import type { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Nobody waits longer for the name of a table on paper. */
const PATIENCE_MS = 3_000;

/** Without a network, the plans that this device has seen last know where the guests sit. */
async function findOnPlan(sessionId: number, { userId, businessId }: Owner): Promise<RestaurantTableSession | null> {
  const client = ConnectionManager.getInstance(TablesApi);
  for (const floorPlan of await client.retrieveFloorPlans(userId, businessId)) {
    const tables = await client.retrieveFloorPlanTables(userId, businessId, floorPlan.id);
    const table = tables.find(({ currentSessionId }) => currentSessionId === sessionId);
    if (table?.currentSession) return table.currentSession.copyWith({ restaurantTable: table.copyWith({ floorPlan }) });
  }
  return null;
}

async function readSession(order: Order): Promise<RestaurantTableSession | null> {
  const owner = ApplicationManager.getInstance().getOwner();
  if (!order.restaurantTableSessionId || !owner) return null;
  const { userId, businessId } = owner;
  const client = ConnectionManager.getInstance(TablesApi);
  try {
    const session = await client.getTableSession(userId, businessId, order.restaurantTableSessionId);
    const table = session.restaurantTable;
    if (table?.restaurantFloorplanId && !table.floorPlan?.name)
      try {
        table.floorPlan = await client.retrieveFloorPlan(userId, businessId, table.restaurantFloorplanId);
      } catch (failure) {
        error('findTable/floorPlan', failure);
      }
    return session;
  } catch (failure) {
    error('findTable', failure);
    return findOnPlan(order.restaurantTableSessionId, owner);
  }
}

/** Where the guests of an order sit; null without an answer in time. Receipt and kitchen ticket ask at once. */
export const findTable = (order: Order): Promise<RestaurantTableSession | null> =>
  coalesceByKey(`findTable ${order.restaurantTableSessionId}`, () =>
    within('findTable', PATIENCE_MS, () => readSession(order)).catch(() => null),
  );
