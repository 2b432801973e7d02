/*
 * A picker sheet over the whole catalog in which several items can be chosen. `fetch` reads the
 * catalog and passes on its items, `words` gives the codes and name of each, and `row` draws it
 * with the shared catalog row.
 */
import type { Owner } from '@/foundation/session';
import { item as itemTexts } from '@/foundation/texts/items/item';
import { textsOf } from '@/foundation/texts/Localization';
import { menu as menuTexts } from '@/foundation/texts/menu';
import type { Item } from '@/models/catalog/Item';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import CatalogItemRow from '../catalog/CatalogItemRow';
import { codesAndName } from '../catalog/codesAndName';
import { readWholeCatalog } from '../catalog/readWholeCatalog';

const texts = textsOf(menuTexts, itemTexts);

/** Everything in the catalog, several at once. */
class MenuItemSelectorComponent extends PickerSheet<Item> {
  about() {
    return {
      name: 'MenuItemSelectorComponent',
      title: texts.menu_item_add,
      empty: texts.item_catalog_empty,
      icon: 'silverware-fork-knife',
      event: 'ITEM_CHANGED',
      testID: 'menu-item-selector',
      several: true,
    } as const;
  }

  /**
   * `readWholeCatalog` returns more than the sheet needs, so only `items` is taken from its
   * result.
   */
  async fetch(owner: Owner) {
    return (await readWholeCatalog(owner)).items;
  }

  words(item: Item) {
    return codesAndName(item);
  }

  /**
   * `choice` brings the selected state and the press handler from the sheet; the row only shows
   * and forwards them and keeps no selection itself.
   */
  row(item: Item, choice: { selected: boolean; onPress: () => void }) {
    return new CatalogItemRow({ item, ...choice, testID: `menu-item-selector-${item.name}` });
  }
}

export default withAppearance(MenuItemSelectorComponent);
