import { Warehouse } from '@/models/inventory/Warehouse';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { list } from './core/answers';
import { url } from './urls/inventory';

/** Where stock is kept, and how much. */
export class InventoryApi extends ApiCore {
  retrieveWarehouses(userId: Id, businessId: Id) {
    const address = atOwner(url.INVENTORY_USERS_WAREHOUSE_RETRIEVE, { userId, businessId });
    return this.get(address, list(Warehouse, 'warehouses'));
  }
}
