import { CatalogMenu, CatalogMenuItem } from '@/models/catalog/CatalogMenu';
import { ApiCore, type Id } from './core/ApiCore';
import { listOrNone, one } from './core/answers';

/** Selections of the catalog with prices of their own. */
export class CatalogMenusApi extends ApiCore {
  retrieveCatalogMenus(userId: Id, businessId: Id) {
    const key = userId ? 'USER_CATALOG_MENUS_RETRIEVE' : 'BUSINESS_CATALOG_MENUS_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, listOrNone(CatalogMenu, 'menus'));
  }

  retrieveCatalogMenu(userId: Id, businessId: Id, menuId: Id) {
    const key = userId ? 'USER_CATALOG_MENUS_GET' : 'BUSINESS_CATALOG_MENUS_GET';
    return this.call(key, { userId, businessId, menuId }, {}, one(CatalogMenu));
  }

  retrieveCatalogMenuItems(userId: Id, businessId: Id, menuId: Id, categoryId: Id): Promise<CatalogMenuItem[]> {
    const key = userId ? 'USER_CATALOG_MENU_ITEMS_RETRIEVE' : 'BUSINESS_CATALOG_MENU_ITEMS_RETRIEVE';
    return this.call(key, { userId, businessId, menuId, categoryId }, {}, body =>
      (body || []).map(one(CatalogMenuItem)),
    );
  }
}
