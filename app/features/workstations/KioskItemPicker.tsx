/*
 * Lets people choose several catalog items as the extras of a kiosk. `fetch` loads the items,
 * `words` gives the text that belongs to each, and `row` draws it with its present choice.
 * `KioskFields` opens the sheet with the items chosen so far and stores the IDs of those it gets
 * back.
 */
import CatalogItemRow from '@/features/catalog/CatalogItemRow';
import { codesAndName } from '@/features/catalog/codesAndName';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import type { Item } from '@/models/catalog/Item';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(workstationDevices);

/** What a kiosk offers once more before its customers pay. */
class KioskItemPicker extends PickerSheet<Item> {
  about() {
    return {
      name: 'KioskItemPicker',
      title: texts.kiosk_extras,
      empty: texts.kiosk_extras_none,
      icon: 'playlist-plus',
      event: 'ITEM_CHANGED',
      testID: 'kiosk-item-picker',
      several: true,
      early: true,
    } as const;
  }

  /**
   * The call brings items and categories together; only the items go on to the sheet.
   */
  async fetch({ userId, businessId }: Owner) {
    const catalog = await ItemManager.getInstance().getItemsAndCategories(
      userId,
      businessId,
      false,
      false,
      false,
      true,
    );
    return catalog.items;
  }

  words(item: Item) {
    return codesAndName(item);
  }

  /**
   * The selection and the press handler come from the sheet and pass through as they are, so the
   * row keeps no choice of its own.
   */
  row(item: Item, choice: { selected: boolean; onPress: () => void }) {
    return new CatalogItemRow({ item, ...choice, testID: `kiosk-item-picker-${item.name}` });
  }
}

export default withAppearance(KioskItemPicker);
