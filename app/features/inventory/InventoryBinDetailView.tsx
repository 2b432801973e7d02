/*
 * Supplies what PlaceForm needs to edit a bin: captions and event, the bin to start from, and the
 * requests that create, update or delete it. The warehouse travels inside the bin, and save and
 * remove read it from there, so begin has to put it in.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import type { Owner } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { InventoryBin, type InventoryBinSerialized } from '@/models/inventory/InventoryBin';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { onceEmpty } from './onceEmpty';
import { PlaceForm } from './PlaceForm';

const texts = textsOf(inventoryRecords);

interface Params {
  warehouseId: number;
  inventoryBinSerialized?: InventoryBinSerialized;
}

/** A shelf of a warehouse, new or saved. */
class InventoryBinDetailView extends PlaceForm<InventoryBin, ScreenProps<Params>> {
  about() {
    // The as const below keeps event and key as literal types instead of plain strings.
    return {
      name: 'InventoryBinDetailView',
      title: this.isNew ? texts.inventory_bin_add : texts.inventory_bin_edit,
      testID: 'inventory-bin-detail',
      event: 'BIN_CHANGED',
      key: 'inventoryBin',
    } as const;
  }

  begin() {
    const { inventoryBinSerialized, warehouseId } = this.props.route.params ?? {};
    // A serialized bin wins and brings its own warehouse; the one from the route is used just for
    // a new bin, and becomes null if it is missing.
    return inventoryBinSerialized?.deserialize() ?? new InventoryBin().copyWith({ warehouseId: warehouseId ?? null });
  }

  save({ userId, businessId }: Owner, bin: InventoryBin) {
    const client = ConnectionManager.getInstance(InventoryApi);
    return this.isNew
      ? client.createBin(userId, businessId, bin.warehouseId, bin)
      : client.updateBin(userId, businessId, bin.warehouseId, bin);
  }

  protected override remove({ userId, businessId }: Owner, { id, warehouseId }: InventoryBin) {
    return onceEmpty(ConnectionManager.getInstance(InventoryApi).deleteBin(userId, businessId, warehouseId, id));
  }
}

export default withAppearance(InventoryBinDetailView);
