import { Warehouse } from '@/models/inventory/Warehouse';
import { ApiCore, type Id } from './core/ApiCore';
import { list } from './core/answers';

/** Where stock is kept, and how much. */
export class InventoryApi extends ApiCore {
  retrieveWarehouses(userId: Id, businessId: Id) {
    const key = userId ? 'INVENTORY_USERS_WAREHOUSE_RETRIEVE' : 'INVENTORY_BUSINESS_WAREHOUSE_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, list(Warehouse, 'warehouses'));
  }
}
