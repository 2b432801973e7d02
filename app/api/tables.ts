import { FloorPlan } from '@/models/tables/FloorPlan';
import { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { one } from './core/answers';
import { url } from './urls/tables';

/** The tables of a restaurant and the parties that sit at them. */
export class TablesApi extends ApiCore {
  getTableSession(userId: Id, businessId: Id, sessionId: Id) {
    const address = atOwner(url.TABLE_SESSION_USERS_GET, { userId, businessId, sessionId });
    return this.get(address, one(RestaurantTableSession));
  }

  retrieveFloorPlan(userId: Id, businessId: Id, id: Id) {
    return this.get(atOwner(url.FLOOR_PLANS_USERS_GET, { userId, businessId, id }), one(FloorPlan));
  }
}
