/*
 * A picker over the items of the catalog, built on PickerSheet. The sheet's hooks are filled in
 * here: fetch reads the whole catalog for the owner, words gives the name and codes of an item as
 * one text, and row draws it.
 */
import type { Owner } from '@/foundation/session';
import { item as itemTexts } from '@/foundation/texts/items/item';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import CatalogItemRow from '../CatalogItemRow';
import { codesAndName } from '../codesAndName';
import { readWholeCatalog } from '../readWholeCatalog';

const texts = textsOf(itemTexts);

interface CatalogItemProps extends PickerProps {
  /**
   * Given by whoever opens the picker, as the same list serves several purposes.
   */
  title: string;
  /**
   * Left out, it means that several may be chosen.
   */
  single?: boolean;
  onlyWashes?: boolean;
}

/** Everything in the catalog, several at once unless only one is wanted. */
class CatalogItemSelectorComponent extends PickerSheet<Item, CatalogItemProps> {
  about() {
    return {
      name: 'CatalogItemSelectorComponent',
      title: this.props.title,
      empty: texts.item_catalog_empty,
      icon: 'tag-multiple-outline',
      event: 'ITEM_CHANGED',
      testID: 'catalog-item-selector',
      several: !this.props.single,
    } as const;
  }

  /**
   * The narrowing to washes happens after the whole catalog has been read, so it saves no request.
   */
  async fetch(owner: Owner) {
    const { items } = await readWholeCatalog(owner);
    return this.props.onlyWashes ? items.filter(({ isWash }) => isWash) : items;
  }

  words(item: Item) {
    return codesAndName(item);
  }

  row(item: Item, choice: { selected: boolean; onPress: () => void }) {
    return new CatalogItemRow({ item, ...choice, testID: `catalog-item-selector-${item.name}` });
  }
}

export default withAppearance(CatalogItemSelectorComponent);
