/*
 * Maps the menu screens of the business area to their views, each behind a function with a dynamic
 * import, so a view is asked for only when its function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const menus = {
  screens: {
    business: {
      [Screens.CATALOG_MENU]: () => import('./CatalogMenuView'),
      [Screens.CATALOG_MENU_DETAIL]: () => import('./CatalogMenuDetailView'),
      [Screens.CATALOG_MENU_SUMMARY]: () => import('./CatalogMenuSummaryView'),
      [Screens.CATALOG_MENU_CATEGORY_DETAIL]: () => import('./CatalogMenuCategoryDetailView'),
      [Screens.CATALOG_MENU_ITEMS]: () => import('./CatalogMenuItemsView'),
      [Screens.CATALOG_MENU_ITEM_DETAIL]: () => import('./CatalogMenuItemDetailView'),
    },
  },
};
