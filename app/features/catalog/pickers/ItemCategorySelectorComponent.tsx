/*
 * A picker for the category of an item, which can also lead to the form for a new one. Categories
 * come from the same read of the whole catalog that the item pickers use. A category written
 * elsewhere arrives by event and is handed to the sheet through noteWritten.
 */
import { EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { item as itemTexts } from '@/foundation/texts/items/item';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import { mayEditCatalog } from '../catalogAccess';
import { newCategoryAfter } from '../itemTypes';
import { readWholeCatalog } from '../readWholeCatalog';

const texts = textsOf(itemTexts, itemRecords);

interface CategorySelectorProps extends PickerProps {
  /**
   * Without it the sheet asks where to move the item.
   */
  title?: string;
  /** With it a new one can be made. */
  navigation?: Navigation & NonNullable<PickerProps['navigation']>;
}

/** The categories of the catalog, of which an item has one. */
class ItemCategorySelectorComponent extends PickerSheet<ItemCategory, CategorySelectorProps> {
  about() {
    return {
      name: 'ItemCategorySelectorComponent',
      title: this.props.title ?? texts.item_category_move,
      empty: texts.item_catalog_empty,
      icon: 'shape-outline',
      event: EventType.CATEGORY_CHANGED,
      testID: 'item-category-selector',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // The event can come without a category, when more than one thing has changed; then there is
    // nothing to note.
    this.listen(EventType.CATEGORY_CHANGED, ({ itemCategory }) => {
      if (itemCategory) this.noteWritten(itemCategory);
    });
  }

  /**
   * Asks for navigation as well as the right to edit, and add relies on the first when it asserts
   * that navigation is there.
   */
  protected override canAdd() {
    return !!this.props.navigation && mayEditCatalog();
  }
  override add(name: string) {
    // The new category is placed below those loaded: after priorities 0, 1 and 4 it gets 5, and
    // with none loaded 0. It travels in serialized form as a screen parameter.
    navigate(this.props.navigation!, Screens.ITEM_SERVICE_CATEGORY_DETAIL, {
      itemCategorySerialized: newCategoryAfter(this.pages.items ?? [], name).getSerialized(),
      isAwaited: true,
    });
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
