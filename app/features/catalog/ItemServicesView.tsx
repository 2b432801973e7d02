/*
 * Lists the items of one category and lets people open, add, reorder and copy them, on top of the
 * shared behaviour of `CatalogList`. The category comes from the route and is then kept in a field
 * of the view, which change events bring up to date. Items held in the cache fill the list before
 * the first fetch, and events about single items pass through `changed`. New items take their
 * category, their place and, where it helps, the text of a fruitless search from what the view
 * holds at that moment.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import type { Upload } from '@/api/core/forms';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { EventAction } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item, ItemType } from '@/models/catalog/Item';
import { ItemCategory, type ItemCategorySerialized } from '@/models/catalog/ItemCategory';
import { navigate, replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { Action } from '@/ui/archetypes/ActionSheet';
import type { Place } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import CatalogItemRow from './CatalogItemRow';
import { CatalogList } from './CatalogList';
import { mayEditCatalog } from './catalogAccess';
import { announceCatalog, forgetSold } from './catalogChanges';
import { codesAndName } from './codesAndName';
import { itemTypeActions, newItemAmong, placeBelow } from './itemTypes';

const texts = textsOf(itemRecords);

/**
 * Eight to fourteen digits and nothing else: "12345678" matches, "1234567" and "1234 5678" do not.
 */
const BARCODE = /^\d{8,14}$/;

/** What one category holds. */
class ItemServicesView extends CatalogList<Item, ScreenProps<{ itemCategorySerialized: ItemCategorySerialized }>> {
  /**
   * Read once, when the view is constructed; later changes arrive through
   * `handleOnCategoryChanged`. Without route params an empty category stands in, so the methods
   * below need not check for a missing one.
   */
  private itemCategory = this.props.route.params?.itemCategorySerialized.deserialize() ?? new ItemCategory();

  about() {
    return {
      name: 'ItemServicesView',
      title: this.itemCategory?.name ?? '',
      testID: 'item-services',
      empty: texts.item_service_empty_title,
      emptyText: texts.item_service_empty_text,
      icon: 'briefcase-plus-outline',
      add: texts.item_service_add,
      event: 'ITEM_CHANGED',
      key: 'item',
      lineFrom: 88,
    } as const;
  }

  /**
   * Gives every item retrieved the category it belongs to. That category is rebuilt from `id`,
   * `name` and `color` alone, and all items of one answer share the same instance, so a change
   * made to it through one item shows in the others.
   */
  async fetch({ userId, businessId }: Owner) {
    const { id, name, color } = this.itemCategory;
    const items = await ConnectionManager.getInstance(CatalogApi).retrieveCategoryItems(userId, businessId, id);
    const itemCategory = new ItemCategory().copyWith({ id, name, color });
    return items.map(item => Object.assign(item, { itemCategory }));
  }

  override componentDidMount() {
    // Whoever comes from the catalog has read them a moment ago, and need not wait for them again.
    const held = ItemManager.getInstance().retrieveItemCategory(this.itemCategory.id)?.items;
    // Has to happen before `super.componentDidMount()`, so that the base class finds the items in
    // place when it mounts. An empty cached list is not used, since it would say nothing about
    // whether the category really is empty.
    if (held?.length) this.pages.items = held;
    super.componentDidMount();
    this.listen('CATEGORY_CHANGED', ({ itemCategory }) => this.handleOnCategoryChanged(itemCategory));
  }

  /** Without a category much has changed at once. */
  handleOnCategoryChanged(changed?: ItemCategory) {
    // Events about some other category fall through both branches and leave the list as it is.
    if (!changed) this.pages.load('refresh');
    else if (changed.id === this.itemCategory.id) {
      // Only these three are taken over, and the rest of the category stays as it was. As it is a
      // field and not state, React does not notice the new value, and `forceUpdate` is what brings
      // a new title to the screen.
      const { name, color, priority } = changed;
      this.itemCategory = this.itemCategory.copyWith({ name, color, priority });
      this.forceUpdate();
    }
  }

  /** What was moved to another category goes, too. */
  protected override changed(item: Item | null, action: EventAction) {
    // In category 3, an item that arrives with `itemCategoryId` 5 is passed on as a DELETE,
    // whatever the action was. An event without an item keeps its own action.
    const hasLeft = item && item.itemCategoryId !== this.itemCategory.id;
    super.changed(item, hasLeft ? EventAction.DELETE : action);
  }

  protected override words(item: Item) {
    return codesAndName(item);
  }
  protected override scannable() {
    return this.pages.items ?? [];
  }

  // What people do -------------------------------------------------------------------------------------------------------

