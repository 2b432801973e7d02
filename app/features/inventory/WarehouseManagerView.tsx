/*
 * Lists the warehouses of a business and marks the one that is used by default. The rows come from
 * a single API call, and each is compared with the default worked out from all loaded warehouses.
 * A press opens the summary, while adding opens an empty form. Because one changed warehouse can
 * move the mark to another row, every change reloads the whole list.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import type { Owner } from '@/foundation/session';
import { inventory } from '@/foundation/texts/inventories/inventory';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { getDefaultPlace, type Warehouse } from '@/models/inventory/Warehouse';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(inventory, inventoryRecords);

/** Where the business keeps what it sells. */
class WarehouseManagerView extends RecordList<Warehouse> {
  about() {
    return {
      name: 'WarehouseManagerView',
      title: texts.inventory_warehouses,
      testID: 'inventory-warehouse-manager',
      empty: texts.inventory_warehouse_empty_title,
      emptyText: texts.inventory_warehouse_empty_text,
      icon: 'warehouse',
      add: texts.inventory_warehouse_add,
      event: 'WAREHOUSE_CHANGED',
      key: 'warehouse',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(InventoryApi).retrieveWarehouses(userId, businessId);
  }

  /** Which one is used first depends on all of them. */
  protected override changed() {
    // Replacing the changed row alone could leave the mark on two rows or on none.
    this.pages.load('refresh');
  }

  protected override canAdd() {
    // Adding depends on the professional permission; looking at the list and opening a warehouse
    // do not.
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  row(warehouse: Warehouse) {
    // Taken from the loaded items at each row, so the mark follows the list as it stands.
    const first = getDefaultPlace(this.pages.items);
    const bins = (warehouse.inventoryBins ?? []).map(({ name }) => name).join(', ');
    // The filter drops whichever part is missing, so no separator is left over. The default
    // warehouse with bins A and B shows its mark, then "A, B"; another one without bins gets no
    // subtitle.
    const subtitle = [warehouse.id === first?.id && texts.inventory_first, bins].filter(Boolean).join(' · ');
    return new OptionRowComponent({
      title: warehouse.name ?? '',
      subtitle: subtitle || undefined,
      icon: 'warehouse',
      onPress: () => this.open(warehouse),
      fixedHeight: true,
      testID: 'inventory-warehouse-manager-warehouse',
    });
  }

  open(warehouse: Warehouse | null) {
    const { navigation } = this.props;
    // Null comes from the wish to add, and the form takes the missing parameter as a new
    // warehouse.
    if (!warehouse) navigate(navigation, Screens.WAREHOUSE_DETAIL, {});
    else navigate(navigation, Screens.WAREHOUSE_SUMMARY, { warehouseSerialized: warehouse.getSerialized() });
  }
}

export default withAppearance(WarehouseManagerView);
