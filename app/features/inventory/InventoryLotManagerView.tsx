/*
 * Lists the lots of one item and leads to the form for adding or editing one. `fetch` loads them
 * for the item in the route params, `row` turns a lot into a line with its number and dates, and
 * `open` hands a lot on in serialized form. One permission, asked in `canAdd`, also decides
 * whether a row can be pressed.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InventoryApi } from '@/api/inventory';
import { formatDateYear } from '@/foundation/format/dates';
import { todayInShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { InventoryLot } from '@/models/inventory/InventoryLot';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(inventoryRecords);

function describeDays({ expirationDate, productionDate }: InventoryLot) {
  // Strictly before today: a date equal to `todayInShop()` still gets the ordinary expiry label. A
  // lot without the date does not count as expired.
  const isExpired = !!expirationDate && expirationDate < todayInShop();
  const ends = isExpired ? texts.inventory_lot_expired : texts.inventory_lot_expiration_date;
  // Missing dates drop out before the join, so no separator is left hanging. With neither date the
  // result is an empty string, which `row` turns into no subtitle.
  return [
    expirationDate && `${ends}: ${formatDateYear(expirationDate)}`,
    productionDate && `${texts.inventory_lot_production_date}: ${formatDateYear(productionDate)}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** The batches of one item: what expires first is sold first. */
class InventoryLotManagerView extends RecordList<InventoryLot, ScreenProps<{ itemId: number }>> {
  about() {
    return {
      name: 'InventoryLotManagerView',
      title: texts.inventory_lot,
      testID: 'inventory-lot-manager',
      empty: texts.inventory_lot_empty_title,
      emptyText: texts.inventory_lot_empty_text,
      icon: 'order-numeric-ascending',
      add: texts.inventory_lot_add,
      event: 'LOT_CHANGED',
      key: 'inventoryLot',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(InventoryApi).retrieveLots(
      userId,
      businessId,
      this.props.route.params?.itemId ?? null,
    );
  }

  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  row(lot: InventoryLot) {
    return new OptionRowComponent({
      title: lot.lotNumber ?? '',
      subtitle: describeDays(lot) || undefined,
      icon: 'order-numeric-ascending',
      onPress: this.canAdd() ? () => this.open(lot) : undefined,
      fixedHeight: true,
      testID: 'inventory-lot-manager-lot',
    });
  }

  open(lot: InventoryLot | null) {
    // With null no lot goes along, and the detail form starts an empty one for the same item. The
    // route params must be there at this point, unlike in `fetch`, which falls back to null.
    navigate(this.props.navigation, Screens.INVENTORY_LOT_DETAIL, {
      itemId: this.props.route.params!.itemId,
      inventoryLotSerialized: lot?.getSerialized(),
    });
  }
}

export default withAppearance(InventoryLotManagerView);