  open(item: Item | null) {
    // Null stands for a new item. `allowed()` has to agree before the choice of item types
    // appears, followed by the first of the ways to add many, if there is one.
    if (item) this.openItem(item);
    else if (this.allowed())
      this.offer([...itemTypeActions(this.handleOnPressAddItemType), ...this.waysToAddMany.slice(0, 1)]);
  }

  private get category() {
    return { itemCategorySerialized: this.itemCategory.getSerialized() };
  }

  protected override openItem(item: Item) {
    navigate(this.props.navigation, Screens.ITEM_SERVICE_SUMMARY, {
      ...this.category,
      itemSerialized: item.getSerialized(),
    });
  }

  /** Whatever was scanned or searched for in vain belongs to the new one. */
  private sought(items: Item[]): Partial<Item> {
    // Only a search that finds nothing is carried over. "12345678" then becomes the barcode and
    // "Latte" the name; a blank search, or one with results, adds nothing to the new item.
    const search = this.state.search.trim();
    if (!search || this.shown(items).length) return {};
    return BARCODE.test(search) ? { barcode: search } : { name: search };
  }

  /**
   * The place is worked out from the items loaded when the type is pressed. The search is cleared
   * in the last callback and not earlier, because `sought` reads it while the new item is being
   * put together.
   */
  handleOnPressAddItemType = (type: ItemType) => {
    const items = this.pages.items ?? [];
    const priority = placeBelow(items);
    this.act(
      'ItemServicesView/handleOnPressAddItemType',
      () => newItemAmong(items, { ...this.sought(items), type, itemCategoryId: this.itemCategory.id, priority }),
      item => {
        this.search('');
        navigate(this.props.navigation, Screens.ITEM_SERVICE_DETAIL, {
          ...this.category,
          itemSerialized: item.getSerialized(),
        });
      },
    );
  };

  /** What is sold twice over, such as hot and iced, is entered once. */
  handleOnPressCopyCategory = () => {
    // Without an owner there is no account to copy within, and nothing happens.
    const owner = session().getOwner();
    if (!owner) return;
    const { id, name } = this.itemCategory;
    const copyName = texts.formatString(texts.item_copy_name, name ?? '');
    this.act(
      'ItemServicesView/handleOnPressCopyCategory',
      () => ConnectionManager.getInstance(CatalogApi).copyItemsCategory(owner.userId, owner.businessId, id, copyName),
      copy => {
        announceCatalog();
        // The category is read from the route only on construction, so giving this screen other
        // params would go on showing the original. Replacing it brings up a view built for the
        // copy.
        replace(this.props.navigation, Screens.ITEM_SERVICES, { itemCategorySerialized: copy.getSerialized() });
      },
    );
  };

  handleOnPressEditCategory = () =>
    navigate(this.props.navigation, Screens.ITEM_SERVICE_CATEGORY_DETAIL, this.category);

  /**
   * `forgetSold` runs only once the server has accepted the new order. If the call fails, the
   * error goes to the caller and `forgetSold` is skipped.
   */
  protected override async order({ userId, businessId }: Owner, places: Place[]) {
    await ConnectionManager.getInstance(CatalogApi).reorderItems(userId, businessId, places);
    forgetSold();
  }

  protected override textHelp() {
    return texts.item_text_category_help;
  }
  protected override addFromText({ userId, businessId }: Owner, text: string) {
    const { id } = this.itemCategory;
    return ConnectionManager.getInstance(CatalogTemplatesApi).generateCategoryItemsFromText(
      userId,
      businessId,
      id,
      text,
    );
  }
  protected override addFromImage({ userId, businessId }: Owner, file: Upload) {
    const { id } = this.itemCategory;
    return ConnectionManager.getInstance(CatalogTemplatesApi).generateCategoryItemsFromImage(
      userId,
      businessId,
      id,
      file,
    );
  }

  /**
   * Those who may not edit the catalog get no menu at all, not even the entries of the base class.
   */
  protected override menu(): Action[] {
    if (!mayEditCatalog()) return [];
    return [
      { title: texts.item_category_edit, icon: 'pencil-outline', onPress: this.handleOnPressEditCategory },
      { title: texts.item_category_copy, icon: 'content-copy', onPress: this.handleOnPressCopyCategory },
      ...this.waysToAddMany,
      ...super.menu(),
    ];
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  row(item: Item) {
    return new CatalogItemRow({ item, onPress: this.press, testID: `item-services-${item.name}` });
  }

  protected override columns() {
    return this.wide ? 2 : 1;
  }
}

export default withAppearance(ItemServicesView);
