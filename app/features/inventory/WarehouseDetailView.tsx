/*
 * Creates, edits or deletes one warehouse through the inventory API. The route may bring a
 * serialized warehouse, which becomes the record to edit; without it the form begins with an empty
 * one. The form base hands the record and its owner to saving and removing, and the action taken
 * decides which screen comes next.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { Warehouse, type WarehouseSerialized } from '@/models/inventory/Warehouse';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { onceEmpty } from './onceEmpty';
import { PlaceForm } from './PlaceForm';

const texts = textsOf(inventoryRecords);

/** A warehouse, new or saved. */
class WarehouseDetailView extends PlaceForm<Warehouse, ScreenProps<{ warehouseSerialized?: WarehouseSerialized }>> {
  about() {
    return {
      name: 'WarehouseDetailView',
      title: this.isNew ? texts.inventory_warehouse_add : texts.inventory_warehouse_edit,
      testID: 'inventory-warehouse-detail',
      event: 'WAREHOUSE_CHANGED',
      key: 'warehouse',
    } as const;
  }

  begin() {
    // Missing parameters are no error: they are how the list asks for a new warehouse.
    return this.props.route.params?.warehouseSerialized?.deserialize() ?? new Warehouse();
  }

  save({ userId, businessId }: Owner, warehouse: Warehouse) {
    const client = ConnectionManager.getInstance(InventoryApi);
    return this.isNew
      ? client.createWarehouse(userId, businessId, warehouse)
      : client.updateWarehouse(userId, businessId, warehouse);
  }

  protected override remove({ userId, businessId }: Owner, { id }: Warehouse) {
    return onceEmpty(ConnectionManager.getInstance(InventoryApi).deleteWarehouse(userId, businessId, id));
  }

  protected override leave(warehouse: Warehouse, action: EventAction) {
    const { navigation } = this.props;
    // A deleted warehouse has no summary to return to, so the list follows. Otherwise the summary
    // receives the warehouse passed in here, serialized, and so does not begin with the values
    // from before the edit.
    if (action === EventAction.DELETE) navigate(navigation, Screens.WAREHOUSE_MANAGER, {});
    else leaveFor(navigation, Screens.WAREHOUSE_SUMMARY, { warehouseSerialized: warehouse.getSerialized() });
  }
}

export default withAppearance(WarehouseDetailView);
