import type { Owner } from '@/foundation/session';
import { item as itemTexts } from '@/foundation/texts/items/item';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import { readWholeCatalog } from '../readWholeCatalog';

const texts = textsOf(itemTexts, itemRecords);

/** The categories of the catalog, of which an item has one. */
class ItemCategorySelectorComponent extends PickerSheet<ItemCategory, PickerProps & { title?: string }> {
  about() {
    return {
      name: 'ItemCategorySelectorComponent',
      title: this.props.title ?? texts.item_category_move,
      empty: texts.item_catalog_empty,
      icon: 'shape-outline',
      event: 'CATEGORY_CHANGED',
      testID: 'item-category-selector',
    } as const;
  }

  async fetch(owner: Owner) {
    return (await readWholeCatalog(owner)).categories;
  }

  words({ name }: ItemCategory) {
    return name ?? '';
  }

  row({ name }: ItemCategory, choice: { selected: boolean; onPress: () => void }) {
    return new ChoiceRowComponent({ title: name ?? '', ...choice, testID: `item-category-selector-${name}` });
  }
}

export default withAppearance(ItemCategorySelectorComponent);
