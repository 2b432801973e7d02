/*
 * A picker for one line of a recipe, built on PickerSheet. The whole catalog is read for the owner
 * and then cut down to the kinds that can be an ingredient; name and codes serve as the text of
 * each item.
 */
import type { Owner } from '@/foundation/session';
import { item as itemTexts } from '@/foundation/texts/items/item';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type Item, ItemType } from '@/models/catalog/Item';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import CatalogItemRow from '../CatalogItemRow';
import { codesAndName } from '../codesAndName';
import { readWholeCatalog } from '../readWholeCatalog';

const texts = textsOf(itemTexts, itemRecords);

/** What a recipe can be made of. */
class IngredientSelectorComponent extends PickerSheet<Item> {
  about() {
    return {
      name: 'IngredientSelectorComponent',
      title: texts.item_ingredient_select,
      empty: texts.item_catalog_empty,
      icon: 'playlist-plus',
      event: 'ITEM_CHANGED',
      testID: 'ingredient-selector',
    } as const;
  }

  async fetch(owner: Owner) {
    const { items } = await readWholeCatalog(owner);
    // Products and bundles stay, while services, coupons, raffles and gift cards are left out.
    return items.filter(({ type }) => type === ItemType.PRODUCT || type === ItemType.BUNDLE);
  }

  words(item: Item) {
    return codesAndName(item);
  }

  /**
   * Takes just the press from the choice, so the row is given no selected state.
   */
  row(item: Item, { onPress }: { onPress: () => void }) {
    return new CatalogItemRow({ item, onPress, testID: `ingredient-selector-${item.name}` });
  }
}

export default withAppearance(IngredientSelectorComponent);
