import { CatalogMenu, CatalogMenuItem } from '@/models/catalog/CatalogMenu';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { listOrNone, one } from './core/answers';
import { url } from './urls/catalogMenus';

/** Selections of the catalog with prices of their own. */
export class CatalogMenusApi extends ApiCore {
  retrieveCatalogMenus(userId: Id, businessId: Id) {
    return this.get(atOwner(url.USER_CATALOG_MENUS_RETRIEVE, { userId, businessId }), listOrNone(CatalogMenu, 'menus'));
  }

  retrieveCatalogMenu(userId: Id, businessId: Id, menuId: Id) {
    return this.get(atOwner(url.USER_CATALOG_MENUS_GET, { userId, businessId, menuId }), one(CatalogMenu));
  }

  retrieveCatalogMenuItems(userId: Id, businessId: Id, menuId: Id, categoryId: Id): Promise<CatalogMenuItem[]> {
    const address = atOwner(url.USER_CATALOG_MENU_ITEMS_RETRIEVE, { userId, businessId, menuId, categoryId });
    return this.get(address, body => (body || []).map(one(CatalogMenuItem)));
  }
}
