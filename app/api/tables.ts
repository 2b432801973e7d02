import { FloorPlan } from '@/models/tables/FloorPlan';
import { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { ApiCore, type Id } from './core/ApiCore';
import { one } from './core/answers';

/** The tables of a restaurant and the parties that sit at them. */
export class TablesApi extends ApiCore {
  getTableSession(userId: Id, businessId: Id, sessionId: Id) {
    const key = userId ? 'TABLE_SESSION_USERS_GET' : 'TABLE_SESSION_BUSINESS_GET';
    return this.call(key, { userId, businessId, sessionId }, {}, one(RestaurantTableSession));
  }

  retrieveFloorPlan(userId: Id, businessId: Id, id: Id) {
    return this.call(
      userId ? 'FLOOR_PLANS_USERS_GET' : 'FLOOR_PLANS_BUSINESS_GET',
      { userId, businessId, id },
      {},
      one(FloorPlan),
    );
  }
}
