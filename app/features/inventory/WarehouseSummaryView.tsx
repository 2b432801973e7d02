/*
 * Shows one warehouse with its facts and its bins, and leads to the forms for both. It begins with
 * the serialized warehouse from the route, while fetch asks the API for the current one by the
 * same id. Changes of a bin load the record again, because the bins are part of the warehouse. One
 * permission decides whether bins can be added or opened.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import type { Owner } from '@/foundation/session';
import { inventory } from '@/foundation/texts/inventories/inventory';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { InventoryBin } from '@/models/inventory/InventoryBin';
import type { Warehouse, WarehouseSerialized } from '@/models/inventory/Warehouse';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(inventory, inventoryRecords);

/** One warehouse with its shelves. */
class WarehouseSummaryView extends RecordSummary<Warehouse, ScreenProps<{ warehouseSerialized: WarehouseSerialized }>> {
  about() {
    return {
      name: 'WarehouseSummaryView',
      title: texts.inventory_warehouse,
      testID: 'inventory-warehouse-summary',
      event: 'WAREHOUSE_CHANGED',
      key: 'warehouse',
    } as const;
  }

  protected override begin() {
    // Gives null when the route brings no warehouse, a case that fetch has to cope with as well.
    return this.props.route.params?.warehouseSerialized?.deserialize() ?? null;
  }

  fetch({ userId, businessId }: Owner) {
    // Only the id is taken from the route. Without a warehouse it is null, and the request is
    // still made.
    const { id = null } = this.begin() ?? {};
    return ConnectionManager.getInstance(InventoryApi).retrieveWarehouse(userId, businessId, id);
  }

  override componentDidMount() {
    super.componentDidMount();
    // A bin is edited on a screen of its own and announces its own event, so listening for the
    // warehouse alone would leave the shelves here outdated.
    this.listen('BIN_CHANGED', () => this.loadData(true));
  }

  protected override canAct() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  protected override openForm(warehouse: Warehouse) {
    navigate(this.props.navigation, Screens.WAREHOUSE_DETAIL, { warehouseSerialized: warehouse.getSerialized() });
  }

  private openBin(warehouseId: number, bin?: InventoryBin) {
    // The warehouse id goes along even for a new bin, which has no other tie to its warehouse yet.
    // Leaving out the bin makes the serialized parameter undefined.
    navigate(this.props.navigation, Screens.INVENTORY_BIN_DETAIL, {
      warehouseId,
      inventoryBinSerialized: bin?.getSerialized(),
    });
  }

  sections({ id, name, reference, priority, inventoryBins }: Warehouse) {
    // A warehouse without a list of bins is treated like one with an empty list, and both show the
    // empty section.
    const bins = inventoryBins ?? [];
    // Asked once for the whole section. Without the permission the handlers are undefined, so the
    // bins are still listed but their rows lead nowhere. A priority of 0 is shown as 0, since the
    // dash stands only for null or undefined.
    const canAct = this.canAct();
    return [
      {
        side: true,
        body: (
          <Section>
            <FactRow label={texts.inventory_place_name} value={name ?? ''} strong />
            {!!reference && <FactRow label={texts.inventory_place_reference} value={reference} />}
            <FactRow label={texts.inventory_priority} value={String(priority ?? '—')} />
          </Section>
        ),
      },
      {
        body: (
          <Section
            title={texts.inventory_bins}
            onPress={canAct ? () => this.openBin(id!) : undefined}
            testID="inventory-warehouse-summary-add-bin"
          >
            {bins.map(bin => (
              <OptionRowComponent
                key={bin.id}
                title={bin.name ?? ''}
                subtitle={bin.reference ?? undefined}
                icon="bookshelf"
                onPress={canAct ? () => this.openBin(id!, bin) : undefined}
                testID="inventory-warehouse-summary-bin"
              />
            ))}
            {!bins.length && <EmptySectionComponent icon="bookshelf" title={texts.inventory_bin_empty} />}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(WarehouseSummaryView);
