/*
 * Lists the items of one menu category at their menu prices, and lets those who may edit add,
 * reorder and open them. `fetch` reads the whole menu and keeps its own category in `category`,
 * which the title, the rows, the route params and the write calls then use. Adding goes from
 * `open(null)` through the picker sheet to `handleOnItemsSelected`, which creates the entries one
 * by one and announces the change. Opening an entry hands it in serialized form to the detail
 * screen.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { menu as menuTexts } from '@/foundation/texts/menu';
import type {
  CatalogMenuCategorySerialized,
  CatalogMenuItem,
  CatalogMenuSerialized,
} from '@/models/catalog/CatalogMenu';
import type { Item } from '@/models/catalog/Item';
import { ItemCategory } from '@/models/catalog/ItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { type Place, RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import CatalogItemRow from '../catalog/CatalogItemRow';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { announceMenus, forgetSold } from '../catalog/catalogChanges';
import { codesAndName } from '../catalog/codesAndName';
import CatalogItemSelectorComponent from '../catalog/pickers/CatalogItemSelectorComponent';

const texts = textsOf(menuTexts);

interface Params {
  catalogMenuSerialized: CatalogMenuSerialized;
  catalogMenuCategorySerialized: CatalogMenuCategorySerialized;
}

/** What one category of a menu sells, at the prices of the menu. */
class CatalogMenuItemsView extends RecordList<CatalogMenuItem, ScreenProps<Params>> {
  /**
   * Starts as the copy from the route, which may come without items, and is replaced by the
   * fetched category on each `fetch`.
   */
  private category = this.props.route.params!.catalogMenuCategorySerialized.deserialize();
  private picker = React.createRef<InstanceType<typeof CatalogItemSelectorComponent>>();

  about() {
    return {
      name: 'CatalogMenuItemsView',
      title: this.category?.name ?? '',
      testID: 'catalog-menu-items',
      empty: texts.menu_item_empty,
      icon: 'food-outline',
      add: texts.menu_item_add,
      event: 'CATALOG_MENU_CHANGED',
      lineFrom: 88,
    } as const;
  }

  async fetch({ userId, businessId }: Owner) {
    const { catalogMenuId, id } = this.category;
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    const { categories } = await client.anew().retrieveCatalogMenu(userId, businessId, catalogMenuId);
    // If the menu no longer lists this category, or comes without categories, the one already held
    // stays, so `category` is never undefined for the code that reads its id and name.
    this.category = categories?.find(category => category.id === id) ?? this.category;
    // Entries without an item are left out here; `row` relies on this when it reads `entry.item!`.
    return (this.category.items ?? []).filter(({ item }) => item);
  }

  protected override words({ item }: CatalogMenuItem) {
    return item ? codesAndName(item) : '';
  }
  protected override canAdd() {
    return mayEditCatalog();
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private get params() {
    const { catalogMenuSerialized } = this.props.route.params!;
    // The items are stripped so that the route carries only the category itself; this screen reads
    // them again in `fetch`.
    const catalogMenuCategorySerialized = this.category.copyWith({ items: null }).getSerialized();
    return { catalogMenuSerialized, catalogMenuCategorySerialized };
  }

  /**
   * Null stands for adding: the picker opens with nothing chosen and gives its items to
   * `handleOnItemsSelected`. An existing entry goes to the detail screen, together with its menu
   * and category.
   */
  open(entry: CatalogMenuItem | null) {
    if (!entry) return this.picker.current?.present([], items => this.handleOnItemsSelected(items));
    navigate(this.props.navigation, Screens.CATALOG_MENU_ITEM_DETAIL, {
      ...this.params,
      catalogMenuItemSerialized: entry.getSerialized(),
    });
  }

  /** An item stands once in a category. */
  private handleOnItemsSelected(items: Item[]) {
    const owner = session().getOwner();
    const held = this.pages.items ?? [];
    // Chosen items are compared by `itemId`, the catalog item, and not by the entry's own id. With
    // items 4, 5 and 6 held and 5, 8 and 9 chosen, only 8 and 9 go on; if none are left, no
    // request is made.
    const added = items.filter(({ id }) => !held.some(({ itemId }) => itemId === id));
    if (!owner || !added.length) return;
    const { userId, businessId } = owner;
    const { catalogMenuId, id } = this.category;
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    this.act(
      'CatalogMenuItemsView/handleOnItemsSelected',
      async () => {
        // Those added before a failure are there.
        try {
          // New entries take the places after the held ones: with three held, the first gets
          // priority 3 and the next 4. Each call is awaited before the next, so the first failure
          // stops the rest.
          for (const [at, item] of added.entries())
            await client.createCatalogMenuItem(userId, businessId, catalogMenuId, id, item.id, held.length + at);
        } finally {
          // Runs after success and failure alike, and a failure still travels on to `act`
          // afterwards.
          announceMenus();
        }
      },
      () => {},
    );
  }

  protected override async order({ userId, businessId }: Owner, places: Place[], entries: CatalogMenuItem[]) {
    const { catalogMenuId, id } = this.category;
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    // `places` and `entries` run in parallel: the entry at an index belongs to the place at that
    // index.
    for (const [at, place] of places.entries()) {
      // The update call takes prices along with the priority, so the entry's present overrides are
      // sent back with its new place.
      const { modifierOverrides } = entries[at];
      await client.updateCatalogMenuItem(
        userId,
        businessId,
        catalogMenuId,
        id,
        place.id,
        place.priority,
        modifierOverrides,
      );
    }
    forgetSold();
  }

  protected override menu(): Action[] {
    // Without the right to edit there is no menu at all, not even the actions of the base class.
    if (!mayEditCatalog()) return [];
    return [
      {
        title: texts.menu_category_edit,
        icon: 'pencil-outline',
        // `params` is read when pressed and not when the menu is built, so the form gets the
        // category as last fetched.
        onPress: () => navigate(this.props.navigation, Screens.CATALOG_MENU_CATEGORY_DETAIL, this.params),
      },
      ...super.menu(),
    ];
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  row(entry: CatalogMenuItem) {
    const { id, name } = this.category;
    const itemCategory = new ItemCategory().copyWith({ id, name });
    // The row is given a copy of the item with the menu's price and the menu's category in place
    // of its catalog ones, so the shared catalog row can be used as it is and the entry's own item
    // keeps its values.
    return new CatalogItemRow({
      item: entry.item!.copyWith({ price: entry.getEffectivePrice(), itemCategory }),
      onPress: () => this.open(entry),
      testID: `catalog-menu-items-${entry.item!.name}`,
    });
  }

  /**
   * The picker is mounted beside the list so that its ref is set by the time `open(null)` presents
   * it.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <CatalogItemSelectorComponent ref={this.picker} title={texts.menu_item_add} />
      </>
    );
  }
}

export default withAppearance(CatalogMenuItemsView);
