/*
 * Reads and edits menus on three levels: the menu, its categories, and the items placed in those.
 * Addresses are built by `atOwner` from the user, the business and the ids of the levels above, so
 * a caller must know the menu before its categories and the category before its items. Menus are
 * sent through `menuRecord`, while categories and items send their few fields directly. Three of
 * the reads pass a `keep` key made of ids; the list of categories does without.
 */
import { writeDay } from '@/foundation/format/readDate';
import { CatalogMenu, CatalogMenuCategory, CatalogMenuItem } from '@/models/catalog/CatalogMenu';
import type { Kind, Model } from '@/models/Model';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { listOrNone, nothing, one } from './core/answers';
import { pick } from './core/wire';
import { url } from './urls/catalogMenus';

/**
 * The whole set of a menu's own fields, sent both when creating and when updating, so an update
 * needs a complete menu and not just what changed. Both days go through `writeDay`. Categories and
 * items are not included; they are saved by the methods further down.
 */
const menuRecord = (menu: CatalogMenu) => ({
  name: menu.name,
  startedAt: writeDay(menu.startedAt),
  endedAt: writeDay(menu.endedAt),
  ...pick(menu, 'days', 'dayStartHour', 'dayEndHour', 'scheduled'),
});

/** These answers are lists without a name. */
const bareList =
  <M extends Model>(kind: Kind<M>) =>
  (body: any): M[] =>
    (body || []).map(one(kind));

/** Selections of the catalog with prices of their own. */
export class CatalogMenusApi extends ApiCore {
  retrieveCatalogMenus(userId: Id, businessId: Id) {
    const address = atOwner(url.USER_CATALOG_MENUS_RETRIEVE, { userId, businessId });
    // The key tells businesses apart: 7 gives 'menus 7', and no business gives 'menus own'.
    return this.get(address, listOrNone(CatalogMenu, 'menus'), { keep: `menus ${businessId || 'own'}` });
  }

  retrieveCatalogMenu(userId: Id, businessId: Id, menuId: Id) {
    const address = atOwner(url.USER_CATALOG_MENUS_GET, { userId, businessId, menuId });
    // Menu 12 has the key 'menu 12', and its category 5 has 'menu 12 5' in
    // `retrieveCatalogMenuItems`. The formats must stay distinct, or one answer would take the
    // place of the other.
    return this.get(address, one(CatalogMenu), { keep: `menu ${menuId}` });
  }

  createCatalogMenu(userId: Id, businessId: Id, menu: CatalogMenu) {
    return this.post(
      atOwner(url.USER_CATALOG_MENUS_CREATE, { userId, businessId }),
      menuRecord(menu),
      one(CatalogMenu),
    );
  }

  updateCatalogMenu(userId: Id, businessId: Id, menuId: Id, menu: CatalogMenu) {
    const address = atOwner(url.USER_CATALOG_MENUS_UPDATE, { userId, businessId, menuId });
    return this.put(address, menuRecord(menu), one(CatalogMenu));
  }

  deleteCatalogMenu(userId: Id, businessId: Id, menuId: Id) {
    return this.delete(atOwner(url.USER_CATALOG_MENUS_DELETE, { userId, businessId, menuId }), nothing);
  }

  /** Fills the menu with these items of the catalog, under their categories. */
  generateCatalogMenuFromCatalog(userId: Id, businessId: Id, menuId: Id, itemIds: number[]) {
    const address = atOwner(url.USER_CATALOG_MENUS_GENERATE, { userId, businessId, menuId });
    // Only ids are sent; the answer is the menu as a whole, which should replace the one the
    // caller holds.
    return this.post(address, { itemIds }, one(CatalogMenu));
  }

  // Categories ---------------------------------------------------------------------------------------------------------

  retrieveCatalogMenuCategories(userId: Id, businessId: Id, menuId: Id) {
    const address = atOwner(url.USER_CATALOG_MENU_CATEGORIES_RETRIEVE, { userId, businessId, menuId });
    // `bareList` expects the body itself to be the array, and takes null as an empty one.
    return this.get(address, bareList(CatalogMenuCategory));
  }

  createCatalogMenuCategory(userId: Id, businessId: Id, menuId: Id, name: string, priority: number) {
    const address = atOwner(url.USER_CATALOG_MENU_CATEGORIES_CREATE, { userId, businessId, menuId });
    return this.post(address, { name, priority }, one(CatalogMenuCategory));
  }

  updateCatalogMenuCategory(
    userId: Id,
    businessId: Id,
    menuId: Id,
    categoryId: Id,
    name: string | null,
    priority: number,
  ) {
    const address = atOwner(url.USER_CATALOG_MENU_CATEGORIES_UPDATE, { userId, businessId, menuId, categoryId });
    // Name and priority are sent together, so a caller that only moves a category must pass its
    // present name too.
    return this.put(address, { name, priority }, one(CatalogMenuCategory));
  }

  deleteCatalogMenuCategory(userId: Id, businessId: Id, menuId: Id, categoryId: Id) {
    const address = atOwner(url.USER_CATALOG_MENU_CATEGORIES_DELETE, { userId, businessId, menuId, categoryId });
    return this.delete(address, nothing);
  }

  // Items --------------------------------------------------------------------------------------------------------------

  retrieveCatalogMenuItems(userId: Id, businessId: Id, menuId: Id, categoryId: Id) {
    const address = atOwner(url.USER_CATALOG_MENU_ITEMS_RETRIEVE, { userId, businessId, menuId, categoryId });
    return this.get(address, bareList(CatalogMenuItem), { keep: `menu ${menuId} ${categoryId}` });
  }

  createCatalogMenuItem(
    userId: Id,
    businessId: Id,
    menuId: Id,
    categoryId: Id,
    itemId: Id,
    priority: number,
    modifierOverrides: CatalogMenuItem['modifierOverrides'] = null,
  ) {
    const address = atOwner(url.USER_CATALOG_MENU_ITEMS_CREATE, { userId, businessId, menuId, categoryId });
    // `itemId` names the item in the catalog. The entry made from it has an id of its own, which
    // the later calls expect as `menuItemId`. Without overrides null is sent.
    return this.post(address, { itemId, priority, modifierOverrides }, one(CatalogMenuItem));
  }

  updateCatalogMenuItem(
    userId: Id,
    businessId: Id,
    menuId: Id,
    categoryId: Id,
    menuItemId: Id,
    priority: number,
    modifierOverrides: CatalogMenuItem['modifierOverrides'],
  ) {
    // The catalog item is not among these values or in the body, so an entry cannot be pointed at
    // another item here. `modifierOverrides` has no default, unlike at creation, so the caller has
    // to state it each time and cannot clear it by forgetting it.
    const values = { userId, businessId, menuId, categoryId, menuItemId };
    const address = atOwner(url.USER_CATALOG_MENU_ITEMS_UPDATE, values);
    return this.put(address, { priority, modifierOverrides }, one(CatalogMenuItem));
  }

  deleteCatalogMenuItem(userId: Id, businessId: Id, menuId: Id, categoryId: Id, menuItemId: Id) {
    // The id is that of the entry in the menu; an item's catalog id would address something else.
    const values = { userId, businessId, menuId, categoryId, menuItemId };
    return this.delete(atOwner(url.USER_CATALOG_MENU_ITEMS_DELETE, values), nothing);
  }
}
